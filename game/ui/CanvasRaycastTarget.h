// CanvasRaycastTarget: an area that takes touches and shows nothing.
#pragma once

#include "engine/ui/Graphic.h"
#include "game/foundation/Namespace.h"

namespace game {

class CanvasRaycastTarget final : public Graphic {};

}  // namespace game
