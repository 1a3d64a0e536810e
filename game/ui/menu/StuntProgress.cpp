/*
 * Works out a character's level, highest level and next price for one stunt, and carries out the
 * upgrade. Of builds the snapshot that CanAfford and CanAffordAny judge by, while TryUpgrade goes
 * straight to the stored data.
 */
#include "game/ui/menu/StuntProgress.h"

#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/ui/UIController.h"

namespace game {

StuntProgress StuntProgress::Of(CharacterType character, const Stunt& stunt) {
    StuntProgress progress;
    progress.level = DataHandler::instance->GetCharacterStuntLevel(character, stunt.StuntType);
    // Levels count from 0, so six entries give a top of 5.
    progress.top = stunt.StuntLevels ? stunt.StuntLevels->Length() - 1 : 0;
    // At the top the price stays -1; CanAfford must therefore test IsAtTop first, or any amount of
    // coins would suffice.
    if (!progress.IsAtTop())
        progress.price = ResLoad::instance->characterInfoAsset->GetStuntUpgradePrice(character, stunt.StuntType, progress.level);
    return progress;
}

bool StuntProgress::CanAfford() const {
    return !IsAtTop() && DataHandler::instance->CurrentCoinAmount() >= price;
}

bool StuntProgress::TryUpgrade(CharacterType character, StuntType stunt) {
    constexpr float DoubleClick = 0.4f;  // seconds: it buys one level, not two

    UIController* bar = UIController::instance.Get();
    // StuntUp is set only for the length of the upgrade call and is cleared before the result is
    // looked at, so a failure clears it too.
    if (bar) bar->StuntUp = SdkService::Get().GetVideoFlag() ? 1 : 0;
    const bool isBetter = DataHandler::instance->TryUpgradeStunt(character, stunt);
    if (bar) bar->StuntUp = 0;
    if (!isBetter) return false;
    UiEventService::Get().SetInputPressDelay(DoubleClick);
    if (bar) bar->UpdateCoinsText(true);
    return true;
}

bool StuntProgress::CanAffordAny(CharacterType character) {
    return DataHandler::instance->IsStuntsAvailable() &&
           std::ranges::any_of(ResLoad::instance->characterInfoAsset->GetStunts(character),
                               [&](const Stunt& stunt) { return Of(character, stunt).CanAfford(); });
}

}  // namespace game
