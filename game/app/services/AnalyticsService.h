// AnalyticsService: what the game tells about how it is played, and what goes along with it. Nothing of it leaves the machine:
// the log shows it at DLevel3.
//
//     AnalyticsService::Get().CurrencyGained(150, CurrencyGainReason::chest);
#pragma once

#include <map>
#include <string>

#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"
#include "engine/core/Math.h"
#include "game/app/services/Service.h"
#include "game/foundation/Namespace.h"

namespace game {

class Block;
class GUIPanelBase;
enum class AdPlacement : uint8_t;
enum class CharacterType : uint8_t;
enum class CharacterUnlockReason : int32_t;
enum class ChestGainReason : int32_t;
enum class CurrencyGainReason : int32_t;
enum class CurrencyUseReason : int32_t;
enum class EnergyRestoreReason : int32_t;
enum class GlobalType : int16_t;
enum class IAPPlacement : int32_t;
enum class MissionType : uint8_t;
enum class PanelId : uint8_t;
enum class RunEndReason : uint8_t;
enum class RunKind : int8_t;
enum class SiteId : uint8_t;

// What the player answers when he is offered to go on. `close`: he gives up.
ENGINE_ENUM(KeepRunningChoice, int32_t, none, close, revive_ads, timer_waited, revive_used, coins_used)
ENGINE_ENUM(RatePopupResult, int32_t, open, close, rate)
ENGINE_ENUM(AdType, int32_t, video, interstitial)

class AnalyticsService : public Service<AnalyticsService> {
public:
    virtual ~AnalyticsService() = default;

    std::string gameStartedFrom = "main_menu";  // where the player has chosen the next run
    std::string ConfigNumberString;             // the version and its A/B group, such as "1.4.0 group1"

    // Whose events they are, from now on. The other events wait for it, but for those of screens, popups and errors.
    virtual void Init(int64_t /*userId*/, const std::string& /*pluginUserId*/) {}
    virtual void InitCrossPromo(int64_t /*userId*/) {}
    virtual bool IsInitialized() const { return false; }

    // ---- the program
    virtual void FirstInit() {}
    virtual void StartSession() {}
    virtual void CloseSession(int /*seconds*/) {}
    virtual void ConnectedToServer(int /*elapsedSeconds*/, bool /*registered*/, bool /*configLoaded*/) {}
    virtual void ErrorMessage(int /*problemId*/, const std::string& /*message*/, const std::string& /*stack*/,
                              const std::map<std::string, std::string>& /*metadata*/) {}

    // ---- runs
    virtual void RunStartClicked(RunKind) {}
    // `obstacle` and `block`: where he died; empty and 0 when he didn't.
    virtual void RunEnded(RunKind, RunEndReason, const std::string& /*obstacle*/, int /*block*/) {}
    // Its number, below 0 for one that is mirrored.
    virtual int GetBlockIdentifier(const Block&) const { return 0; }
    virtual void KeepRunningPopupShow(RunKind) {}
    virtual void KeepRunningPopupPress(RunKind, KeepRunningChoice) {}
    virtual void MissionCompleted(int /*mission*/, int /*attempts*/, MissionType) {}
    virtual void TutorialStepDone(int /*stage*/, int /*step*/) {}

    // ---- what lay on the way, for the report at the end of the run. Without a block nothing is noted.
    // The runner is in another block. What he left in the last one is missed.
    virtual void BlockChanged(const Block* /*left*/, const Block& /*entered*/) {}
    virtual void PowerupCollected(const Block*, int /*type*/, const Vector3& /*place*/) {}
    virtual void MissionGoalCollected(const Block*, const Vector3& /*place*/) {}
    virtual void Stunt(const Block*, int /*type*/, const Vector3& /*place*/) {}

    // ---- what the player wins, pays and misses
    virtual void CurrencyGained(int /*value*/, CurrencyGainReason) {}
    virtual void CurrencyUsed(int /*value*/, CurrencyUseReason) {}
    virtual void CurrencyLack(int /*value*/, CurrencyUseReason) {}
    virtual void EnergyRestored(int /*value*/, EnergyRestoreReason, CurrencyGainReason) {}
    virtual void OutOfEnergy() {}
    virtual void ChestGained(GlobalType /*chest*/, ChestGainReason) {}
    virtual void CharacterUnlocked(CharacterType, CharacterUnlockReason) {}
    virtual void CharacterStuntUpgraded(const std::string& /*character*/, const std::string& /*stunt*/, int /*price*/,
                                        int /*level*/) {}

    // ---- screens
    // The reason only goes to the log.
    virtual void ScreenShown(PanelId, PanelId /*previous*/, const GUIPanelBase&, const std::string* /*reason*/ = nullptr) {}
    virtual void CharacterScreenShown(const std::string& /*character*/, int /*suppress*/, bool /*unlocked*/,
                                      int /*stuntsUnlocked*/) {}
    virtual void PopupShown(const std::string& /*type*/) {}
    virtual void PopupPressed(const std::string& /*type*/, const std::string& /*result*/, const JsonMap& /*more*/ = {}) {}
    virtual void RatemePopup(RatePopupResult) {}
    virtual void OutOfCoinsPopupPressed(const std::string& /*reason*/) {}
    // `triggered`: nobody has asked for the offer. `attempts`: how often he has tried to buy it.
    virtual void OfferPopupPressed(const std::string& /*reason*/, const std::string& /*offer*/, bool /*triggered*/,
                                   int /*attempts*/, PanelId /*from*/, IAPPlacement) {}
    virtual void AdWatched(AdPlacement, AdType, bool /*rewardGiven*/) {}

    // Another game of the publisher has brought the player here. Told once.
    virtual void TrySendCrossPromoInstall(const JsonMap& /*values*/) {}
};

}  // namespace game
