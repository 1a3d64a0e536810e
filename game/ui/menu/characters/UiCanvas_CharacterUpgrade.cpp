/*
 * Shows one character on the stand with the means to unlock him, his stunts and his wardrobe, and
 * lets the player page through the others. shownCharacter is who is being looked at and is apart
 * from the selected character in the saved data. ShowCharacter sets it and redraws the screen,
 * while SelectShownCharacter carries it over when the player leaves, starts a run or unlocks
 * somebody. Coins, videos and a finished wait all end in CharacterUnlocked. A video reports back
 * later, so its callbacks carry the character and a reference to the screen that may have become
 * empty.
 */
#include "game/ui/menu/characters/UiCanvas_CharacterUpgrade.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Preferences.h"
#include "game/app/AudioSystem.h"
#include "game/app/EventArguments.h"
#include "game/app/Main.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/ShowWhenLoaded.h"
#include "game/ui/SwitchButton.h"
#include "game/ui/UIController.h"
#include "game/ui/VideoReport.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/menu/StuntProgress.h"
#include "game/ui/menu/characters/UiCanvas_CharacterSelect.h"
#include "game/ui/menu/characters/UiCanvas_StuntUpgrade.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

// Neither 0 nor COUNT is a character, so the valid numbers run from 1 up to and including this
// one.
constexpr int CharacterCount = static_cast<int>(CharacterType::COUNT) - 1;
constexpr const char* VideoScene = "UnlockCharacter";

// The videos that unlock a character, and where those that were watched are counted.
struct VideoUnlock {
    CharacterType character;
    // The key in Preferences. Changing it would lose the videos that players have watched so far.
    const char* counter;
    int needed;
};
// A character who isn't in this table has no way to be unlocked by videos.
constexpr VideoUnlock VideoUnlocks[] = {{CharacterType::Kelpa, "KelpaUnlock", 1},
                                        {CharacterType::Brova, "BrovaUnlock", 2},
                                        {CharacterType::Tamsk, "TamskUnlock", 3},
                                        {CharacterType::Wumbel, "WumbelUnlock", 5}};

// Null means that no video unlocks him. Otherwise the pointer leads into the constant table and
// stays valid.
const VideoUnlock* VideosFor(CharacterType character) {
    const auto* found = std::ranges::find(VideoUnlocks, character, &VideoUnlock::character);
    return found != std::end(VideoUnlocks) ? found : nullptr;
}

const CharacterInfoAsset& Characters() {
    return *ResLoad::instance->characterInfoAsset;
}

// Unreadable text, 0 and numbers from COUNT on become None.
StuntType ToStunt(const std::string& argument) {
    const int number = ToNumber(argument).value_or(0);
    return number > 0 && number < static_cast<int>(StuntType::COUNT) ? static_cast<StuntType>(number) : StuntType::None;
}

