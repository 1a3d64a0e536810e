// Drawings of the track: which ones can be passed, and what blocks become of them.
#include <gmock/gmock.h>

#include "tools/packer/track/BlockMaker.h"
#include "tools/packer/track/DesignCheck.h"

namespace packer {
namespace {

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

// A place that has all that the drawings here need.
SiteSource Site() {
    // The order of the obstacles counts: blocks refer to a trigger by its index in this list, so
    // "Lane_Up" is expected as 1 further down. A name that isn't listed, such as "Nobody", is a
    // mistake in a drawing.
    SiteSource site;
    site.site = SiteId::MiniScene_MiniTown;
    site.grounds = {"plain"};
    site.obstacles = {{LaneObjectType::Obstacle_Trigger, "StartingBlockTrigger"}, {LaneObjectType::Obstacle_Trigger, "Lane_Up"}};
    return site;
}

// The object is static because callers get a reference to it. Each call sets the same values
// again, so the order of the tests doesn't matter.
const GeneralConfigsAsset& Configuration() {
    static GeneralConfigsAsset configuration;
    configuration.LayerHeight = 1.1f;
    BasicRunnerSettings& runner = *configuration.BasicRunnerSettings;
    runner.MovementSpeed = 18, runner.MaxMovementSpeed = 34, runner.LaneChangeDuration = 0.2f;
    // A step of a drawing is 6 long in these tests, so a jump or a slide of 12 spans two steps.
    runner.JumpDistance = runner.SlideDistance = 12, runner.JumpHeight = 2.1f, runner.SlideChangeDistance = 2;
    return configuration;
}

// The rows from the far end to the near one, as they are drawn.
std::string Draw(const std::vector<std::string>& rows) {
    // Two lines come before the rows, so the row with index i stands in line i + 3: a mistake in
    // the second row is told as "town:4". The four spaces mark a line as part of a drawing.
    std::string text = "## Default\nSTREET_004_A_Emp: an idea\n";
    for (const std::string& row : rows) text += "    " + row + "\n";
    return text;
}

// What is wrong with a single drawing, without what a whole site would need besides.
std::string MistakeOf(const std::string& text) {
    // The first message that starts with "town:" decides. In "town: it ..." and "town: nothing
    // ..." no line number follows, so the searched text is found at 4, right behind "town", and
    // the message counts as none. One like "town:4: ..." is returned as it is.
    for (const std::string& mistake : FindMistakes(Site(), ReadDesigns(text, "town"), Configuration(), "town"))
        if (mistake.starts_with("town:")) return mistake.find(": it ") == 4 || mistake.find(": nothing") == 4 ? "" : mistake;
    return "";
}

// The runner enters at the last string of each case, so the drawings read upwards. How fine the
// rules are shows behind the roof on the left: ".x." passes there, while "x.." in the same row
// lacks the two free steps.
TEST(DrawingsTest, TellsWhereOneCannotPass) {
    struct {
        std::vector<std::string> rows;
        std::string mistake;  // empty: all is well
    } cases[] = {
        {{"...", "jJj", "...", "..."}, ""},
        {{"...", "sSs", "...", "..."}, ""},
        {{"...", "hHh", "...", "..."}, ""},
        {{"...", "x.x", "...", "..."}, ""},
        {{"...", "...", "..T", "x.T", "..T", "../", "...", "..."}, ""},  // over the roof, or beside it
        {{"...", "xxx", "...", "..."},
         "town:4: STREET_004_A_Emp: at speed 1 there is no way"},         // the last place that can be reached
        {{"...", "hhh", "hhh", "...", "..."}, "there is no way"},         // too long for a jump
        {{"...", "jjj", "jjj", "jjj", "...", "..."}, "there is no way"},  // nobody jumps so often
        {{"xx.", "...", "jjj"}, "there is no way"},                       // no free step at the beginning
        {{"...", "xx.", "xx.", "xx.", "xx.", "xx.", "xxj", "xxx", "...", "..."}, "there is no way"},
        {{"...", "x..", "o..", "...", "..."}, "town:5: STREET_004_A_Emp: what lies here leads into something"},
        {{"...", "t..", "...", "..."}, "three steps long"},
        {{"...", ".x.", "T..", "T..", "T..", "/..", "...", "..."}, ""},
        {{"...", "x..", "T..", "T..", "T..", "/..", "...", "..."}, "two steps are free"},
        {{"...", "x..", "v..", "...", "..."}, "drives through"},
        {{"...", "<..", "...", "..."}, "town:4: STREET_004_A_Emp: coins lead off the road"},
        {{"...", "..y", "...", "..."}, "a row has three signs"},
        {{"...", "...", "...", "a~a", "a~a", "i~i", "a~a", "a~a", "...", "..."}, ""},  // off the wall, from any lane
        {{"...", "...", "...", "a~a", "a~a", "i~a", "i~a", "a~a", "a~a", "...", "..."}, "the left lane is a trap"},
        {{"...", "...", "...", "a~.", "...", "..."}, "walls stand on both sides"},
        {{"...", "...", "...", "a~a", "i~a", "a~a", "a~a", "...", "..."}, "two free steps"},
        {{"...", "...  Nobody", "...", "..."}, "there is no trigger \"Nobody\""},
    };
    for (const auto& [rows, mistake] : cases) {
        std::string found = MistakeOf(Draw(rows));
        SCOPED_TRACE(Draw(rows) + found);
        // An empty text is found in any other, so the drawings without a mistake need the exact
        // comparison.
        if (mistake.empty())
            EXPECT_EQ(found, "");
        else
            EXPECT_THAT(found, HasSubstr(mistake));
    }
}

// ReadDesigns throws at the line it can't read, so each case holds a single mistake and the number
// of its line.
TEST(DrawingsTest, SaysWhichLineItDoesNotUnderstand) {
    std::pair<std::string, std::string> cases[] = {
        {"## Defalt\n", "town:1: there is no type of block \"Defalt\""},
        {"## Default\n\nSTREET_004_A_Emp 1-5 an idea\n", "town:3: "},
        {"## Default\nSTREET_004_A_Emp to Atlantis: an idea\n", "town:2: there is no site \"Atlantis\""},
        {"    ...\n", "town:1: a drawing needs a name"},
    };
    for (const auto& [text, mistake] : cases) {
        try {
            ReadDesigns(text, "town");
            // Reached only when nothing was thrown. It notes the failure and lets the next case
            // run.
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), HasSubstr(mistake));
        }
    }
    // This name has a form that can be read, so ReadDesigns lets it through and the complaint
    // comes from FindMistakes.
    EXPECT_THAT(MistakeOf("## Default\nSTREET_999_A_Emp: an idea\n    ...\n    ...\n    ...\n"), HasSubstr("BlockId.h"));
}

