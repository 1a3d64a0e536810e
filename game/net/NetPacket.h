// NetPacket: a message between the game and its server. It travels as one frame:
//
//     int32 length of the frame | int16 id | the packet's fields
//
// A packet names its fields once, for both ways (see PacketFields):
//
//     class PingPacket final : public NetPacket {
//     public:
//         PingPacket() : NetPacket(PacketId::Ping) {}
//         int64_t ticks = 0, ticksServer = 0;
//
//     private:
//         void Fields(PacketFields& fields) override { fields(ticks, ticksServer); }
//     };
//
// Who sends one fills its fields and writes it; FrameParser reads those that arrive.
#pragma once

#include <any>

#include "engine/core/Enum.h"
#include "game/foundation/BinarySerializer.h"
#include "game/foundation/Namespace.h"

namespace game {

class PacketFields;

ENGINE_ENUM(PacketId, int16_t, None = 0, Ping, Pong, Version, LoginClient, LoginServer, SyncServerInfo, SyncClientInfo,
            SyncClientInfos, InfoValue, TimeoutClients, AdminCommand, SettingIntList, PingAdmin, GetLogs, SomeLogin, ManageClan,
            ClanList, SaveData, SaveChange, BossPassed, GetBossDifficulty, GetBossDifficultyReply, SaveDataItems, ClientConfigs,
            Large, ClaimPromoCode, SaveDataOstrel, GetHighscores, ResolveSomeId, GDPRRequest, SaveDataQuenby, MAX)

// One that doesn't travel: it stays within the program, and who takes it knows by the id what it holds.
struct NetworkMessage {
    int32_t id = 0;
    std::any data;
};

class NetPacket {
public:
    static constexpr int16_t minLen = 6;  // of a frame; there the fields begin

    virtual ~NetPacket() = default;

    PacketId m_id;
    int32_t m_len = 0;    // of the frame that was written or read; 0 when that stopped early
    bool m_valid = true;  // false: the frame held something else

    // Appends the frame. False, and nothing is appended, when a field is too long for the length that goes before it.
    bool Write(BinarySerializer& output);
    // From the beginning of the input, which holds the frame and nothing else.
    void Read(BinarySerializer& input);

protected:
    explicit NetPacket(PacketId id) : m_id(id) {}

private:
    virtual void Fields(PacketFields& fields) = 0;
};

}  // namespace game
