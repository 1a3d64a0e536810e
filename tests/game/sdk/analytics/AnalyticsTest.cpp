/*
 * Calls an Analytics component as a run would and compares the text it writes to the log with the
 * expected event. The fixture captures the log, and Last() cuts out the newest event, so a check
 * has to follow the call it is about. The tests go from events held back until Init has named a
 * user, through the fields of single events, to the traces that a run gathers and RunEnded sends
 * together. Those traces are strings kept in the component between calls, so the order of calls
 * within a test matters.
 */
#include "game/sdk/analytics/Analytics.h"

#include "engine/core/Log.h"
#include "game/data/Reasons.h"
#include "game/foundation/DebugLog.h"
#include "game/sdk/analytics/Types.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

class AnalyticsTest : public RunScene {
protected:
    AnalyticsTest() {
        RegisterAnalyticsTypes();
        analytics = Node::Make("Analytics")->Add<Analytics>();
        DebugLog::SetEnabledLevels(DebugLevel::DLevel3);
    }
    // The levels are static and would outlast the test, so they are cleared for whichever test
    // runs next.
    ~AnalyticsTest() override { DebugLog::SetEnabledLevels({}); }

    // The last event in the log, without what stands before its name.
    std::string Last() const {
        // The search goes from the end, so earlier events are skipped. Without any event the
        // result is an empty string, which is how a test sees that nothing was told.
        const std::string text = log.Text();
        const size_t begin = text.rfind("Analytics");
        return begin == std::string::npos ? "" : text.substr(begin);
    }

    LogCapture log;
    Ref<Analytics> analytics;
    // Bound while the fixture is built, so Main::instance and its statistics must exist once the
    // constructor of RunScene is done.
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
};

TEST_F(AnalyticsTest, MostEventsWaitForTheirUser) {
    Block& block = MakeBlock(Design(5));
    // The same four calls are made before and after Init, so that only the user makes the
    // difference.
    const auto play = [&] {
        analytics->RunStartClicked(RunKind::free_run);
        analytics->SiteTaken(Town);
        analytics->PowerupCollected(&block, 3, {});
        analytics->CurrencyGained(5, CurrencyGainReason::chest);
    };
    play();
    analytics->RunEnded(RunKind::free_run, RunEndReason::death, "x", 1);
    EXPECT_EQ(Last(), "");
    EXPECT_FALSE(analytics->runOngoing);
    EXPECT_TRUE(analytics->SitesEncounteredString.empty() && analytics->PowerupsCollectedString.empty());

    // Init can be called and still leave the component without a user, so IsInitialized() is what
    // counts, not the call.
    analytics->Init(0, "");
    EXPECT_FALSE(analytics->IsInitialized());
    analytics->Init(7, "p");
    play();
    EXPECT_TRUE(analytics->runOngoing);
    EXPECT_THAT(Last(), testing::HasSubstr(R"(CURRENCY_SOFT_GAINED {"value":5,"reason":"chest"})"));
    // Naming the same user again keeps what has been gathered, while another user starts with
    // empty traces: nothing of user 7 may be told as user 8's.
    analytics->Init(7, "p");
    EXPECT_FALSE(analytics->SitesEncounteredString.empty());
    analytics->Init(8, "p");
    EXPECT_TRUE(analytics->SitesEncounteredString.empty());
}

