/*
 * Fills a popup's template with its texts and pictures, and can double a coin reward for a watched
 * video. Setup reads the amount out of the bottom text and keeps it in rewardAmount. DoubleCoin
 * depends on that: when the video succeeds, DoubleReward writes the doubled figure, gives the
 * amount once more and presses OK on the popup, which closes it.
 */
#include "game/ui/panels/PopupAddon.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/app/EventArguments.h"
#include "game/app/services/SdkService.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/config/enums/SpriteId.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/resources/ResLoad.h"
#include "game/ui/UIController.h"
#include "game/ui/VideoReport.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/UiCanvas_Popup.h"

namespace game {

namespace {

constexpr SiteId Sites[] = {SiteId::MiniScene_SweetTown, SiteId::MiniScene_FossilMuseum, SiteId::MiniScene_YouLeYuan,
                            SiteId::MiniScene_Plante};

bool ShowsCoins(const std::vector<std::shared_ptr<Sprite>>& images) {
    if (images.empty() || !images[0]) return false;
    // The picture is judged by its name, which must parse as a SpriteId. The test is a range, so
    // it relies on the coin icons standing together in that enum.
    std::optional<SpriteId> id = Parse<SpriteId>(images[0]->name);
    return id && *id >= SpriteId::Icon_Coin && *id <= SpriteId::Icon_Coins_03;
}

// The number in "x150"; 0 for any other text.
int AmountIn(const std::string& text) {
    std::vector<std::string_view> parts = Split(text, 'x');
    return parts.size() > 1 ? std::max(ToNumber(parts[1]).value_or(0), 0) : 0;
}

// An empty one takes no room.
void Write(const Ref<Label>& label, const std::string& text) {
    if (!label) return;
    label->text = text;
    label->node->SetActive(!text.empty());
}

// Without a picture it stays as it is in the template.
void ShowImage(const Ref<Image>& image, const std::vector<std::shared_ptr<Sprite>>& images, size_t index) {
    if (!image || index >= images.size() || !images[index]) return;
    image->sprite = images[index];
    image->node->SetActive(true);
}

}  // namespace

void PopupAddon::Setup(const std::string& header, const std::string& upperText,
                       const std::vector<std::shared_ptr<Sprite>>& images, const std::string& bottomText, bool flag) {
    DebugLog::Log("PopupAddon", "Popup");
    Write(HeaderText, header);
    Write(UpperText, upperText);
    Write(BottomText, bottomText);
    rewardAmount = AmountIn(bottomText);

    // A template with site pictures takes the bottom text as a site's name; if none matches, the
    // picture of the template stays.
    if (SiteSprite.empty())
        ShowImage(PopupImage, images, 0);
    else if (std::shared_ptr<Sprite> site = FindSite(bottomText); site && PopupImage)
        PopupImage->sprite = site;
    ShowImage(SecondPopupImage, images, 1);
    ShowImage(ThirdPopupImage, images, 2);
    if (flag && ExtraObject) ExtraObject->SetActive(false);
    node->SetActive(true);

    SdkService& sdk = SdkService::Get();
    if (Node* video = node->Find("Ad_Claim")) video->SetActive(sdk.GetVideoFlag() && rewardAmount > 0 && ShowsCoins(images));
    if (sdk.GetIntersFlag()) sdk.ShowInters("Popup" + node->Name());
}

// By its name in English or in the player's language.
std::shared_ptr<Sprite> PopupAddon::FindSite(const std::string& name) const {
    const auto* themes = ResLoad::instance ? ResLoad::instance->themeInfoAsset.get() : nullptr;
    // Position links the two lists: SiteSprite[2] is the picture for Sites[2], so both must keep
    // the same order. The shorter one ends the search.
    for (size_t i = 0; themes && i < std::size(Sites) && i < SiteSprite.size(); i++)
        if (name == themes->GetSiteName(Sites[i], true) || name == themes->GetSiteName(Sites[i], false)) return SiteSprite[i];
    return nullptr;
}

void PopupAddon::DoubleCoin() {
    const std::string scene = GUIPanels::instance->RewardType;
    ReportVideo(scene, "ClickBtn");
    if (!SdkService::Get().GetVideoFlag()) {
        if (UIController::instance) UIController::instance->ShowTip();
        return;
    }
    ReportVideo(scene, "Play");
    // The video may outlast the popup, so the addon is held as a Ref and tested, and the scene is
    // copied.
    auto reward = [addon = Ref(this), scene] {
        ReportVideo(scene, "Success");
        if (addon) addon->DoubleReward();
    };
    SdkService::Get().ShowVideo("ClaimReward", reward, [] { engine::Log::Info("视频播放失败"); });
}

void PopupAddon::DoubleReward() {
    // With "x150" the text turns to "x300", but only 150 are given here, the second half. The
    // product is 64 bits wide, as twice a large int would overflow.
    Write(BottomText, fmt::format("x{}", 2 * int64_t{rewardAmount}));
    DataHandler::instance->CoinsGiven(rewardAmount, CurrencyGainReason::none, false);
    if (auto* popup = GUIPanels::instance->GetInstance<UiCanvas_Popup>()) popup->PopupOkClicked(true);
}

}  // namespace game
