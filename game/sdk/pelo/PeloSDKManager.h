// PeloSDKManager: the one door to the second publisher's SDK.
//
//     PeloSDKManager& manager = PeloSDKManager::Instance();
//     manager.Login();
//     manager.ShowReward([] { OpenChest(); }, [] { Unlock(); }, {.onClose = [] { ... }});
//
// It hands all calls to the back end of this build, and what the back end tells to those who asked. Callbacks may be empty, and
// may run within the call. Of two requests of one kind the later one hears all further answers. Main thread.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/sdk/pelo/PeloSDKInterface.h"

namespace game {

// What becomes of an advertisement on the screen.
struct PeloAdCallbacks {
    PeloAction onShowSuccess, onShowFailed, onClick, onClose;
};

class PeloSDKManager final : public Component {
public:
    // Real seconds: after its end a video may take so long to say whether the player has earned something, and so long to
    // appear. After that the player hasn't.
    static constexpr float ResultGrace = 1, ShowLimit = 60;

    // On a node that survives scene changes. The program ends with it.
    static PeloSDKManager& Instance();

    // The back end, chosen by GameSetting when it is first asked for.
    static PeloSDKInterface& _peloSDKInterface();
    // Another one, for tests; none: it is chosen anew.
    static void UseInterface(std::unique_ptr<PeloSDKInterface> chosen) { backEnd = std::move(chosen); }

    bool IsLogin = false;

    // ---- the player
    void Login();          // nothing when logged in
    void SwitchAccount();  // only when logged in, as the next
    void LogOut();
    void Exit() { _peloSDKInterface().Exit(); }
    void submitExtraData(const PELOUserExtraData& data) { _peloSDKInterface().SubmitExtraData(data); }

    // ---- advertisements. One that isn't there fails at once.
    void ShowSplash(const PeloAdCallbacks& callbacks);
    void ShowBanner(const std::string& position, const PeloAdCallbacks& callbacks);
    void HidenBanner() { _peloSDKInterface().HideBanner(); }
    void ShowInters(const PeloAdCallbacks& callbacks);
    // Exactly one of the first two runs, once. The game stands still until then.
    void ShowReward(PeloAction onRewardSuccess, PeloAction onRewardFailed, const PeloAdCallbacks& callbacks);
    // The same while the game goes on.
    void ShowHidenVideo(PeloAction onRewardSuccess, PeloAction onRewardFailed, const PeloAdCallbacks& callbacks);
    void ShowBigNative(const PeloAdCallbacks& callbacks);
    void HidenBigNative() { _peloSDKInterface().HideBigNative(); }
    void ShowFloatIcon(float x, float y, const PeloAdCallbacks& callbacks);  // shares of the screen
    void HidenFloatIcon() { _peloSDKInterface().HideFloatIcon(); }
    void ShowNativeLucency(float x, float y, const PeloAdCallbacks& callbacks);
    void HideNativeLucency() { _peloSDKInterface().HideNativeLucency(); }

    bool IsInterFlag() { return _peloSDKInterface().IsIntersFlag(); }
    bool IsVideoFlag() { return _peloSDKInterface().IsVideoFlag(); }
    bool IsHiddenVideoFlag() { return _peloSDKInterface().IsHiddenVideoFlag(); }
    bool IsBigNativeFlag() { return _peloSDKInterface().IsBigNativeFlag(); }
    bool getFloatIconFlag() { return _peloSDKInterface().IsFloatIconFlag(); }
    bool getNativeLucencyFlag() { return _peloSDKInterface().IsNativeLucencyFlag(); }

    // ---- archive, resources and words
    using TextResult = std::function<void(const std::string&)>;
    void SetGameArchive(const std::string& key, const std::string& value, TextResult onResult);
    void GetGameArchive(const std::string& key, TextResult onResult);
    void ClearGameArchive(const std::string& key, TextResult onResult);
    void getGameObbRes(const std::string& request, TextResult onResult);
    void GetBlockedWords(const std::string& text, std::function<void(bool reqSuccess, bool isContain)> onResult);

