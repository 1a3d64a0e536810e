/*
 * An asset's name, ending and path index become a path and a group, and the asset is then read at
 * once or queued with that group as a request. LoadBuiltinAssetBundles has to finish first,
 * because it replaces the loaders of all groups and opens their bundles. After that FirstUpdate
 * completes requests and runs the jobs waiting for them, while LastUpdate starts queued ones. The
 * groups are static, but the job queue belongs to the instance and exists from OnCreate on.
 */
#include "game/foundation/ResLoadBase.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Shader.h"
#include "engine/platform/Application.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/TemplateInstantiateJob.h"

namespace game {

namespace {

constexpr std::string_view Name = "ResLoadBase";

// Scene paths are built here and not by Find, so neither a path index nor ShouldFailLoad affects
// them.
std::string ScenePath(const std::string& sceneName) {
    return "Assets/Project_Assets/BundleScenes/" + sceneName + SceneEnding;
}

}  // namespace

void ResLoadBase::OnCreate() {
    // LoadAndInstantiateTemplateToWorldPosAsync falls back on this instance's queue, so without a
    // scheduler of its own it may be called only after this.
    _instance = this;
    myJobQueue = std::make_unique<FrameJobScheduler>();
}

// ------------------------------------------------------------------------------------------ bundles

Routine ResLoadBase::LoadBuiltinAssetBundles() {
    // Each group gets a new loader under its old name, which is read before the old loader is
    // destroyed. Pointers and references to the former loaders are dangling from here on.
    for (Group* group : {&asyncLoadQueue, &bundledScenes, &bundleIngame, &bundleAudio, &bundleConfig, &mainmenuRes})
        *group = std::make_unique<BundleLoader>((*group)->bundleName);
    DebugLog::Log(Name, "streaming assets path {}", BundleLoader::streamingAssets);

    std::string address = BundleLoader::streamingAssets + "/" + std::string(Assets::ManifestBundle);
    std::shared_ptr<BundleOpening> opening = Assets::OpenBundle(address);
    while (!opening->IsDone()) co_await NextFrame();
    std::shared_ptr<AssetSource> bundle = opening->Bundle();
    auto manifest = bundle ? bundle->Read<BundleManifest>("AssetBundleManifest") : nullptr;
    // A bundle that did not open and one without a manifest end the same way, before any group is
    // touched.
    if (!manifest) {
        Application::Fail(CoreHooks::Get().damagedContent(address));
        co_return;
    }

    std::vector<BundleLoader*> groups;
    for (const BundleManifest::Entry& entry : manifest->bundles) {
        // A bundle counts as cached only if this very hash is known. Otherwise its older versions
        // are dropped before the new one is loaded.
        bool cached = Assets::IsKnownVersion(entry.name, entry.hash);
        if (cached) {
            DebugLog::Log(Name, "asset bundle is cached {}", entry.name);
        } else {
            DebugLog::Log(Name, "Asset bundle not cached. Clearing all versions {} hash {}", entry.name, entry.hash.Text());
            Assets::ForgetVersions(entry.name);
        }
        for (BundleLoader* group : {asyncLoadQueue.get(), bundledScenes.get(), bundleAudio.get(), bundleConfig.get(),
                                    bundleIngame.get(), mainmenuRes.get()}) {
            // The entry's name may go on after the group's, so "bundleaudio_x" belongs to
            // bundleAudio. No group's name begins another's, so the order of the groups does not
            // matter. An entry that fits none is skipped.
            if (!entry.name.starts_with(group->bundleName)) continue;
            group->bundleHash = entry.hash;
            group->cached = cached;
            groups.push_back(group);
            break;
        }
    }
    while (!AllGroupsLoaded(groups)) co_await NextFrame();
}

// One call moves every unopened group a step on and does not wait, so it has to be repeated, once
// a frame above, until it returns true. It does not stop at the first unfinished group, so the
// bundles load side by side. An empty span counts as loaded.
bool ResLoadBase::AllGroupsLoaded(std::span<BundleLoader* const> groups) {
    bool all = true;
    for (BundleLoader* group : groups) {
        if (!group || group->myBundle) continue;
        group->UpdateBundleDownload();
        if (group->myBundle)
            engine::Log::Info("TestBundle: {} isDone!!!", group->bundleName);
        else
            all = false;
    }
    return all;
}

// ------------------------------------------------------------------------------------------ each frame

std::array<BundleLoader*, 5> ResLoadBase::GroupsWithRequests() {
    // Collected anew on each call, since LoadBuiltinAssetBundles exchanges the loaders.
    return {asyncLoadQueue.get(), bundleAudio.get(), bundleConfig.get(), bundleIngame.get(), mainmenuRes.get()};
}

void ResLoadBase::FirstUpdate() {
    // Loads are completed before the jobs run, so a job can use its asset in the same frame.
    for (BundleLoader* group : GroupsWithRequests()) group->CompleteLoads();
    myJobQueue->RunFrame(0.005f);
}

void ResLoadBase::LastUpdate() {
    for (BundleLoader* group : GroupsWithRequests()) group->StartLoads();
}

void ResLoadBase::ClearCaches() {
    for (BundleLoader* group : GroupsWithRequests()) group->ClearCache();
}

// ------------------------------------------------------------------------------------------ assets

std::string ResLoadBase::GetBundleResourcesPath(int pathIndex) {
    return CoreHooks::Get().bundleResourcesPath(pathIndex);
}

// "Icon_Coin" with ".png" gives the prefix of the path index, then "Icon_Coin.png", in
// mainmenuRes. Endings are compared exactly, so ".PNG" would go to asyncLoadQueue like all
// unlisted ones. This never chooses bundleIngame or bundledScenes.
ResLoadBase::Place ResLoadBase::Find(std::string name, std::string_view extension, int pathIndex) {
    // The changed name matches no real asset, so the callers go through their ordinary handling of
    // missing content.
    if (RandomlyFailLoad()) name += "_random_fail";
    std::string path = GetBundleResourcesPath(pathIndex) + name + std::string(extension);
    if (extension == ".wav") return {path, *bundleAudio};
    if (extension == ".asset" || extension == ".txt") return {path, *bundleConfig};
    if (extension == ".png") return {path, *mainmenuRes};
    return {path, *asyncLoadQueue};
}

std::shared_ptr<Asset> ResLoadBase::Read(const BundleLoader& group, const std::string& path) {
    // A group whose bundle is not open gives none, just like a missing asset.
    std::shared_ptr<Asset> asset = group.myBundle ? group.myBundle->Read(path) : nullptr;
    if (asset) DebugLog::Log(Name, DebugLevel::DLevel3, "Loading asset {} type {}", path, asset->KindName());
    return asset;
}

void ResLoadBase::SimulateSlowDisk() {
    // A setting of 0.4 blocks the calling thread for 0.1 to 0.4 seconds; 0 turns the delay off.
    // Only the loads that happen at once pass through here.
    float longest = asyncLoadQueue->randomSlowLoad;
    if (longest > 0) std::this_thread::sleep_for(std::chrono::duration<float>(Random::Float(longest / 4, longest)));
}

std::shared_ptr<Asset> ResLoadBase::LoadBundleAsset(const std::string& name, std::string_view extension, int pathIndex) {
    Place place = Find(name, extension, pathIndex);
    SimulateSlowDisk();
    return Read(place.group, place.path);
}

std::shared_ptr<BundleAssetLoad> ResLoadBase::Request(const std::string& name, std::string_view extension, int pathIndex,
                                                      uint8_t weight, const std::string& typeName) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "Loading asset async {}{}", name, typeName);
    Place place = Find(name, extension, pathIndex);
    return place.group.Enqueue(place.path, weight, true);
}

