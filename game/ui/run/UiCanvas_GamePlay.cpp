/*
 * Drives the screen shown during a run: the display of its target, the checkpoints of a free run,
 * the queue of announcements and the power-up indicators. show sets up either a mission or a free
 * run, and later calls bring in progress, stunts and checkpoints. The totals live in RunSession
 * and in the player's data; several methods here add to them as well as show them, so leaving out
 * such a call loses score or energy and not just a text. For a checkpoint,
 * FreeRunCheckpointSpawned has to come before FreeRunCheckpointReached.
 */
#include "game/ui/run/UiCanvas_GamePlay.h"

#include "engine/platform/Application.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/Mission.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/render/EffectPlayer.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/UIController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/run/PowerUpIndicator.h"
#include "game/ui/run/UiCanvas_MissionTargetReched.h"

namespace game {

namespace {

// Stands for no checkpoint at all while the energy is full: a distance too long to be run.
constexpr int64_t NoCheckpoint = std::numeric_limits<int32_t>::max();
constexpr int LongSpan = 10000;  // beyond the table
// The distance is shown in tens: 347 is written as 340.
constexpr int DistanceStep = 10;

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

// It ends with the stunt.
Routine FollowStunt(Ref<EffectPlayer> trail) {
    // Held as a Ref, so that the wait below also ends when the runner goes away in the middle of a
    // stunt.
    const Ref<MainCharacterController> runner = LevelController::instance->MainCharacterController;
    co_await Until([&] { return !runner || !runner->BasicRunner->StuntInProgress(); });
    // By now the trail may be gone or have ended by itself, as it is started with a longest time
    // of its own.
    if (trail && trail->node->IsActive()) trail->Stop();
}

// The card with the target of the run.
Routine ShowTarget() {
    while (PanelService::Get().IsRunPaused()) co_await NextFrame();
    // Asked only after the wait, since he may have left for the menu from the pause.
    if (!Main::instance->menuIsLoading) ScreenTools::Panels().ShowGuiPanelAsync(PanelId::UiCanvas_MissionTargetInfo);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- opening

void UiCanvas_GamePlay::init(const PanelArgs&, const PanelLoads&) {
    // OnClosing takes this back with Use(nullptr).
    Use(this);
}

void UiCanvas_GamePlay::show() {
    // For Power both numbers are ignored and the meter is read, so this just writes the present
    // count.
    UpdateBarFill(EnergyType::Power, 0, 0);
    if (Run().PlayMode == RunKind::mission) SetupMissionBar();
    if (Run().PlayMode == RunKind::free_run) SetupFreeRun();
    Routines().Start(ShowTarget(), {.owner = this});
    if (!Application::HasFocus()) RunHandlers::ShowPauseMenu();  // he has gone to another window meanwhile
    SdkService& sdk = SdkService::Get();
    sdk.ShowBanner(BannerType::Bottom);
    if (sdk.GetChannelName() == ChannelName::Oppo) sdk.ShowFloatIconAd(0.75f, 0.5f);
}

void UiCanvas_GamePlay::OnClosing() {
    Use(nullptr);
    SdkService& sdk = SdkService::Get();
    // The same condition as in show, so the icon is hidden only where it was asked for.
    if (sdk.GetChannelName() == ChannelName::Oppo) sdk.HideFloatIcon();
    sdk.HideBanner();
}

// Coins come too fast to tell of each.
void UiCanvas_GamePlay::OnUpdate() {
    if (UIController::instance) UIController::instance->UpdateCoinsText(false);
}

// ---------------------------------------------------------------------------------------------------- missions

void UiCanvas_GamePlay::SetupMissionBar() {
    const int target = Run().GetMissionTarget(-1, false), done = Run().GetMissionProgress(-1);
    Show(Stars, true);
    // The row starts empty; InitStar lands the stars that the mission already has.
    Stars->Show(0);
    // Three types have a display of their own and return from here. The others go on to the
    // collect bar, which needs an icon and a count.
    switch (Run().MissionType) {
        case MissionType::Run:
            Show(MissionRunBar, true);
            return UpdateBarFill(EnergyType::Mission_Run, 0, 0);
        case MissionType::Refill_Timed:
            Show(MissionRadialFillHolder, true);
            UpdateRefillTimeLeftText(target - done);
            return UpdateBarFill(EnergyType::Mission_Refill_Timed, 0, 0);
        case MissionType::Collect_Letters:
            return SetupLetters();
        default:
            break;
    }
    const MissionGoal goal = GameplayHelpers::GetCurrentMissionGoal();
    // Without the asset or the picture the icon stays as it is, and the bar is shown all the same.
    if (const auto& infos = ResLoad::instance->missionsInfoAsset)
        if (auto icon = ResLoad::instance->GetImage(infos->GetMissionIcon(goal))) MissionCollectTargetIcon->sprite = icon;
    Show(MissionCollectBarHolder, true);
    // The filling image is for a grind only; the other types on this bar have just the count.
    Show(MissionCollectBarImage, Run().MissionType == MissionType::Grind);
    UpdateTargetText(done, target);
}

void UiCanvas_GamePlay::InitStar() {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!mission) return;
    Stars->Land(mission->completion);
    // Nothing is reported while the mission has no star yet.
    if (mission->completion > 0) {
        JsonMap report;
        report["level_num"] = Data().GetSelectedMissionIndex();
        report["completeprogress"] = mission->completion;
        SdkService::Get().DoEventMultiple("MissionProgress", report);
    }
    // Read anew, so that the count or the time does not keep the numbers written when the bar was
    // set up.
    const int target = Run().GetMissionTarget(-1, false), done = Run().GetMissionProgress(-1);
    if (MissionCollectBarHolder->IsActive()) UpdateTargetText(done, target);
    if (Run().MissionType == MissionType::Refill_Timed) UpdateRefillTimeLeftText(target - done);
}

void UiCanvas_GamePlay::MissionComplete() {
    // Lands the full row without looking at the mission's completion.
    Stars->Land(Mission::Stars);
}

// A 0 means that the number is not given: value then comes from the running meter and max from the
// bar's own limit. A caller can therefore not force an empty bar by passing 0; it gets what the
// meter holds. Does nothing while there is no level or no meters.
void UiCanvas_GamePlay::UpdateBarFill(EnergyType type, float value, float max) {
    if (!LevelController::instance || !LevelController::instance->energyController) return;
    const EnergyController& meters = *LevelController::instance->energyController;
    if (type == EnergyType::Power) {
        if (UIController::instance) UIController::instance->UpdatePowerCountText(meters.GetPower());
        return;
    }
    const Energy& bar = meters.GetEnergy(type);
    if (value == 0) value = meters.GetRuntimeEnergy(type).curValueFloat;
    if (max == 0) max = bar.energyFillAmountMax;
    // The share is kept between 0 and 1 before the bar turns it into its fill: 30 of 120 goes in
    // as 0.25, 150 of 120 as 1. A max that is still 0 gives 0 instead of a division.
    const float fill = bar.GetFillAmount(max > 0 ? std::clamp(value / max, 0.0f, 1.0f) : 0);
    if (type == EnergyType::Mission_Run)
        MissionRunBar->SetShare(fill);
    else if (type == EnergyType::Mission_Refill_Timed)
        MissionRefillTimedBar->fillAmount = fill;
    else if (type == EnergyType::Mission_Collect)
        UpdateTargetText(static_cast<int>(value), static_cast<int>(max));
    else if (type == EnergyType::Mission_Get_StuntPoints)
        UpdateStuntPointsText(static_cast<int>(value), static_cast<int>(max));
}

void UiCanvas_GamePlay::UpdateTargetText(int value, int max) {
    Write(MissionCollectTargetText, fmt::format("{}/{}", value, max));
    // The casts keep the fraction, which whole numbers would lose: 5 of 20 is 0.25, not 0.
    MissionCollectBarImage->fillAmount =
        max > 0 ? std::clamp(static_cast<float>(value) / static_cast<float>(max), 0.0f, 1.0f) : 0;
}

void UiCanvas_GamePlay::UpdateRefillTimeLeftText(int seconds) {
    // Time run over the target shows as 0: a target of 30 with 32 done would else read -2.
    Write(MissionRefillTimeLeftText, std::to_string(std::max(seconds, 0)) + LocalizationTexts::GetText(TextId::txt_seconds));
}

void UiCanvas_GamePlay::UpdateStuntPointsValueAndUi(bool updateUi) {
    const int done = Run().GetStat(StatValueKey::StuntsPerformed), target = Data().GetMissionTargetValue(Run().MissionIndex);
    // The meter gets a share, not a count: 3 stunts of 12 make 0.25. Without a target there is
    // nothing to divide by and the meter is left alone, though the text can still be written.
    if (target > 0)
        LevelController::instance->energyController->AdjustEnergy(EnergyType::Mission_Get_StuntPoints,
                                                                  static_cast<float>(done) / static_cast<float>(target));
    if (updateUi) UpdateStuntPointsText(done, target);
}

void UiCanvas_GamePlay::SetupLetters() {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    // Without a mission there is no word to spell, and the holder is not shown.
    if (!mission) return;
    Show(MissionLettersHolder, true);
    MissionLettersHolder->SetWord(mission->GetCurrentTargetString());
}

void UiCanvas_GamePlay::UpdateCollectedLetters(const std::string& collected) {
    MissionLettersHolder->ShowCollected(collected);
}

// ---------------------------------------------------------------------------------------------------- free runs

void UiCanvas_GamePlay::SetupFreeRun() {
    // With this flag the run is for distance alone: one growing number, with no checkpoints and no
    // energy.
    if (Configs().HasFlag(GeneralFlag::MissionEnergyDisabled)) {
        Write(FreeRunTargetText, "0");
        return Show(FreeRunTargetHolder, true);
    }
    // An empty table means no checkpoints, so their bar is not brought up.
    if (Configs().FreeRunDistanceTargets.empty()) return;
    // Counts for this run only. The number that picks the next span is kept in the player's data
    // and goes on from run to run.
    Run().FreeRunDistanceTargetsCompleted = 0;
    Show(FreeRunTargetHolder_Energy, true);
    Write(FreeRunTargetsReachedText, "x0");
    AdvanceFreeRunCheckpoint();
}

void UiCanvas_GamePlay::AdvanceFreeRunCheckpoint() {
    // Asked at each checkpoint, as the energy given there may have filled the store. From then on
    // the bar stands full and start and span are no longer moved.
    energyMaxed = Data().GetEnergyAmount() >= Data().MaxEnergy();
    Show(EnergyMaxedText, energyMaxed);
    Show(FreeRunTargetsReachedText, !energyMaxed);
    FreeRunTargetHolder_Energy->SetShare(energyMaxed ? 1 : 0);
    if (energyMaxed) return;
    // Must come before the new span is read, because it adds the old one: from a start of 0 with a
    // span of 300, and 500 next, the start moves to 300 and the next checkpoint lies at 800.
    checkpointStart += checkpointSpan;
    const std::vector<int>& spans = Configs().FreeRunDistanceTargets;
    // Adding nothing brings the number of an older save within its limits.
    const auto next = static_cast<size_t>(std::max(Data().userData.AddInt(IntValueKey::CurrentFreeRunCheckpointsReached, 0), 0));
    // Past the end of the table, or at an entry that is not above 0, the long span is taken, which
    // also keeps the division in UpdateFreeRunTarget away from 0.
    checkpointSpan = next < spans.size() && spans[next] > 0 ? spans[next] : LongSpan;
}

int64_t UiCanvas_GamePlay::FreeRunCheckpointDistance() const {
    // What is left to run: a start of 300, a span of 500 and a last distance of 450 leave 350. It
    // can fall a little below 0 when the last step went past the end.
    return energyMaxed ? NoCheckpoint : checkpointSpan + checkpointStart - lastFreeRunDistance;
}

void UiCanvas_GamePlay::UpdateFreeRunTarget(int64_t distance) {
    if (Configs().HasFlag(GeneralFlag::MissionEnergyDisabled)) {
        // Whole-number division drops the last digit, so the text is written once in ten steps and
        // not at every call.
        const int64_t shown = distance / DistanceStep * DistanceStep;
        // The shown number only grows; a smaller distance is passed over.
        if (shown <= lastShownDistance) return;
        lastShownDistance = shown;
        return Write(FreeRunTargetText, std::to_string(shown));
    }
    // It waits at its end until he has the energy that lies there.
    if (energyMaxed || lastFreeRunDistance - checkpointStart >= checkpointSpan) return;
    // The check above looks at the distance before this one, so the step that crosses the end is
    // still taken and fills the bar. From a start of 300 with a span of 500, a distance of 450
    // gives 150 / 500 = 0.3.
    lastFreeRunDistance = distance;
    FreeRunTargetHolder_Energy->SetShare(static_cast<float>(distance - checkpointStart) / static_cast<float>(checkpointSpan));
}

void UiCanvas_GamePlay::FreeRunCheckpointSpawned() {
    // Both counts move when the checkpoint appears, not when he gets there.
    // FreeRunCheckpointReached relies on it: it writes the first, and the second picks the span
    // that follows.
    Run().FreeRunDistanceTargetsCompleted++;
    Data().userData.AddInt(IntValueKey::CurrentFreeRunCheckpointsReached, 1);
}

void UiCanvas_GamePlay::FreeRunCheckpointReached() {
    const CurrentRunBonus& bonus = Run().CurrentRunBonus;
    // A checkpoint is worth 1 energy unless the run has an energy bonus, whose value then replaces
    // the 1 and is not added to it.
    const int amount = bonus.RunBounusType == RunBonusType::EnergyGain ? static_cast<int>(bonus.RunBonusValue) : 1;
    const int before = Data().GetEnergyAmount();
    // Only what really went in counts as collected: 3 given with room for 1 adds 1. The end screen
    // shows and doubles that number.
    Data().EnergyGiven(amount, EnergyRestoreReason::freerun_checkpoint, true);
    Run().AddStat(StatValueKey::CountEnergyCollected, Data().GetEnergyAmount() - before);  // there may be room for less
    Write(FreeRunTargetsReachedText, fmt::format("x{}", Run().FreeRunDistanceTargetsCompleted));
    // Comes after the energy is given, since it has to see whether the store is now full.
    AdvanceFreeRunCheckpoint();
}

// ---------------------------------------------------------------------------------------------------- announcements

std::vector<float> UiCanvas_GamePlay::GetStuntThresholds() const {
    std::vector<float> values;
    for (const StuntThreshold& part : Stunts->stuntThresholds) values.push_back(part.value);
    return values;
}

void UiCanvas_GamePlay::StuntStarted(float timing, StuntType stunt) {
    constexpr float LongestFlight = 10;  // seconds

    // The meter stops for a failed stunt too, so this stands before any return.
    Stunts->Stop(timing);
    const StuntThreshold& band = Stunts->BandOf(timing);
    // A timing from 0 to 1 counts, both ends included. Failure is looked at before the kind of
    // stunt, so it is announced even when that is None.
    if (timing < 0 || timing > 1) return ShowStuntFailed(band);
    if (stunt == StuntType::None) return;
    // Without a runner, or with a band that has no trail, only the trail is left out; the score
    // below still counts.
    Node* runner = GameConstants::PlayerTransform.Get();
    if (runner && band.trailEffectType != EffectId::None)
        Routines().Start(FollowStunt(
            LevelController::instance->PlayEffect(band.trailEffectType, runner->Position(), runner, nullptr, LongestFlight)));

    const int score = Stunts->GetStuntScore(timing, stunt);
    // Added here and not by the queue, so the score is in the run's total even if the item is
    // never shown. The end screen reads the same stat.
    Run().AddStat(StatValueKey::StuntScoreGained, score);
    const TextId name = ResLoad::instance->characterInfoAsset->GetStunt(Data().GetSelectedCharacter(), stunt).StuntName;
    // maxScore is what the same stunt gives at a timing of 1, so the item can set the score
    // against it.
    Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::StuntPoints,
                                  .name = LocalizationTexts::GetText(name),
                                  .color = band.textColor,
                                  .score = score,
                                  .maxScore = Stunts->GetStuntScore(1, stunt),
                                  .effect = band.performedEffectType});
}

