/*
 * Tests a repair count against an object's range, both ends included.
 */
#include "game/config/MissionFixesAsset.h"

namespace game {

bool Fixable::StandsAfter(int fixesDone) const {
    return fixesDone >= minFixesDoneCount && (maxFixedDoneCount < 0 || fixesDone <= maxFixedDoneCount);
}

}  // namespace game
