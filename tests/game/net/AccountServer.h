// A game server that makes accounts, and keeps one save for all and some configurations.
#pragma once

#include <map>

#include "engine/core/Hash.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SaveDataPacket.h"
#include "game/net/packets/SessionInfoPacket.h"
#include "tests/game/net/GameServer.h"

namespace game {

// Each decoded packet that the GameServer hands over goes to Answer, which takes the lock, sends
// logins to AnswerLogin and the rest to AnswerOther, and returns the bytes to send. On the way a
// word for the request is added to heard, by which a test follows the client. The tests set the
// fields beforehand, or change them under the lock, since the clients' threads read them.
class AccountServer {
public:
    static constexpr int64_t Token = 7'654'321, FirstId = 5'550'123;
    static constexpr int64_t Ticks = 17'000'000'000'000'000;  // in 2023
    static constexpr const char* PuzzleKey = "key";

    std::mutex lock;          // for all that follows
    std::string heard;        // a word for each request; saves count for themselves
    std::string silentAfter;  // the last request that isn't answered any more
    std::map<int64_t, std::string> accounts;
    int16_t version = 25;
    SaveDataPacket save;
    ClientConfigsPacket offer;
    std::map<int, Bytes> configData;
    std::function<Bytes(NetPacket& packet)> answerOthers;  // than those below

    std::string TakeHeard() {
        const std::lock_guard guard(lock);
        return std::exchange(heard, "");
    }
    // The words end in a space, so end needs it too: "login " matches, "login" doesn't.
    bool HasHeard(const std::string& end) {
        const std::lock_guard guard(lock);
        return heard.ends_with(end);
    }
    SaveDataPacket Save() {
        const std::lock_guard guard(lock);
        return save;
    }

    // Stands last, so that all the fields that Answer uses are made before the server takes its
    // first client and outlive it.
    GameServer game{[this](NetPacket& packet) { return Answer(packet); }};

private:
    Bytes Answer(NetPacket& packet) {
        // Held during answerOthers, too. The mutex isn't recursive, so that function must not call
        // TakeHeard, HasHeard or Save.
        const std::lock_guard guard(lock);
        const Bytes answer =
            packet.m_id == PacketId::LoginClient ? AnswerLogin(static_cast<AccountActionPacket&>(packet)) : AnswerOther(packet);
        // The request has had its effect by now; just the reply is held back. Silence lasts while
        // heard ends with that word, so another word or TakeHeard ends it.
        return silentAfter.empty() || !heard.ends_with(silentAfter) ? answer : Bytes();
    }
    Bytes AnswerLogin(const AccountActionPacket& request) {
        AccountActionPacket reply;
        if (request.action == 1) {
            heard += "puzzle ";
            reply.action = 1;
            reply.puzzleId = 7;
            // The hash is over "key7_31": the key, the puzzleId of the reply and the solution 31,
            // which the client must find and send back.
            reply.pass = engine::ToBase64(engine::Sha512(engine::BytesOf(PuzzleKey + std::string("7_31"))));
        } else if (request.action == 2) {
            // A wrong solution gets an account all the same; only the word tells them apart.
            heard += request.puzzleId == 31 ? "register " : "cheat ";
            reply.action = 10;
            // Counts up from the accounts there are: 5550123 for the first, 5550124 for the
            // second.
            reply.userId = FirstId + static_cast<int64_t>(accounts.size());
            reply.pass = "Zoe";
            accounts[reply.userId] = request.pass;
        } else {
            heard += "login ";
            // Here puzzleId carries the session token. contains comes before [], which would
            // otherwise add an account for an unknown id and shift the next new one.
            const bool isRight =
                request.puzzleId == Token && accounts.contains(request.userId) && accounts[request.userId] == request.pass;
            reply.action = isRight ? 11 : 12;
            reply.puzzleId = isRight ? 0 : 8;
            reply.userId = request.userId;
            if (isRight) {
                // The reply, the save and the offer go out as three frames in one run of bytes, in
                // this order.
                Bytes all = Written(reply);
                for (NetPacket* next : std::initializer_list<NetPacket*>{&save, &offer}) {
                    const Bytes frame = Written(*next);
                    all.insert(all.end(), frame.begin(), frame.end());
                }
                return all;
            }
        }
        return Written(reply);
    }
    Bytes AnswerOther(NetPacket& packet) {
        if (packet.m_id == PacketId::Version) {
            const auto& info = static_cast<SessionInfoPacket&>(packet);
            heard += info.version == 25 && info.ticksServer == 1669593195 && info.sessionToken == 1 ? "version " : "stranger ";
            SessionInfoPacket reply;
            reply.version = version;
            reply.ticksServer = Ticks;
            reply.sessionToken = Token;
            return Written(reply);
        }
        if (packet.m_id == PacketId::Ping) {
            PongPacket reply;
            reply.ticks = static_cast<PingPacket&>(packet).ticks;
            reply.ticksServer = Ticks;
            heard += fmt::format("ping{} ", reply.ticks);
            return Written(reply);
        }
        if (packet.m_id == PacketId::SaveDataQuenby) {
            auto& sent = static_cast<SaveDataPacket&>(packet);
            // An equal or lower generation leaves the save as it was. There is no return, so
            // answerOthers still sees the packet.
            if (sent.generationCount > save.generationCount) save = sent;
        }
        if (packet.m_id == PacketId::ClientConfigs) {
            auto& wanted = static_cast<ClientConfigsPacket&>(packet);
            heard += "configs";
            for (ClientConfigEntry& entry : wanted.configs) {
                heard += fmt::format(":{}", entry.configType);
                // A type without data gets empty bytes. For types 2 and 5, heard grows by
                // "configs:2:5 ".
                entry._data = configData[entry.configType];
            }
            heard += " ";
            return Written(wanted);
        }
        return answerOthers ? answerOthers(packet) : Bytes();
    }
};

}  // namespace game
