/*
 * Fills the screen with two sets of rows, the bonus characters of the coming run and everybody
 * else, and keeps their buttons in step with what is unlocked and affordable. init builds the
 * rows, RefreshCharacterButtons rewrites them after a choice, and OnUpdate rewrites the countdowns
 * once a second. A row's place in bonusRows is also its index in the BonusCharacters list, which
 * Main holds, so opened letters and characters had for one run outlast the panel. The static
 * characterSelected decides whether the run button starts the run or brings out a pointing hand.
 */
#include "game/ui/menu/characters/UiCanvas_CharacterSelect.h"

#include "engine/core/Time.h"
#include "game/app/EventArguments.h"
#include "game/app/Main.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/AsyncInstantiateJob.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/menu/StuntProgress.h"
#include "game/ui/menu/characters/UiCanvas_CharacterUpgrade.h"
#include "game/ui/menu/characters/UiCanvas_SingleRunUnlock.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

const CharacterInfoAsset& Characters() {
    return *ResLoad::instance->characterInfoAsset;
}

// Missions of every kind share one set and free runs have the other. The set may be empty:
// FindBonusCharacter tests for that, while the other users here count on init having gone through
// CheckBonusCharacters first.
std::optional<RunBonusCharacters>& BonusesOf(MissionType kind) {
    Main& main = *Main::instance;
    return kind != MissionType::None ? main.CurrentMissionBonusCharacters : main.CurrentFreeRunBonusCharacters;
}

}  // namespace

// Text that can't be read becomes 0 and is turned away together with 0 itself, negative numbers
// and COUNT and above. "3" gives the character with number 3.
CharacterType UiCanvas_CharacterSelect::ToCharacter(const std::string& argument) {
    const int number = ToNumber(argument).value_or(0);
    return number > 0 && number < static_cast<int>(CharacterType::COUNT) ? static_cast<CharacterType>(number)
                                                                         : CharacterType::None;
}

// The result points into the list that Main holds, so flags read through it are the current ones.
// It is meant for use at once, not for keeping, since a rebuilt list would leave it dangling.
RunBonusCharacter* UiCanvas_CharacterSelect::FindBonusCharacter(MissionType kind, CharacterType character) {
    auto& bonuses = BonusesOf(kind);
    if (!bonuses) return nullptr;
    auto found = std::ranges::find(bonuses->BonusCharacters, character, &RunBonusCharacter::BonusCharacter);
    return found != bonuses->BonusCharacters.end() ? &*found : nullptr;
}

// ---------------------------------------------------------------------------------------------------- opening

void UiCanvas_CharacterSelect::init(const PanelArgs& args, const PanelLoads&) {
    // An example: the journal opens this screen, a picture leads to the character's own screen,
    // and that one returns with this panel's id as the opener. fromPanel then still names the
    // journal.
    const auto opener = args.Get<PanelId>(0, PanelId::UiCanvas_Home);
    // A screen that was opened from here leads back, and then to whoever opened this one first.
    if (opener != PanelId::UiCanvas_CharacterSelect && opener != PanelId::UiCanvas_CharacterUpgrade) fromPanel = opener;
    runMissionType = args.Get<MissionType>(1, OverrideMissionType_WhenNoArgs);
    // Overwrites the static at each opening, so a screen that leads back here has to hand the
    // value over again, as the character's own screen does.
    characterSelected = args.Get<bool>(2);
    // An opening without arguments leaves the override standing. The first one that brings
    // arguments clears it.
    if (!args.IsEmpty()) OverrideMissionType_WhenNoArgs = MissionType::None;

    const bool isMission = runMissionType != MissionType::None;
    Write(MissionNumberText, LocalizationTexts::GetText(TextId::txt_mission_arg, Data().GetSelectedMissionIndex() + 1));
    Show(MissionButtonLayout, isMission);
    Show(FreeRunButtonLayout, !isMission);
    if (characterSelected) ShowRunButton();

    // The order matters. The bonus characters come first because ShowAllCharacters leaves out
    // whoever is among them, and the refresh needs both sets of rows.
    ShowBonusCharacters();
    ShowAllCharacters();
    RefreshCharacterButtons(false);
    // The hand comes unasked only once. Without bonus rows the flag stays unset, so such an
    // opening doesn't use the hint up.
    if (Data().GetFlag(FlagValueKey::CharacterSelectionHintShowed) || bonusRows.empty()) return;
    RunClicked_CharacterNotSelected();
    Data().userData.SetFlag(FlagValueKey::CharacterSelectionHintShowed, true);
}

