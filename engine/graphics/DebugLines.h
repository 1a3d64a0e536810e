// DebugLines: lines in the world, to see where things are.
#pragma once

#include "engine/core/Math.h"

namespace engine {

class DrawList;

class DebugLines {
public:
    // Seen by all cameras for so many scaled seconds; 0: in one frame.
    static void Draw(const Vector3& from, const Vector3& to, const Color& color = {}, float seconds = 0);

    // The cameras' drawing does this.
    static void AddTo(DrawList& list);
    // Once a frame, after all cameras.
    static void EndFrame();
};

}  // namespace engine
