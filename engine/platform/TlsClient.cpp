/*
 * Runs the client's end of TLS through OpenSSL without handing it the socket: encrypted bytes pass
 * through two buffers in memory. Handshake carries them between these and the socket; afterwards
 * the caller does so, with Receive before Read and TakeOutput after Write. During the handshake
 * OpenSSL calls back to have the certificate judged, and the caller's function has the last word.
 * A final error sets a flag that makes later calls of Write and Read return at once.
 */
#include "engine/platform/TlsClient.h"

#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/platform/InternetAddress.h"
#include "engine/platform/Socket.h"

namespace engine {

namespace {

// Makes a C function that frees something the deleter of a unique_ptr. Being part of the type, it
// needs no room in the pointer.
template <auto Free>
struct Freed {
    void operator()(auto* object) const { Free(object); }
};
using Certificate = std::unique_ptr<X509, Freed<X509_free>>;

Certificate ReadPem(const std::string& text) {
    // The BIO reads the text in place without copying it, so the text must outlive it. Text that
    // holds no certificate gives null.
    const std::unique_ptr<BIO, Freed<BIO_free_all>> input(BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
    return Certificate(PEM_read_bio_X509(input.get(), nullptr, nullptr, nullptr));
}

}  // namespace

// The order of the authorities matters: the direct issuer first, the root last. It uses the peer's
// certificate without owning it, so it belongs inside the judge's call, while OpenSSL still holds
// that certificate.
bool PeerCertificate::IsIssuedBy(const std::vector<std::string>& authorities) const {
    if (authorities.empty()) return false;
    std::vector<Certificate> issuers;
    // The stack only borrows the certificates that issuers owns, hence sk_X509_free, which frees
    // the list but not its elements.
    const std::unique_ptr<STACK_OF(X509), void (*)(STACK_OF(X509)*)> between(sk_X509_new_null(),
                                                                             [](STACK_OF(X509) * stack) { sk_X509_free(stack); });
    for (const std::string& text : authorities) {
        issuers.push_back(ReadPem(text));
        if (!issuers.back()) {
            Log::Error("The certificate of an authority can't be read");
            return false;
        }
        sk_X509_push(between.get(), issuers.back().get());
    }
    const std::unique_ptr<X509_STORE, Freed<X509_STORE_free>> trusted(X509_STORE_new());
    const std::unique_ptr<X509_STORE_CTX, Freed<X509_STORE_CTX_free>> check(X509_STORE_CTX_new());
    // Only the last authority is trusted; the others merely help to build the path to it.
    // X509_verify_cert also checks the dates, and "ssl_server" demands a certificate that may
    // serve as a server's.
    if (!X509_STORE_add_cert(trusted.get(), issuers.back().get()) ||
        !X509_STORE_CTX_init(check.get(), trusted.get(), certificate, between.get()) ||
        !X509_STORE_CTX_set_default(check.get(), "ssl_server") || X509_verify_cert(check.get()) != 1)
        return false;
    const STACK_OF(X509)* chain = X509_STORE_CTX_get0_chain(check.get());
    // The chain begins with the peer's own certificate. With two authorities it must therefore
    // have three entries, where entry 1 equals issuers[0] and entry 2 equals issuers[1]. A path
    // that leaves one of them out is refused.
    if (sk_X509_num(chain) != static_cast<int>(issuers.size()) + 1) return false;
    for (size_t i = 0; i < issuers.size(); i++)
        if (X509_cmp(sk_X509_value(chain, static_cast<int>(i) + 1), issuers[i].get()) != 0) return false;
    return true;
}

struct TlsClient::Hooks {
    // Takes the place of OpenSSL's own verification, so it has to call X509_verify_cert itself.
    // All connections share the context, which is why the client is found through the SSL object
    // rather than through the last argument.
    static int Verify(X509_STORE_CTX* check, void*) {
        const auto* ssl = static_cast<SSL*>(X509_STORE_CTX_get_ex_data(check, SSL_get_ex_data_X509_STORE_CTX_idx()));
        const auto* client = static_cast<const TlsClient*>(SSL_get_app_data(ssl));
        const bool isTrusted = X509_verify_cert(check) == 1;
        const bool isAccepted = client->IsPeerAccepted(X509_STORE_CTX_get0_cert(check), isTrusted);
        // The stored result has to agree with the decision: accepting wipes the error of a failed
        // check, and declining a trusted certificate needs an error of its own, as the check has
        // left none.
        if (isAccepted) {
            X509_STORE_CTX_set_error(check, X509_V_OK);
        } else if (isTrusted) {
            X509_STORE_CTX_set_error(check, X509_V_ERR_APPLICATION_VERIFICATION);
        }
        return isAccepted;
    }

