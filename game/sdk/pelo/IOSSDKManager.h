// IOSSDKManager: the calls to the second publisher's native side on iOS. Its answers come through IosTalmekCallBack. Elsewhere
// nothing is there: commands do nothing, and questions have the answers that stand here.
#pragma once

#include <string>

#include "engine/platform/NativeBridge.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

// Each command is a thin wrapper over Do and each question one over Ask. The text passed on is the
// name the native side is called by, so renaming a method here must leave its text as it is.
class IOSSDKManager final : public Component {
public:
    // On a node that survives scene changes.
    static IOSSDKManager& Instance();

    // ---- the player
    void PeloSDKInit() { Do("PeloSDKInit"); }
    void PeloSDKLogin() { Do("PeloSDKLogin"); }
    void PeloSDKLogOut() { Do("PeloSDKLogOut"); }
    void PeloSDKSwitchAccount() { Do("PeloSDKSwitchAccount"); }
    void PeloExitSDK() { Do("PeloExitSDK"); }
    // The text goes on as it is; nothing here checks that it is JSON.
    void submitExtraData(const std::string& json) { Do("submitExtraData", json); }

    // ---- advertisements. Places are shares of the screen.
    void PeloShowSplash() { Do("PeloShowSplash"); }
    void PeloSdkShowBanner() { Do("PeloSdkShowBanner"); }
    void PeloSdkHiddenBanner() { Do("PeloSdkHiddenBanner"); }
    void PeloSdkShowInters() { Do("PeloSdkShowInters"); }
    void PeloSdkShowVideo() { Do("PeloSdkShowVideo"); }
    void ShowBigNative() { Do("ShowBigNative"); }
    void HiddenBigNative() { Do("HiddenBigNative"); }
    void ShowNativeAd() { Do("ShowNativeAd"); }
    void HiddenNativeAd() { Do("HiddenNativeAd"); }
    // Sent as two floats, x before y. They aren't clamped to the range from 0 to 1.
    void PeloShowFloatIcon(float x, float y) { Do("PeloShowFloatIcon", x, y); }
    void PeloSdkHideFloatIcon() { Do("PeloSdkHideFloatIcon"); }
    void PeloShowNativeLucency(float x, float y) { Do("PeloShowNativeLucency", x, y); }
    void PeloSdkHideNativeLucency() { Do("PeloSdkHideNativeLucency"); }
    // False is also the result when no bool comes back, so the caller can't tell a real no from a
    // missing answer. The same holds for the four flags below.
    bool GetSplashFlag() { return Ask("GetSplashFlag", false); }
    bool GetBannerFlag() { return Ask("GetBannerFlag", false); }
    bool GetIntersFlag() { return Ask("GetIntersFlag", false); }
    bool GetRewradVideoFlag() { return Ask("GetRewradVideoFlag", false); }
    bool GetNativeFlag() { return Ask("GetNativeFlag", false); }

    // ---- other games
    void CrossPushAction(int action) { Do("CrossPushAction", action); }
    void GameCenterMutualPush() { Do("GameCenterMutualPush"); }
    void GameOverMutualPush() { Do("GameOverMutualPush"); }
    void HiddenMutualPush() { Do("HiddenMutualPush"); }

    // ---- events, texts and the player's store of them
    void reportCustomEvents(const std::string& event, const std::string& json) { Do("reportCustomEvents", event, json); }
    // The call itself returns nothing, so the caller can't use a result right after it.
    void PeloGetBlockedWords(const std::string& text) { Do("PeloGetBlockedWords", text); }
    void getPeloGameData(const std::string& request) { Do("getPeloGameData", request); }
    void SetUpKeyValueICloudStoreWithKey(const std::string& key, const std::string& value) {
        Do("SetUpKeyValueICloudStoreWithKey", key, value);
    }
    std::string GetKeyValueICloudStoreWithKey(const std::string& key) {
        // The fallback is written as std::string() so that Ask looks for a std::string; a bare ""
        // would make Result a const char*. A missing answer looks the same as an empty text.
        return Ask("GetKeyValueICloudStoreWithKey", std::string(), key);
    }

    // ---- game centre and shop
    void GameCenter() { Do("GameCenter"); }
    void ShowAchievementUI() { Do("ShowAchievementUI"); }
    void HideAchievementUI() { Do("HideAchievementUI"); }
    void SetAchievementProgress(const std::string& id, float progress) { Do("SetAchievementProgress", id, progress); }
    void ShowLeaderboards() { Do("ShowLeaderboards"); }
    void HideLeaderboards() { Do("HideLeaderboards"); }
    void SetLeaderboardsProgress(const std::string& id, float value) { Do("SetLeaderboardsProgress", id, value); }
    void ShowRating(const std::string& text) { Do("ShowRating", text); }
    void CopyCommentContent() { Do("CopyCommentContent"); }
    void openforum() { Do("openforum"); }

    // ---- the build and the device
    bool GetCustomSwitch() { return Ask("GetCustomSwitch", false); }
    // The only yes-or-no question here whose fallback is true.
    bool isSingleGame() { return Ask("isSingleGame", true); }
    int PeloRequestChannelValue() { return Ask("PeloRequestChannelValue", 1); }
    // The type of the fallback counts: int64_t{0} makes Ask look for an int64_t, a plain 0 for an
    // int. A result of 0 may mean that no time came back.
    int64_t getNewTime() { return Ask("getNewTime", int64_t{0}); }
    // The 0 is the fallback and isn't sent; request is the only argument that goes out.
    int GetResult(int request) { return Ask("GetResult", 0, request); }
    void LocalPushMessage(const std::string& title, const std::string& text, bool repeats) {
        Do("LocalPushMessage", title, text, repeats);
    }
    void CleanNotification() { Do("CleanNotification"); }

private:
    template <class... Arguments>
    void Do(const char* method, const Arguments&... arguments) {
        // The arguments become NativeValues in the order given: PeloShowFloatIcon(0.5f, 0.25f)
        // sends its name with the list 0.5, 0.25. Without arguments the list is empty. What the
        // call returns is dropped.
        NativeBridge::Current().Call({"IOSSDKManager", method, {NativeValue(arguments)...}});
    }
    // Result is deduced from `otherwise`, so the fallback also decides which type of answer is
    // accepted.
    template <class Result, class... Arguments>
    Result Ask(const char* method, Result otherwise, const Arguments&... arguments) {
        const NativeValue answer = NativeBridge::Current().Call({"IOSSDKManager", method, {NativeValue(arguments)...}});
        // get_if matches the exact type and converts nothing: if a bool is asked for and an int 1
        // comes back, the result is `otherwise`.
        const auto* result = std::get_if<Result>(&answer);
        return result ? *result : otherwise;
    }

    static inline Ref<IOSSDKManager> _instance;
};

}  // namespace game
