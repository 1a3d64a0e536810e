// TutorialAsset: the steps of each tutorial, and how often the player has done them.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/GlobalType.h"
#include "game/foundation/Namespace.h"

namespace game {

struct TutorialState {
    int tutorialId = 0;  // to which it belongs
    int stepId = 0;
    bool tutorialEnd = false;                   // with it the tutorial is done
    GlobalType triggerType = GlobalType::None;  // what counts for it
    int requiredCount = 0;
    FIELDS(tutorialId, stepId, tutorialEnd, triggerType, requiredCount)

    int triggerCount = 0;
};

class TutorialAsset final : public Asset {
public:
    std::vector<TutorialState> tutorialStates;
    FIELDS(tutorialStates)

    std::string KindName() const override { return "TutorialAsset"; }

    void CountTrigger(int tutorialId, GlobalType trigger);
    int CountCompletedStates(int tutorialId, GlobalType trigger) const;
    // The first one; an empty one when there is none.
    TutorialState GetState(int tutorialId, GlobalType trigger) const;
    void ResetCounts();
};

}  // namespace game
