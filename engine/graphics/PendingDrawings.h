// PendingDrawings: what the driver has been given and may still draw.
//
// Without a display nothing else holds the program back, and a slow driver would keep ever more drawings in memory.
//
// llvmpipe, which draws with the processor, frees the fence of a drawing as soon as it counts as done, while the last thread may
// still be unlocking it, and so writes into memory that has another owner by then. Its threads take up a drawing when they are
// through with the one before, so a fence that is held until a later one is done ends safely.
#pragma once

namespace engine {

class PendingDrawings {
public:
    // All that was drawn since the last call is one, and goes to the driver. Call it wherever the driver would begin anew: at
    // the end of a picture, before another target, and before a texture changes that was drawn with. Waits for older ones.
    static void Add();
    // Before the context ends.
    static void Finish();
};

}  // namespace engine
