/*
 * Sets up a copy of a timeline's scene at the runner's distance along the track, starts its
 * director and hands it back. For one type of timeline the scene's actor first takes over the
 * runner's controller, and the runner's own figure is hidden. The lengths of two of the runner's
 * clips then fix how long before the end of the timeline a routine changes the scene.
 */
#include "game/render/cutscene/TimelineController.h"

#include "engine/core/Log.h"
#include "game/app/services/LevelService.h"
#include "game/config/ObjectGlobalInfoBase.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/render/MainCharacterControllerBase.h"
#include "game/render/cutscene/AnimatorParameterCache.h"

namespace game {

Director* TimelineController::PlayTimeline(TimelineType type, const std::shared_ptr<Template>& timeline) {
    if (!timeline || !timeline->root->Get<Director>()) {
        engine::Log::Error("there is no director for the timeline {}", NameOf(type));
        return nullptr;
    }
    Node* scene = Instantiate(timeline);
    auto* director = scene->Get<Director>();
    const LevelService& level = LevelService::Get();
    if (type == TimelineType::Mission_1_Saving_Grendo) {
        if (Node* mission = level.GetMissionObject()) mission->SetActive(false);
        double delay = 0;
        // Without a runner the delay stays 0, and the routine waits for the whole duration.
        if (const StateMachine* runner = TakeRunner(*scene))
            for (const char* clip :
                 {"Super_Zuz_Complete_Mission_Phase_1_Airings", "Super_Zuz_Complete_Mission_Phase_2_Dance_Loop"})
                delay += AnimatorParameterCache::GetClipLength(*runner, clip);
        Routines().Start(TimelineEndRoutine(director, delay), {.owner = scene});
    }
    const Node* runner = level.GetRunner();
    scene->SetPosition({0, level.GetGroundYPos(), runner ? runner->Position().z : 0});
    director->Play();
    DebugLog::Log("TimelineController", DebugLevel::DLevel2, "Playing director {} duration {}", NameOf(type),
                  director->Duration());
    return director;
}

StateMachine* TimelineController::TakeRunner(const Node& scene) {
    const Node* runner = LevelService::Get().GetRunner();
    const auto* character = runner ? runner->Get<MainCharacterControllerBase>() : nullptr;
    StateMachine* own = character ? character->GetMyAnimator() : nullptr;
    const auto* actor = scene.GetBelow<ObjectGlobalInfoBase>();
    auto* played = actor ? actor->Component::Get<StateMachine>() : nullptr;
    // With no actor to play the part the runner stays as he is, but the caller still gets his
    // state machine to read the clip lengths from.
    if (!own || !played) return own;

    GameplayHelpers::SwapChildren(played->node, own->node, true);
    played->SetController(own->Controller());
    // It looks its nodes up anew.
    played->node->SetActive(false);
    played->node->SetActive(true);
    own->SetEnabled(false);
    own->node->SetActive(false);
    return own;
}

Routine TimelineController::TimelineEndRoutine(Ref<Director> director, double delay) {
    constexpr float Tilt = 15;  // degrees

    // With a duration of 10 seconds and clips of 2 and 3 the wait is 5 seconds. The director may
    // be gone by then, hence the check after it.
    co_await Seconds(director->Duration() - delay);
    if (!director) co_return;
    Node* scene = director->node;
    if (Node* first = scene->Child(0)) first->SetActive(false);
    // Multiplied on the right, the tilt goes about the scene's own right axis, on top of the
    // rotation it has.
    scene->SetLocalRotation(scene->LocalRotation() * AngleAxis(Tilt, Right));
}

}  // namespace game
