// PeloAndroidInterface: the second publisher's native side on Android. Its answers come through PeloSDKCallback. Elsewhere
// nothing is there: commands do nothing, and questions give false or 0.
#pragma once

#include "engine/core/Log.h"
#include "engine/platform/NativeBridge.h"
#include "game/sdk/pelo/PeloSDKInterface.h"

namespace game {

// The numbers of the commands.
struct SdkActionCodes {
    // Each command goes to Java as one of these numbers, so both sides have to agree on them: a
    // changed number would arrive as another command or as none. They aren't consecutive, 2 and 21
    // for instance are absent, so each has to be written out.
    static constexpr int Login = 1, ShowInterVideo = 3, BannerAD = 4, ShowRewardedVideo = 5, Exit = 8, ShowSplash = 11,
                         getGameObbRes = 12, OpenMoment = 13, HideBanner = 14, getBigNativeFlag = 15, hideBigNative = 16,
                         checkBigNative = 17, OpenMoreGame = 18, showBigNative = 19, UmCustomEvent = 20, switchAccount = 22,
                         onLogout = 23, UmRegisterEvent = 24, setGameArchive = 25, getGameArchive = 26, showNativeInters = 27,
                         setVibrator = 28, getBlockedWords = 30, ClearGameArchive = 31, showHiddenVideo = 32, ShowFloatIcon = 34,
                         HideFloatIcon = 35, SelectmutualPush = 37, setUserProperty = 38, submitExtraData = 39, showProtocol = 40,
                         showUserAgreement = 41, ShowNativeLucency = 42, HideNativeLucency = 43, SelectCrossPush = 44;
};

// Two ways lead to Java: commands go through SendAction to a single method, as a number and a
// text, while questions call a Java method of their own and return its result at once. Both end in
// CallJava, which catches exceptions, so a caller can't tell a failed command from one that was
// carried out.
class PeloAndroidInterface final : public PeloSDKInterface {
public:
    void Login() override { SendAction(SdkActionCodes::Login); }
    void LogOut() override { SendAction(SdkActionCodes::onLogout); }
    void SwitchAccount() override { SendAction(SdkActionCodes::switchAccount); }
    void SubmitExtraData(const PELOUserExtraData& data) override;
    void Exit() override { SendAction(SdkActionCodes::Exit); }

    void ShowSplash() override { SendAction(SdkActionCodes::ShowSplash); }
    void ShowBanner(const std::string& position) override { SendAction(SdkActionCodes::BannerAD, position); }
    void HideBanner() override { SendAction(SdkActionCodes::HideBanner); }
    // False means either that Java said no or that the call failed; the log alone tells the two
    // apart. The other flags below work alike.
    bool IsIntersFlag() override { return CallJava<bool>("getIntersFlag"); }
    void ShowInters() override { SendAction(SdkActionCodes::ShowInterVideo); }
    bool IsVideoFlag() override { return CallJava<bool>("getVideoFlag"); }
    void ShowRewardVideo() override { SendAction(SdkActionCodes::ShowRewardedVideo); }
    bool IsHiddenVideoFlag() override { return CallJava<bool>("getHiddenVideoFlag"); }
    void ShowHiddenVideo() override { SendAction(SdkActionCodes::showHiddenVideo); }
    bool IsBigNativeFlag() override { return CallJava<bool>("getBigNativeFlag"); }
    void ShowBigNative() override { SendAction(SdkActionCodes::showBigNative); }
    void HideBigNative() override { SendAction(SdkActionCodes::hideBigNative); }
    bool IsFloatIconFlag() override { return CallJava<bool>("getFloatIconFlag"); }
    void ShowFloatIcon(float x, float y) override { SendPlace(SdkActionCodes::ShowFloatIcon, x, y); }
    void HideFloatIcon() override { SendAction(SdkActionCodes::HideFloatIcon); }
    bool IsNativeLucencyFlag() override { return CallJava<bool>("getNativeLucencyFlag"); }
    void ShowNativeLucency(float x, float y) override { SendPlace(SdkActionCodes::ShowNativeLucency, x, y); }
    void HideNativeLucency() override { SendAction(SdkActionCodes::HideNativeLucency); }
    // The text is the only argument besides the action, so numbers travel as decimal text: kind 2
    // is sent as action 37 with "2".
    void MutualPush(int kind) override { SendAction(SdkActionCodes::SelectmutualPush, std::to_string(kind)); }
    void CrossPush(int action) override { SendAction(SdkActionCodes::SelectCrossPush, std::to_string(action)); }

    // The native side finds the value behind the first "_", so that a key had better not have one.
    void SetGameArchive(const std::string& key, const std::string& value) override;
    // The key goes alone, without the "_" that SetGameArchive puts behind it.
    void GetGameArchive(const std::string& key) override { SendAction(SdkActionCodes::getGameArchive, key); }
    void ClearGameArchive(const std::string& key) override { SendAction(SdkActionCodes::ClearGameArchive, key); }
    // Throws a JsonError for data that is no JSON.
    void CustomEvent(const std::string& eventId, const std::string& dataJson) override;
    // Unlike CustomEvent, this passes data on as it is, without parsing, so text that is no JSON
    // reaches the Java side.
    void RegisterEvent(const std::string& data) override { SendAction(SdkActionCodes::UmRegisterEvent, data); }
    void SetUserProperty(const std::string& data) override { SendAction(SdkActionCodes::setUserProperty, data); }
    void ShowProtocol() override { SendAction(SdkActionCodes::showProtocol); }
    void ShowUserAgreement() override { SendAction(SdkActionCodes::showUserAgreement); }
    void GetGameObbRes(const std::string& request) override { SendAction(SdkActionCodes::getGameObbRes, request); }
    void GetBlockedWords(const std::string& text) override { SendAction(SdkActionCodes::getBlockedWords, text); }

    // A failed call gives 0, so 0 can't be taken as proof of a channel.
    int RequestChannelValue() override { return CallJava<int>("requestChannelValue"); }
    bool IsSingleGame() override { return CallJava<bool>("isSingleGame"); }
    bool GetCustomSwitch() override { return CallJava<bool>("getCustomSwitch"); }
    void OpenForum() override { SendAction(SdkActionCodes::OpenMoment); }
    int64_t GetNewTime() override { return CallJava<int64_t>("getNewTime"); }
    void OpenMoreGame() override { SendAction(SdkActionCodes::OpenMoreGame); }
    bool IsSupportExit() override { return CallJava<bool>("isSupportExit"); }
    void SetVibrator(int64_t ms) override { SendAction(SdkActionCodes::setVibrator, std::to_string(ms)); }

private:
    // The method is found by its name at run time, so this spelling has to stay the same as on the
    // Java side. Commands without arguments send an empty text rather than leave the argument out,
    // which keeps one signature for all.
    void SendAction(int action, const std::string& data = "") { CallJava<void>("ReciveMessageFromTalmek", action, data); }
    void SendPlace(int action, float x, float y);

    // A call that fails is a line in the log.
    template <class Result, class... Arguments>
    Result CallJava(const char* method, const Arguments&... arguments) {
        try {
            return activity.Call<Result>(method, arguments...);
        } catch (const std::exception& error) {
            engine::Log::Error("[PeloAndroidInterface] {}: {}", method, error.what());
            // Value-initialised: false for bool, 0 for the integers. For void, returning void() is
            // valid too, so commands and questions can share this template.
            return Result();
        }
    }

    // Looked up once, when this object is made, and kept for its whole life; an activity that
    // replaces it later isn't noticed here.
    const NativeObject activity = NativeObject("com.host.Player").StaticField("currentActivity");
};

}  // namespace game
