// Small helpers for UTF-8 text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Without the spaces, tabs and line ends around it.
std::string_view Trim(std::string_view text);
std::vector<std::string_view> Split(std::string_view text, char separator);

// Letters of A to Z only; all other characters stay.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

// UTF-8 <-> code points. What is not valid UTF-8 reads as U+FFFD.
std::u32string ToCodePoints(std::string_view text);
void ToCodePoints(std::string_view text, std::u32string& points);  // in the memory that `points` has
std::string FromCodePoints(std::u32string_view points);

// UTF-8 <-> UTF-16, for the formats that ask for it.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

}  // namespace engine
