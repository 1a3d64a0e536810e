#include "game/track/objects/Prop.h"

#include "game/track/objects/LaneObject.h"

namespace game {

void Prop::Init(const BlockTemplate::Prop& entry) {
    if (Shadow) {
        Shadow->SetLocalRotation(glm::inverse(node->LocalRotation()));  // it falls as all others do
        if (entry.DisableShadow) Shadow->SetActive(false);
    }
    if (RandomizeColorRenderer) LaneObject::RandomizeColor(*RandomizeColorRenderer);
}

}  // namespace game