TEST(DrawingsTest, BecomeBlocks) {
    // Steps count from the near end, which is the last string: the "h.o" rows are steps 2 and 3,
    // "Jj." is step 5.
    std::vector<Design> designs = ReadDesigns(Draw({"...", "Jj.", "...", "h.o", "h.o", "...", "..."}), "town");
    BlockTemplate block = MakeBlock(Site(), designs.at(0), Configuration());
    EXPECT_EQ(block.BlockLength, 7);
    EXPECT_EQ(block.TerrainAssetIndexes.size(), 7u);

    // A wide barrier over two lanes, an arc above it, and a row of coins.
    ASSERT_EQ(block.LaneObjects.size(), 3u);
    EXPECT_EQ(block.LaneObjects[0].ObjectType, LaneObjectType::Obstacle_H1W2);
    EXPECT_EQ(block.LaneObjects[0].Lane, Lane::Left);
    // The middle of step 5: 5 * 6 + 3.
    EXPECT_EQ(block.LaneObjects[0].Position.z, 33);
    EXPECT_EQ(block.LaneObjects[1].GroupCurve, LaneObjectGroupCurve::FullJump);
    // The two "o" in a row make one group of four coins, not a group each.
    EXPECT_EQ(block.LaneObjects[2].ChildObjectCount, 4);
    EXPECT_EQ(block.LaneObjects[2].Lane, Lane::Right);

    // A ditch two steps long, with its own parts of the lane and a hole.
    auto left = [&](int step) { return block.LanePieces.at(step).LaneParts.at(0).AssetIndex; };
    // LanePieces goes by step, LaneParts by lane with the left one first. Steps 1 and 4 keep the
    // part with index 0, so the hole takes up exactly steps 2 and 3.
    EXPECT_THAT(std::vector({left(1), left(2), left(3), left(4)}),
                ElementsAre(0, static_cast<int>(LaneIndex::HoleStart), static_cast<int>(LaneIndex::HoleEnd), 0));
    ASSERT_EQ(block.LevelTriggers.size(), 1u);
    EXPECT_EQ(block.LevelTriggers[0].center.x, -2);
    // One trigger serves the whole ditch: steps 2 and 3 reach from 12 to 24, with the centre at
    // 18.
    EXPECT_EQ(block.LevelTriggers[0].center.z, 18);
}

