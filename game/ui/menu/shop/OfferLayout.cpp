/*
 * Fills the widgets of a template with what a ShopItem offers. SetupLayout leads the way: it turns
 * the offer down before touching any widget, or else writes the texts, lays out the rewards, and
 * only then decides on the plus sign, price and links. A default layout creates its rows in
 * MakeRewards; the others gather entries in RewardsOf and spread them over existing rows in
 * FillRewards. Both ways end in Fill, which dresses one row.
 */
#include "game/ui/menu/shop/OfferLayout.h"

#include "engine/scene/Template.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/menu/shop/ShopItemTemplate.h"
#include "game/ui/menu/shop/Till.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

namespace {

// Where a text has a place for a number, there are none yet.
void ShowText(const Ref<Label>& label, TextId id) {
    ScreenTools::Write(label, LocalizationTexts::GetText(id, 0));
    ScreenTools::Show(label, id != TextId::loc_none);
}

}  // namespace

// MakeRewards reads an image for each value without a check of its own, so a default offer needs
// as many images as values. Other layouts pass here, as RewardsOf copes with lists that are too
// short.
bool OfferLayout::IsLayoutValid(const ShopItem& offer) {
    const size_t values = offer.itemValues.size();
    return offer.layoutType != OfferLayoutType::OfferLayout_Default ||
           (values >= 1 && values <= 3 && offer.itemImages.size() == values);
}

Color OfferLayout::GetRewardColor(GlobalType type) {
    switch (type) {
        case GlobalType::Reward_NoAds:
            return ToColor(Color32{255, 154, 0, 255});
        case GlobalType::Reward_IncreaseMaxEnergy:
            return ToColor(Color32{255, 103, 59, 255});
        default:
            return ToColor(Color32{4, 166, 255, 255});
    }
}

// The amount counts only for energy and the default form, where 3 gives "x3".
std::string OfferLayout::GetRewardAmountText(GlobalType type, int amount) {
    switch (type) {
        case GlobalType::Reward_NoAds:
            return LocalizationTexts::GetText(TextId::txt_all_ads_removed_from_game);
        case GlobalType::Reward_IncreaseMaxEnergy:
            return LocalizationTexts::GetText(TextId::txt_plus_max_energy, amount);
        case GlobalType::Reward_FreeRevive:
            return LocalizationTexts::GetText(TextId::txt_one_free_revive);
        default:
            return fmt::format("x{}", amount);
    }
}

bool OfferLayout::SetupLayout(const ShopItem& offer) {
    if (offer.nonConsumableSaveValue == FlagValueKey::None || !IsLayoutValid(offer)) return false;
    ShowDescriptions(offer);
    if (!offer.isSubscription) ScreenTools::Write(headerText, LocalizationTexts::GetText(offer.itemName));
    if (offer.layoutType == OfferLayoutType::OfferLayout_Default) {
        if (!offer.itemImages.empty()) ShopItemTemplate::Load(offerImage, offer.itemImages[0]);
        // Adds rows on each call and removes none, so a default layout is set up once per
        // instance.
        MakeRewards(offer);
    } else {
        // KeepRunning starts at entry 1, so its first reward gets no row.
        FillRewards(RewardsOf(offer), offer.layoutType == OfferLayoutType::OfferLayout_KeepRunning ? 1 : 0);
    }
    // Counted after the rows are set, since the sign shows only when exactly two children are
    // active.
    if (rewardLayout) ScreenTools::Show(plusSign, std::ranges::count_if(rewardLayout->Children(), &Node::IsActive) == 2);
    ShowPrice(offer);
    const GeneralAssetsSettings& settings = *Settings::instance->generalAssetsSettings;
    ScreenTools::Show(TermsLink, !settings.ToSLink.empty());
    ScreenTools::Show(PrivacyLink, !settings.PrivacyPolicyLink.empty());
    return true;
}

