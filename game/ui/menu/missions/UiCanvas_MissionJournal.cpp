/*
 * Builds a scrolling list of missions, chapter by chapter, and hands out what completed missions
 * have earned. From init on, missions below claimedCount are claimed, and those from there up to
 * completedCount wait for it. BuildChapters makes the cells, first around the mission in focus and
 * later at either end as the player scrolls; after the first build ShowFirst starts the claims if
 * there are some. JournalClaimRoutine claims one at a time and waits for each reward popup, while
 * FinishClaimsNow does the rest at once when the player clicks or leaves. SetCellState moves the
 * focus and saves the selection.
 */
#include "game/ui/menu/missions/UiCanvas_MissionJournal.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/ui/Layout.h"
#include "game/app/AudioSystem.h"
#include "game/app/EventArguments.h"
#include "game/app/Main.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/FileEndings.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/RunReports.h"
#include "game/ui/UIController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/menu/missions/ChapterTemplate.h"
#include "game/ui/menu/missions/RewardPicture.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"
#include "game/ui/menu/shop/Till.h"
#include "game/ui/menu/shop/UICanvas_SpecialOffer.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/UiCanvas_Popup.h"

namespace game {

namespace {

constexpr int ChaptersAtFirst = 3;
constexpr float ClaimDelay = 0.25f, PlainRewardDelay = 0.2f, PlacePopupTime = 3;  // seconds
constexpr int ClaimsWithoutScrolling = 3;
constexpr float LoadMoreAbove = 0.9f, LoadMoreBelow = 0.1f;  // of the way

const Color White{1, 1, 1, 1};

const std::vector<Mission>& Missions() {
    return ResourceService::Get().GetMissions().Missions;
}

bool IsChest(GlobalType type) {
    return ResLoad::instance->currenciesAsset && ResLoad::instance->currenciesAsset->IsChest(type);
}

// An outfit may have been bought. Of one that has only come with time nobody was told.
bool IsOwnedOutfit(const TargetReward& reward) {
    // Asks for the saved purchase flag, and for accessories alone; a reward of another type is
    // never taken as owned.
    return reward.RewardType == GlobalType::Reward_UnlockAccessory &&
           DataHandler::instance->GetFlag(
               ResLoad::instance->accessoriesAsset->GetUnlockSaveValue(static_cast<AccessoryType>(reward.RewardValue)));
}

// What the journal shows of all that reaching a mission brings: a new place before all else, then the last thing that is new.
Value RewardOf(const Mission& mission) {
    Value shown;
    for (const MissionReward& reward : mission.MissionReachedRewards)
        for (const TargetReward& each : reward.TargetRewards)
            if (each.RewardType == GlobalType::Reward_UnlockSite ||
                (shown.Type != GlobalType::Reward_UnlockSite && !IsOwnedOutfit(each)))
                shown = {each.RewardType, each.RewardValue};
    return shown;
}

// Of those whose picture doesn't say it all.
std::string RewardName(const Value& reward) {
    if (reward.Type == GlobalType::Reward_IncreaseMaxEnergy)
        return LocalizationTexts::GetText(TextId::txt_plus_max_energy, reward.Amount);
    if (reward == Value{GlobalType::Reward_UnlockAccessory, static_cast<int>(AccessoryType::Cape)})
        return LocalizationTexts::GetText(TextId::txt_heroic_cape);
    if (reward == Value{GlobalType::Reward_UnlockPowerUp, static_cast<int>(GlobalType::Skill_DoubleCoins)})
        return LocalizationTexts::GetText(TextId::txt_double_coins);
    return "";
}

std::string SiteName(int site) {
    return ResLoad::instance->themeInfoAsset->GetSiteName(static_cast<SiteId>(site), false);
}

// A view of it, and its icon.
PanelLoads SitePictures(const Value& place) {
    const auto site = static_cast<SiteId>(place.Amount);
    // The popup takes its pictures by position, so the empty one in the middle keeps the icon
    // third.
    return {ResLoad::instance->themeInfoAsset->LoadSitePreviewImageAsync(site), nullptr, RewardPicture::Load(place)};
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- its life

void UiCanvas_MissionJournal::init(const PanelArgs&, const PanelLoads&) {
    if (UIController::instance) UIController::instance->EnableDisableTopBarBackground(true, true);
    missionCount = static_cast<int>(Missions().size());
    // The saved counts are forced into 0 <= claimed <= completed <= missionCount, which the
    // indexing and the claim loops below rely on.
    completedCount = std::clamp(Data().GetCompletedMissionsCount(), 0, missionCount);
    claimedCount = claimedAtOpen = std::clamp(Data().GetClaimedMissionsCount(), 0, completedCount);
    // Unclaimed missions come first: the focus starts where the claims will start. Otherwise it is
    // the mission selected last, at most the next one to be played.
    focusIndex = claimedCount < completedCount ? claimedCount : std::clamp(Data().GetSelectedMissionIndex(), 0, completedCount);
    // With all missions completed the index could be one past the end, so it is pulled back to the
    // last mission. An empty list gives 0, for which CellOf has no cell.
    focusIndex = std::clamp(focusIndex, 0, std::max(missionCount - 1, 0));
    // The build starts one chapter before the focused one, so there is something to see below it.
    // If a chapter had 10 missions, focus 34 would give 34 / 10 - 1 = 2 here, and 1 for the next
    // one backward.
    nextForwardChapter = std::max(focusIndex / ChapterTemplate::Missions - 1, 0);
    nextBackwardChapter = nextForwardChapter - 1;
    cells.resize(missionCount);
    // Chapters up to the one of the last completed mission, so that the claims have cells to run
    // through. With 10 to a chapter, 57 completed and a start at 2 this is 5 - 2 + 1 = 4: chapters
    // 2, 3, 4 and 5.
    const int toLastCompleted = completedCount / ChapterTemplate::Missions - nextForwardChapter + 1;
    buildRoutine = ownRoutines.Start(BuildChapters(std::max(toLastCompleted, ChaptersAtFirst), true, true));
}

void UiCanvas_MissionJournal::show() {
    if (UIController* bar = UIController::instance.Get()) {
        bar->EnableDisableResources(true);
        bar->SetEnergyVisible(true);
        bar->SetGameplayItemsVisibility(false);
    }
    ScrollRect->onScroll.Add([this](Vector2 position) { OnScrolled(position); });
    SdkService& sdk = SdkService::Get();
    // The flag is taken first, so it is cleared even when the ad is switched off. A panel that
    // wasn't opened by a button shows no such ad.
    if (std::exchange(UIController::BtnClick_OpenPanel, false) && sdk.GetIntersFlag()) sdk.ShowInters("MissionJournal");
    sdk.ShowBanner(BannerType::Bottom);
}

void UiCanvas_MissionJournal::OnClosing() {
    // Claims that are cut off here stay unclaimed in the data, and the next init finds them again.
    buildRoutine.Kill();
    claimRoutine.Kill();
    SdkService::Get().HideBanner();
}

void UiCanvas_MissionJournal::OnPanelDestroyed() {
    // Undoes what init set for the top bar.
    if (UIController::instance) UIController::instance->EnableDisableTopBarBackground(false, false);
}

// ---------------------------------------------------------------------------------------------------- chapters

Routine UiCanvas_MissionJournal::BuildChapters(int count, bool forward, bool isFirst) {
    const auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Menu/Templates/ChapterTemplate", TemplateEnding, 0, 1);
    while (!load->IsDone()) co_await NextFrame();
    const std::shared_ptr<Template> source = load->GetTransform();
    if (!source || !source->root->Get<ChapterTemplate>()) {
        engine::Log::Error("the journal has no chapters: their template is missing");
        co_return;
    }
    // What is seen stays where it is, whether the list grows above or below.
    const Cell* kept = CellOf(focusIndex);
    auto heightOfKept = [&] { return kept ? ScrollRect->node->PointToLocal(kept->node->Position()).y : 0; };
    const float before = heightOfKept();
    // A reference, so the counter of the chosen direction moves on with each chapter that was
    // really built. At either end BuildChapter gives false, and the loop stops without counting.
    int& next = forward ? nextForwardChapter : nextBackwardChapter;
    for (int i = 0; i < count && BuildChapter(*source, next, forward); i++) next += forward ? 1 : -1;
    // The new cells need their places before heightOfKept measures again or ShowFirst scrolls.
    Layout::Rebuild(MissionsLayout->node);
    if (isFirst)
        ShowFirst();
    else
        ScrollRect->Shift({0, before - heightOfKept()});
    LoadPictures();
}

// False for one that there isn't. Only whole chapters are shown.
bool UiCanvas_MissionJournal::BuildChapter(const Template& source, int chapter, bool forward) {
    // Whole division drops an unfinished chapter: 57 missions at 10 each give chapters 0 to 4. The
    // missions left over have no cell, so users of CellOf must be ready for null.
    if (chapter < 0 || chapter >= missionCount / ChapterTemplate::Missions) return false;
    Node* made = Instantiate(source.root, MissionsLayout->node);
    // Later chapters lie above earlier ones. A forward one goes to the top of the list, a backward
    // one stays at the end, where Instantiate put it.
    if (forward) made->SetIndex(0);
    auto& parts = *made->Get<ChapterTemplate>();
    Write(parts.ChapterNumberText, LocalizationTexts::GetText(TextId::txt_chapter, chapter + 1));
    const int first = chapter * ChapterTemplate::Missions;
    for (int i = 0; i < ChapterTemplate::Missions; i++) BuildCell(parts.MissionElementsLayout->node, first + i);
    // Has to wait for the cells, as the sign hangs on the chapter's first mission.
    parts.Sign->SetParent(cells[first]->node, Keep::LocalPlace);
    return true;
}

void UiCanvas_MissionJournal::BuildCell(Node* parent, int index) {
    const Mission& mission = Missions()[index];
    const Value reward = RewardOf(mission);
    const bool opensPlace = reward.Type == GlobalType::Reward_UnlockSite;
    Node* made = Instantiate(opensPlace ? MissionElementLarge : MissionElementDefault, parent);
    // As with the chapters, each later mission goes above the one before.
    made->SetIndex(0);
    Cell* cell = made->Get<Cell>();
    cells[index] = cell;
    cell->rewardType = reward.Type;
    cell->rewardValue = reward.Amount;
    // A friend may have come by another way.
    cell->skipReward = index > claimedCount && reward.Type == GlobalType::Reward_UnlockCharacter &&
                       Data().IsCharacterUnlocked(static_cast<CharacterType>(reward.Amount));
    cell->SetMission(index);
    Write(cell->MissionDescText, ResLoad::instance->missionsInfoAsset->GetMissionTypeText(mission.MissionGoal));
    Write(cell->RewardText, opensPlace ? SiteName(reward.Amount) : RewardPicture::AmountText(reward));
    if (opensPlace) Write(cell->RewardInfoText, LocalizationTexts::GetText(TextId::txt_unlock_location, SiteName(reward.Amount)));
    // If this is the focused mission, the call also saves it as the selected one and loads the
    // picture of the friend.
    SetCellState(cell, StateOf(index));
    made->SetActive(true);
}

// Of what is seen or soon will be.
void UiCanvas_MissionJournal::LoadPictures() {
    const Rect view = ScrollRect->Get<Rectangle>()->Area();
    // A third of the view on either side: with a view 900 high, cells up to 300 beyond its edges
    // are loaded too.
    const float margin = view.Size().y / 3;
    for (const Ref<Cell>& cell : cells) {
        if (!cell || cell->hasPicture) continue;
        const float place = ScrollRect->node->PointToLocal(cell->node->Position()).y;
        if (place < view.min.y - margin || place > view.max.y + margin) continue;
        // Set before the picture has arrived, so that further scrolling doesn't ask for it again.
        cell->hasPicture = true;
        if (cell->largeElement)
            RewardPicture::Assign(
                ResLoad::instance->themeInfoAsset->LoadSitePreviewImageAsync(static_cast<SiteId>(cell->rewardValue)),
                cell->BGImage);
        else
            RewardPicture::Assign(RewardPicture::Load(cell->GetReward()), cell->RewardImage);
    }
}

void UiCanvas_MissionJournal::ShowFirst() {
    ScrollTo(focusIndex);
    PlayCellAnimation(focusIndex, JournalCellAnimation::ActivateCell);
    // Started from here and not from init, because the claims animate cells that exist only after
    // the first build.
    if (claimedCount < completedCount) claimRoutine = ownRoutines.Start(JournalClaimRoutine());
}

void UiCanvas_MissionJournal::OnScrolled(Vector2 position) {
    LoadPictures();
    // One build at a time, since a second would move the same counters. During claims the list
    // doesn't grow either; the next scroll after them can load more.
    if (buildRoutine.IsRunning() || claimRoutine.IsRunning() || isClosing()) return;
    // The top of the list, above 0.9, leads to later chapters and the bottom, below 0.1, to
    // earlier ones. Nothing starts when that side has no chapter left.
    const bool forward = position.y > LoadMoreAbove && nextForwardChapter < missionCount / ChapterTemplate::Missions;
    const bool backward = position.y < LoadMoreBelow && nextBackwardChapter >= 0;
    if (forward || backward) buildRoutine = ownRoutines.Start(BuildChapters(1, forward, false));
}

void UiCanvas_MissionJournal::ScrollTo(int mission) {
    const Cell* cell = CellOf(mission);
    if (!cell) return;
    const auto& place = *cell->Get<Rectangle>();
    // Half of the free height goes to either side, so the cell comes to the middle: 400 for a cell
    // of 200 in a view of 1000.
    ScrollRect->ScrollTo(place, (ScrollRect->Get<Rectangle>()->Height() - place.Height()) / 2);
}

// ---------------------------------------------------------------------------------------------------- missions

MissionElementTemplate* UiCanvas_MissionJournal::CellOf(int mission) const {
    return mission >= 0 && mission < static_cast<int>(cells.size()) ? cells[mission].Get() : nullptr;
}

MissionElementTemplate* UiCanvas_MissionJournal::CurrentCell() const {
    // With all missions claimed there is no next one, and the last cell stands in. Null if that
    // cell wasn't built.
    return CellOf(std::min(claimedCount, missionCount - 1));
}

// Behind the last mission there is none to be reached.
JournalCellState UiCanvas_MissionJournal::CurrentState() const {
    return claimedCount < missionCount ? JournalCellState::ReachedAndSelected : JournalCellState::Selected;
}

JournalCellState UiCanvas_MissionJournal::StateOf(int mission) const {
    using enum JournalCellState;
    if (mission == focusIndex) return mission == claimedCount ? ReachedAndSelected : Selected;
    // A mission that is completed but not yet claimed still looks like one ahead. It changes when
    // the claims get to it.
    return mission < claimedCount ? Claimed : mission == claimedCount ? Reached : Default;
}

// Draws a cell in a state, and for the two chosen states also makes it the focus. It doesn't reset
// the cell that had the focus before; the caller does that, and first, while focusIndex still
// names it. keepReward leaves the reward's visibility alone, so that the claim can animate it
// before ShowReachedReward hides it.
void UiCanvas_MissionJournal::SetCellState(Cell* cell, JournalCellState state, bool keepReward) {
    using enum JournalCellState;
    if (!cell) return;
    const bool isChosen = state == Selected || state == ReachedAndSelected, isDone = state == Claimed || state == Selected;
    cell->MissionButton->SetChosen(isChosen);
    cell->SelectedGlow->SetEnabled(isChosen);
    cell->SelectedGlow->color = White;
    // Selected counts as done because a chosen mission that is still to be played has a state of
    // its own, ReachedAndSelected.
    if (state != Default) cell->MissionBan->sprite = isDone ? MissionCompleteImg : MissionBanImg;
    if (!cell->largeElement) {
        cell->BGImage->sprite = state == Default ? PurpleRewardImage : isDone ? GreenRewardImage : OrangeRewardImage;
        Show(cell->MissionClaimedImage, state == Claimed);
        if (!keepReward) Show(cell->Reward, state == Default && cell->rewardType != GlobalType::None);
    }
    ShowStars(*cell, state == Default);
    if (!isChosen) return;
    focusIndex = cell->missionIndex;
    Data().SelectMission(focusIndex);
    ShowFriend(*cell);
}

void UiCanvas_MissionJournal::ShowFriend(const Cell& cell) const {
    RewardPicture::Assign(ResLoad::instance->characterInfoAsset->LoadCharacterIconAsync(Data().GetSelectedCharacter()),
                          cell.Friend);
}

void UiCanvas_MissionJournal::ShowStars(const Cell& cell, bool isAhead) const {
    Show(cell.StarsLayout, !isAhead);
    const int won = Missions()[cell.missionIndex].completion;
    const bool countsOne = Configs().HasFlag(GeneralFlag::UseOneStarMissions);
    // With one-star missions any success lights the whole row. Otherwise a completion of 2 lights
    // the first two stars.
    for (int star = 0; star < cell.StarsLayout->ChildCount(); star++)
        if (countsOne ? won > 0 : star < won) cell.StarsLayout->Child(star)->Get<Image>()->color = StarColor;
}

// Gives how long it takes, in seconds.
float UiCanvas_MissionJournal::PlayCellAnimation(int mission, JournalCellAnimation animation) {
    const Cell* cell = CellOf(mission);
    const std::vector<CellAnimations>& clips = cell && cell->largeElement ? largeTemplateClips : defaultTemplateClips;
    const auto index = static_cast<size_t>(animation);
    // Without a cell or a clip the length is 0, so a claim that waits for it goes straight on.
    if (!cell || index >= clips.size() || !clips[index].cellAnimationClip) return 0;
    ClipPlayer& player = *cell->CurrentElementAnimation;
    player.clip = clips[index].cellAnimationClip;
    player.Play();
    return player.Length();
}

// ---------------------------------------------------------------------------------------------------- buttons

void UiCanvas_MissionJournal::MissionClicked(const std::string& argument) {
    if (isClosing()) return;
    // The first click during the claims hurries them along and starts no mission.
    if (claiming) return FinishClaimsNow(false);
    // An argument that is no number becomes -1, for which there is no cell, and the click is
    // ignored.
    const int mission = ToNumber(argument).value_or(-1);
    const Cell* cell = CellOf(mission);
    if (!cell) return;
    // The mission at completedCount itself is the next one and can be played; those behind it just
    // tell what they will bring.
    if (mission > completedCount) return ShowWhatWaits(*cell);
    if (mission != focusIndex) {
        // The old cell is folded and redrawn first, because SetCellState on the new one overwrites
        // focusIndex.
        PlayCellAnimation(focusIndex, JournalCellAnimation::DeactivateCell);
        SetCellState(CellOf(focusIndex), focusIndex == claimedCount ? JournalCellState::Reached : JournalCellState::Claimed);
        SetCellState(CellOf(mission),
                     mission == completedCount ? JournalCellState::ReachedAndSelected : JournalCellState::Selected);
        PlayCellAnimation(mission, JournalCellAnimation::ActivateCell);
    }
    StartMission();
}

void UiCanvas_MissionJournal::StartMission() {
    if (Main::instance->GetGameState() == GameState::MainMenu) {
        // The journal stays open when no run can start.
        if (!RunHandlers::CanStartRun()) return;
        RunReports::LevelStart("MissionStart", false);
        AnalyticsService::Get().gameStartedFrom = "mission_journal";
        UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, "2", node);
    }
    // Outside the main menu no run is started here; the choice is already saved, and the panel
    // just closes.
    Close(false, false);
}

// What the player will get when he reaches it.
void UiCanvas_MissionJournal::ShowWhatWaits(const Cell& cell) {
    const Value reward = cell.GetReward();
    const std::string mission = LocalizationTexts::GetText(TextId::txt_mission_arg, cell.missionIndex + 1);
    GUIPanels& panels = Panels();
    if (reward.Type == GlobalType::Reward_UnlockCharacter) {
        const auto friendAhead = static_cast<CharacterType>(reward.Amount);
        const CharacterInfoAsset& characters = *ResLoad::instance->characterInfoAsset;
        panels.ShowGUIPopupAsync(PopupType::CharacterUnlockInfo, mission, "", characters.GetCharacterName(friendAhead),
                                 {RewardPicture::Load(reward)}, false);
    } else if (reward.Type == GlobalType::Reward_UnlockSite) {
        const std::string name = SiteName(reward.Amount);
        engine::Log::Info("{} {} {}", mission, name, name);
        panels.ShowGUIPopupAsync(PopupType::SiteUnlockInfo, mission, name, name, SitePictures(reward), false);
    } else if (reward.Type != GlobalType::None) {
        panels.ShowGUIPopupAsync(PopupType::RewardInfo,
                                 LocalizationTexts::GetText(TextId::txt_mission_caps, cell.missionIndex + 1), "",
                                 RewardPicture::AmountText(reward), {RewardPicture::Load(reward)}, false);
    }
}

void UiCanvas_MissionJournal::PanelCloseButtonClicked() {
    if (isClosing()) return;
    // The button lies above the popup that tells of a chest, which opens next.
    auto* popup = previousClaimRewards.empty() ? nullptr : Panels().GetInstance<UiCanvas_Popup>();
    // While rewards of a chest are held, the button closes their popup instead of the journal, so
    // that they are still shown.
    if (popup && popup->PopupTypeSet == PopupType::ClaimReward) return popup->ClosePopupClicked();
    // Comes before Close, since OnClosing kills the claim routine. No popup, because the player is
    // leaving.
    if (claiming) FinishClaimsNow(true);
    Close(false, false);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Home);
    CheckSpecialOffer();
}

void UiCanvas_MissionJournal::CheckSpecialOffer() {
    UserDataValues& values = Data().userData;
    const int completed = Data().GetCompletedMissionsCount();
    // Added in 64 bits, so that a large interval can't overflow. Last shown at 12 with an interval
    // of 5, the offer is due from 17 completed missions on.
    const int64_t due =
        int64_t{values.GetInt(IntValueKey::OfferShowedLastTimeMissionsDoneCount)} + Configs().OfferShowMissionInterval;
    if (completed != Configs().OfferFirstTimeShownAfterMission && completed < due) return;
    // Noted before it is known whether the bundle can be sold, so the interval starts anew even if
    // nothing is shown.
    values.SetInt(IntValueKey::OfferShowedLastTimeMissionsDoneCount, completed);
    constexpr FlagValueKey bundle = FlagValueKey::Offer_RizoZazBundle_Bought;
    const int offer = Configs().GetSpecialOfferIndex(bundle);
    if (Configs().GetSpecialOfferAvailability(bundle) == IAPAvailability::Available && !values.GetFlag(bundle) &&
        Till::Sells(Configs().shop.SpecialOffers[offer]))
        Panels().ShowGuiPanelAsync(PanelId::UICanvas_SpecialOffer,
                                   UICanvas_SpecialOffer::GetArgs(offer, true, PanelId::UiCanvas_MissionJournal));
}

// ---------------------------------------------------------------------------------------------------- claims

Routine UiCanvas_MissionJournal::JournalClaimRoutine() {
    claiming = true;
    co_await Seconds(ClaimDelay);
    // The number of turns is fixed at the start, so a claim that fails can't keep the loop running
    // for ever.
    for (int left = completedCount - claimedCount; left > 0; left--) {
        while (IsRewardShown()) co_await NextFrame();
        // Starts folding the old cell before ClaimNext moves claimedCount on. The length is kept,
        // as the wait for it comes later.
        const float folding = PlayCellAnimation(claimedCount, JournalCellAnimation::DeactivateCell);
        AudioSystem::Play(SoundEffectId::MissionUnlock);
        if (ClaimNext()) {
            SetCellState(CurrentCell(), CurrentState(), true);
            // SetCellState has just made the glow fully visible; here it begins transparent.
            if (Cell* reached = CurrentCell()) reached->SelectedGlow->color.a = 0;
        }
        // Folding and unfolding run side by side, so the longer one is waited for. By now
        // focusIndex is the newly reached mission, set by SetCellState above.
        co_await Seconds(std::max(folding, PlayCellAnimation(focusIndex, JournalCellAnimation::ActivateCell)));

        const Cell* reached = CellOf(claimedCount);
        // Null when the last mission has been claimed or the reached one belongs to no whole
        // chapter. Then there is no reward to show.
        if (reached && reached->rewardType != GlobalType::None && !reached->skipReward) {
            ClipPlayer* player = reached->RewardAnimation.Get();
            const bool moves = player && player->Play();
            co_await Seconds(moves ? player->Length() : PlainRewardDelay);
            ShowReachedReward();
        }
        // The first three claims leave the list still. Opened with 10 claimed, it starts to follow
        // at 14, as 14 - 10 is more than 3.
        if (claimedCount - claimedAtOpen > ClaimsWithoutScrolling) ScrollTo(focusIndex);
    }
    claiming = false;
}

// False when there was nothing to claim.
bool UiCanvas_MissionJournal::ClaimNext() {
    // Claims the mission at claimedCount, draws it as claimed and reads the new count back from
    // the data. The caller must still draw the cell reached next. claimPending stays set until
    // ShowReachedReward has dealt with the reward.
    if (!Data().TryClaimMission(claimedCount, true)) return false;
    claimPending = true;
    SetCellState(CellOf(claimedCount), JournalCellState::Claimed);
    claimedCount = std::min(Data().GetClaimedMissionsCount(), missionCount);
    return true;
}

void UiCanvas_MissionJournal::FinishClaimsNow(bool skipPopup) {
    // The routine has to stop first, or both would claim and move the focus.
    claimRoutine.Kill();
    claiming = false;
    // Remembered because SetCellState below changes focusIndex, and the cell that was unfolded
    // still has to fold.
    const int unfolded = focusIndex;
    for (int left = completedCount - claimedCount; left > 0 && ClaimNext(); left--) {
    }
    Cell* current = CurrentCell();
    if (!current) return;
    SetCellState(current, CurrentState());
    if (unfolded != focusIndex) {
        PlayCellAnimation(unfolded, JournalCellAnimation::DeactivateCell);
        PlayCellAnimation(focusIndex, JournalCellAnimation::ActivateCell);
        ScrollTo(focusIndex);
    }
    // However many were claimed in one go, just the mission reached last gets a popup.
    // claimPending also covers a claim the routine had made but not yet shown.
    if (claimPending && claimedCount < missionCount && !skipPopup) ShowReachedReward();
}

void UiCanvas_MissionJournal::ShowReachedReward() {
    const Cell* cell = CellOf(claimedCount);
    claimPending = false;
    if (!cell || cell->skipReward) return;
    if (!cell->largeElement) Show(cell->Reward, false);
    const Value reward = cell->GetReward();
    GUIPanels& panels = Panels();
    int popup = 0;
    if (reward.Type == GlobalType::Reward_UnlockCharacter) {
        const auto newFriend = static_cast<CharacterType>(reward.Amount);
        popup = panels.ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_character_unlocked),
                                         ResLoad::instance->characterInfoAsset->GetCharacterName(newFriend), "",
                                         {RewardPicture::Load(reward)}, true);
        // The friend is chosen and put on stage only if the data has him unlocked; the popup alone
        // doesn't do it.
        if (Data().IsCharacterUnlocked(newFriend)) {
            Data().SelectCharacter(newFriend);
            LevelController::InstantiatePlayer(newFriend, AccessoryType::None, true);
            ShowFriend(*cell);
        }
    } else if (reward.Type == GlobalType::Reward_UnlockSite) {
        popup = panels.ShowGUIPopupAsync(PopupType::ClaimRewardLocation, LocalizationTexts::GetText(TextId::txt_site_unlocked),
                                         SiteName(reward.Amount), SiteName(reward.Amount), SitePictures(reward), false);
        // The popup of a place goes away by itself after three seconds.
        ownRoutines.Start(ClosePlacePopup(popup));
    } else if (reward.Type != GlobalType::None) {
        panels.RewardType = "Missiondouble";
        const std::string name = RewardName(reward), amount = RewardPicture::AmountText(reward);
        popup = panels.ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), name,
                                         amount, {RewardPicture::Load(reward)}, !name.empty() || amount.empty());
    }
    // Without a popup nothing has to be waited for, and the claims go on at once.
    rewardFlowOpen = popup != 0;
}

