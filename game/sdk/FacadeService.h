// FacadeService: what the pieces of the publisher layer ask of its facade.
#pragma once

#include <string>

#include "game/app/services/Service.h"
#include "game/sdk/http/HttpResults.h"

namespace game {

class FacadeService : public Service<FacadeService> {
public:
    virtual ~FacadeService() = default;

    virtual void HttpGet(const std::string& /*address*/, HttpGetSuccess, SdkFailure fail, const HttpHeaders&, int /*timeOut*/) {
        if (fail) fail("there is no client for the web");
    }
    // Whether this build is for markets outside of mainland China.
    virtual bool IsSeaApp() { return false; }
    virtual void NavigateToVideoView(const std::string& /*videoId*/, SdkAction /*success*/, SdkAction /*fail*/,
                                     SdkAction /*complete*/) {}
    // Around each upload of the local archive.
    virtual void InvokeOnCloudArchiveSyncBegin() {}
    virtual void InvokeOnCloudArchiveSyncEnd() {}
};

}  // namespace game
