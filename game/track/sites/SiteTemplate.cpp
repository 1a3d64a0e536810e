/*
 * Holds the block designs of a site and picks the ones to build next. BuildIndexLists must run
 * after a library is set or swapped, since it numbers the designs and sorts them into the lists
 * that the pickers read. A design's MyIndex tells the library: zero and up lies in LevelBlockInfo,
 * below zero in TransitionBlocks, and DesignOf turns it back into the design. GetNextBlock uses up
 * BlocksAvailable and has PrepareAvailableBlocks refill it, from the mission's own sequence or at
 * random, while PickTransitionBlock searches a list of transitions for an allowed target.
 */
#include "game/track/sites/SiteTemplate.h"

#include <algorithm>

#include "game/app/Main.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/enums/BlockId.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

// So many designs of one difficulty are used.
constexpr int BlocksOfDifficulty = 200, BlocksWithoutDifficulty = 255;

// The mission whose own track this run may have.
const Mission* MissionWithoutStars() {
    // Null unless a mission is being played that has no completion yet, so a repeated mission gets
    // random blocks instead.
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    bool isPlayed = Main::instance && Main::instance->RuntimeStatisticsValues->PlayMode == RunKind::mission;
    return mission && isPlayed && mission->completion == 0 ? mission : nullptr;
}

template <class T>
void AddOnce(std::vector<T>& list, T value) {
    if (std::ranges::find(list, value) == list.end()) list.push_back(value);
}

bool MustBeTaken(const BlockTemplate& design) {
    return design.EndOfRoad || design.BlockType == BlockType::Junction_LeftAndRight ||
           design.BlockType == BlockType::SiteEntrance;
}

// What would leave a gap, or end the run where it is built.
std::string FaultOf(const BlockTemplate& design) {
    // A negative length counts as zero. A length of 3 needs 3 terrain indexes and either 3 lane
    // pieces or none at all.
    auto steps = static_cast<size_t>(std::max(design.BlockLength, 0));
    if (steps == 0) return "has no length";
    if (design.TerrainAssetIndexes.size() != steps) return fmt::format("needs {} pieces of ground", steps);
    if (!design.LanePieces.empty() && design.LanePieces.size() != steps)
        return fmt::format("needs {} lane pieces, or none", steps);
    for (const BlockTemplate::LanePiece& piece : design.LanePieces)
        if (piece.LaneParts.size() != 3) return "has a lane piece without three parts";
    return "";
}

}  // namespace

SiteTemplate::SiteTemplate() {
    FogDistance = 70;
    FogDensity = 0.07f;
}

SiteTemplate* SiteTemplate::Of(SiteId site) {
    const auto& sites = ResLoad::instance->SiteTemplates;
    // A negative id turns into a huge index here and so ends as null, as does one past the list.
    auto index = static_cast<size_t>(site);
    return index < sites.size() ? static_cast<SiteTemplate*>(sites[index].get()) : nullptr;
}

float SiteTemplate::GroundY() const {
    return startingHeight * LevelGeometry::LayerHeight();
}

// ---------------------------------------------------------------------------------------------------- libraries

void SiteTemplate::InitWeights() {
    if (!WeightPickByRandom) WeightPickByRandom = std::make_shared<RandomWeight>(100.0f, 0.0f);
    if (!WeightOptionalTransition) WeightOptionalTransition = std::make_shared<RandomWeight>(100.0f, 0.25f);
    if (!WeightForcedTransition) WeightForcedTransition = std::make_shared<RandomWeight>(100.0f, 0.25f);
    WeightPickByRandom->WeightAccumulated = 3 * WeightPickByRandom->WeightAdd;
}

void SiteTemplate::OverrideBlocks(const std::shared_ptr<Asset>& levelBlocks, const std::shared_ptr<Asset>& transitionBlocks) {
    auto replace = [](std::shared_ptr<BlockInfo>& used, std::shared_ptr<BlockInfo>& original,
                      const std::shared_ptr<Asset>& other) {
        auto library = AssetAs<BlockInfo>(other);
        if (!library) return;
        // Saved on the first override only, so a second one cannot replace the original with the
        // first override.
        if (!original) original = used;
        used = library;
    };
    replace(LevelBlockInfo, LevelBlockInfoOriginal, levelBlocks);
    replace(TransitionBlocks, TransitionBlocksOriginal, transitionBlocks);
}

