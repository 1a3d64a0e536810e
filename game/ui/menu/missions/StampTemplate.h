// StampTemplate: a mission's field on the stamp card.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class StampTemplate final : public Component {
public:
    Ref<Label> StampNumberText;
    Ref<Node> BGNormal, BGFixes;     // the second for missions after which the house can be mended
    Ref<ClipPlayer> StampAnimation;  // on the stamp itself: how it comes down
    FIELDS(StampNumberText, BGNormal, BGFixes, StampAnimation)

    void SetupStamp(int mission, bool helpsWithFixes, bool stamped);
    // It comes down now, above everything else on that node.
    void ClaimStamp(Node* above);
};

}  // namespace game
