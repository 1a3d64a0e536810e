// ModelSizes: how large the meshes of a ".glb" file are, read from its head alone.
#pragma once

#include <map>
#include <string>

#include "engine/core/Bounds.h"

namespace packer {

// By mesh, as the game sees them: left-handed. Throws a std::runtime_error for a broken file.
std::map<std::string, engine::Bounds> ReadModelSizes(const std::string& bytes);

}  // namespace packer