// The templates are switched off and a copy starts in the same state, so it has to be switched on
// here.
CharacterTemplate* UiCanvas_CharacterSelect::AddRow(const Ref<game::CharacterTemplate>& source, const Ref<Node>& layout) {
    Node* made = Instantiate(source->node, layout.Get());
    made->SetActive(true);
    return made->Get<game::CharacterTemplate>();
}

void UiCanvas_CharacterSelect::ShowBonusCharacters() {
    Main::instance->CheckBonusCharacters(runMissionType);
    for (const RunBonusCharacter& bonus : BonusesOf(runMissionType)->BonusCharacters) {
        // The first None ends the list. Nothing is skipped before it, so row 1 belongs to entry 1,
        // which RefreshBonusRow and OpenBonus rely on.
        if (bonus.BonusCharacter == CharacterType::None) break;
        game::CharacterTemplate& row = *AddRow(BonusCharacterTemplate, BonusCharactersLayout);
        row.SetCharacter(bonus.BonusCharacter);
        // Taken before the row is added, so the size is the row's own place: the first letter gets
        // "0", the second "1". OpenRuntimeBonus expects such a number.
        if (row.BonusCover) row.BonusCover->arg1 = std::to_string(bonusRows.size());
        bonusRows.push_back(&row);
        if (Data().IsCharacterUnlocked(bonus.BonusCharacter) || bonus.CharacterUnlockedForRun) continue;
        Show(row.NewStamp, true);
        Write(row.CharacterSelectButtonText, LocalizationTexts::GetText(TextId::txt_unlock));
        // Only for this type is the price a number of coins, so only then can it be held against
        // the player's. Having exactly the price is enough for the green button.
        const bool isForCoins = Characters().GetUnlockType(bonus.BonusCharacter) == UnlockType::Coins;
        if (row.CharacterSelectButtonImage && isForCoins &&
            Data().CurrentCoinAmount() >= Characters().GetUnlockPrice(bonus.BonusCharacter))
            row.CharacterSelectButtonImage->sprite = GreenCharacterButtonSprite;
    }
}

void UiCanvas_CharacterSelect::ShowAllCharacters() {
    // Characters are numbered from 1, so the size of the list is also the last number. Whoever has
    // a bonus row is passed over and doesn't appear twice.
    for (int i = 1; i <= static_cast<int>(Characters().Characters.size()); i++) {
        const auto character = static_cast<CharacterType>(i);
        if (FindBonusCharacter(runMissionType, character)) continue;
        rows.push_back(AddRow(CharacterTemplate, AllCharactersLayout));
        rows.back()->SetCharacter(character);
    }
    // These rows aren't kept in rows. They have no character, and no refresh may touch them.
    for (const std::shared_ptr<Sprite>& picture : ComingSoonCharacters)
        AddRow(CharacterComingSoonTemplate, AllCharactersLayout)->CharacterImage->sprite = picture;
}

// ---------------------------------------------------------------------------------------------------- what can be done with whom

void UiCanvas_CharacterSelect::RefreshCharacterButtons(bool playSelectedAnimation) {
    // The countdowns are written afresh below, so the next second is counted from here.
    refreshTimer = 0;
    for (int place = 0; place < static_cast<int>(bonusRows.size()); place++) RefreshBonusRow(place, playSelectedAnimation);
    for (const Ref<game::CharacterTemplate>& row : rows) RefreshRow(*row, playSelectedAnimation);
    if (characterSelected) OpenAllBonuses();
}

// The select button is there even for a locked one, because SelectCharacterClicked then leads to
// the screen where he can be had for this run.
void UiCanvas_CharacterSelect::RefreshBonusRow(int place, bool playSelectedAnimation) {
    game::CharacterTemplate& row = *bonusRows[place];
    row.ShowSelected(characterSelected && row.character == Data().GetSelectedCharacter(), playSelectedAnimation);
    row.ShowButton(row.CharacterSelectButton);
    // Open is remembered outside the panel. A letter that was opened earlier is laid open at once,
    // without its animation.
    if (BonusesOf(runMissionType)->BonusCharacters[place].Open) OpenBonus(place, false);
    const bool isUnlocked = Data().IsCharacterUnlocked(row.character);
    if (isUnlocked) ShowUpgradeHint(row);
    // The keyboard begins with somebody who can be chosen. Then the run does.
    if (row.CharacterSelectButton) row.CharacterSelectButton->SetChosen(isUnlocked && !characterSelected);
}

