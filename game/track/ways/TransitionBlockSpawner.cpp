/*
 * Chooses the block by which the road leaves the current site, and lays it with enough road behind
 * it. DecideSiteChange raises the weights, settles between an optional and a forced way, draws a
 * target site and a design for it, and then adjusts the weights of what was taken. QueueTransition
 * lays either a plain transition, behind which one road goes on, or a junction, whose branches are
 * filled one by one. The steps share the state of LevelController, above all the current site, the
 * height BlockGenYPosition and the distance counters, so their order matters.
 */
#include "game/track/ways/TransitionBlockSpawner.h"

#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/Tools.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/BlockJunction.h"
#include "game/track/blocks/BlockSequencer.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

constexpr int MostBlocksBehindTransition = 22, MostBlocksOfBranch = 12;

void Accumulate(RandomWeight& weight) {
    weight.WeightAccumulated += weight.WeightAdd;
}

// Takes one WeightAdd off in advance, since the next decision adds it again before it draws. With
// 6 accumulated, an add of 2 and a factor of 0.5 it leaves 1, which has become 3, half of 6, at
// the next draw.
void NoteChosen(RandomWeight& weight) {
    weight.WeightAccumulated = weight.WeightAccumulated * weight.WeightMultOnChoose - weight.WeightAdd;
}

Flags<SiteFlag> FlagOf(SiteId site) {
    return static_cast<SiteFlag>(Tools::intToFlag(static_cast<int>(site)));
}

// None for a site that the mask lacks; an empty mask has none.
SiteTemplate* FindAllowed(SiteId site, Flags<SiteFlag> mask) {
    return mask.bits != 0 && GameConstants::IsBitInMask(static_cast<int>(site), mask.bits) ? SiteTemplate::Of(site) : nullptr;
}

const Mission* PlayedMission() {
    bool isMission = Main::instance->RuntimeStatisticsValues->PlayMode == RunKind::mission;
    return isMission ? GameplayHelpers::GetCurrentMission() : nullptr;
}

Flags<SiteFlag> GetAllowedSites(const Mission* mission) {
    // A debug wish replaces the whole mask: neither the unlocked sites nor the mission's
    // restrictions count then.
    if (int wish = DebugService::Get().GetSiteRestriction()) return static_cast<SiteFlag>(wish);
    Flags<SiteFlag> mask = LevelController::instance->unlockedSitesFlag;
    // This can leave an empty mask, for which PickSite finds nothing, so that no transition is
    // queued.
    if (mission) mask.bits &= mission->SiteRestrictions.bits;
    return mask;
}

// A way out that the site has: one that must be taken, or one that may.
struct Exits {
    const std::vector<int>& designs;
    const std::vector<SiteId>& targets;
    RandomWeight& weight;
};

Exits GetExits(const SiteTemplate& site, bool forced) {
    if (forced) return {site.ForcedSiteChangeIndexes, site.TransitionsToSitesForced, *site.WeightForcedTransition};
    return {site.OptionalSiteChangeIndexes, site.TransitionsToSitesOptional, *site.WeightOptionalTransition};
}

enum class Kind : uint8_t { None, Optional, Forced };

// The configuration may want only one of them.
Kind AllowedInsteadOf(Kind kind) {
    if (Settings::features().onlyForcedSiteChanges) return Kind::Forced;
    return Settings::features().onlyOptionalSiteChanges ? Kind::Optional : kind;
}

// First he is offered a way, then led on.
Kind ChooseInTurn(const SiteTemplate& site, bool forced) {
    // Here the two weights serve as marks, 1 for a way already given in this round. From 0 and 0
    // the first call offers (1 and 0), the next forced one leads on (1 and 1), and the one after
    // clears both and offers again.
    float &offered = site.WeightOptionalTransition->WeightAccumulated, &led = site.WeightForcedTransition->WeightAccumulated;
    if (offered > 0 && led > 0) offered = led = 0;
    // He has had his offer, so nothing more happens until a change is forced.
    if (offered >= 1 && !forced) return Kind::None;
    bool isOffer = offered < 1;
    (isOffer ? offered : led) = 1;
    return isOffer ? Kind::Optional : Kind::Forced;
}

