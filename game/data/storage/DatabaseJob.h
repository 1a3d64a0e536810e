// DatabaseJob: work on the player's file, done by the database's own thread.
#pragma once

#include <functional>
#include <string>

namespace game {

class PlayerFile;

class DatabaseJob {
public:
    virtual ~DatabaseJob() = default;

    // On the database's thread. What it throws becomes the failure, and leaves no trace in the file. It may run twice.
    virtual void Run(PlayerFile& file) = 0;
    // On the main thread afterwards, whether it worked or not.
    virtual void OnDone() {}

    // Main thread.
    bool done = false;
    std::string failure;  // why it didn't work; empty when it did
    std::function<void()> callback;
};

}  // namespace game