void UiCanvas_GamePlay::ShowStuntFailed(const StuntThreshold& band) {
    // Two flags: this one drops the announcement altogether, the next one only its words, leaving
    // the colour of the band.
    if (!Configs().HasFlag(GeneralFlag::ShowStuntFailScore)) return;
    const bool hasText = Configs().HasFlag(GeneralFlag::ShowStuntFailText);
    Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::StuntFailed,
                                  .name = hasText ? LocalizationTexts::GetText(band.textId) : "",
                                  .color = band.textColor});
}

void UiCanvas_GamePlay::ShowNearMissScore(int points) {
    // The points count whether or not the words are hidden by the flag.
    Run().AddStat(StatValueKey::StuntScoreGained, points);
    const bool hasText = !Configs().HasFlag(GeneralFlag::HideNearMissText);
    Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::NearMissPoints,
                                  .name = hasText ? LocalizationTexts::GetText(TextId::txt_near_miss) : "",
                                  .score = points});
}

void UiCanvas_GamePlay::ShowDailyMissionCompleted(int dailyMission) {
    const DailyMission& mission = ResLoad::instance->GetDailyMissions().Missions.at(dailyMission);
    // The target stands on both sides, as the mission is done: a target of 5 reads 5/5. Its
    // rewards are queued after it.
    Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::OldRewardQueueItem,
                                  .image = ResLoad::instance->GetImage(mission.Icon),
                                  .text = fmt::format("{0}/{0}", mission.Target),
                                  .showOkMark = true,
                                  .showGlow = true});
    ShowDailyMissionRewards(dailyMission);
}

