// ModelFile: the content of a ".glb" file, a template of its nodes.
//
// A single root node is the template's root; several get one above them. Meshes and clips are named behind "#":
// "Models/street.glb#coin". A mesh has its node's name.
//
// Such files are right-handed, with the v of textures running down. Here x is negated (in bones and clips too), v turned
// round and each triangle reversed, which leaves the picture as it was. Corner colours, linear light in the file, are kept
// as the eye sees them.
#pragma once

#include <memory>

#include "engine/assets/AssetKinds.h"

namespace engine {

// Throws a std::runtime_error that says what is wrong with the file.
std::unique_ptr<DecodedAsset> DecodeModel(AssetFile file);

}  // namespace engine
