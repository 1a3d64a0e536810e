// HighscoresPacket: a page of highscores, and the request for one.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

struct HighscoreEntry {
    int64_t userId = 0;
    int32_t score = 0, rank = 0;
    // Where in `nicks` the name stands; as the server says, so it may lie outside.
    int32_t offsetNick = 0;
    int8_t nickLen = 0;

    void Fields(PacketFields& fields) { fields(userId, score, rank, offsetNick, nickLen); }
};

class HighscoresPacket final : public NetPacket {
public:
    HighscoresPacket() : NetPacket(PacketId::GetHighscores) {}

    int32_t offset = 0, count = 0;
    int64_t extraUserId = 0;  // a player who is listed besides
    int32_t extraRank = 0, extraScore = 0;
    int8_t extraNameLen = 0;
    std::string extraName;  // at most 63 characters
    int32_t countHighscores = 0;
    std::vector<HighscoreEntry> highscores;
    int32_t nicksLen = 0;
    Bytes nicks;
    int8_t status = 0, friendsOnly = 0;

private:
    void Fields(PacketFields& fields) override {
        fields(offset, count, extraUserId, extraRank, extraScore);
        fields.Text(extraNameLen, extraName);
        fields.List(countHighscores, highscores, 21);
        fields.Block(nicksLen, nicks);
        fields(status, friendsOnly);
    }
};

}  // namespace game
