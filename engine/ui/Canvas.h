// Canvas: the surface on which all rectangles below its node are drawn, parents behind their children, later siblings
// in front.
//
// Its own rectangle is the whole screen. The design size fits into it: the canvas is scaled by the smaller of screen
// width / design width and screen height / design height. A canvas that lies over everything has one unit of the world
// for a pixel, (0, 0) left below, so places on different canvases compare.
//
// Below another canvas it is an ordinary part of that one, unless it has an order of its own.
#pragma once

#include <memory>

#include "engine/graphics/Canvas2D.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class Canvas final : public Component {
public:
    int order = 0;          // the higher one lies on top; of equals the later in the tree
    bool ownOrder = false;  // whether `order` counts below another canvas
    FIELDS(order, ownOrder, designSize, camera, distance)

    // Draws it over everything, or by a camera at a distance from it, among the things in the world.
    void DrawOverAll();
    void DrawBy(Camera* camera, float distance);
    bool IsOverAll() const { return !camera; }

    Vector2 DesignSize() const { return designSize; }
    void SetDesignSize(Vector2 value);
    // Pixels a unit.
    float Scale() const;

    // A point of the window, in the own space of a node on this canvas, and back. On a canvas that a camera draws it is
    // the point of the node's plane that is seen there.
    Vector2 FromScreen(Vector2 point, const Node* node) const;
    Vector2 ToScreen(Vector2 local, const Node* node) const;
    // The canvas that a node lies on: the uppermost one above it, or none.
    static Canvas* Of(const Node* node);

    // All canvases follow the size of the window. The frame does it first.
    static void SetScreenSize(Vector2 pixels);
    static Vector2 ScreenSize();
    // Fills all canvases with what is to be seen on them. The frame does it before drawing.
    static void DrawAll();
    // Those that are drawn on their own, the lowest first.
    static const std::vector<Canvas*>& InOrder();

    void OnFieldsSet() override;
    void OnParentChanged() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    bool IsUppermost() const { return Of(node) == this; }
    bool StandsAlone() const { return ownOrder || IsUppermost(); }
    void Fit();
    void Draw();
    void DrawBelow(const Node* node, const Matrix& toCanvas, float opacity, const Rect& seen);
    void DrawGraphics(const Node& at, const Rectangle& rectangle, float opacity, const Rect& seen);
    Rect Cut(const Rect& seen, const Rect& area);

    Vector2 designSize{1080, 1920};
    Ref<Camera> camera;
    float distance = 10;
    std::unique_ptr<Canvas2D> picture;  // none while it is a part of another one
};

}  // namespace engine
