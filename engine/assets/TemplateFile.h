// TemplateFile: a ".prefab" or ".scene" file, a tree of nodes with their components.
//
//     { "layer": "Obstacle", "position": [0, 0.5, 0],
//       "components": [ "BoxCollider", { "type": "Crate", "strength": 2, "icon": "Icon" } ],
//       "children": [ { "name": "Icon", "active": false, "rotation": [0, 90, 0] },
//                     { "base": "Prefabs/Lid.prefab", "scale": 2, "changes": { "Knob/Light": { "active": false } } } ] }
//
// All is left out that stays at its default; the root is named as its file. A component may be its type alone.
//
// A node with a "base" begins as a copy of that template or model. What it lists itself differs: components that the
// base has are changed, others are added. "changes" leads to nodes below it by their path, or to one of their components:
//
//     { "base": "Prefabs/Button.prefab", "changes": { "Label:Text": { "text": "Go" }, "Icon": { "active": false } } }
//
// A reference to a node is its name, or as much of the end of its path as tells it from others: "Row/Icon". The nearest
// one counts: below the node itself, else below its parent and so on, and there the highest. "/Panel/Icon" begins at the
// root, "/" is the root, "." the node itself. A component is named by its node and, if more than one would fit, its type
// behind a colon: "Row/Icon:Image", "Main:SkillExecuter:2" for the second.
#pragma once

#include <memory>

#include "engine/assets/AssetKinds.h"

namespace engine {

std::unique_ptr<DecodedAsset> DecodeTemplate(AssetFile file);

}  // namespace engine