// Level 0 is a stunt not learned yet: levels 0, 2 and 1 count as two.
int CountLearnedStunts(CharacterType character) {
    return static_cast<int>(std::ranges::count_if(Characters().GetStunts(character), [character](const Stunt& stunt) {
        return DataHandler::instance->GetCharacterStuntLevel(character, stunt.StuntType) > 0;
    }));
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- opening

void UiCanvas_CharacterUpgrade::init(const PanelArgs& args, const PanelLoads&) {
    const auto opener = args.Get<PanelId>(1, PanelId::UiCanvas_Home);
    // Returning from a stunt's screen keeps the earlier opener, so that the close button still
    // leads back to it.
    if (opener != PanelId::UiCanvas_StuntUpgrade) fromPanel = opener;
    runMissionType = args.Get<MissionType>(2);

    const int missions = static_cast<int>(ResLoad::instance->missionsAsset->Missions.size());
    // The next mission to play, kept within the list. With 30 missions, 12 completed select index
    // 12, shown as mission 13, and 30 completed stay at index 29. An empty list would give -1,
    // which the outer max lifts to 0.
    Data().SelectMission(std::max(std::min(Data().GetCompletedMissionsCount(), missions - 1), 0));
    Write(StartMissionButtonMissionNumberText,
          LocalizationTexts::GetText(TextId::txt_mission_arg, Data().GetSelectedMissionIndex() + 1));
    // Closed before the character is shown, so ShowCharacter begins with the stunts and doesn't
    // fill the wardrobe.
    ShowWardrobe(false);
    ShowCharacter(args.Get<CharacterType>(0, Data().GetSelectedCharacter()));
}

void UiCanvas_CharacterUpgrade::show() {
    SdkService& sdk = SdkService::Get();
    // The exchange comes first and clears the flag whatever the service answers, so one click
    // leads to one ad at most. Openings that didn't come from such a click show none.
    if (std::exchange(UIController::BtnClick_OpenPanel, false) && sdk.GetIntersFlag()) sdk.ShowInters("CharacterUpgrade");
    sdk.ShowBanner(BannerType::Bottom);
    AnalyticsService::Get().CharacterScreenShown(NameOf(shownCharacter), 0, Data().IsCharacterUnlocked(shownCharacter),
                                                 CountLearnedStunts(shownCharacter));
}

void UiCanvas_CharacterUpgrade::ShowCharacter(CharacterType character) {
    // Set before everything else, since the calls below read it.
    shownCharacter = character;
    ShowFigure(character);
    Write(CharacterNameImg, Characters().GetCharacterName(character));
    RefreshUnlockView();
    BuildStuntRows();
    // RefreshUnlockView has already closed the wardrobe for a locked character, so one that is
    // still open here belongs to somebody who may dress.
    if (Wardrobe && Wardrobe->node->IsActive()) Wardrobe->ShowCharacter(character);
    AudioSystem::Play(Characters().GetSelectAudio(character));
}

// ---------------------------------------------------------------------------------------------------- browsing

void UiCanvas_CharacterUpgrade::ChangeCharacterClicked(const std::string& argument) {
    const int step = ToNumber(argument).value_or(0);
    // Only "1" and "-1" are steps.
    if (std::abs(step) != 1) return;
    int next = static_cast<int>(shownCharacter);
    // Those that can only be had for one run are left out.
    for (int i = 0; i < CharacterCount; i++) {
        // Wraps around at both ends. With 9 characters a step of 1 from the last gives 10, which
        // becomes 1, and if that one is for single runs only the search goes on to 2. The loop
        // takes CharacterCount steps at most, so it ends even if nobody fits, back at the
        // character it began with.
        next += step;
        if (next < 1 || next > CharacterCount) {
            next = next < 1 ? CharacterCount : 1;
            ShowScrolledThroughOffer();
        }
        if (Characters().GetUnlockType(static_cast<CharacterType>(next)) != UnlockType::OnlySingleRun) break;
    }
    ShowCharacter(static_cast<CharacterType>(next));
    // After ShowCharacter, so that the trigger reaches the new figure and not the one that was
    // replaced.
    if (figure) figure->SetTrigger("Fidget");
}

// Once since the start of the program.
void UiCanvas_CharacterUpgrade::ShowScrolledThroughOffer() {
    if (Data().GetCompletedMissionsCount() < 1) return;
    const ShopItem offer = Configs().GetOfferForPlacement(IAPPlacement::CharactersScrolledThrough, true, true);
    SessionStatisticsValues& session = Main::instance->sessionStatisticsValues;
    // An offer without a save value isn't shown. The others are remembered by their
    // runtimePlacement, and marked before the panel is asked for, so going round again doesn't
    // bring the same one back.
    if (offer.nonConsumableSaveValue == FlagValueKey::None || session.WasPlacementShown(offer.runtimePlacement)) return;
    session.MarkPlacementShown(offer.runtimePlacement);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_OfferView, PanelArgs(offer, true, PanelId::UiCanvas_CharacterUpgrade));
}

// ---------------------------------------------------------------------------------------------------- unlocking him

void UiCanvas_CharacterUpgrade::RefreshUnlockView() {
    const bool isUnlocked = Data().IsCharacterUnlocked(shownCharacter);
    const UnlockType type = Characters().GetUnlockType(shownCharacter);
    const bool isWaiting = type == UnlockType::CompleteMissions || type == UnlockType::TimeInSeconds;
    // Offered only to a locked character who isn't unlocked by time or missions, who is in the
    // table, and only while the service has a video.
    const bool hasVideo = !isUnlocked && !isWaiting && VideosFor(shownCharacter) && SdkService::Get().GetVideoFlag();
    Show(ChooseCharacter, isUnlocked);
    if (isUnlocked && ChooseCharacter) ChooseCharacter->Play();
    Show(WardrobeButton, isUnlocked);
    // The wardrobe is for unlocked characters only. Closing it also brings the stunts back.
    if (!isUnlocked) ShowWardrobe(false);

    Show(CharacterBuyButton, !isUnlocked && !isWaiting);
    Write(CharacterBuyButtonText, std::to_string(Characters().GetUnlockPrice(shownCharacter)));
    Show(VideoCharacterUnlockButton, hasVideo);
    ShowUnlock();
    Show(CharacterUnlocksText, !isUnlocked && isWaiting);
    // Written whether or not the text is shown. For characters who cost coins or are unlocked it
    // stays hidden, so what it says doesn't matter.
    ShowUnlockCondition();

    // A video takes its place.
    Show(StartMissionButton, !hasVideo);
    SwitchButton(StartMissionButton, isUnlocked, isUnlocked ? GreenButton : GrayButton);
}

