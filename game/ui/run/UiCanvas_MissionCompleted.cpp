/*
 * Shows the result of a won mission: init places the panel's own cameras at the active one and
 * starts a routine that fades the background in over the world. When the fade ends or a touch cuts
 * it short, Reveal fills in stunt points and rewards from the run session and switches the main
 * camera off. Touch and routine share revealDone: a touch that finds it unset just sets it, one
 * that finds it set loads the menu and closes. OnClosing gives the main camera back.
 */
#include "game/ui/run/UiCanvas_MissionCompleted.h"

#include "engine/core/Time.h"
#include "engine/scene/Template.h"
#include "game/app/Main.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/MissionsAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"
#include "game/track/level/LevelRunEnd.h"

namespace game {

namespace {

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

}  // namespace

void UiCanvas_MissionCompleted::init(const PanelArgs&, const PanelLoads&) {
    const CameraController& rig = *CameraController::instance;
    // Read once and kept for later panels, because LookAtRunner moves this same camera. With a
    // height of 3 and the dolly at 5 it ends up at 8; reading that again would add the dolly twice
    // and give 13.
    if (std::isnan(missionCompleteCameraHeight))
        missionCompleteCameraHeight = rig.menuCameras->MenuMissionCompleteCamera->node->Position().y;
    backgroundColor = BGImage->color;
    for (const Ref<Camera>& camera : {PanelCamera, CharacterCamera}) {
        if (!camera || !MainBase::ActiveCamera) continue;
        const Node& view = *MainBase::ActiveCamera->node;
        // Without a parent they no longer go away with the panel's node, so OnClosing has to
        // destroy them.
        camera->node->SetParent(nullptr);
        camera->fieldOfView = MainBase::ActiveCamera->fieldOfView;
        camera->node->SetPlace(view.Position(), view.Rotation());
        camera->node->SetLocalScale(view.LocalScale());
    }
    ownRoutines.Start(MissionCompletedRevealRoutine());
}

void UiCanvas_MissionCompleted::LookAtRunner() {
    CameraController& rig = *CameraController::instance;
    rig.mainCamera->layers = GameConstants::LayerMask_Default | GameConstants::LayerMask_Ramp |
                             GameConstants::LayerMask_Collectable | GameConstants::LayerMask_Trigger |
                             GameConstants::LayerMask_Obstacle;
    Node& view = *rig.menuCameras->MenuMissionCompleteCamera->node;
    const float dolly = rig.runningCameraDolly ? rig.runningCameraDolly->node->Position().y : 0;
    // Taken before the menu camera is activated below, so the view keeps the depth that the run
    // had; x stays as the menu camera has it.
    const float z = MainBase::ActiveCamera ? MainBase::ActiveCamera->node->Position().z : view.Position().z;
    view.SetPosition({view.Position().x, dolly + missionCompleteCameraHeight, z});
    rig.EnableMenuCameras();
    rig.ActivateMenuMissionCompleteCamera();
}

Routine UiCanvas_MissionCompleted::MissionCompletedRevealRoutine() {
    constexpr float Duration = 3;       // seconds
    constexpr float TakesInput = 0.3f;  // from that share of it on

    LookAtRunner();
    // Ends at a full share or as soon as ButtonMissionCompleted has set revealDone; both ways lead
    // to the one call of Reveal. Touches count from a share above 0.3, which is about 0.9 of the 3
    // seconds.
    for (float share = 0; share < 1 && !revealDone;) {
        if (share > TakesInput && GraphicRaycaster) GraphicRaycaster->SetEnabled(true);
        BGImage->color = backgroundColor;
        BGImage->color.a = share;
        co_await NextFrame();
        share = std::min(1.0f, share + Time::Delta() / Duration);
    }
    Reveal();
}

void UiCanvas_MissionCompleted::Reveal() {
    // Set here too for a fade that ran to its end, so that the next touch leaves instead of being
    // spent on the reveal.
    revealDone = true;
    BGImage->color.a = 1;
    if (GraphicRaycaster) GraphicRaycaster->SetEnabled(true);
    const int points = Run().GetStat(StatValueKey::StuntScoreGained);
    Write(StuntScoreAmountText, std::to_string(points));
    Write(StuntCoinsText, std::to_string(LevelRunEnd::ConvertStuntScoreToCoins(points)));
    Show(StuntScoresRect, Data().GetCompletedMissionsCount() > 1);
    ShowRewards();
    // The background is opaque by now, so the world behind it need not be drawn. OnClosing
    // switches the camera on again.
    CameraController::instance->mainCamera->SetEnabled(false);
    Show(GoodJobHolder, true);
}

void UiCanvas_MissionCompleted::ShowRewards() {
    Show(RewardsText, true);
    const std::vector<Mission>& missions = ResLoad::instance->GetMissions().Missions;
    const int index = Run().MissionIndex;
    if (index < 0 || index >= static_cast<int>(missions.size())) return;
    // With rewards for 2 stars and a completion of 3 no rows are made; a completion of 2 still
    // passes.
    if (missions[index].completion > static_cast<int>(missions[index].MissionRewards.size())) return;
    bool hasUnlocks = false;
    // The |= calls AddReward for each reward even after an unlock was found; a short-circuiting ||
    // would drop the rows that follow.
    for (const Value& reward : Run().MissionRewards) hasUnlocks |= AddReward(reward);
    Show(UnlocksRect, hasUnlocks);
}

// Builds one row from the template. For an unlock, Amount is the id of the thing and picks its
// picture, so no number is written; for the rest it is a count, and 5 reads "x5".
bool UiCanvas_MissionCompleted::AddReward(const Value& reward) {
    const ResLoad& content = *ResLoad::instance;
    std::shared_ptr<Sprite> picture;
    bool isUnlock = true;
    switch (reward.Type) {
        case GlobalType::Reward_UnlockPowerUp:
            picture = content.GetImageWithGlobalType(static_cast<GlobalType>(reward.Amount));
            break;
        case GlobalType::Reward_UnlockSite:
            picture = content.themeInfoAsset->GetSiteIcon(static_cast<SiteId>(reward.Amount));
            break;
        case GlobalType::Reward_UnlockAccessory:
            picture = content.accessoriesAsset->GetAccessoryImage(static_cast<AccessoryType>(reward.Amount));
            break;
        case GlobalType::Reward_UnlockCharacter:
            picture = content.characterInfoAsset->GetCharacterIcon(static_cast<CharacterType>(reward.Amount));
            break;
        default:
            picture = content.GetImageWithGlobalType(reward.Type);
            isUnlock = false;
    }
    Node* row = Instantiate(RewardTemplate->node, isUnlock ? UnlocksLayout.Get() : RewardsLayout.Get());
    auto& shown = *row->Get<game::RewardTemplate>();
    shown.RewardImage->sprite = picture;
    shown.RewardImage->SetEnabled(picture != nullptr);
    Write(shown.RewardAmountText, isUnlock ? "" : fmt::format("x{}", reward.Amount));
    if (isUnlock && NewStamp) Instantiate(NewStamp.Get(), row)->SetActive(true);
    // The template is off and so is its copy, hence the row is switched on once it is filled.
    Show(row, true);
    return isUnlock;
}

void UiCanvas_MissionCompleted::ButtonMissionCompleted() {
    if (isClosing()) return;
    // The first touch during the fade stops here, and the routine does the reveal when it next
    // runs.
    if (!std::exchange(revealDone, true)) return;
    Main::instance->loadMenuMissionCompleted();
    Close(false, false);
}

void UiCanvas_MissionCompleted::OnClosing() {
    // Comes first, so that a routine still waiting cannot reach Reveal and switch the main camera
    // off again.
    ownRoutines.KillAll();
    if (CameraController::instance) {
        CameraController::instance->mainCamera->SetEnabled(true);
        // All bits set: the camera draws every layer again, not just those chosen in LookAtRunner.
        CameraController::instance->mainCamera->layers = -1;
    }
    for (const Ref<Camera>& camera : {PanelCamera, CharacterCamera}) {
        if (!camera) continue;
        camera->node->SetActive(false);
        SceneTools::Destroy(camera->node);
    }
}

}  // namespace game
