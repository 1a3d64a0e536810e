// GallerySwipes: reads swipes and arrow keys as moves.
//
// A swipe counts as soon as the finger has gone far enough, and one in another direction may follow without lifting it.
// What begins on the user interface is none.
#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class GalleryMove : uint8_t { None, Left, Right, Up, Down };

class GallerySwipes {
public:
    // Those of this frame, mostly none.
    const std::vector<GalleryMove>& Read();

private:
    int finger = -1;
    Vector2 start{0};                      // of the way that is measured
    GalleryMove last = GalleryMove::None;  // of this finger
    std::vector<GalleryMove> moves;
};

}  // namespace game
