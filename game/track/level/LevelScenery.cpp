/*
 * Blends the fog between sites, swaps the sky, and chooses what stands behind the road while
 * running or in space. A site change sets the next site and restarts SiteCustomColorEffect at 0;
 * BlendFog must then be called with the elapsed time until it reaches 1 and the next site becomes
 * the current one. The sky loads independently and is swapped in by the same call. Both mode
 * changes also set the shared CurrentGroundY.
 */
#include "game/track/level/LevelScenery.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/config/GameConstants.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/render/Background.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/runner/modes/SuperHeroController.h"
#include "game/track/LevelController.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

constexpr float BlendSeconds = 1;
const PropertyId colorEffect{"_ColorEffect"};

void Show(const Ref<Node>& node, bool show) {
    if (node) node->SetActive(show);
}

}  // namespace

LevelController& LevelScenery::Controller() {
    return static_cast<LevelController&>(*this);
}

// ---------------------------------------------------------------------------------------------------- fog

void LevelScenery::ChangeFogSiteTemplate(SiteTemplate* site) {
    // Naming the same site again must not restart a blend in progress.
    if (!site || site == NextSiteTemplateForFog) return;
    // The first site has nothing to blend from, so it serves as both ends.
    if (!SiteTemplateForFog) SiteTemplateForFog = site;
    NextSiteTemplateForFog = site;
    SiteCustomColorEffect = 0;
    // A newer request replaces a pending one, so only the latest site's sky will be shown.
    nextSky = ResLoadBase::LoadBundleAssetAsync("Prefabs/Skies/" + NameOf(site->site), TemplateEnding, 0, 1);
    CheckBackground(*site);
}

void LevelScenery::SetFogSiteTemplate(SiteTemplate* site) {
    ChangeFogSiteTemplate(site);
    // Skips the blend by making both ends equal. The sky still arrives later through BlendFog.
    SiteTemplateForFog = NextSiteTemplateForFog;
    SiteCustomColorEffect = 1;
}

void LevelScenery::BlendFog(float seconds) {
    // Checked before the early return, because loading may outlast the blend.
    if (nextSky && nextSky->IsDone()) ShowNextSky();
    if (SiteCustomColorEffect >= 1) return;
    SiteCustomColorEffect += seconds / BlendSeconds;
    if (SiteCustomColorEffect < 1) return;
    // The last step usually overshoots, as from 0.98 by 0.03 to 1.01, and is cut to exactly 1.
    SiteCustomColorEffect = 1;
    SiteTemplateForFog = NextSiteTemplateForFog;
}

// ---------------------------------------------------------------------------------------------------- what stands behind

void LevelScenery::CheckBackground(const SiteTemplate& site) {
    // Where the fog colour is the background, a plain surface in that colour replaces the scenery.
    const bool onlyColor = site.FogColorIsBackgroundColor;
    if (Controller().levelBackground) Controller().levelBackground->node->SetActive(!onlyColor);
    CameraController* rig = CameraController::instance.Get();
    Node* plain = rig ? rig->runBackground.Get() : nullptr;
    if (!plain) return;
    plain->SetActive(onlyColor);
    auto* renderer = plain->Child(0) ? plain->Child(0)->Get<Renderer>() : nullptr;
    if (!renderer) return;
    const std::shared_ptr<Material>& material = renderer->OwnMaterial();
    material->SetColor(Material::ColorId, onlyColor ? site.FogColor : Color());
    material->SetFloat(colorEffect, onlyColor ? 1 : 0);
}

void LevelScenery::ShowNextSky() {
    // This pointer keeps the template alive after the queue forgets it. The path must be read
    // before nextSky is cleared.
    std::shared_ptr<Template> sky = nextSky->GetTransform();
    ResLoadBase::asyncLoadQueue->Forget(nextSky->path);
    nextSky = nullptr;
    auto* renderer = sky ? sky->root->Get<MeshRenderer>() : nullptr;
    if (renderer && Controller().levelBackground) Controller().levelBackground->ShowSky(renderer->mesh);
}

void LevelScenery::ChangeToRunBackground() {
    Show(CameraController::instance->runBackground, false);
    Show(CameraController::instance->spaceBackground, false);
    if (Controller().levelBackground) Controller().levelBackground->node->SetActive(true);
    // Where he is; new blocks may already be those of another place.
    if (!SiteTemplateForFog) return;
    // Comes after the scenery is switched on, since the site may demand the plain colour and
    // switch it off again.
    CheckBackground(*SiteTemplateForFog);
    // Restores the ground height that space mode replaced.
    LevelController::CurrentGroundY = SiteTemplateForFog->GroundY();
}

void LevelScenery::ChangeToSpaceBackground() {
    CameraController& rig = *CameraController::instance;
    Show(rig.runBackground, false);
    if (Controller().levelBackground) Controller().levelBackground->node->SetActive(false);
    Show(rig.spaceBackground, true);

    constexpr int Stars = 1;
    Node* stars = rig.spaceBackground ? rig.spaceBackground->Child(Stars) : nullptr;
    if (auto* sprite = stars ? stars->Get<SpriteRenderer>() : nullptr) {
        auto* lerp = stars->Get<TransformLerp>();
        // With equal start and end scales, the lerp holds the fitted size instead of changing it.
        lerp->StartScale = lerp->EndScale = GameplayHelpers::GetSpriteFitScale(*sprite, true);
    }
    MainCharacterController& runner = *Controller().MainCharacterController;
    runner.BasicRunner->CheckStartingBlockSpeedup();
    // Heights of layers are now measured from where the flight starts.
    LevelController::CurrentGroundY = runner.SuperHeroRunner->FlyStartPosition.y;
}

void LevelScenery::BackgroundFollow() {
    const Node* runner = GameConstants::PlayerTransform.Get();
    const Background* background = Controller().levelBackground.Get();
    if (!runner || !background) return;
    // Only z follows the runner, so changing lanes or jumping does not move the background.
    background->node->SetLocalPosition({0, background->backgroundYPos, runner->Position().z + background->backgroundZPos});
}

}  // namespace game
