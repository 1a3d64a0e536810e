// ResLoad: where everybody finds the configuration in force and the content of the game.
//
// It stands in the scene "init" and lives as long as the program. It knows under which path each thing lies, loads items,
// sites and short sounds at its start, and keeps the templates of a run until that is over.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "game/app/services/ResourceService.h"
#include "game/config/enums/EffectId.h"
#include "game/config/enums/GlobalType.h"
#include "game/config/enums/LoadedImageId.h"
#include "game/config/enums/MusicTrack.h"
#include "game/config/enums/RepairableType.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/jobs/NumberedTemplateLoadJob.h"
#include "game/foundation/tools/KeyTable.h"

namespace game {

class AccessoriesAsset;
class AudioBaseAsset;
class BlockTemplate;
class CharacterInfoAsset;
class CurrenciesAsset;
class GlobalTypeInfoAsset;
class ItemAssetBase;
class LaneObjectInfoAsset;
class MissionFixesAsset;
class MissionsInfoAsset;
class SaveValueLimitsAsset;
class SiteTemplateBase;
class SpritesLinkerAsset;
class ThemeInfoAsset;
enum class BlockId : int32_t;
struct CharacterInfo;

class ResLoad final : public ResLoadBase, public ResourceService {
public:
    static inline Ref<ResLoad> instance;
    static inline bool debugAssetBundlesOnStartup = false;  // set in the debug window, for whoever looks into bundles

    // ---- configuration, given by the scene
    std::shared_ptr<GeneralConfigsAsset> GeneralConfigs;  // in force: the shipped one, the server's, or a copy of either
    std::shared_ptr<GlobalTypeInfoAsset> globalTypeInfoAsset;
    std::shared_ptr<SaveValueLimitsAsset> saveValueLimitsAsset;
    std::shared_ptr<Asset> ShaderWarmup;  // what the renderer prepares at the start
    std::shared_ptr<SpritesLinkerAsset> spritesLinkerAsset;
    std::shared_ptr<CharacterInfoAsset> characterInfoAsset;
    std::shared_ptr<LaneObjectInfoAsset> laneObjectInfoAsset;
    std::shared_ptr<game::MissionFixesAsset> MissionFixesAsset;
    std::shared_ptr<ThemeInfoAsset> themeInfoAsset;
    std::shared_ptr<MissionsAsset> missionsAsset;  // in force
    std::shared_ptr<MissionsInfoAsset> missionsInfoAsset;
    std::shared_ptr<DailyMissionsAsset> dailyMissionsAsset;
    std::shared_ptr<CurrenciesAsset> currenciesAsset;
    std::shared_ptr<AccessoriesAsset> accessoriesAsset;
    std::shared_ptr<AudioBaseAsset> audioBase;
    FIELDS(GeneralConfigs, globalTypeInfoAsset, saveValueLimitsAsset, ShaderWarmup, spritesLinkerAsset, characterInfoAsset,
           laneObjectInfoAsset, MissionFixesAsset, themeInfoAsset, missionsAsset, missionsInfoAsset, dailyMissionsAsset,
           currenciesAsset, accessoriesAsset, audioBase)

    // Before any A/B group; none until the first one is looked for.
    std::shared_ptr<GeneralConfigsAsset> GeneralConfigsOriginal;
    std::shared_ptr<MissionsAsset> missionsAssetOriginal;

    // Takes a configuration from the server, if it is newer than the shipped one. Without data the shipped one is back.
    // Only "GeneralConfigs" can be replaced.
    void OverrideAsset(const std::string& fieldName, int16_t version, std::span<const uint8_t> data);
    // Finds the player's group, and puts a copy of the configuration into force that does what the group says. In no group
    // the configuration itself is in force.
    void ApplyAbTests();
    // Brings characters, sites and the player's missions in line with the configuration in force.
    void ApplyGeneralConfigs();

    // ---- loaded at the start
    bool FirstLoadDone = false;
    std::array<std::shared_ptr<SiteTemplateBase>, static_cast<size_t>(SiteId::COUNT)> SiteTemplates;  // by site
    std::vector<std::shared_ptr<ItemAssetBase>> ItemAssetsList;
    std::unordered_map<GlobalType, std::shared_ptr<ItemAssetBase>> ItemAssetsDict;
    std::unordered_map<SoundEffectId, std::shared_ptr<AudioClip>> soundEffectClips;

    std::string FindMissingContent() const override;
    std::shared_ptr<ItemAssetBase> FindItemAsset(GlobalType type) const;
    // Searches all sites.
    const BlockTemplate* FindBlockTemplate(BlockId identifier) const;
    std::shared_ptr<AudioClip> getAudioMusicClip(MusicTrack track) const;

    // ---- pictures, by id or by what they show. None where there is none.
    std::shared_ptr<Sprite> GetImage(SpriteId id) const override;
    std::shared_ptr<BundleAssetLoad> GetImageAsync(SpriteId id) const override;
    std::shared_ptr<Sprite> GetImageWithGlobalType(GlobalType type) const;
    std::shared_ptr<BundleAssetLoad> GetImageWithGlobalTypeAsync(GlobalType type) const;  // may be none itself
    std::shared_ptr<Sprite> GetLoadedImage(LoadedImageId id) const;
    std::shared_ptr<Sprite> GetLoadedImage(std::string_view name) const;

