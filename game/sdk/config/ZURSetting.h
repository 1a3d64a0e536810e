// ZURSetting: where the publisher's platform is reached. Addresses are empty where SdkServers names no host.
#pragma once

#include <string>

#include "game/sdk/config/SdkServers.h"

namespace game {

struct ZURAddress {
    explicit ZURAddress(const std::string& host) {
        if (host.empty()) return;
        ServiceBaseAddress = "https://" + host + "/zur";
        UserApiBaseAddress = "https://" + host + "/zur_user";
        ToolsApiBaseAddress = "https://" + host + "/zur_tools";
        ArchiveBaseAddress = "https://" + host + "/zur_archive";
    }
    std::string ServiceBaseAddress, UserApiBaseAddress, ToolsApiBaseAddress, ArchiveBaseAddress;
};

class ZURSetting {
public:
    static inline bool Development = false;
    static ZURAddress DevelopmentAddress() { return ZURAddress(SdkServers::Instance().zurDevelopment); }
    static ZURAddress ReleaseAddress() { return ZURAddress(SdkServers::Instance().zur); }
    // Built anew on each call, so a change of Development counts from the next call on; copies
    // keep the old addresses.
    static ZURAddress Address() { return Development ? DevelopmentAddress() : ReleaseAddress(); }
};

}  // namespace game
