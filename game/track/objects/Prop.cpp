#include "game/track/objects/Prop.h"

#include "game/track/objects/LaneObject.h"

namespace game {

void Prop::Init(const BlockTemplate::Prop& entry) {
    if (Shadow && entry.DisableShadow) Shadow->SetActive(false);
    if (RandomizeColorRenderer) LaneObject::RandomizeColor(*RandomizeColorRenderer);
}

}  // namespace game
