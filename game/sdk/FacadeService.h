// FacadeService: what the pieces of the publisher layer ask of its facade.
#pragma once

#include <functional>
#include <string>

#include "game/app/services/Service.h"
#include "game/sdk/http/HttpResults.h"

namespace game {

class FacadeService : public Service<FacadeService> {
public:
    virtual ~FacadeService() = default;

    virtual void HttpGet(const std::string& /*address*/, HttpGetSuccess, HttpFailure fail, const HttpHeaders&, int /*timeOut*/) {
        if (fail) fail("there is no client for the web");
    }
    // Whether this build is for markets outside of mainland China.
    virtual bool IsSeaApp() { return false; }
    virtual void NavigateToVideoView(const std::string& /*videoId*/, std::function<void()> /*success*/,
                                     std::function<void()> /*fail*/, std::function<void()> /*complete*/) {}
    // Around each upload of the local archive.
    virtual void InvokeOnCloudArchiveSyncBegin() {}
    virtual void InvokeOnCloudArchiveSyncEnd() {}
};

}  // namespace game