std::shared_ptr<BundleAssetLoad> ResLoadBase::GetSpriteAsync(const std::string& name, int pathIndex) {
    return LoadBundleAssetAsync(name, ".png", pathIndex, 1);
}

std::vector<std::shared_ptr<BundleAssetLoad>> ResLoadBase::LoadBundleAssetAllAsync(const std::string& folder,
                                                                                   std::string_view extension, int pathIndex) {
    std::vector<std::shared_ptr<BundleAssetLoad>> loads;
    // The gathered paths are already complete, so they go straight to the queue without Find, and
    // ShouldFailLoad has no effect on them.
    for (const std::string& path : GatherAssetPaths(*asyncLoadQueue, GetBundleResourcesPath(pathIndex) + folder, extension))
        loads.push_back(asyncLoadQueue->Enqueue(path, 0, true));
    return loads;
}

std::vector<std::string> ResLoadBase::GatherAssetPaths(const BundleLoader& group, std::string_view prefix,
                                                       std::string_view extension) {
    // The comparison below is exact, so a path is found only if the bundle lists its folder and
    // ending in lower case.
    std::string folder = ToLower(prefix), ending = ToLower(extension);
    // Without the slash, the folder "prefabs/coin" would also take in "prefabs/coins/a.png".
    if (!folder.ends_with('/')) folder += '/';
    std::vector<std::string> paths;
    if (!group.myBundle) return paths;
    DebugLog::Log(Name, DebugLevel::DLevel3, "GatherAssetPaths {} extensions {} allAssetNames count {}", folder, ending,
                  group.myBundle->Paths().size());
    for (const std::string& path : group.myBundle->Paths()) {
        DebugLog::Log(Name, DebugLevel::DLevel4, "check path {}", path);
        // The point must stand in the file name, not in a folder, which matters when the ending is
        // empty. In a path without a slash, rfind gives npos, and adding 1 wraps to 0, so the
        // search covers the whole path.
        bool hasPoint = path.find('.', path.rfind('/') + 1) != std::string::npos;
        if (path.starts_with(folder) && path.ends_with(ending) && hasPoint) paths.push_back(path);
    }
    return paths;
}

