// The records of the general configuration that time the screens, in seconds.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

struct UiSettings {
    float MenuLoadingScreenFadeDuration = 0;
    float MissionWinFlashOnDuration = 0, MissionWinFlashOffDuration = 0;
    float TutorialInputDisableTime = 0;
    float MinimumPanelDisplayTime = 0;
    FIELDS(MenuLoadingScreenFadeDuration, MissionWinFlashOnDuration, MissionWinFlashOffDuration, TutorialInputDisableTime,
           MinimumPanelDisplayTime)
};

// What the run announces: points, stars and rewards, one after the other.
ENGINE_ENUM(RewardQueueItemType, uint8_t, None, OldRewardQueueItem, NearMissPoints, StuntPoints, Stars, StuntFailed)

struct GameplayUiQueue {
    RewardQueueItemType itemType = RewardQueueItemType::None;
    float displayTime = 0;
    float minDisplayTime = 0;  // while others wait
    float fadeDurationOutSeconds = 0;
    FIELDS(itemType, displayTime, minDisplayTime, fadeDurationOutSeconds)
};

struct GameplayUiSettings {
    float delayAfterQuickItemChange = 0;
    float delayBeforeStuntScoreAppear = 0;
    bool fixedStuntScoreDuration = false;
    float stuntScoreScrollDuration = 0;
    std::vector<GameplayUiQueue> queueSettings;  // by item type
    float teleporter_wormholeAppearDuration = 0.15f;
    float teleporter_wormholeMinimumDuration = 2;
    float teleporter_wormholeFadeOutDuration = 0.7f;
    FIELDS(delayAfterQuickItemChange, delayBeforeStuntScoreAppear, fixedStuntScoreDuration, stuntScoreScrollDuration,
           queueSettings, teleporter_wormholeAppearDuration, teleporter_wormholeMinimumDuration,
           teleporter_wormholeFadeOutDuration)
};

}  // namespace game
