/*
 * Shows a mission's result on a bar: the stars won, each target at its place, and how far the
 * runner came. Numeric missions measure places against the last target. Words have no such number,
 * so each star takes an equal part of the bar, as it does when the last target isn't above zero.
 * Without a current mission nothing is changed.
 */
#include "game/ui/run/MissionWay.h"

#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/Mission.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/energy/EnergyController.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/run/RunnerPictures.h"

namespace game {

namespace {

constexpr float Gap = 12;  // between the runner and how far he has come

// Of the word that he was looking for, from 0 to 1.
float FoundOfWord() {
    const LevelController* level = LevelController::instance.Get();
    if (!level || !level->energyController || level->energyController->lettersCollected.empty()) return 0;
    const std::string& letters = level->energyController->lettersCollected;
    // A space stands for a letter still missing: one space among four characters gives 0.75. The
    // test for empty above keeps this from dividing by zero.
    return 1 - static_cast<float>(std::ranges::count(letters, ' ')) / static_cast<float>(letters.size());
}

}  // namespace

void MissionWay::ShowMission() {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!mission) return;
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    Stars->Show(mission->completion);
    Bar->Runner->Get<Image>()->sprite = RunnerPictures::Face();

    // The target depends on the completion, so a copy is set to each star in turn and asked, while
    // the player's own mission stays untouched.
    Mission asked = *mission;
    asked.completion = Mission::Stars;
    const bool isWord = run.MissionType == MissionType::Collect_Letters;
    const auto last = static_cast<float>(asked.GetCurrentTargetValue());
    std::string unit;
    if (run.MissionType == MissionType::Run) unit = " " + LocalizationTexts::GetText(TextId::txt_meters);
    if (run.MissionType == MissionType::Refill_Timed) unit = " " + LocalizationTexts::GetText(TextId::txt_seconds);
    for (size_t star = 0; star < Targets.size(); star++) {
        asked.completion = static_cast<int>(star);
        const int target = asked.GetCurrentTargetValue();
        // Targets of 100, 250 and 500 lie at 0.2, 0.5 and 1 of the bar; three words lie at 1/3,
        // 2/3 and 1.
        const float share =
            isWord || last <= 0 ? static_cast<float>(star + 1) / Mission::Stars : static_cast<float>(target) / last;
        Targets[star]->text = isWord ? asked.GetCurrentTargetString() : std::to_string(target) + unit;
        auto* place = Targets[star]->node->Parent()->Get<Rectangle>();
        // Only the place along the bar changes; the height set in the scene is kept.
        place->SetAnchoredPosition({share * Bar->Fill->Get<Rectangle>()->Width(), place->AnchoredPosition().y});
    }
    const int reached = run.GetMissionProgress(-1);
    Reached->node->SetActive(!isWord);
    Reached->text = std::to_string(reached) + unit;
    // The cap leaves room for the part of the word now looked for: one word won and 0.75 of the
    // next make 1.75 of 3, or about 0.58 of the bar.
    const int words = std::min(mission->completion, Mission::Stars - 1);  // who has all looks for the last one once more
    const float found = static_cast<float>(words) + (isWord ? FoundOfWord() : 0);
    Bar->SetShare(isWord || last <= 0 ? found / Mission::Stars : static_cast<float>(reached) / last);
    // Past half the label goes to the left of the runner, otherwise to the right. The pivot is the
    // opposite edge, so that the label's near side faces him, and the gap pushes it away: side 1
    // gives pivot 0 and +12, side 0 gives pivot 1 and -12.
    const float side = Bar->Fill->fillAmount > 0.5f ? 0 : 1;  // of the runner, where there is more room
    auto* place = Reached->Get<Rectangle>();
    place->SetAnchors({side, 0.5f}, {side, 0.5f});
    place->SetPivot({1 - side, 0.5f});
    place->SetAnchoredPosition({side > 0 ? Gap : -Gap, 0});
    Reached->alignment = side > 0 ? TextPlace::MiddleLeft : TextPlace::MiddleRight;
}

}  // namespace game
