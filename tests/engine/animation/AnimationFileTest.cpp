/*
 * Writes five small asset files into a temporary folder, reads three of them back and checks that
 * the objects hold what the text says. The other two are reached through the names that those
 * three give. Types are registered and the folder is added to the reader before the first read.
 */
#include <unistd.h>

#include <filesystem>

#include "engine/animation/ControllerOverride.h"
#include "engine/animation/Timeline.h"
#include "engine/animation/Types.h"
#include "engine/assets/AssetReader.h"
#include "engine/assets/ContentFolder.h"
#include "engine/assets/Types.h"
#include "engine/platform/Application.h"
#include "tests/engine/animation/Fixture.h"

namespace engine {
namespace {

// All that can be written by hand, as the headers show it.
TEST_F(AnimationTest, FilesReadAsTheirClasses) {
    // The process id keeps runs at the same time out of each other's folder.
    std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("animation-tests-{}", getpid());
    std::filesystem::create_directories(folder);
    WriteFile(folder / "Pop.asset", R"({ "type": "AnimationClip", "loop": true,
        "tracks": [ { "node": "Star", "value": "scale", "between": "Linear", "keys": [[0, 0], [0.5, 1]] } ],
        "events": [ { "time": 0.25, "call": "HearNumber", "argument": 2 } ] })");
    WriteFile(folder / "Wave.asset", R"({ "type": "AnimationClip", "length": 3 })");
    WriteFile(folder / "Panel.asset",
              R"({ "type": "AnimationController", "parameters": [ { "name": "Size", "kind": "Float", "value": 0.5 } ],
        "layers": [ { "states": [ { "name": "Open", "clip": "Pop.asset" } ] } ] })");
    WriteFile(folder / "Other.asset", R"({ "type": "ControllerOverride", "base": "Panel.asset",
        "clips": [ { "original": "Pop.asset", "used": "Wave.asset" } ] })");
    WriteFile(folder / "End.asset",
              R"({ "type": "Timeline", "clips": [ { "node": "Star", "clip": "Wave.asset", "start": 1.5 } ] })");

    RegisterAssetTypes();
    RegisterAnimationTypes();
    auto files = std::make_shared<ContentFolder>("bundleconfig", folder);
    AssetReader::Get().Add(files);
    // Captures from before the first read, so the empty text below covers all three.
    LogCapture log;
    auto panel = files->Read<AnimationController>("Panel.asset");
    auto other = files->Read<AnimationController>("Other.asset");
    auto end = files->Read<Timeline>("End.asset");
    EXPECT_EQ(log.Text(), "");
    ASSERT_TRUE(panel && other && end);
    // Pop gives no length, so its last key, at 0.5 s, sets it. The override answers to the same
    // name with Wave's 3 s.
    EXPECT_EQ(panel->ClipLength("Pop"), 0.5f);
    EXPECT_EQ(other->ClipLength("Pop"), 3);
    EXPECT_EQ(&other->Base(), panel.get());
    // The clip starts at 1.5 s and lasts 3 s.
    EXPECT_EQ(end->duration, 4.5);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace engine
