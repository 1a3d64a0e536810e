/*
 * Places the collectables of a block, which are borrowed from object pools instead of being built
 * from templates. Each Run handles one entry: a group of collectables, a single collectable, or
 * nothing if the entry is of another kind. Take fetches an object and attaches it, the two set-up
 * calls position it for the block, and Finish applies what depends on its type. A power-up entry
 * first goes through ChoosePowerup, which turns it into a concrete type or leaves the place empty.
 */
#include "game/track/objects/LaneObjectSpawnJob.h"

#include "engine/core/Random.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/CollectableCreator.h"
#include "game/track/objects/LaneObject.h"

namespace game {

using enum LaneObjectType;

JobStatus LaneObjectSpawnJob::Run(FrameJobScheduler&) {
    Block* block = placed->Block.Get();
    const std::vector<Entry>& entries = placed->Template.LaneObjects;
    // The block can go away between two calls, so it is checked again each time before anything is
    // spawned into it.
    if (!block || block->MyStatus == BlockStatus::ToBeDestoyed || Index >= std::ssize(entries)) return JobStatus::Done;
    const Entry& entry = entries[Index];
    if (entry.GroupType == LaneObjectGroupType::Group && GameConstants::IsCollectableType(entry.ChildObjectType))
        SpawnGroup(*block, entry);
    else if (entry.GroupType == LaneObjectGroupType::SingleObject && GameConstants::IsCollectableType(entry.ObjectType))
        SpawnSingle(*block, entry);
    return ++Index < std::ssize(entries) ? JobStatus::CallAgain : JobStatus::Done;
}

void LaneObjectSpawnJob::SpawnGroup(Block& block, const Entry& entry) {
    // The group's holder must already stand in MyLaneObjects under the entry's index. Without it
    // the whole group is skipped.
    LaneObject* holder = block.MyLaneObjects[Index].Get();
    if (!holder) return;
    for (int i = 0; i < entry.ChildObjectCount; i++) {
        LaneObject* member = Take(entry.ChildObjectType, holder->node);
        // When the pool has nothing to give, the members placed so far stay and the rest of the
        // group is left out.
        if (!member) return;
        // A pooled object can still carry the rotation of its last use.
        member->node->SetLocalRotation(NoRotation);
        member->Setup(block, i, entry, holder);
        block.SetupLaneObject(*member->node, entry, RandomIndex, placed->speed, i);
        holder->SetChild(i, member);
        Finish(*member, entry.ChildObjectType);
    }
}

void LaneObjectSpawnJob::SpawnSingle(Block& block, const Entry& entry) {
    // The spawn limits work with positions along the track, not within the block: a block at z 120
    // with an entry at 15 gives 135.
    float z = block.node->Position().z + entry.Position.z;
    Choice choice{entry.ObjectType};
    if (entry.ObjectType == Collectable_PowerUp) {
        choice = ChoosePowerup(entry, z);
        if (choice.type == None)
            return DebugLog::Log("LaneObjectSpawnJob", DebugLevel::DLevel3, "Collectable_PowerUp randomization returned None");
    }
    LaneObject* object = Take(choice.type, block.LaneObjectsHolder.Get());
    if (!object) return;
    LevelController& level = *LevelController::instance;
    // The limit is advanced only once an object has been obtained, so an empty pool does not use
    // up a spawn.
    if (choice.group != CollectableSpawnGroup::None) level.PowerupSpawnLimits.Advance(choice.group, z, RandomIndex);
    object->Setup(block, Index, entry);
    block.SetupLaneObject(*object->node, entry, RandomIndex, placed->speed, -1);
    Finish(*object, choice.type);

    using enum CollectableSpawnGroup;
    object->spawnGroup = choice.group;
    if (choice.group == HealthCollectable || choice.group == TrickyJumpHealthCollectable ||
        choice.group == TrickyJumpSuperPowersCollectable)
        block.HidableCollectables.push_back(object);
}

LaneObject* LaneObjectSpawnJob::Take(LaneObjectType type, Node* parent) {
    // Both kinds of coin share one pool. Finish tells them apart by material, so it has to be
    // given the wanted type.
    auto pool = Block::GetObjectPool(type == Collectable_Coin10x ? Collectable_Coin : type);
    auto item = pool ? pool->Take(true) : nullptr;
    if (!item) return nullptr;
    auto* object = item->ObjectTransform->Get<LaneObject>();
    if (!object) {
        // An item without a LaneObject is handed back at once, since no object would hold it for a
        // later return.
        item->ReturnToPool();
        return nullptr;
    }
    // Finish reads MyPoolItem without a check, so it must be set here.
    object->MyPoolItem = item;
    object->node->SetParent(parent);
    return object;
}

void LaneObjectSpawnJob::Finish(LaneObject& object, LaneObjectType type) {
    const LevelController& level = *LevelController::instance;
    object.MyPoolItem->UpdateSortPosition();
    auto* collectable = object.Get<Collectable>();
    if (!collectable) return;
    if (type == Collectable_Coin || type == Collectable_Coin10x) {
        // Flag and material are set for both kinds of coin, because a reused coin may have been
        // the other kind before. Either kind adds one to the block's count.
        collectable->Doubled = false;
        collectable->SetMaterial(type == Collectable_Coin ? level.CoinMaterial : level.CoinMaterial10x);
        object.MyBlock->CountRegularCoins++;
    }
    const std::string& letters = level.energyController->lettersLeft;
    // With no letters left there is nothing to pick from, and SetLetter is not called.
    if (type == Collectable_Letter && !letters.empty())
        collectable->SetLetter(letters[Random::Int(0, static_cast<int>(letters.size()))]);
}

// ------------------------------------------------------------------------------------------ power-ups

auto LaneObjectSpawnJob::ChoosePowerup(const Entry& entry, float z) const -> Choice {
    const ResLoad& resources = *ResLoad::instance;
    const DataHandler& player = *DataHandler::instance;
    const FeatureOnOff& features = Settings::features();
    auto selectors = resources.DictToCollectableTemplateArray.Get(static_cast<int16_t>(Collectable_PowerUp));
    auto selector = selectors ? selectors->Get(entry.ObjectAssetIndex) : nullptr;
    auto* creator = selector ? selector->root->Get<CollectableCreator>() : nullptr;
    // Checked before the draw, so a group that is not allowed at this z costs no further work.
    if (!creator || !LevelController::instance->PowerupSpawnLimits.Allows(creator->PowerupSpawnGroup, z)) return {};

    MissionType mission = Main::instance->RuntimeStatisticsValues->MissionType;
    Choice choice{.group = creator->PowerupSpawnGroup};
    // Without a list of available collectables the type keeps its default, though the next rule
    // can still replace it.
    if (const auto* available = creator->GetAvailableCollectables(mission))
        choice.type = CollectableCreator::RandomizeCollectable(*available, RandomIndex, GetRunBonusCollectable());
    // Outside a mission, with the limits switched off, the mission group yields villain tokens
    // whatever was drawn.
    if (features.disablePowerupLimits && choice.group == CollectableSpawnGroup::MissionCollectable &&
        mission == MissionType::None)
        choice.type = Collectable_VillainToken;
    // Resolved before the checks below, so that they judge the real target type and not its
    // placeholder.
    if (choice.type == Collectable_MissionTargetSpecific) choice.type = resources.GetCurrentMissionTargetType();

    bool isLocked = resources.IsLaneObjectPowerUp(choice.type) && !player.IsSelectedCharacterPowerUpUnlocked(choice.type);
    bool cannotFly = choice.type == Collectable_SuperHero && (features.disableSuperHero || !player.IsSuperHeroUnlocked());
    // Collectable_PowerUp is itself only a request for a choice, so drawing it again gives nothing
    // that could be spawned.
    if (isLocked || cannotFly || choice.type == Collectable_PowerUp) return {};
    return choice;
}

// Translates the bonus of the current run into the matching collectable for the draw; a high jump
// bonus, for example, gives the pogo stick. Bonuses without a counterpart give None.
LaneObjectType LaneObjectSpawnJob::GetRunBonusCollectable() {
    switch (Main::instance->RuntimeStatisticsValues->CurrentRunBonus.RunBounusType) {
        case RunBonusType::MagnetDuration:
            return Collectable_Magnet;
        case RunBonusType::HighJumpDuration:
            return Collectable_Pogostick;
        case RunBonusType::DoubleCoinsDuration:
            return Collectable_DoubleCoins;
        case RunBonusType::FirstPersonDuration:
            return Collectable_FirstPerson;
        case RunBonusType::SuperPowers:
            return Collectable_SuperPowers;
        default:
            return None;
    }
}

}  // namespace game
