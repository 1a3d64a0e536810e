/*
 * Tears the running game down and loads the first scene again, in one routine that OnCreate
 * starts. Reload waits for loading to end, lets SayGoodbye ping and disconnect, and waits for the
 * database before it destroys the other root nodes. Its own node persists through the change of
 * scene and goes last.
 */
#include "game/app/ApplicationReload.h"

#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/app/KeepAliveMarker.h"
#include "game/app/Loading.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/RenderService.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

constexpr float LongestGoodbye = 5;  // seconds

}  // namespace

void ApplicationReload::OnCreate() {
    if (instance) return Destroy(node);
    instance = this;
    World::Persist(node);
    ownRoutines.Start(Reload());
}

Routine ApplicationReload::SayGoodbye() {
    pendingPingTicks = TimeTools::getTicks();
    NetworkService::Get().sendPing(
        pendingPingTicks,
        [self = Ref(this)](int64_t ticks) {
            // Only the answer to this very ping ends the wait, and the Ref covers an answer that
            // comes after this object is gone.
            if (self && self->pendingPingTicks == ticks) self->pendingPingTicks = 0;
        },
        false);
    // Unscaled, so that the limit also runs out while the game's time stands still.
    for (float waited = 0; pendingPingTicks != 0 && waited < LongestGoodbye; waited += Time::UnscaledDelta())
        co_await NextFrame();
    NetworkService::Get().Disconnect();
}

Routine ApplicationReload::Reload() {
    co_await Until([] { return !LoadingBase::_instance; });
    if (NetworkService::Get().GetNode()) co_await Ended(ownRoutines.Start(SayGoodbye()));
    RenderService::Get().StopCameras();
    co_await Until([] { return DatabaseService::Get().allJobsDone(); });

    // Walks over a copy, since destroying roots may change the list itself.
    for (Node* root : std::vector(World::Roots()))
        if (root != node && !root->Get<KeepAliveMarker>()) Destroy(root);
    LocalizationTexts::instance = nullptr;
    Time::SetScale(1);  // who had stopped it is gone
    Scenes::Load(Loading::FirstScene);
    co_await NextFrame();
    Destroy(node);
}

}  // namespace game
