// ResourceService: the configuration in force, and content that is kept ready.
#pragma once

#include <memory>
#include <string>

#include "engine/audio/AudioClip.h"
#include "game/app/services/Service.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/MissionType.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/SpriteId.h"
#include "game/config/enums/ThemeType.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Sprite;
}

namespace game {

class BundleAssetLoad;
class DailyMissionsAsset;
class GeneralConfigsAsset;
class MissionsAsset;
enum class SoundEffectId : int32_t;

class ResourceService : public Service<ResourceService> {
public:
    virtual ~ResourceService() = default;

    // Without a configuration, the defaults of its class.
    virtual const GeneralConfigsAsset& GetGeneralConfigs() const;
    virtual const MissionsAsset& GetMissions() const;
    virtual const DailyMissionsAsset& GetDailyMissions() const;
    virtual MissionType GetMissionType(MissionGoal) const { return MissionType::None; }
    // Who stands behind a character that is another one in disguise.
    virtual CharacterType GetCharacterOriginalType(CharacterType character) const { return character; }

    // What the game can't be played without and that is missing or unreadable; empty when all is there.
    virtual std::string FindMissingContent() const { return ""; }

    virtual ThemeType GetThemeFromSite(SiteId) const { return ThemeType::None; }
    // Whether the track has this place.
    virtual bool HasSiteTemplate(SiteId) const { return true; }
    virtual LaneObjectAssetType GetLaneObjectAssetType(LaneObjectType) const { return LaneObjectAssetType::None; }

    // None for a picture that there isn't.
    virtual std::shared_ptr<Sprite> GetImage(SpriteId) const { return nullptr; }
    virtual std::shared_ptr<BundleAssetLoad> GetImageAsync(SpriteId) const { return nullptr; }

    // Items, sites and configurations are there.
    virtual bool IsFirstLoadDone() const { return true; }
    // None while it isn't loaded.
    virtual std::shared_ptr<AudioClip> getAudioEffectClip(SoundEffectId) const { return nullptr; }
    virtual void ClearLaneObjectCache() {}
};

// The configuration in force, for all who read it.
const GeneralConfigsAsset& Configs();

}  // namespace game
