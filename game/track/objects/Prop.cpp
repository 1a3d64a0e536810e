#include "game/track/objects/Prop.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void Prop::Init(const BlockTemplate::Prop&) {}

}  // namespace game
