// Opening the bundles and reading 100 small assets from them, as a screen does when it opens. Under 50 ms.
#include <benchmark/benchmark.h>
#include <unistd.h>
#include <zip.h>

#include <cstdlib>
#include <filesystem>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Types.h"
#include "engine/platform/Workers.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

// Reads in a round, half from each bundle. The bundles hold ten times as many entries, so opening
// them costs more than the reads alone would need.
constexpr int Count = 100;

// Has the kinds of field that the row fills: text, number, colour and a reference to a node. Where
// the row gives no size, 38 stays.
struct Label : Component {
    std::string text;
    float size = 38;
    Color color;
    Ref<Node> background;
    FIELDS(text, size, color, background)
};

// The kind's name, the "type" in the JSON and the name given to Register are the same word and
// have to change together.
struct Offer : Asset {
    int price = 0;
    std::string title;
    std::vector<int> rewards;
    std::string KindName() const override { return "Offer"; }
    FIELDS(price, title, rewards)
};

constexpr std::string_view offer = R"({ "type": "Offer", "price": 300, "title": "Coins", "rewards": [1, 2, 3] })";
// The root's label refers to "Card", a child that stands further down in the text.
constexpr std::string_view row = R"({
    "components": [ { "type": "Label", "text": "Row", "background": "Card" } ],
    "children": [
        { "name": "Card", "components": [ { "type": "Label", "color": "#FFFDF7" } ] },
        { "name": "Title", "position": [0, 20, 0], "components": [ { "type": "Label", "text": "Title", "size": 48 } ] },
        { "name": "Price", "position": [0, -20, 0], "components": [ { "type": "Label", "text": "300" } ] },
        { "name": "Badge", "active": false, "components": [ { "type": "Label", "text": "!", "color": "#FF6B5E" } ] } ] })";

// Writes 1,000 entries with the same content, such as "Prefabs/0.prefab" to "Prefabs/999.prefab".
// The last 0 of zip_source_buffer leaves the bytes with the caller: libzip reads them as late as
// zip_close, so content must live until then. The constants above do.
void WriteBundle(const std::string& address, std::string_view folder, std::string_view ending, std::string_view content) {
    zip_t* archive = zip_open(address.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (int i = 0; i < 10 * Count; i++) {
        std::string path = fmt::format("{}/{}{}", folder, i, ending);
        zip_file_add(archive, path.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    }
    zip_close(archive);
}

void ReadAssets(benchmark::State& state) {
    // The process id keeps two runs at the same time out of each other's folder.
    std::string folder = std::filesystem::temp_directory_path() / fmt::format("read-assets-{}", getpid());
    std::filesystem::create_directories(folder);
    setenv("XDG_DATA_HOME", folder.c_str(), 1);
    WriteBundle(folder + "/bundleresources", "Prefabs", ".prefab", row);
    WriteBundle(folder + "/bundleconfig", "XFiles", ".asset", offer);
    RegisterAssetTypes();
    AssetKinds::Register<Offer>("Offer");
    ComponentType::Register<Label>("Label");
    Assets::JoinFrame(true);

    // The workers' jobs are finished before the frame runs, so one call is enough between asking
    // for something and using it: Bundle() after the first, Result() after the second.
    auto nextFrame = [] {
        Workers::Finish(true);
        Frame::Run();
    };
    for (auto _ : state) {
        auto templates = Assets::OpenBundle(folder + "/bundleresources");
        auto configurations = Assets::OpenBundle(folder + "/bundleconfig");
        nextFrame();
        std::vector<std::shared_ptr<AssetRead>> reads;
        for (int i = 0; i < Count / 2; i++) {
            reads.push_back(templates->Bundle()->ReadAsync(fmt::format("Prefabs/{}.prefab", i)));
            reads.push_back(configurations->Bundle()->ReadAsync(fmt::format("XFiles/{}.asset", i)));
        }
        nextFrame();
        // SkipWithError marks the run as failed but doesn't return, so the remaining reads are
        // still looked at.
        for (const auto& read : reads)
            if (!read->Result()) state.SkipWithError("an asset is missing");
    }
    std::filesystem::remove_all(folder);
    Workers::Stop();
}
// Real time, since work done on other threads would be missing from the main thread's processor
// time.
BENCHMARK(ReadAssets)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace engine
