// SaveDataItemsPacket: changed items of the shop, for the server.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/packets/ShopItemStateEntry.h"

namespace game {

class SaveDataItemsPacket final : public NetPacket {
public:
    SaveDataItemsPacket() : NetPacket(PacketId::SaveDataItems) {}

    int8_t numItems = 0;
    std::vector<ShopItemStateEntry> items;

private:
    void Fields(PacketFields& fields) override { fields.List(numItems, items, ShopItemStateEntry::size); }
};

}  // namespace game
