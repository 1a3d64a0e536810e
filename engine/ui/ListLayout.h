// ListLayout: the children of its node below or beside each other.
#pragma once

#include "engine/ui/Layout.h"

namespace engine {

class ListLayout final : public Layout {
public:
    bool horizontal = false;
    float spacing = 0;
    bool stretch = false;  // the children fill the layout across the list
    bool cutLast = false;  // a last child that would reach beyond the end gets the room that is left
    FIELDS_OF(Layout, horizontal, spacing, stretch, cutLast)

    float PreferredSize(int axis) override;

private:
    void Place(int axis) override;
    bool IsAlong(int axis) const { return horizontal == (axis == 0); }
};

}  // namespace engine
