// Pictures of whoever runs, for the screens at the end of a run.
#pragma once

#include <memory>

#include "engine/graphics/Sprite.h"
#include "game/foundation/Namespace.h"

namespace game {

class RunnerPictures {
public:
    static std::shared_ptr<Sprite> Glad();
    static std::shared_ptr<Sprite> Dazed();
    static std::shared_ptr<Sprite> Face();
};

}  // namespace game
