// ThreadedConnection: a ServerConnection on two threads of its own, one that connects and receives and one that sends.
//
// It holds itself while its threads run: whoever lets go of it stops it first.
#pragma once

#include "engine/platform/ManualEvent.h"
#include "game/net/ServerConnection.h"

namespace game {

class ThreadedConnection final : public ServerConnection, public std::enable_shared_from_this<ThreadedConnection> {
public:
    static std::shared_ptr<ThreadedConnection> Start(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox);

    bool send(std::span<const uint8_t> frames) override;
    void stop() override;

private:
    ThreadedConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox);

    void Run();
    bool Connect();
    bool Handshake();
    void Receive();
    void SendQueued();
    void Delay() const;

    engine::ManualEvent stopped, sendSignal;
    std::mutex tlsLock;
};

}  // namespace game
