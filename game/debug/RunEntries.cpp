/*
 * Draws rows of the debug window that act on the current run: speed, death, skills, seed,
 * position, stunt blocks, figures and looks. Each customGui method builds its row anew at every
 * call and acts at once when a button reports a press. What must last between calls lies in the
 * DebugButton, in Expanded and customData, or in the game's own objects. Level, runner and player
 * can be absent, so they are tested before use, often after the button in the same condition so
 * that the button is drawn anyway.
 */
#include "game/debug/RunEntries.h"

#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/debug/DebugRow.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/StringSplitTools.h"
#include "game/foundation/tools/VectorDebugFormat.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/MovementController.h"
#include "game/skills/SkillExecuter.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

constexpr const char* Name = "DebugWindow";

// Null without a level as well as without a runner, so a non-null result also proves that
// LevelController::instance can be used. The callers below rely on that.
MainCharacterController* Runner() {
    return LevelController::instance ? LevelController::instance->MainCharacterController.Get() : nullptr;
}

// Where he stands along the track, moved by so many units.
void MoveRunner(float units) {
    // Only z changes; height and lane position stay as they were.
    GameConstants::PlayerTransform->SetPosition(GameConstants::PlayerTransform->Position() + Vector3(0, 0, units));
}

}  // namespace

void RunEntries::customGui_runSpeed(DebugButton&) {
    if (!Main::instance || !Main::instance->RuntimeStatisticsValues) return;
    // Read once, before any button acts, so everything below works from the count as it was at the
    // start of this call.
    const int step = Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::SpeedIncreaseCount);
    DebugRow row;
    row.Label(90, fmt::format("RunSpeed {}", step + 1));
    // The label shows the count plus one, while SetSpeed takes the count itself: at a count of 3
    // the label says 4 and a press sets 2. At 0 the button is still drawn but does nothing.
    if (row.Button(30, "-") && step > 0 && Runner()) Runner()->SetSpeed(step - 1);
    if (row.Button(30, "+") && Runner()) {
        Runner()->IncreaseSpeed(false);
        // The cap comes before the cast, because 256 would wrap round to 0 in a uint8_t.
        LevelController::instance->BlockGenSpeedIncrease = static_cast<uint8_t>(std::min(step + 1, 255));
    }
    AudioSystem* audio = AudioSystem::instance.Get();
    bool isAdjusted = audio && audio->adjustPitchByTimeScale;
    // The switch stands before the test for audio, so it is drawn even without an audio system.
    // Past this line the state has changed and audio is not null.
    if (!row.Switch(140, "SFX timeScale ON", "SFX timeScale OFF", isAdjusted) || !audio) return;
    audio->adjustPitchByTimeScale = isAdjusted;
    // Sources that already exist are adjusted at once; a scale of 1 takes the time scale out of
    // their pitch again.
    audio->AdjustPitchForAllSources(isAdjusted ? Time::Scale() : 1);
}

void RunEntries::customGui_immortal(DebugButton&) {
    if (!Settings::instance || !Settings::instance->featuresAssetBase) return;
    // A reference to the shared settings, not a copy: the two switches below write straight into
    // what the game holds.
    FeatureOnOff& features = *Settings::instance->featuresAssetBase;
    DebugRow row;
    row.Switch(100, "Immortal on!", "Immortal off", features.Immortal);
    if (row.Button(50, "die")) Die();
    row.Switch(100, "Resume on!", "Resume off", features.AutoResumeRun);
}

void RunEntries::Die() {
    // A non-null Runner() already vouches for the level, so its energyController can be asked for
    // here without another test.
    if (!Runner() || !Runner()->ActiveController || !LevelController::instance->energyController) return;
    LevelController& level = *LevelController::instance;
    // The power and the reason are set before the controller is told to check, so that they are in
    // place when it does.
    level.energyController->SetPower(-1);
    level.reasonOfDeath = "debugWindow";
    level.reasonOfDeathOffset = Vector3(0);
    Runner()->ActiveController->CheckCollisionEnergyDeath();
}

// ---------------------------------------------------------------------------------------------------- power-ups

void RunEntries::customGui_powerup(DebugButton& entry) {
    DebugRow row;
    if (row.Button(150, entry.text)) entry.Expanded = !entry.Expanded;
    if (!entry.Expanded) return;
    for (std::string skill :
         {"DoubleCoins", "Magnet", "FirstPerson", "SuperHero", "Pogostick", "SuperPowers", "DocumentationSkill"}) {
        row.Break(40);
        // The second button is skipped for SuperHero by the short circuit, as that one is laid on
        // the track and has no Elapsed to hold. Both presses are read before either is acted on.
        const bool isPressed = row.Button(200, skill), isForEver = skill != "SuperHero" && row.Button(30, "inf");
        // Goes on with the next skill instead of returning, so that the remaining rows are still
        // drawn without a level.
        if ((!isPressed && !isForEver) || !LevelController::instance) continue;
        if (skill == "SuperHero")
            SpawnSuperHero();
        else
            ExecuteSkill(skill, isForEver);
        DebugWindow::instance->HideUnlessMinimized();
    }
}

