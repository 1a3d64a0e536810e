// ShopItemStateEntry: an item of the shop as packets carry it.
#pragma once

#include "game/net/PacketFields.h"

namespace game {

struct ShopItemStateEntry {
    static constexpr int size = 27;  // bytes in a packet

    double amount = 0;
    int64_t cost = 0;
    int8_t vendorType = 0;
    int16_t globalType = 0;
    int8_t realMoney = 0, isAvailable = 0;
    int16_t menuImage = 0;
    int32_t goldSeconds = 0;

    void Fields(PacketFields& fields) {
        fields(amount, cost, vendorType, globalType, realMoney, isAvailable, menuImage, goldSeconds);
    }
};

}  // namespace game
