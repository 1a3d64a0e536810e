// LeaderboardEntry: a rival as the leaderboard shows him.
#pragma once

#include <string>

#include "game/config/enums/SpriteId.h"

namespace game {

struct LeaderboardEntry {
    std::string name;
    SpriteId icon = SpriteId::None;
    int score = 0;
};

}  // namespace game
