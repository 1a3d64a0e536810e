#include "game/track/sites/BlockTemplate.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

float BlockTemplate::GetHeightChange() const {
    return {};
}

std::vector<TrackDirection> BlockTemplate::GetBranches() const {
    return {};
}

bool BlockTemplate::CanMirror() const {
    return {};
}

}  // namespace game
