/*
 * Finds the first site that holds the wanted block, fades the picture to white, puts the runner on
 * a newly built last track and fades back in while he runs. The track is built by jobs in the
 * level's queue. The routine and those jobs meet in the static flag
 * PathSliceBuilderResetJob::Done, which is cleared before the jobs are queued and must be set
 * again before he may move.
 */
#include "game/runner/LevelEnd.h"

#include "engine/core/Time.h"
#include "game/foundation/jobs/DelegateJob.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/runner/modes/WallRunController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/BlockSpawner.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/blocks/RemoveOldBlocksJob.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/PathSliceBuilderResetJob.h"

namespace game {

namespace {

constexpr float FlashSeconds = 1;
constexpr float TrackStart = -5;  // a little behind him
// The share of the end block he has to pass: from TrackStart, with a block 50 long and no
// entrance, he runs to -5 + 0.8 * 50 = 35.
constexpr float MostOfIt = 0.8f;

Routine Flash(bool in) {
    for (float share = 0; share < 1; co_await NextFrame()) {
        // Capped at 1, so the last step sets exactly full white or none, however long the frame
        // was.
        share = std::min(share + Time::Delta() / FlashSeconds, 1.0f);
        GameplayCanvas::Get().SetFlashColor({1, 1, 1, in ? share : 1 - share});
    }
    // Stays true after fading in, since the white picture remains until the fade out has ended.
    LevelController::instance->RunEndingFlashActive = in;
}

}  // namespace

RoutineHandle LevelEnd::LevelEndSequence(MainCharacterController& runner, BlockId endBlock) {
    for (int id = 1; id < static_cast<int>(SiteId::COUNT); id++) {
        SiteTemplate* site = SiteTemplate::Of(static_cast<SiteId>(id));
        if (!site) continue;
        auto end = std::ranges::find(site->LevelBlockInfo->Blocks, endBlock, &BlockTemplate::BlockIdentifier);
        if (end != site->LevelBlockInfo->Blocks.end())
            return Routines().Start(LevelEndRoutine(runner, *site, *end), {.owner = &runner});
    }
    return {};
}

Routine LevelEnd::LevelEndRoutine(MainCharacterController& runner, SiteTemplate& site, BlockTemplate& end) {
    LevelController& level = *LevelController::instance;
    level.RunEndingFlashActive = true;
    co_await Ended(Routines().Start(Flash(true), {.owner = &runner}));

    MovementController& mode = *runner.BasicRunner;
    if (runner.ActiveController != &mode) runner.ChangeActiveController(mode, 0, true);
    mode.ForceStopAllMovement();
    mode.ControlState = ControlStateFlags::NoControl;
    // Must come before the wait below, because it clears Done; otherwise the flag of an earlier
    // reset could end the wait at once.
    const float lastZ = BeginLastTrack(site, end);
    runner.node->SetPosition({LevelController::GetLaneXPos(mode.CurrentLane), site.GroundY(), 0});
    while (!PathSliceBuilderResetJob::Done || !level.AllBlocksActivated()) co_await NextFrame();

    mode.Continue();
    Routines().Start(Flash(false), {.owner = &runner});
    WallRunController* wall = runner.WallRunner.Get();
    // A hit left from an earlier wall would end the loop below before he has run at all.
    if (wall) wall->EndTriggerHit = false;
    while (runner.node->Position().z < lastZ && !(wall && wall->EndTriggerHit)) co_await NextFrame();
}

float LevelEnd::BeginLastTrack(SiteTemplate& site, BlockTemplate& end) {
    LevelController& level = *LevelController::instance;
    const bool comesFromElsewhere = level.SiteTemplateForFog != &site;
    LevelController::CurrentGroundY = level.BlockGenYPosition = site.GroundY();
    level.zPosForNextBlock = level.zPosFarActivated = TrackStart;
    level.BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;
    level.ChangeCurrentSiteTemplate(site);
    level.SetFogSiteTemplate(&site);
    PathSliceBuilderResetJob::Done = false;
    level.MyJobQueue.AddJob(std::make_shared<RemoveOldBlocksJob>(true));
    // Site and block are captured by reference, so both must outlive the job; comesFromElsewhere
    // is copied, as it is a local here.
    level.MyJobQueue.AddJob(std::make_shared<DelegateJob>([&site, &end, comesFromElsewhere](FrameJobScheduler& queue) {
        const BlockOrder order{.queue = queue, .stream = RandomStream::Blocks};
        if (comesFromElsewhere) BlockSpawner::QueueBlock(order, site, 0);
        BlockSpawner::QueueDesign(order, end);
        queue.AddJob(std::make_shared<PathSliceBuilderResetJob>(std::numeric_limits<float>::quiet_NaN()));
        return JobStatus::Done;
    }));
    // Same condition as in the job, so the length counts the entrance just when one is queued: an
    // entrance of 20 and an end block of 50 give -5 + 20 + 40 = 55.
    const BlockTemplate* entrance = comesFromElsewhere ? site.GetStartingBlock(0) : nullptr;
    return TrackStart + (entrance ? entrance->Length() : 0) + MostOfIt * end.Length();
}

}  // namespace game
