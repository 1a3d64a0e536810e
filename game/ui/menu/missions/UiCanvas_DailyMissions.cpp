/*
 * Shows one row for each daily mission slot and lifts a chest by a step for each mission that is
 * done. RefreshDailyMissions throws the rows away and makes them anew from the mission asset and
 * the player's data, claims once all are done, then sets the chest button and the clocks. Between
 * such rebuilds OnUpdate looks about once a second whether a waiting slot has got its mission: if
 * so it rebuilds, otherwise it renews just the button and the times. A row's active WaitingImage
 * doubles as the mark that its slot waits.
 */
#include "game/ui/menu/missions/UiCanvas_DailyMissions.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/SwitchButton.h"

namespace game {

namespace {

constexpr int Day = 86400;            // seconds
constexpr float RefreshInterval = 1;  // seconds
constexpr float LiftPerTask = 24;

const DailyMissionsAsset& Daily() {
    return ResourceService::Get().GetDailyMissions();
}

int CountSlots() {
    return static_cast<int>(Daily().CurrentDailyMissions.size());
}

// It was skipped, and the next one isn't there yet.
bool IsWaiting(int slot) {
    // The order matters: for a completed slot the first test fails and RefreshDailyMission isn't
    // called at all.
    return !ScreenTools::Data().IsCurrentDailyMissionCompleted(slot) && !Daily().RefreshDailyMission(slot);
}

}  // namespace

void UiCanvas_DailyMissions::init(const PanelArgs&, const PanelLoads&) {
    // Taken before the first refresh moves the chest. Each later lift starts from this place, so
    // repeated refreshes don't add up.
    if (ChallengesChestImage) chestPlace = ChallengesChestImage->Get<Rectangle>()->AnchoredPosition();
    RefreshDailyMissions();
}

void UiCanvas_DailyMissions::updateUI(UiUpdateKind) {
    RefreshDailyMissions();
}

void UiCanvas_DailyMissions::SkipDailyMission(int slot) {
    Data().SkipDailyMission(slot);
    RefreshDailyMissions();
}

void UiCanvas_DailyMissions::RefreshDailyMissions() {
    for (const Ref<game::DailyMissionTemplate>& row : rows)
        if (row) DestroyNow(row->node);
    // The old nodes are gone by now, so their references go too. Slot and index in rows stay the
    // same number because the loop below adds one row per slot, in order.
    rows.clear();
    int completed = 0;
    for (int slot = 0; slot < CountSlots(); slot++) {
        Node* made = Instantiate(DailyMissionTemplate->node, DailyMissionsLayout->node);
        rows.push_back(made->Get<game::DailyMissionTemplate>());
        ShowMission(*rows.back(), slot);
        made->SetActive(true);
        if (Data().IsCurrentDailyMissionCompleted(slot)) completed++;
    }
    for (size_t i = 0; i < Balloons.size(); i++) Show(Balloons[i], static_cast<int>(i) < completed);
    // Set from the ground up each time: with two missions done the chest stands 2 * 24 = 48 above
    // chestPlace.
    if (ChallengesChestImage)
        ChallengesChestImage->Get<Rectangle>()->SetAnchoredPosition(chestPlace +
                                                                    Vector2(0, LiftPerTask * static_cast<float>(completed)));
    const bool isAllDone = completed == CountSlots();
    Show(ChallengesDoneMarkImage, isAllDone);
    // Runs on every rebuild while all are done, not just on the first. It comes before
    // ShowWayToChests, which reads the claimed count and the chest slot as the claim leaves them.
    if (isAllDone) Data().TryClaimDailyMissions();
    ShowWayToChests();
    ShowTimes();
}

// It stays open for the day once all tasks are done. Until then a chest from the day before may wait.
void UiCanvas_DailyMissions::ShowWayToChests() {
    const bool isOpen = Data().GetInt(IntValueKey::DailyMissionsClaimed) != 0 || Data().GetSlotChestType(0) != GlobalType::None;
    SwitchButton(OpenChestsPanelInputListener, isOpen, isOpen ? BlueButton : GrayButton);
}

void UiCanvas_DailyMissions::ShowMission(game::DailyMissionTemplate& row, int slot) {
    const bool isWaiting = IsWaiting(slot);  // else a new one may have come just now
    const Ref<Node> arrows[] = {row.EasyIndicatorArrow, row.MediumIndicatorArrow, row.HardIndicatorArrow};
    // There are arrows for three slots. A row for a fourth would simply show none.
    if (slot < static_cast<int>(std::size(arrows))) Show(arrows[slot], true);
    const bool isDone = Data().IsCurrentDailyMissionCompleted(slot);
    Show(row.MissionDoneImage, isDone);
    Show(row.CancelMissionImage, !isDone && !isWaiting);
    Show(row.WaitingImage, isWaiting);
    row.CancelMissionImage->arg1 = std::to_string(slot);

    const int progress = Data().GetCurrentDailyMissionProgress(slot), target = Data().GetCurrentDailyMissionTarget(slot);
    row.MissionIcon->sprite =
        ResLoad::instance->GetImage(isWaiting ? SpriteId::Icon_QuestionMarks_Yellow : Daily().GetDailyMissionIcon(slot));
    Write(row.MissionDescriptionText,
          isWaiting ? LocalizationTexts::GetText(TextId::txt_new_challenge_in) : Daily().GetDailyMissionDescription(slot));
    Write(row.MissionProgressText, fmt::format("{}/{}", progress, target));
    const bool hasProgress = !isWaiting && target > 0;
    // Without a target there is nothing to divide by, so the bar is empty. Otherwise 3 of 4 fills
    // it to 0.75.
    row.MissionProgressFillImage->fillAmount = hasProgress ? static_cast<float>(progress) / static_cast<float>(target) : 0;
}

void UiCanvas_DailyMissions::ShowTimes() {
    // What is left of the day: 3600 seconds after the last full day this is -3600 + 86400 = 82800,
    // or 23 hours.
    const int left = TimeTools::getSecondsSinceEpochFromOnlyFullDays() - TimeTools::getSecondsSinceEpochNow() + Day;
    Write(NewChallengesText, LocalizationTexts::GetText(TextId::txt_new_challenges_in) + "\n" +
                                 TimeTools::returnTimeInHoursMinutesSecondsFormat(left));
    // In a waiting row the time until its next mission takes the place of the progress text that
    // ShowMission wrote, so this has to run after it.
    for (int slot = 0; slot < static_cast<int>(rows.size()); slot++)
        if (rows[slot] && rows[slot]->WaitingImage->IsActive())
            Write(rows[slot]->MissionProgressText,
                  TimeTools::returnTimeInHoursMinutesSecondsFormat(std::max(Daily().GetSkipCooldownSecondsLeft(slot), 0)));
}

void UiCanvas_DailyMissions::OnUpdate() {
    // Unscaled time, so the clocks go on when the game's own time is slowed or stopped.
    refreshCountdown -= Time::UnscaledDelta();
    if (refreshCountdown > 0) return;
    refreshCountdown = RefreshInterval;
    // One slot that no longer waits is enough to rebuild all rows. The loop must end there, as its
    // rows are destroyed; the rebuild also does the two calls below.
    for (int slot = 0; slot < static_cast<int>(rows.size()); slot++)
        if (rows[slot] && rows[slot]->WaitingImage->IsActive() && !IsWaiting(slot)) return RefreshDailyMissions();
    ShowWayToChests();
    ShowTimes();
}

}  // namespace game
