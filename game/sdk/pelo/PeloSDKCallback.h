// PeloSDKCallback: hears what the second publisher's native side answers, and passes it on to the callbacks of the back end.
//
//     SendMessage("PeloReceive", "recieveMessageFromAndroid", R"({"type":14,"msg":"{\"adType\":4,\"adStatus\":504}"})");
//
// Only the native side within this program may do that: answers log players in and pay them. Main thread, but for messages.
#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "game/sdk/ads/AdResult.h"

namespace game {

// The kinds of answers.
struct PeloCallbackIds {
    static constexpr int InitSDKSuccessful = 0, InitSDKFail = 1, LoginSuccess = 2, LoginFail = 3, Exit = 4, onResult = 7,
                         onResourceResult = 8, LogOut = 9, onSwitchAccount = 10, getGameArchive = 12, OnSelectResult = 13,
                         onAdResult = 14, ThirdResult = 15;
};

class PeloSDKCallback final : public Component {
public:
    OPERATIONS(recieveMessageFromAndroid)

    // On a node that survives scene changes.
    static PeloSDKCallback* InitCallback();

    // One that can't be read is a line in the log.
    void recieveMessageFromAndroid(const std::string& json);
    void Dowork(int type, const std::string& msg);

    void OnInitSDKSuccessful();
    void OnInitSDKFail();
    void OnLoginSuccess(const std::string& msg);
    void OnLoginFail();
    void OnLoginOut();
    void OnSwitchAccount();
    void OnRewardVideo(const std::string& msg);
    void OnResourceResult(const std::string& msg);
    void OnGetGameArchiveSuccessful(const std::string& msg);
    void OnBlockedWordsResult(bool reqSuccess, bool isContain);
    void OnAdStatusResult(const AdResult& result);

private:
    static inline Ref<PeloSDKCallback> _instance;
};

}  // namespace game
