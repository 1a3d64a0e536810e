// Cuts fonts down to the characters that are needed: one with Chinese is as large as all other content.
#pragma once

#include <set>
#include <string>

namespace packer {

// The font in `file`, for a collection its face of that number, with the given characters only. Throws a
// std::runtime_error that says what is wrong.
std::string CutFont(const std::string& file, unsigned face, const std::set<char32_t>& characters);

}  // namespace packer
