// MissionElementTemplate: a mission in the journal: a station of the road, which unfolds into a card when it is chosen.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/Value.h"
#include "game/foundation/Namespace.h"
#include "game/ui/events/InputListener.h"

namespace game {

class MissionElementTemplate final : public Component {
public:
    Ref<InputListener> MissionButton;
    Ref<Image> SelectedGlow;
    Ref<Image> BGImage;      // the card, or the view of a new place
    Ref<Image> MissionBan;   // the station
    Ref<Label> StationText;  // on it, as long as it is folded
    Ref<Image> Friend;       // on it afterwards: who is going to run
    Ref<Label> MissionNumberText, MissionDescText;
    Ref<Image> MissionClaimedImage;
    Ref<Node> StarsLayout;  // has the three stars, which are images
    Ref<Image> RewardImage;
    Ref<Label> RewardText, RewardInfoText;
    Ref<ClipPlayer> RewardAnimation, CurrentElementAnimation;

    // ---- how it unfolds
    Ref<CanvasGroup> Card;
    Ref<Rectangle> Station, Reward;  // these stand on the road, or beside it
    float unfolded = 0;              // 1: all of the card is seen
    float foldedHeight = 162, unfoldedHeight = 309;
    float foldedStarsScale = 0.65f;
    Vector2 stationOnCard{0}, starsBelowStation{0}, starsOnCard{0};  // from the cell's middle; the second from the station's
    bool largeElement = false;                                       // it opens a new place
    FIELDS(MissionButton, SelectedGlow, BGImage, MissionBan, StationText, Friend, MissionNumberText, MissionDescText,
           MissionClaimedImage, StarsLayout, RewardImage, RewardText, RewardInfoText, RewardAnimation, CurrentElementAnimation,
           Card, Station, Reward, unfolded, foldedHeight, unfoldedHeight, foldedStarsScale, stationOnCard, starsBelowStation,
           starsOnCard, largeElement)

    // ---- which one it is
    int missionIndex = 0;
    GlobalType rewardType = GlobalType::None;  // of reaching it
    int rewardValue = 0;
    bool skipReward = false;  // the player has it already
    bool hasPicture = false;  // or soon will

    // For a mission, as it is before anybody unfolds it.
    void SetMission(int index);
    Value GetReward() const { return {rewardType, rewardValue}; }

    // Its clips change how far it is unfolded.
    void OnFieldsSet() override;
};

}  // namespace game
