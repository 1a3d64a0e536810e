// SaveChangesPacket: up to five changed values, for the server. Those that aren't used go out as zeros.
#pragma once

#include <array>

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

struct SettingChange {
    int64_t value = 0;
    int16_t settingIndex = 0;
    int8_t settingType = 0;

    void Fields(PacketFields& fields) { fields(value, settingIndex, settingType); }
};

class SaveChangesPacket final : public NetPacket {
public:
    static constexpr int maxChanges = 5;

    SaveChangesPacket() : NetPacket(PacketId::SaveChange) {}

    std::array<SettingChange, maxChanges> changes;

private:
    void Fields(PacketFields& fields) override {
        for (SettingChange& change : changes) fields(change);
    }
};

}  // namespace game
