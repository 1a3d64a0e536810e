// PlaceSound: what one hears of the place that the run leads through: wind, birds, machines. It goes over softly from one place
// to the next, and falls silent while the runner flies through space.
#pragma once

#include <memory>

#include "engine/audio/AudioSource.h"
#include "game/config/enums/SiteId.h"
#include "game/foundation/Namespace.h"

namespace game {

class BundleAssetLoad;

class PlaceSound final : public Component {
public:
    Ref<AudioSource> sound, leavingSound;  // as loud as it becomes
    float fadeTime = 1.5f;                 // seconds
    FIELDS(sound, leavingSound, fadeTime)

    void OnCreate() override;
    void OnUpdate() override;

private:
    void GoTo(SiteId next);

    SiteId place = SiteId::None;
    std::shared_ptr<BundleAssetLoad> load;  // none once it plays
    float fullVolume = 1;
};

}  // namespace game
