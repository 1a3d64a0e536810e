// Camera: sees the world from its node, along the forward axis.
//
// All active cameras draw in each frame, the lowest order first. Its operations also work while it is off.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;

// Components on a camera's node that derive from this too are told when it draws.
class CameraListener {
public:
    virtual ~CameraListener() = default;
    virtual void OnBeforeCull(Camera&) {}
    virtual void OnBeforeDraw(Camera&) {}
    virtual void OnAfterDraw(Camera&) {}
};

ENGINE_ENUM(ClearMode, uint8_t, ColorAndDepth, Depth)

class Camera final : public Component {
public:
    int order = 0;
    bool orthographic = false;
    float fieldOfView = 60;  // degrees from top to bottom
    float halfHeight = 5;    // of the orthographic view
    float near = 0.1f, far = 1000;
    Rect viewport{{0, 0}, {1, 1}};  // its part of the picture
    ClearMode clearMode = ClearMode::ColorAndDepth;
    Color background{0, 0, 0, 1};
    int layers = -1;                             // a bit for each layer that it sees
    std::optional<std::vector<Ref<Node>>> only;  // sees just these nodes and what lies below them
    std::shared_ptr<RenderTexture> target;       // none: the picture that the player sees
    bool sortsByDepth = false;                   // see-through things, instead of by distance
    FIELDS(order, orthographic, fieldOfView, halfHeight, near, far, viewport, clearMode, background, layers, target, sortsByDepth)

    // Its part of the picture in pixels.
    Rect PixelArea() const;
    // Width by height: that of its part of the picture, until it is set. 0 sets it back.
    float Aspect() const;
    void SetAspect(float value) { aspect = value; }

    // The next two, as shaders read them of the camera that draws.
    static const PropertyId WorldToCameraId, ProjectionId;  // "_WorldToCamera", "_Projection"

    // To x right, y up, looking down -z; then to depth -1 to 1.
    Matrix WorldToCamera() const;
    Matrix Projection() const;
    // Take the place of those that follow from the fields; none sets them back. With `cullingView` the camera looks for
    // its things as if it stood there: world to screen.
    std::optional<Matrix> ownWorldToCamera, ownProjection, cullingView;
    bool turnsFronts = false;  // for a projection that mirrors

    // A viewport point has x and y from 0 (left, below) to 1, z is the distance along the view.
    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    // Pixels of the picture, as pointers tell them, to x and y of a viewport point.
    Vector2 ScreenToViewport(Vector2 pixel) const;

    // Draws now, into its target, whether it is active or not.
    void Draw();
    // All active ones, the lowest order first.
    static const std::vector<Camera*>& Active();

    void OnEnable() override;
    void OnDisable() override;

private:
    Vector2 TargetSize() const;

    float aspect = 0;
};

}  // namespace engine
