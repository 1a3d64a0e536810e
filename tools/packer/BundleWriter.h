// Writes bundles: zip files in which the same content always gives the same bytes.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/assets/Assets.h"

namespace packer {

using Contents = std::map<std::string, std::string>;  // by path

engine::Hash128 HashOf(std::string_view bytes);
// The version of a bundle.
engine::Hash128 HashOf(std::string_view name, const Contents& contents);

// Whole or not at all, with the version as the archive's comment. Throws a std::runtime_error.
void WriteBundle(const std::string& address, const Contents& contents, const engine::Hash128& version);

}  // namespace packer