    // ---- what the tables say
    const CharacterInfo& GetCharacterInfo(CharacterType character) const;
    MissionType GetMissionType(MissionGoal goal) const override;
    CharacterType GetCharacterOriginalType(CharacterType character) const override;
    LaneObjectAssetType GetLaneObjectAssetType(LaneObjectType type) const override;
    bool IsLaneObjectPowerUp(LaneObjectType type) const;
    ThemeType GetThemeFromSite(SiteId site) const override;
    bool HasSiteTemplate(SiteId site) const override { return SiteTemplates.at(static_cast<size_t>(site)) != nullptr; }
    // What the mission of the run asks for; None in a free run.
    LaneObjectType GetCurrentMissionTargetType() const;

    // ---- paths of templates, without their ending
    std::string GetTemplatePath(GlobalType type) const;
    static std::string GetEffectTemplatePath(EffectId id);
    static std::string GetSiteTemplatePath(SiteId site);
    // Empty for what is neither collectable nor obstacle. `shared`: by all sites of the theme.
    std::string GetLaneObjectPath(SiteId site, LaneObjectType type, bool shared, int variant) const;

    // ---- templates. What was loaded for a run is kept until ClearLaneObjectCache, or until the track has left its site.
    using Templates = NumberedTemplateLoadJob::Templates;
    std::shared_ptr<Template> GetLaneObject(SiteId site, LaneObjectType type, bool shared, int variant) const;
    // None when there is no path.
    std::shared_ptr<BundleAssetLoad> GetLaneObjectAsync(SiteId site, LaneObjectType type, bool shared, int variant) const;
    std::shared_ptr<Template> GetLaneObjectCached(SiteId site, LaneObjectType type, bool shared, int variant) const;
    void AddLaneObjectCached(SiteId site, LaneObjectType type, bool shared, int variant, std::shared_ptr<Template> added);
    static uint32_t GetLaneObjectKey(LaneObjectType type, bool shared, int variant);

    std::shared_ptr<Template> GetSiteTerrainCached(SiteId site, int index) const;
    void AddSiteTerrainCached(SiteId site, int index, std::shared_ptr<Template> added);
    std::shared_ptr<Template> GetLanePartCached(SiteId site, int index) const;
    void AddLanePartCached(SiteId site, int index, std::shared_ptr<Template> added);
    std::shared_ptr<Template> GetPropCached(SiteId site, LaneObjectType type) const;
    void AddPropCached(SiteId site, LaneObjectType type, std::shared_ptr<Template> added);
    void ClearSiteCache(SiteId site);

    std::shared_ptr<Template> LoadEffect(EffectId id);
    static std::shared_ptr<Template> GetRepairableObject(RepairableType type);
    using ResLoadBase::LoadAndInstantiateTemplateToWorldPosAsync;
    std::shared_ptr<TemplateInstantiateJob> LoadAndInstantiateTemplateToWorldPosAsync(
        GlobalType type, Node* parent, const Vector3& position, const Quaternion& rotation,
        FrameJobScheduler* scheduler = nullptr, int pathIndex = 0, uint8_t weight = 1) const;

    ShortKeyTable<std::shared_ptr<Templates>> DictToCollectableTemplateArray{20};  // by type, then by variant
    void InitCollectableTemplateTable();

    // ---- for the application core
    const GeneralConfigsAsset& GetGeneralConfigs() const override;
    const MissionsAsset& GetMissions() const override;
    const DailyMissionsAsset& GetDailyMissions() const override;
    bool IsFirstLoadDone() const override { return FirstLoadDone; }
    std::shared_ptr<AudioClip> getAudioEffectClip(SoundEffectId id) const override;
    void ClearLaneObjectCache() override;

    void OnCreate() override;
    void OnStart() override;
    bool ShouldFailLoad() override;
    void ShowAssetMessage(const std::string& fieldName, const std::string& text) override;

private:
    template <class Key>
    using TemplateMap = std::unordered_map<Key, std::shared_ptr<Template>>;

    Routine LoadItemAssetsRoutine();
    void AddItem(const std::shared_ptr<ItemAssetBase>& item);
    Routine LoadSoundEffectClipsRoutine(std::vector<SoundEffectId> effects);

    std::shared_ptr<GeneralConfigsAsset> shippedGeneralConfigs;  // known once the server has sent others
    RoutineScheduler ownRoutines;

    // By site.
    ShortKeyTable<std::shared_ptr<TemplateMap<uint32_t>>> laneObjectCache{5};
    ShortKeyTable<std::shared_ptr<Templates>> siteTerrainCache{3}, lanePartCache{3};
    ShortKeyTable<std::shared_ptr<TemplateMap<LaneObjectType>>> propCache{2};
    ShortKeyTable<std::shared_ptr<Template>> effectCache{35};  // by effect
};

}  // namespace game
