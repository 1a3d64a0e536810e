// ConfigurationFile: a ".asset" file, a record of one of the classes that modules have registered.
//
//     { "type": "SwipeSettings", "SwipeThreshold": 50, "icon": "Sprites/Hand.png" }
//
// Such assets may refer to each other in circles.
#pragma once

#include <memory>

#include "engine/assets/AssetKinds.h"

namespace engine {

std::unique_ptr<DecodedAsset> DecodeConfiguration(AssetFile file);

}  // namespace engine
