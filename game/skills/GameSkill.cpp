/*
 * Gives timed skills their common course: Start, then Step until it returns false, then Stop,
 * which is left to the caller. Subclasses act in the OnSkill methods, and Elapsed decides when the
 * time is up.
 */
#include "game/skills/GameSkill.h"

#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/runner/GameplayCanvas.h"

namespace game {

void GameSkill::Start() {
    Elapsed = 0;
    if (icon != SpriteId::None) indicator = GameplayCanvas::Get().AddPowerUpIndicator(icon);
    OnSkillStarted();
}

bool GameSkill::Step(float seconds) {
    Elapsed += seconds;
    const float duration = Duration();
    if (Elapsed >= duration) return false;
    // Elapsed may be below 0, which lengthens the skill; the indicator stays full until it passes
    // 0.
    if (indicator) GameplayCanvas::Get().SetPowerUpLeft(indicator.Get(), Elapsed > 0 ? 1 - Elapsed / duration : 1);
    OnSkillStep();
    return true;
}

void GameSkill::Stop() {
    if (indicator) Destroy(indicator.Get());
    indicator = nullptr;
    OnSkillStopped();
}

float GameSkill::Duration() const {
    const DataHandler& player = *DataHandler::instance;
    const CharacterInfo& runner = ResLoad::instance->GetCharacterInfo(player.GetSelectedCharacter());
    auto own = std::ranges::find(runner.PowerUps, powerUp, &CharacterPowerUps::PowerUp);
    // A runner without this power-up lasts 0 seconds, so the first Step ends the skill.
    if (own == runner.PowerUps.end() || own->PowerUpLevels.empty()) return 0;
    const int last = static_cast<int>(own->PowerUpLevels.size()) - 1;
    // The saved level is clamped to the list: 7 with five levels takes index 4. A matching run
    // bonus then multiplies the result, 10 seconds at 2 giving 20.
    const float duration = own->PowerUpLevels[std::clamp(player.userData.GetInt(own->PowerUpSaveValue), 0, last)].Duration;
    const CurrentRunBonus& bonus = Main::instance->RuntimeStatisticsValues->CurrentRunBonus;
    return bonus.RunBounusType == runBonus && runBonus != RunBonusType::None ? duration * bonus.RunBonusValue : duration;
}

}  // namespace game
