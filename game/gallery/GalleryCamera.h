// GalleryCamera: keeps a virtual camera behind the runner, as far off as both stand in the scene, with a soft lag to the
// sides and upwards.
#pragma once

#include "game/gallery/GalleryRunner.h"

namespace game {

class GalleryCamera final : public Component {
public:
    Ref<GalleryRunner> runner;
    float share = 0.9f;       // of the runner's way to the sides that it follows
    float jumpShare = 0.35f;  // and of his jumps, as long as they are usual ones
    float lag = 0.08f;        // seconds until it is two thirds there
    float widening = 0.4f;    // degrees of its view for each unit a second above the runner's first speed
    FIELDS(runner, share, jumpShare, lag, widening)

    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vector3 offset{0};  // from the runner
    Vector2 followed{0};
    float fieldOfView = 0, wide = 0;
};

}  // namespace game
