// AsyncConnection: a ServerConnection without threads of its own. Each frame looks whether there is something to do; then a
// worker does it. Its last owner ends it. Frames of more than 100 KB end it, too.
#pragma once

#include "game/net/ServerConnection.h"

namespace game {

class AsyncConnection final : public ServerConnection, public std::enable_shared_from_this<AsyncConnection> {
public:
    // Gives up when nobody is there after so many seconds.
    static std::shared_ptr<AsyncConnection> Start(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox,
                                                  float connectLimit = 4);

    void tick(float deltaTime) override;
    bool send(std::span<const uint8_t> frames) override;
    void stop() override;

private:
    AsyncConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox, float connectLimit);

    void Connect();
    void Work();
    bool Receive();
    bool Send();
    void SendLast();

    const float connectLimit;
    float timeInState = 0;  // seconds
    // A worker is; then all of it but the queue belongs to that one.
    std::atomic<bool> isBusy = false;
    std::atomic<bool> hasToSend = false;
    Bytes unsent;  // encrypted
};

}  // namespace game
