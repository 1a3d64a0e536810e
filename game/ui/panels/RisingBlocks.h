// RisingBlocks: how a full screen opens: the children of its node rise into their places and fade in, one after the other. A
// touch or a key ends it.
#pragma once

#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "game/ui/NodeOffset.h"

namespace game {

class RisingBlocks final : public Component {
public:
    void OnEnable() override;
    void OnDisable() override { End(); }
    void OnUpdate() override;

private:
    struct Block {
        Ref<Node> node;
        Ref<CanvasGroup> group;
        NodeOffset offset;
    };
    void Show();
    void End();

    std::vector<Block> blocks;  // none when all are in place
    float time = 0;
};

}  // namespace game
