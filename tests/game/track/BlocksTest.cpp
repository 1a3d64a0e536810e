#include "tests/game/track/RunScene.h"

namespace game {
namespace {

class Blocks : public RunScene {
protected:
    // The track as the runner finds it, one block behind the other: "start5 5 8m", a length in steps each, "m" when mirrored.
    std::vector<const PlacedBlock*> OnWay() const {
        std::vector<const PlacedBlock*> way;
        for (const auto& placed : level->ActiveBlocks)
            if (placed->IsOnWay()) way.push_back(placed.get());
        return way;
    }
};

TEST_F(Blocks, ComeAndGoAsTheRunnerGoesOn) {
    BeginTrack();
    for (int unit = 0; unit < 3000; unit++) {
        Run(1);
        std::vector<const PlacedBlock*> way = OnWay();
        for (size_t i = 1; i < way.size(); i++) ASSERT_EQ(way[i]->Position.z, way[i - 1]->EndZ());
        float z = runner->Position().z;
        ASSERT_GE(level->LastActiveBlockPosZ() - z, 130);
        ASSERT_LE(way.back()->EndZ() - z, 210);
        ASSERT_GE(way.front()->EndZ() - z, -100);
        ASSERT_EQ(level->Level->ChildCount(), level->ActiveBlocks.size());
    }
}

}  // namespace
}  // namespace game
