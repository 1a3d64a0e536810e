/*
 * Runs TLS handshakes with a local server whose certificates are made for the test. The client
 * hands the peer's certificate to a callback, and its answer decides whether the handshake goes
 * on. After that TlsClient only turns bytes into other bytes: Write fills an output that the test
 * sends through the socket, and what the socket receives is given to Receive and taken out with
 * Read.
 */
#include "engine/platform/TlsClient.h"

#include <gtest/gtest.h>

#include "engine/core/Hash.h"
#include "engine/platform/Socket.h"
#include "tests/engine/platform/TlsServer.h"

namespace engine {
namespace {

struct TlsClientTest : testing::Test {
    // Each is signed by the one before, so the order of these members matters.
    const Identity root = Issue("root"), between = Issue("between", &root);
    const Identity host = Issue("play.test", &between);
    const std::vector<std::string> authorities{between.Pem(), root.Pem()};

    // The server's part: returns what it reads in pieces of up to 1000 bytes, until the client
    // ends or fails.
    static void Echo(SSL* client) {
        char text[1000];
        for (int length; (length = SSL_read(client, text, sizeof text)) > 0;) SSL_write(client, text, length);
    }
};

TEST_F(TlsClientTest, TalksWithWhomItTrusts) {
    for (int version : {TLS1_2_VERSION, TLS1_3_VERSION}) {
        TlsServer server(host, {between}, Echo, version);
        Socket socket;
        // The system doesn't know the test's root, so the callback judges by its own list and
        // checks the name apart from it.
        TlsClient tls("play.test", [&](const PeerCertificate& peer) {
            return !peer.problems.Has(CertificateProblem::NameMismatch) && peer.IsIssuedBy(authorities);
        });
        ASSERT_TRUE(socket.Connect(Socket::Kind::Tcp, "127.0.0.1", server.Port(), 5));
        ASSERT_TRUE(tls.Handshake(socket, 10)) << tls.Error();

        // 50,003 bytes don't fit in one TLS record, which holds at most 16,384, so the text
        // crosses in at least four.
        std::string question(50'000, 'x'), answer;
        question += "end";
        EXPECT_TRUE(tls.Write(BytesOf(question)));
        EXPECT_TRUE(socket.Send(tls.TakeOutput(), 10));
        std::vector<uint8_t> part(700);
        while (answer.size() < question.size()) {
            const auto length = socket.Receive(part, 10);
            // A length of 0 means the time is up; without this the loop would go on waiting.
            ASSERT_TRUE(length && *length > 0);
            // What arrives may hold part of a record or several, so Read is repeated until it
            // gives 0.
            tls.Receive(std::span(part).first(*length));
            while (size_t read = tls.Read(part)) answer.append(part.begin(), part.begin() + static_cast<ptrdiff_t>(read));
        }
        EXPECT_EQ(answer, question);
        EXPECT_FALSE(tls.HasEnded());

        // No valid record: the client must treat the connection as over and hand out none of it.
        const std::vector<uint8_t> nonsense(100, 'x');
        tls.Receive(nonsense);
        EXPECT_EQ(tls.Read(part), 0u);
        EXPECT_TRUE(tls.HasEnded());
    }
}

TEST_F(TlsClientTest, TellsWhatIsWrongWithACertificate) {
    // The names are the same but the keys are new, so comparing names would not tell them apart.
    const Identity otherRoot = Issue("root"), otherBetween = Issue("between", &otherRoot);
    const Identity oldBetween = Issue("between", &root, -9, -3);
    const struct {
        const char* what;
        Identity server;
        Identity sent;  // along with it
        std::vector<std::string> authorities;
        bool isNamed, isIssued;
    } cases[] = {
        {"the right one", host, between, authorities, true, true},
        {"another host's", Issue("other.test", &between), between, authorities, false, true},
        {"another authority's of the same name", Issue("play.test", &otherBetween), otherBetween, authorities, true, false},
        {"expired", Issue("play.test", &between, -9, -3), between, authorities, true, false},
        {"not valid yet", Issue("play.test", &between, 3, 9), between, authorities, true, false},
        {"by an expired authority", Issue("play.test", &oldBetween), oldBetween, {oldBetween.Pem(), root.Pem()}, true, false},
        {"by the root itself", Issue("play.test", &root), between, authorities, true, false},
        {"by a host", Issue("play.test", &host), host, {host.Pem(), between.Pem(), root.Pem()}, true, false},
        {"no authority", host, between, {}, true, false},
    };
    for (const auto& [what, identity, sent, trusted, isNamed, isIssued] : cases) {
        TlsServer server(identity, {sent}, Echo);
        Socket socket;
        int asked = 0;
        TlsClient tls("play.test", [&](const PeerCertificate& peer) {
            asked++;
            EXPECT_EQ(peer.problems.Has(CertificateProblem::NameMismatch), !isNamed) << what;
            EXPECT_TRUE(peer.problems.Has(CertificateProblem::ChainErrors)) << what;  // the system knows none of them
            EXPECT_EQ(peer.IsIssuedBy(trusted), isIssued) << what;
            // Refuses even the right one, so each handshake must fail, with an error text and
            // after one question.
            return false;
        });
        ASSERT_TRUE(socket.Connect(Socket::Kind::Tcp, "127.0.0.1", server.Port(), 5));
        EXPECT_FALSE(tls.Handshake(socket, 10)) << what;
        EXPECT_EQ(asked, 1) << what;
        EXPECT_NE(tls.Error(), "") << what;
    }
}

TEST_F(TlsClientTest, RefusesOldVersionsAndSilence) {
    // Neither server gets as far as showing a certificate the client would ask about, so a call is
    // a failure.
    auto never = [](const PeerCertificate&) {
        ADD_FAILURE();
        return true;
    };
    TlsServer old(host, {between}, Echo, TLS1_1_VERSION);
    Socket socket;
    ASSERT_TRUE(socket.Connect(Socket::Kind::Tcp, "127.0.0.1", old.Port(), 5));
    TlsClient tls("play.test", never);
    EXPECT_FALSE(tls.Handshake(socket, 10));
    EXPECT_TRUE(tls.HasEnded());

    // The system completes the connection by itself, so Connect succeeds and only the handshake
    // waits, until its 0.1 seconds are over.
    Listener silent;
    Socket second;
    ASSERT_TRUE(second.Connect(Socket::Kind::Tcp, "127.0.0.1", silent.port, 5));
    TlsClient waiting("play.test", never);
    EXPECT_FALSE(waiting.Handshake(second, 0.1));
    EXPECT_EQ(waiting.Error(), "no answer in time");
}

}  // namespace
}  // namespace engine
