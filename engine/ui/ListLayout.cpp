/*
 * Measures and places children in a row or a column: along the list their sizes and gaps add up,
 * across it the largest counts, and Place takes the same sum to find the spare room.
 */
#include "engine/ui/ListLayout.h"

namespace engine {

float ListLayout::PreferredSize(int axis) {
    float sum = 0, largest = 0;
    int count = 0;
    for (const Node* child : node->Children()) {
        if (!Counts(child)) continue;
        float size = SizeOf(child, axis);
        sum += size;
        largest = std::max(largest, size);
        count++;
    }
    if (!IsAlong(axis)) return largest + Padding(axis);
    // Three children have two gaps; the max keeps an empty list from counting -1 of them.
    return sum + spacing * static_cast<float>(std::max(count - 1, 0)) + Padding(axis);
}

void ListLayout::Place(int axis) {
    float room = Get<Rectangle>()->Extent()[axis] - Padding(axis);
    if (IsAlong(axis)) {
        float at = PaddingBefore(axis) + Lead(axis, room - (PreferredSize(axis) - Padding(axis)));
        for (const Node* child : node->Children()) {
            if (!Counts(child)) continue;
            float size = SizeOf(child, axis);
            // With 10 of padding before, a room of 100 and at = 80, a last child of 50 shrinks to
            // 10 + 100 - 80 = 30.
            if (cutLast && child == node->Children().back()) size = std::min(size, PaddingBefore(axis) + room - at);
            Put(child, axis, at, size);
            at += size + spacing;
        }
        return;
    }
    for (const Node* child : node->Children()) {
        if (!Counts(child)) continue;
        float size = stretch ? room : SizeOf(child, axis);
        Put(child, axis, PaddingBefore(axis) + Lead(axis, room - size), size);
    }
}

}  // namespace engine
