// ShowWhenLoaded: gives a picture to an image over the next frames. Its node is off in the template, and is switched on then.
#pragma once

#include <memory>

#include "engine/ui/Image.h"
#include "game/foundation/Namespace.h"

namespace game {

class BundleAssetLoad;

void ShowWhenLoaded(const Ref<Image>& image, std::shared_ptr<BundleAssetLoad> picture);

}  // namespace game
