// ClientConfigDownload: configurations that the server has changed. It offers all; those that are new here are asked for, stored
// in the player's file, and put into force as soon as no run is under way.
#pragma once

#include "game/foundation/Namespace.h"

namespace game {

class ClientConfigsPacket;
class PacketHandler;
struct ClientConfigEntry;
struct ClientConfigRow;

class ClientConfigDownload {
public:
    explicit ClientConfigDownload(PacketHandler& ph) : ph(ph) {}

    // An offer, or what was asked for.
    void handlePacket(const ClientConfigsPacket& packet);
    // All that are stored, each once.
    void ApplyAll();

private:
    void storeClientConfigs(const ClientConfigsPacket& packet);
    void storeClientConfig(const ClientConfigEntry& entry);
    void Apply(ClientConfigRow& row);
    void ApplyTranslations(ClientConfigRow& row);
    void ApplyIntValues(ClientConfigRow& row);

    PacketHandler& ph;
};

}  // namespace game
