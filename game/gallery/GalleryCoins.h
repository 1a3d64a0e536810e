// GalleryCoins: takes the coins that the runner on its node meets. Each sounds a little higher than the one before, and flies
// to the counter on the screen, which counts it when it is there.
#pragma once

#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/ui/TextGraphic.h"
#include "game/foundation/Namespace.h"

namespace game {

class GalleryCoins final : public Component {
public:
    Ref<Camera> camera;
    Ref<Node> counter;           // an icon: where the coins fly to
    Ref<TextGraphic> text;       // the number beside it
    Ref<Node> flying;            // its children are the coins on the screen
    Ref<Node> sounds, sparkles;  // their children take turns
    FIELDS(camera, counter, text, flying, sounds, sparkles)

    int Count() const { return count; }

    void OnStart() override;
    void OnUpdate() override;

private:
    struct Flight {
        Node* coin;
        Vector2 start{0};
        float share = 1;  // of the way
    };
    void Take(Node* coin);
    void Arrive();

    std::vector<Flight> flights;
    int count = 0, shown = 0;
    int row = 0;           // coins taken without a pause
    double lastTaken = 0;  // seconds
    float swelling = 0;    // of the counter, from 1 down
};

}  // namespace game
