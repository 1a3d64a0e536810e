/*
 * Sets the children that count side by side around the middle and lowers them by the square of
 * their way from it.
 */
#include "game/ui/menu/missions/BowLayout.h"

#include <algorithm>

namespace game {

void BowLayout::Place(int axis) {
    const auto count = std::ranges::count_if(node->Children(), [](const Node* child) { return Counts(child); });
    const float room = Get<Rectangle>()->Extent()[axis];
    // Four children start at -1.5, three at -1.
    float way = static_cast<float>(1 - count) / 2;  // from the middle, in steps
    float step = spacing;
    for (const Node* child : node->Children()) {
        if (!Counts(child)) continue;
        const float size = SizeOf(child, axis);
        // Five children 200 wide in a room of 1000 get 800 / 4 = 200 instead of 230.
        if (axis == 0 && count > 1) step = std::min(spacing, (room - size) / static_cast<float>(count - 1));
        Put(child, axis, axis == 0 ? (room - size) / 2 + way * step : way * way * drop, size);
        way++;
    }
}

}  // namespace game
