/*
 * Fills a wheel with the configured prizes, keeps its button in step with the turns left, and
 * plays a turn whose result is fixed beforehand. A click leads to StartSpin directly, or through a
 * video and VideoSpinGranted. StartSpin asks the data for the field, remembers its prize and
 * starts SpinWheelRoutine, which only acts out the result and ends in ShowPrize. spinRoutine tells
 * the other methods whether the wheel turns: it blocks a second turn, switches the button off, and
 * lets closeButton_Clicked show a prize that wasn't waited for.
 */
#include "game/ui/menu/gifts/UiCanvas_WheelOfFortune.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Template.h"
#include "engine/ui/AspectFitter.h"
#include "game/app/AudioSystem.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/VideoReport.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr const char* Name = "WheelOfFortune";
constexpr double ReturnTime = 0.5;                                   // seconds back to where it begins
// StartTime and SettleTime are parts of SpinTime: 0.35 silent, 2.3 with sound and 0.35 silent
// again make 3.
constexpr double SpinTime = 3, StartTime = 0.35, SettleTime = 0.35;  // seconds

const WheelOfFortuneSettings& Wheel() {
    return Configs().WheelOfFortune;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- what it shows

void UiCanvas_WheelOfFortune::init(const PanelArgs&, const PanelLoads&) {
    const std::vector<WheelOfFortuneReward>& prizes = Wheel().rewards;
    const std::vector<Node*>& fields = WheelTextsHolder->Children();
    for (size_t i = 0; i < fields.size(); i++) {
        // Fields without a prize are switched off and left alone; each of the others needs a
        // WheelPrize.
        fields[i]->SetActive(i < prizes.size());
        if (i >= prizes.size()) continue;
        auto& field = *fields[i]->Get<WheelPrize>();
        field.Show(prizes[i]);
        field.Amount->color = i == 0 ? Color(1, 0, 0, 1) : Color(1, 0.58f, 0, 1);
    }
    CheckSpinAvailability();
}

void UiCanvas_WheelOfFortune::show() {
    Data().userData.AddInt(IntValueKey::Hint_WoF_Seen_Count, 1);
    SdkService& sdk = SdkService::Get();
    if (std::exchange(UIController::BtnClick_OpenPanel, false) && sdk.GetIntersFlag()) sdk.ShowInters(Name);
    if (sdk.GetBigNativeFlag()) sdk.ShowBigNative();
}

void UiCanvas_WheelOfFortune::OnUpdate() {
    refreshTimer += Time::Delta();
    if (refreshTimer >= 1) CheckSpinAvailability();
}

void UiCanvas_WheelOfFortune::CheckSpinAvailability() {
    refreshTimer = 0;
    const int waited = Data().CheckFreeSpinTimer(), spins = Data().GetWheelOfFortuneSpinsLeft();
    DebugLog::Log(Name, DebugLevel::DLevel2, "{}", spins < 1 ? "No spins left" : fmt::format("Spins left: {}", spins));
    // The countdown also shows while some turns are left, as long as there are fewer than the full
    // free amount.
    const bool waits = spins < Wheel().freeSpinsAmount, hasVideo = SdkService::Get().GetVideoFlag();
    // Never below 0, however long he has waited. With 240 minutes and 5000 seconds waited, 9400
    // are left, and the text gets 2 hours and 36 minutes.
    const int64_t left = std::max<int64_t>(int64_t{Wheel().freeSpinsDurationMinutes} * 60 - waited, 0);
    if (waits) Write(freeSpinTimerText, LocalizationTexts::GetText(TextId::txt_free_spins_in, left / 3600, left / 60 % 60));
    Show(freeSpinTimerTextBg, waits);
    // Exactly one of the three shows: turns left come first, then a video, then neither.
    Show(freeSpin, spins > 0);
    Show(adSpin, spins < 1 && hasVideo);
    Show(noSpin, spins < 1 && !hasVideo);
    // This also runs every second and on updates from outside, so the button has to stay off here
    // for as long as a turn lasts.
    spinButton->SetEnabled(!spinRoutine.IsRunning());
}

void UiCanvas_WheelOfFortune::ShowProbabilityPanel() {
    const std::vector<WheelOfFortuneReward>& prizes = Wheel().rewards;
    float sum = 0, best = 0;
    for (const WheelOfFortuneReward& prize : prizes) sum += prize.chanceWeight, best = std::max(best, prize.chanceWeight);
    Node* list = ProbabilityTemplate->node->Parent();
    // The template must be the last child of its list. Once copies stand behind it, it no longer
    // is, and opening the panel again adds no second set of rows.
    const bool isFirstLook = ProbabilityTemplate->node->Index() == list->ChildCount() - 1;
    // A sum of 0 would mean dividing by zero below, so the panel then opens without rows.
    if (sum > 0 && isFirstLook) {
        // Sorted as a copy, because the fields of the wheel are found by their position in the
        // configured list. Equal weights keep that order.
        std::vector<WheelOfFortuneReward> sorted = prizes;
        std::ranges::stable_sort(sorted, std::greater(), &WheelOfFortuneReward::chanceWeight);
        for (const WheelOfFortuneReward& prize : sorted) {
            auto& row = *Instantiate(ProbabilityTemplate->node, list)->Get<WheelPrize>();
            row.Show(prize);
            // Weights of 50, 30 and 20 give chances of 0.5, 0.3 and 0.2, each passed along with
            // the best one, 0.5.
            row.ShowChance(prize.chanceWeight / sum, best / sum);
            row.node->SetActive(true);
        }
    }
    Show(ProbabilityPanel, true);
}

void UiCanvas_WheelOfFortune::SetWheelSizeByAspectRatio() {
    constexpr float UsualShape = 0.563f;  // width / height

    auto* fitter = WheelTextsHolder->Get<AspectFitter>();
    if (!fitter || !ResizableContent) return;
    // A content of 1200 by 1920 is broad, since 1920 * 0.563 is about 1081: the height is filled
    // and the width follows. At 1080 by 2340 the limit is about 1317, so the width is filled and
    // the height follows.
    const bool isBroad = ResizableContent->Width() > ResizableContent->Height() * UsualShape;
    fitter->SetRule(isBroad ? AspectRule::WidthFollowsHeight : AspectRule::HeightFollowsWidth);
    const int filled = isBroad ? 1 : 0;  // the axis that decides
    auto& prizes = *WheelTextsHolder->Get<Rectangle>();
    Vector2 lower = prizes.OffsetMin(), upper = prizes.OffsetMax();
    // Without offsets the prizes reach right to their anchors on the axis that decides; the other
    // axis keeps its margins.
    lower[filled] = upper[filled] = 0;
    prizes.SetOffsets(lower, upper);

    // From now on they keep their share of the room.
    const Vector2 room = WheelTextsHolder->Parent()->Get<Rectangle>()->Extent();
    // Offsets become parts of the parent's size: 54 in a room 1080 wide moves the anchor by 0.05.
    // They are set to zero only afterwards, as they would otherwise count twice.
    prizes.SetAnchors(prizes.AnchorMin() + prizes.OffsetMin() / room, prizes.AnchorMax() + prizes.OffsetMax() / room);
    prizes.SetOffsets(Vector2(0), Vector2(0));
}

// ---------------------------------------------------------------------------------------------------- a turn

void UiCanvas_WheelOfFortune::SpinWheelButtonClicked() {
    if (spinRoutine.IsRunning() || isClosing()) return;
    if (Data().GetWheelOfFortuneSpinsLeft() > 0) return StartSpin();
    ReportVideo("Spin", "ClickBtn");
    if (!SdkService::Get().GetVideoFlag()) {
        // With no turn left the countdown text is kept up to date, so it can serve as the tip.
        if (UIController::instance) UIController::instance->ShowTip(freeSpinTimerText->text);
        return;
    }
    ReportVideo("Spin", "Play");
    // The answer may come after the panel has gone, so the callback holds a Ref that
    // VideoSpinGranted can test. A failed video only leaves a line in the log and adds no turns.
    SdkService::Get().ShowVideo(
        Name, [wheel = Ref(this)] { VideoSpinGranted(wheel); }, [] { engine::Log::Info("视频播放失败"); });
}

// The turns are his, also when he has left the wheel meanwhile.
void UiCanvas_WheelOfFortune::VideoSpinGranted(const Ref<UiCanvas_WheelOfFortune>& wheel) {
    ReportVideo("Spin", "Success");
    // Added before the wheel is looked at, so they count even if it is closing or gone. Only an
    // open wheel at rest starts turning by itself.
    Data().AddSpins(Wheel().extraSpinsFromAd, true);
    if (wheel && !wheel->isClosing() && !wheel->spinRoutine.IsRunning()) wheel->StartSpin();
}

void UiCanvas_WheelOfFortune::StartSpin() {
    const int field = Data().Spin();
    // A negative field means that there was no turn to take, and nothing changes.
    if (field < 0) return;
    // Kept before the routine starts, because closing the panel during the turn shows this prize
    // without the routine's help.
    prize = Wheel().rewards[field];
    spinRoutine = ownRoutines.Start(SpinWheelRoutine(field));
    // Comes after spinRoutine is set, so that the button goes off at once and the count shows the
    // turn as used.
    CheckSpinAvailability();
}

Routine UiCanvas_WheelOfFortune::SpinWheelRoutine(int field) {
    engine::Log::Info("SpinWheel started");
    // Field 2 of 8 stands at 90 degrees. The casts keep the division from dropping fractions.
    const float angle = 360 * static_cast<float>(field) / static_cast<float>(Wheel().rewards.size());

    auto lead = [this](int to) {
        wheelAnimator->SetInt("SpinID", to);
        wheelAnimator->SetTrigger("Play");
    };
    // After a prize on another field the wheel is led back first, and that takes half a second
    // more. After field 0 it already stands at its beginning and this is skipped.
    if (std::abs(wheelToSpin->LocalRotation().z) > 0.001f) {
        lead(-1);
        co_await Seconds(ReturnTime);
    }
    lead(field);
    co_await Seconds(StartTime);
    spinLoopSoundActive =
        AudioSystem::instance && AudioSystem::instance->CreateLoopingEffectSound(LoopingSound::Spin, 1, 1, false, 0);
    co_await Seconds(SpinTime - StartTime - SettleTime);
    StopSound();
    co_await Seconds(SettleTime);

    AudioSystem::Play(SoundEffectId::WheelGet);
    // Puts the wheel exactly on its field, wherever the animation left it. The next turn reads
    // this rotation to see whether it must go back first.
    wheelToSpin->SetLocalAngles({0, 0, angle});
    engine::Log::Info("SpinWheel ended");
    ShowPrize();
    // The routine is still running at this point, so its handle is emptied first; otherwise the
    // check below would leave the button off.
    spinRoutine = {};
    CheckSpinAvailability();
}

void UiCanvas_WheelOfFortune::ShowPrize() {
    Panels().RewardType = "Spindouble";
    Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                               fmt::format("x{}", prize.amount), {ResLoad::instance->GetImageWithGlobalTypeAsync(prize.type)},
                               false);
}

void UiCanvas_WheelOfFortune::StopSound() {
    // Clears the loop only if this panel has started one, and a second call does nothing. The
    // routine and OnClosing can therefore both call it.
    if (std::exchange(spinLoopSoundActive, false) && AudioSystem::instance) AudioSystem::instance->ClearLoopingEffectSound();
}

// ---------------------------------------------------------------------------------------------------- its end

void UiCanvas_WheelOfFortune::closeButton_Clicked() {
    // While the odds are open, the button closes just them and the wheel stays.
    if (ProbabilityPanel->IsActive()) return Show(ProbabilityPanel, false);
    // Read before Close, because OnClosing kills the routine and the turn could no longer be
    // noticed.
    const bool isTurning = spinRoutine.IsRunning();
    Close(false, true);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Home);
    if (isTurning) ShowPrize();  // he hasn't waited for it
    SdkService::Get().HideBigNative();
}

void UiCanvas_WheelOfFortune::OnClosing() {
    ownRoutines.KillAll();
    // A killed routine never reaches its own StopSound, so without this the loop would go on after
    // the panel has closed.
    StopSound();
    if (UIController::instance) UIController::instance->UpdateCoinsText(true);
}

}  // namespace game
