// PeloCanvasAdInterface: the back end that shows placeholders instead of advertisements. Client events open and close them: see
// AdCanvas. All that it is asked to do stands in the log.
#pragma once

#include "game/sdk/pelo/PeloNoAdInterface.h"

namespace game {

class PeloCanvasAdInterface final : public PeloNoAdInterface {
public:
    void SwitchAccount() override;
    void Exit() override;
    void ShowSplash() override;
    void ShowBanner(const std::string& position) override;
    void HideBanner() override;
    void ShowInters() override;
    void ShowRewardVideo() override;
    void ShowHiddenVideo() override;
    void ShowBigNative() override;
    void HideBigNative() override;
    void ShowFloatIcon(float x, float y) override;
    void HideFloatIcon() override;
    void ShowNativeLucency(float x, float y) override;
    void HideNativeLucency() override;
    void MutualPush(int kind) override;
    void SetGameArchive(const std::string& key, const std::string& value) override;
    void GetGameArchive(const std::string& key) override;
    void ClearGameArchive(const std::string& key) override;
    void CustomEvent(const std::string& eventId, const std::string& dataJson) override;
    void RegisterEvent(const std::string& data) override;
    void SetUserProperty(const std::string& data) override;
    void GetGameObbRes(const std::string& request) override;
    void GetBlockedWords(const std::string& text) override;
    void OpenForum() override;
    void OpenMoreGame() override;
    void SetVibrator(int64_t milliseconds) override;
};

}  // namespace game
