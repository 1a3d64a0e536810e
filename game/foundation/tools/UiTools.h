// The user interface: what lies under a finger, badges, and places on canvases. Part of Tools.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Camera;
class Canvas;
class Graphic;
class Node;
class Rectangle;
class ScrollView;
class Sprite;
}  // namespace engine

namespace game {

ENGINE_ENUM(TextAnchor, int32_t, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
            LowerCenter, LowerRight)

class UiTools {
public:
    // Fills the list with the graphics at a point of the window, the topmost first.
    static void GraphicsRaycast(Vector2 screenPosition);
    static inline std::vector<Ref<Graphic>> GraphicsRaycast_list;

    // In the style of the debug window's labels, cut to a whole number.
    static int GUItextWidth(std::string_view text);

    // Places a badge in a corner, at an edge or in the middle of the parent. None when there is no such template.
    static Node* addNotificationObject(const std::string& resourcePath, Rectangle* parent,
                                       TextAnchor anchor = TextAnchor::LowerRight,
                                       const std::shared_ptr<Sprite>& sprite = nullptr, Vector2 margin = Vector2(1));

    // Shares of the rectangle's size, z as it is.
    static Vector3 CanvasWorldPosToViewportPoint(const Vector3& worldPosition, const Rectangle& rectangle);
    static Vector2 ViewportPosToCanvasAnchoredPos(const Canvas& canvas, const Vector3& viewportPosition);
    static Vector2 WorldToCanvasPosition(const Canvas& canvas, const Rectangle& rectangle, const Camera& camera,
                                         const Vector3& worldPosition);
    // Where the camera sees the object of the area at this depth.
    static Vector3 canvasObjectToCamera(const Rectangle& object, const Rectangle& area, const Camera& camera, float depth);

    // Make the content, which has a grid, as long as so many cells in a row, and scroll to its start.
    static void setScrollRectSizeHorizontal(Rectangle& content, ScrollView& scrollView, int cells);
    static void setScrollRectSizeVertical(Rectangle& content, ScrollView& scrollView, int cells);
    static void setScrollRectPositionAndSize(Rectangle& content, ScrollView& scrollView, float position, int cells);
};

}  // namespace game
