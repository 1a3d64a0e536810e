/*
 * Gathers the nodes whose layout has to act and arranges them together. Changed marks a rectangle
 * and puts it in the waiting list; UpdateAll goes through that list, and Rebuild climbs from each
 * node to the topmost one in an unbroken chain of parents that depend on their children. From
 * there Arrange goes down the tree, parents before children. Changes reported while it runs are
 * not queued.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/TextGraphic.h"

namespace engine {

namespace {

std::vector<Ref<Rectangle>> waiting;
bool arranging = false;  // sizes then change by layouts alone

template <class T>
T* Working(const Node* node) {
    T* found = node->Get<T>();
    return found && found->IsEnabled() ? found : nullptr;
}

bool DependsOnChildren(const Node* node) {
    return Working<Layout>(node) || Working<SizeFitter>(node);
}

// The size that the texts and layouts on a node prefer.
float Preferred(const Node* node, int axis) {
    float preferred = -1;
    for (Component* component : node->Components())
        if (auto* measured = As<Measured>(component); measured && component->IsEnabled())
            preferred = std::max(preferred, measured->PreferredSize(axis));
    return preferred;
}

// The size that its fitter gives it, or -1.
float Fitted(const Node* node, int axis) {
    const auto* fitter = Working<SizeFitter>(node);
    if (!fitter || !fitter->Fits(axis)) return -1;
    const float size = Preferred(node, axis);
    // The limit holds for the width alone: a text that prefers 300 gets 200 if widest is 200, and
    // one that prefers 150 keeps 150.
    return axis == 0 && fitter->widest > 0 ? std::min(size, fitter->widest) : size;
}

}  // namespace

void Layout::Changed(const Node* node) {
    if (arranging || !node || node->IsTemplate() || !node->IsActiveInTree()) return;
    // A node without a say of its own still may be the reason for its parent's layout.
    if (!DependsOnChildren(node)) node = node->Parent();
    if (!node || !DependsOnChildren(node)) return;
    auto* rectangle = node->Get<Rectangle>();
    // One entry is enough until Arrange takes the mark away.
    if (!rectangle || rectangle->awaitsLayout) return;
    rectangle->awaitsLayout = true;
    waiting.push_back(rectangle);
}

void Layout::ChildrenChanged(const Node* parent) {
    if (parent && Working<Layout>(parent)) Changed(parent);
}

void Layout::SizeChanged(const Rectangle& rectangle) {
    if (!arranging) Changed(rectangle.node);
}

void Layout::UpdateAll() {
    TextGraphic::FindChanged();
    for (size_t i = 0; i < waiting.size(); i++) {
        Rectangle* rectangle = waiting[i].Get();
        // A Rebuild for an earlier entry may have arranged this one too and taken its mark; then
        // there is nothing left to do.
        if (rectangle && rectangle->awaitsLayout) Rebuild(rectangle->node);
    }
    waiting.clear();
}

void Layout::Rebuild(Node* node) {
    if (!node || arranging) return;
    while (node->Parent() && DependsOnChildren(node->Parent())) node = node->Parent();
    arranging = true;
    // Each axis gets a pass of its own over the whole tree, because PreferredSize may rely on
    // settled widths when it is asked for a height.
    Arrange(node, 0);
    Arrange(node, 1);
    arranging = false;
}

void Layout::Arrange(Node* node, int axis) {
    if (auto* rectangle = node->Get<Rectangle>()) {
        rectangle->awaitsLayout = false;
        const float size = Fitted(node, axis);
        // The fitter acts before Place, which shares out the size that the rectangle has by then.
        if (size >= 0) axis == 0 ? rectangle->SetWidth(size) : rectangle->SetHeight(size);
        if (auto* layout = Working<Layout>(node)) layout->Place(axis);
    }
    for (Node* child : node->Children())
        if (child->IsActive()) Arrange(child, axis);
}

bool Layout::Counts(const Node* child) {
    return child->IsActive() && child->Get<Rectangle>();
}

float Layout::SizeOf(const Node* child, int axis) {
    // The element's wish goes before the fitter, and the fitter before the size that the child
    // has. A wish of 0 counts too.
    if (auto* element = Working<LayoutElement>(child)) {
        float wish = axis == 0 ? element->width : element->height;
        if (wish >= 0) return wish;
    }
    const float size = Fitted(child, axis);
    return size >= 0 ? size : child->Get<Rectangle>()->Extent()[axis];
}

void Layout::Put(const Node* child, int axis, float start, float size) {
    auto* rectangle = child->Get<Rectangle>();
    Vector2 anchorMin = rectangle->anchorMin, anchorMax = rectangle->anchorMax, position = rectangle->AnchoredPosition();
    Vector2 extent = rectangle->size;
    anchorMin[axis] = anchorMax[axis] = axis == 0 ? 0 : 1;
    extent[axis] = size;
    float pivot = rectangle->pivot[axis];
    // Y points up, so the way down from the upper edge is negative. With start 10, size 40 and
    // pivot 0.5 the pivot goes to -10 - 20 = -30, which leaves the child's upper edge at -10.
    position[axis] = axis == 0 ? start + pivot * size : -start - (1 - pivot) * size;
    rectangle->SetAnchors(anchorMin, anchorMax);
    rectangle->SetSize(extent);
    rectangle->SetAnchoredPosition(position);
}

}  // namespace engine
