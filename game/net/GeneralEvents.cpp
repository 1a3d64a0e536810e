/*
 * Takes a session from the first packet to the login, one request and one reply at a time.
 * sendVersion starts it; handleVersion keeps the session token and goes on to tryLogin or, without
 * an account, to a puzzle, whose solution Tick picks up and sends as a registration. The new
 * account then logs in by the same tryLogin. All steps share ph.session and MainBase::account, and
 * failures mostly end in ph.ResetConnection. AccountActionPacket serves many actions with the same
 * fields: pass holds a password, a nick or a part of the puzzle, puzzleId a token, a solution or a
 * reason.
 */
#include "game/net/GeneralEvents.h"

#include <algorithm>

#include "game/app/Loading.h"
#include "game/app/MainBase.h"
#include "game/data/storage/Database.h"
#include "game/data/storage/WriteAccountJob.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/NumberTextUtils.h"
#include "game/net/PackedAsciiString.h"
#include "game/net/PacketHandler.h"
#include "game/net/PuzzleSolver.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/DataFieldsResponsePacket.h"
#include "game/net/packets/InfoValuesPacket.h"
#include "game/net/packets/SessionInfoPacket.h"

namespace game {

namespace {

// Those from 9 on come from the server.
enum AccountAction : int8_t {
    // Goes both ways: the server sends the puzzle under the same number.
    RequestPuzzle = 1,
    Register = 2,
    LogIn = 3,
    ChangeNick = 4,
    EndSession = 9,
    Registered = 10,
    LoginOk = 11,
    LoginFailed = 12,
    WrongPassword = 13,
    Maintenance = 14,
};

// Comes in the puzzleId of a LoginFailed reply.
constexpr int64_t FailedByPassword = 8;
constexpr int16_t CountryInfo = 8;
constexpr int32_t DeletionRequest = 1;
constexpr int MostPuzzleAttempts = 60'000;

// Where the law asks for a player's consent.
constexpr std::string_view EuropeanUnionCountries[] = {
    "",   "??", "AD", "AI", "AT", "AW", "AX", "BE", "BG", "BL", "BM", "CW", "CY", "CZ", "DE", "DK", "EE",
    "ES", "FI", "FK", "FR", "GB", "GF", "GG", "GI", "GL", "GP", "GR", "GS", "HR", "HU", "IE", "IO", "IT",
    "JE", "KY", "LI", "LT", "LU", "LV", "MC", "ME", "MF", "MQ", "MS", "MT", "NC", "NL", "PF", "PL", "PM",
    "PN", "PT", "RE", "RO", "SE", "SH", "SI", "SK", "SM", "SX", "TC", "TF", "VA", "VG", "WF", "YT"};

// Both are needed; loginFailed_wrongPass relies on this when it clears the password.
bool HasAccount() {
    return MainBase::account->accountId >= PacketHandler::VALID_USERID && !MainBase::account->password.empty();
}

}  // namespace

GeneralEvents::GeneralEvents(PacketHandler& ph) : ph(ph) {}
// Stands here because the header only declares PuzzleSolver, and unique_ptr needs the whole class
// to delete it.
GeneralEvents::~GeneralEvents() = default;

// A solver left over from the last session would make handlePuzzle take the next puzzle for a
// second one, and reset the connection.
void GeneralEvents::reset() {
    puzzleSolver.reset();
}

void GeneralEvents::sendVersion() {
    SessionInfoPacket info;
    info.version = PacketHandler::NETWORK_VERSION;
    // On the way out this field holds the project's id; in the reply it holds the server's time.
    info.ticksServer = PacketHandler::ProjectUniqueId;
    info.sessionToken = 1;
    ph.sendPacket(info);
    ph.customTimeoutList.Add(5, NetworkWaitReason::WaitNetworkVersionReply);
}

void GeneralEvents::handleVersion(const SessionInfoPacket& reply) {
    if (ph.session.sessionToken != 0) return;  // one login is enough
    ph.customTimeoutList.Remove(NetworkWaitReason::WaitNetworkVersionReply);
    ph.session.server_version = reply.version;
    ph.SetServerTime(reply.ticksServer);
    // A token of 0 can't be accepted, since 0 in the session means that no version reply has been
    // taken yet.
    const bool isOurs = reply.version == PacketHandler::NETWORK_VERSION && reply.sessionToken != 0;
    DebugLog::Log("GeneralEvents", DebugLevel::DNetwork, "server version {} {}", isOurs ? "ok" : "not ok", reply.version);
    if (!isOurs) return;
    // Must be set before the login, which sends it along.
    ph.session.sessionToken = reply.sessionToken;
    loginOrRequestPuzzle();
}

void GeneralEvents::loginOrRequestPuzzle() {
    if (HasAccount()) return tryLogin();
    AccountActionPacket request;
    request.action = RequestPuzzle;
    ph.sendPacket(request);
    ph.customTimeoutList.Add(5, NetworkWaitReason::RequestPuzzle);
}

void GeneralEvents::tryLogin() {
    AccountActionPacket login;
    login.action = LogIn;
    // The token travels in puzzleId; a registration puts the solution there.
    login.puzzleId = ph.session.sessionToken;
    login.userId = MainBase::account->accountId;
    login.pass = MainBase::account->password;
    ph.sendPacket(login);
    ph.customTimeoutList.Add(10, NetworkWaitReason::TryLogin);  // until the save is there
}

void GeneralEvents::handleAccountAction(const AccountActionPacket& reply) {
    switch (reply.action) {
        case RequestPuzzle:
            return handlePuzzle(reply);
        case Registered:
            return handleRegisterOk(reply);
        case LoginOk:
            return handleLoginResult(reply);
        case LoginFailed:
            // The account is forgotten before the reset, so that the next session asks for a
            // puzzle instead of failing with the same password. With other reasons the account is
            // kept, and the next session tries it again.
            if (reply.puzzleId == FailedByPassword) loginFailed_wrongPass();
            return ph.ResetConnection();
        case WrongPassword:
            loginFailed_wrongPass();
            return ph.ResetConnection();
        case EndSession:
            return ph.ResetConnection();
        case Maintenance:
            return ph.serverInMaintenanceMode();
        default:
            return;
    }
}

void GeneralEvents::handlePuzzle(const AccountActionPacket& reply) {
    // A second puzzle while the first is being solved ends the session.
    if (puzzleSolver) {
        puzzleSolver.reset();
        return ph.ResetConnection();
    }
    if (HasAccount()) return;  // another one would take its place
    ph.customTimeoutList.Remove(NetworkWaitReason::RequestPuzzle);
    // The id becomes a prefix: 42 gives "42_".
    puzzleSolver =
        std::make_unique<PuzzleSolver>(ph.puzzleKey, fmt::format("{}_", reply.puzzleId), reply.pass, MostPuzzleAttempts);
    puzzleSolver->Launch();
}

void GeneralEvents::Tick() {
    if (!puzzleSolver || !puzzleSolver->Poll()) return;
    // Read before the solver is destroyed. The solver goes first, so that it no longer counts as
    // busy when the registration is sent.
    const int solution = puzzleSolver->iters;
    puzzleSolver.reset();
    handlePuzzleSolved(solution);
}

// A solution of 0 registers nothing and resets the connection.
void GeneralEvents::handlePuzzleSolved(int solution) {
    if (solution == 0) return ph.ResetConnection();
    ph.session.registeredNow = true;
    // The password is made here and kept in the session, because the reply to the registration
    // brings only the id and the nick.
    ph.session.userPassword = NumberTextUtils::RandomAlphanumeric(PacketHandler::PasswordLength);
    AccountActionPacket request;
    request.action = Register;
    request.puzzleId = solution;
    request.pass = ph.session.userPassword;
    ph.sendPacket(request);
    ph.customTimeoutList.Add(5, NetworkWaitReason::TryRegister);
}

// A password in the session marks a registration under way. Taking it out with std::exchange
// leaves it empty, so a repeated reply is ignored and can't replace the account.
void GeneralEvents::handleRegisterOk(const AccountActionPacket& reply) {
    // Nobody has asked, or it is none to log in with.
    if (ph.session.userPassword.empty() || reply.userId < PacketHandler::VALID_USERID) return;
    ph.customTimeoutList.Remove(NetworkWaitReason::TryRegister);
    ph.session.userNick = reply.pass;
    *MainBase::account = {reply.userId, reply.pass, std::exchange(ph.session.userPassword, "")};
    if (Database::instance) Database::instance->executeAsync(std::make_shared<WriteAccountJob>(*MainBase::account));
    if (LoadingBase::_instance) LoadingBase::_instance->newAccountCreated = true;
    // Reads id and password from MainBase::account, so the account has to be filled in before.
    tryLogin();
}

// The session is filled in before LoggedIn is called. The log tells only whether there are Google
// and Facebook ids, not what they are.
void GeneralEvents::handleLoginResult(const AccountActionPacket& reply) {
    ph.session.userId = reply.userId;
    ph.session.googleId = reply.googleId;
    ph.session.facebookId = reply.facebookId;
    ph.session.userNick = reply.pass;
    ph.LoggedIn();
    DebugLog::Log("GeneralEvents", DebugLevel::DNetwork, "login ok. google {} fb {} country {}", reply.googleId != 0,
                  reply.facebookId != 0, ph.session.isoCountryCode);
}

// The next session makes a new account. The old one stays in the player's file.
void GeneralEvents::loginFailed_wrongPass() {
    MainBase::account->accountId = 1;
    // This makes HasAccount false, whatever the id, and so leads the next session to
    // RequestPuzzle.
    MainBase::account->password.clear();
}

// Other kinds of info are ignored here.
void GeneralEvents::handleInfoValue(const InfoValuesPacket& info) {
    if (info.infoType == CountryInfo) ph.session.isoCountryCode = PackedAsciiString::Decode(info.values);
}

// Compares exactly: "DE" is found, "de" and "US" are not.
bool GeneralEvents::IsEuropeanUnionCountry(std::string_view code) {
    return std::ranges::find(EuropeanUnionCountries, code) != std::end(EuropeanUnionCountries);
}

// The nick goes out in pass. No wait is set, and the session keeps its old nick here.
bool GeneralEvents::sendChangeNick(const std::string& nick) {
    AccountActionPacket request;
    request.action = ChangeNick;
    request.pass = nick;
    return ph.canSendPackets() && ph.sendPacket(request);
}

bool GeneralEvents::sendGDPRRequest(DataFieldsResponsePacket& request) {
    return ph.canSendPackets() && ph.sendPacket(request);
}

// Any other status, or the answer to another request, leaves the session as it is.
void GeneralEvents::handleDataFieldsResponse(const DataFieldsResponsePacket& reply) {
    if (reply.requestType == DeletionRequest && (reply.responseStatus == 1 || reply.responseStatus == 2)) ph.EndForGood();
}

}  // namespace game
