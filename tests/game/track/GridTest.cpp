/*
 * Checks how the grid cuts the space ahead of the runner into free and blocked slices. The Grid
 * fixture puts plain boxes on an otherwise empty track, lets frames run so that the grid can scan
 * them, and turns the slices of one cell into a text to compare. The last test needs no scene and
 * fills a single LaneSliceCell by hand.
 */
#include "engine/physics/BoxCollider.h"
#include "game/track/objects/LevelTrigger.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

class Grid : public RunScene {
protected:
    Grid() {
        // No blocks are to be laid, so that the grid meets the boxes of the test alone.
        level->BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;
        level->zPosForNextBlock = 500;
        level->zPosFarActivated = 340;
    }
    // Its near side at that z, in the middle lane.
    Node* Box(float z, Vector3 size, int layer = GameConstants::layer_Obstacle) {
        Node* box = Node::Make("Box");
        box->SetLayer(layer);
        // A box is placed by its middle: one of length 5 at z 20 is centred at 22.5 and reaches to
        // 25, standing on the ground.
        box->SetPosition({0, size.y / 2, z + size.z / 2});
        box->Add<BoxCollider>()->SetSize(size);
        return box;
    }
    // "0-20, blocked, 25-40 Up, blocked": as it is seen from the runner's breast, with what ends each free stretch.
    std::string Look() {
        RunFrames(240);
        std::string seen;
        const LaneSliceCell& cell = grid->Cell(1, 1);
        // The small step past the end leads into the next slice instead of finding the same one
        // again; the walk stops where the cell has no slice.
        for (float z = 0; const PathSlice* slice = cell.SliceAt(z); z = slice->EndZ() + 0.01f) {
            if (z > 0) seen += ", ";
            if (slice->MyFieldType == SliceFieldType::Bad)
                seen += "blocked";
            else
                seen += fmt::format("{:.0f}-{:.0f}", slice->StartZ, slice->EndZ());
            if (slice->MyFieldType == SliceFieldType::Good && slice->ForceChange != ForcedMove::None)
                seen += " " + NameOf(slice->ForceChange);
        }
        return seen;
    }
};

TEST_F(Grid, SeesWhatLiesAhead) {
    Box(20, {2, 2, 5});
    Box(40, {2, 2, 2}, GameConstants::layer_Ramp);
    Box(60, {2, 2, 4});
    Box(66, {2, 2, 4});   // too near to the last one for a way between them
    Box(96, {2, 2, 70});  // over the ends of two rays
    Box(200, {2, 2, 3}, GameConstants::layer_Trigger);
    Box(220, {2, 2, 3}, GameConstants::layer_Trigger)->Add<LevelTrigger>()->sliceBuilderIgnore = true;
    // The boxes at 60-64 and 66-70 read as one blocked stretch, the long one ends at 96 + 70 =
    // 166, and the ignored trigger at 220 leaves 203-300 whole.
    EXPECT_EQ(Look(), "0-20, blocked, 25-40 Up, blocked, 46-60, blocked, 70-96, blocked, 166-200 Trigger, blocked, 203-300");
}

TEST_F(Grid, BeginsAnewWithTheTrack) {
    Node* box = Box(20, {2, 2, 5});
    EXPECT_NE(Look(), "0-300");
    DestroyNow(box);
    grid->ResetToNewYHeight(0);
    EXPECT_EQ(grid->Cell(1, 1).SliceAt(30), nullptr);  // nothing old is left
    EXPECT_EQ(Look(), "0-300");
}

TEST_F(Grid, KnowsItsCells) {
    // Lanes are 3 apart, so x 1 still belongs to the middle column and 2 to the right one. A
    // height of 99 is answered with row 1.
    std::tuple<Vector3, int, int> cases[] = {{{-2, 0, 0}, 0, 0}, {{1, 0.5f, 0}, 1, 1}, {{2, 2, 0}, 2, 2}, {{0, 99, 0}, 1, 1}};
    for (auto& [place, row, col] : cases) {
        auto cell = grid->GetRowColFromWorldPos(place);
        EXPECT_EQ(std::pair(cell.row, cell.col), std::pair(row, col)) << place.y;
    }
    EXPECT_EQ(PathSliceBuilder::WorldPositionFromRowCol(4, 0, 7), Vector3(-3, 4.5f, 7));
}

TEST(LaneSliceCell, ForgetsWhatLiesBehind) {
    LaneSliceCell cell;
    cell.Reset(0, SliceFieldType::Good);
    auto add = [&](int count, float nearZ) {
        while (count-- > 0) cell.AddSlice(SliceFieldType::Bad, cell.Newest().StartZ + 1, ForcedMove::None, nearZ);
    };
    add(9, 0);
    EXPECT_EQ(cell.FindSliceIndexAtZ(-1), -1);
    // After 69 additions the newest slice starts at 69, more than the cell can hold, so the oldest
    // ones have given way.
    add(60, 0);
    EXPECT_EQ(cell.Count(), LaneSliceCell::MaxSlices);
    EXPECT_EQ(cell.SliceAt(69.5f), nullptr);  // the newest has no length yet
    EXPECT_EQ(cell.SliceAt(67.5f)->StartZ, 67);
    EXPECT_GE(cell.FindSliceIndexAtZ(-1), 0);  // the oldest one
    // With the near limit at 1000 the old slices lie behind it, and the count drops to 3.
    add(1, 1000);
    EXPECT_EQ(cell.Count(), 3);
}

}  // namespace
}  // namespace game
