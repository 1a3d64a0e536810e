/*
 * Moves the blocks by a clock of its own that starts in OnEnable and is drawn at once, so that no
 * block is seen in place first.
 */
#include "game/ui/panels/RisingBlocks.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace game {

namespace {
constexpr float Height = 80, Duration = 0.24f, Delay = 0.04f;  // seconds between two blocks
}

void RisingBlocks::OnEnable() {
    blocks.clear();
    time = 0;
    for (Node* child : std::vector(node->Children()))
        if (child->IsActive()) blocks.push_back({child, child->GetOrAdd<CanvasGroup>(), {}});
    Show();
}

void RisingBlocks::OnUpdate() {
    if (blocks.empty()) return;
    // A long frame, such as the one that opened the panel, doesn't swallow the move.
    time += std::min(Time::UnscaledDelta(), 1 / 30.0f);
    bool isOver = time >= Duration + Delay * static_cast<float>(blocks.size() - 1);
    if (isOver || !Input::Touches().empty())
        End();
    else
        Show();
}

void RisingBlocks::Show() {
    for (size_t i = 0; i < blocks.size(); i++) {
        Block& block = blocks[i];
        if (!block.node || !block.group) continue;
        // Runs from 1 to 0 for each block. At 0.12 s the first has 0.5 left: its offset is -20 and
        // its opacity 0.75.
        float left = 1 - std::clamp((time - Delay * static_cast<float>(i)) / Duration, 0.0f, 1.0f);
        block.offset.Set(*block.node, {0, -Height * left * left});
        block.group->opacity = 1 - left * left;
    }
}

void RisingBlocks::End() {
    // Infinite time leaves 0 for every block: its final place and full opacity.
    time = INFINITY;
    Show();
    blocks.clear();
}

}  // namespace game
