/*
 * Passes requests on to OrvaneSdk, which is looked up anew for each call. While there is none,
 * commands do nothing, questions answer false or Unknown, and a video fails. Advertisements and
 * videos go through a second gate, SdkWithAds, which is also shut when GameSetting says there are
 * no ads.
 */
#include "game/sdk/PublisherSdk.h"

#include "game/app/GameSetting.h"
#include "game/app/services/PlayerDataService.h"
#include "game/sdk/OrvaneSdk.h"

namespace game {

namespace {

// None before it is built, and after its end.
OrvaneSdk* Sdk() {
    // Build makes the SDK just by calling Instance(), so HasInstance is asked first: a mere
    // question must not make one.
    return OrvaneSdk::HasInstance() ? &OrvaneSdk::Instance() : nullptr;
}

OrvaneSdk* SdkWithAds() {
    return GameSetting::Instance()->IsNoAd() ? nullptr : Sdk();
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- login and events

void PublisherSdk::Build() {
    OrvaneSdk::Instance();
}

void PublisherSdk::Login() {
    if (OrvaneSdk* sdk = Sdk()) sdk->Login(nullptr, nullptr);
}

void PublisherSdk::DoEventMultiple(const std::string& event, const JsonMap& values) {
    if (OrvaneSdk* sdk = Sdk()) sdk->DoEventMultiple(event, values, EventLevel::Level_0);
}

ChannelName PublisherSdk::GetChannelName() const {
    return Sdk() ? Sdk()->GetChannelName() : ChannelName::Unknown;
}

// ---------------------------------------------------------------------------------------------------- videos

bool PublisherSdk::GetVideoFlag() const {
    return SdkWithAds() && SdkWithAds()->GetVideoFlag();
}

void PublisherSdk::ShowVideo(const std::string& scene, std::function<void()> onSuccess, std::function<void()> onFailure) {
    // Shared by both callbacks and their copies, and false at first. After a failure has been
    // answered, a late success is dropped, and its save with it.
    auto isAnswered = std::make_shared<bool>();
    auto once = [isAnswered](std::function<void()> answer) {
        return [isAnswered, answer = std::move(answer)] {
            // The flag is set before the callback runs, so an answer that comes from within it is
            // ignored. An empty callback uses up the one answer too.
            if (!std::exchange(*isAnswered, true) && answer) answer();
        };
    };
    const auto failed = once(std::move(onFailure));
    // This wrapper is never empty, so the save is queued even without an onSuccess, and after it,
    // when the reward is already in the data.
    const auto watched = once([onSuccess = std::move(onSuccess)] {
        if (onSuccess) onSuccess();
        PlayerDataService::Get().QueueSave();  // what it has brought, also in a run
    });
    // A true flag means that Sdk() is there. Otherwise the failure is answered at once, before
    // this method returns.
    GetVideoFlag() ? Sdk()->ShowVideo(scene, watched, failed) : failed();
}

// ---------------------------------------------------------------------------------------------------- advertisements

bool PublisherSdk::GetIntersFlag() const {
    return SdkWithAds() && SdkWithAds()->GetIntersFlag();
}

void PublisherSdk::ShowInters(const std::string& scene) {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->ShowInters(scene, nullptr);
}

bool PublisherSdk::GetBigNativeFlag() const {
    return SdkWithAds() && SdkWithAds()->GetBigNativeFlag();
}

void PublisherSdk::ShowBigNative() {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->ShowBigNative();
}

void PublisherSdk::HideBigNative() {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->HideBigNative();
}

void PublisherSdk::ShowBanner(BannerType type) {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->ShowBanner(type);
}

void PublisherSdk::HideBanner() {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->HideBanner();
}

void PublisherSdk::ShowFloatIconAd(float x, float y) {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->ShowFloatIconAd(x, y);
}

void PublisherSdk::HideFloatIcon() {
    if (OrvaneSdk* sdk = SdkWithAds()) sdk->HideFloatIcon();
}

// Not an advertisement here: it passes Sdk() alone, so a build without ads can still offer it.
bool PublisherSdk::HasMoreGame() const {
    return Sdk() && Sdk()->HasMoreGame();
}

void PublisherSdk::OpenMoreGame() {
    if (OrvaneSdk* sdk = Sdk()) sdk->OpenMoreGame();
}

}  // namespace game
