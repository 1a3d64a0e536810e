/*
 * Turns the way from a rectangle to a touched point into a pivot, as a fraction of the rectangle's
 * scaled extent.
 */
#include "game/ui/panels/GUIPanelActions.h"

namespace game {

void GUIPanelActions::effect_ChangePivotPointToCaller(const Node* caller, const Rectangle& target) {
    Node* first = target.node->Child(0);
    auto* grown = first ? first->Get<Rectangle>() : nullptr;
    if (!caller || !grown) return;
    Vector2 way = caller->Position() - target.node->Position();
    // 100 to the right, with an extent of 400 and scale 1, gives 0.25.
    grown->SetPivot(way / (target.Extent() * Vector2(target.node->LocalScale())));
}

void GUIPanelActions::effect_ChangePivotPointToCaller(Vector2 point, const Rectangle& reference, Rectangle& target) {
    constexpr Vector2 stretch{1, 1.5f};
    Vector2 way = point - Vector2(reference.node->Position());
    // The height counts one and a half times.
    target.SetPivot(way / (target.Extent() * stretch * Vector2(reference.node->LocalScale())));
}

}  // namespace game
