/*
 * Puts a prize's amount and picture on screen, and its chance as a bar and a percentage. The
 * picture only joins a queue and may come later.
 */
#include "game/ui/menu/gifts/WheelPrize.h"

#include "game/resources/ResLoad.h"
#include "game/ui/menu/missions/RewardPicture.h"

namespace game {

namespace {

// The more coins, the larger the heap.
std::shared_ptr<BundleAssetLoad> LoadPicture(const WheelOfFortuneReward& prize) {
    if (prize.type != GlobalType::Currency_Coins) return ResLoad::instance->GetImageWithGlobalTypeAsync(prize.type);
    // Each bound belongs to the larger heap: 74 coins show Icon_Coin, 75 Icon_Coins.
    return ResLoad::instance->GetImageAsync(prize.amount < 75     ? SpriteId::Icon_Coin
                                            : prize.amount < 250  ? SpriteId::Icon_Coins
                                            : prize.amount < 1000 ? SpriteId::Icon_Coins_02
                                                                  : SpriteId::Icon_Coins_03);
}

}  // namespace

void WheelPrize::Show(const WheelOfFortuneReward& prize) {
    Amount->text = std::to_string(prize.amount);
    RewardPicture::Assign(LoadPicture(prize), Icon);
}

void WheelPrize::ShowChance(float chance, float best) {
    // With a best of 0.4, a chance of 0.1 fills a quarter, while the text says 10%.
    ChanceBar->fillAmount = best > 0 ? chance / best : 0;
    ChanceText->text = fmt::format("{:.0f}%", chance * 100);
}

}  // namespace game