void SiteTemplate::RestoreBlocks() {
    // Taking the original out leaves it empty, so a second call changes nothing.
    if (LevelBlockInfoOriginal) LevelBlockInfo = std::exchange(LevelBlockInfoOriginal, nullptr);
    if (TransitionBlocksOriginal) TransitionBlocks = std::exchange(TransitionBlocksOriginal, nullptr);
}

void SiteTemplate::BuildIndexLists() {
    for (std::shared_ptr<BlockInfo>* library : {&LevelBlockInfo, &TransitionBlocks}) {
        if (!*library) {
            DebugLog::LogError(fmt::format("The site {} lacks a library of blocks", NameOf(site)));
            *library = std::make_shared<BlockInfo>();
        }
        // Earlier libraries stay alive after a swap, and with them the designs that pointers from
        // GetNextBlock lead to.
        AddOnce(librariesEverUsed, *library);
    }
    for (std::vector<int>* list : {&StartingBlockIndexes, &EndingBlockIndexes, &AllLevelBlockIndexes, &ForcedSiteChangeIndexes,
                                   &OptionalSiteChangeIndexes, &AllTransitionBlockIndexes, &StuntBlockIndexes, &BlocksAvailable})
        list->clear();
    for (std::vector<SiteId>* list : {&TransitionsToSites, &TransitionsToSitesForced, &TransitionsToSitesOptional}) list->clear();
    // -1 stands for no such design.
    CheckpointBlockIndex = StuntLanesOnly = -1;

    // Transitions go first, so in EndingBlockIndexes their entries stand before those of the level
    // library.
    for (int i = 0; BlockTemplate & design : TransitionBlocks->Blocks) ListTransition(design, i++);
    for (int i = 0; BlockTemplate & design : LevelBlockInfo->Blocks) {
        design.MyIndex = i++;
        if (!IsUsable(design)) continue;
        if (design.BlockType == BlockType::StartingBlock) StartingBlockIndexes.push_back(design.MyIndex);
        if (design.BlockType == BlockType::EndingBlock) EndingBlockIndexes.push_back(design.MyIndex);
        if (design.IsOrdinary()) AllLevelBlockIndexes.push_back(design.MyIndex);
    }
}

void SiteTemplate::ListTransition(BlockTemplate& design, int index) {
    // Position 0 becomes -1 and position 4 becomes -5, so no transition shares a number with a
    // level block.
    design.MyIndex = -index - 1;
    design.TransitionBlock = design.BlockType != BlockType::FreeRunCheckpoint && design.BlockType != BlockType::Stunt;
    // Written into the design itself, and before MustBeTaken reads EndOfRoad below.
    if (design.GetBranches().size() == 1) design.EndOfRoad = false;  // behind a side street the road goes on
    if (!IsUsable(design)) return;
    switch (design.BlockType) {
        case BlockType::FreeRunCheckpoint:
            CheckpointBlockIndex = index;
            return;
        case BlockType::Stunt:
            if (design.objectFlags.Has(BlockObjectFlag::StuntLanesOnly))
                StuntLanesOnly = index;
            else
                StuntBlockIndexes.push_back(index);
            return;
        case BlockType::EndingBlock:
            // Stored as MyIndex for DesignOf, unlike the other index lists filled here, which hold
            // plain positions in TransitionBlocks.
            EndingBlockIndexes.push_back(design.MyIndex);
            return;
        case BlockType::Junction_Right:
        case BlockType::Junction_Left:
        case BlockType::Junction_LeftAndRight:
        case BlockType::LowLaneEntrance:
        case BlockType::HighLaneEntrance:
        case BlockType::SiteEntrance:
        case BlockType::TeleportTransition: {
            bool forced = MustBeTaken(design);
            (forced ? ForcedSiteChangeIndexes : OptionalSiteChangeIndexes).push_back(index);
            AllTransitionBlockIndexes.push_back(index);
            // Without a target it is still listed for picking, but no site is noted as reachable.
            if (design.TargetSite == SiteId::None) return;
            AddOnce(forced ? TransitionsToSitesForced : TransitionsToSitesOptional, design.TargetSite);
            AddOnce(TransitionsToSites, design.TargetSite);
            return;
        }
        default:
            return;
    }
}

bool SiteTemplate::IsUsable(const BlockTemplate& design) const {
    if (!design.UsedInGame) return false;
    std::string fault = FaultOf(design);
    if (!fault.empty())
        DebugLog::LogError(
            fmt::format("The block {} of {} is left out: it {}", NameOf(design.BlockIdentifier), NameOf(site), fault));
    return fault.empty();
}

