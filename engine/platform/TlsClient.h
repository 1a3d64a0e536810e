// TlsClient: our end of an encrypted connection, TLS 1.2 or newer.
//
//     TlsClient tls("play.example.org", [](const PeerCertificate& peer) { return peer.problems.bits == 0; });
//     if (!tls.Handshake(socket, 5)) return;
//     tls.Write(question);
//     socket.Send(tls.TakeOutput(), 5);
//     ...
//     tls.Receive(arrived);  // what the socket has brought
//     while (size_t length = tls.Read(answer)) ...
//
// One thread at a time.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/FieldTypes.h"

struct ssl_st;
struct x509_st;

namespace engine {

class Socket;

// NameMismatch: it belongs to another host. ChainErrors: the system doesn't trust it, or it is out of date.
ENGINE_ENUM(CertificateProblem, uint8_t, NameMismatch = 2, ChainErrors = 4)

// Who the peer says to be. A peer without a certificate is never asked further.
class PeerCertificate {
public:
    Flags<CertificateProblem> problems;

    // Whether exactly these, from its issuer up to the root, vouch for it, and all are in date. PEM texts.
    bool IsIssuedBy(const std::vector<std::string>& authorities) const;

private:
    friend class TlsClient;
    x509_st* certificate = nullptr;
};

class TlsClient {
public:
    // Decides whether to talk to the peer. On the thread of the handshake.
    using Judge = std::function<bool(const PeerCertificate&)>;

    TlsClient(std::string host, Judge accept);
    ~TlsClient();
    TlsClient(const TlsClient&) = delete;
    TlsClient& operator=(const TlsClient&) = delete;

    // With a connected socket. The limit is for all of it, in seconds.
    bool Handshake(Socket& socket, double limit);
    // Whoever can't wait for it reads and takes output instead, until it is done.
    bool IsEncrypted() const;

    // False when the connection is of no more use.
    bool Write(std::span<const uint8_t> bytes);
    // The encrypted bytes for the peer. There can be some after each operation.
    std::vector<uint8_t> TakeOutput();

    // Encrypted bytes from the peer.
    void Receive(std::span<const uint8_t> bytes);
    // What they say; 0 when there is no more.
    size_t Read(std::span<uint8_t> into);

    // The peer has ended the connection, or something is wrong with it.
    bool HasEnded() const { return hasEnded; }
    // What was wrong, for the log.
    const std::string& Error() const { return error; }

private:
    struct Hooks;
    bool IsPeerAccepted(x509_st* certificate, bool isTrusted) const;
    bool Check(int result);

    const std::string host;
    const Judge accept;
    std::unique_ptr<ssl_st, void (*)(ssl_st*)> connection;
    bool hasEnded = false;
    std::string error;
};

}  // namespace engine
