// MapController: lets the things of a map be pressed. Each tells by its StateMachine how: "Press" under the finger, "Release" for
// the one that was chosen, "DefaultState" for any other. A finger that wanders chooses nothing.
#pragma once

#include "engine/core/Enum.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(MapInputState, int32_t, None, InputDown, InputUp, InputMoving)

class MapController final : public Component {
public:
    static inline Ref<MapController> instance;

    float DragThreshold = 20;  // how far a finger may stray, in the units of its positions
    FIELDS(DragThreshold)

    Ref<Node> PressedObject, PreviouslyPressedObject;  // the second is the chosen one

    // `touched` lies under the finger; there may be nothing.
    void MapInputGiven(MapInputState state, const Vector3& position, Node* touched);

    void OnCreate() override { instance = this; }

private:
    void LetGo(Node* touched);

    MapInputState inputState = MapInputState::None;
    Vector2 downPosition{0}, lastPosition{0};
    bool dragging = false;
};

}  // namespace game