void UiCanvas_CharacterUpgrade::ShowUnlockCondition() {
    // The price is seconds since the first launch for one who waits for time, and otherwise a
    // mission index from 0: 4 is announced as mission 5.
    const int price = Characters().GetUnlockPrice(shownCharacter);
    if (Characters().GetUnlockType(shownCharacter) == UnlockType::TimeInSeconds)
        Write(CharacterUnlocksText,
              TimeTools::returnTimeInHoursMinutesSecondsFormat(price - Data().getSecondsSinceFirstLaunch()));
    else
        Write(CharacterUnlocksText, LocalizationTexts::GetText(TextId::txt_reach_mission_to_unlock, price + 1,
                                                               Characters().GetCharacterName(shownCharacter)));
}

void UiCanvas_CharacterUpgrade::ShowUnlock() {
    // Reads like "1/3": watched so far, and needed in all.
    if (const VideoUnlock* videos = VideosFor(shownCharacter))
        Write(VideoCharacterUnlockButtonText, fmt::format("{}/{}", Preferences::GetInt(videos->counter), videos->needed));
}

void UiCanvas_CharacterUpgrade::UnlockCharacterClicked() {
    if (Data().TryToUnlockCharacter(shownCharacter, CharacterUnlockReason::coins)) CharacterUnlocked();
}

// Called once the data count him as unlocked. The rows are built anew to turn promises into cards,
// and SelectShownCharacter makes him the player's choice at once, which it would refuse for a
// locked one.
void UiCanvas_CharacterUpgrade::CharacterUnlocked() {
    BuildStuntRows();
    RefreshUnlockView();
    SelectShownCharacter();
    AudioSystem::Play(SoundEffectId::RewardCollected);
    if (UIController::instance) UIController::instance->UpdateCoinsText(true);
}

void UiCanvas_CharacterUpgrade::VideoUnlockCharacter() {
    // One video at a time, and none for a character who can't be had by it or is there already.
    if (isVideoPending || !VideosFor(shownCharacter) || Data().IsCharacterUnlocked(shownCharacter)) return;
    SdkService& sdk = SdkService::Get();
    ReportVideo(VideoScene, "ClickBtn");
    if (!sdk.GetVideoFlag()) {
        if (UIController::instance) UIController::instance->ShowTip();
        return;
    }
    // Set before the video is asked for. The callbacks clear it, and if one came at once a later
    // assignment would block the button for good.
    isVideoPending = true;
    ReportVideo(VideoScene, "Play");
    // The character is copied, since shownCharacter may be another by the time the video ends. A
    // failure counts nothing and only frees the button for the next try.
    sdk.ShowVideo(
        VideoScene, [character = shownCharacter, screen = Ref(this)] { VideoUnlockGranted(character, screen); },
        [screen = Ref(this)] {
            if (screen) screen->isVideoPending = false;
            engine::Log::Info("视频播放失败");
        });
}

// The player may have left the screen, or browsed on, while he watched.
void UiCanvas_CharacterUpgrade::VideoUnlockGranted(CharacterType character, const Ref<UiCanvas_CharacterUpgrade>& screen) {
    ReportVideo(VideoScene, "Success");
    // VideoUnlockCharacter has made sure that the table knows him, so there is always an entry.
    const VideoUnlock& videos = *VideosFor(character);
    // Brova needs 2: the first video makes the counter 1 and unlocks nothing, the second makes it
    // 2 and unlocks him. It never goes above what is needed, so should the unlocking fail then,
    // the next video tries it again.
    const int watched = std::min(Preferences::GetInt(videos.counter) + 1, videos.needed);
    Preferences::SetInt(videos.counter, watched);
    Preferences::Save();
    const bool isUnlocked =
        watched == videos.needed && Data().TryToUnlockCharacter(character, CharacterUnlockReason::one_run_by_ads);
    // Everything that the player earned is stored by now. What follows only concerns the screen,
    // so without it nothing is lost.
    if (!screen) return;
    screen->isVideoPending = false;
    // With somebody else on the stand the unlocked one isn't selected, and the screen stays as it
    // is.
    if (screen->isClosing() || screen->shownCharacter != character) return;
    screen->ShowUnlock();
    if (isUnlocked) screen->CharacterUnlocked();
}

// ---------------------------------------------------------------------------------------------------- his stunts

