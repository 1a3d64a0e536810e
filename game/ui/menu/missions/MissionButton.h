// MissionButton: a mission as a mere button, with its number and its stars.
#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/events/InputListener.h"

namespace game {

class MissionButton final : public Component {
public:
    Ref<InputListener> ButtonInputListener;
    Ref<Image> ButtonBGImage;
    Ref<Label> MissionNumberText;
    Ref<Node> LockedImage, DoneImage, UnlockImage;  // what it is now
    Ref<Node> StarsHolder;
    std::vector<Ref<Image>> Stars;
    FIELDS(ButtonInputListener, ButtonBGImage, MissionNumberText, LockedImage, DoneImage, UnlockImage, StarsHolder, Stars)
};

}  // namespace game
