/*
 * Checks how assets are loaded: the queue that starts and completes reads, the functions that
 * choose a bundle by ending and folder, and the opening of real bundles. The queue tests use a
 * bundle in memory whose reads end when the test calls Finish, and Frame does the work of one
 * frame. So limits, restarts and order can be counted in frames and reads. The tests of real
 * bundles write zip archives to a folder and let the loading routine run until it ends or reports
 * a failure.
 */
#include <gmock/gmock.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/Manifest.h"
#include "engine/assets/Types.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Application.h"
#include "engine/platform/Workers.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/TemplateInstantiateJob.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Loading : public ContentTest {
protected:
    // Reads now stay open until Finish is called, unless a test sets this back.
    Loading() { bundle->atOnce = false; }

    // The base constructor has already replaced the loaders, so the reference is to the new one.
    BundleLoader& loader = *ResLoadBase::asyncLoadQueue;
    std::vector<std::shared_ptr<BundleAssetLoad>> loads;

    void Enqueue(int count, uint8_t weight = 1) {
        // The number goes on from the loads made before, so the paths differ and no request is
        // shared with an earlier one.
        for (int i = 0; i < count; i++) loads.push_back(loader.Enqueue(fmt::format("asset {}", loads.size()), weight, true));
    }
    void Frame() {
        // Completing comes first, so a read started in this frame is looked at in the next one at
        // the earliest.
        loader.CompleteLoads();
        loader.StartLoads();
    }
    // Counts restarts too, as each of them is a new read of the bundle.
    size_t Started() const { return bundle->reads.size(); }
    void Finish(size_t read) { bundle->reads[read].second->done = true; }
};

TEST_F(Loading, StartsSoManyAFrameAndAtOnce) {
    Enqueue(20);
    Frame();
    EXPECT_EQ(Started(), 5u);
    for (int i = 0; i < 5; i++) Frame();
    // Five frames could have started 25, but 15 open reads are the limit.
    EXPECT_EQ(Started(), 15u);
    // Six finished reads leave 9 open. Then 5 more may start, which makes 20 in total.
    for (size_t i = 0; i < 6; i++) Finish(i);
    Frame();
    EXPECT_EQ(Started(), 20u);

    // Loads of weight 0 are held back by neither limit: all 40 start in one frame.
    Enqueue(40, 0);
    Frame();
    EXPECT_EQ(Started(), 60u);
}

TEST_F(Loading, EndsInTheOrderOfTheQueue) {
    auto coin = std::make_shared<Template>("Coin");
    bundle->assets["asset 1"] = coin;
    Enqueue(2);
    Frame();
    // The second read is done first, but its load waits for the one ahead of it in the queue. Once
    // that is done, both end in the same frame.
    Finish(1);
    Frame();
    EXPECT_FALSE(loads[1]->IsDone());
    Finish(0);
    Frame();
    EXPECT_TRUE(loads[0]->IsDone());
    EXPECT_EQ(loads[0]->GetTransform(), nullptr);  // there is no such asset
    EXPECT_TRUE(loads[1]->IsDone());
    EXPECT_EQ(loads[1]->GetTransform(), coin);
    EXPECT_THAT(loader.listLoads, IsEmpty());
}

TEST_F(Loading, SharesRequestsUntilTheCacheIsCleared) {
    auto first = loader.Enqueue("a", 1, true);
    EXPECT_EQ(loader.Enqueue("a", 1, true), first);
    loader.ClearCache();
    // The old load is still held by first, so the comparison is with a living object.
    EXPECT_NE(loader.Enqueue("a", 1, true), first);
}

