// PlaceholderAds: brings the screens that stand in for advertisements, for developers who want to try out what a video brings. It
// stands in the scene that outlives all others.
//
// They are switched on in content/builtin/Scenes/First.scene:
//
//     { "type": "GameSetting", "appChannelType": "TiKTok" }
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class PlaceholderAds final : public Component {
public:
    std::string screens;  // the name of their template
    FIELDS(screens)

    void OnStart() override;
};

}  // namespace game
