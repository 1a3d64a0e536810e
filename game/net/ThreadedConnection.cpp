/*
 * Runs a connection from the first attempt to the end on a detached thread: Connect, Handshake,
 * then Receive until the state is no longer Encrypted. After the handshake a second thread sends
 * what send() has queued. The two share the encryption, guarded by tlsLock, and the state, which
 * stop() or a failed sending changes to end both loops. Run joins the sender before it closes the
 * socket and sets Stopped.
 */
#include "game/net/ThreadedConnection.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/platform/TlsClient.h"
#include "engine/platform/Workers.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/FrameParser.h"

namespace game {

namespace {

// Seconds.
constexpr double ConnectTimeout = 30, SendTimeout = 5, ReceiveWait = 0.25, SendWait = 1, FullWait = 0.01;
constexpr int SmallestReceiveBuffer = 102'400;
constexpr int ReceiveBufferSize = 307'200;

std::atomic<int> failedHandshakes = 0;  // 0 to 5; each gives the next one a second more

}  // namespace

std::shared_ptr<ThreadedConnection> ThreadedConnection::Start(Target target, ServerTrust trust,
                                                              std::shared_ptr<ConnectionInbox> inbox) {
    std::shared_ptr<ThreadedConnection> made(new ThreadedConnection(std::move(target), std::move(trust), std::move(inbox)));
    engine::Thread("server", [made] { made->Run(); }).Detach();
    return made;
}

ThreadedConnection::ThreadedConnection(Target target, ServerTrust trust, std::shared_ptr<ConnectionInbox> inbox)
    : ServerConnection(std::move(target), std::move(trust), std::move(inbox), ReceiveBufferSize, FrameParser::maxFrameLen) {}

bool ThreadedConnection::send(std::span<const uint8_t> frames) {
    if (state != ConnectionState::Encrypted) return false;
    Queue(frames);
    sendSignal.Set();
    return true;
}

void ThreadedConnection::stop() {
    // A failed exchange loads the current state into `before`, so the loop ends with the state
    // that was replaced. Stopped is final and is never overwritten here.
    ConnectionState before = state;
    while (before != ConnectionState::Stopped && !state.compare_exchange_weak(before, ConnectionState::Disconnected)) {
    }
    stopped.Set();
    sendSignal.Set();
    // Once it is encrypted, the sending thread decides when all is said.
    if (before < ConnectionState::Encrypted) socket.Abandon();
}

void ThreadedConnection::Run() {
    engine::Thread sender;
    try {
        if (Connect() && Handshake()) {
            sender = engine::Thread("server, sending", [this] {
                while (state == ConnectionState::Encrypted) {
                    // Reset comes before the queue is emptied: frames queued during the sending
                    // set the signal again and cut the wait short. The other way round they could
                    // lie there for the whole SendWait.
                    sendSignal.Reset();
                    SendQueued();
                    sendSignal.WaitFor(SendWait);
                }
                // Once more after the loop, for frames queued between the last sending and the
                // stop.
                SendQueued();
                socket.Abandon();
            });
            Receive();
        }
    } catch (...) {
        engine::Log::CurrentException("talking with the server");
    }
    // Also needed when Receive ends by itself: the sender leaves its loop only when the state
    // changes, and Join would wait for it.
    stop();
    sender.Join();
    if (!isZombie) socket.Close();
    // Last of all, when the sender can no longer write Disconnected over it.
    state = ConnectionState::Stopped;
}

bool ThreadedConnection::Connect() {
    ticksStart = TimeTools::getTicks();
    socket.smallestReceiveBuffer = SmallestReceiveBuffer;
    if (!socket.Connect(engine::Socket::Kind::Tcp, target.ip, target.port, ConnectTimeout)) return false;
    Delay();
    if (!Advance(ConnectionState::NotConnected, ConnectionState::Handshake)) return false;
    inbox->addMessage(ConnectionEventType::ConnectOkStartHandshake);
    return true;
}

bool ThreadedConnection::Handshake() {
    // Without encryption the state still becomes Encrypted, since send() and both loops go by it.
    if (!target.useTls) return Advance(ConnectionState::Handshake, ConnectionState::Encrypted);
    BeginEncryption();
    Delay();
    const int failed = failedHandshakes;
    // After two failures in a row the limit is 5 + 2 = 7 seconds, and at most 10. A handshake
    // broken off by stop() doesn't count.
    if (!tls->Handshake(socket, SendTimeout + failed)) {
        if (!stopped.IsSet()) {
            failedHandshakes = std::min(failed + 1, 5);
            LogRefusal();
        }
        return false;
    }
    failedHandshakes = 0;
    Delay();
    return Advance(ConnectionState::Handshake, ConnectionState::Encrypted);
}

void ThreadedConnection::Receive() {
    Bytes arrived(1 << 16);
    size_t length = 0;
    while (state == ConnectionState::Encrypted) {
        bool isMore = false;
        {
            const std::lock_guard guard(tlsLock);
            // The exchange hands over the received bytes once. While Decrypt reports more, the
            // next rounds call it with an empty span, and only then is the socket read again.
            isMore = Decrypt(std::span(arrived).first(std::exchange(length, 0)));
            if (tls && tls->HasEnded()) return;
        }
        if (isMore) {
            // While the inbox is full nothing more is parsed or read, and the look at it is
            // repeated every 10 milliseconds. tlsLock is already free, so sending goes on.
            Delay();
            while (inbox->IsFull() && !stopped.IsSet()) stopped.WaitFor(FullWait);
            Parse();
        } else if (const std::optional<size_t> came = socket.Receive(arrived, ReceiveWait)) {
            length = *came;
        } else {
            return;
        }
    }
}

void ThreadedConnection::SendQueued() {
    Bytes records;
    {
        // Held for the encryption only, so that a slow sending doesn't keep Receive from
        // decrypting. The records still leave in order, because only the sending thread comes
        // here.
        const std::lock_guard guard(tlsLock);
        records = EncryptQueue();
    }
    if (records.empty()) return;
    Delay();
    if (!socket.Send(records, SendTimeout)) state = ConnectionState::Disconnected;
    if (sleepAfterSend > 0) stopped.WaitFor(sleepAfterSend / 1000.0);
}

void ThreadedConnection::Delay() const {
    if (target.simulateDelayMillis > 0) stopped.WaitFor(target.simulateDelayMillis / 1000.0);
}

}  // namespace game