    // ---- events
    void UmCustomeEvent(const std::string& eventId) { _peloSDKInterface().CustomEvent(eventId, ""); }
    void UmCustomeEvents(const std::string& eventId, const std::string& value) {
        UmCustomeEventDictionary(eventId, {{eventId, value}});
    }
    void UmCustomeEventDictionary(const std::string& eventId, const std::map<std::string, std::string>& data);

    // ---- other games
    void CentermutualPush() { _peloSDKInterface().MutualPush(1); }
    void SelectmutualPush() { _peloSDKInterface().MutualPush(2); }
    void HiddenMutualPush() { _peloSDKInterface().MutualPush(3); }
    void CrossPushAction(int action) { _peloSDKInterface().CrossPush(action); }
    void OpenMoreGame() { _peloSDKInterface().OpenMoreGame(); }
    void showGridGame(int a, int b, int c, int d, PeloAction first, PeloAction second, TextResult third, PeloAction fourth) {
        _peloSDKInterface().ShowGridGame(a, b, c, d, first, second, third, fourth);
    }
    void hideGridGame(int id) { _peloSDKInterface().HideGridGame(id); }

    // ---- the build and the device
    int RequestChannelValue() { return _peloSDKInterface().RequestChannelValue(); }
    bool isSingleGame() { return _peloSDKInterface().IsSingleGame(); }
    bool getCustomSwitch() { return _peloSDKInterface().GetCustomSwitch(); }
    bool isSupportExit() { return _peloSDKInterface().IsSupportExit(); }
    int64_t getNewTime() { return _peloSDKInterface().GetNewTime(); }
    int getWidth() const;  // of the screen, in pixels
    int getHeight() const;
    void setOpenforum() { _peloSDKInterface().OpenForum(); }
    void showProtocol() { _peloSDKInterface().ShowProtocol(); }
    void showUserAgreement() { _peloSDKInterface().ShowUserAgreement(); }
    void setVibrator(int64_t milliseconds) { _peloSDKInterface().SetVibrator(milliseconds); }
    void ShowAchievementUI() { _peloSDKInterface().ShowAchievementUI(); }
    void SetAchievementProgress(const std::string& id, float progress) {
        _peloSDKInterface().SetAchievementProgress(id, progress);
    }
    void HideAchievementUI() { _peloSDKInterface().HideAchievementUI(); }
    void ShowLeaderboards() { _peloSDKInterface().ShowLeaderboards(); }
    void SetLeaderboardsProgress(const std::string& id, float value) { _peloSDKInterface().SetLeaderboardsProgress(id, value); }
    void HideLeaderboards() { _peloSDKInterface().HideLeaderboards(); }
    void Rate(const std::string& text) { _peloSDKInterface().Rate(text); }
    void CopyCommentContent() { _peloSDKInterface().CopyCommentContent(); }
    void GameCenter() { _peloSDKInterface().GameCenter(); }
    void CreateShortcut(std::function<void(bool)> done) { _peloSDKInterface().CreateShortcut(done); }
    void FollowUserProfile(std::function<void(bool)> done) { _peloSDKInterface().FollowUserProfile(done); }

    void OnUpdate() override;
    void OnDestroy() override;

private:
    // A video that may bring the player something.
    struct VideoRequest {
        PeloAction onRewardSuccess, onRewardFailed;
        PeloAdCallbacks callbacks;
        bool stopsTime = false, isShown = false, isAnswered = false;

        void ResumeTime();
        void Answer(bool isEarned);  // only the first counts
    };
    using Video = std::shared_ptr<VideoRequest>;

    void ShowVideo(const Video& request, bool isThere, void (PeloSDKInterface::*show)());
    void OnVideo(const Video& request, const AdResult& result);
    void OnReward(const Video& request, const std::string& result);
    static Routine GiveUp(Video request, float seconds, bool unlessShown);
    static void TellArchive(TextResult onResult);  // that comes next

    static inline Ref<PeloSDKManager> _instance;
    static inline std::unique_ptr<PeloSDKInterface> backEnd;

    Video video;  // the last one
};

}  // namespace game