TEST_F(Loading, RestartsWhatTakesTooLongAndTellsThePlayer) {
    std::string told;
    CoreHooks::Get().asyncLoadStuck = [&](const BundleAssetLoad&) { told += "stuck "; };
    CoreHooks::Get().stuckAsyncLoadFinished = [&](const BundleAssetLoad&) { told += "finished "; };
    // Each frame now counts as a second, so a read becomes too old after five further frames.
    milliseconds = 1000;
    Enqueue(2);
    Frame();
    Finish(1);  // waits for the first one, which is no reason to read it again
    for (int i = 0; i < 4; i++) Frame();
    EXPECT_EQ(told, "");
    Frame();
    EXPECT_EQ(told, "stuck ");
    // The third read is the restart of the first asset. The second asset, whose read is done, is
    // not read again.
    EXPECT_EQ(Started(), 3u);
    for (int i = 0; i < 20; i++) Frame();
    // Twenty more seconds bring just one more restart, read 3, and the player is not told a second
    // time.
    EXPECT_EQ(Started(), 4u);
    EXPECT_EQ(told, "stuck ");
    Finish(0);  // too late: it was dropped
    Frame();
    EXPECT_FALSE(loads[0]->IsDone());
    // Read 3 is the latest one for the first asset, and only its end counts.
    Finish(3);
    Frame();
    EXPECT_TRUE(loads[0]->IsDone());
    EXPECT_EQ(told, "stuck finished ");

    // One that recovers after its first restart is over for the player too.
    Enqueue(1);
    // The first frame starts read 4 and the sixth replaces it with read 5, which is the one to
    // finish.
    for (int i = 0; i < 6; i++) Frame();
    Finish(5);
    Frame();
    EXPECT_EQ(told, "stuck finished stuck finished ");
}

TEST_F(Loading, WithoutABundleFindsNothing) {
    // The load must still end, with nothing found, or whoever waits for it would wait forever. Two
    // frames give one message.
    loader.myBundle = nullptr;
    Enqueue(1);
    Frame();
    Frame();
    EXPECT_TRUE(loads[0]->IsDone());
    EXPECT_EQ(log.Count("There is no bundle bundleresources for asset 0"), 1);
}

TEST_F(Loading, CanBeSlowedAndStopped) {
    // Reads are done at once, so what is delayed below is delayed by the loader's own switches.
    bundle->atOnce = true;
    loader.disableUpdate = true;
    Enqueue(1);
    Frame();
    Frame();
    EXPECT_FALSE(loads[0]->IsDone());
    // The request was not lost while the loader was off: it ends in the first frame after.
    loader.disableUpdate = false;
    Frame();
    EXPECT_TRUE(loads[0]->IsDone());

    // The delay is random, so the test can only set bounds. Two seconds are 40 frames of 50 ms,
    // and the upper bound leaves two more.
    loader.randomSlowLoad = 2;
    milliseconds = 50;
    Enqueue(5);
    int frames = 0;
    while (!loads.back()->IsDone()) Frame(), frames++;
    EXPECT_GT(frames, 4);
    EXPECT_LE(frames, 42);
}

TEST_F(Loading, FindsTheBundleByTheEnding) {
    CoreHooks::Get().bundleResourcesPath = [](int index) { return index == 0 ? "Assets/" : "Pictures/"; };
    // The ending picks the group, and its case matters: ".png" goes to mainmenuRes, but ".PNG"
    // falls to asyncLoadQueue, as does an empty ending.
    struct {
        const char* ending;
        const std::unique_ptr<BundleLoader>& group;
    } cases[] = {{".png", ResLoadBase::mainmenuRes},    {".PNG", ResLoadBase::asyncLoadQueue},
                 {".asset", ResLoadBase::bundleConfig}, {".txt", ResLoadBase::bundleConfig},
                 {".wav", ResLoadBase::bundleAudio},    {TemplateEnding, ResLoadBase::asyncLoadQueue},
                 {"", ResLoadBase::asyncLoadQueue}};
    for (auto& [ending, group] : cases) {
        auto load = ResLoadBase::LoadBundleAssetAsync("Thing", ending, 0, 1);
        EXPECT_EQ(load->path, std::string("Assets/Thing") + ending);
        EXPECT_EQ(group->listLoads.back(), load);
        // A second request for the same path gets the load that is already queued.
        EXPECT_EQ(ResLoadBase::LoadBundleAssetAsync("Thing", ending, 0, 1), load);
    }
    EXPECT_EQ(ResLoadBase::GetSpriteAsync("Thing", 1)->path, "Pictures/Thing.png");
}

