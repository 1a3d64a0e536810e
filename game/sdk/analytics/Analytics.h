// Analytics: an event for each thing that is worth knowing about how the game is played, and for each run the traces of what lay
// on the way. It is on a node of the first scene.
#pragma once

#include "engine/scene/Node.h"
#include "game/app/services/AnalyticsService.h"

namespace game {

// What is known of the player himself, beside his events.
ENGINE_ENUM(UserProperty, int32_t, none, uuid, app, app_version, cohort_day, cohort_day_number, cohort_year_number, start_version,
            media_source, config_number, session, days_after_install, device_type, last_time_login, push_enabled,
            time_spent_in_game, time_spent_in_gameplay, total_games_played, best_freerun_score, missions_completed,
            houses_repaired, current_energy, current_character, total_ads_watched, current_soft_currency, total_soft_got,
            total_soft_spent, mission_wins_in_a_row, mission_losses_in_a_row, characters_unlocked, server_connected, dev_build)

class Analytics final : public Component, public AnalyticsService {
public:
    // Cut from panel names before they are sent, so that UiCanvas_Shop is reported as Shop.
    static constexpr std::string_view GuiPanelPrefix = "UiCanvas_";
    // The length is tested before an entry is added, so entries are never cut in the middle, but a
    // trace can end up longer than this: at exactly 949 characters it still takes ",[12,1,3,1,7]"
    // and grows to 962.
    static constexpr size_t AnalyticsMaxStringLength = 949;  // a trace that is longer takes no more entries

    // The gate for most events and all traces. Init is the method that sets it, and it never sets
    // it back to 0.
    int64_t userIdInitialized = 0;  // 0: nobody's
    // Apart from userIdInitialized, and needed only by TrySendCrossPromoInstall.
    int64_t userIdInitializedCrossPromo = 0;
    std::string pluginUserId;
    // Must be set before StartSession, which reads it for the event.
    int NotificationId = 0;  // by which the program was opened; 0: by none

    // ---- the run
    bool runOngoing = false;
    int stars_start = 0;  // of its mission
    // Raised by RunStartClicked, set to 0 by StartSession and sent by CloseSession.
    int runsOfSession = 0;
    // The same sites as in the two strings below, in the order of the run. The last one
    // encountered is what SiteTaken compares with.
    std::vector<SiteId> SitesEncountered, SitesMissedList;
    // Entries joined by commas, ready to be sent. Sites are names; the others are groups of
    // numbers in brackets, whose layout differs from trace to trace.
    std::string SitesEncounteredString, SitesMissedString, PowerupsMissedString, PowerupsCollectedString, MissionGoalMissedString,
        MissionGoalCollectedString, StuntsString;
    void ClearRunValues();

    void Init(int64_t userId, const std::string& pluginUserId) override;
    void InitCrossPromo(int64_t userId) override;
    // The same test that Report makes, so a caller can know beforehand whether its events would be
    // dropped.
    bool IsInitialized() const override { return userIdInitialized != 0; }
    // Four names instead of one overloaded one, so the caller states the type and no silent
    // conversion picks it. All of them end in the private SetUserProperty and work without a user.
    void SetUserPropertyInt(UserProperty property, int value) { SetUserProperty(property, value); }
    void SetUserPropertyFloat(UserProperty property, float value) { SetUserProperty(property, value); }
    void SetUserPropertyBool(UserProperty property, bool value) { SetUserProperty(property, value); }
    void SetUserPropertyString(UserProperty property, const std::string& value) { SetUserProperty(property, value); }

    void FirstInit() override;
    void StartSession() override;
    void CloseSession(int seconds) override;
    void ConnectedToServer(int elapsedSeconds, bool registered, bool configLoaded) override;
    void ErrorMessage(int problemId, const std::string& message, const std::string& stack,
                      const std::map<std::string, std::string>& metadata) override;

    void RunStartClicked(RunKind mode) override;
    void RunEnded(RunKind mode, RunEndReason result, const std::string& obstacle, int block) override;
    // Can be negative: the sign belongs to the identifier and must not be stripped.
    int GetBlockIdentifier(const Block& block) const override;
    void KeepRunningPopupShow(RunKind mode) override;
    void KeepRunningPopupPress(RunKind mode, KeepRunningChoice choice) override;
    void MissionCompleted(int mission, int attempts, MissionType type) override;
    void TutorialStepDone(int stage, int step) override;