void UiCanvas_CharacterSelect::RefreshRow(game::CharacterTemplate& row, bool playSelectedAnimation) {
    row.ShowSelected(characterSelected && row.character == Data().GetSelectedCharacter(), playSelectedAnimation);
    if (!Data().IsCharacterUnlocked(row.character)) return ShowUnlockType(row);
    row.ShowButton(row.CharacterSelectButton);
    ShowUpgradeHint(row);
}

// What the price means depends on the type. For a time it is seconds since the first launch: 7200
// with 3000 gone leaves 4200 to count down. For missions it is an index from 0, so 2 is shown as
// mission 3. For coins it is the amount, and whoever has less sees it as something to wait for,
// while exactly enough brings the unlock button.
void UiCanvas_CharacterSelect::ShowUnlockType(game::CharacterTemplate& row) {
    const int price = Characters().GetUnlockPrice(row.character);
    switch (Characters().GetUnlockType(row.character)) {
        case UnlockType::TimeInSeconds:
            return row.ShowWaiting(TimeTools::returnTimeInHoursMinutesSecondsFormat(price - Data().getSecondsSinceFirstLaunch()),
                                   false);
        case UnlockType::CompleteMissions:
            return row.ShowWaiting(LocalizationTexts::GetText(TextId::txt_mission_arg, price + 1), false);
        case UnlockType::Coins:
            if (Data().CurrentCoinAmount() < price) return row.ShowWaiting(std::to_string(price), true);
            Write(row.UnlockPriceText, std::to_string(price));
            return row.ShowButton(row.UnlockButton);
        default:
            return row.ShowButton({});
    }
}

// Both callers make sure first that the character is unlocked.
void UiCanvas_CharacterSelect::ShowUpgradeHint(game::CharacterTemplate& row) {
    const bool canLearn = StuntProgress::CanAffordAny(row.character);
    Show(row.CharacterNotificationIcon, canLearn);
    if (canLearn && row.CharacterSelectButtonImage) row.CharacterSelectButtonImage->sprite = GreenCharacterButtonSprite;
}

// Countdowns count.
void UiCanvas_CharacterSelect::OnUpdate() {
    // Unscaled time keeps the countdowns going when the game's own time is slowed or stopped.
    // RefreshRow asks again whether the character is unlocked, so a row whose wait is over changes
    // to the select button by itself. Bonus rows show no countdown and are left alone.
    refreshTimer += Time::UnscaledDelta();
    if (refreshTimer < 1) return;
    refreshTimer = 0;
    for (const Ref<game::CharacterTemplate>& row : rows)
        if (Characters().GetUnlockType(row->character) == UnlockType::TimeInSeconds) RefreshRow(*row, false);
}

// ---------------------------------------------------------------------------------------------------- choosing

void UiCanvas_CharacterSelect::SelectCharacterClicked(const std::string& argument) {
    const CharacterType character = ToCharacter(argument);
    // While another panel is loading a click is dropped, so that two quick ones don't open two
    // panels.
    if (character == CharacterType::None || Panels().loadingPanelsCount() > 0) return;
    const RunBonusCharacter* bonus = FindBonusCharacter(runMissionType, character);
    // Being unlocked for this run counts as much as being owned. Anybody else is sent to the
    // single-run screen, and nothing is selected yet.
    if (!Data().IsCharacterUnlocked(character) && !(bonus && bonus->CharacterUnlockedForRun))
        return void(Panels().ShowGuiPanelAsync(
            PanelId::UiCanvas_SingleRunUnlock,
            UiCanvas_SingleRunUnlock::GetArgs(PanelId::UiCanvas_CharacterSelect, runMissionType, character)));

    // The choice is stored before the refresh below, which finds the selected row by comparing
    // with it. characterSelected has to be set by then too, or no row is marked and the letters
    // stay shut.
    Data().SelectCharacter(character);
    LevelController::InstantiatePlayer(character, AccessoryType::COUNT, true);
    for (const Ref<game::CharacterTemplate>& row : bonusRows) row->HideClickNotification();
    characterSelected = true;
    ShowRunButton();
    RefreshCharacterButtons(true);
}

void UiCanvas_CharacterSelect::ShowRunButton() {
    if (auto* face = RunButton ? RunButton->Get<Image>() : nullptr) face->sprite = GreenRunButtonSprite;
}

