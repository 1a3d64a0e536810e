// OnlyGame: of all games that are started for one player, the first one plays.
#pragma once

#include <string>

namespace game {

class OnlyGame {
public:
    // Throws a std::runtime_error with a text for the player, in his language, while there is another one on this folder.
    explicit OnlyGame(const std::string& folder);
    ~OnlyGame();
    OnlyGame(const OnlyGame&) = delete;
    OnlyGame& operator=(const OnlyGame&) = delete;

private:
    int lock;
};

}  // namespace game
