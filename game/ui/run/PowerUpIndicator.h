// PowerUpIndicator: a disc with the picture of something that helps the runner for a while. It runs out clockwise, and blinks at
// the end.
#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Image.h"
#include "game/config/enums/SpriteId.h"
#include "game/foundation/Namespace.h"

namespace game {

class PowerUpIndicator final : public Component {
public:
    Ref<Image> FillImage, PowerUpIcon;
    std::vector<std::shared_ptr<Sprite>> SkillIcon;  // the discs: double coins, high jump, magnet, first person, scooter
    FIELDS(FillImage, PowerUpIcon, SkillIcon)

    SpriteId iconValue = SpriteId::None;

    // Hidden until the picture is there.
    void SetupIndicator(SpriteId icon);
    void SetLeft(float share);
};

}  // namespace game
