// Layout: places the active children of its node side by side, in their order.
//
// A child that has a layout element or a size fitter gets the size that these ask for; any other keeps its own. All
// layouts in which something changed act once a frame, before drawing. A disabled one leaves all places as they are.
#pragma once

#include "engine/ui/Rectangle.h"

namespace engine {

// A component that knows which size suits it: a text, a layout.
class Measured {
public:
    virtual ~Measured() = default;
    // Along x (0) or y (1), below 0 for no wish. When the height is asked for, the width is settled.
    virtual float PreferredSize(int axis) = 0;
};

class Layout : public Component, public Measured {
public:
    Vector4 padding{0};          // left, top, right, bottom
    Vector2 alignment{0.5f, 1};  // shares of the spare room that lie left of and below the children
    FIELDS(padding, alignment)

    // Lays out this node and all that its size depends on and that lies below, at once.
    static void Rebuild(Node* node);
    // All in which something changed, at once.
    static void UpdateAll();

    // To be told after a change of a layout's own values, or of what a component on the node would prefer.
    static void Changed(const Node* node);

    void OnFieldsSet() override { Changed(node); }
    void OnEnable() override { Changed(node); }

protected:
    // Places the children along x (0), and later along y (1), when all widths are settled.
    virtual void Place(int axis) = 0;

    static bool Counts(const Node* child);
    // The size that a child gets along an axis.
    static float SizeOf(const Node* child, int axis);
    // Puts a child at a distance from the left or upper edge.
    static void Put(const Node* child, int axis, float start, float size);
    float PaddingBefore(int axis) const { return padding[axis]; }
    float Padding(int axis) const { return padding[axis] + padding[axis + 2]; }
    // How much of the spare room lies left of or above the children.
    float Lead(int axis, float spare) const { return spare * (axis == 0 ? alignment.x : 1 - alignment.y); }

private:
    friend class Rectangle;
    static void ChildrenChanged(const Node* parent);
    static void SizeChanged(const Rectangle& rectangle);
    static void Arrange(Node* node, int axis);
};

}  // namespace engine
