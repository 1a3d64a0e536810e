// A bundle in memory whose reads end when the test says so, and a scene with the groups that the loader expects.
#pragma once

#include <map>
#include <set>

#include "engine/core/Log.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {

class FakeBundle final : public AssetSource {
public:
    // The result is set when the read starts; done alone decides when the loader may take it.
    struct FakeRead final : AssetRead {
        bool IsDone() const override { return done; }
        std::shared_ptr<Asset> Result() const override { return result; }
        std::shared_ptr<Asset> result;
        bool done = false;
    };

    // Keys are full paths with their ending and must match exactly. The comparison std::less<>
    // lets find and contains take a string_view without making a string.
    std::map<std::string, std::shared_ptr<Asset>, std::less<>> assets;
    // Kept apart from assets: a test that lists and loads must fill both.
    std::vector<std::string> paths;                                        // of all assets, for listing
    std::vector<std::pair<std::string, std::shared_ptr<FakeRead>>> reads;  // in the order of their starts
    bool atOnce = true;                                                    // reads are done when they start

    const std::string& Name() const override { return name; }
    const std::vector<std::string>& Paths() const override { return paths; }
    bool Has(std::string_view path) const override { return assets.contains(path); }
    std::shared_ptr<Asset> Read(std::string_view path) override {
        auto found = assets.find(path);
        return found == assets.end() ? nullptr : found->second;
    }
    // Looks the asset up at the start, so a later change to assets doesn't reach this read. An
    // unknown path still gives a read, with an empty result. Sharing it with reads lets a test
    // finish a read that the loader has already dropped.
    std::shared_ptr<AssetRead> ReadAsync(std::string_view path) override {
        auto read = std::make_shared<FakeRead>();
        read->result = Read(path);
        read->done = atOnce;
        reads.emplace_back(path, read);
        return read;
    }

private:
    std::string name = "fake";
};

class ContentTest : public SceneTest {
protected:
    // Gives all six groups new loaders, so no request or cache of an earlier test is left, and one
    // common bundle. The name is taken from the old loader before the assignment destroys it, so
    // the groups must already exist.
    ContentTest() {
        DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
        for (auto* group : {&ResLoadBase::asyncLoadQueue, &ResLoadBase::bundledScenes, &ResLoadBase::bundleAudio,
                            &ResLoadBase::bundleConfig, &ResLoadBase::bundleIngame, &ResLoadBase::mainmenuRes}) {
            *group = std::make_unique<BundleLoader>((*group)->bundleName);
            (*group)->myBundle = bundle;
        }
        // The hook holds this fixture and reads milliseconds anew at each call, so a test may
        // change the frame time midway. The destructor has to remove it.
        CoreHooks::Get().unscaledDeltaTimeMillis = [this] { return milliseconds; };
    }
    ~ContentTest() override { CoreHooks::Get() = {}; }

    std::shared_ptr<Template> AddTemplate(const std::string& path) {
        auto made = std::make_shared<Template>(path);
        // The ending belongs to the key, so AddTemplate("Crate") is found as "Crate.prefab".
        bundle->assets[path + ".prefab"] = made;
        return made;
    }

    std::shared_ptr<FakeBundle> bundle = std::make_shared<FakeBundle>();
    int milliseconds = 16;  // of each frame
    LogCapture log;
};

}  // namespace game
