#include "game/data/storage/OnlyGame.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

#include "game/data/storage/PlayerFile.h"
#include "game/texts/FirstTexts.h"

namespace game {

OnlyGame::OnlyGame(const std::string& folder)
    : lock(open((folder + "/running.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
    // A folder that can't be used is reported when the player's file is opened.
    if (lock < 0 || flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(lock);
    throw std::runtime_error(FirstTexts::AlreadyRunning(PlayerFile::LanguageIn(folder)));
}

OnlyGame::~OnlyGame() {
    if (lock >= 0) close(lock);
}

}  // namespace game