void OfferLayout::ShowDescriptions(const ShopItem& offer) const {
    // The two parts are shown only together. Otherwise both are hidden and offerDescription takes
    // their place; a second text alone is not shown.
    const bool hasParts = offer.offerDescription != TextId::loc_none && offer.secondOfferDescription != TextId::loc_none;
    ShowText(offerDescriptionFirstPart, hasParts ? offer.offerDescription : TextId::loc_none);
    ShowText(offerDescriptionSecondPart, hasParts ? offer.secondOfferDescription : TextId::loc_none);
    ShowText(offerDescription, hasParts ? TextId::loc_none : offer.offerDescription);
}

void OfferLayout::ShowPrice(const ShopItem& offer) const {
    const std::string price = Till::PriceOf(offer);
    ScreenTools::Write(PriceText, PriceForm == TextId::loc_none ? price : LocalizationTexts::GetText(PriceForm, price));
    ScreenTools::Show(PriceInCoins, offer.priceInCoins > 0);
}

// ---------------------------------------------------------------------------------------------------- rewards

// All but characters, whom the picture shows, and then what comes with a subscription.
std::vector<OfferLayout::RewardEntry> OfferLayout::RewardsOf(const ShopItem& offer) {
    std::vector<RewardEntry> rewards;
    for (size_t i = 0; i < offer.itemValues.size(); i++) {
        // i stays the index into all three lists, so leaving out a character doesn't shift the
        // images and names of the rest.
        if (offer.itemValues[i].Type == GlobalType::Reward_UnlockCharacter) continue;
        rewards.push_back({i < offer.itemImages.size() ? offer.itemImages[i] : SpriteId::None,
                           i < offer.itemNames.size() ? offer.itemNames[i] : TextId::loc_none, offer.itemValues[i]});
    }
    const SubscriberBenefits* benefits = nullptr;
    // If several sets match, the last one counts; without a subscription benefits stays null.
    for (const SubscriberBenefits& set : Configs().shop.subscriberBenefits)
        if (offer.isSubscription && set.requiredSaveValue == offer.nonConsumableSaveValue) benefits = &set;
    if (benefits)
        for (const SubscriberBenefit& benefit : benefits->subscriberBenefits)
            rewards.push_back({benefit.itemImage, benefit.itemName, benefit.itemValue});
    return rewards;
}

// Children without a RewardTemplate are passed over and use up no reward. With three entries,
// first = 1 and four rows, entries 1 and 2 fill two rows and the other two are hidden; entries
// beyond the last row are dropped.
void OfferLayout::FillRewards(const std::vector<RewardEntry>& rewards, size_t first) const {
    if (!rewardLayout) return;
    size_t next = first;
    for (Node* child : rewardLayout->Children()) {
        auto* row = child->Get<game::RewardTemplate>();
        if (!row) continue;
        child->SetActive(next < rewards.size());
        if (next < rewards.size()) Fill(*row, rewards[next++]);
    }
}

void OfferLayout::MakeRewards(const ShopItem& offer) const {
    // Value 0 gets no row, as offerImage has its picture. Three values, with no character after
    // the first, make two rows.
    for (size_t i = 1; i < offer.itemValues.size(); i++) {
        if (offer.itemValues[i].Type == GlobalType::Reward_UnlockCharacter) continue;
        Node* row = Instantiate(rewardTemplate->node, rewardLayout.Get());
        Fill(*row->Get<game::RewardTemplate>(), {offer.itemImages[i], TextId::loc_none, offer.itemValues[i]});
        row->SetActive(true);
    }
}

void OfferLayout::Fill(const RewardTemplate& row, const RewardEntry& reward) {
    const auto [type, amount] = reward.itemValue;
    if (row.RewardBGImage) {
        // The colors of GetRewardColor are opaque, so the template's own opacity is kept and put
        // back.
        const float opacity = row.RewardBGImage->color.a;
        row.RewardBGImage->color = GetRewardColor(type);
        row.RewardBGImage->color.a = opacity;
    }
    ShopItemTemplate::Load(row.RewardImage, reward.itemImage);
    ScreenTools::Write(row.RewardAmountText, reward.itemName == TextId::loc_none ? GetRewardAmountText(type, amount)
                                                                                 : LocalizationTexts::GetText(reward.itemName));
}

}  // namespace game