// The name written behind a row puts that trigger into it. One name has to give three triggers
// here, since the runner can come along any lane.
TEST(DrawingsTest, ASlopeTakesTheRunnerInEachLane) {
    std::vector<Design> designs = ReadDesigns(
        "## HighLaneEntrance\nSPACES_TR_All_MOU to Mountains_Mountaintop: up\n"
        "    ...\n    ...\n    ...\n    ...  Lane_Up\n    ...\n",
        "station");
    BlockTemplate block = MakeBlock(Site(), designs.at(0), Configuration());
    std::vector<Lane> lanes;
    for (const BlockTemplate::LaneObject& trigger : block.LaneObjects) {
        EXPECT_EQ(trigger.ObjectAssetIndex, 1);
        // The named row is step 1, which begins at 1 * 6. The trigger stands at the start of its
        // step, while the barrier in the test above stands in the middle.
        EXPECT_EQ(trigger.Position.z, 6);
        lanes.push_back(trigger.Lane);
    }
    EXPECT_THAT(lanes, ElementsAre(Lane::Left, Lane::Middle, Lane::Right));
    // One piece for all lanes.
    EXPECT_EQ(block.LanePieces.at(1).LaneParts.at(1).AssetIndex, static_cast<int>(LaneIndex::SlopeUp));
    // -1 stands for no part. The slope is held by the middle lane alone, and neither the right
    // lane nor the next step gets a part of its own.
    EXPECT_EQ(block.LanePieces.at(1).LaneParts.at(2).AssetIndex, -1);
    EXPECT_EQ(block.LanePieces.at(2).LaneParts.at(1).AssetIndex, -1);
}

TEST(DrawingsTest, NothingHangsWhereTheRunnerIsHigh) {
    SiteSource site = Site();
    // The scenery names its piece by the mesh, so both must say "flags".
    site.props.emplace_back().mesh = "flags";
    site.scenery = {{.x = 0, .gap = 6, .pieces = {"flags"}}};
    auto countFlags = [&](const std::string& text) {
        return MakeBlock(site, ReadDesigns(text, "town").at(0), Configuration()).Props.size();
    };
    // Both blocks are eight rows long. The flat one shows that this scenery does put up flags;
    // without it, the 0 below would prove nothing.
    EXPECT_GT(countFlags(Draw({"...", "...", "...", "...", "...", "...", "...", "..."})), 0u);
    // The ramp takes steps 1 to 3. The free rows behind it must stay without flags as well,
    // because the runner comes off the ramp high above them.
    EXPECT_EQ(countFlags("## Stunt\nSTREET_STUNT_001: the ramp is in the middle\n"
                         "    ...\n    ...\n    ...\n    ...\n    .^.\n    .^.\n    .^.\n    ...\n"),
              0u);
}

}  // namespace
}  // namespace packer
