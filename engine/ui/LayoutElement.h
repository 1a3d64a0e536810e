// LayoutElement: the size that its node takes in a layout.
#pragma once

#include "engine/ui/Layout.h"

namespace engine {

class LayoutElement final : public Component {
public:
    float width = -1, height = -1;  // below 0: no wish
    FIELDS(width, height)

    void OnFieldsSet() override { Layout::Changed(node); }
    void OnEnable() override { Layout::Changed(node); }
    void OnDisable() override { Layout::Changed(node); }
};

}  // namespace engine
