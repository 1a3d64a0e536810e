// SdkService: the publisher's side: login, events for analytics, videos, advertisements and the store.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"
#include "game/app/services/Service.h"
#include "game/config/enums/ChannelName.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(BannerType, int32_t, Bottom, Top)

class SdkService : public Service<SdkService> {
public:
    virtual ~SdkService() = default;

    virtual void Build() {}
    virtual void Login() {}
    // Reports an event. The log shows them at DLevel3.
    virtual void DoEventMultiple(const std::string& /*event*/, const JsonMap&) {}
    virtual ChannelName GetChannelName() const { return ChannelName::Unknown; }

    // ---- videos that bring the player something, and advertisements that bring him nothing
    virtual bool GetVideoFlag() const { return false; }
    virtual void ShowVideo(const std::string& /*scene*/, std::function<void()> /*onSuccess*/,
                           std::function<void()> /*onFailure*/) {}
    virtual bool GetIntersFlag() const { return false; }
    virtual void ShowInters(const std::string& /*scene*/) {}
    virtual bool GetBigNativeFlag() const { return false; }
    virtual void ShowBigNative() {}
    virtual void HideBigNative() {}
    virtual void ShowBanner(BannerType) {}
    virtual void HideBanner() {}
    virtual void ShowFloatIconAd(float /*x*/, float /*y*/) {}  // shares of the screen
    virtual void HideFloatIcon() {}
    virtual bool HasMoreGame() const { return false; }  // other games of the publisher
    virtual void OpenMoreGame() {}

    // ---- what costs real money, by the shopID of the configuration
    virtual bool CanBuy(const std::string& /*shopID*/) const { return false; }
    virtual std::string GetPrice(const std::string& /*shopID*/) const { return {}; }  // as it is written, "€4.99"
    // It may take minutes until the player has paid, or not.
    virtual void Buy(const std::string& /*shopID*/, std::function<void()> /*onSuccess*/, std::function<void()> /*onFailure*/) {}
    // Tells each thing that he has bought at any time, on any device.
    virtual void RestorePurchases(std::function<void(const std::string& shopID)> /*onFound*/) {}
};

}  // namespace game
