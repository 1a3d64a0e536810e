// ProtoDev_Info: a short text over something that is being tried out. It sits on a label, and shows and hides the label's parent.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ProtoDev_Info final : public Component {
public:
    static inline Ref<ProtoDev_Info> instance;

    FIELDS()

    // As long as it takes to read it, and so many seconds more: 1 to 6 in all.
    void showProtoDev_Info(const std::string& text, float extraSeconds = 0);

    void OnCreate() override;
    void OnUpdate() override;

private:
    float visibleTime = 4;  // seconds left
    Ref<Node> panel;
};

}  // namespace game
