// SocialEvents: what else the server does for a player who is logged in. It takes promotion codes and accounts of other networks,
// knows which friends from there play, too, and keeps the highscores.
//
//     handler->socialEvents.listFacebookFriends = {{"1234", "Zoe", ""}};
//     handler->socialEvents.sendGetHighscores(true, true);
//
// Each request is refused, with false, while nobody is there to hear it, and while the same one waits for its answer. Whatever
// waits is forgotten at the end of the session.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "game/net/packets/SomeIdResolvePacket.h"
#include "game/net/packets/SomeLoginPacket.h"

namespace game {

class PacketHandler;

struct SocialFriend {
    std::string someAccountId;  // in the other network
    std::string name, imageUrl;
    std::shared_ptr<Sprite> icon = nullptr;  // once somebody has loaded it
};

class SocialEvents {
public:
    explicit SocialEvents(PacketHandler& ph) : ph(ph) {}

    bool canTryToClaimPromoCode() const;
    bool tryClaimPromoCode(const std::string& code);

    // Gets what was sent, which holds the password of the account, and the answer.
    using SomeLoginHandler = std::function<void(const SomeLoginPacket& sent, const SomeLoginPacket& reply)>;
    bool sendSomeLogin(SocialNetwork network, std::string_view token, SomeLoginHandler handler);

    // Only Facebook's ids are kept. At most 127 at a time, of 127 bytes each.
    bool resolveSomeIds(SocialNetwork network, const std::vector<std::string>& ids);
    bool isSomeAccountResolved(SocialNetwork network, const std::string& id) const;
    int64_t getDatabaseIdOfSomeAccout(SocialNetwork network, const std::string& id) const;  // 0: not known
    const SocialFriend* getFriend(int64_t databaseId, SocialNetwork network) const;

    // Those of the friends, or the ones around the player. With `resolveFirst`, asks before who the friends are.
    bool sendGetHighscores(bool friendsOnly, bool resolveFirst);
    bool sendAddHighscore(int64_t score);

    void handleClaimPromoCode();
    void handleSomeLogin(const SomeLoginPacket& reply);
    void handleSomeIdResolve(const SomeIdResolvePacket& reply);
    void handleSomeIdResolved();  // goes on with what needed the ids
    // Asks again when the server wanted to be asked later. Seconds.
    void Tick(float deltaTime);
    void reset();

    std::vector<SocialFriend> listFacebookFriends;

private:
    void SendSomeIdResolve();
    void KeepIds(const SomeIdResolvePacket& reply);

    PacketHandler& ph;
    bool waitingForClaimPromoCode = false;
    std::optional<SomeLoginPacket> currentSomeLogin;
    SomeLoginHandler currentSomeLoginHandler;
    std::optional<SomeIdResolvePacket> waitSomeIdResolve;
    float someIdResolveCooldown = 0;  // seconds until it is sent again; 0: it was heard
    int countSomeIdResolveRateLimits = 0;
    bool wantToGetFriendHighscores = false;
    std::map<std::string, int64_t> dictFacebookIdToDatabaseId;
    std::map<int64_t, std::string> dictDatabaseIdToFacebookId;
};

}  // namespace game
