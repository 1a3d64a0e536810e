// GeneralEvents: how a session with the server begins. Both name their versions; then the player logs in, or, when he has no
// account there yet, solves a puzzle, gets one, and logs in with it.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/foundation/Namespace.h"

namespace game {

class AccountActionPacket;
class DataFieldsResponsePacket;
class InfoValuesPacket;
class PacketHandler;
class PuzzleSolver;
class SessionInfoPacket;

class GeneralEvents {
public:
    explicit GeneralEvents(PacketHandler& ph);
    ~GeneralEvents();

    void sendVersion();
    void handleVersion(const SessionInfoPacket& reply);
    void handleAccountAction(const AccountActionPacket& reply);
    void handleInfoValue(const InfoValuesPacket& info);
    // The player's data was deleted there, or will be: no more talk with the server until the program starts anew.
    void handleDataFieldsResponse(const DataFieldsResponsePacket& reply);

    // What the player may ask for once he is logged in. False when nobody is there to hear it.
    bool sendChangeNick(const std::string& nick);
    bool sendGDPRRequest(DataFieldsResponsePacket& request);
    // By the code that the server gives. Also true for one that it doesn't know.
    static bool IsEuropeanUnionCountry(std::string_view code);

    // Each frame: goes on when the puzzle is solved.
    void Tick();
    void reset();

private:
    void loginOrRequestPuzzle();
    void tryLogin();
    void handlePuzzle(const AccountActionPacket& reply);
    void handlePuzzleSolved(int solution);
    void handleRegisterOk(const AccountActionPacket& reply);
    void handleLoginResult(const AccountActionPacket& reply);
    void loginFailed_wrongPass();

    PacketHandler& ph;
    std::unique_ptr<PuzzleSolver> puzzleSolver;
};

}  // namespace game
