/*
 * Plays the background sound of the place that is heard and cross-fades when it changes. Two
 * sources take turns: GoTo swaps them and starts loading, and OnUpdate plays the clip once it is
 * there while the old one fades out.
 */
#include "game/track/PlaceSound.h"

#include "engine/core/Math.h"
#include "engine/core/Time.h"
#include "game/app/services/PlayerDataService.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/ResLoadBase.h"
#include "game/track/LevelController.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

SiteId HeardPlace() {
    const LevelController* level = LevelController::instance.Get();
    if (!level || !level->NextSiteTemplateForFog || level->CurrentGameMode == GameMode::SuperHero) return SiteId::None;
    return level->NextSiteTemplateForFog->site;
}

}  // namespace

void PlaceSound::OnCreate() {
    // The volume set beforehand becomes the target, as playback starts from silence.
    fullVolume = sound->volume;
    sound->volume = 0;
}

void PlaceSound::GoTo(SiteId next) {
    place = next;
    // The source that was still leaving is cut off and used again, and a load for the former place
    // is dropped unplayed.
    std::swap(sound, leavingSound);
    sound->Stop();
    sound->clip = nullptr;
    sound->volume = 0;
    load = next == SiteId::None ? nullptr : ResLoadBase::LoadBundleAssetAsync("Audio/Place/" + NameOf(next), ".wav", 0, 1);
}

void PlaceSound::OnUpdate() {
    if (const SiteId heard = HeardPlace(); heard != place) GoTo(heard);
    if (load && load->IsDone()) {
        sound->clip = load->Get<AudioClip>();
        sound->Play();
        ResLoadBase::bundleAudio->Forget(load->path);
        load = nullptr;
    }

    // Real time, so fades go on during a pause.
    const float step = fullVolume * Time::UnscaledDelta() / fadeTime;
    const bool isHeard = sound->clip && PlayerDataService::Get().isEffectSoundsEnabled();
    sound->volume = MoveTowards(sound->volume, isHeard ? fullVolume : 0, step);
    leavingSound->volume = MoveTowards(leavingSound->volume, 0, step);
    if (leavingSound->volume > 0 || !leavingSound->clip) return;
    leavingSound->Stop();
    leavingSound->clip = nullptr;
}

}  // namespace game