void UiCanvas_CharacterSelect::CharacterClicked(const std::string& argument) {
    const CharacterType character = ToCharacter(argument);
    if (character != CharacterType::None && Panels().loadingPanelsCount() == 0)
        Panels().ShowGuiPanelAsync(
            PanelId::UiCanvas_CharacterUpgrade,
            UiCanvas_CharacterUpgrade::GetArgs(character, PanelId::UiCanvas_CharacterSelect, runMissionType));
}

// ---------------------------------------------------------------------------------------------------- bonuses

void UiCanvas_CharacterSelect::OpenRuntimeBonus(const std::string& argument) {
    // Places begin at 0, so unreadable text becomes -1 here and fails the range check.
    const int place = ToNumber(argument).value_or(-1);
    if (place >= 0 && place < static_cast<int>(bonusRows.size())) OpenBonus(place, true);
}

void UiCanvas_CharacterSelect::OpenAllBonuses() {
    for (int place = 0; place < static_cast<int>(bonusRows.size()); place++) OpenBonus(place, true);
}

void UiCanvas_CharacterSelect::OpenBonus(int place, bool animate) {
    RunBonusCharacter& bonus = BonusesOf(runMissionType)->BonusCharacters[place];
    // Open is read before it is set in the next line. The other way round no letter would be
    // animated, and this way one that is open already isn't animated again when OpenAllBonuses
    // comes past.
    bonusRows[place]->OpenBonus(Main::instance->GetBonusText(runMissionType, place), animate && !bonus.Open);
    bonus.Open = true;
}

// ---------------------------------------------------------------------------------------------------- the run

void UiCanvas_CharacterSelect::RunButton_Clicked() {
    if (!characterSelected) return RunClicked_CharacterNotSelected();
    const bool isMission = runMissionType != MissionType::None;
    // The energy comes last, so a run that can't start costs none. A free run never asks for it.
    if (!RunHandlers::CanStartRun() || (isMission && !Data().TryUseEvergy())) return;
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, isMission ? "2" : "1", node);
    Panels().CloseGUIPanel(PanelId::UiCanvas_Home, false, false);
    Close(false, true);
}

// Looks for the first bonus row whose character is unlocked and which has a place for the hand. A
// hand met on the way, shown or still loading, ends the search.
void UiCanvas_CharacterSelect::RunClicked_CharacterNotSelected() {
    for (size_t place = 0; place < bonusRows.size(); place++) {
        game::CharacterTemplate& row = *bonusRows[place];
        if (row.ClickNotificationActiveOrLoading) return;
        if (!Data().IsCharacterUnlocked(row.character) || !row.SelectButtonClickNotificationHolder) continue;
        // Set before the loading begins, so that a second click in the meantime doesn't fetch
        // another hand.
        row.ClickNotificationActiveOrLoading = true;
        auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Menu/Tutorial/Tutorial_Hand_Click-Here", TemplateEnding, 0, 1);
        const Vector3 scale{place < 2 ? 1 : -1, 1, 1};  // the last one points from the right
        ResLoadBase::_instance->myJobQueue->AddJob(
            std::make_shared<AsyncInstantiateJob>(load, node, scale, [shown = Ref(&row)](Node* hand) {
                // By the time the hand is made its row may be gone or somebody may have been
                // chosen, and then it is thrown away. characterSelected is static, so it can be
                // read here without the panel.
                if (shown && !characterSelected)
                    shown->SetClickNotificationTransform(hand);
                else
                    SceneTools::Destroy(hand);
            }));
        return;
    }
}

// ---------------------------------------------------------------------------------------------------- back

void UiCanvas_CharacterSelect::CloseButtonClicked() {
    if (Panels().loadingPanelsCount() > 0) return;
    // Nobody can stand in the menu who was only to be had for one run.
    if (!Data().IsCharacterUnlocked(Data().GetSelectedCharacter())) {
        // Replaced both in the saved choice and as the player's figure, so that the two agree
        // before the menu is seen.
        Data().SelectCharacter(CharacterType::Dovrin);
        LevelController::InstantiatePlayer(CharacterType::Dovrin, AccessoryType::COUNT, true);
    }
    // Only the journal gets the player back. Whatever else opened this screen, the way out leads
    // home.
    if (fromPanel == PanelId::UiCanvas_MissionJournal) return void(Panels().ShowGuiPanelAsync(PanelId::UiCanvas_MissionJournal));
    Close(false, true);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Home);
}

}  // namespace game
