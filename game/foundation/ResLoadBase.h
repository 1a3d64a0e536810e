// Loads content: turns names into paths, finds the bundle, and drives all requests and the jobs that wait for them.
//
//     auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Effects/Collect_Coin", TemplateEnding, 0, 1);
//     ...
//     if (load->IsDone()) pool.SetTemplate(load->GetTransform());
//
// The ending decides in which bundle an asset lies, the path index what stands before its name. There is one instance,
// which lives as long as the program; its bundles are opened before it exists.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/BundleLoader.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/tools/ClassName.h"

namespace engine {
class Material;
class Shader;
}  // namespace engine

namespace game {

class TemplateInstantiateJob;

class ResLoadBase : public Component {
public:
    static inline Ref<ResLoadBase> _instance;

    // ---- bundles
    // Opens all bundles that the manifest lists. The program ends when one is missing.
    static Routine LoadBuiltinAssetBundles();
    // Goes on with those that are not open yet. Empty places are skipped.
    static bool AllGroupsLoaded(std::span<BundleLoader* const> groups);

    // The groups, one bundle each. Never none, but a group without its bundle finds nothing.
    using Group = std::unique_ptr<BundleLoader>;
    static inline Group asyncLoadQueue = std::make_unique<BundleLoader>("bundleresources");  // all that has no other group
    static inline Group bundledScenes = std::make_unique<BundleLoader>("bundlescenes");
    static inline Group bundleIngame = std::make_unique<BundleLoader>("bundleingame");
    static inline Group bundleAudio = std::make_unique<BundleLoader>("bundleaudio");
    static inline Group bundleConfig = std::make_unique<BundleLoader>("bundleconfig");
    static inline Group mainmenuRes = std::make_unique<BundleLoader>("mainmenures");

    // ---- assets
    // At once; none when there is no such asset.
    static std::shared_ptr<Asset> LoadBundleAsset(const std::string& name, std::string_view extension, int pathIndex);
    template <class T>
    static std::shared_ptr<T> LoadBundleAsset(const std::string& name, std::string_view extension, int pathIndex) {
        return AssetAs<T>(LoadBundleAsset(name, extension, pathIndex));
    }
    static std::shared_ptr<BundleAssetLoad> LoadBundleAssetAsync(const std::string& name, std::string_view extension,
                                                                 int pathIndex, uint8_t weight) {
        return Request(name, extension, pathIndex, weight, "");
    }
    // Says in the log what it shall be.
    template <class T>
    static std::shared_ptr<BundleAssetLoad> LoadBundleAssetAsync(const std::string& name, std::string_view extension,
                                                                 int pathIndex, uint8_t weight) {
        return Request(name, extension, pathIndex, weight, " " + ClassName(typeid(T)));
    }
    // A ".png", whatever ending is asked for.
    static std::shared_ptr<BundleAssetLoad> GetSpriteAsync(const std::string& name, int pathIndex);
    static std::shared_ptr<BundleAssetLoad> GetSpriteAsync(const std::string& name, std::string_view /*extension*/,
                                                           int pathIndex) {
        return GetSpriteAsync(name, pathIndex);
    }

    // Every asset of a folder and all below it, in the bundle of templates.
    template <class T>
    static std::vector<std::shared_ptr<T>> LoadBundleAssetAll(const std::string& folder, std::string_view extension,
                                                              int pathIndex);
    static std::vector<std::shared_ptr<BundleAssetLoad>> LoadBundleAssetAllAsync(const std::string& folder,
                                                                                 std::string_view extension, int pathIndex);
    static std::vector<std::string> GatherAssetPaths(const BundleLoader& group, std::string_view prefix,
                                                     std::string_view extension);
    static std::string GetBundleResourcesPath(int pathIndex);

    // Loads a template, then makes an object of it, by a job of the given scheduler or of this one's.
    static std::shared_ptr<TemplateInstantiateJob> LoadAndInstantiateTemplateToWorldPosAsync(
        const std::string& path, Node* parent, const Vector3& position, const Quaternion& rotation,
        FrameJobScheduler* scheduler = nullptr, int pathIndex = 0, uint8_t weight = 1);

    // ---- scenes
    static void LoadBundledScene(const std::string& sceneName);
    static std::shared_ptr<SceneLoad> LoadBundledSceneAsync(const std::string& sceneName);

    // ---- each frame
    void FirstUpdate();  // completes requests and runs jobs
    void LastUpdate();   // starts requests
    void ClearCaches();

    std::unique_ptr<FrameJobScheduler> myJobQueue;  // for all that waits for content

    // ---- materials
    static std::shared_ptr<Material> InstantiateMaterial(const Material& material);
    static std::shared_ptr<Material> InstantiateMaterial(const std::shared_ptr<Shader>& shader);
    static void ChangeMaterialShaderKeepRenderQueue(Material& material, const std::shared_ptr<Shader>& shader);

    // ---- failures
    static bool ExpectResourceLoadFail();
    static bool RandomlyFailLoad() { return _instance && _instance->ShouldFailLoad(); }

    void OnCreate() override;
    // A note about an asset that was exchanged.
    virtual void ShowAssetMessage(const std::string& /*fieldName*/, const std::string& /*text*/) {}
    // For tests of missing content.
    virtual bool ShouldFailLoad() { return false; }

private:
    struct Place {
        std::string path;
        BundleLoader& group;
    };
    static Place Find(std::string name, std::string_view extension, int pathIndex);
    static std::shared_ptr<Asset> Read(const BundleLoader& group, const std::string& path);
    static std::shared_ptr<BundleAssetLoad> Request(const std::string& name, std::string_view extension, int pathIndex,
                                                    uint8_t weight, const std::string& typeName);
    // All but that of the scenes.
    static std::array<BundleLoader*, 5> GroupsWithRequests();
    static void SimulateSlowDisk();
};

template <class T>
std::vector<std::shared_ptr<T>> ResLoadBase::LoadBundleAssetAll(const std::string& folder, std::string_view extension,
                                                                int pathIndex) {
    std::vector<std::shared_ptr<T>> assets;
    for (const std::string& path : GatherAssetPaths(*asyncLoadQueue, GetBundleResourcesPath(pathIndex) + folder, extension))
        assets.push_back(AssetAs<T>(Read(*asyncLoadQueue, path)));
    return assets;
}

}  // namespace game
