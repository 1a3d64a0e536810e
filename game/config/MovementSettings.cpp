/*
 * Changes speeds but keeps the first value, from which scaling starts each time.
 */
#include "game/config/MovementSettings.h"

namespace game {

namespace {

// Not a number means nothing is kept yet. From 20, factor 1.5 gives 30; factor 2 after that gives
// 40, not 60.
float KeepOriginal(float& original, float current) {
    if (std::isnan(original)) original = current;
    return original;
}

}  // namespace

void BaseMovementSettings::ScaleMovementSpeed(float factor) {
    MovementSpeed = KeepOriginal(OrigMovementSpeed, MovementSpeed) * factor;
}

void BaseMovementSettings::ScaleMaxMovementSpeed(float factor) {
    MaxMovementSpeed = KeepOriginal(OrigMaxMovementSpeed, MaxMovementSpeed) * factor;
}

void BaseMovementSettings::SetMovementSpeed(float speed) {
    // Comes before the assignment, or the new speed would be kept as the original.
    KeepOriginal(OrigMovementSpeed, MovementSpeed);
    MovementSpeed = speed;
}

void BaseMovementSettings::SetMaxMovementSpeed(float speed) {
    KeepOriginal(OrigMaxMovementSpeed, MaxMovementSpeed);
    MaxMovementSpeed = speed;
}

}  // namespace game
