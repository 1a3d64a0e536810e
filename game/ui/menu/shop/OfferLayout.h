// OfferLayout: what an offer shows: its name, one picture, and the rewards in a row. There is a template for each kind of offer,
// named as its OfferLayoutType. Only the default one makes its rewards; in the others they stand ready, and what is too much is
// hidden.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/Shop.h"
#include "game/ui/events/InputListener.h"
#include "game/ui/menu/RewardTemplate.h"

namespace game {

class OfferLayout final : public Component {
public:
    Ref<Label> headerText;
    Ref<Image> offerImage;
    Ref<Label> offerDescription, offerDescriptionFirstPart, offerDescriptionSecondPart;
    Ref<Node> rewardLayout;                    // the row
    Ref<game::RewardTemplate> rewardTemplate;  // off
    Ref<Node> plusSign;                        // between two
    Ref<Label> PriceText;
    TextId PriceForm{};      // a text with a place for the price
    Ref<Node> PriceInCoins;  // seen when coins buy it
    Ref<InputListener> BuyButton;
    Ref<Node> TermsLink, PrivacyLink;  // where there are such pages
    FIELDS(headerText, offerImage, offerDescription, offerDescriptionFirstPart, offerDescriptionSecondPart, rewardLayout,
           rewardTemplate, plusSign, PriceText, PriceForm, PriceInCoins, BuyButton, TermsLink, PrivacyLink)

    static bool IsLayoutValid(const ShopItem& offer);
    static Color GetRewardColor(GlobalType type);
    static std::string GetRewardAmountText(GlobalType type, int amount);

    // False when the offer doesn't fit into it.
    bool SetupLayout(const ShopItem& offer);

private:
    struct RewardEntry {
        SpriteId itemImage;
        TextId itemName;
        Value itemValue;
    };
    static std::vector<RewardEntry> RewardsOf(const ShopItem& offer);
    void ShowDescriptions(const ShopItem& offer) const;
    void ShowPrice(const ShopItem& offer) const;
    void FillRewards(const std::vector<RewardEntry>& rewards, size_t first) const;
    void MakeRewards(const ShopItem& offer) const;
    static void Fill(const RewardTemplate& row, const RewardEntry& reward);
};

}  // namespace game