TEST_F(Loading, ReadsAtOnceAsWhatIsWanted) {
    auto texture = std::make_shared<Texture>(Picture());
    bundle->assets["A.png"] = texture;
    EXPECT_EQ(ResLoadBase::LoadBundleAsset("A", ".png", 0), texture);
    // A texture can be wanted as a sprite, which then refers to that same texture. As a template
    // it gives nothing.
    EXPECT_EQ(ResLoadBase::LoadBundleAsset<Sprite>("A", ".png", 0)->texture, texture);
    EXPECT_EQ(ResLoadBase::LoadBundleAsset<Template>("A", ".png", 0), nullptr);
    EXPECT_EQ(ResLoadBase::LoadBundleAsset("B", ".png", 0), nullptr);

    struct Failing : ResLoadBase {
        bool ShouldFailLoad() override { return true; }
    };
    // Adding the component is enough: the static function then heeds its override, even for an
    // asset that exists.
    Node::Make("Loader")->Add<Failing>();
    EXPECT_EQ(ResLoadBase::LoadBundleAsset("A", ".png", 0), nullptr);
}

TEST_F(Loading, ListsFolders) {
    // The folder must match as a whole, so items_old is left out though it begins alike, while
    // deeper folders count. Upper and lower case don't matter here.
    bundle->paths = {"xfiles/items/a.asset", "xfiles/items/deep/b.asset", "xfiles/items/c.txt", "xfiles/items_old/d.asset",
                     "xfiles/items/noending"};
    EXPECT_THAT(ResLoadBase::GatherAssetPaths(loader, "XFiles/Items", ".ASSET"),
                ElementsAre("xfiles/items/a.asset", "xfiles/items/deep/b.asset"));
    // An empty ending takes files with any ending, but not the one without. The slash at the end
    // of the folder makes no difference.
    EXPECT_THAT(ResLoadBase::GatherAssetPaths(loader, "XFiles/Items/", "").size(), 3u);

    auto item = std::make_shared<Template>("Item");
    bundle->assets["xfiles/items/c.txt"] = item;
    EXPECT_THAT(ResLoadBase::LoadBundleAssetAll<Template>("XFiles/Items", ".txt", 0), ElementsAre(item));
    EXPECT_EQ(ResLoadBase::LoadBundleAssetAllAsync("XFiles/Items", "", 0).size(), 3u);
}

TEST_F(Loading, RunsInEachFrame) {
    bundle->atOnce = true;
    AddTemplate("Crate");
    auto* resources = Node::Make("Loader")->Add<ResLoadBase>();
    Node* parent = Node::Make("Parent");
    auto job = ResLoadBase::LoadAndInstantiateTemplateToWorldPosAsync("Crate", parent, {1, 2, 3}, NoRotation);
    // The first update and the last one begin the load; the job is done in the first update of the
    // next frame.
    resources->FirstUpdate();
    resources->LastUpdate();
    EXPECT_FALSE(job->IsDone());
    resources->FirstUpdate();
    EXPECT_TRUE(job->IsDone());
    EXPECT_EQ(job->instance->Parent(), parent);
    EXPECT_EQ(job->instance->Position(), Vector3(1, 2, 3));

    auto before = ResLoadBase::LoadBundleAssetAsync("Crate", TemplateEnding, 0, 1);
    // Without the clearing, the same request would return the load made before.
    resources->ClearCaches();
    EXPECT_NE(ResLoadBase::LoadBundleAssetAsync("Crate", TemplateEnding, 0, 1), before);
}

// ------------------------------------------------------------------------------------------ real bundles

