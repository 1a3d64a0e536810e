#include "game/sdk/records/VideoRank.h"

#include "game/sdk/FacadeService.h"

namespace game::OrvaneHttpModel {

void VideoRankItem::OpenVideoView(std::function<void()> success, std::function<void()> fail,
                                  std::function<void()> complete) const {
    FacadeService::Get().NavigateToVideoView(videoId, std::move(success), std::move(fail), std::move(complete));
}

}  // namespace game::OrvaneHttpModel
