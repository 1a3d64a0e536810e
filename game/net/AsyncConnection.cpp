/*
 * Runs a connection to the server from Connecting over Handshake to Encrypted, and at last to
 * Stopped. tick watches the time limits and the connecting, and gives a worker the job when there
 * is something to send or receive. isBusy lets one thread at a time do that job, while send only
 * fills the queue and raises hasToSend.
 */
#include "game/net/AsyncConnection.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/platform/TlsClient.h"
#include "engine/platform/Workers.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

constexpr float HandshakeLimit = 10;  // seconds
constexpr int BufferSize = 102'400;   // also the longest frame

std::shared_ptr<AsyncConnection> AsyncConnection::Start(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox,
                                                        float connectLimit) {
    // The constructor is private, which rules out make_shared. A connect that can't even begin
    // still gives an object, already Stopped.
    std::shared_ptr<AsyncConnection> made(
        new AsyncConnection(std::move(target), std::move(trust), std::move(inbox), connectLimit));
    made->ticksStart = TimeTools::getTicks();
    const bool isBegun = made->socket.BeginConnect(engine::Socket::Kind::Tcp, made->target.ip, made->target.port);
    made->state = isBegun ? ConnectionState::Connecting : ConnectionState::Stopped;
    return made;
}

AsyncConnection::AsyncConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox, float connectLimit)
    : ServerConnection(std::move(target), std::move(trust), std::move(inbox), BufferSize, BufferSize),
      connectLimit(connectLimit) {}

bool AsyncConnection::send(std::span<const uint8_t> frames) {
    if (state != ConnectionState::Encrypted) return false;
    Queue(frames);
    // Raised after the frames are queued, so whoever sees the flag finds them there.
    hasToSend = true;
    return true;
}

void AsyncConnection::stop() {
    state = ConnectionState::Stopped;
    socket.Abandon();
    SendLast();
}

// What was said right before the end. While a worker is busy, that one does it.
void AsyncConnection::SendLast() {
    // The exchange comes last, so isBusy is claimed only when there is something to send.
    if (state != ConnectionState::Stopped || !hasToSend || isBusy.exchange(true)) return;
    if (!target.useTls || (tls && tls->IsEncrypted())) Send();
    isBusy = false;
}

void AsyncConnection::tick(float deltaTime) {
    if (state == ConnectionState::Stopped) return;
    if (state != ConnectionState::Encrypted) {
        // Counted before the look at isBusy, so the limit also holds while a worker is at it.
        timeInState += deltaTime;
        if (timeInState >= (state == ConnectionState::Connecting ? connectLimit : HandshakeLimit)) return stop();
    }
    if (isBusy) return;
    if (state == ConnectionState::Connecting) return Connect();
    if (!hasToSend && !socket.HasArrived()) return;
    isBusy = true;
    engine::Workers::Run([self = shared_from_this()] {
        self->Work();
        // Has to come before SendLast, which claims isBusy itself and would otherwise give up.
        self->isBusy = false;
        self->SendLast();
    });
}

void AsyncConnection::Connect() {
    const std::optional<bool> isConnected = socket.IsConnected();
    if (!isConnected) return;
    if (!*isConnected || !Advance(ConnectionState::Connecting, ConnectionState::Handshake)) return stop();
    timeInState = 0;
    // Without this no worker would start until the server spoke first.
    hasToSend = true;  // the greeting
    inbox->addMessage(ConnectionEventType::ConnectOkStartHandshake);
}

void AsyncConnection::Work() {
    try {
        // Nothing may be thrown out of here, or the worker would skip the line that clears isBusy.
        if (!tls && target.useTls) BeginEncryption();
        if (Receive() && Send()) return;
        if (tls && !tls->Error().empty()) LogRefusal();
    } catch (...) {
        engine::Log::CurrentException("talking with the server");
    }
    stop();
}

// False when the connection has ended.
bool AsyncConnection::Receive() {
    // What has arrived stays in the socket until there is room, and sending goes on meanwhile.
    if (inbox->IsFull()) return true;
    Bytes arrived(1 << 16);
    const std::optional<size_t> length = socket.Receive(arrived, 0);
    if (!length) return false;
    arrived.resize(*length);
    while (state == ConnectionState::Handshake || state == ConnectionState::Encrypted) {
        // The first pass hands over what arrived; later ones pass nothing and only ask for what is
        // left.
        const bool isMore = Decrypt(std::exchange(arrived, {}));
        if (!tls || tls->IsEncrypted()) Advance(ConnectionState::Handshake, ConnectionState::Encrypted);
        if (!isMore) return !tls || !tls->HasEnded();
        Parse();
    }
    return false;
}

bool AsyncConnection::Send() {
    // Cleared before the queue is taken: a frame queued in between raises it again. The other way
    // round, that signal could be lost.
    hasToSend = false;
    const Bytes records = EncryptQueue();
    unsent.insert(unsent.end(), records.begin(), records.end());
    const std::optional<size_t> sent = socket.SendNow(unsent);
    if (!sent) return false;
    // If the socket takes 600 of 1000 bytes, the other 400 stay in front of later records, and the
    // flag brings the next round.
    unsent.erase(unsent.begin(), unsent.begin() + static_cast<ptrdiff_t>(*sent));
    if (!unsent.empty()) hasToSend = true;
    return true;
}

}  // namespace game