// The level library is searched first, so it wins when both hold the identifier. UsedInGame is not
// looked at, so designs absent from the index lists can be found too.
const BlockTemplate* SiteTemplate::FindBlock(BlockId identifier) const {
    for (const auto& library : {LevelBlockInfo, TransitionBlocks}) {
        if (!library) continue;
        auto found = std::ranges::find(library->Blocks, identifier, &BlockTemplate::BlockIdentifier);
        if (found != library->Blocks.end()) return &*found;
    }
    return nullptr;
}

// ---------------------------------------------------------------------------------------------------- the next blocks

BlockTemplate& SiteTemplate::DesignOf(int index) {
    // -1 leads to transition 0, and 0 to the first level block; a number beyond the library makes
    // at throw.
    return index < 0 ? TransitionBlocks->Blocks.at(-index - 1) : LevelBlockInfo->Blocks.at(index);
}

void SiteTemplate::PrepareAvailableBlocks(uint8_t stream, bool allowMoving, bool noFallback) {
    BlocksAvailable.clear();
    if (!AddPredefinedBlocks(stream)) AddRandomBlocks(stream, allowMoving);
    if (!BlocksAvailable.empty()) {
        CreateEffectPools(stream);
    } else if (!noFallback && !AllLevelBlockIndexes.empty()) {
        // Reached when every design was passed over, be it faulty or moving; this one pick does
        // not look at allowMoving.
        int last = static_cast<int>(AllLevelBlockIndexes.size()) - 1;
        BlocksAvailable.push_back(AllLevelBlockIndexes[LevelRandom::RandomInt(0, last, stream)]);
    }
}

// True means the mission decides, even if its blocks were all unknown or faulty and nothing was
// added.
bool SiteTemplate::AddPredefinedBlocks(uint8_t stream) {
    const Mission* mission = MissionWithoutStars();
    if (!mission || mission->PredefinedBlocks.empty() || predefinedBlocksUsed != PredefinedBlocksState::Yes) return false;
    DebugLog::Log("SiteTemplate", DebugLevel::DLevel2, "using predefined blocks for site {}", NameOf(site));
    for (BlockId identifier : mission->PredefinedBlocks) {
        const BlockTemplate* design = FindBlock(identifier);
        if (!design || !FaultOf(*design).empty()) continue;
        DebugLog::Log("SiteTemplate", DebugLevel::DLevel4, "found predefined {} from {} blocks", NameOf(identifier),
                      design->MyIndex < 0 ? "transition" : "level");
        BlocksAvailable.push_back(design->MyIndex);
        // Kept on the design, not in the list, so a block named twice has the last draw both
        // times.
        DesignOf(design->MyIndex).Mirrored = LevelRandom::RandomInt(0, 1, stream) == 0;
    }
    return true;
}

void SiteTemplate::AddRandomBlocks(uint8_t stream, bool allowMoving) {
    DebugLog::Log("SiteTemplate", DebugLevel::DLevel2, "using random blocks for site {}", NameOf(site));
    std::array<int, static_cast<size_t>(BlockDifficultyLevel::COUNT)> taken{};
    for (int index : AllLevelBlockIndexes) {
        BlockTemplate& design = DesignOf(index);
        if (!allowMoving && design.objectFlags.Has(BlockObjectFlag::ContainsMoving)) continue;
        int most = design.BlockDifficulty == BlockDifficultyLevel::None ? BlocksWithoutDifficulty : BlocksOfDifficulty;
        // Compares the count before raising it: with a limit of 200, old counts 0 to 199 pass and
        // later designs of that difficulty are skipped.
        if (taken.at(static_cast<size_t>(design.BlockDifficulty))++ >= most) continue;
        // Two entries for a design let it come up twice before the next refill.
        BlocksAvailable.insert(BlocksAvailable.end(), 2, index);
        design.Mirrored = LevelRandom::RandomInt(0, 1, stream) == 0;
    }
    ShuffleBlocks(BlocksAvailable, stream);
    int most = Configs().siteValues.maxBlocksInAvailableList;
    // Cut only after shuffling, so chance decides which entries drop out; 0 means no limit.
    if (most > 0 && most < GetAvailableBlockCount()) BlocksAvailable.resize(most);
}

void SiteTemplate::ShuffleBlocks(std::vector<int>& blocks, uint8_t stream) {
    int last = static_cast<int>(blocks.size()) - 1;
    // Each step draws from the places not yet settled, its own included: with 4 entries, step 1
    // picks among places 1 to 3. An empty list gives a last of -1 and no step.
    for (int i = 0; i <= last; i++) std::swap(blocks[i], blocks[i + LevelRandom::RandomInt(0, last - i, stream)]);
}

