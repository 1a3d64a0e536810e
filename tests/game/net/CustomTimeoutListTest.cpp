/*
 * Plays one list of timeouts through about seven seconds of made-up time.
 */
#include "game/net/CustomTimeoutList.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum NetworkWaitReason;

TEST(CustomTimeoutListTest, TellsWhoWaitedTooLong) {
    CustomTimeoutList list;
    list.Add(5, TryLogin);
    // Doesn't extend the first: TryLogin is still due at 5.
    list.Add(6, TryLogin);
    list.Add(3, PromoCode);
    list.Add(4, RequestClientConfigs);
    list.Add(0, RequestPuzzle);
    list.Add(1, None);
    list.Add(1, MAX);
    EXPECT_THAT(list.Tick(3), ElementsAre(PromoCode));
    // Due at 3 + 4 = 7 now, instead of 4.
    list.Restart(RequestClientConfigs);
    EXPECT_THAT(list.Tick(2), ElementsAre(TryLogin));
    list.Remove(TryLogin);
    EXPECT_THAT(list.Tick(1.9f), IsEmpty());
    // 3 + 2 + 1.9 + 0.2 makes 7.1, just past 7.
    EXPECT_THAT(list.Tick(0.2f), ElementsAre(RequestClientConfigs));
}

}  // namespace
}  // namespace game
