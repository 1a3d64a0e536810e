// Rectangle: a node's place in the user interface, told by its parent's rectangle.
//
// Anchors are two points of the parent, as shares of its size: (0, 0) is the lower left corner, (1, 1) the upper right
// one. They span the anchor box; with both in one point, the size is simply width and height. The node's position is
// the pivot, and it is right at once after any change, own or parent's. The node may also be moved by itself: the
// anchored position follows.
#pragma once

#include "engine/graphics/Shapes.h"
#include "engine/scene/Node.h"

namespace engine {

class Rectangle final : public Component {
public:
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    // The point that the position tells, and about which the node turns and scales, as shares of the own size.
    Vector2 Pivot() const { return pivot; }
    // Leads to the pivot from the point of the anchor box that has the pivot's shares.
    Vector2 AnchoredPosition() const { return anchoredPosition + Vector2(node->LocalPosition()) - placed; }
    // What width and height have beyond the anchor box.
    Vector2 Size() const { return size; }
    // From the corners of the anchor box to the own ones: lower left and upper right.
    Vector2 OffsetMin() const { return AnchoredPosition() - pivot * size; }
    Vector2 OffsetMax() const { return OffsetMin() + size; }

    // Keeps anchored position and size, and so both offsets.
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 value);
    void SetAnchoredPosition(Vector2 value);
    void SetSize(Vector2 value);
    void SetOffsets(Vector2 min, Vector2 max);

    float Width() const { return extent.x; }
    float Height() const { return extent.y; }
    Vector2 Extent() const { return extent; }
    // Change the size, whatever the anchors are.
    void SetWidth(float value) { SetSize({size.x + value - extent.x, size.y}); }
    void SetHeight(float value) { SetSize({size.x, size.y + value - extent.y}); }

    // In the node's own space, where the pivot is (0, 0).
    Rect Area() const { return {-pivot * extent, (Vector2(1) - pivot) * extent}; }

    void OnFieldsSet() override;
    void OnParentChanged() override;
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(anchorMin, anchorMax, pivot, anchoredPosition, size)

private:
    friend class Canvas;
    friend class Layout;
    friend void CopyFields(Rectangle& to, const Rectangle& from);

    void Place();
    void PlaceIn(const Rectangle* above);
    void PlaceBelow();
    void SetExtent(Vector2 value);

    Vector2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f};
    Vector2 anchoredPosition{0}, size{100};
    Vector2 extent{0};
    Vector2 placed{0};          // where the node was put last; it may have been moved from there
    Vector2 known{0};           // the anchored position at that time; its field may have been set since
    Ref<Node> above;            // the parent at that time
    bool heldByCanvas = false;  // the rectangle is the whole screen
    bool awaitsLayout = false;
};

// The copy stands where the source stands now, also if that was moved by its node.
void CopyFields(Rectangle& to, const Rectangle& from);

}  // namespace engine
