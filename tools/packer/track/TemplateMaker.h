// TemplateMaker: writes the templates of a place's pieces, which differ only in a mesh and a box.
#pragma once

#include "tools/packer/Drawings.h"
#include "tools/packer/track/Design.h"
#include "tools/packer/track/ModelSizes.h"
#include "tools/packer/track/SiteSource.h"

namespace packer {

// The sizes of all meshes that a place may use, by their paths.
using MeshSizes = std::map<std::string, engine::Bounds>;
// In its own model, else in those that all places share. None when there is no such mesh.
const MeshSizes::value_type* FindMesh(const SiteSource& site, const MeshSizes& meshes, const std::string& mesh);

// Named by the paths under which the game asks for them. Throws a std::runtime_error when there is no such mesh.
std::vector<MadeFile> MakeTemplates(const SiteSource& site, const std::vector<Design>& designs, const MeshSizes& meshes);
// Those of what lies on the lanes to be taken, which is the same in all places.
std::vector<MadeFile> MakePickups(const SiteSource& every);

}  // namespace packer