    // Calls SiteTaken, SiteMissed, PowerupMissed and MissionGoalMissed itself. A caller that
    // reports those as well would enter them twice.
    void BlockChanged(const Block* left, const Block& entered) override;
    void SiteTaken(SiteId site);
    void SiteMissed(SiteId site);
    // The block may be null, in which case nothing is entered. The same holds for the other
    // methods here that take a block by pointer.
    void PowerupCollected(const Block* block, int type, const Vector3& place) override;
    void PowerupMissed(const Block* block, int type, const Vector3& place);
    void MissionGoalCollected(const Block* block, const Vector3& place) override;
    void MissionGoalMissed(const Block* block, const Vector3& place);
    void Stunt(const Block* block, int type, const Vector3& place) override;

    void CurrencyGained(int value, CurrencyGainReason reason) override;
    void CurrencyUsed(int value, CurrencyUseReason reason) override;
    void CurrencyLack(int value, CurrencyUseReason reason) override;
    void EnergyRestored(int value, EnergyRestoreReason energyReason, CurrencyGainReason currencyReason) override;
    void OutOfEnergy() override;
    void ChestGained(GlobalType chest, ChestGainReason reason) override;
    void CharacterUnlocked(CharacterType character, CharacterUnlockReason reason) override;
    void CharacterStuntUpgraded(const std::string& character, const std::string& stunt, int price, int level) override;

    // A default argument is chosen by the type the call is made through, so a call by way of
    // AnalyticsService uses the default declared there, not this one.
    void ScreenShown(PanelId panel, PanelId previous, const GUIPanelBase& shown,
                     const std::string* reasonOverride = nullptr) override;
    void CharacterScreenShown(const std::string& character, int suppress, bool unlocked, int stuntsUnlocked) override;
    void PopupShown(const std::string& type) override;
    // The default is an empty map, so a popup without further values sends just type and result.
    void PopupPressed(const std::string& type, const std::string& result, const JsonMap& more = {}) override;
    void RatemePopup(RatePopupResult result) override;
    void OutOfCoinsPopupPressed(const std::string& reason) override;
    void OfferPopupPressed(const std::string& reason, const std::string& offer, bool triggered, int attempts, PanelId from,
                           IAPPlacement placement) override;
    void AdWatched(AdPlacement placement, AdType type, bool rewardGiven) override;
    void AdFailed(AdPlacement placement, AdType type, int errorCode, const std::string& error);

    void TrySendCrossPromoInstall(const JsonMap& values) override;

    // From here on the service leads to this object, so the node has to be created before other
    // code reports anything through it.
    void OnCreate() override { AnalyticsService::Use(this); }

private:
    using Values = std::initializer_list<std::pair<std::string_view, JsonValue>>;
    // Without a user the event is dropped, not kept for later. The values are already evaluated by
    // then, so a call is never free of side effects or preconditions.
    void Report(const char* event, Values values) const {
        if (userIdInitialized != 0) ReportOfAnybody(event, values);
    }
    // Static, since it depends on no user and no state of the run.
    static void ReportOfAnybody(const char* event, Values values);
    static void SetUserProperty(UserProperty property, const JsonValue& value);
    void ReportWithMission(const char* event, Values values, RunKind mode) const;

    // Both conditions are tested before each entry: without a user there is no trace, and a trace
    // that is over the limit stays as it is until ClearRunValues.
    bool IsTracing(const std::string& trace) const { return userIdInitialized != 0 && trace.size() <= AnalyticsMaxStringLength; }
    // Can be const although a trace grows, because the trace is handed in by reference from the
    // non-const methods that own the choice of which one.
    void TracePowerup(std::string& trace, const Block* block, int type, const Vector3& place) const;
    void TraceMissionGoal(std::string& trace, const Block* block, const Vector3& place) const;
};

// For builds that bring them along.
class AnalyticsModuleQuenby final : public Component {};
// Adds nothing to Component; it exists so that a node can carry a component of this type.
class FlurryHandler final : public Component {};

}  // namespace game
