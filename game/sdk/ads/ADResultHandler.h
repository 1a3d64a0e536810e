// ADResultHandler: tells what becomes of the advertisements of one kind.
//
//     OrvaneADListener::VideoHandler.OnAdClosed.Subscribe([] { ... });
//
// The channel calls the four operations as an advertisement is shown, fails, is clicked and closed.
#pragma once

#include <string>
#include <utility>

#include "game/sdk/SdkEvent.h"

namespace game {

class ADResultHandler {
public:
    explicit ADResultHandler(std::string handlerName) : _handlerName(std::move(handlerName)) {}

    SdkEvent<> OnShowSuccess, OnShowFail, OnAdClicked, OnAdClosed;

    void InvokeOnShowSuccess() const { Raise(OnShowSuccess, "OnShowSuccess"); }
    void InvokeOnShowFail() const { Raise(OnShowFail, "OnShowFail"); }
    void InvokeOnAdClicked() const { Raise(OnAdClicked, "OnAdClicked"); }
    void InvokeOnAdClosed() const { Raise(OnAdClosed, "OnAdClosed"); }

private:
    void Raise(const SdkEvent<>& event, const char* name) const;

    std::string _handlerName;
};

struct OrvaneADListener {
    static inline ADResultHandler BannerHandler{"BannerHandler"};
    static inline ADResultHandler VideoHandler{"VideoHandler"};
    static inline ADResultHandler InterHandler{"InterHandler"};
    static inline ADResultHandler BigNativeHandler{"BigNativeHandler"};
    static inline ADResultHandler FloatIconHandler{"FloatIconHandler"};
};

}  // namespace game
