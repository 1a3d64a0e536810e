// RewardQueue: what the run announces in the middle of the screen, one after the other: points, what a small task has brought,
// and stars. While others wait, each is seen for a shorter time. The general configuration says how long.
//
// Points fly to the top bar then. The next ones don't wait for that: each have a view of their own.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "game/config/UiSettings.h"
#include "game/config/enums/EffectId.h"
#include "game/foundation/Namespace.h"
#include "game/ui/panels/PanelArgs.h"
#include "game/ui/run/StuntView.h"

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
    bool showOkMark = false, showGlow = false;

    // ---- stars: what their panel is opened with
    PanelArgs args;
    PanelLoads linkedLoads;
};

class RewardQueue final : public Component {
public:
    Ref<StuntView> stuntView;              // points; off, for only its copies are seen
    Ref<CanvasGroup> RewardQueueTemplate;  // a thing
    Ref<Image> RewardQueueIcon;
    Ref<Node> RewardQueueCheckmark, RewardQueueGlow;
    Ref<Label> RewardQueueText;
    FIELDS(stuntView, RewardQueueTemplate, RewardQueueIcon, RewardQueueCheckmark, RewardQueueGlow, RewardQueueText)

    // Of stunts that weren't performed only one waits.
    void ShowRewardQueueItem(RewardQueueItem item);
    // The panel that is open shows them already: several may be won in one moment, as after a flight.
    void ForgetWaitingStars();

    void OnStart() override;

private:
    Routine RewardQueueRoutine();
    void Present(const RewardQueueItem& item);
    void PresentPoints(const RewardQueueItem& item);
    StuntView& CopyStuntView();
    void CountUp(const RewardQueueItem& item, float seconds);
    Routine FlyToTopBar(Ref<StuntView> points, float seconds);
    static Routine FadeOut(Ref<CanvasGroup> view, float seconds);

    std::deque<RewardQueueItem> rewardQueue;  // the first one is seen
    std::vector<Ref<StuntView>> copies;       // used again and again
    Ref<StuntView> copyInstance;              // of the points that are seen
    RoutineHandle rewardQueueRoutine;
    RoutineScheduler ownRoutines;
};

}  // namespace game