void UiCanvas_GamePlay::ShowDailyMissionRewards(int dailyMission) {
    // Each value of each reward becomes an item of its own. This only announces them; nothing is
    // given here.
    for (const MissionReward& reward : ResLoad::instance->GetDailyMissions().Missions.at(dailyMission).MissionRewards)
        for (const TargetReward& each : reward.TargetRewards) ShowReward({each.RewardType, each.RewardValue});
}

void UiCanvas_GamePlay::ShowReward(const Value& reward) {
    Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::OldRewardQueueItem,
                                  .image = ResLoad::instance->GetImageWithGlobalType(reward.Type),
                                  .text = fmt::format("+{}", reward.Amount),
                                  .showGlow = true});
}

// ---------------------------------------------------------------------------------------------------- what flies, what runs out

Node* UiCanvas_GamePlay::FlyTargetOf(LaneObjectType type) const {
    // Null while there is no bar to fly to, so the caller has to check.
    const UICanvas* bar = UIController::instance ? UIController::instance->UIResourceCanvas.Get() : nullptr;
    if (!bar) return nullptr;
    // Everything but the power icon flies to the place of the mission item.
    const bool isPower = type == LaneObjectType::Collectable_PowerIcon;
    return (isPower ? bar->FlyTarget_Power : bar->FlyTarget_MissionItem)->node;
}

