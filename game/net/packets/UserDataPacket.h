// UserDataPacket: a player's values, missions and items by kind, from the server.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/packets/ShopItemStateEntry.h"

namespace game {

struct MissionStateEntry {
    int32_t progress = 0;
    int8_t completed = 0, claimed = 0;

    void Fields(PacketFields& fields) { fields(progress, completed, claimed); }
};

class UserDataPacket final : public NetPacket {
public:
    UserDataPacket() : NetPacket(PacketId::SaveData) {}

    int16_t intsLen = 0, longsLen = 0, floatsLen = 0, doublesLen = 0;
    Bytes ints, longs, floats, doubles;
    // Counts entries, whereas the lengths above belong to raw byte blocks.
    int16_t countMissions = 0;
    std::vector<MissionStateEntry> missions;
    int16_t countItems = 0;
    std::vector<ShopItemStateEntry> items;

private:
    // Four raw blocks come first, then two lists of entries. The order is the layout, so it can't
    // change on one side alone.
    void Fields(PacketFields& fields) override {
        fields.Block(intsLen, ints);
        fields.Block(longsLen, longs);
        fields.Block(floatsLen, floats);
        fields.Block(doublesLen, doubles);
        // 6 is the size of one MissionStateEntry in the packet: 4 bytes of progress and 1 each for
        // the two flags. It must follow any change to that struct's Fields.
        fields.List(countMissions, missions, 6);
        fields.List(countItems, items, ShopItemStateEntry::size);
    }
};

}  // namespace game