void SiteTemplate::CreateEffectPools(uint8_t stream) {
    LevelController& level = *LevelController::instance;
    for (const EffectForPooling& used : UsedEffects)
        if (auto job = level.CreateEffectPool(used.Effect, used.NeededPoolSize, level.goEffects.Get(), used.NeededPoolSize))
            job->SetRandomIndex(stream);
}

BlockTemplate* SiteTemplate::GetNextBlock(uint8_t stream, int speedLevel) {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (BlocksAvailable.empty()) {
        // Changed before the refill, because AddPredefinedBlocks reads this state and then leaves
        // the list to random blocks.
        if (mission && predefinedBlocksUsed == PredefinedBlocksState::Yes &&
            (mission->Flags.Has(MissionFlag::DontLoopPredefinedBlocks) || mission->completion > 0))
            predefinedBlocksUsed = PredefinedBlocksState::StoppedUsing;
        PrepareAvailableBlocks(stream, true, false);
    }
    bool inOrder = Main::instance->RuntimeStatisticsValues->PlayMode == RunKind::mission && mission &&
                   predefinedBlocksUsed == PredefinedBlocksState::Yes && !mission->PredefinedBlocks.empty();
    auto take = [this, inOrder](size_t position) {
        // Refers into the library, not into the list, so it outlives the erase below.
        BlockTemplate& design = DesignOf(BlocksAvailable[position]);
        BlocksAvailable.erase(BlocksAvailable.begin() + static_cast<std::ptrdiff_t>(position));
        DebugLog::Log("SiteTemplate", DebugLevel::DLevel3, "GetNextBlock {} {}", inOrder ? "predefined" : "random",
                      NameOf(design.BlockIdentifier));
        return &design;
    };
    // Taken from the front, since AddPredefinedBlocks keeps the mission's order.
    if (inOrder && !BlocksAvailable.empty()) return take(0);

    for (int pass = 0; pass < 5; pass++) {
        // Searched from the back. At speed 5 a design with MinSpeed 3 fits if MaxSpeed is 0,
        // meaning no upper end, or at least 5.
        for (size_t i = BlocksAvailable.size(); i-- > 0;) {
            const BlockTemplate& design = DesignOf(BlocksAvailable[i]);
            if (design.MinSpeed <= speedLevel && (design.MaxSpeed == 0 || design.MaxSpeed >= speedLevel)) return take(i);
        }
        // Throws away what did not fit and fills the list anew, so a shortened list may bring
        // other designs.
        PrepareAvailableBlocks(stream, true, false);
    }
    // After five fruitless passes the first entry is taken whatever its speed range; null comes
    // back only if the list is still empty.
    return BlocksAvailable.empty() ? nullptr : take(0);
}

BlockTemplate* SiteTemplate::GetStartingBlock(int index) {
    if (StartingBlockIndexes.empty()) return nullptr;
    bool exists = index >= 0 && index < static_cast<int>(StartingBlockIndexes.size());
    BlockTemplate& design = DesignOf(StartingBlockIndexes[exists ? index : 0]);
    design.DontPool = true;
    return &design;
}

// Takes plain positions in TransitionBlocks, as the lists of site changes hold them;
// EndingBlockIndexes, with its negative numbers, does not fit.
BlockTemplate* SiteTemplate::PickTransitionBlock(uint8_t stream, const std::vector<int>& indexes, Flags<SiteFlag> mask) {
    if (indexes.empty()) return nullptr;
    // Without a target it stays at its site, and is no way to another one.
    auto mayLeadTo = [&](SiteId target) {
        // The bit of None itself must be set in the mask for such a design to pass.
        return (target == SiteId::None || Of(target)) && GameConstants::IsBitInMask(static_cast<int>(target), mask.bits);
    };
    int count = static_cast<int>(indexes.size());
    int first = LevelRandom::RandomInt(0, count - 1, stream);
    for (int i = 0; i < count; i++) {
        // Goes round from a random start: with 4 entries and a first of 3 the order is 3, 0, 1, 2.
        BlockTemplate& design = TransitionBlocks->Blocks.at(indexes[(first + i) % count]);
        if (mayLeadTo(design.TargetSite) && (design.TargetSite2 == SiteId::None || mayLeadTo(design.TargetSite2))) return &design;
    }
    return nullptr;
}

}  // namespace game
