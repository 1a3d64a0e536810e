/*
 * Checks that PublisherSdk pays for a video at most once and offers none in a build without
 * advertisements. Requests go through SdkService to the publisher and on to AnsweringSdk, which
 * answers inside the call with the signs the test has set.
 */
#include <gtest/gtest.h>

#include "engine/assets/Types.h"
#include "engine/platform/Application.h"
#include "game/app/GameSetting.h"
#include "game/app/Types.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/PublisherSdk.h"
#include "game/sdk/Types.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

// It always has a video, and gives the test's answers.
struct AnsweringSdk final : BaseSdk {
    static inline std::string answers;  // + and -

    void OnCreate() override {}
    void InitSdk(SdkAction, SdkAction) override {}
    bool HasVideo() override { return true; }
    void ShowVideo(const std::string&, SdkAction success, SdkAction fail) override {
        // Several signs answer the same call several times, as in "+-".
        for (char answer : answers) answer == '+' ? success() : fail();
    }
};

class PublisherSdkTest : public SceneTest {
protected:
    PublisherSdkTest() {
        RegisterAssetTypes();
        RegisterAppTypes();
        RegisterSdkTypes();
        OrvaneSdk::RegisterChannel<AnsweringSdk>("Orvane.PeloSdk");
        Node* node = Node::Make("Publisher");
        setting = node->Add<GameSetting>();
        sdk = node->Add<PublisherSdk>();
    }
    ~PublisherSdkTest() override { Application::Reset(); }

    // The callbacks write to a local variable, so the channel has to answer before ShowVideo
    // returns.
    std::string Watch(const std::string& answers) {
        AnsweringSdk::answers = answers;
        std::string heard;
        SdkService::Get().ShowVideo(
            "chest", [&] { heard += '+'; }, [&] { heard += '-'; });
        return heard;
    }

    DataFolder folder;
    GameSetting* setting;
    PublisherSdk* sdk;
};

TEST_F(PublisherSdkTest, PaysAVideoAtMostOnce) {
    setting->appChannelType = AppChannelType::Android;
    // Until Build has run, the request fails although the channel would say "+".
    EXPECT_EQ(Watch("+"), "-") << "before the publisher is there";
    sdk->Build();
    // The first answer counts: "-+" stays a failure. With no answer nothing is heard.
    for (auto [answers, heard] : {std::pair{"+", "+"}, {"-", "-"}, {"++", "+"}, {"-+", "-"}, {"+-", "+"}, {"", ""}})
        EXPECT_EQ(Watch(answers), heard) << answers;
}

TEST_F(PublisherSdkTest, OffersNoVideoInABuildWithoutAdvertisements) {
    sdk->Build();
    EXPECT_FALSE(SdkService::Get().GetVideoFlag());
    EXPECT_EQ(Watch("+"), "-");
    // The setting is read at each call, so a change after Build takes effect.
    setting->appChannelType = AppChannelType::Android;
    EXPECT_TRUE(SdkService::Get().GetVideoFlag());
}

}  // namespace
}  // namespace game
