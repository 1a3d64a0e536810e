/*
 * Sends promotion codes, logins with accounts of other networks, lookups of ids and highscores
 * through the PacketHandler, and takes the answers to the first three. The lookup has the longest
 * path: resolveSomeIds stores the encoded request, Tick repeats it after a cooldown, and
 * handleSomeIdResolve drops it and fills the two maps. handleSomeIdResolved then sends the
 * friends' highscore request that was held back, so it has to be called after handleSomeIdResolve.
 * A stored request doubles as the mark that its answer is still due.
 */
#include "game/net/SocialEvents.h"

#include <algorithm>
#include <utility>

#include "engine/core/Hash.h"
#include "game/foundation/tools/NumberTextUtils.h"
#include "game/net/PacketHandler.h"
#include "game/net/packets/ClaimPromoCodeResponse.h"
#include "game/net/packets/HighscoresPacket.h"
#include "game/net/packets/InfoValuesPacket.h"

namespace game {

namespace {

constexpr int16_t NewHighscore = 6;
constexpr int8_t Resolved = 1, AskedTooOften = 11;
// Both limits keep the numbers in range: a count or length of 127 just fits int8_t, and 127 * 127
// = 16129 bytes of ids keep every offset within int16_t.
constexpr size_t MostIds = 127, LongestId = 127;
constexpr int HighscoresPerPage = 10;

// One behind the other.
SomeIdResolvePacket encodeSomeIds(SocialNetwork network, const std::vector<std::string>& ids) {
    SomeIdResolvePacket request;
    request.someNetwork = network;
    for (const std::string& id : std::span(ids).first(std::min(ids.size(), MostIds))) {
        const auto bytes = engine::BytesOf(std::string_view(id).substr(0, LongestId));
        // The offset is the size before the id is appended, so this has to come before the insert.
        // The ids "12" and "345" get offset 0 with length 2, and offset 2 with length 3.
        request.accounts.push_back({0, static_cast<int16_t>(request.someIds.size()), static_cast<int8_t>(bytes.size())});
        request.someIds.insert(request.someIds.end(), bytes.begin(), bytes.end());
    }
    request.countAccounts = static_cast<int8_t>(request.accounts.size());
    return request;
}

}  // namespace

// Drops a waiting login handler without calling it. listFacebookFriends stays, as its owner fills
// it from outside.
void SocialEvents::reset() {
    waitingForClaimPromoCode = wantToGetFriendHighscores = false;
    currentSomeLogin.reset();
    currentSomeLoginHandler = nullptr;
    waitSomeIdResolve.reset();
    someIdResolveCooldown = 0;
    countSomeIdResolveRateLimits = 0;
    dictFacebookIdToDatabaseId.clear();
    dictDatabaseIdToFacebookId.clear();
}

// ---------------------------------------------------------------------------------------------------- promotion codes

bool SocialEvents::canTryToClaimPromoCode() const {
    return ph.canSendPackets() && !waitingForClaimPromoCode;
}

bool SocialEvents::tryClaimPromoCode(const std::string& code) {
    if (!canTryToClaimPromoCode()) return false;
    ClaimPromoCodeResponse request;
    request.code = code;
    // The mark is set only after a successful sending; a failed one leaves the player free to try
    // again.
    if (!ph.sendPacket(request)) return false;
    ph.customTimeoutList.Add(10, NetworkWaitReason::PromoCode);
    return waitingForClaimPromoCode = true;
}

void SocialEvents::handleClaimPromoCode() {
    waitingForClaimPromoCode = false;
    ph.customTimeoutList.Remove(NetworkWaitReason::PromoCode);
}

// ---------------------------------------------------------------------------------------------------- other networks

bool SocialEvents::sendSomeLogin(SocialNetwork network, std::string_view token, SomeLoginHandler handler) {
    if (!ph.canSendPackets() || currentSomeLogin) return false;
    SomeLoginPacket request;
    request.someNetwork = network;
    const auto bytes = engine::BytesOf(token);
    request.token.assign(bytes.begin(), bytes.end());
    // The new password goes out with the request and stays in currentSomeLogin, from where
    // handleSomeLogin gives it to the handler.
    request.newPass = NumberTextUtils::RandomAlphanumeric(PacketHandler::PasswordLength);
    if (!ph.sendPacket(request)) return false;
    currentSomeLogin = std::move(request);
    currentSomeLoginHandler = std::move(handler);
    return true;
}

void SocialEvents::handleSomeLogin(const SomeLoginPacket& reply) {
    if (!currentSomeLogin) return;
    // Both members are emptied before the handler runs, so that it may itself begin the next
    // login; sendSomeLogin would refuse while currentSomeLogin is set.
    const SomeLoginPacket sent = *std::exchange(currentSomeLogin, std::nullopt);
    if (const SomeLoginHandler handler = std::exchange(currentSomeLoginHandler, nullptr)) handler(sent, reply);
}

// True means that the lookup is under way, even if the first sending failed, since Tick repeats
// it. Ids beyond the first 127 are left out.
bool SocialEvents::resolveSomeIds(SocialNetwork network, const std::vector<std::string>& ids) {
    if (!ph.canSendPackets() || waitSomeIdResolve || ids.empty()) return false;
    waitSomeIdResolve = encodeSomeIds(network, ids);
    SendSomeIdResolve();
    return true;
}

void SocialEvents::SendSomeIdResolve() {
    // With 0 the request is out and Tick leaves it alone; with 1 Tick tries again a second later.
    someIdResolveCooldown = ph.sendPacket(*waitSomeIdResolve) ? 0 : 1;
}

void SocialEvents::Tick(float deltaTime) {
    if (!waitSomeIdResolve || someIdResolveCooldown <= 0) return;
    someIdResolveCooldown -= deltaTime;
    if (someIdResolveCooldown <= 0) SendSomeIdResolve();
}

void SocialEvents::handleSomeIdResolve(const SomeIdResolvePacket& reply) {
    if (reply.status == AskedTooOften) {
        // The wait grows by half a second with each refusal in a row: 0.6 seconds after the first,
        // 1.1 after the second. The request stays stored for Tick to send again.
        countSomeIdResolveRateLimits++;
        someIdResolveCooldown = static_cast<float>(countSomeIdResolveRateLimits) * 0.5f + 0.1f;
        return;
    }
    // Any other status ends the lookup, also a failed one; otherwise resolveSomeIds would refuse
    // from then on.
    waitSomeIdResolve.reset();
    countSomeIdResolveRateLimits = 0;
    someIdResolveCooldown = 0;
    if (reply.status == Resolved && reply.someNetwork == SocialNetwork::Facebook) KeepIds(reply);
}

void SocialEvents::handleSomeIdResolved() {
    // The wish is taken back only once no lookup is stored, so it outlasts a refusal for asking
    // too often. Passing false for resolveFirst keeps ids that stayed unknown from starting
    // another lookup.
    if (!waitSomeIdResolve && std::exchange(wantToGetFriendHighscores, false)) sendGetHighscores(true, false);
}

void SocialEvents::KeepIds(const SomeIdResolvePacket& reply) {
    for (const ResolvedAccount& account : reply.accounts) {
        // Offsets and lengths come from the server and must lie within someIds. The sum is
        // computed as int and can't overflow. The first bad entry ends the loop, but those before
        // it are kept.
        if (account.offsetSomeId < 0 || account.someIdLen < 0 ||
            std::cmp_greater(account.offsetSomeId + account.someIdLen, reply.someIds.size()))
            return;
        const auto begin = reply.someIds.begin() + account.offsetSomeId;
        const std::string id(begin, begin + account.someIdLen);
        dictFacebookIdToDatabaseId[id] = account.userId;
        dictDatabaseIdToFacebookId[account.userId] = id;
    }
}

bool SocialEvents::isSomeAccountResolved(SocialNetwork network, const std::string& id) const {
    return network == SocialNetwork::Facebook && dictFacebookIdToDatabaseId.contains(id);
}

int64_t SocialEvents::getDatabaseIdOfSomeAccout(SocialNetwork network, const std::string& id) const {
    return isSomeAccountResolved(network, id) ? dictFacebookIdToDatabaseId.at(id) : 0;
}

// Goes from the database id to the Facebook id and from there to the list. The pointer leads into
// listFacebookFriends and holds only until that list changes.
const SocialFriend* SocialEvents::getFriend(int64_t databaseId, SocialNetwork network) const {
    const auto id = dictDatabaseIdToFacebookId.find(databaseId);
    if (network != SocialNetwork::Facebook || id == dictDatabaseIdToFacebookId.end()) return nullptr;
    const auto found = std::ranges::find(listFacebookFriends, id->second, &SocialFriend::someAccountId);
    return found == listFacebookFriends.end() ? nullptr : &*found;
}

// ---------------------------------------------------------------------------------------------------- highscores

bool SocialEvents::sendGetHighscores(bool friendsOnly, bool resolveFirst) {
    if (!ph.canSendPackets()) return false;
    HighscoresPacket request;
    request.count = HighscoresPerPage;
    request.friendsOnly = friendsOnly;
    if (!friendsOnly) {
        request.extraUserId = ph.session.userId;
        return ph.sendPacket(request);
    }
    std::vector<std::string> unknown;
    for (const SocialFriend& each : listFacebookFriends) {
        const int64_t userId = getDatabaseIdOfSomeAccout(SocialNetwork::Facebook, each.someAccountId);
        if (userId == 0) unknown.push_back(each.someAccountId);
        // A friend whose id isn't known yet is listed with 0. That entry goes out only if the
        // request isn't held back below.
        request.highscores.push_back({.userId = userId});
    }
    // Nothing is asked for yet: the list built so far is thrown away, and handleSomeIdResolved
    // builds it anew with the ids found by then. True if a lookup was already running or has just
    // begun.
    if (resolveFirst && !unknown.empty())
        return wantToGetFriendHighscores = waitSomeIdResolve || resolveSomeIds(SocialNetwork::Facebook, unknown);
    request.countHighscores = static_cast<int32_t>(request.highscores.size());
    return ph.sendPacket(request);
}

bool SocialEvents::sendAddHighscore(int64_t score) {
    InfoValuesPacket request;
    request.infoType = NewHighscore;
    request.values = score;
    return ph.canSendPackets() && ph.sendPacket(request);
}

}  // namespace game