    // Kept to the end of the program: a thread that was left behind may still use it.
    static SSL_CTX* Context() {
        // Made by whichever thread comes first, while others wait for it. If making it throws, the
        // next call tries again.
        static SSL_CTX* const context = [] {
            SSL_CTX* made = SSL_CTX_new(TLS_client_method());
            if (!made || !SSL_CTX_set_min_proto_version(made, TLS1_2_VERSION)) throw std::runtime_error("no TLS");
            SSL_CTX_set_default_verify_paths(made);
            SSL_CTX_set_verify(made, SSL_VERIFY_PEER, nullptr);
            SSL_CTX_set_cert_verify_callback(made, Verify, nullptr);
            return made;
        }();
        return context;
    }
};

TlsClient::TlsClient(std::string hostName, Judge judge)
    : host(std::move(hostName)), accept(std::move(judge)), connection(SSL_new(Hooks::Context()), SSL_free) {
    if (!connection) throw std::runtime_error("no TLS connection");
    // Verify gets back to this object through the pointer, so the object must not move; copying is
    // deleted for both construction and assignment.
    SSL_set_app_data(connection.get(), this);
    // The first buffer is what OpenSSL reads, the second what it writes. The connection owns both
    // from here on.
    SSL_set_bio(connection.get(), BIO_new(BIO_s_mem()), BIO_new(BIO_s_mem()));
    SSL_set_connect_state(connection.get());
    // The server name extension allows host names only, no IP addresses.
    if (ParseAddress(host).empty()) SSL_set_tlsext_host_name(connection.get(), host.c_str());
}

TlsClient::~TlsClient() = default;

bool TlsClient::IsPeerAccepted(x509_st* certificate, bool isTrusted) const {
    PeerCertificate peer;
    peer.certificate = certificate;
    // The host may be a name or an IP address, so both checks get a try. An empty host counts as a
    // mismatch.
    const bool isNamed = !host.empty() && (X509_check_host(certificate, host.data(), host.size(), 0, nullptr) == 1 ||
                                           X509_check_ip_asc(certificate, host.c_str(), 0) == 1);
    peer.problems.Set(CertificateProblem::NameMismatch, !isNamed);
    peer.problems.Set(CertificateProblem::ChainErrors, !isTrusted);
    try {
        // An exception must not pass through OpenSSL's C code, so one from the judge is logged and
        // counts as a refusal.
        return accept(peer);
    } catch (...) {
        Log::CurrentException("judging a certificate");
        return false;
    }
}

// False when an operation has failed for good, not for want of bytes.
bool TlsClient::Check(int result) {
    // SSL_get_error also looks at the thread's queue of errors. That is why callers empty it
    // before each operation: an old entry would make a mere want of bytes look fatal.
    const int reason = SSL_get_error(connection.get(), result);
    if (reason == SSL_ERROR_NONE || reason == SSL_ERROR_WANT_READ) return true;
    hasEnded = true;
    if (const char* text = ERR_reason_error_string(ERR_peek_error())) error = text;
    return false;
}

bool TlsClient::Handshake(Socket& socket, double limit) {
    using Clock = std::chrono::steady_clock;
    const auto begin = Clock::now();
    std::vector<uint8_t> arrived(16384);
    while (true) {
        ERR_clear_error();
        const int result = SSL_do_handshake(connection.get());
        const bool isFine = Check(result);
        const double left = limit - std::chrono::duration<double>(Clock::now() - begin).count();
        // Output is sent even after a failure, because it can hold the alert that tells the peer
        // why. Sending nothing succeeds at once, even with no time left.
        if (!socket.Send(TakeOutput(), std::max(left, 0.0)) || !isFine) return false;
        if (result == 1) return true;
        const std::optional<size_t> length = left > 0 ? socket.Receive(arrived, left) : std::nullopt;
        if (!length || *length == 0) {
            // A length of 0 means that Receive ran out of time; none means that the connection
            // ended, unless no time was left to ask at all.
            error = length || left <= 0 ? "no answer in time" : "the peer has hung up";
            hasEnded = true;
            return false;
        }
        Receive(std::span(arrived).first(*length));
    }
}

bool TlsClient::IsEncrypted() const {
    return SSL_is_init_finished(connection.get()) == 1;
}

bool TlsClient::Write(std::span<const uint8_t> bytes) {
    if (hasEnded) return false;
    if (bytes.empty()) return true;
    ERR_clear_error();
    size_t written = 0;
    // Check also passes when OpenSSL first needs bytes from the peer; only the count tells that
    // the data was taken.
    return Check(SSL_write_ex(connection.get(), bytes.data(), bytes.size(), &written)) && written == bytes.size();
}

std::vector<uint8_t> TlsClient::TakeOutput() {
    BIO* output = SSL_get_wbio(connection.get());
    // Reading empties the buffer, so the caller has the only copy and must send the pieces in the
    // order they were taken.
    std::vector<uint8_t> bytes(BIO_ctrl_pending(output));
    if (!bytes.empty()) BIO_read(output, bytes.data(), static_cast<int>(bytes.size()));
    return bytes;
}

void TlsClient::Receive(std::span<const uint8_t> bytes) {
    // Only stores the bytes; they are decrypted by the next Read or step of the handshake.
    if (!bytes.empty()) BIO_write(SSL_get_rbio(connection.get()), bytes.data(), static_cast<int>(bytes.size()));
}

size_t TlsClient::Read(std::span<uint8_t> into) {
    if (hasEnded) return 0;
    ERR_clear_error();
    size_t length = 0;
    // Want of bytes and the end of the connection both give 0; HasEnded tells them apart.
    Check(SSL_read_ex(connection.get(), into.data(), into.size(), &length));
    return length;
}

}  // namespace engine
