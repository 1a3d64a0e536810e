// UiCanvas_RewardVideo: stands in for a video that brings the player something. Who closes it has earned that.
#pragma once

#include "game/sdk/pelo/AdCanvas.h"

namespace game {

class UiCanvas_RewardVideo final : public CoveringAdCanvas {
public:
    UiCanvas_RewardVideo() : CoveringAdCanvas({ClientEventId::OpenRewardVideo}) {}

protected:
    void Show(const JsonList& args) override;
    void OnClickClose() override;
};

}  // namespace game
