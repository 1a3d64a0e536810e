/*
 * Turns what happens in the game into named events with JSON parameters and hands them to
 * AnalyticsSink. Most go through Report, which drops them until Init has set a user;
 * ReportOfAnybody needs only a listening sink, and a few events are sent directly. During a run,
 * BlockChanged and the methods for collected things and stunts append to text traces, which
 * RunStartClicked empties and RunEnded sends. So Init has to come before the start of a run, and
 * the traces must be filled between start and end. Parameters are evaluated before these checks,
 * so whatever they read must exist even when the event is dropped.
 */
#include "game/sdk/analytics/Analytics.h"

#include <cmath>

#include "engine/core/Time.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/Mission.h"
#include "game/data/DataHandler.h"
#include "game/data/Reasons.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/StringSplitTools.h"
#include "game/resources/ResLoad.h"
#include "game/sdk/analytics/AnalyticsSink.h"
#include "game/track/blocks/Block.h"
#include "game/track/level/LevelRunEnd.h"
#include "game/track/objects/Collectable.h"
#include "game/ui/menu/shop/UICanvas_SpecialOffer.h"
#include "game/ui/menu/shop/UiCanvas_OfferView.h"
#include "game/ui/panels/UiCanvas_Popup.h"
#include "game/ui/run/ForcedAds.h"
#include "game/ui/run/UiCanvas_FreeRunLeaderboard.h"

