// TutorialService: explains the game while it is played, most things when the player meets them for the first time.
#pragma once

#include "game/app/services/Service.h"
#include "game/config/enums/GlobalType.h"

namespace game {

class TutorialService : public Service<TutorialService> {
public:
    virtual ~TutorialService() = default;

    // ---- the first moves: right, left, up, down. It is there until the player has done them all.
    virtual void StartTutorial() {}
    // The runner has reached the place for a swipe: the game waits for it.
    virtual void StartWaitingForInput(GlobalType /*trigger*/) {}
    virtual void TriggerTutorialDone(GlobalType /*trigger*/) {}

    // ---- what comes later
    virtual void ExplainPower() {}  // he has hit something, for the first time ever
    virtual void ExplainCollectables() {}
    virtual void ExplainLetters() {}
    virtual void StartStuntTutorial() {}
    virtual void StartGlideTutorial() {}

    // Whether the hint that is open is one that the player may close.
    virtual bool IsClosable() const { return false; }
    virtual void CancelAllTutorials() {}
};

}  // namespace game
