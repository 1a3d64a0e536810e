// PopupAddon: what is in a popup: its texts, pictures and buttons. There is a template for each kind of popup, with those that
// it needs.
#pragma once

#include <string>
#include <vector>

#include "engine/animation/Director.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/events/InputListener.h"

namespace game {

class PopupAddon final : public Component {
public:
    Ref<Label> HeaderText, UpperText, BottomText;
    Ref<Image> PopupImage, SecondPopupImage, ThirdPopupImage;
    Ref<InputListener> OKButton, CancelButton;
    Ref<Director> TimelineClip;  // the popup's closing animation
    Ref<Node> ExtraObject;       // which the popup's flag hides
    bool DisablePopupDarken = false;
    std::vector<std::shared_ptr<Sprite>> SiteSprite;  // pictures of the sites, shown instead of the first image
    FIELDS(HeaderText, UpperText, BottomText, PopupImage, SecondPopupImage, ThirdPopupImage, OKButton, CancelButton, TimelineClip,
           ExtraObject, DisablePopupDarken, SiteSprite)
    OPERATIONS(DoubleCoin)

    void Setup(const std::string& header, const std::string& upperText, const std::vector<std::shared_ptr<Sprite>>& images,
               const std::string& bottomText, bool flag);
    // The reward once more for a video, if it is coins.
    void DoubleCoin();

private:
    std::shared_ptr<Sprite> FindSite(const std::string& name) const;
    void DoubleReward();

    int rewardAmount = 0;  // that the text below tells: "x150"
};

}  // namespace game
