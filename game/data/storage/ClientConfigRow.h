// ClientConfigRow: a configuration from the server, as it was stored.
#pragma once

#include <cstdint>
#include <string>

namespace game {

struct ClientConfigRow {
    int64_t rowid = -1;  // -1: new
    int16_t version = 0;
    int16_t id = 0;
    std::string name;  // of its kind; there is one of each
    std::string data;  // Base64

    bool _applied = false;         // since the program started
    bool _isBeingWritten = false;  // the disk is at work with it
    bool _isOutdated = false;      // and writes something older
};

}  // namespace game