Kind ChooseByChance(const SiteTemplate& site, bool forced, float share) {
    RandomWeight &forcedWeight = *site.WeightForcedTransition, &optionalWeight = *site.WeightOptionalTransition;
    Accumulate(forcedWeight);
    Accumulate(optionalWeight);
    float total = forcedWeight.WeightAccumulated + optionalWeight.WeightAccumulated;
    // With 3 for forced and 1 for optional, a share of 0.5 gives 2, which is below 3, so forced;
    // 0.8 gives 3.2, so optional. Unless a change is forced, the result is optional whatever the
    // weights are.
    return forced && share * total < forcedWeight.WeightAccumulated ? Kind::Forced : Kind::Optional;
}

// Where the target has no template, the road goes on in its own site.
SiteTemplate& TargetOf(SiteId target, SiteTemplate& own) {
    SiteTemplate* site = SiteTemplate::Of(target);
    return site ? *site : own;
}

float Fill(const BlockOrder& order, SiteTemplate& site, float length, int most) {
    // The length passed in counts towards the goal. The limit counts tries, not blocks, so the
    // loop ends even if the sequencer keeps returning nothing.
    for (int i = 0; i < most && length < GameConstants::MinimumBlockGenerationDistance; i++)
        if (auto placed = BlockSequencer::QueueNextBlock(order, site, false)) length += placed->GetLength();
    return length;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the decision

void TransitionBlockSpawner::DecideSiteChange(FrameJobScheduler& queue, uint8_t stream, bool forced) {
    SiteTemplate& site = *LevelController::instance->CurrentSiteTemplate;
    const Mission* mission = PlayedMission();
    // Leaving here, before the draw, keeps the random stream, the weights and the speed counter
    // untouched.
    if (mission && !mission->PredefinedBlocks.empty() && site.predefinedBlocksUsed == PredefinedBlocksState::Yes) return;
    Flags<SiteFlag> mask = GetAllowedSites(mission);
    // One draw serves both the kind of way and the target, also on a second try.
    float share = LevelRandom::RandomFloat(stream);
    AccumulateSiteWeights(mask);

    bool inTurn = LevelSites::AlwaysTryOptionalSiteChangeFirst(site.site);
    Kind kind = inTurn ? ChooseInTurn(site, forced) : AllowedInsteadOf(ChooseByChance(site, forced, share));
    SiteTemplate* target = nullptr;
    BlockTemplate* design = nullptr;
    RandomWeight* weight = nullptr;
    // Sets target, design and weight together, so that after a second try none of them is left
    // over from the first.
    auto pick = [&](Kind wanted) {
        Exits exits = GetExits(site, wanted == Kind::Forced);
        target = PickSite(share, exits.targets, mask);
        design = target ? site.PickTransitionBlock(stream, exits.designs, FlagOf(target->site)) : nullptr;
        // Exits holds a reference, so this is the address of the site's own weight, which outlives
        // the local exits.
        weight = &exits.weight;
    };
    if (kind != Kind::None) pick(kind);
    // What there is none of is tried the other way.
    if (kind != Kind::None && !design) pick(AllowedInsteadOf(forced && kind == Kind::Optional ? Kind::Forced : Kind::Optional));
    // Stands before the return, so the speed can rise even when no way out was found.
    IncreaseSpeedIfDue();
    if (!design) return;
    // Settled only now that a design is found; a decision without one leaves the accumulated
    // weights as they are.
    NoteChosen(*target->WeightPickByRandom);
    // In turn the weight is a mark for ChooseInTurn. If an offer was due but the second try led
    // him on, both marks are now 1, and the next decision starts a new round.
    if (inTurn)
        weight->WeightAccumulated = 1;
    else
        NoteChosen(*weight);
    QueueTransition(queue, stream, *design, true);
}

void TransitionBlockSpawner::IncreaseSpeedIfDue() {
    LevelController& level = *LevelController::instance;
    const GeneralConfigsAsset& configs = Configs();
    if (level.speedUpDistanceCounter < configs.RunSpeedIncreaseDistance) return;
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (mission && configs.HasFlag(GeneralFlag::PerMissionMinMaxSpeed)) {
        int most = mission->GetMaxSpeed(mission->completion);
        // 0 stands for a mission without a limit of its own.
        if (most == 0) most = configs.missionSettings.GetDefaultMaxSpeed(mission->completion);
        // Returns before the distance is taken off, so the counter keeps what has been run and a
        // step can follow as soon as the limit allows one.
        if (level.BlockGenSpeedIncrease >= most) return;
    }
    // The surplus is kept: with 620 run and a distance of 500, 120 stay for the next step. One
    // call makes one step at most.
    level.speedUpDistanceCounter -= configs.RunSpeedIncreaseDistance;
    // At the last step the distance is still used up, but the speed stays.
    if (level.BlockGenSpeedIncrease >= configs.SpeedIncreaseSteps) return;
    level.BlockGenSpeedIncrease++;
    level.nextStartBlockIncreasesSpeedPlayer++;
}

// ---------------------------------------------------------------------------------------------------- where to

void TransitionBlockSpawner::AccumulateSiteWeights(Flags<SiteFlag> mask) {
    // Each allowed site gains, whether or not the current one leads there. This must run before
    // PickSite, as NoteChosen has already taken the amount off.
    for (int site = 1; site < static_cast<int>(SiteId::COUNT); site++)
        if (SiteTemplate* found = FindAllowed(static_cast<SiteId>(site), mask)) Accumulate(*found->WeightPickByRandom);
}

// Has to skip the same sites as PickSite, or the share would refer to a wrong total. A site listed
// twice counts twice in both.
float TransitionBlockSpawner::TotalSiteWeight(const std::vector<SiteId>& sites, Flags<SiteFlag> mask) {
    float total = 0;
    for (SiteId site : sites)
        if (SiteTemplate* found = FindAllowed(site, mask)) total += found->WeightPickByRandom->WeightAccumulated;
    return total;
}

SiteTemplate* TransitionBlockSpawner::PickSite(float share, const std::vector<SiteId>& sites, Flags<SiteFlag> mask) {
    // Weights of 2, 3 and 5 with a share of 0.4 give 4: the first site takes 2 off, and the 2 left
    // are less than 3, so the second is picked.
    float left = share * TotalSiteWeight(sites, mask);
    SiteTemplate* last = nullptr;
    for (SiteId site : sites) {
        SiteTemplate* found = FindAllowed(site, mask);
        if (!found) continue;
        last = found;
        float weight = found->WeightPickByRandom->WeightAccumulated;
        if (left < weight) break;
        left -= weight;
    }
    // Should rounding carry the walk past the end, the last allowed site is taken. Null if none is
    // allowed.
    return last;
}

// ---------------------------------------------------------------------------------------------------- the way

void TransitionBlockSpawner::QueueTransition(FrameJobScheduler& queue, uint8_t stream, BlockTemplate& design,
                                             bool fillTargetStart) {
    // Set on the template itself, so it stays set for later blocks of this design.
    design.DontPool = true;
    if (design.IsJunction())
        QueueJunctionBlock({.queue = queue, .stream = stream}, design, fillTargetStart);
    else
        QueueTransitionBlock({.queue = queue, .stream = stream}, design, fillTargetStart);
}

void TransitionBlockSpawner::QueueTransitionBlock(const BlockOrder& order, BlockTemplate& design, bool fillTargetStart) {
    LevelController& level = *LevelController::instance;
    SiteTemplate* site = SiteTemplate::Of(design.Site);
    // Read before the current site is changed below, so it concerns the site that the road is
    // leaving.
    bool inTurn = LevelSites::AlwaysTryOptionalSiteChangeFirst(level.CurrentSite());
    float length = BlockSpawner::QueueDesign(order, design)->GetLength();
    // A teleport does not count as an end, whatever its EndOfRoad says: site and height stay, and
    // generation is put on hold.
    bool endsRoad = design.EndOfRoad && design.BlockType != BlockType::TeleportTransition;
    if (endsRoad) {
        site = &TargetOf(design.TargetSite, *site);
        // Height and site change before anything behind is queued, as the blocks that follow are
        // already those of the target.
        level.BlockGenYPosition += design.GetHeightChange();
        DebugLog::Log("TransitionBlockSpawner", DebugLevel::DLevel3, "changed BlockGenYPosition to {}", level.BlockGenYPosition);
        level.ChangeCurrentSiteTemplate(*site);
    } else {
        level.BlockGenerationOnHoldUntil = LevelBlocks::HoldUntilBuilt;
    }
    if (fillTargetStart)
        if (auto first = BlockSpawner::QueueBlock(order, *site, 0)) length += first->GetLength();
    length = Fill(order, *site, length, MostBlocksBehindTransition);
    // A new site starts its distance afresh. One that stays and takes its ways in turn goes on
    // using up the distance it has.
    if (endsRoad || !inTurn)
        level.SetSiteDistanceTimer(site->site, length);
    else
        level.TakeFromSiteDistance(length);
    level.TakeFromDistanceCounter(length);
}

void TransitionBlockSpawner::QueueJunctionBlock(const BlockOrder& order, BlockTemplate& design, bool fillTargetStart) {
    LevelController& level = *LevelController::instance;
    SiteTemplate& site = *SiteTemplate::Of(design.Site);
    BlockOrder leadIn = order;
    // Only the lead-in is critical; the copy keeps the order for the junction and its branches as
    // it came.
    leadIn.criticalOrder = true;
    auto before = BlockSpawner::QueueBlock(leadIn, site, 1);
    float leadInLength = before ? before->GetLength() : 0;
    auto junction = BlockSpawner::QueueDesign(order, design);
    float length = junction->GetLength();

    std::vector<TrackDirection> branches = design.GetBranches();
    for (size_t i = 0; i < branches.size(); i++) {
        SiteTemplate& target = TargetOf(i == 0 ? design.TargetSite : design.TargetSite2, site);
        QueueBranch(order, *junction, branches[i], target, fillTargetStart);
    }
    // With a single branch the road also runs straight on in the same site. With more, nothing is
    // laid behind the junction except the branches.
    if (branches.size() == 1) {
        if (fillTargetStart)
            if (auto first = BlockSpawner::QueueBlock(order, site, 0)) length += first->GetLength();
        length = Fill(order, site, length, MostBlocksBehindTransition - 1);
        if (LevelSites::AlwaysTryOptionalSiteChangeFirst(level.CurrentSite()))
            level.TakeFromSiteDistance(length);
        else
            level.SetSiteDistanceTimer(site.site, length);
    }
    // The lead-in counts here but not in the site's distance above, and the blocks of the branches
    // count in neither.
    level.TakeFromDistanceCounter(leadInLength + length);
    if (!level.WaitingToEnterJunctionNoActiveCheck()) level.BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;
}

void TransitionBlockSpawner::QueueBranch(const BlockOrder& order, const PlacedBlock& junction, TrackDirection direction,
                                         SiteTemplate& target, bool fillTargetStart) {
    LevelController& level = *LevelController::instance;
    SiteTemplate& site = *SiteTemplate::Of(junction.Template.Site);
    BlockOrder branch = order;
    branch.direction = direction;
    branch.junction = junction.MyJunction;
    // BlockGenYPosition is borrowed for this branch and put back at the end, so the next branch
    // and the road straight on start at the junction's height.
    float ground = level.BlockGenYPosition;

    // To another site he passes its gate, or a ramp, which changes the height of all behind it.
    if (&target != &site) {
        std::vector<BlockTemplate*> gates;
        for (int index : site.ForcedSiteChangeIndexes) {
            BlockTemplate& gate = site.TransitionBlocks->Blocks.at(index);
            if (!gate.IsJunction() && gate.TargetSite == target.site) gates.push_back(&gate);
        }
        if (!gates.empty()) {
            // Several gates may lead to the target, and one is drawn. If there is none, the
            // target's blocks follow at the same height.
            BlockTemplate& gate = *gates[LevelRandom::RandomInt(0, static_cast<int>(gates.size()) - 1, order.stream)];
            BlockSpawner::QueueDesign(branch, gate);
            level.BlockGenYPosition += gate.GetHeightChange();
        }
    }
    float length = 0;
    if (fillTargetStart)
        if (auto first = BlockSpawner::QueueBlock(branch, target, 1)) length = first->GetLength();
    // The gate's length is not counted, so the target's own blocks alone have to reach the
    // distance, within the limit of tries.
    Fill(branch, target, length, MostBlocksOfBranch);
    // The junction keeps the height for this direction before it is reset: from 10, a gate that
    // changes it by -4 leaves 6 here, and the level returns to 10.
    junction.MyJunction->SetBlockGenY(direction, level.BlockGenYPosition);
    level.BlockGenYPosition = ground;
}

}  // namespace game
