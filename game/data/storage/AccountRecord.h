// AccountRecord: a player on this device. The first one is local; the others are known to the server.
#pragma once

#include <cstdint>
#include <string>

namespace game {

struct AccountRecord {
    int64_t accountId = 1;
    std::string name = "player";
    std::string password;  // in memory only; on the disk it is protected
};

}  // namespace game
