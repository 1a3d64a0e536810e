// UserDataBlocksPacket: a player's values in blocks, from the server.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

class UserDataBlocksPacket final : public NetPacket {
public:
    UserDataBlocksPacket() : NetPacket(PacketId::SaveDataOstrel) {}

    int16_t version = 0;
    int16_t intsLen = 0, longsLen = 0, charactersLen = 0, vehiclesLen = 0, mysteryBoxesLen = 0;
    // Unlike the five lengths above, this one is 32 bits wide, so `extra` may exceed the 32767
    // bytes an int16_t can count.
    int32_t extraLen = 0;
    Bytes ints, longs, characters, vehicles, mysteryBoxes, extra;

private:
    // Each length is passed with its own block, and the order of the calls is the order in the
    // packet.
    void Fields(PacketFields& fields) override {
        fields(version);
        fields.Block(intsLen, ints);
        fields.Block(longsLen, longs);
        fields.Block(charactersLen, characters);
        fields.Block(vehiclesLen, vehicles);
        fields.Block(mysteryBoxesLen, mysteryBoxes);
        fields.Block(extraLen, extra);
    }
};

}  // namespace game
