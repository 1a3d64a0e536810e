/*
 * Shows one stunt of a character and sells its next level. init settles which stunt it is,
 * RefreshStuntView derives the view from a fresh StuntProgress, and UpgradeStunt calls it again
 * after a successful purchase. Closing leads back to the character's own screen and takes the
 * mission type along.
 */
#include "game/ui/menu/characters/UiCanvas_StuntUpgrade.h"

#include "game/app/AudioSystem.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/ShowWhenLoaded.h"
#include "game/ui/SwitchButton.h"
#include "game/ui/menu/StuntProgress.h"
#include "game/ui/menu/characters/UiCanvas_CharacterUpgrade.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

void UiCanvas_StuntUpgrade::init(const PanelArgs& args, const PanelLoads&) {
    character = args.Get<CharacterType>(0, Data().GetSelectedCharacter());
    stunt = args.Get<StuntType>(1);
    runMissionType = args.Get<MissionType>(2);
    const std::vector<Stunt>& all = ResLoad::instance->characterInfoAsset->GetStunts(character);
    if (stunt == StuntType::None && !all.empty()) stunt = all[0].StuntType;
    RefreshStuntView();
}

void UiCanvas_StuntUpgrade::RefreshStuntView() {
    const CharacterInfoAsset& characters = *ResLoad::instance->characterInfoAsset;
    const Stunt shown = characters.GetStunt(character, stunt);
    if (shown.StuntType == StuntType::None) return;
    const StuntProgress progress = StuntProgress::Of(character, shown);
    Write(StuntNameText, LocalizationTexts::GetText(shown.StuntName));
    ShowWhenLoaded(StuntImage, ResLoad::instance->GetImageAsync(shown.StuntImage));
    // The cast keeps the fraction, and the floor of 1 prevents a division by zero: level 2 of 5
    // fills 0.4 and lights the first two stars.
    ShowRainbow(static_cast<float>(progress.level) / static_cast<float>(std::max(progress.top, 1)));
    for (size_t i = 0; i < StuntLevelStars.size(); i++) Show(StuntLevelStars[i], static_cast<int>(i) < progress.level);

    const std::string points =
        progress.IsLearned() ? std::to_string(characters.GetStuntScore(character, stunt, progress.level)) : "X";
    // An unlearned stunt at level 0 of 5 reads "1/5" here, while its points read "X".
    Write(StuntLevelText, fmt::format("{}/{}", std::max(progress.level, 1), progress.top));
    Write(StuntMaxPointText, fmt::format("{}/{}", points, characters.GetStuntScore(character, stunt, progress.top)));

    const bool isUnlocked = Data().IsCharacterUnlocked(character);
    Write(UpgradeStuntButtonText, LocalizationTexts::GetText(progress.IsLearned() ? TextId::txt_upgrade : TextId::txt_unlock));
    Write(StuntPriceText, std::to_string(progress.price));
    Show(UpgradeStuntButtonNotificationIcon, isUnlocked && Data().IsStuntsAvailable() && progress.CanAfford());
    // Hidden only for an unlocked character whose stunt is at the top; a locked one keeps the
    // button, in gray.
    Show(UpgradeStuntButton, !isUnlocked || !progress.IsAtTop());
    SwitchButton(UpgradeStuntButton, isUnlocked, isUnlocked ? GreenButton : GrayButton);
}

// The stunt rides on its end.
void UiCanvas_StuntUpgrade::ShowRainbow(float share) {
    constexpr float Middle = 0.75f;     // of its band, by half the width
    constexpr float Lowest = 0.22f;     // share at which the stunt still stands clear of the clouds
    constexpr float HalfASeat = 0.22f;  // of the picture, below its middle
    if (!StuntLevelFillImage) return;
    StuntLevelFillImage->fillAmount = share;
    if (!StuntImage) return;
    // A share of 0.5 gives a right angle, the top of the arc. 0 is held at 0.22, about 140
    // degrees, on the left, and 1 at 0.78, about 40 degrees, on the right; the fill itself keeps
    // the true share. With a fill 400 wide and a seat 100 high, 0.5 puts the stunt at (0, 172).
    const float angle = glm::pi<float>() * (1 - std::clamp(share, Lowest, 1 - Lowest));
    const float radius = StuntLevelFillImage->Get<Rectangle>()->Width() / 2 * Middle;
    auto& seat = *StuntImage->Get<Rectangle>();
    seat.SetAnchoredPosition({std::cos(angle) * radius, std::sin(angle) * radius + seat.Height() * HalfASeat});
}

void UiCanvas_StuntUpgrade::UpgradeStunt() {
    // The lock is checked first, so that no upgrade is tried for a locked character.
    if (!Data().IsCharacterUnlocked(character) || !StuntProgress::TryUpgrade(character, stunt)) return;
    RefreshStuntView();
    if (StuntUpgradeAnimation) StuntUpgradeAnimation->Play();
    AudioSystem::Play(SoundEffectId::Upgrade);
}

void UiCanvas_StuntUpgrade::closeButton_Clicked() {
    // A tap while a panel is still loading is ignored.
    if (Panels().loadingPanelsCount() == 0)
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_CharacterUpgrade,
                                   UiCanvas_CharacterUpgrade::GetArgs(character, PanelId::UiCanvas_StuntUpgrade, runMissionType));
}

}  // namespace game
