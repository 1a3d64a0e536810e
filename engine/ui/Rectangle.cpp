/*
 * Keeps node positions and extents in step with anchors, pivot, size and the parent's extent.
 * Setters end in PlaceIn, which computes position and extent; a changed extent places the children
 * in turn, so a change runs down the tree until extents stay the same.
 */
#include "engine/ui/Rectangle.h"

#include "engine/ui/AspectFitter.h"
#include "engine/ui/Layout.h"

namespace engine {

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    if (min == anchorMin && max == anchorMax) return;
    anchorMin = min;
    anchorMax = max;
    Place();
}

void Rectangle::SetPivot(Vector2 value) {
    if (value == pivot) return;
    pivot = value;
    Place();
    // Children are placed from their parent's pivot, so they must follow even when the extent has
    // not changed.
    PlaceBelow();
}

void Rectangle::SetAnchoredPosition(Vector2 value) {
    Vector2 way = value - AnchoredPosition();
    if (way != Vector2(0)) node->SetLocalPosition(node->LocalPosition() + Vector3(way, 0));
}

void Rectangle::SetSize(Vector2 value) {
    if (value == size) return;
    size = value;
    Place();
}

void Rectangle::SetOffsets(Vector2 min, Vector2 max) {
    // Offsets (10, 10) and (110, 60) with the pivot at 0.5 give size (100, 50) and anchored
    // position (60, 35).
    SetAnchoredPosition(min + pivot * (max - min));
    SetSize(max - min);
}

void Rectangle::OnFieldsSet() {
    // A position that was set counts for more than where the node was moved.
    for (int axis = 0; axis < 2; axis++)
        if (anchoredPosition[axis] != known[axis]) placed[axis] = node->LocalPosition()[axis];
    above = node->Parent();
    Place();
}

void Rectangle::OnParentChanged() {
    if (above != node->Parent()) {
        // The old parent is known only from `above`, so it must be told before that is
        // overwritten.
        Layout::ChildrenChanged(above.Get());
        above = node->Parent();
        Place();
    }
    Layout::ChildrenChanged(node->Parent());
}

void Rectangle::OnEnable() {
    Layout::ChildrenChanged(node->Parent());
}

void Rectangle::OnDisable() {
    Layout::ChildrenChanged(node->Parent());
}

void Rectangle::Place() {
    if (heldByCanvas) return;
    const Node* parent = node->Parent();
    PlaceIn(parent ? parent->Get<Rectangle>() : nullptr);
}

void Rectangle::PlaceIn(const Rectangle* parent) {
    Vector2 box{0}, start{0};
    if (parent) {
        box = parent->extent * (anchorMax - anchorMin);
        // From the parent's pivot to the pivot's share of the anchor box. With both anchors at (1,
        // 1) in a parent of 200 by 100 with its pivot at 0.5, this is (100, 50). Without a parent
        // it stays zero, and the extent is the size alone.
        start = parent->extent * (anchorMin - parent->pivot) + box * pivot;
    }
    const Vector3& position = node->LocalPosition();
    // Takes in what the node was moved by since it was last placed; `placed` must still be the old
    // one here.
    anchoredPosition += Vector2(position) - placed;
    placed = start + anchoredPosition;
    known = anchoredPosition;
    if (Vector2(position) != placed) node->SetLocalPosition({placed, position.z});
    SetExtent(box + size);
}

void Rectangle::SetExtent(Vector2 value) {
    if (value == extent) return;
    extent = value;
    PlaceBelow();
    if (auto* fitter = Get<AspectFitter>()) fitter->Fit();
    Layout::SizeChanged(*this);
}

void Rectangle::PlaceBelow() {
    for (const Node* child : node->Children())
        if (auto* rectangle = child->Get<Rectangle>()) rectangle->PlaceIn(this);
}

void CopyFields(Rectangle& to, const Rectangle& from) {
    to.anchorMin = from.anchorMin;
    to.anchorMax = from.anchorMax;
    to.pivot = from.pivot;
    to.anchoredPosition = from.AnchoredPosition();
    to.size = from.size;
    // The anchored position already contains the way that the source was moved. With an older
    // `placed`, a node at the same position would count that way twice.
    to.placed = Vector2(from.node->LocalPosition());
}

}  // namespace engine
