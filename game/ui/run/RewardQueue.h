// RewardQueue: what the run announces in the middle of the screen, one after the other: points, what a small task has brought,
// and stars. While others wait, each is seen for a shorter time. The general configuration says how long.
#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/routine/Routine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/EffectId.h"
#include "game/config/UiSettings.h"
#include "game/foundation/Namespace.h"
#include "game/ui/PanelArgs.h"

namespace game {

struct RewardQueueItem {
    RewardQueueItemType itemType = RewardQueueItemType::None;

    // ---- points
    std::string name;
    Color color;
    int score = 0, maxScore = 0;       // those of a stunt count up: the better it is, the longer
    EffectId effect = EffectId::None;  // at the runner

    // ---- a thing
    std::shared_ptr<Sprite> image;
    std::string text;
    bool showOkMark = false;

    // ---- stars: what their panel is opened with
    PanelArgs args;
    PanelLoads linkedLoads;
};

class RewardQueue final : public Component {
public:
    Ref<CanvasGroup> stuntView;  // points; it flies to the top bar
    Ref<Label> stuntNameText, stuntScoreText;
    Ref<CanvasGroup> RewardQueueTemplate;  // a thing
    Ref<Image> RewardQueueIcon;
    Ref<Node> RewardQueueCheckmark;
    Ref<Label> RewardQueueText;
    FIELDS(stuntView, stuntNameText, stuntScoreText, RewardQueueTemplate, RewardQueueIcon, RewardQueueCheckmark, RewardQueueText)

    // Of stunts that weren't performed only one waits.
    void ShowRewardQueueItem(RewardQueueItem item);

private:
    Routine RewardQueueRoutine();
    void Present(const RewardQueueItem& item);
    void CountUp(const RewardQueueItem& item, float seconds);
    Routine FadeOut(Ref<CanvasGroup> view, bool flies, float seconds);

    std::deque<RewardQueueItem> rewardQueue;  // the first one is seen
    RoutineHandle rewardQueueRoutine;
    RoutineScheduler ownRoutines;
};

}  // namespace game
