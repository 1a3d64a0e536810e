/*
 * Settles a finished run: it stores the score or mission outcome, reports the end, returns the
 * collectables and pays out coins. RunEnded does this on its first call only, while GiveGains has
 * a flag of its own, because the bonus may be paid at another moment. ShowResult is a separate
 * step that opens the result panel and falls back to the main menu.
 */
#include "game/track/level/LevelRunEnd.h"

#include "game/app/Main.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

}  // namespace

LevelController& LevelRunEnd::Controller() {
    return static_cast<LevelController&>(*this);
}

void LevelRunEnd::RunEnded(RunEndReason reason) {
    // Setting the flag while testing it lets only the first call settle the run. A later give_up
    // can still release the gains.
    if (std::exchange(hasEnded, true)) {
        if (reason == RunEndReason::give_up) GiveGains();  // before the result could
        return;
    }
    if (Controller().MainCharacterController) Controller().MainCharacterController->CancelPending();
    DataHandler& player = *DataHandler::instance;
    if (Run().PlayMode == RunKind::mission)
        NoteMission(reason);
    else if (CurrentRunScore() > player.GetInt(IntValueKey::BestScore_FreeRun))
        player.SetInt(IntValueKey::BestScore_FreeRun, CurrentRunScore());

    if (reason != RunEndReason::death) {
        reasonOfDeath.clear();
    } else if (!reasonOfDeath.empty()) {
        std::string_view obstacle = reasonOfDeath;
        // The name must be longer than the prefix, so one consisting of the prefix alone is not
        // cut down to nothing.
        if (obstacle.size() > GameConstants::prefix_obstacle.size() && obstacle.starts_with(GameConstants::prefix_obstacle))
            obstacle.remove_prefix(GameConstants::prefix_obstacle.size());
        // An obstacle named Train at offsets 1.7 and 12.3 becomes [Train,1,12]; without floor the
        // format would round 1.7 to 2. The view still points into the old string, which is
        // replaced only after the new one is complete.
        reasonOfDeath =
            fmt::format("[{},{:.0f},{:.0f}]", obstacle, std::floor(reasonOfDeathOffset.x), std::floor(reasonOfDeathOffset.z));
    }
    // Only a death is tied to a block; other endings report 0.
    const Block* block = reason == RunEndReason::death ? Controller().currentBlock.Get() : nullptr;
    AnalyticsService& analytics = AnalyticsService::Get();
    analytics.RunEnded(Run().PlayMode, reason, reasonOfDeath, block ? analytics.GetBlockIdentifier(*block) : 0);

    for (const auto& placed : Controller().ActiveBlocks)
        if (placed->Block && placed->Block->node->IsActiveInTree()) placed->Block->ReturnCollectablesToPool(true);
    // Stunt coins are paid on the first end, whatever the reason, unlike the bonus gains.
    player.CoinsGiven(ConvertStuntScoreToCoins(Run().GetStat(StatValueKey::StuntScoreGained)),
                      CurrencyGainReason::stunt_score_conversion, true);
    if (reason == RunEndReason::give_up) GiveGains();
}

void LevelRunEnd::GiveGains() {
    // Pays once per level, whichever caller comes first. The flag belongs to the level, so it is
    // consulted only if there is one.
    if (LevelController* level = LevelController::instance.Get(); level && std::exchange(level->hasGivenGains, true)) return;
    DataHandler& player = *DataHandler::instance;
    player.Leaderboard_AddUserScore(Run().GetStat(StatValueKey::StuntScoreGained) + Run().GetBonus(RunBonusType::StuntScore));
    player.CoinsGiven(Run().GetBonus(RunBonusType::Coins), CurrencyGainReason::run_bonus, true);
}

void LevelRunEnd::NoteMission(RunEndReason reason) {
    DataHandler& player = *DataHandler::instance;
    const GeneralConfigsAsset& configs = Configs();
    bool won = reason == RunEndReason::mission_complete;
    int inRow = player.GetInt(IntValueKey::MissionWinLoseInRow);
    // Positive values count wins in a row and negative ones losses. From 3, a win gives 4 and a
    // loss gives -1; from -2, a win gives 1.
    player.SetInt(IntValueKey::MissionWinLoseInRow, won ? std::max(inRow, 0) + 1 : std::min(inRow, 0) - 1);
    // Who has won a star has lost nothing.
    if (!won && !Run().StarsGained && !configs.HasFlag(GeneralFlag::MissionEnergyDisabled) &&
        configs.HasFlag(GeneralFlag::MissionEnergyDecreaseOnLossOnly))
        player.UseOneEnergy();
}

RoutineHandle LevelRunEnd::ShowResult() {
    return Routines().Start(ShowResultRoutine(), {.owner = &Controller()});
}

Routine LevelRunEnd::ShowResultRoutine() {
    constexpr PanelId Result = PanelId::UiCanvas_GameOver;
    PanelService& panels = PanelService::Get();
    panels.ShowGuiPanelAsync(Result);
    while (panels.isPanelActiveOrLoading(Result) && !panels.isPanelActive(Result)) co_await NextFrame();
    // The wait ends either with the panel on screen or with it neither active nor loading. In the
    // second case the player goes to the main menu instead of being left without a panel.
    if (!panels.isPanelActive(Result)) co_return Main::instance->loadMenu("", GameState::MainMenu);
    if (UIController::instance) UIController::instance->EnableDisableResources(false);
}

int LevelRunEnd::CurrentRunScore() {
    return Run().GetStat(Run().PlayMode == RunKind::mission ? StatValueKey::MissionDistanceRan
                                                            : StatValueKey::FreeRunDistanceRunned);
}

}  // namespace game