std::shared_ptr<TemplateInstantiateJob> ResLoadBase::LoadAndInstantiateTemplateToWorldPosAsync(
    const std::string& path, Node* parent, const Vector3& position, const Quaternion& rotation, FrameJobScheduler* scheduler,
    int pathIndex, uint8_t weight) {
    // The request is only queued here. The job holds on to it and makes the object later, when its
    // scheduler runs it.
    auto load = LoadBundleAssetAsync(path, TemplateEnding, pathIndex, weight);
    auto job = TemplateInstantiateJob::Create(load, parent, false, false, position, rotation, Vector3(1));
    (scheduler ? scheduler : _instance->myJobQueue.get())->AddJob(job);
    return job;
}

// ------------------------------------------------------------------------------------------ scenes

void ResLoadBase::LoadBundledScene(const std::string& sceneName) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "LoadBundledScene {}", sceneName);
    SimulateSlowDisk();
    Scenes::Load(ScenePath(sceneName));
}

std::shared_ptr<SceneLoad> ResLoadBase::LoadBundledSceneAsync(const std::string& sceneName) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "LoadBundledSceneAsync {}", sceneName);
    return Scenes::LoadAsync(ScenePath(sceneName));
}

// ------------------------------------------------------------------------------------------ materials, failures

std::shared_ptr<Material> ResLoadBase::InstantiateMaterial(const Material& material) {
    return material.Copy();
}

std::shared_ptr<Material> ResLoadBase::InstantiateMaterial(const std::shared_ptr<Shader>& shader) {
    auto material = std::make_shared<Material>(shader);
    // Marks the material by name as one made in code; the copy above gets no such mark.
    material->name += "(Manual Instance)";
    return material;
}

void ResLoadBase::ChangeMaterialShaderKeepRenderQueue(Material& material, const std::shared_ptr<Shader>& shader) {
    material.SetShader(shader);
}

bool ResLoadBase::ExpectResourceLoadFail() {
    return CoreHooks::Get().menuIsLoading();
}

}  // namespace game
