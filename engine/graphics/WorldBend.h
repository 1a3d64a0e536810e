// WorldBend: the global values for the bends of the track, made ready for the shaders.
#pragma once

#include "engine/graphics/Shapes.h"

namespace engine {

class WorldBend {
public:
    // Reads the strengths, starts and lengths that the game has set. Under the global keyword "EDITOR_EDIT_MODE" the
    // world is flat.
    static void Update();
    // Whether anything bends.
    static bool IsOn();
    // Where the shaders bring what lies within these bounds.
    static Bounds Bent(const Bounds& bounds);
};

}  // namespace engine
