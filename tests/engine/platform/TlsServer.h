// A server with certificates of its own making, on this machine.
#pragma once

#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <atomic>
#include <csignal>
#include <functional>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "tests/engine/platform/Listener.h"

namespace engine {

struct Identity {
    std::shared_ptr<X509> certificate;
    std::shared_ptr<EVP_PKEY> key;

    // The text belongs to the memory BIO, which is freed on return, so the string has to copy it
    // by its length before that.
    std::string Pem() const {
        const std::unique_ptr<BIO, int (*)(BIO*)> output(BIO_new(BIO_s_mem()), BIO_free);
        PEM_write_bio_X509(output.get(), certificate.get());
        char* text = nullptr;
        const long length = BIO_get_mem_data(output.get(), &text);
        return std::string(text, static_cast<size_t>(length));
    }
};

// Without an issuer it vouches for itself. A host is one that ends with ".test"; it may also be called by its address.
inline Identity Issue(const std::string& name, const Identity* issuer = nullptr, int firstDay = -2, int lastDay = 2) {
    // Atomic, so that certificates made on different threads get different serial numbers: 1, 2, 3
    // and so on within one process.
    static std::atomic<long> serial = 1;
    const Identity made{{X509_new(), X509_free}, {EVP_EC_gen("P-256"), EVP_PKEY_free}};
    X509* certificate = made.certificate.get();
    // Versions count from zero, so 2 is X.509 version 3, the one that may carry the extension
    // added below.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), serial++);
    // Days are counted from now, so the defaults make it valid from 172800 seconds ago to 172800
    // seconds ahead. A last day of -1 gives one that has expired.
    X509_gmtime_adj(X509_getm_notBefore(certificate), firstDay * 86400L);
    X509_gmtime_adj(X509_getm_notAfter(certificate), lastDay * 86400L);
    X509_set_pubkey(certificate, made.key.get());
    const auto* text = reinterpret_cast<const unsigned char*>(name.c_str());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_UTF8, text, -1, -1, 0);
    // When self-signed, the issuer's name is read back from this same certificate, so the subject
    // has to be set before.
    const Identity& by = issuer ? *issuer : made;
    X509_set_issuer_name(certificate, X509_get_subject_name(by.certificate.get()));
    const bool isHost = name.ends_with(".test");
    const std::string names = "DNS:" + name + ",IP:127.0.0.1";
    X509_EXTENSION* extension = isHost ? X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, names.c_str())
                                       : X509V3_EXT_conf_nid(nullptr, nullptr, NID_basic_constraints, "critical,CA:TRUE");
    X509_add_ext(certificate, extension, -1);
    X509_EXTENSION_free(extension);
    // The signature covers the fields above, so it comes last; a field changed afterwards would
    // make it invalid.
    X509_sign(certificate, by.key.get(), EVP_sha256());
    return made;
}

// Talks with each client on a thread of its own, until the client ends it.
class TlsServer {
public:
    using Talk = std::function<void(SSL*)>;

    TlsServer(const Identity& self, const std::vector<Identity>& authorities, Talk talk, int newestVersion = TLS1_3_VERSION)
        : context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free), talk(std::move(talk)) {
        // OpenSSL 3 speaks TLS 1.0 and 1.1 at security level 0 only, so a server capped below 1.2
        // has to lower it.
        if (newestVersion < TLS1_2_VERSION) SSL_CTX_set_cipher_list(context.get(), "ALL:@SECLEVEL=0");
        SSL_CTX_set_min_proto_version(context.get(), TLS1_VERSION);
        SSL_CTX_set_max_proto_version(context.get(), newestVersion);
        SSL_CTX_use_certificate(context.get(), self.certificate.get());
        SSL_CTX_use_PrivateKey(context.get(), self.key.get());
        // The chain belongs to the certificate in use, so that one must be set first. The context
        // takes references of its own; the caller's identities may go.
        for (const Identity& authority : authorities) SSL_CTX_add1_chain_cert(context.get(), authority.certificate.get());
        // Started last, since it uses the listener at once and its talks use the finished context.
        thread = std::thread([this] {
            std::vector<std::thread> talks;
            for (int client; (client = accept(listener.handle, nullptr, nullptr)) >= 0;)
                talks.emplace_back([this, client] { TalkWith(client); });
            for (std::thread& each : talks) each.join();
        });
    }
    // On Linux the shutdown makes the waiting accept fail, which ends the loop; the thread then
    // joins its talks. This must be over before the members they use are destroyed.
    ~TlsServer() {
        shutdown(listener.handle, SHUT_RDWR);
        thread.join();
    }

    uint16_t Port() const { return listener.port; }

private:
    void TalkWith(int client) {
        sigset_t broken;  // by a client that leaves early
        sigemptyset(&broken);
        sigaddset(&broken, SIGPIPE);
        // Writing to a closed connection would otherwise end the whole process. The mask holds for
        // this thread alone.
        pthread_sigmask(SIG_BLOCK, &broken, nullptr);
        const timeval limit{.tv_sec = 10, .tv_usec = 0};
        // A client that falls silent makes a read fail after ten seconds instead of keeping the
        // destructor waiting.
        setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
        const std::unique_ptr<SSL, void (*)(SSL*)> connection(SSL_new(context.get()), SSL_free);
        SSL_set_fd(connection.get(), client);
        // A client that refuses the certificate fails the handshake and never reaches the talk.
        if (SSL_accept(connection.get()) == 1) talk(connection.get());
        // SSL_set_fd leaves the socket to its caller, so SSL_free won't close it.
        close(client);
    }

    const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context;
    const Talk talk;
    const Listener listener;
    std::thread thread;
};

}  // namespace engine