namespace game {

namespace {

// Assigns rather than inserts, so a name that is already in the map gets the new value.
// PopupPressed relies on this.
void Add(JsonMap& map, std::initializer_list<std::pair<std::string_view, JsonValue>> values) {
    for (const auto& [name, value] : values) map[name] = value;
}

// Dereferences both pointers unchecked: Main::instance and its statistics must exist before any
// event that reads the run. The reference gives the counts as they are at the moment of the call.
RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

// Speed counts from 1: no increase yet gives 1, three increases give 4.
int CurrentSpeed() {
    return Run().GetStat(StatValueKey::SpeedIncreaseCount) + 1;
}

// A number instead of a bool, because the events carry ad_available as 1 or 0. Without a MainBase
// instance the answer is 0.
int AdAvailable() {
    return MainBase::_instance && MainBase::_instance->IsAdAvailable() ? 1 : 0;
}

std::string NameWithoutPrefix(PanelId panel) {
    return StringSplitTools::RemovePrefix(NameOf(panel), Analytics::GuiPanelPrefix);
}

// The comma goes before each entry except the first, so a trace never begins or ends with one and
// the empty trace stays empty.
void AddEntry(std::string& trace, const std::string& entry) {
    if (!trace.empty()) trace += ',';
    trace += entry;
}

// Whole units from the beginning of the block.
std::pair<int, int> PlaceIn(const Block& block, const Vector3& place) {
    // Only the position of the block is subtracted; its rotation plays no part and the height is
    // dropped. Rounding is down, not towards zero: 2.7 becomes 2 and -0.4 becomes -1. A plain cast
    // would put -0.4 and 0.4 into the same unit.
    const Vector3 inside = place - block.node->Position();
    return {static_cast<int>(std::floor(inside.x)), static_cast<int>(std::floor(inside.z))};
}

}  // namespace

// Needs no user, so it also serves events from before Init. The test for a listener comes first to
// spare building the map for nobody.
void Analytics::ReportOfAnybody(const char* event, Values values) {
    if (!AnalyticsSink::IsListening()) return;
    CachedAnalyticsEvent report{event, {}};
    Add(report.paramsDict, values);
    AnalyticsSink::Send(report);
}

// The parameters of an event about a run that is still going on. In a mission its goal and
// progress are added; in other modes the two names are absent, not 0. It repeats the user check of
// Report, since it sends by itself.
void Analytics::ReportWithMission(const char* event, Values values, RunKind mode) const {
    if (userIdInitialized == 0 || !AnalyticsSink::IsListening()) return;
    CachedAnalyticsEvent report{event, {}};
    Add(report.paramsDict, values);
    if (mode == RunKind::mission)
        Add(report.paramsDict,
            {{"mission_goal", Run().GetMissionTarget(-1, false)}, {"mission_progress", Run().GetMissionProgress(-1)}});
    AnalyticsSink::Send(report);
}

// ---------------------------------------------------------------------------------------------------- whose events they are

void Analytics::Init(int64_t userId, const std::string& pluginId) {
    // An id of 0 or the id already in use changes nothing, not even pluginUserId, so a repeated
    // login in mid-run keeps the traces. A different id empties them, so that one player's entries
    // aren't sent under another's. runsOfSession goes on counting.
    if (userId == 0 || userId == userIdInitialized) return;
    userIdInitialized = userId;
    pluginUserId = pluginId;
    ClearRunValues();
}

// Takes effect only after Init. Called earlier, or with 0, it leaves the id as it was and has to
// be called again.
void Analytics::InitCrossPromo(int64_t userId) {
    if (userIdInitialized != 0 && userId != 0) userIdInitializedCrossPromo = userId;
}

// Goes straight to the sink under the name of the enum value, with no check for a user.
void Analytics::SetUserProperty(UserProperty property, const JsonValue& value) {
    AnalyticsSink::SetUserProperty(NameOf(property), value);
}

void Analytics::TrySendCrossPromoInstall(const JsonMap& values) {
    // The flag in the player's data makes this a one-time event: the first call that gets past
    // this line sets it, and later ones return here. InitCrossPromo must have stored an id before.
    if (userIdInitializedCrossPromo == 0 || DataHandler::instance->GetFlag(FlagValueKey::CrossPromoEventSent)) return;
    AnalyticsSink::Send({"CROSS_PROMO_INSTALL", values});
    DataHandler::instance->userData.SetFlag(FlagValueKey::CrossPromoEventSent, true);
}

// ---------------------------------------------------------------------------------------------------- the program

void Analytics::FirstInit() {
    // Sent for anybody, because at the first launch there may be no user yet.
    ReportOfAnybody("LAUNCH_FIRST_TIME", {{"install_mode", "Unknown"}, {"installer_name", ""}});
}

// The count of runs starts anew even when there is no user and the event itself is dropped.
void Analytics::StartSession() {
    runsOfSession = 0;
    // Ticks become whole hours first, then the hour of the day: 50 hours' worth of ticks gives 50
    // % 24 = 2. Minutes are lost in the division.
    const int64_t hour = Clock::LocalTicks() / (3600 * Clock::TicksPerSecond) % 24;
    // push is always text: notification 7 goes out as "7", and 0, which stands for none, as an
    // empty string.
    Report("LAUNCH_SESSION_STARTED", {{"push", NotificationId == 0 ? "" : std::to_string(NotificationId)},
                                      {"launch_count", DataHandler::instance->GetInt(IntValueKey::LaunchCount)},
                                      {"hour", static_cast<int>(hour)}});
}

// games_played counts the runs started since StartSession, finished or not. It must be called
// before the next StartSession, which sets the count back to 0.
void Analytics::CloseSession(int seconds) {
    Report("LAUNCH_SESSION_COMPLETED", {{"session_time", seconds},
                                        {"games_played", runsOfSession},
                                        {"login_rewards", DataHandler::instance->GetInt(IntValueKey::LoginRewardsClaimed)}});
}

// The two flags go out as 1 or 0, unlike flags such as reward_given, which stay JSON booleans.
void Analytics::ConnectedToServer(int elapsedSeconds, bool registered, bool configLoaded) {
    Report("SERVER_CONNECTION_OK",
           {{"elapsed", elapsedSeconds}, {"registered", registered ? 1 : 0}, {"config_loaded", configLoaded ? 1 : 0}});
}

// Sent without asking for a user, so that errors from before Init are reported too.
void Analytics::ErrorMessage(int problemId, const std::string& message, const std::string& stack,
                             const std::map<std::string, std::string>& metadata) {
    CachedAnalyticsEvent report{"DIAGNOSTICS_ERROR_MESSAGE", {}};
    Add(report.paramsDict, {{"problem_id", problemId}, {"message", message}, {"stacktrace", stack}});
    // The prefix keeps foreign keys apart from the fixed ones: a key "message" becomes
    // "metadata_message" and can't overwrite the message itself.
    for (const auto& [key, value] : metadata) report.paramsDict["metadata_" + key] = value;
    AnalyticsSink::Send(report);
}

// ---------------------------------------------------------------------------------------------------- runs

void Analytics::ClearRunValues() {
    // Lists and traces are emptied together. If SitesEncountered kept its last site, SiteTaken
    // would take the first site of the next run for a repetition and leave it out. stars_start and
    // runsOfSession are not touched.
    SitesEncountered.clear();
    SitesMissedList.clear();
    for (std::string* trace : {&SitesEncounteredString, &SitesMissedString, &PowerupsMissedString, &PowerupsCollectedString,
                               &MissionGoalMissedString, &MissionGoalCollectedString, &StuntsString})
        trace->clear();
}

// Without a user nothing changes: the run isn't counted and the old traces stay.
void Analytics::RunStartClicked(RunKind mode) {
    if (userIdInitialized == 0) return;
    runOngoing = true;
    runsOfSession++;
    ClearRunValues();
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    // Taken now because RunEnded reports the stars from before the run, and the mission's
    // completion may have changed by then. With no current mission the earlier value stays;
    // RunEnded sends it only in mission mode.
    if (mission) stars_start = mission->completion;
    Report("GAME_LEVEL_STARTED", {{"mode", NameOf(mode)}, {"from", gameStartedFrom}});
}

// runOngoing is set to false before the test for a listener, so the state is right even when
// nobody receives the event. The traces are not emptied here; that is left to the next
// RunStartClicked, or to Init with another user.
void Analytics::RunEnded(RunKind mode, RunEndReason result, const std::string& obstacle, int block) {
    if (userIdInitialized == 0) return;
    runOngoing = false;
    if (!AnalyticsSink::IsListening()) return;
    const RunSession& run = Run();
    const RunBonusType bonus = run.CurrentRunBonus.RunBounusType;
    CachedAnalyticsEvent report{"GAME_LEVEL_COMPLETED", {}};
    // Counts and speed are read from the session now, so this has to be called before the
    // session's statistics are reset. obstacle and block go out just as the caller gives them.
    Add(report.paramsDict, {{"mode", NameOf(mode)},
                            {"result", NameOf(result)},
                            {"run_duration", run.GetStat(StatValueKey::SecondsRunned)},
                            {"death_block_id", block},
                            {"sites_encountered", SitesEncounteredString},
                            {"average_fps", DebugService::Get().GetFrameRatesOfRun()},
                            {"keeprunning_times_used", run.GetStat(StatValueKey::KeepRunningUsed)},
                            {"glove_times_used", run.GetStat(StatValueKey::GlovesUsed)},
                            {"death_obstacle_id", obstacle},
                            {"current_speed", CurrentSpeed()},
                            {"powerups_missed", PowerupsMissedString},
                            {"powerups_collected", PowerupsCollectedString},
                            {"sites_missed", SitesMissedString},
                            {"stunts", StuntsString},
                            {"stars_collected", run.GetStat(StatValueKey::StarsGained)},
                            {"nearly_miss_times", run.GetStat(StatValueKey::NearMiss)},
                            {"single_run_bonus", bonus == RunBonusType::None ? "" : NameOf(bonus)},
                            {"ad_available", AdAvailable()}});
    if (mode == RunKind::mission) {
        // The same flag goes to both calls, so that goal and progress refer to the same star.
        // Events in mid-run go through ReportWithMission, which never passes it as true.
        const bool isWon = result == RunEndReason::mission_complete;  // the next star's target counts already
        Add(report.paramsDict, {{"mission_goal", run.GetMissionTarget(-1, isWon)},
                                {"mission_progress", run.GetMissionProgress(-1, isWon)},
                                {"mission_goal_missed", MissionGoalMissedString},
                                {"mission_goal_collected", MissionGoalCollectedString},
                                {"stars_start", stars_start}});
    }
    AnalyticsSink::Send(report);
}

// The sign tells which way round the block's lane objects lie: block 42 is 42 with a positive or
// zero multiplier and -42 with a negative one. Identifier 0 would look the same both ways.
int Analytics::GetBlockIdentifier(const Block& block) const {
    const int identifier = static_cast<int>(block.Design().BlockIdentifier);
    return block.LaneObjectPosMult < 0 ? -identifier : identifier;
}

// mode is passed twice: as text among the parameters, and as the argument that decides whether
// goal and progress are added.
void Analytics::KeepRunningPopupShow(RunKind mode) {
    ReportWithMission("KEEPRUNNING_POPUP_SHOWN",
                      {{"mode", NameOf(mode)},
                       {"keeprunning_times_used", Run().GetStat(StatValueKey::KeepRunningUsed)},
                       {"ad_available", AdAvailable()}},
                      mode);
}

// Pairs with the event above. Both carry keeprunning_times_used, so the choice can be set beside
// the popup it answers.
void Analytics::KeepRunningPopupPress(RunKind mode, KeepRunningChoice choice) {
    ReportWithMission("KEEPRUNNING_POPUP_PRESSED",
                      {{"mode", NameOf(mode)},
                       {"reason", NameOf(choice)},
                       {"keeprunning_times_used", Run().GetStat(StatValueKey::KeepRunningUsed)}},
                      mode);
}

void Analytics::MissionCompleted(int mission, int attempts, MissionType type) {
    Report("MISSIONS_MISSION_COMPLETED",
           {{"mission_id", mission}, {"mission_attempts", attempts}, {"mission_type", NameOf(type)}});
}

void Analytics::TutorialStepDone(int stage, int step) {
    Report("TUTORIAL_STEP_COMPLETED", {{"stage", stage}, {"step", step}});
}

// ---------------------------------------------------------------------------------------------------- what lay on the way

void Analytics::BlockChanged(const Block* left, const Block& entered) {
    // Must be called while the block just left still has its objects below its node, because the
    // misses are read from there. The first block of a run has no predecessor, so only its site is
    // recorded.
    if (userIdInitialized == 0) return;
    SiteTaken(entered.Design().Site);
    if (!left) return;
    // A value of 2 is taken to mean that the player turned off on this block. If he didn't, and
    // the block led to another site than its own, that site was missed.
    const bool hasTurned = left->PlayerVisitedBlock == 2;
    if (!hasTurned && left->Design().TargetSite != left->Design().Site) SiteMissed(left->Design().TargetSite);
    const LaneObjectType goal = ResLoad::instance->GetCurrentMissionTargetType();
    // Whatever collectable is still below the node counts as missed, so collected ones must be
    // gone from there by now.
    for (const Collectable* missed : left->node->GetAllBelow<Collectable>()) {
        const LaneObjectType type = missed->CollectableType;
        // Power-ups are tested first, so one that is also the mission's goal goes only into the
        // trace of power-ups. The test against None keeps objects without a type from matching
        // when there is no goal.
        if (ResLoad::instance->laneObjectInfoAsset->IsPowerUp(type))
            PowerupMissed(left, static_cast<int>(type), missed->node->Position());
        else if (type == goal && goal != LaneObjectType::None)
            MissionGoalMissed(left, missed->node->Position());
    }
}

void Analytics::SiteTaken(SiteId site) {
    // A full trace stops the list as well as the text, so the two hold the same sites.
    if (!IsTracing(SitesEncounteredString) || site == SiteId::None) return;
    // Only repetitions in direct succession are dropped: A, A, B, A is recorded as A, B, A.
    if (!SitesEncountered.empty() && SitesEncountered.back() == site) return;
    SitesEncountered.push_back(site);
    AddEntry(SitesEncounteredString, NameOf(site));
}

// Unlike SiteTaken it keeps repetitions: the same site missed at two turnings is entered twice.
void Analytics::SiteMissed(SiteId site) {
    if (!IsTracing(SitesMissedString) || site == SiteId::None) return;
    SitesMissedList.push_back(site);
    AddEntry(SitesMissedString, NameOf(site));
}

// An entry is [block, speed, type, x, z]. On block 12 with no speed increase, a power-up of type 3
// at 1.5 across and 7.9 along gives [12,1,3,1,7]; with a negative multiplier it begins with -12. A
// null block gives no entry, since there is nothing to measure from.
void Analytics::TracePowerup(std::string& trace, const Block* block, int type, const Vector3& place) const {
    if (!block || !IsTracing(trace)) return;
    const auto [dx, dz] = PlaceIn(*block, place);
    AddEntry(trace, fmt::format("[{},{},{},{},{}]", GetBlockIdentifier(*block), CurrentSpeed(), type, dx, dz));
}

// The same without the type, which is known from the mission: [12,1,1,7] for the place above.
// Readers of the traces must expect four numbers here, not five.
void Analytics::TraceMissionGoal(std::string& trace, const Block* block, const Vector3& place) const {
    if (!block || !IsTracing(trace)) return;
    const auto [dx, dz] = PlaceIn(*block, place);
    AddEntry(trace, fmt::format("[{},{},{},{}]", GetBlockIdentifier(*block), CurrentSpeed(), dx, dz));
}

void Analytics::PowerupCollected(const Block* block, int type, const Vector3& place) {
    TracePowerup(PowerupsCollectedString, block, type, place);
}

void Analytics::PowerupMissed(const Block* block, int type, const Vector3& place) {
    TracePowerup(PowerupsMissedString, block, type, place);
}

void Analytics::MissionGoalCollected(const Block* block, const Vector3& place) {
    TraceMissionGoal(MissionGoalCollectedString, block, place);
}

void Analytics::MissionGoalMissed(const Block* block, const Vector3& place) {
    TraceMissionGoal(MissionGoalMissedString, block, place);
}

// Here the type stands last, not third as with power-ups: type 4 at the same place gives
// [12,1,1,7,4]. Swapping the order would still look valid, but the numbers would be misread.
void Analytics::Stunt(const Block* block, int type, const Vector3& place) {
    if (!block || !IsTracing(StuntsString)) return;
    const auto [dx, dz] = PlaceIn(*block, place);
    AddEntry(StuntsString, fmt::format("[{},{},{},{},{}]", GetBlockIdentifier(*block), CurrentSpeed(), dx, dz, type));
}

// ---------------------------------------------------------------------------------------------------- what the player has

void Analytics::CurrencyGained(int value, CurrencyGainReason reason) {
    Report("CURRENCY_SOFT_GAINED", {{"value", value}, {"reason", NameOf(reason)}});
}

void Analytics::CurrencyUsed(int value, CurrencyUseReason reason) {
    Report("CURRENCY_SOFT_SPENT", {{"value", value}, {"reason", NameOf(reason)}});
}

// Uses the reasons of spending, not of gaining, so a lack can be set beside CURRENCY_SOFT_SPENT by
// the same names.
void Analytics::CurrencyLack(int value, CurrencyUseReason reason) {
    Report("CURRENCY_SOFT_LACK", {{"value", value}, {"reason", NameOf(reason)}});
}

void Analytics::EnergyRestored(int value, EnergyRestoreReason energyReason, CurrencyGainReason currencyReason) {
    // Two enums share one parameter. An energyReason of none means that currencyReason holds the
    // cause; otherwise currencyReason is ignored.
    const bool isCurrency = energyReason == EnergyRestoreReason::none;
    Report("ENERGY_ENERGY_RESTORED", {{"value", value}, {"reason", isCurrency ? NameOf(currencyReason) : NameOf(energyReason)}});
}

// Goes out even without a user, unlike the restoring of energy above.
void Analytics::OutOfEnergy() {
    ReportOfAnybody("ENERGY_ENERGY_LACK", {});
}

void Analytics::ChestGained(GlobalType chest, ChestGainReason reason) {
    Report("CHEST_NEW_GAINED", {{"type", NameOf(chest)}, {"reason", NameOf(reason)}});
}

void Analytics::CharacterUnlocked(CharacterType character, CharacterUnlockReason reason) {
    Report("CHARACTERS_CHARACTER_UNLOCKED", {{"character_id", NameOf(character)}, {"reason", NameOf(reason)}});
}

// Character and stunt arrive as ready text here, while CharacterUnlocked takes the enum and
// converts it.
void Analytics::CharacterStuntUpgraded(const std::string& character, const std::string& stunt, int price, int level) {
    Report("CHARACTER_STUNT_UPGRADED", {{"character", character}, {"stunt_id", stunt}, {"price", price}, {"stunt_lvl", level}});
}

// ---------------------------------------------------------------------------------------------------- screens

void Analytics::ScreenShown(PanelId panel, PanelId previous, const GUIPanelBase& shown, const std::string* reasonOverride) {
    // The first check, so that neither the log line nor the names are made when nobody listens.
    if (!AnalyticsSink::IsListening()) return;
    // Null for panels that aren't popups, which the log then shows as PopupType::None. The popup
    // type and reasonOverride go into the log only; the event for a popup comes from PopupShown.
    const auto* popup = dynamic_cast<const UiCanvas_Popup*>(&shown);
    DebugLog::Log("Analytics", DebugLevel::DLevel3, "ScreenShown {} previous {} popupType {} reasonOverride {} initialized {}",
                  NameOf(panel), NameOf(previous), NameOf(popup ? popup->PopupTypeSet : PopupType::None),
                  reasonOverride ? "'" + *reasonOverride + "'" : "null", JsonValue(userIdInitialized != 0).Text());

    const std::string from = NameWithoutPrefix(previous);
    // Shared by the two panels that show offers. They pass their own fromPanel, so the previous
    // panel given to ScreenShown isn't used for them.
    const auto reportOffer = [&](const ShopItem& offer, bool triggered, PanelId fromPanel) {
        ReportOfAnybody("OFFER_POPUP_SHOWN", {{"ad_available", AdAvailable()},
                                              {"offer_type", offer.shopID},
                                              {"triggered", triggered},
                                              {"from", NameWithoutPrefix(fromPanel)},
                                              {"placement", NameOf(offer.runtimePlacement)},
                                              {"afterload", offer.runtimePlacement == IAPPlacement::GameStart_Autom}});
    };
    const DataHandler& player = *DataHandler::instance;
    switch (panel) {
        case PanelId::UiCanvas_Home:
            return ReportOfAnybody("MMENU_SCREEN_SHOWN", {});
        case PanelId::UiCanvas_MissionJournal:
            return ReportOfAnybody("MISSIONS_SCREEN_SHOWN", {});
        case PanelId::UiCanvas_WheelOfFortune:
            return ReportOfAnybody("FORTUNE_WHEEL_SHOWN", {{"from", from}});
        case PanelId::UiCanvas_Leaderboards:
            return ReportOfAnybody("LEADERBOARDS_SCREEN_SHOWN", {{"from", from},
                                                                 {"type", "stunts"},
                                                                 {"place", player.GetLeaderboardRank()},
                                                                 {"score", player.GetInt(IntValueKey::UserLeaderboard_Score)}});
        case PanelId::UiCanvas_FreeRunLeaderboard: {
            // The place is counted from the top: with 10 opponents and 3 passed it is 10 - 3 + 1 =
            // 8, with all passed 1, with none 11. The stored number and the panel's are added, so
            // the stored one must not include the panel's yet.
            const int opponents = static_cast<int>(Configs().FreeRunOpponents.size());
            const int passed = player.GetInt(IntValueKey::FreeRunLeaderboardOpponentsPassed) +
                               dynamic_cast<const UiCanvas_FreeRunLeaderboard&>(shown).opponentsPassed;
            return ReportOfAnybody("LEADERBOARDS_SCREEN_SHOWN", {{"from", from},
                                                                 {"type", "free_run_distance"},
                                                                 {"place", opponents - passed + 1},
                                                                 {"score", player.GetInt(IntValueKey::FreeRunLeaderboardScore)}});
        }
        case PanelId::UiCanvas_Shop:
            return ReportOfAnybody("SHOP_SCREEN_SHOWN", {{"ad_available", AdAvailable()}});
        case PanelId::UICanvas_SpecialOffer: {
            // A cast to a reference throws std::bad_cast if the panel is of another class, so the
            // id and the object given to ScreenShown must belong together.
            const auto& offer = dynamic_cast<const UICanvas_SpecialOffer&>(shown);
            return reportOffer(offer.offerItem, offer.triggered, offer.fromPanel);
        }
        case PanelId::UiCanvas_OfferView: {
            const auto& offer = dynamic_cast<const UiCanvas_OfferView&>(shown);
            return reportOffer(offer.Offer(), offer.triggered, offer.fromPanel);
        }
        default:
            return;
    }
}

void Analytics::CharacterScreenShown(const std::string& character, int suppress, bool unlocked, int stuntsUnlocked) {
    // Any value but 0 silences the event.
    if (suppress != 0) return;
    Report("CHARACTER_SCREEN_SHOWN", {{"character", character},
                                      {"unlocked", unlocked},
                                      {"stunts_unlocked", stuntsUnlocked},
                                      {"has_single_run_bonus", Run().CurrentRunBonus.RunBounusType == RunBonusType::None ? 0 : 1},
                                      {"ad_available", AdAvailable()}});
}

void Analytics::PopupShown(const std::string& type) {
    ReportOfAnybody("POPUP_POPUP_SHOWN", {{"type", type}});
}

void Analytics::PopupPressed(const std::string& type, const std::string& result, const JsonMap& more) {
    // Starts with the caller's own values and then writes type and result over them, so these two
    // always win over equal names in more.
    CachedAnalyticsEvent report{"POPUP_POPUP_PRESSED", more};
    Add(report.paramsDict, {{"type", type}, {"result", result}});
    AnalyticsSink::Send(report);
}

void Analytics::RatemePopup(RatePopupResult result) {
    // One enum serves two events: open means that the popup appeared, and every other value is an
    // answer to it.
    if (result == RatePopupResult::open) return Report("RATEME_POPUP_SHOWN", {});
    Report("RATEME_POPUP_PRESSED", {{"result", NameOf(result)}});
}

void Analytics::OutOfCoinsPopupPressed(const std::string& reason) {
    Report("OUTOFCOINS_POPUP_PRESSED", {{"reason", reason}});
}

void Analytics::OfferPopupPressed(const std::string& reason, const std::string& offer, bool triggered, int attempts, PanelId from,
                                  IAPPlacement placement) {
    // The names offer_type, triggered, from, placement and afterload match those of
    // OFFER_POPUP_SHOWN and must be changed together with them. This one needs a user, the other
    // doesn't.
    Report("OFFER_POPUP_PRESSED", {{"reason", reason},
                                   {"offer_type", offer},
                                   {"triggered", triggered},
                                   {"buy_attempt_count", attempts},
                                   {"from", NameWithoutPrefix(from)},
                                   {"placement", NameOf(placement)},
                                   {"afterload", placement == IAPPlacement::GameStart_Autom}});
}

// Sent with or without a reward; reward_given tells the two apart.
void Analytics::AdWatched(AdPlacement placement, AdType type, bool rewardGiven) {
    Report("ADS_AD_WATCHED", {{"reason", NameOf(placement)}, {"type", NameOf(type)}, {"reward_given", rewardGiven}});
}

void Analytics::AdFailed(AdPlacement placement, AdType type, int errorCode, const std::string& error) {
    Report("ADS_AD_FAILED",
           {{"reason", NameOf(placement)}, {"type", NameOf(type)}, {"errorCode", errorCode}, {"errorMsg", error}});
}

}  // namespace game
