/*
 * Packs and unpacks the progress of a mission and picks the values that belong to a star.
 * Completed stars choose the current target, so LoadProgress must come before questions about it.
 */
#include "game/config/Mission.h"

#include <charconv>

#include "game/foundation/tools/Int24.h"

namespace game {

namespace {

// Any star other than 0 and 1 gives the third value, so a finished mission still shows its last
// target.
template <class T>
const T& ByStar(int star, const T& first, const T& second, const T& third) {
    return star == 0 ? first : star == 1 ? second : third;
}

}  // namespace

// The tens of the star byte are claimed stars and the ones completed stars: 12 means 2 completed,
// 1 claimed. Limits keep claimed stars from exceeding completed ones, so 21 is read as 1 and 1.
void Mission::LoadProgress(int packed) {
    uint8_t stars = 0;
    Int24::Split(packed, progress, stars);
    completion = std::min(stars % 10, Stars);
    claim = std::min(stars / 10, completion);
}

int Mission::PackedProgress() const {
    return Int24::Combine(progress, static_cast<uint8_t>(completion + 10 * claim));
}

const std::string& Mission::GetCurrentTargetString() const {
    return ByStar(completion, TargetString1, TargetString2, TargetString3);
}

// Reads leading digits only: "500m" gives 500, and a text without a number gives 0.
int Mission::GetCurrentTargetValue() const {
    const std::string& text = GetCurrentTargetString();
    int value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

int Mission::GetTargetSpacing(int star) const {
    return ByStar(star, TargetSpacing1, TargetSpacing2, TargetSpacing3);
}

int Mission::GetHealthSpacing(int star) const {
    return ByStar(star, HealthSpacing1, HealthSpacing2, HealthSpacing3);
}

uint8_t Mission::GetMinSpeed(int star) const {
    return ByStar(star, MinSpeed1, MinSpeed2, MinSpeed3);
}

int Mission::GetMaxSpeed(int star) const {
    return ByStar(star, MaxSpeed1, MaxSpeed2, MaxSpeed3);
}

// Takes the task and the save key, but leaves rewards, speeds, health spacings and progress as
// they are. Rearranged relies on this and puts the key back itself.
void Mission::CopyFrom(const Mission& source) {
    SaveValueInt = source.SaveValueInt;
    MissionGoal = source.MissionGoal;
    SiteRestrictions = source.SiteRestrictions;
    PredefinedBlocks = source.PredefinedBlocks;
    EndBlock = source.EndBlock;
    TargetString1 = source.TargetString1;
    TargetString2 = source.TargetString2;
    TargetString3 = source.TargetString3;
    TargetSpacingVariance = source.TargetSpacingVariance;
    TargetSpacing1 = source.TargetSpacing1;
    TargetSpacing2 = source.TargetSpacing2;
    TargetSpacing3 = source.TargetSpacing3;
    MissionDesc = source.MissionDesc;
    ObjectiveDesc = source.ObjectiveDesc;
    MissionDifficultyModifier = source.MissionDifficultyModifier;
    HelpsWithFixes = source.HelpsWithFixes;
    MissionEvent = source.MissionEvent;
}

}  // namespace game
