/*
 * Loads the game's shared content, such as configuration, items, sites, sounds and templates, and
 * hands it out. OnCreate publishes the instance and prepares the collectable table; OnStart begins
 * loads that take several frames and end with the general configuration applied and FirstLoadDone
 * set. A configuration from the server only takes the place of the current one, while ApplyAbTests
 * goes back to the originals, lays the player's group over a copy and applies the result. Lane
 * objects, terrain, lane parts and props are cached by site, so that one site can be dropped
 * without the others.
 */
#include "game/resources/ResLoad.h"

#include <charconv>

#include "engine/assets/AssetKinds.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/platform/Application.h"
#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/ItemAssetBase.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/SiteTemplateBase.h"
#include "game/config/SpritesLinkerAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/DebugSaveKey.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/EnumPrefs.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/Int24.h"
#include "game/resources/GeneralConfigsUser.h"

namespace game {

namespace {

template <class Cache>
void Clear(Cache& cache) {
    // A fresh table of the starting capacity takes the place of the old one, which lets go of all
    // its entries at once.
    cache = Cache(cache.StartCapacity);
}

// What the table holds for the site; made when there is nothing yet.
template <class Content, class... Arguments>
Content& ContentFor(ShortKeyTable<std::shared_ptr<Content>>& cache, SiteId site, const Arguments&... arguments) {
    // The arguments count only for the first call of a site; later calls get the content that is
    // there, whatever they pass.
    auto key = static_cast<int16_t>(site);
    if (!cache.Get(key)) cache.AddOrReuse(key, std::make_shared<Content>(arguments...));
    return *cache.Get(key);
}

// Unlike ContentFor, a lookup adds nothing: a site without a map and a key without an entry both
// give null.
template <class Map, class Key>
std::shared_ptr<Template> FindIn(const ShortKeyTable<std::shared_ptr<Map>>& cache, SiteId site, Key key) {
    std::shared_ptr<Map> map = cache.Get(static_cast<int16_t>(site));
    if (!map) return nullptr;
    auto found = map->find(key);
    return found == map->end() ? nullptr : found->second;
}

std::shared_ptr<Template> FindAt(const ShortKeyTable<std::shared_ptr<ResLoad::Templates>>& cache, SiteId site, int index) {
    std::shared_ptr<ResLoad::Templates> templates = cache.Get(static_cast<int16_t>(site));
    return templates ? templates->Get(index) : nullptr;
}

// None for a type without an entry.
const GlobalTypeInfo* InfoOf(GlobalType type, const std::shared_ptr<GlobalTypeInfoAsset>& table) {
    // The type's value is its row in the table. A type beyond the table's end gives null, and so
    // does a table that isn't loaded.
    auto index = static_cast<size_t>(type);
    return table && type > GlobalType::None && index < table->infos.size() ? &table->infos[index] : nullptr;
}

// The first group to whose share, after those before it, the player belongs; -1 for none. The second half of his
// identifier decides.
int GroupOf(const std::vector<AbTestGroup>& groups, const std::string& guid) {
    // This stays 0 when the text doesn't begin with a hexadecimal digit, as with an empty
    // identifier; such a player falls into the first group with a share above 0.
    uint64_t player = 0;
    const char* end = guid.data() + guid.size();
    // Sixteen hexadecimal digits just fill 64 bits, so the number can't overflow. A shorter
    // identifier is taken whole.
    std::from_chars(end - std::min<size_t>(16, guid.size()), end, player, 16);
    int share = 0;
    for (size_t i = 0; i < groups.size(); i++) {
        share += groups[i].percentageOfUsers;
        // With shares of 10 and 20, a remainder of 25 is not below 10 but below 30, so the group
        // is 1; a remainder of 40 gives -1.
        if (share > static_cast<int>(player % 100)) return static_cast<int>(i);
    }
    return -1;
}

}  // namespace

// ------------------------------------------------------------------------------------------ start

void ResLoad::OnCreate() {
    ResLoadBase::OnCreate();
    instance = this;
    ResourceService::Use(this);
    InitCollectableTemplateTable();
}

// Names the first piece of content that isn't there, or gives an empty text when nothing is
// lacking. The lists are tested before their entries, as a list that isn't loaded can't be walked.
std::string ResLoad::FindMissingContent() const {
    // One entry fewer than COUNT is enough here: a COUNT of 10 needs 9 characters. The sites below
    // need the full number.
    if (!characterInfoAsset || characterInfoAsset->Characters.size() + 1 < static_cast<size_t>(CharacterType::COUNT))
        return "Characters.asset";
    for (const CharacterInfo& character : characterInfoAsset->Characters)
        if (!character.characterModelAsset) return fmt::format("Characters/{}.asset", NameOf(character.Character));
    if (!themeInfoAsset || themeInfoAsset->SiteInfos.size() < static_cast<size_t>(SiteId::COUNT)) return "Sites.asset";
    // Untyped pointers will do, since the loop only asks whether they are null.
    const std::pair<const char*, const void*> others[] = {
        {"GeneralConfigs.asset", GeneralConfigs.get()},       {"GlobalTypeInfos.asset", globalTypeInfoAsset.get()},
        {"LaneObjectInfos.asset", laneObjectInfoAsset.get()}, {"Missions.asset", missionsAsset.get()},
        {"MissionInfos.asset", missionsInfoAsset.get()},      {"DailyMissions.asset", dailyMissionsAsset.get()},
        {"Currencies.asset", currenciesAsset.get()},          {"Accessories.asset", accessoriesAsset.get()}};
    for (auto [name, asset] : others)
        if (!asset) return name;
    return "";
}

// The two routines run side by side. FirstLoadDone speaks only for the items and sites, not for
// the sound effects.
void ResLoad::OnStart() {
    if (Settings::features().debug_window) {
        EnumPrefs<DebugSaveKey> save;
        asyncLoadQueue->disableUpdate = save.GetBool(DebugSaveKey::AsyncLoadPaused_Bool, false);
        // The setting is saved as a whole number of thousandths: 250 becomes 0.25.
        asyncLoadQueue->randomSlowLoad = static_cast<float>(save.GetInt(DebugSaveKey::SlowDiskSimulation_Int, 0)) / 1000;
    }
    if (audioBase) ownRoutines.Start(LoadSoundEffectClipsRoutine(audioBase->effectClips));
    ownRoutines.Start(LoadItemAssetsRoutine());
}

// All items are requested at once but awaited in the order of their types, so ItemAssetsList keeps
// that order whichever load ends first. The sites are requested only after the items are in.
Routine ResLoad::LoadItemAssetsRoutine() {
    std::vector<std::shared_ptr<BundleAssetLoad>> items;
    for (size_t i = 1; globalTypeInfoAsset && i < globalTypeInfoAsset->infos.size(); i++)
        if (globalTypeInfoAsset->infos[i].flags.Has(GlobalTypeFlag::HasItemAsset))
            items.push_back(LoadBundleAssetAsync("XFiles/Items/" + NameOf(static_cast<GlobalType>(i)), ".asset", 0, 1));
    engine::Log::Info("firstLoad1");
    for (auto& load : items) {
        while (!load->IsDone()) co_await NextFrame();
        engine::Log::Info("firstLoad5");
        // An item that didn't load is left out, and the others go on.
        if (auto item = load->Get<ItemAssetBase>()) AddItem(item);
    }

    // The empty request at index 0 lets this list and SiteTemplates share their indices.
    std::vector<std::shared_ptr<BundleAssetLoad>> sites(1);
    for (size_t site = 1; site < SiteTemplates.size(); site++)
        sites.push_back(LoadBundleAssetAsync(GetSiteTemplatePath(static_cast<SiteId>(site)), ".asset", 0, 0));
    bundleConfig->StartLoads();
    engine::Log::Info("firstLoad2");
    for (size_t site = 1; site < SiteTemplates.size(); site++) {
        while (!sites[site]->IsDone()) co_await NextFrame();
        // This may be null after a failed load, which is why later loops over the sites test each
        // one.
        SiteTemplates[site] = sites[site]->Get<SiteTemplateBase>();
    }
    engine::Log::Info("firstLoad3");
    co_await NextFrame();

    engine::Log::Info("firstLoad4");
    // Has to come before the loop below, so that the configured weights are in the sites when
    // InitWeights runs.
    ApplyGeneralConfigs();
    for (auto& site : SiteTemplates) {
        if (!site) continue;
        site->BuildIndexLists();
        site->InitWeights();
    }
    // Set at the very end, when the items, the sites and their weights are in place.
    FirstLoadDone = true;
}

void ResLoad::AddItem(const std::shared_ptr<ItemAssetBase>& item) {
    // emplace keeps the item that came first. A second one of the same type gets into neither the
    // dictionary nor the list, so both hold the same items.
    if (!ItemAssetsDict.emplace(item->globalType, item).second)
        return engine::Log::Error("{} has the global type of another item: {}", item->Path(), NameOf(item->globalType));
    ItemAssetsList.push_back(item);
}

// The effects are taken by value because the routine outlives the call that starts it, and needs
// their names after each wait.
Routine ResLoad::LoadSoundEffectClipsRoutine(std::vector<SoundEffectId> effects) {
    soundEffectClips.clear();
    // Taken out before the loads start, so that loads[i] belongs to effects[i] further down.
    std::erase(effects, SoundEffectId::None);
    std::vector<std::shared_ptr<BundleAssetLoad>> loads;
    for (SoundEffectId effect : effects) loads.push_back(LoadBundleAssetAsync("Audio/Effect/" + NameOf(effect), ".wav", 0, 1));
    for (size_t i = 0; i < loads.size(); i++) {
        while (!loads[i]->IsDone()) co_await NextFrame();
        auto clip = loads[i]->Get<AudioClip>();
        // A clip that didn't load is passed over without this message; of two with the same name,
        // the first stays.
        if (clip && !soundEffectClips.emplace(effects[i], clip).second)
            engine::Log::Error("the sound {} is listed twice", NameOf(effects[i]));
    }
}

bool ResLoad::ShouldFailLoad() {
    int percentage = Settings::features().RandomlyFailResourceLoadPercentage;
    // At 0 or below nothing fails, and no random number is drawn.
    return percentage >= 1 && percentage >= Random::Int(1, 101);
}

// ------------------------------------------------------------------------------------------ configuration

void ResLoad::OverrideAsset(const std::string& fieldName, int16_t version, std::span<const uint8_t> data) {
    // Only the general configuration can be replaced; other names are ignored.
    if (fieldName != "GeneralConfigs") return;
    // Remembered once, because the calls that follow replace both pointers. The original goes
    // first, since GeneralConfigs may already be the copy made for a test group.
    if (!shippedGeneralConfigs) shippedGeneralConfigs = GeneralConfigsOriginal ? GeneralConfigsOriginal : GeneralConfigs;
    if (!shippedGeneralConfigs) return;

    // Empty data leaves this choice as it is, which resets the game to the shipped configuration,
    // and so does data that throws while it is read. Data that Deserialize refuses, or that isn't
    // newer than the shipped configuration, returns early and leaves the current one in use.
    std::shared_ptr<GeneralConfigsAsset> chosen = shippedGeneralConfigs;
    try {
        if (!data.empty()) {
            auto sent = std::make_shared<GeneralConfigsAsset>();
            if (!sent->Deserialize(version, data) || sent->Changed <= shippedGeneralConfigs->Changed) return;
            sent->name = "override " + shippedGeneralConfigs->name;
            DebugLog::Log("ResLoad", "overriding asset {} changedOriginalAsset {} new changed {}", fieldName,
                          shippedGeneralConfigs->Changed, sent->Changed);
            chosen = sent;
        }
    } catch (...) {
        engine::Log::CurrentException("a configuration from the server");
    }
    // The original changes too, as ApplyAbTests starts from it. Characters and sites get the new
    // values only when the configuration is next applied.
    GeneralConfigs = GeneralConfigsOriginal = chosen;
    ShowAssetMessage(fieldName, chosen == shippedGeneralConfigs ? "reset" : "new version");
}

void ResLoad::ShowAssetMessage(const std::string& fieldName, const std::string& text) {
    PanelService::Get().SetExtraText(text + " " + fieldName);
}

// Each call goes back to the originals first, so that a new group isn't laid over the changes of
// an earlier one.
void ResLoad::ApplyAbTests() {
    if (!GeneralConfigs) return;
    // Kept only while there is no original yet: after a group was applied, GeneralConfigs is a
    // changed copy.
    if (!GeneralConfigsOriginal) GeneralConfigsOriginal = GeneralConfigs;
    if (!missionsAssetOriginal) missionsAssetOriginal = missionsAsset;
    for (auto& site : SiteTemplates) {
        if (!site) continue;
        site->RestoreBlocks();
        // The lists have to follow the blocks that were just restored.
        site->BuildIndexLists();
    }
    missionsAsset = missionsAssetOriginal;
    GeneralConfigs = GeneralConfigsOriginal;

    const std::vector<AbTestGroup>& groups = GeneralConfigsOriginal->GetAbTestGroups();
    int count = static_cast<int>(groups.size());
    int chosen = GroupOf(groups, PlayerDataService::Get().GetGuid());
    int forced = DebugService::Get().GetForcedAbTestGroup(count);
    // With 3 groups, a forced 0 gives -1 and so no group, 2 gives group 1, and 5 is cut to the
    // last group, 2. A negative number leaves the player's own group. Without groups the result is
    // -1, so the empty list isn't read.
    if (forced >= 0) chosen = std::min(forced, count) - 1;

    // Version 1.2 with the configuration name 7 gives "1.2.7 group0" for an unnamed first group,
    // "1.2.7 control" for a player outside the groups, and plain "1.2.7" when there are none.
    std::string number = Application::Version();
    if (!GeneralConfigs->ConfigVersionName.empty()) number += "." + GeneralConfigs->ConfigVersionName;
    if (chosen >= 0) {
        const AbTestGroup& group = groups[chosen];
        // The group changes a copy, for the original must serve the next call as it is. The groups
        // were taken from the original, so they outlast this exchange.
        GeneralConfigs = std::static_pointer_cast<GeneralConfigsAsset>(CopyAsset(*GeneralConfigsOriginal));
        GeneralConfigs->RuntimeVersion = true;
        GeneralConfigs->ApplyAbTestGroup(group, missionsAsset, SiteTemplates);
        number += group.groupName.empty() ? fmt::format(" group{}", chosen) : " " + group.groupName;
    } else if (count > 0) {
        number += " control";
    }
    AnalyticsService::Get().ConfigNumberString = number;

    // Needed without a group too, since the configuration may be another one than at the last
    // call.
    ApplyGeneralConfigs();
    Node* player = GameConstants::PlayerTransform.Get();
    // Comes last, so that the player's component reads a configuration that is already applied.
    // Without a player or such a component there is nobody to tell.
    if (auto* user = player ? player->Get<GeneralConfigsUser>() : nullptr) user->GeneralConfigsReload();
}

// Hands values of the configuration on to characters, sites and the event system. These are copies
// that don't follow a later change, so this has to run again whenever GeneralConfigs is exchanged.
void ResLoad::ApplyGeneralConfigs() {
    if (!GeneralConfigs) return;
    if (characterInfoAsset)
        for (CharacterInfo& character : characterInfoAsset->Characters)
            for (Stunt& stunt : character.Stunts) stunt.StuntLevels = GeneralConfigs->GetCharacterStuntLevel(stunt.StuntType);

    const std::vector<SiteValue>& values = GeneralConfigs->siteValues.sites;
    // The values have no entry for site 0, so values[0] belongs to site 1. With 3 values, sites 1
    // to 3 are set and the rest keep their weights.
    for (size_t i = 1; i < SiteTemplates.size() && i <= values.size(); i++) {
        if (!SiteTemplates[i]) continue;
        SiteTemplates[i]->WeightPickByRandom = values[i - 1].WeightPickByRandom;
        SiteTemplates[i]->WeightOptionalTransition = values[i - 1].WeightOptionalTransition;
        SiteTemplates[i]->WeightForcedTransition = values[i - 1].WeightForcedTransition;
    }
    if (MainBase::DummyEventSystemInstance)
        MainBase::DummyEventSystemInstance->dragThreshold = GeneralConfigs->swipeSettings.UiPixelDragThreshold;

    // Done on each application, as a test group may have brought other missions or stunt levels.
    PlayerDataService& data = PlayerDataService::Get();
    data.loadMissions();
    data.SafetyCheckMissionUnlocks();
    data.SafetyCheckStuntUnlocks();
}

// Falls back to the ResourceService so that there is something to refer to before the asset is
// loaded. Don't keep the reference: OverrideAsset and ApplyAbTests exchange the asset behind it.
const GeneralConfigsAsset& ResLoad::GetGeneralConfigs() const {
    return GeneralConfigs ? *GeneralConfigs : ResourceService::GetGeneralConfigs();
}

const MissionsAsset& ResLoad::GetMissions() const {
    return missionsAsset ? *missionsAsset : ResourceService::GetMissions();
}

const DailyMissionsAsset& ResLoad::GetDailyMissions() const {
    return dailyMissionsAsset ? *dailyMissionsAsset : ResourceService::GetDailyMissions();
}

// ------------------------------------------------------------------------------------------ tables

MissionType ResLoad::GetMissionType(MissionGoal goal) const {
    return missionsInfoAsset ? missionsInfoAsset->GetMissionType(goal) : MissionType::None;
}

// Unlike GetMissionType, this and the next four lookups go straight to their tables, which must be
// loaded; FindMissingContent looks for them.
const CharacterInfo& ResLoad::GetCharacterInfo(CharacterType character) const {
    return characterInfoAsset->GetCharacterInfo(character);
}

CharacterType ResLoad::GetCharacterOriginalType(CharacterType character) const {
    // Only one step is taken: if the source itself copies from another character, that isn't
    // followed.
    CharacterType source = GetCharacterInfo(character).CopyValuesFrom;
    return source == CharacterType::None ? character : source;
}

LaneObjectAssetType ResLoad::GetLaneObjectAssetType(LaneObjectType type) const {
    return laneObjectInfoAsset->GetAssetType(type);
}

bool ResLoad::IsLaneObjectPowerUp(LaneObjectType type) const {
    return laneObjectInfoAsset->IsPowerUp(type);
}

ThemeType ResLoad::GetThemeFromSite(SiteId site) const {
    return themeInfoAsset->GetTheme(site);
}

LaneObjectType ResLoad::GetCurrentMissionTargetType() const {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    // None when there is no current mission, and also while the table isn't loaded.
    return mission && missionsInfoAsset ? missionsInfoAsset->GetTargetLaneObject(mission->MissionGoal) : LaneObjectType::None;
}

std::shared_ptr<ItemAssetBase> ResLoad::FindItemAsset(GlobalType type) const {
    // Gives null for a type without an item asset, and for the others until the first load has
    // reached them.
    auto found = ItemAssetsDict.find(type);
    return found == ItemAssetsDict.end() ? nullptr : found->second;
}

// Asks the sites in order, passing over those that didn't load, and gives the first match. The
// block still belongs to its site.
const BlockTemplate* ResLoad::FindBlockTemplate(BlockId identifier) const {
    for (auto& site : SiteTemplates)
        if (const BlockTemplate* block = site ? site->FindBlock(identifier) : nullptr) return block;
    return nullptr;
}

// ------------------------------------------------------------------------------------------ pictures and sounds

std::shared_ptr<Sprite> ResLoad::GetImage(SpriteId id) const {
    return id != SpriteId::None ? LoadBundleAsset<Sprite>("Sprites/" + NameOf(id), ".png", 1) : nullptr;
}

std::shared_ptr<BundleAssetLoad> ResLoad::GetImageAsync(SpriteId id) const {
    return GetSpriteAsync("Sprites/" + NameOf(id), 1);
}

std::shared_ptr<Sprite> ResLoad::GetImageWithGlobalType(GlobalType type) const {
    const GlobalTypeInfo* info = InfoOf(type, globalTypeInfoAsset);
    return info ? GetImage(info->image) : nullptr;
}

std::shared_ptr<BundleAssetLoad> ResLoad::GetImageWithGlobalTypeAsync(GlobalType type) const {
    // A type without an entry gets no request at all, so the caller has to test for null before
    // waiting.
    const GlobalTypeInfo* info = InfoOf(type, globalTypeInfoAsset);
    return info ? GetImageAsync(info->image) : nullptr;
}

std::shared_ptr<Sprite> ResLoad::GetLoadedImage(LoadedImageId id) const {
    if (id == LoadedImageId::None || !spritesLinkerAsset) return nullptr;
    const auto& images = spritesLinkerAsset->LoadedImages;
    // The identifier is the position in the list; one past the end gives null.
    auto index = static_cast<size_t>(id);
    return index < images.size() ? images[index] : nullptr;
}

std::shared_ptr<Sprite> ResLoad::GetLoadedImage(std::string_view name) const {
    // A name that can't be parsed becomes None, which gives null.
    return GetLoadedImage(Parse<LoadedImageId>(name).value_or(LoadedImageId::None));
}

std::shared_ptr<AudioClip> ResLoad::getAudioEffectClip(SoundEffectId id) const {
    auto found = soundEffectClips.find(id);
    // Nothing is loaded here: a sound that wasn't listed, or whose load hasn't ended yet, gives
    // null.
    if (found == soundEffectClips.end()) return nullptr;
    engine::Log::Info("音频:{}", found->second->name);
    return found->second;
}

std::shared_ptr<AudioClip> ResLoad::getAudioMusicClip(MusicTrack track) const {
    // Music has no table here as the effects have; each call asks the bundle for it.
    return LoadBundleAsset<AudioClip>("Audio/Music/" + NameOf(track), ".wav", 0);
}

// ------------------------------------------------------------------------------------------ paths

std::string ResLoad::GetTemplatePath(GlobalType type) const {
    // The group's name is the folder. The table must be loaded, as it is used without a test.
    GlobalTypeGroup group = globalTypeInfoAsset->GetGlobalTypeGroup(type);
    return fmt::format("Prefabs/{}/{}", NameOf(group), NameOf(type));
}

std::string ResLoad::GetEffectTemplatePath(EffectId id) {
    return "Prefabs/Effects/" + NameOf(id);
}

std::string ResLoad::GetSiteTemplatePath(SiteId site) {
    return "XFiles/Sites/" + NameOf(site);
}

std::string ResLoad::GetLaneObjectPath(SiteId site, LaneObjectType type, bool shared, int variant) const {
    std::string folder;
    // Collectables lie in one folder whatever the site. Obstacles lie under the site's theme, and
    // there under Shared or the site's own name, so sites of one theme find the same shared
    // obstacle.
    switch (GetLaneObjectAssetType(type)) {
        case LaneObjectAssetType::Collectable:
            folder = "Collectables";
            break;
        case LaneObjectAssetType::Obstacle:
            folder = fmt::format("Obstacles/{}/{}", NameOf(GetThemeFromSite(site)), shared ? "Shared" : NameOf(site));
            break;
        default:
            // An empty path says that this type has no template of its own; GetLaneObject and
            // GetLaneObjectAsync turn it into null.
            return "";
    }
    return fmt::format("Prefabs/LaneObjects/{}/{}/{}", folder, NameOf(type), NumberedTemplateLoadJob::NumberText(variant));
}

// ------------------------------------------------------------------------------------------ templates

std::shared_ptr<Template> ResLoad::GetLaneObject(SiteId site, LaneObjectType type, bool shared, int variant) const {
    std::string path = GetLaneObjectPath(site, type, shared, variant);
    return path.empty() ? nullptr : LoadBundleAsset<Template>(path, TemplateEnding, 0);
}

std::shared_ptr<BundleAssetLoad> ResLoad::GetLaneObjectAsync(SiteId site, LaneObjectType type, bool shared, int variant) const {
    std::string path = GetLaneObjectPath(site, type, shared, variant);
    return path.empty() ? nullptr : LoadBundleAssetAsync(path, TemplateEnding, 0, 1);
}

// Packs the shared flag, the two bytes of the type and the variant into one number. The variant
// has to lie between 0 and 255, as the cast keeps only its low byte: 257 would get the key of 1.
// The site isn't part of the key, because the cache has a map for each site.
uint32_t ResLoad::GetLaneObjectKey(LaneObjectType type, bool shared, int variant) {
    uint8_t high;
    uint8_t low = Int24::SplitShort(static_cast<int16_t>(type), high);
    return Int24::PackBytes(shared, low, high, static_cast<uint8_t>(variant));
}

std::shared_ptr<Template> ResLoad::GetLaneObjectCached(SiteId site, LaneObjectType type, bool shared, int variant) const {
    return FindIn(laneObjectCache, site, GetLaneObjectKey(type, shared, variant));
}

void ResLoad::AddLaneObjectCached(SiteId site, LaneObjectType type, bool shared, int variant, std::shared_ptr<Template> added) {
    // The site's map is made with its first template; an entry with the same key is replaced.
    ContentFor(laneObjectCache, site)[GetLaneObjectKey(type, shared, variant)] = std::move(added);
}

std::shared_ptr<Template> ResLoad::GetSiteTerrainCached(SiteId site, int index) const {
    return FindAt(siteTerrainCache, site, index);
}

void ResLoad::AddSiteTerrainCached(SiteId site, int index, std::shared_ptr<Template> added) {
    ContentFor(siteTerrainCache, site, 20).Set(index, std::move(added));
}

std::shared_ptr<Template> ResLoad::GetLanePartCached(SiteId site, int index) const {
    return FindAt(lanePartCache, site, index);
}

void ResLoad::AddLanePartCached(SiteId site, int index, std::shared_ptr<Template> added) {
    ContentFor(lanePartCache, site, 20).Set(index, std::move(added));
}

std::shared_ptr<Template> ResLoad::GetPropCached(SiteId site, LaneObjectType type) const {
    return FindIn(propCache, site, type);
}

// Props are told apart by type alone, without the variant and the shared flag of lane objects.
void ResLoad::AddPropCached(SiteId site, LaneObjectType type, std::shared_ptr<Template> added) {
    ContentFor(propCache, site)[type] = std::move(added);
}

void ResLoad::ClearSiteCache(SiteId site) {
    auto forget = [](const std::shared_ptr<Template>& known) {
        // The queue knows templates by path, so it must be told while the cache still holds them.
        if (known) asyncLoadQueue->Forget(known->Path());
    };
    const auto key = static_cast<int16_t>(site), none = static_cast<int16_t>(SiteId::None);
    for (auto* cache : {&siteTerrainCache, &lanePartCache}) {
        if (std::shared_ptr<Templates> templates = cache->Get(key))
            for (int i = 0; i < templates->Length(); i++) forget(templates->Get(i));
        cache->Remove(key, none);
    }
    // Generic because the two maps have different key types, though both are walked in the same
    // way.
    auto clear = [&](auto& cache) {
        if (auto templates = cache.Get(key))
            for (const auto& [name, known] : *templates) forget(known);
        cache.Remove(key, none);
    };
    clear(laneObjectCache);
    clear(propCache);
    // Comes last, for only now have the caches let go of the site's templates.
    Assets::UnloadUnused();
}

std::shared_ptr<Template> ResLoad::LoadEffect(EffectId id) {
    auto key = static_cast<int16_t>(id);
    if (auto known = effectCache.Get(key)) return known;
    auto loaded = LoadBundleAsset<Template>(GetEffectTemplatePath(id), TemplateEnding, 0);
    // A failed load isn't kept, so the next call tries again.
    if (loaded) effectCache.Add(key, loaded);
    return loaded;
}

std::shared_ptr<Template> ResLoad::GetRepairableObject(RepairableType type) {
    // Goes to the bundle on each call; unlike effects, these have no cache here.
    return LoadBundleAsset<Template>("Prefabs/Repairables/" + NameOf(type), TemplateEnding, 0);
}

std::shared_ptr<TemplateInstantiateJob> ResLoad::LoadAndInstantiateTemplateToWorldPosAsync(GlobalType type, Node* parent,
                                                                                           const Vector3& position,
                                                                                           const Quaternion& rotation,
                                                                                           FrameJobScheduler* scheduler,
                                                                                           int pathIndex, uint8_t weight) const {
    // Only the path is worked out here; the overload that takes it does the rest.
    return LoadAndInstantiateTemplateToWorldPosAsync(GetTemplatePath(type), parent, position, rotation, scheduler, pathIndex,
                                                     weight);
}

// Gives each collectable type an array of its own, sized for ten variants of the power-up and one
// of the others. The table is cleared first, so this can run again without adding a type twice.
void ResLoad::InitCollectableTemplateTable() {
    Clear(DictToCollectableTemplateArray);
    auto add = [this](LaneObjectType type, int variants) {
        DictToCollectableTemplateArray.Add(static_cast<int16_t>(type), std::make_shared<Templates>(variants));
    };
    add(LaneObjectType::Collectable_PowerUp, 10);
    for (LaneObjectType type :
         {LaneObjectType::Collectable_Coin, LaneObjectType::Collectable_PowerIcon, LaneObjectType::Collectable_DoubleCoins,
          LaneObjectType::Collectable_Magnet, LaneObjectType::Collectable_FirstPerson, LaneObjectType::Collectable_Pogostick,
          LaneObjectType::Collectable_SuperPowers, LaneObjectType::Collectable_SuperHero, LaneObjectType::Collectable_EnergyIcon,
          LaneObjectType::Collectable_Letter, LaneObjectType::Collectable_VillainToken})
        add(type, 1);
}

void ResLoad::ClearLaneObjectCache() {
    // Unlike ClearSiteCache, this drops all sites and the effects too, but neither tells
    // asyncLoadQueue nor unloads unused assets.
    Clear(laneObjectCache);
    Clear(siteTerrainCache);
    Clear(lanePartCache);
    Clear(propCache);
    Clear(effectCache);
    // Made anew, so that the collectable arrays let go of what they held while each type still has
    // one.
    InitCollectableTemplateTable();
}

}  // namespace game