TEST_F(AnalyticsTest, EventsTellWhatHasHappened) {
    analytics->Init(7, "p");
    // The expected texts are parts of the event, compared letter by letter, so the order of the
    // JSON fields counts too. EnergyRestored takes two reasons and tells the one that isn't none:
    // chest in the first case, timer in the second.
    const std::pair<std::function<void(Analytics&)>, const char*> cases[] = {
        {[](auto& a) { a.EnergyRestored(2, EnergyRestoreReason::none, CurrencyGainReason::chest); },
         R"(ENERGY_ENERGY_RESTORED {"value":2,"reason":"chest"})"},
        {[](auto& a) { a.EnergyRestored(2, EnergyRestoreReason::timer, CurrencyGainReason::none); },
         R"(ENERGY_ENERGY_RESTORED {"value":2,"reason":"timer"})"},
        {[](auto& a) { a.RatemePopup(RatePopupResult::open); }, "RATEME_POPUP_SHOWN {}"},
        {[](auto& a) { a.RatemePopup(RatePopupResult::rate); }, R"(RATEME_POPUP_PRESSED {"result":"rate"})"},
        {[](auto& a) {
             // Each metadata key gets the prefix metadata_, and the value of user_token is masked,
             // so x must come out as ***.
             a.ErrorMessage(3, "m", "s", {{"user_token", "x"}, {"misc", "y"}});
         },
         R"({"problem_id":3,"message":"m","stacktrace":"s","metadata_misc":"y","metadata_user_token":"***"})"},
        {[](auto& a) {
             // The same arguments apart from panel and placement give a different afterload: true
             // for GameStart_Autom, false for ShopOnly. The shop's panel is told as Shop, the
             // special offer's by its full name.
             a.OfferPopupPressed("buy", "id", true, 2, PanelId::UICanvas_SpecialOffer, IAPPlacement::GameStart_Autom);
         },
         R"("buy_attempt_count":2,"from":"UICanvas_SpecialOffer","placement":"GameStart_Autom","afterload":true})"},
        {[](auto& a) { a.OfferPopupPressed("buy", "id", true, 2, PanelId::UiCanvas_Shop, IAPPlacement::ShopOnly); },
         R"("from":"Shop","placement":"ShopOnly","afterload":false})"},
        {[](auto& a) {
             // The caller's own fields come first, and type and result are put after them.
             JsonMap more;
             more["scene"] = "shop";
             a.PopupPressed("ClaimReward", "ok", more);
         },
         R"(POPUP_POPUP_PRESSED {"scene":"shop","type":"ClaimReward","result":"ok"})"},
        {[](auto& a) { a.SetUserPropertyInt(UserProperty::session, 4); }, R"(user {"session":4})"},
    };
    for (const auto& [tell, expected] : cases) {
        tell(*analytics);
        EXPECT_THAT(Last(), testing::HasSubstr(expected));
    }
}

TEST_F(AnalyticsTest, ARunLeavesTraces) {
    BlockTemplate& design = Design(5);
    design.BlockIdentifier = static_cast<BlockId>(17);
    design.TargetSite = Museum;
    Block& block = MakeBlock(design);
    // The sign of this factor goes into the identifier: 17 with -1 is told as -17, in the traces
    // as well as for the block of the death.
    block.LaneObjectPosMult = -1;
    block.node->SetPosition({1, 0, 10});
    // Two increases make a current_speed of 3, which is also the second number of each trace entry
    // below.
    run.SetStat(StatValueKey::SpeedIncreaseCount, 2);
    analytics->Init(7, "p");
    analytics->RunStartClicked(RunKind::mission);
    for (int i = 0; i < 2; i++) analytics->SiteTaken(Town);
    analytics->SiteTaken(SiteId::None);
    analytics->SiteTaken(Museum);
    // The last two numbers of an entry are the distance from the block in x and z, rounded down.
    // From the block at (1, 0, 10) that is -0.5 and 2.9, so -1 and 2. The call without a block
    // leaves no entry.
    analytics->PowerupCollected(&block, 5, {0.5f, 0, 12.9f});
    analytics->PowerupCollected(nullptr, 5, {});
    analytics->PowerupCollected(&block, 6, {1, 0, 10});
    analytics->MissionGoalCollected(&block, {1, 0, 10});
    analytics->Stunt(&block, 4, {1, 0, 10});
    analytics->BlockChanged(&block, MakeBlock(Design(5)));  // he hasn't taken the way to the other site
    analytics->RunEnded(RunKind::mission, RunEndReason::death, "[H1,0,0]", analytics->GetBlockIdentifier(block));
    const std::string told = Last();
    // The part for the encountered sites stops at its first comma, so it fixes the first name and
    // leaves open what follows. The other lists are compared up to their closing quote and must
    // hold nothing more.
    for (const char* part :
         {R"("mode":"mission","result":"death")", R"("death_block_id":-17,"sites_encountered":"MiniScene_MiniTown,)",
          R"("death_obstacle_id":"[H1,0,0]","current_speed":3)", R"("powerups_collected":"[-17,3,5,-1,2],[-17,3,6,0,0]")",
          R"("sites_missed":"MiniScene_FossilMuseum","stunts":"[-17,3,0,0,4]")", R"("mission_goal_collected":"[-17,3,0,0]")"})
        EXPECT_THAT(told, testing::HasSubstr(part));
    EXPECT_FALSE(analytics->runOngoing);

    std::string& trace = analytics->StuntsString;
    // The length before the call decides: a trace of 949 characters still takes an entry, one of
    // 950 doesn't. The run is over by now, so Stunt doesn't need runOngoing to write its trace.
    for (const auto& [length, grows] : {std::pair{949, true}, {950, false}}) {
        trace.assign(length, 'x');
        analytics->Stunt(&block, 4, {});
        EXPECT_EQ(trace.size() > static_cast<size_t>(length), grows);
    }
}

}  // namespace
}  // namespace game
