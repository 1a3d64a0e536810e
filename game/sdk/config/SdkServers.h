// SdkServers: the hosts of the publisher's services, such as "api.example.org". An empty one is never asked.
#pragma once

#include <vector>

#include "game/sdk/config/PackagedAsset.h"

namespace game {

class SdkServers final : public PackagedAsset<SdkServers> {
public:
    static constexpr const char* LOAD_PATH = "OrvaneTalmekTool/Servers";

    std::string miniGames, apps, information;  // each tells the time and the player's address
    std::string areas;                         // tells where an address is
    std::string zur, zurDevelopment;           // know the players and their archives
    std::string pelo, peloTracking;            // of the second publisher
    std::vector<std::string> webSites;         // of anybody: outside of mainland China they tell the time
    FIELDS(miniGames, apps, information, areas, zur, zurDevelopment, pelo, peloTracking, webSites)

    std::string KindName() const override { return "SdkServers"; }
};

}  // namespace game
