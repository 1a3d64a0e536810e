#include "tests/game/track/RunScene.h"

namespace game {
namespace {

TEST_F(RunScene, Stands) {
    Block& block = MakeBlock(Design(5));
    EXPECT_EQ(block.MyBlockPromise->EndZ(), 30);
    EXPECT_EQ(block.MyBlockPromise->Block, &block);
    RunFrames();
}

}  // namespace
}  // namespace game
