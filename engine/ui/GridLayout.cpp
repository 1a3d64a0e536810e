/*
 * Places the counted children in equal cells, one axis at a time, the running number of a child
 * giving its column and row; the preferred size and the places both follow from the number of
 * columns.
 */
#include "engine/ui/GridLayout.h"

namespace engine {

int GridLayout::Columns() const {
    if (columns > 0) return columns;
    float step = cellSize.x + spacing.x;
    // n cells have n - 1 gaps, so one more spacing is added: without padding, 320 wide with cells
    // of 100 and gaps of 10 gives 330 / 110 = 3.
    float room = Get<Rectangle>()->Width() - Padding(0) + spacing.x;
    return step > 0 ? std::max(1, ToInt(room / step + 0.001f)) : 1;
}

float GridLayout::SizeOfCells(int axis, int count) const {
    return count == 0 ? 0 : cellSize[axis] * static_cast<float>(count) + spacing[axis] * static_cast<float>(count - 1);
}

float GridLayout::PreferredSize(int axis) {
    auto count = static_cast<int>(std::ranges::count_if(node->Children(), Counts));
    int perRow = Columns();
    // Seven children in rows of three need 7 / 3 + 1 = 3 rows.
    int cells = axis == 0 ? std::min(count, perRow) : count / perRow + (count % perRow > 0 ? 1 : 0);
    return SizeOfCells(axis, cells) + Padding(axis);
}

void GridLayout::Place(int axis) {
    float spare = Get<Rectangle>()->Extent()[axis] - PreferredSize(axis);
    float start = PaddingBefore(axis) + Lead(axis, spare);
    int perRow = Columns(), cell = 0;
    for (const Node* child : node->Children()) {
        if (!Counts(child)) continue;
        int step = axis == 0 ? cell % perRow : cell / perRow;
        Put(child, axis, start + static_cast<float>(step) * (cellSize[axis] + spacing[axis]), cellSize[axis]);
        cell++;
    }
}

}  // namespace engine
