/*
 * Packs small content folders into a temporary place and checks what comes out: which files are
 * written, what the bundles hold and what the log says about mistakes. The tests that pack write
 * their input below "content", run a new Packer and open the results in "out". They often do so
 * several times in a row, since much depends on how a run treats the files of the one before. The
 * cutting of sprites and fonts and the check of text tables are called directly, without a Packer.
 */
#include "tools/packer/Packer.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "engine/assets/Bundle.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Types.h"
#include "engine/platform/Application.h"
#include "tools/packer/Fonts.h"
#include "tools/packer/TextTable.h"

namespace packer {
namespace {

using namespace engine;
namespace files = std::filesystem;

// At scale 2, "Box" becomes 40 x 20 pixels, the size of what it paints, and "Dot" 8 x 8, the size
// of its rectangle without a colour. The green background lies in no group with an id, so it must
// not show up in a sprite.
constexpr std::string_view kit = R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100" data-scale="2">
<rect width="100" height="100" fill="#00FF00"/>
<g id="Box" transform="translate(30 10)" data-border="1 2 3 4"><rect width="20" height="10" fill="#FF0000"/></g>
<g id="Dot"><rect width="4" height="4" fill="none"/><circle cx="2" cy="2" r="1" fill="#0000FF" fill-opacity="0.5"/></g>
</svg>)svg";

class PackerTest : public testing::Test {
protected:
    // Runs once before the first test of the fixture, while the folder is made and removed around
    // each single test.
    static void SetUpTestSuite() {
        RegisterAssetTypes();
        RegisterGraphicsTypes();
    }
    void SetUp() override { files::create_directories(folder); }
    void TearDown() override { files::remove_all(folder); }

    // The path begins with the folder of a bundle or with "builtin". Writing to a path again
    // replaces the file, which is how the tests change content between two runs.
    void Write(const std::string& path, std::string_view text) {
        files::create_directories((folder / "content" / path).parent_path());
        WriteFile(folder / "content" / path, text);
    }
    // Each run has a Packer of its own, so what a second run knows about the first comes from the
    // folders alone.
    bool Pack() { return Packer(folder / "content", folder / "out").Run(); }
    // What lies below the output folder, with the time of its last change.
    std::map<std::string, files::file_time_type> Written() const {
        // Two such maps are equal only when no file was added, removed or written again; new bytes
        // aren't needed, a new time is enough.
        std::map<std::string, files::file_time_type> written;
        for (const auto& entry : files::recursive_directory_iterator(folder / "out"))
            if (entry.is_regular_file())
                written[entry.path().lexically_relative(folder / "out").string()] = entry.last_write_time();
        return written;
    }