void UiCanvas_CharacterUpgrade::BuildStuntRows() {
    // The nodes go together with the references to them, since another character has other stunts.
    SceneTools::destroyChildren(StuntLayout.Get());
    rows.clear();
    for (const Stunt& stunt : Characters().GetStunts(shownCharacter)) {
        Node* made = Instantiate(StuntTemplate->node, StuntLayout.Get());
        made->SetActive(true);
        auto& row = *made->Get<game::StuntTemplate>();
        row.StuntCharacter = shownCharacter;
        row.StuntType = stunt.StuntType;
        // Both buttons carry the stunt's number as text, which UpgradeStuntClicked and
        // ViewStuntClicked turn back with ToStunt.
        row.UpgradeStuntButton->arg1 = row.StuntBuyButton->arg1 = std::to_string(static_cast<int>(stunt.StuntType));
        // The card and the promise show the same picture, and only one of them is visible. Both
        // are loaded, so that unlocking needs nothing but a switch.
        for (const Ref<Image>& image : {row.StuntImage, row.PromiseImage})
            ShowWhenLoaded(image, ResLoad::instance->GetImageAsync(stunt.StuntImage));
        rows.push_back(&row);
        RefreshStunt(row, stunt);
    }
}

void UiCanvas_CharacterUpgrade::UpdateStuntUpgradeButtons() {
    // Each row remembers its character and stunt, which is enough to look its settings up again
    // without building it anew.
    for (const Ref<game::StuntTemplate>& row : rows)
        RefreshStunt(*row, Characters().GetStunt(row->StuntCharacter, row->StuntType));
}

void UiCanvas_CharacterUpgrade::RefreshStunt(game::StuntTemplate& row, const Stunt& stunt) {
    const bool isUnlocked = Data().IsCharacterUnlocked(row.StuntCharacter);
    Show(row.Card, isUnlocked);
    Show(row.Promise, !isUnlocked);

    const StuntProgress progress = StuntProgress::Of(row.StuntCharacter, stunt);
    Show(row.LockedIcon, !progress.IsLearned());
    // A stunt not learned yet has level 0 but is shown as 1, with the lock over it. The indicators
    // go by the true level: at 2 the first two are lit, at 0 none.
    Write(row.StuntLevelText, std::to_string(std::max(progress.level, 1)));
    for (size_t i = 0; i < row.StuntLevelIndicators.size(); i++)
        row.StuntLevelIndicators[i]->sprite = static_cast<int>(i) < progress.level ? StuntIndicator_ON : StuntIndicator_OFF;

    // A video steps in only where coins are missing. With 300 coins and a price of 800 the button
    // is green and shows the video picture instead of its text, if a video is ready. Without one
    // it is gray.
    const bool hasVideo = !progress.IsAtTop() && !progress.CanAfford() && SdkService::Get().GetVideoFlag();
    const bool canBuy = progress.CanAfford() || hasVideo;
    row.StuntBuyButton->SetEnabled(!progress.IsAtTop());
    row.StuntBuyButtonImg->sprite = canBuy ? GreenButton : GrayButton;
    Show(row.NotificationIcon, canBuy);
    Show(row.StuntNoEnoughBuyButtonImg, hasVideo);
    Show(row.StuntBuyButtonText, !hasVideo);
    Write(row.StuntBuyButtonText, LocalizationTexts::GetText(progress.IsAtTop()     ? TextId::txt_maxed
                                                             : progress.IsLearned() ? TextId::txt_upgrade
                                                                                    : TextId::txt_unlock));
    Show(row.StuntPriceLayout, !progress.IsAtTop());
    Write(row.StuntPriceText, std::to_string(progress.price));
}

void UiCanvas_CharacterUpgrade::UpgradeStuntClicked(const std::string& argument) {
    const StuntType stunt = ToStunt(argument);
    if (!Data().IsCharacterUnlocked(shownCharacter) || !StuntProgress::TryUpgrade(shownCharacter, stunt)) return;
    // All rows, not just this one: the coins spent here may have put the next level of another
    // stunt out of reach.
    UpdateStuntUpgradeButtons();
    AudioSystem::Play(SoundEffectId::Upgrade);
}

void UiCanvas_CharacterUpgrade::ViewStuntClicked(const std::string& argument) {
    if (const StuntType stunt = ToStunt(argument); stunt != StuntType::None && Panels().loadingPanelsCount() == 0)
        Panels().ShowGuiPanelAsync(PanelId::UiCanvas_StuntUpgrade,
                                   UiCanvas_StuntUpgrade::GetArgs(shownCharacter, stunt, runMissionType));
}

