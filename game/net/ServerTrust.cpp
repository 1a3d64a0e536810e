/*
 * Accepts a certificate without problems at once. Otherwise a name that doesn't fit is refused
 * before the lists are asked, and any other problem is forgiven if either list holds the issuer.
 */
#include "game/net/ServerTrust.h"

#include "engine/core/Log.h"
#include "engine/platform/TlsClient.h"

namespace game {

bool ServerTrust::IsServer(const engine::PeerCertificate& peer) const {
    if (peer.problems.bits == 0) return true;
#ifndef NDEBUG
    if (certCheck_IgnoreAllErrors) {
        engine::Log::Error("The certificate of the server is wrong, and accepted all the same");
        return true;
    }
#endif
    if (peer.problems.Has(engine::CertificateProblem::NameMismatch)) return false;
    return peer.IsIssuedBy(pinnedCertificates) || peer.IsIssuedBy(testCertificates);
}

}  // namespace game