void RunEntries::ExecuteSkill(const std::string& skill, bool forEver) {
    DebugLog::Log(Name, DebugLevel::DLevel2, "OnClick_ExecuteSkill {}", skill);
    // The button's text is part of the lookup: "Magnet" becomes "Skill_Magnet", which must match a
    // GlobalType apart from case. A text without a match ends here and starts nothing.
    const auto type = ParseIgnoringCase<GlobalType>("Skill_" + skill);
    if (!type || !Main::instance->skillExecuter) return;
    // The skill starts for both buttons; what follows only changes the elapsed time of its first
    // skill in its first group.
    SkillExecuter::ExecuteItemAssetSkills(*type);
    const auto item = std::dynamic_pointer_cast<ItemAsset>(ResLoad::instance->FindItemAsset(*type));
    if (!forEver || !item || item->SkillGroups.empty() || item->SkillGroups[0].Skills.empty()) return;
    float& elapsed = item->SkillGroups[0].Skills[0]->Elapsed;
    // Adding finite seconds to minus infinity leaves it unchanged, so the elapsed time can't climb
    // to a finite limit. A second press on "inf" finds that value and puts 0 back, from where time
    // counts normally again.
    elapsed = elapsed == -INFINITY ? 0 : -INFINITY;
}

// It lies on the way, a little ahead.
void RunEntries::SpawnSuperHero() {
    constexpr float Ahead = 40;
    if (!GameConstants::PlayerTransform) return;
    const Vector3 place = GameConstants::PlayerTransform->Position() + Vector3(0, 0, Ahead);
    const auto thing =
        ResLoadBase::LoadBundleAsset<Template>("Prefabs/LaneObjects/Collectables/Collectable_SuperHero/01", TemplateEnding, 0);
    // The block is looked up at the new object's z and not at the player's, since 40 units ahead
    // may already be another block. Its node becomes the parent of the copy.
    const Block* block = LevelController::instance->GetBlockFromPositionZ(place.z, false);
    if (!thing || !block) return;
    Node* copy = Instantiate(thing, place, NoRotation, block->node);
    // Both components are optional on the copy; each is marked only if it is found.
    if (auto* object = copy->Get<LaneObject>()) {
        object->isExtraCollectable = 4;
        object->SetEnabled(false);
    }
    if (auto* gift = copy->Get<Collectable>()) gift->debugSpawned = true;
}

// ---------------------------------------------------------------------------------------------------- the track

void RunEntries::customGui_levelGenerationSeed(DebugButton&) {
    if (!Main::instance) return;
    DebugRow row;
    row.Label(50, "Seed");
    // A value comes back only when the field has one to give; otherwise the seed stays as it is.
    if (const auto seed = row.NumberField(200, "seed", Main::instance->LevelGenerationSeed, {0}))
        Main::instance->LevelGenerationSeed = *seed;
}

void RunEntries::customGui_warp(DebugButton&) {
    DebugRow row;
    row.Label(50, "Warp");
    // The step follows the time scale, with a floor of one unit: scale 1 gives 15, 0.5 gives 7.5,
    // and a stopped clock still gives 1, so that the buttons work while paused.
    const float units = std::max(1.0f, 15 * Time::Scale());
    if (row.Button(100, "forward") && GameConstants::PlayerTransform) MoveRunner(units);
    if (row.Button(100, "back") && GameConstants::PlayerTransform) MoveRunner(-units);
}

void RunEntries::customGui_spawnStuntBlock(DebugButton&) {
    DebugRow row;
    row.Label(120, "Spawn stunt block");
    // The button comes first in the condition, so it is drawn in any state; a press counts only
    // with a level whose InitializeState is above 999.
    if (!row.Button(80, "random") || !LevelController::instance || LevelController::instance->InitializeState <= 999) return;
    // A current site without a template gives null, and the press then does nothing.
    if (SiteTemplate* site = SiteTemplate::Of(LevelController::instance->CurrentSite()))
        LevelController::instance->SpawnStuntBlock(*site, -1, TrackDirection::Forward);
}

