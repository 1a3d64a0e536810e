// PublisherGameParams: how the second publisher knows this game and its player.
#pragma once

#include <string>

namespace game {

struct PublisherGameParams {
    static inline bool onlineGame = false;
    static inline int gameType = 3;
    static inline int gameId = 0;
    static inline int AndroidchannelId = 0, IOSchannelId = 0, channelId = 0;
    static inline std::string gameVersion = "1.0.0";
    static inline int gameVersionCode = 1;
    static inline std::string sdkVersionCode = "0";
    static inline std::string userId, nickName, openId;
    static inline std::string token;  // goes with each request to the publisher's server
};

}  // namespace game