void UiCanvas_CharacterUpgrade::AdWatched() {
    if (UIController::instance) UIController::instance->UpdateCoinsText(true);
    // The coins have changed, so rows that offered a video may now be payable.
    UpdateStuntUpgradeButtons();
}

// ---------------------------------------------------------------------------------------------------- what he wears

void UiCanvas_CharacterUpgrade::WardrobeClicked() {
    if (Wardrobe && Data().IsCharacterUnlocked(shownCharacter)) ShowWardrobe(!Wardrobe->node->IsActive());
}

// The wardrobe and the stunts take turns. Only WardrobeClicked passes true, and it has checked
// that there is a wardrobe, which the last line depends on.
void UiCanvas_CharacterUpgrade::ShowWardrobe(bool open) {
    Show(Wardrobe, open);
    Show(StuntLayout, !open);
    if (open) Wardrobe->ShowCharacter(shownCharacter);
}

void UiCanvas_CharacterUpgrade::SelectAccessoryClicked(const std::string& argument) {
    // Accessories are numbered from 0, so unreadable text has to become -1 to be refused.
    const int number = ToNumber(argument).value_or(-1);
    if (number < 0 || number >= static_cast<int>(AccessoryType::COUNT) || !Wardrobe) return;
    if (!Wardrobe->Wear(static_cast<AccessoryType>(number))) return;
    // Remembered until SelectShownCharacter, because the player's own figure must be made again
    // even if the character stays the same. The one on the stand is replaced right away.
    isDressedAnew = true;
    ShowFigure(shownCharacter);
}

// ---------------------------------------------------------------------------------------------------- leaving

void UiCanvas_CharacterUpgrade::SelectShownCharacter() {
    const CharacterType selected = Data().GetSelectedCharacter();
    // Somebody locked can be looked at but not taken along, so the earlier choice stands.
    const CharacterType chosen = Data().IsCharacterUnlocked(shownCharacter) ? shownCharacter : selected;
    // The exchange has to be on the left, where it runs every time and clears the flag. If the
    // player dresses the selected character and then browses to a locked one, chosen equals
    // selected, yet the figure is made anew with its new clothes.
    if (!std::exchange(isDressedAnew, false) && chosen == selected) return;
    Data().SelectCharacter(chosen);
    LevelController::InstantiatePlayer(chosen, AccessoryType::COUNT, true);
    MenuService::Get().ResetCharacters();
}

void UiCanvas_CharacterUpgrade::RunButton_Clicked() {
    if (!Data().IsCharacterUnlocked(shownCharacter)) return;
    // Before the run is asked for, so that it begins with the character on the stand. If it can't
    // start, the choice remains.
    SelectShownCharacter();
    // The energy is taken last, so a refused start costs nothing. Unlike the choosing screen, this
    // one starts missions only.
    if (!RunHandlers::CanStartRun() || !Data().TryUseEvergy()) return;
    AnalyticsService::Get().gameStartedFrom = "character_screen";
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, "2", node);
    Panels().CloseGUIPanel(PanelId::UiCanvas_Home, false, false);
    Close(false, true);
}

void UiCanvas_CharacterUpgrade::closeButton_Clicked() {
    if (Panels().loadingPanelsCount() > 0) return;
    SelectShownCharacter();
    // The choosing screen gets its own id as the opener, which tells it to keep the one it had,
    // and gets back its characterSelected, which would otherwise be overwritten.
    if (fromPanel == PanelId::UiCanvas_CharacterSelect)
        return void(
            Panels().ShowGuiPanelAsync(PanelId::UiCanvas_CharacterSelect,
                                       UiCanvas_CharacterSelect::GetArgs(PanelId::UiCanvas_CharacterSelect, runMissionType,
                                                                         UiCanvas_CharacterSelect::characterSelected)));
    Close(false, true);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Home);
}

void UiCanvas_CharacterUpgrade::OnClosing() {
    // The counterpart of ShowBanner in show.
    SdkService::Get().HideBanner();
}

// Countdowns count.
void UiCanvas_CharacterUpgrade::OnUpdate() {
    FigurePanel::OnUpdate();
    refreshTimer += Time::UnscaledDelta();
    if (refreshTimer < 1) return;
    refreshTimer = 0;
    // The text is visible only while somebody is waited for. CharacterUnlocked hides it, so the
    // end of a wait is celebrated once and not every second.
    if (!CharacterUnlocksText || !CharacterUnlocksText->node->IsActive()) return;
    if (Data().IsCharacterUnlocked(shownCharacter))
        CharacterUnlocked();
    else
        ShowUnlockCondition();
}

}  // namespace game
