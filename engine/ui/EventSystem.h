// EventSystem: turns touches into events for the user interface, before all updates of a frame.
#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

class EventSystem final : public Component {
public:
    // The one enabled last, or none: then there are no events.
    static EventSystem* Current();

    int dragThreshold = 10;  // pixels
    FIELDS(dragThreshold)

    // The graphics at a point of the window, topmost first. None without an event system.
    static void Raycast(Vector2 point, std::vector<Ref<Graphic>>& hits);
    // As a pointer would that goes down and up in the middle of the node's rectangle: what covers it gets the click.
    // False when nobody takes it.
    static bool Click(const Node* node);

    // Called by the frame.
    static void TakeTouches();

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
