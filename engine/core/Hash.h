// Digests, Base64 and random bytes that nobody can guess. Any thread.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A text's bytes, for the operations below.
inline std::span<const uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// Allocates nothing.
std::array<uint8_t, 64> Sha512(std::span<const uint8_t> bytes);
// Only where a format asks for it: it protects nothing.
std::array<uint8_t, 16> Md5(std::span<const uint8_t> bytes);

// With padding, without line breaks.
std::string ToBase64(std::span<const uint8_t> bytes);
// None when the text is anything else.
std::optional<std::vector<uint8_t>> FromBase64(std::string_view text);

// From the system's secure source, whatever the seed of `Random`: for keys and passwords. Throws a std::runtime_error
// when the source fails.
void FillSecurely(std::span<uint8_t> bytes);

}  // namespace engine