void RunEntries::customGui_stats(DebugButton& entry) {
    // May be null; the lines that need a level test it, while times and player position are shown
    // without one.
    const LevelController* level = LevelController::instance.Get();
    DebugRow row;
    if (row.Button(60, "Stats")) entry.Expanded = !entry.Expanded;
    if (row.Button(110, "Debug level") && level) level->DebugMe();
    if (!entry.Expanded) return;

    std::string builder;
    // Puts each figure on a line of its own. The format is checked against its arguments when
    // compiling, so a wrong placeholder doesn't build.
    auto show = [&row]<class... Parts>(fmt::format_string<Parts...> format, Parts&&... parts) {
        row.Break(20, 20);
        row.Label(400, fmt::format(format, std::forward<Parts>(parts)...));
    };
    show("block {}", level ? LevelController::GetCurrentBlockString() : "null");
    if (const Node* player = GameConstants::PlayerTransform.Get())
        show("Player pos {}", VectorDebugFormat::Format(player->Position(), builder));
    if (const Camera* camera = MainBase::ActiveCamera.Get())
        show("Camera{} {}", VectorDebugFormat::Format(camera->node->Position(), builder),
             VectorDebugFormat::Format(camera->node->Forward(), builder));
    if (level) {
        show("CurrentGroundY {}", LevelController::GetGroundYPos());
        show("blockSpawnCounter {}", level->checkPlayerPosDistanceCounter);
        show("siteDistanceTimer {}", level->siteDistanceTimer);
        show("siteDistanceTimerH {}", level->siteDistanceTimerOnHold);
        show("blockGenerationHold {}", level->BlockGenerationOnHoldUntil);
        show("reasonOfDeath {}", StringSplitTools::QuoteOrNull(level->reasonOfDeath));
        // Speed and state are asked for only when the level is ready and a controller is active,
        // as both lines go through the runner.
        if (Runner() && Runner()->ActiveController && level->InitializeDone()) {
            show("moveSpeed {}", Runner()->GetMovementSpeed());
            show("moveState {}", NameOf(Runner()->ActiveController->GetMovementState()));
        }
        show("ActiveBlocks count {}", level->ActiveBlocks.size());
    }
    show("deltaTime {:.4f}", Time::Delta());
    show("unscaledDeltaTime {:.4f}", Time::UnscaledDelta());
    show("time {:.3f}", Time::Now());
    show("realtimeSinceStartup {:.3f}", Time::RealNow());
    // The statistics come last because this return drops all that follows it.
    if (!Main::instance || !Main::instance->RuntimeStatisticsValues) return;
    // Starts at 1, leaving out the key with value 0, and stops before COUNT, which is the end mark
    // and no statistic.
    for (int i = 1; i < static_cast<int>(StatValueKey::COUNT); i++)
        show("{} {}", NameOf(static_cast<StatValueKey>(i)),
             Main::instance->RuntimeStatisticsValues->GetStat(static_cast<StatValueKey>(i)));
}

// ---------------------------------------------------------------------------------------------------- how it looks

// The runner without his own shader, to see what that costs.
void RunEntries::customGui_debugShader(DebugButton& entry) {
    using Worn = std::vector<std::pair<Ref<SkinnedMeshRenderer>, std::shared_ptr<Material>>>;
    DebugRow row;
    if (const Node* player = GameConstants::PlayerTransform.Get()) {
        // customData is both the store and the state: it holds the runner's own materials exactly
        // while the plain one is worn.
        const bool isPlain = entry.customData.has_value();
        if (row.Button(170, isPlain ? "Main char shader regular" : "Main char shader custom")) {
            if (isPlain) {
                // The cast must name the very type that was stored, or it throws. A renderer
                // destroyed in the meantime has an empty Ref and is passed over.
                for (const auto& [renderer, material] : std::any_cast<Worn&>(entry.customData))
                    if (renderer) renderer->SetSharedMaterial(material);
                entry.customData.reset();
            } else {
                Worn worn;
                for (auto* renderer : player->GetAllBelow<SkinnedMeshRenderer>()) {
                    // The old material is noted before it is replaced; the other way round, the
                    // plain one would be saved and the runner's own lost.
                    worn.emplace_back(renderer, renderer->SharedMaterial());
                    renderer->SetSharedMaterial(Material::World());
                }
                entry.customData = std::move(worn);
            }
        }
    }
    if (!row.Button(80, "toggle ui")) return;
    // Expanded doesn't unfold anything here: true means that the interface's resources are
    // switched off, hence the negation below.
    entry.Expanded = !entry.Expanded;
    if (UIController::instance) UIController::instance->EnableDisableResources(!entry.Expanded);
}

}  // namespace game
