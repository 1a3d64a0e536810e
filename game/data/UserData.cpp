/*
 * Gives the player's values an identity, packs them into saves and decides whether a save from
 * elsewhere may replace them. That decision rests on generation numbers and on a snapshot of what
 * he possessed at the last exchange, which MarkAsExchanged renews together.
 */
#include "game/data/UserData.h"

#include <bit>

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "game/app/MainBase.h"
#include "game/app/services/DebugService.h"
#include "game/data/DataHandler.h"
#include "game/data/storage/AccountRecord.h"
#include "game/data/storage/Database.h"
#include "game/foundation/tools/Tools.h"

namespace game {

constexpr int LastGeneration = 2'000'000'000;  // nobody gets that far; a count from there on would soon run over

std::string UserData::guidString() const {
    // Unsigned, so that a negative half gives 16 digits and no minus sign.
    return fmt::format("{:016x}{:016x}", static_cast<uint64_t>(GetLong(LongValueKey::PluginUserId1)),
                       static_cast<uint64_t>(GetLong(LongValueKey::PluginUserId2)));
}

void UserData::EnsureGuid() {
    // Two zeros mean that there is no identity yet; one that exists is never replaced.
    if (GetLong(LongValueKey::PluginUserId1) != 0 || GetLong(LongValueKey::PluginUserId2) != 0) return;
    std::array<uint8_t, 16> made;
    engine::FillSecurely(made);
    auto halves = std::bit_cast<std::array<int64_t, 2>>(made);
    SetLong(LongValueKey::PluginUserId1, halves[0]);
    SetLong(LongValueKey::PluginUserId2, halves[1]);
}

std::shared_ptr<SaveDataJob> UserData::MakeSaveJob(int version, int timestamp, Bytes data, bool run) {
    SaveBlock save{.version = version, .timestamp = timestamp, .generation = generationCount, .data = std::move(data)};
    // Without data, the version and timestamp passed in are replaced as well.
    if (save.data.empty()) {
        save.version = BlockVersion;
        save.timestamp = Tools::getSecondsSinceEpoch();
        save.data = Serialize();
    }
    auto job = std::make_shared<SaveDataJob>(MainBase::account ? MainBase::account->accountId : 1, std::move(save));
    job->CorruptRawData = DebugService::Get().IsCorruptSaveOn();
    if (run && Database::instance) Database::instance->executeAsync(job);
    return job;
}

// What changes with all that a player does, and with nothing else.
std::vector<int64_t> UserData::Possessions() const {
    using enum IntValueKey;
    // Energy and the spins left aren't listed, since timers alone can change them.
    std::vector<int64_t> values{GetStat(StatValueKey::CountRuns)};
    for (IntValueKey key :
         {Coins, TotalCoinsGained, CharacterTokens, FreeRevivesCount, Planks, Bolts, Paint, MissionsClaimedCount,
          LoginRewardsClaimed, WheelOfFortune_Spin_Count, Good_Chest_Count, Better_Chest_Count, Best_Chest_Count})
        values.push_back(GetInt(key));
    return values;
}

void UserData::MarkAsExchanged() {
    generationCountLoaded = generationCount;
    exchangedPossessions = Possessions();
}

bool UserData::ApplyLoadedBlock(int version, int timestamp, int generation, std::span<const uint8_t> data) {
    // Before the first exchange the snapshot is empty, which counts as a change.
    const bool hasGoneOn = Possessions() != exchangedPossessions;
    // With count 12 and 10 at the last exchange, save 11 is taken if nothing was earned or spent,
    // and refused otherwise.
    const int newest = hasGoneOn ? std::max(generationCount, generationCountLoaded) : generationCountLoaded;
    if (version != BlockVersion || generation <= newest || generation > LastGeneration) return false;
    if (!Deserialize(data)) {
        engine::Log::Error("the save {} from {} can't be read", generation, timestamp);
        return false;
    }
    generationCount = std::max(generationCount, generation);
    // Only after the new values are in, or the snapshot would hold the old ones.
    MarkAsExchanged();
    if (DataHandler::instance) DataHandler::instance->ValuesReplaced();
    return true;
}

}  // namespace game
