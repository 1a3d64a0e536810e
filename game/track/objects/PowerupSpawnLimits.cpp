/*
 * Decides how soon the next collectable of a spawn group may appear along Z. Start,
 * StartAfterFlight or Reset fills the limits, Allows compares a place with the limit of its group,
 * and Advance moves that limit on from the place of a spawn. Start and Advance take their
 * distances from the configuration or the current mission, and the random part from the stream
 * that the caller names.
 */
#include "game/track/objects/PowerupSpawnLimits.h"

#include <algorithm>

#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/track/level/LevelRandom.h"

namespace game {

using enum CollectableSpawnGroup;

namespace {

// Stretches a draw of 0 to 1 over -1 to 1: 0.75 gives 0.5.
float DrawDeviation(uint8_t stream) {
    return 2 * LevelRandom::RandomFloat(stream) - 1;
}

MissionType CurrentMissionType() {
    return Main::instance->RuntimeStatisticsValues->MissionType;
}

}  // namespace

void PowerupSpawnLimits::Start(float runnerZ, uint8_t stream) {
    auto begin = [&](CollectableSpawnGroup group, Spacing spacing) {
        Of(group) = {.LimitWorldPosZ = runnerZ + spacing.distance + DrawDeviation(stream) * spacing.variance};
    };
    for (int group = 1; group < static_cast<int>(COUNT); group++)
        begin(CollectableSpawnGroup(group), UsualSpacing(CollectableSpawnGroup(group)));
    // Overwrites the limit set in the loop, with a further draw and the mission's own spacing.
    if (CurrentMissionType() != MissionType::None) begin(MissionCollectable, SpacingInThisRun(MissionCollectable));
}

void PowerupSpawnLimits::StartAfterFlight(uint8_t stream) {
    limits.fill({.LimitWorldPosZ = 100, .LastSpawnWorldPosZ = 0});
    // Lands between 800 and 1200.
    Of(CannonCollectable).LimitWorldPosZ = 1000 + 200 * DrawDeviation(stream);
}

void PowerupSpawnLimits::Reset(float runnerZ) {
    // The next Advance measures lateness from the runner, not from a spawn before the reset.
    limits.fill({.LimitWorldPosZ = -Never, .LastSpawnWorldPosZ = runnerZ});
}

bool PowerupSpawnLimits::Allows(CollectableSpawnGroup group, float z) const {
    if (group <= None || group >= COUNT) return false;
    return Settings::features().disablePowerupLimits || z >= limits[static_cast<size_t>(group)].LimitWorldPosZ;
}

void PowerupSpawnLimits::Advance(CollectableSpawnGroup group, float z, uint8_t stream) {
    // Drawn before the early return, so a call uses up one draw even when no limit moves.
    float deviation = DrawDeviation(stream);
    Spacing spacing = SpacingInThisRun(group);
    // Also keeps the division by distance below away from zero.
    if (Settings::features().disablePowerupLimits || spacing.distance <= 1) return;
    deviation *= CurrentMissionType() == MissionType::Refill_Timed ? 0 : spacing.variance;
    if (std::abs(deviation) > spacing.distance) deviation = 0;

    // One that came late brings the next one nearer.
    Limit& limit = Of(group);
    float lateness = 1;
    // With a distance of 100, a spawn 150 after the last gives 1.5 and the next follows about 67
    // on; one after 50 gives 0.5 and 200.
    if (limit.LastSpawnWorldPosZ != -Never) lateness = std::clamp((z - limit.LastSpawnWorldPosZ) / spacing.distance, 0.5f, 1.5f);
    float next = z + deviation + spacing.distance / lateness;
    // A negative deviation can still win: distance 90, lateness 1.5 and deviation -80 give 20
    // behind z, so 200 ahead is taken.
    limit = {.LimitWorldPosZ = next < z ? z + 200 : next, .LastSpawnWorldPosZ = z};
}

PowerupSpawnLimits::Spacing PowerupSpawnLimits::UsualSpacing(CollectableSpawnGroup group) {
    const PowerupSpawnGroupSettings* settings = Configs().GetSpawnGroupSettings(group);
    return settings ? Spacing{settings->PowerupSpawnDistance, settings->PowerupSpawnDistanceVariance} : Spacing();
}

PowerupSpawnLimits::Spacing PowerupSpawnLimits::SpacingInThisRun(CollectableSpawnGroup group) {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    bool heals = group == HealthCollectable || group == TrickyJumpHealthCollectable || group == SuperPowersCollectable ||
                 group == TrickyJumpSuperPowersCollectable;
    if (mission && group == MissionCollectable)
        return {static_cast<float>(mission->GetTargetSpacing(mission->completion)),
                static_cast<float>(mission->TargetSpacingVariance)};
    if (mission && heals && Configs().HasFlag(GeneralFlag::PerMissionHealthSpawnDistance))
        return {static_cast<float>(mission->GetHealthSpacing(mission->completion)),
                static_cast<float>(mission->HealthSpacingVariance)};
    return UsualSpacing(group);
}

}  // namespace game