Routine UiCanvas_MissionJournal::ClosePlacePopup(int popup) {
    co_await Seconds(PlacePopupTime);
    // The player may have closed it in the meantime, so it is closed only if it is still there.
    if (Panels().isPanelActive(popup)) Panels().CloseGUIPanel(popup, false, false);
}

// However it was closed, the next claim goes on.
bool UiCanvas_MissionJournal::IsRewardShown() {
    // Once this has turned false it stays so until the next ShowReachedReward. Asking for the
    // panels themselves means the claims don't hang on ClaimRewardPopupClosed being called.
    rewardFlowOpen = rewardFlowOpen && (Panels().isPanelActiveOrLoading(PanelId::UiCanvas_Popup) ||
                                        Panels().isPanelActiveOrLoading(PanelId::UiCanvas_MissionRewards));
    return rewardFlowOpen;
}

void UiCanvas_MissionJournal::ClaimRewardPopupClosed() {
    // Taken and emptied at once, so the same chest isn't shown twice and the close button works on
    // the journal again.
    const std::vector<Value> fromChest = std::exchange(previousClaimRewards, {});
    const Cell* cell = CellOf(claimedCount);
    if (!cell || !IsChest(cell->rewardType) || fromChest.empty()) {
        rewardFlowOpen = false;
        return;
    }
    // For a chest the flow stays open: IsRewardShown now waits for this second panel before the
    // next claim.
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_MissionRewards,
                               UiCanvas_MissionRewards::GetArgs(MissionRewardsSource::ExtraChest, cell->rewardType, fromChest));
}

}  // namespace game
