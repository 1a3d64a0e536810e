/*
 * Times when a run leaves its site and starts the jobs that bring the next one.
 * SetSiteDistanceTimer loads a distance; once CheckSiteChange finds it used up, it has
 * TransitionBlockSpawner decide on a change, an optional one first where the site's values ask for
 * it. ChangeSite and JunctionEntered each queue a job and then make the block he leaves the
 * current one. The job queue and the current block are the LevelController's, which this class
 * reaches by casting itself.
 */
#include "game/track/level/LevelSites.h"

#include "game/app/Main.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/MovementController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/JunctionRotateJob.h"
#include "game/track/ways/SiteChangeJob.h"
#include "game/track/ways/TransitionBlockSpawner.h"

namespace game {

namespace {

// None for a site that the configuration doesn't list.
const SiteValue* ValuesOf(SiteId site) {
    const std::vector<SiteValue>& values = Configs().siteValues.sites;
    auto index = static_cast<size_t>(site);
    // Ids count from 1 and the list from 0: with three entries, ids 1 to 3 find values[0] to
    // values[2], while 0 and 4 find nothing.
    return index > 0 && index <= values.size() ? &values[index - 1] : nullptr;
}

}  // namespace

LevelController& LevelSites::Controller() {
    // The cast isn't checked at run time, so a LevelSites must exist as the base part of a
    // LevelController.
    return static_cast<LevelController&>(*this);
}

SiteId LevelSites::CurrentSite() const {
    return CurrentSiteTemplate ? CurrentSiteTemplate->site : SiteId::None;
}

void LevelSites::ChangeCurrentSiteTemplate(SiteTemplate& site) {
    // The new site's settings alone decide whether the accumulated weights of both sites start
    // again from 0. There may be no site to leave yet, hence the null check.
    if (&site != CurrentSiteTemplate && AlwaysTryOptionalSiteChangeFirst(site.site))
        for (SiteTemplate* changed : {&site, CurrentSiteTemplate})
            if (changed)
                changed->WeightOptionalTransition->WeightAccumulated = changed->WeightForcedTransition->WeightAccumulated = 0;
    CurrentSiteTemplate = &site;
}

// ---------------------------------------------------------------------------------------------------- when to leave

void LevelSites::SetSiteDistanceTimer(SiteId site, float queuedLength) {
    static const SiteValue unlisted;
    const SiteValue* listed = ValuesOf(site);
    const SiteValue& values = listed ? *listed : unlisted;
    float distance = static_cast<float>(values.distance);
    siteDistanceTimerOnHold = 0;
    // A quick try splits the distance. With distance 500, quickChangeDistance 200 and queuedLength
    // 50, the timer starts at 150 and 300 stays on hold for the forced change.
    if (values.tryQuickOptionalSiteChangeFirst) {
        siteDistanceTimerOnHold = distance - static_cast<float>(values.quickChangeDistance);
        distance = static_cast<float>(values.quickChangeDistance);
    }
    siteDistanceTimer = distance - queuedLength;
}

bool LevelSites::AlwaysTryOptionalSiteChangeFirst(SiteId site) {
    const SiteValue* values = ValuesOf(site);
    return values && values->tryQuickOptionalSiteChangeFirst && Configs().HasFlag(GeneralFlag::NoRandomizeTransitionOrder);
}

void LevelSites::CheckSiteChange() {
    LevelController& level = Controller();
    if (level.WaitingToEnterJunctionNoActiveCheck() || siteDistanceTimer > 0) return;
    bool forced = siteDistanceTimerOnHold <= 0;
    // Adding keeps the overshoot: a timer at -5 with 300 on hold goes on at 295. The exchange
    // empties the hold, so the change is forced when the timer runs out again.
    if (!forced) siteDistanceTimer += std::exchange(siteDistanceTimerOnHold, 0.0f);
    TransitionBlockSpawner::DecideSiteChange(level.MyJobQueue, RandomStream::Sites, forced);
}

// ---------------------------------------------------------------------------------------------------- he leaves

std::shared_ptr<SiteChangeJob> LevelSites::ChangeSite(SiteId target, bool endOfRoad, float heightChange, Block* left,
                                                      bool insertAfterCurrent) {
    LevelController& level = Controller();
    // The fog is switched at once, while the change of site waits its turn in the queue.
    level.ChangeFogSiteTemplate(SiteTemplate::Of(target));
    BlockType exit = left ? left->Design().BlockType : BlockType::Default;
    auto job = std::make_shared<SiteChangeJob>(target, endOfRoad, heightChange, exit, insertAfterCurrent);
    level.MyJobQueue.AddJob(job->SetRandomIndex(RandomStream::Ways));
    ExitingBlockBecauseOfTransition(left);
    return job;
}

void LevelSites::ExitingBlockBecauseOfTransition(Block* left) {
    LevelController& level = Controller();
    // Without a block, or when it is the current one already, nothing is returned to the pool or
    // marked.
    if (!left || level.currentBlock == left) return;
    level.SetCurrentBlock(left);
    left->ReturnCollectablesToPool(true);
    left->PlayerVisitedBlock = 2;
}

void LevelSites::JunctionEntered(GlobalType junction, const std::shared_ptr<PlacedBlock>& placed, SiteId target) {
    if (RotatingWithJunction || (junction != GlobalType::Junction_Right && junction != GlobalType::Junction_Left)) return;
    LevelController& level = Controller();
    if (MovementController* mode =
            level.MainCharacterController ? level.MainCharacterController->ActiveController.Get() : nullptr) {
        mode->ForceStopAllMovement();
        mode->CancelJump(Configs().MovementTransitionDuration, true);
        mode->FollowToLane(LevelController::GetClosestLane(mode->node->Position().x));
    }
    // The flag turns away a second entry, which would queue a second rotation, and makes
    // LaneObject::OnUpdate hold moving obstacles still.
    RotatingWithJunction = true;
    level.BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;
    auto job = std::make_shared<JunctionRotateJob>(junction, *placed, target);
    level.MyJobQueue.AddJob(job->SetRandomIndex(RandomStream::Ways));
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::JunctionsTaken, 1);
    ExitingBlockBecauseOfTransition(placed->Block.Get());
}

}  // namespace game
