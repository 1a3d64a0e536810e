// NetworkService: the connection to the game's server.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/Node.h"
#include "game/app/services/Service.h"
#include "game/foundation/Namespace.h"

namespace game {

struct SaveBlock;

class NetworkService : public Service<NetworkService> {
public:
    virtual ~NetworkService() = default;

    virtual Node* GetNode() const { return nullptr; }
    virtual void startConnecting() {}
    virtual bool canSendPackets() const { return false; }
    // The answer carries the same time. False when nobody is there to hear it.
    virtual bool sendPing(int64_t /*ticks*/, std::function<void(int64_t ticks)> /*onAnswer*/, bool /*clamp*/) { return false; }
    // What the server has configured: stored from earlier sessions, or new.
    virtual void ApplyAllClientConfigs() {}
    bool clientConfigsApplied = false;  // since the saved data was read
    // And stays so.
    virtual void Disconnect() {}
    // And connects anew.
    virtual void ResetConnection() {}
    // No attempts while it is on hold.
    virtual void SetOnHold(bool) {}
    // Instead of waiting for the next attempt's turn.
    virtual void RetryAtOnce() {}
    // What the debug window wants to try out.
    struct Testing {
        bool onHold = false, pingsOften = false;
        bool pingsNow = false;  // until the next one is sent
        int delayMillis = 0;    // of each packet
    } testing;

    // For the server's copy.
    virtual void SendSave(const SaveBlock&) {}
};

}  // namespace game
