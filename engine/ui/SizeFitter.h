// SizeFitter: its node takes the preferred size of its text or layout.
#pragma once

#include "engine/ui/Layout.h"

namespace engine {

class SizeFitter final : public Component {
public:
    bool width = false, height = false;  // which of them it sets
    float widest = 0;                    // that it gets, whatever would suit it; 0: no limit
    FIELDS(width, height, widest)

    bool Fits(int axis) const { return IsEnabled() && (axis == 0 ? width : height); }

    void OnFieldsSet() override { Layout::Changed(node); }
    void OnEnable() override { Layout::Changed(node); }
};

}  // namespace engine
