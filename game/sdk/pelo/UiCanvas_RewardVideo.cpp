#include "game/sdk/pelo/UiCanvas_RewardVideo.h"

#include "game/sdk/pelo/PeloSDKManager.h"

namespace game {

void UiCanvas_RewardVideo::Show(const JsonList& args) {
    CoveringAdCanvas::Show(args);
    AdResult result;
    result.adType = AdResult::AD_TYPE_VIDEO;
    result.adStatus = AdResult::AD_SHOW_SUCCESS;
    PeloSDKManager::_peloSDKInterface().OnVideoResult.Invoke(result);
}

void UiCanvas_RewardVideo::OnClickClose() {
    CoveringAdCanvas::OnClickClose();  // first: who is paid may ask for the next one
    PeloSDKManager::_peloSDKInterface().OnRewardVideo.Invoke("1");
}

}  // namespace game