void WriteBundle(const std::string& path, const std::string& file, const std::string& content, const Hash128& version = {}) {
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    // The source doesn't copy the content, so the string must live until zip_close, which writes
    // the file. That is also why its result is checked below.
    zip_file_add(archive, file.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    // The version travels as the comment of the archive, so a test can give the file the version
    // that the manifest names.
    const std::string comment = version.Text();
    zip_set_archive_comment(archive, comment.data(), static_cast<zip_uint16_t>(comment.size()));
    ASSERT_EQ(zip_close(archive), 0);
}

class Bundles : public ContentTest {
protected:
    Bundles() {
        BundleLoader::streamingAssets = folder.path;
        RegisterAssetTypes();
        RoutineScheduler::JoinFrame();
    }
    // The folder is a static setting and has to be put back for later tests.
    ~Bundles() override { BundleLoader::streamingAssets = Assets::PackagedFolder(); }

    void WriteManifest(const std::vector<BundleManifest::Entry>& bundles) {
        // The manifest is a bundle itself, with a single file in it.
        WriteBundle(folder.path + "/StreamingAssets", "assetbundlemanifest", ToText(bundles));
    }
    void Open() {
        RoutineHandle opening = Routines().Start(ResLoadBase::LoadBuiltinAssetBundles());
        // The rounds are limited and end early on a read error, so a routine that doesn't finish
        // can't hang the test. Kill then removes what is left of it.
        for (int i = 0; i < 1000 && opening.IsRunning() && log.Count("Can't read") == 0; i++) {
            Workers::Finish(true);
            RunFrames();
        }
        opening.Kill();
    }
    DataFolder folder;
};

TEST_F(Bundles, OpenAsTheManifestSays) {
    Hash128 version = *Hash128::Parse("00112233445566778899aabbccddeeff");
    // There is no file and no group for "unknown". It must be passed over, so that bundleconfig,
    // which comes after it, still opens.
    WriteManifest({{"bundleaudio", version}, {"unknown", version}, {"bundleconfig", version}});
    WriteBundle(folder.path + "/bundleaudio", "a.txt", "hello", version);
    WriteBundle(folder.path + "/bundleconfig", "a.txt", "hello", version);
    Open();
    EXPECT_TRUE(ResLoadBase::bundleAudio->myBundle);
    // The file was written as "a.txt", so real bundles find paths without regard to case.
    EXPECT_TRUE(ResLoadBase::bundleConfig->myBundle->Has("A.txt"));
    EXPECT_FALSE(ResLoadBase::bundleIngame->myBundle);
    EXPECT_EQ(log.Count("TestBundle: bundleaudio cached False"), 1);

    // Opening again keeps the bundles that are open: the log calls bundleaudio cached, and the
    // count of its tests stays at 1.
    Open();
    EXPECT_EQ(log.Count("asset bundle is cached bundleaudio"), 1);
    EXPECT_EQ(log.Count("TestBundle: bundleaudio cached False"), 1);
}

TEST_F(Bundles, ThatAreMissingEndTheProgram) {
    // The manifest names a bundle whose file was never written.
    WriteManifest({{"bundleaudio", {}}});
    Open();
    EXPECT_EQ(log.Count("Can't read " + folder.path + "/bundleaudio"), 1);
    EXPECT_EQ(Application::ExitCode(), 1);

    std::filesystem::remove(folder.path + "/StreamingAssets");
    // Open can't be used here, because the log already has a read error and its loop would end
    // before the first round.
    Routines().Start(ResLoadBase::LoadBuiltinAssetBundles());
    Workers::Finish(true);
    RunFrames(2);
    EXPECT_EQ(log.Count("Can't read " + folder.path + "/StreamingAssets"), 1);
}

TEST(MaterialsMadeByCode, AreTheirOwn) {
    auto shader = std::make_shared<Shader>("", "Shaders/Plain.glsl");
    auto material = ResLoadBase::InstantiateMaterial(shader);
    EXPECT_TRUE(material->name.ends_with("(Manual Instance)"));
    material->SetQueue(7);
    // A new shader could bring its own queue; the 7 set before must survive the change.
    ResLoadBase::ChangeMaterialShaderKeepRenderQueue(*material, shader);
    EXPECT_EQ(material->Queue(), 7);
    EXPECT_NE(ResLoadBase::InstantiateMaterial(*material), material);
}

}  // namespace
}  // namespace game
