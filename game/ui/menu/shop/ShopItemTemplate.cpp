/*
 * Fills one card from a ShopItem and switches its button. Show writes what all cards share, and
 * ShowCharacterOffer builds on it for an offer with a character, which NewCharacterIn has to
 * recognise first. Pictures come later through a job, while texts are there at once. EnableButton
 * remembers its last state, so panels can call it as often as they like.
 */
#include "game/ui/menu/shop/ShopItemTemplate.h"

#include "engine/ui/PressEffect.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/Shop.h"
#include "game/data/DataHandler.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/jobs/SpriteAssignJob.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/menu/shop/Till.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

void ShopItemTemplate::Load(const Ref<engine::Image>& image, SpriteId id) {
    if (!image) return;
    // Hidden until the new picture is there, so that the old one isn't seen with the new item.
    // With None it stays hidden.
    image->node->SetActive(false);
    if (id == SpriteId::None) return;
    auto job = std::make_shared<SpriteAssignJob>(ResLoad::instance->GetImageAsync(id), image.Get(), nullptr, image->node);
    ResLoadBase::_instance->myJobQueue->AddJob(job);
}

std::string ShopItemTemplate::StampOf(const ShopItem& item) {
    // Without a text of its own the stamp shows the bare argument; otherwise the argument is put
    // into the translated text.
    if (item.valueStampText == TextId::loc_none) return item.valueStampTextArg;
    return LocalizationTexts::GetText(item.valueStampText, item.valueStampTextArg);
}

void ShopItemTemplate::Show(const ShopItem& item) {
    const int amount = item.itemValues.empty() ? 0 : item.itemValues[0].Amount;
    ScreenTools::Write(ItemNameText, LocalizationTexts::GetText(item.itemName));
    ScreenTools::Write(AmountText, fmt::format("x{}", amount));
    ScreenTools::Show(AmountText, amount > 1);
    ScreenTools::Write(ValueStampText, StampOf(item));
    ScreenTools::Show(ValueStamp, item.showValueStamp);
    Load(Image, item.itemImages.empty() ? SpriteId::None : item.itemImages[0]);
}

CharacterType ShopItemTemplate::NewCharacterIn(const ShopItem& offer) {
    const std::vector<Value>& values = offer.itemValues;
    if (offer.nonConsumableSaveValue == FlagValueKey::None || values.empty() || values.size() > 2) return CharacterType::None;
    // One picture for each value is a condition here because ShowCharacterOffer takes the second
    // picture by its index without looking again.
    if (offer.itemImages.size() != values.size() || values[0].Type != GlobalType::Reward_UnlockCharacter)
        return CharacterType::None;
    const int number = values[0].Amount;
    // For this type the amount is the number of the character, so it must lie between 1 and COUNT
    // - 1 before the cast.
    if (number < 1 || number >= static_cast<int>(CharacterType::COUNT)) return CharacterType::None;
    const auto character = static_cast<CharacterType>(number);
    return DataHandler::instance->IsCharacterUnlocked(character) ? CharacterType::None : character;
}

void ShopItemTemplate::ShowCharacterOffer(const ShopItem& offer) {
    Show(offer);
    ShowPrice(offer);
    ScreenTools::Write(OfferDescriptionText, LocalizationTexts::GetText(offer.offerDescription));
    Load(Image, ResLoad::instance->characterInfoAsset->GetCharacterIconId(NewCharacterIn(offer)));
    const bool hasMore = offer.itemValues.size() > 1;
    Load(SecondImage, hasMore ? offer.itemImages[1] : SpriteId::None);
    // Show has written the amount of the first value, which here is a character's number. It is
    // replaced by that of the second thing, or hidden when the character comes alone.
    ScreenTools::Write(AmountText, hasMore ? fmt::format("x{}", offer.itemValues[1].Amount) : "");
    ScreenTools::Show(AmountText, hasMore);
}

void ShopItemTemplate::ShowPrice(const ShopItem& item) {
    ScreenTools::Write(BuyButtonText, Till::PriceOf(item));
    ScreenTools::Show(BuyButtonItemImage, item.priceInCoins > 0);
}

void ShopItemTemplate::ShowNote(const std::string& text) {
    ScreenTools::Write(TimerLayoutText, text);
    ScreenTools::Show(ItemTimerLayout, !text.empty());
}

void ShopItemTemplate::EnableButton(bool on) {
    // isEnabled is empty at first, so the first call gets through with either value. Later calls
    // with the same value end here and don't start the animation again.
    if (isEnabled == on) return;
    isEnabled = on;
    auto* image = BuyButton->Get<engine::Image>();
    // Kept before the gray picture is first put on, as it couldn't be found again afterwards.
    if (!ownButtonImage) ownButtonImage = image->sprite;
    image->sprite = on ? ownButtonImage : GrayButtonImage;
    BuyButton->SetEnabled(on);
    if (auto* press = BuyButton->Get<PressEffect>()) press->SetEnabled(on);
    if (!BuyButtonAnim) return;
    if (on) return void(BuyButtonAnim->Play());
    BuyButtonAnim->Stop();
    // The clip may stop in the middle of a beat, so the size is set back to 1.
    BuyButtonAnim->node->SetLocalScale(Vector3(1));
}

}  // namespace game
