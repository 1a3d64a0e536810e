// GridLayout: the children of its node in cells of one size, row by row from the upper left.
#pragma once

#include "engine/ui/Layout.h"

namespace engine {

class GridLayout final : public Layout {
public:
    Vector2 cellSize{100};
    Vector2 spacing{0};
    int columns = 0;  // 0: as many as the width holds
    FIELDS_OF(Layout, cellSize, spacing, columns)

    float PreferredSize(int axis) override;

private:
    void Place(int axis) override;
    int Columns() const;
    float SizeOfCells(int axis, int count) const;
};

}  // namespace engine
