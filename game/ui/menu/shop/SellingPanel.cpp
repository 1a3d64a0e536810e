/*
 * Shows what a purchase brought and finishes it once that has been seen. ShowBoughtPurchase keeps
 * a bought character in grantedCharacter, and RewardPopupClosed takes it from there, selects it
 * and calls OnRewardSeen. A chest goes to the mission rewards panel instead, and OnRewardSeen is
 * called at once.
 */
#include "game/ui/menu/shop/SellingPanel.h"

#include "game/app/services/AnalyticsService.h"
#include "game/app/services/MenuService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/Shop.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

SellingPanel* SellingPanel::FindOpen() {
    using enum PanelId;
    // With several open, an offer's panel wins over the shop; a null instance or one of another
    // class is passed over.
    for (PanelId panel : {UiCanvas_OfferView, UICanvas_SpecialOffer, UiCanvas_Shop})
        if (auto* open = dynamic_cast<SellingPanel*>(Panels().GetInstance(panel))) return open;
    return nullptr;
}

void SellingPanel::ShowBoughtPurchase(const std::vector<Value>& rewards, const std::vector<Value>& fromChest) {
    if (rewards.empty()) return;
    // Only the first reward decides what is shown.
    const auto [type, amount] = rewards[0];
    const ResLoad& resources = *ResLoad::instance;
    Panels().RewardType = "Shop";
    // For a character the amount is its CharacterType, so the range is checked before the cast; 0,
    // or COUNT and above, goes on to the branches below.
    if (type == GlobalType::Reward_UnlockCharacter && amount > 0 && amount < static_cast<int>(CharacterType::COUNT)) {
        grantedCharacter = static_cast<CharacterType>(amount);
        const CharacterInfoAsset& characters = *resources.characterInfoAsset;
        Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_character_unlocked),
                                   characters.GetCharacterName(grantedCharacter), "",
                                   {characters.LoadCharacterIconAsync(grantedCharacter)}, true);
    } else if (!fromChest.empty() && resources.currenciesAsset->IsChest(type)) {
        // As an extra chest the panel only shows fromChest and gives nothing itself.
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_MissionRewards,
                                   UiCanvas_MissionRewards::GetArgs(MissionRewardsSource::ExtraChest, type, fromChest));
        OnRewardSeen(false);
    } else {
        auto picture = type == GlobalType::Currency_Coins ? resources.GetImageAsync(SpriteId::Icon_Coins)
                                                          : resources.GetImageWithGlobalTypeAsync(type);
        Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                                   fmt::format("x{}", amount), {picture}, false);
    }
}

void SellingPanel::ReportOffer(const char* pressed, const ShopItem& offer, bool triggered, PanelId fromPanel) const {
    AnalyticsService::Get().OfferPopupPressed(pressed, offer.shopID, triggered, buyAttempts, fromPanel, offer.runtimePlacement);
}

void SellingPanel::RewardPopupClosed() {
    // Emptied as it is read, so a popup closed later doesn't select the same character again.
    const CharacterType granted = std::exchange(grantedCharacter, CharacterType::None);
    if (granted != CharacterType::None) {
        Data().SelectCharacter(granted);
        LevelController::InstantiatePlayer(granted, AccessoryType::COUNT, true);
        MenuService::Get().ResetCharacters();
    }
    OnRewardSeen(granted != CharacterType::None);
}

}  // namespace game
