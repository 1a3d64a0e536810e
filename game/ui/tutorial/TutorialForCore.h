// TutorialForCore: answers what the game asks of the tutorial. It makes a TutorialSystem whenever there is something to teach,
// and none once the player knows it.
#pragma once

#include "engine/scene/Component.h"
#include "game/app/services/TutorialService.h"
#include "game/foundation/Namespace.h"

namespace game {

class TutorialForCore final : public Component, public TutorialService {
public:
    void StartTutorial() override;
    void StartWaitingForInput(GlobalType trigger) override;
    void TriggerTutorialDone(GlobalType trigger) override;

    void ExplainPower() override;
    void ExplainCollectables() override;
    void ExplainLetters() override;
    void StartStuntTutorial() override;
    void StartGlideTutorial() override;

    bool IsClosable() const override;
    void CancelAllTutorials() override;

    void OnCreate() override { Use(this); }
};

}  // namespace game