    // The process number keeps test programs that run side by side out of each other's folders.
    files::path folder = files::temp_directory_path() / fmt::format("packer-test-{}", getpid());
};

TEST_F(PackerTest, WritesOnlyWhatChanged) {
    Write("mainmenures/Sprites/Kit.svg", kit);
    Write("bundleconfig/XFiles/Words.txt", "key\tEnglish\nname\tEnglish\nyes\tYes\n");
    Write("bundleresources/Prefabs/Box.prefab",
          R"({ "components": [ { "type": "SpriteRenderer", "sprite": "Sprites/Box.png" } ] })");
    // A script among the content is neither packed nor a mistake: the run succeeds and no list
    // below has it.
    Write("bundleresources/Prefabs/make.py", "print()");
    Write("builtin/First.scene", R"({ "children": [ { "base": "Prefabs/Box.prefab" } ] })");
    LogCapture log;
    ASSERT_TRUE(Pack()) << log.Text();
    auto first = Written();
    std::vector<std::string> names;
    for (const auto& [name, time] : first) names.push_back(name);
    // Each bundle is written, even those without content. The scene leads to the prefab and the
    // prefab to the sprite, so both are put below "builtin" too, although they come from the
    // folders of other bundles.
    EXPECT_THAT(names, testing::UnorderedElementsAre("StreamingAssets", "bundleresources", "bundlescenes", "bundleingame",
                                                     "bundleaudio", "bundleconfig", "mainmenures", "builtin/First.scene",
                                                     "builtin/Prefabs/Box.prefab", "builtin/Sprites/Box.png"));
    // Paths inside bundles are in lower case, while files below "builtin" keep their capitals. The
    // drawing itself is gone, only its sprites are packed.
    EXPECT_THAT(Bundle(folder / "out/mainmenures", 0).Paths(), testing::ElementsAre("sprites/box.png", "sprites/dot.png"));
    EXPECT_THAT(Bundle(folder / "out/bundleresources", 0).Paths(), testing::ElementsAre("prefabs/box.prefab"));
    // The line break at the end of the table is dropped.
    EXPECT_THAT(Bundle(folder / "out/bundleconfig", 0).Load(0), testing::EndsWith("\tYes"));
    EXPECT_TRUE(Bundle(folder / "out/bundleingame", 0).Paths().empty());

    ASSERT_TRUE(Pack());
    // Nothing changed, so not even the times may differ.
    EXPECT_EQ(Written(), first);
    Write("bundleconfig/XFiles/Words.txt", "key\tEnglish\nname\tEnglish\nyes\tYea\n");
    // Without its child the scene needs neither the prefab nor the sprite any more, so their
    // copies below "builtin" have to disappear.
    Write("builtin/First.scene", "{}");
    ASSERT_TRUE(Pack()) << log.Text();
    auto second = Written();
    EXPECT_EQ(second["mainmenures"], first["mainmenures"]);
    EXPECT_NE(second["bundleconfig"], first["bundleconfig"]);
    // It holds the versions of the bundles, so it changes whenever one of them does.
    EXPECT_NE(second["StreamingAssets"], first["StreamingAssets"]);
    EXPECT_FALSE(second.contains("builtin/Sprites/Box.png"));

    // A list that can't be read must not stop the next run, which has to write it anew. The two
    // entries are the list of the bundles and that of the built-in files.
    WriteFile(folder / "out/StreamingAssets", "damaged");
    EXPECT_TRUE(Pack()) << log.Text();
    EXPECT_EQ(Bundle(folder / "out/StreamingAssets", 0).Paths().size(), 2u);
}

TEST_F(PackerTest, ListsWhatIsWhat) {
    Write("bundleconfig/XFiles/Words.txt", "Hello");
    Write("builtin/First.scene", "{}");
    Write("builtin/Second one.scene", "{}");
    ASSERT_TRUE(Pack());
    Bundle lists(folder / "out/StreamingAssets");
    std::vector<BundleManifest::Entry> bundles = ParseBundleList(lists.Load(*lists.Find("assetbundlemanifest")));
    // The six bundles without "StreamingAssets", which holds the list.
    ASSERT_EQ(bundles.size(), 6u);
    // Each bundle opens with its own version and refuses that of any other. This works for two
    // empty ones because the name goes into the version as well.
    for (const auto& [name, version] : bundles)  // some are empty
        for (const auto& [other, otherVersion] : bundles) {
            if (name == other)
                EXPECT_NO_THROW(Bundle(folder / "out" / name, 0, version)) << name;
            else
                EXPECT_THROW(Bundle(folder / "out" / name, 0, otherVersion), std::runtime_error) << name << other;
        }

    // The copy is a sound archive but has the version of another bundle. The packer has to notice
    // that and write the right one, with its one file, again.
    files::copy_file(folder / "out/bundleaudio", folder / "out/bundleconfig", files::copy_options::overwrite_existing);
    ASSERT_TRUE(Pack());
    EXPECT_EQ(Bundle(folder / "out/bundleconfig").Paths().size(), 1u);

    // The lists are kept under lower-case paths like everything in a bundle, hence ToLower. The
    // space in "Second one.scene" shows that names in the list may contain one.
    const std::string builtIn = folder / "out/builtin", list = lists.Load(*lists.Find(ToLower(Assets::BuiltInList)));
    EXPECT_EQ(FindDamagedFile(builtIn, list), "");
    WriteFile(builtIn + "/Second one.scene", "{");
    EXPECT_EQ(FindDamagedFile(builtIn, list), builtIn + "/Second one.scene");
    // Now both files are damaged and the first is named. A missing file counts as damaged too.
    files::remove(builtIn + "/First.scene");
    EXPECT_EQ(FindDamagedFile(builtIn, list), builtIn + "/First.scene");
}

TEST_F(PackerTest, NamesEachMistakeAndPacksTheRest) {
    Write("bundleconfig/Prefabs/Lost.prefab", "{}");
    Write("bundleresources/Picture.gif", "");
    Write("mainmenures/Broken.svg", "<svg");
    // Both drawings make a "Box.png" and a "Dot.png". Each clash is told, and the bundle still
    // gets one sprite of each name.
    Write("mainmenures/Twice.svg", kit);
    Write("mainmenures/Kit.svg", kit);
    LogCapture log;
    EXPECT_FALSE(Pack());
    EXPECT_EQ(log.Count("bundleconfig/Prefabs/Lost.prefab: such files belong into"), 1);
    EXPECT_EQ(log.Count("bundleresources/Picture.gif: nobody reads files with this ending"), 1);
    EXPECT_EQ(log.Count("mainmenures/Broken.svg: "), 1);
    EXPECT_EQ(log.Count("has the same path \"Dot.png\""), 1);
    EXPECT_THAT(Bundle(folder / "out/mainmenures", 0).Paths(), testing::ElementsAre("box.png", "dot.png"));

    // The log goes on from the first run, so the text searched for below has to be one that only
    // the second can write.
    files::remove_all(folder / "content");
    Write("builtin/Broken.prefab", "{");
    Write("bundleresources/Prefabs/Wrong.prefab", "{ \"components\": [\n\"Nothing\" ] }");
    EXPECT_FALSE(Pack());
    EXPECT_EQ(log.Count("content/bundleresources/Prefabs/Wrong.prefab:2: components[0]: expected a known component type"), 1);
}

TEST_F(PackerTest, CutsSpritesFromDrawings) {
    std::vector<MadeFile> sprites = CutSprites(std::string(kit), "Kit");
    ASSERT_EQ(sprites.size(), 2u);
    EXPECT_EQ(sprites[0].name, "Box.png");
    Picture::Notes notes;
    Picture box = Picture::FromPng(sprites[0].bytes, &notes);
    // The border "1 2 3 4" times the scale of 2.
    EXPECT_EQ(notes["border"], "2 4 6 8");
    EXPECT_EQ(box.width, 40);
    EXPECT_EQ(box.height, 20);
    // Red in every pixel: the group's shift by 30 and 10 leaves no empty edge, and no green gets
    // in.
    EXPECT_THAT(box.pixels, testing::Each(Color32{255, 0, 0, 255}));
    Picture dot = Picture::FromPng(sprites[1].bytes);
    EXPECT_EQ(dot.width, 8);
    // The circle's centre at 2, 2 is pixel 4, 4. Half opacity gives an alpha of 128, and the blue
    // is back at 255 because pictures keep colours that aren't multiplied by alpha.
    EXPECT_EQ(dot.At(4, 4), (Color32{0, 0, 255, 128}));
    EXPECT_EQ(dot.At(0, 0).a, 0);

    // What is painted beyond the size that a group tells doesn't count.
    std::vector<MadeFile> window = CutSprites(R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40" data-scale="2">
        <g id="Window" transform="translate(20 10)"><rect x="2" width="12" height="6" fill="none"/>
        <rect x="-20" width="27" height="30" fill="#FF0000"/></g></svg>)svg",
                                              "Window");
    Picture view = Picture::FromPng(window[0].bytes);
    // The size of the first rectangle, 12 x 6 units, at scale 2.
    EXPECT_EQ(view.width, 24);
    EXPECT_EQ(view.height, 12);
    // The red reaches from -20 to 7 and the window begins at 2, so 5 units or 10 pixels of it are
    // seen: column 9 is the last red one.
    EXPECT_EQ(view.At(9, 0), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(view.At(10, 11).a, 0);

    // No group and no scale: one sprite named after the file, one pixel for each unit, even if
    // nothing is painted.
    std::vector<MadeFile> whole = CutSprites(R"(<svg xmlns="http://www.w3.org/2000/svg" width="6" height="3"/>)", "Line");
    ASSERT_EQ(whole.size(), 1u);
    EXPECT_EQ(whole[0].name, "Line.png");
    EXPECT_EQ(Picture::FromPng(whole[0].bytes).width, 6);
}

TEST_F(PackerTest, CutsFontsDownToCharacters) {
    // The font has to be installed at this place for the test to pass.
    const std::string file = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf";
    std::string cut = CutFont(file, 0, {U'a', U'ß', U'中'});
    EXPECT_LT(cut.size() * 4, files::file_size(file));
    FontFace face(cut);
    // Glyph 0 means that a font lacks the character. The "b" wasn't asked for and has to be gone.
    EXPECT_NE(face.GlyphOf(U'ß'), 0u);
    EXPECT_EQ(face.GlyphOf(U'b'), 0u);
    EXPECT_THROW(CutFont("/nowhere.ttf", 0, {}), std::runtime_error);
    EXPECT_THROW(CutFont(file, 7, {}), std::runtime_error);
}

TEST(TextTable, MissesNoCell) {
    const std::string head = "key\tEnglish\tGerman\nname\tEnglish\tDeutsch\n";
    const std::pair<std::string, std::string> cases[] = {
        {head + "none\t\t\nyes\tYes\tJa\n", ""},
        {head + "yes\tYes\n", "T:3: yes: expected 3 cells, not 2\n"},
        {head + "yes\tYes\tJa\tOui", "T:3: yes: expected 3 cells, not 4\n"},
        {head + "yes\tYes\t ", "T:3: yes: a language has no text here\n"},
        {head + "yes\tYes\tJa\nyes\tNo\tNein", "T:4: yes: this key is there twice\n"},
        {head + "left\t{0} left\tNoch {1}", "T:3: left: the languages don't have the same places for values\n"},
        {head + "left\t{0} left\tNoch {0}{", "T:3: left: a '{' that belongs to no place: \"{\"\n"},
        {"key\tEnglish\tGermn\nname\tEnglish\tDeutsch", "T:1: key: \"Germn\" is no language\n"},
    };
    // The first case shows that a key may have no text at all; it is a mistake only when some
    // languages have one and others don't. A single space counts as no text.
    for (const auto& [text, mistakes] : cases) {
        LogCapture log;
        // Holds for tables with and without a line break at the end.
        EXPECT_THAT(CheckTextTable(text, "T"), testing::Not(testing::EndsWith("\n")));
        // The whole log is compared, so a table with one mistake must not cause a second message.
        EXPECT_EQ(log.Text(), mistakes);
    }
    EXPECT_TRUE(IsTextTable(head));
    // A tab somewhere in a text doesn't make it a table.
    EXPECT_FALSE(IsTextTable("Some words\n\tand more"));
}

}  // namespace
}  // namespace packer
