// ServerTrust: by what the game recognises its server.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "game/foundation/Namespace.h"

namespace engine {
class PeerCertificate;
}

namespace game {

struct ServerTrust {
    // Authorities that count beside those of the system, as PEM texts: from the one that has issued the server's certificate
    // up to its root, and no other.
    std::vector<std::string> pinnedCertificates;
    std::vector<std::string> testCertificates;  // the same for servers to try things out
    bool certCheck_IgnoreAllErrors = false;     // in development builds only
    FIELDS(pinnedCertificates, testCertificates, certCheck_IgnoreAllErrors)

    // The name must fit, whoever vouches for it. Any thread.
    bool IsServer(const engine::PeerCertificate& peer) const;
};

}  // namespace game
