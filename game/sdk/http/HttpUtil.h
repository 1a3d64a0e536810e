// HttpUtil: a request that waits for its answer.
#pragma once

#include <optional>
#include <string>

namespace game {

class HttpUtil {
public:
    // Any thread but that of the frames. None when there is no answer; the log then tells why. `timeOut` in seconds.
    static std::optional<std::string> Post(const std::string& address, const std::string& json, float timeOut);
};

}  // namespace game
