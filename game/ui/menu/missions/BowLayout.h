// BowLayout: the children of its node in a bow, the middle ones highest.
#pragma once

#include "engine/ui/Layout.h"
#include "game/foundation/Namespace.h"

namespace game {

class BowLayout final : public Layout {
public:
    float spacing = 230;  // from middle to middle, or less when there is no room
    float drop = 45;      // of the first beside the middle; it grows with the square of the way
    FIELDS_OF(Layout, spacing, drop)

    float PreferredSize(int) override { return -1; }

private:
    void Place(int axis) override;
};

}  // namespace game