void UiCanvas_GamePlay::FlyObjectToPosition(Node* object, Node* target, const Flight& flight) {
    Flights->Start(object, target, flight);
}

Node* UiCanvas_GamePlay::AddPowerUpIndicator(SpriteId icon) {
    // One indicator for each icon: taking the same power-up again replaces the old indicator
    // instead of adding a second.
    for (Node* shown : PowerUpIndicatorsHolder->Children()) {
        auto* indicator = shown->Get<PowerUpIndicator>();
        if (indicator && indicator->iconValue == icon) Destroy(shown);
    }
    Node* added =
        Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/Menu/Templates/PowerUpIndicator", TemplateEnding, 0),
                    PowerUpIndicatorsHolder.Get());
    // The caller may get null here and can hand it on to SetPowerUpLeft, which passes over it.
    if (!added) return nullptr;
    // The newest stands first.
    added->SetIndex(0);
    if (auto* indicator = added->Get<PowerUpIndicator>()) indicator->SetupIndicator(icon);
    return added;
}

void UiCanvas_GamePlay::SetPowerUpLeft(Node* indicator, float share) {
    if (auto* shown = indicator ? indicator->Get<PowerUpIndicator>() : nullptr) shown->SetLeft(share);
}

// ---------------------------------------------------------------------------------------------------- the picture

void UiCanvas_GamePlay::SetFlashColor(const Color& color) {
    // A colour without alpha turns the image off, so an unseen flash is not left enabled over the
    // whole run.
    FlashImage->SetEnabled(color.a > 0);
    FlashImage->color = color;
}

void UiCanvas_GamePlay::ShowStar(bool isLast, const PanelLoads& loads) {
    auto* shown = Panels().GetInstance<UiCanvas_MissionTargetReched>();
    // If the card is already up when the last star comes, it is told directly. Stars still waiting
    // in the queue are dropped first, or they would be announced after the mission is complete.
    if (isLast && shown) {
        Rewards->ForgetWaitingStars();
        return shown->MissionCompleted();
    }
    // Only the last star carries arguments for the card; the earlier ones go into the queue with
    // empty ones.
    const PanelArgs args = isLast ? UiCanvas_MissionTargetReched::GetArgs(true, true) : PanelArgs();
    Rewards->ShowRewardQueueItem({.itemType = RewardQueueItemType::Stars, .args = args, .linkedLoads = loads});
    if (isLast) return;  // the run is over, and the stars tell it themselves
    // Queued after the star, so its rewards are announced behind it.
    for (const Value& reward : Run().MissionRewards) ShowReward(reward);
}

}  // namespace game
