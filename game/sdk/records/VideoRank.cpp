/*
 * Opens a ranked video by handing its videoId and the three callbacks to the FacadeService.
 */
#include "game/sdk/records/VideoRank.h"

#include "game/sdk/FacadeService.h"

namespace game::OrvaneHttpModel {

void VideoRankItem::OpenVideoView(SdkAction success, SdkAction fail, SdkAction complete) const {
    FacadeService::Get().NavigateToVideoView(videoId, std::move(success), std::move(fail), std::move(complete));
}

}  // namespace game::OrvaneHttpModel
