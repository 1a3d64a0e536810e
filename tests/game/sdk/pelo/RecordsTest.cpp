/*
 * Tests the records and helpers around the Pelo back ends: defaults of the role data, the turns in
 * which advertisement ids are loaded, and the back end used inside a mini game container. Time
 * matters in the second, which steps frames of 0.33 seconds so that delayed retries come due. The
 * third changes the channel first, because that decides which interface the manager works with.
 */
#include "game/foundation/tools/TimeTools.h"
#include "game/sdk/config/PublisherGameParams.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"
#include "game/sdk/pelo/PeloMiniAdConfig.h"
#include "game/sdk/pelo/PeloMiniGameInterface.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

using RecordsTest = PeloTest;

TEST_F(RecordsTest, ARoleFillsInWhatIsMissing) {
    PeloRoleData role;
    role.power = "7";
    role.roleCreateTime = 5;
    const PELOUserExtraData data = role.ToModel();
    // Ticks last 100 nanoseconds, so dividing by 10'000 gives milliseconds; the tolerance below is
    // 5 seconds.
    const int64_t now = (Clock::LocalTicks() - TimeTools::TicksEpoch) / 10'000;
    EXPECT_NEAR(static_cast<double>(data.roleLevelUpTime), static_cast<double>(now), 5000);
    EXPECT_EQ(data.roleCreateTime, 5);
    // The given power 7 stands between defaults, beginning with a vip of 0.
    EXPECT_EQ(data.vip + data.power + data.professionID + data.partyName, "0711");
}

struct Places final : PeloMiniAdConfig {
    std::string asked;
    // Notes the id and fails at once, inside the call, so that the base class has to move on to
    // its next id.
    void Load(const std::string& id) override {
        asked += id;
        OnLoadResult(false, "");
    }
};

TEST_F(RecordsTest, AdvertisementsAreLoadedByTurns) {
    AdConfig::Instance().intersAdvertId = {"a", "b"};
    AdConfig::Instance().incentiveVideoAdvertId = {"a", "b", "c"};
    const std::pair<int, const char*> cases[] = {{2, "ababababab"}, {3, "abcabcabca"}, {4, "bcabcabcab"}, {1, ""}, {99, ""}};
    for (const auto& [type, expected] : cases) {
        Places places;
        places.Init(type);
        // 300 frames of 0.33 seconds are 99 seconds. Ten letters are expected although there is
        // time left: after ten failures loading stops until Reload, which adds an eleventh and
        // goes on in turn with "a".
        for (int i = 0; i < 20 * 15; i++) RunFrames(1, 0.33f);  // more than ten failures
        EXPECT_EQ(places.asked, expected) << type;
        if (type != 2) continue;
        places.Reload();
        EXPECT_EQ(places.asked, "abababababa");
    }
    // The configs are destroyed by now; a retry still waiting must not reach them.
    RunFrames(20, 0.33f);  // nobody is left
}

TEST_F(RecordsTest, AContainerBringsItsOwnBackEnd) {
    UseChannel(AppChannelType::WeiXin);
    EXPECT_THROW(PeloMiniGameInterface(), std::runtime_error) << "there is none";
    UseChannel(AppChannelType::TiKTok);
    struct Listener final : IClientEventListener {
        std::string heard;
        void OnClientEventHandler(ClientEventId id, const JsonList&) override { heard += NameOf(id); }
    } listener;
    ClientEventDispatcher::Instance().AddListener(ClientEventId::OpenBanner, &listener);
    PeloSDKManager& manager = PeloSDKManager::Instance();
    manager.ShowBanner("0", {});
    // The listener lives on the stack, so it has to be removed before the test returns.
    ClientEventDispatcher::Instance().RemoveListener(ClientEventId::OpenBanner, &listener);
    EXPECT_EQ(listener.heard, "OpenBanner");

    PeloSDKManager::_peloSDKInterface().OnLoginSuccess = [this](const std::string&) { heard += "login "; };
    manager.Login();
    EXPECT_EQ(Take(), "login ");
    manager.ShowFloatIcon(0, 0, Notes());
    EXPECT_EQ(heard, "failed ");
    EXPECT_LT(manager.getNewTime(), 1000);
    EXPECT_EQ(manager.RequestChannelValue(), PublisherGameParams::channelId);
}

}  // namespace
}  // namespace game
