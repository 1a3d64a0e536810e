// What the HTTP requests of the publisher layer bring.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/core/JsonValue.h"
#include "game/sdk/SdkCallbacks.h"

namespace game {

using HttpHeaders = std::map<std::string, std::string>;

struct HttpGetSuccessResult {
    std::string Data;
    HttpHeaders Header;
    int64_t StatusCode = 0;
};

struct HttpPostSuccessResult {
    std::string Data;
    HttpHeaders Header;
    int64_t StateCode = 0;
};

using HttpGetSuccess = SdkResult<HttpGetSuccessResult>;
using HttpPostSuccess = SdkResult<HttpPostSuccessResult>;

// ---- the same as the channels tell it, in JSON. Its names are theirs, also where they are misspelt.

struct HttpGetRspSuccessResult {
    std::string data;
    JsonValue header;  // a map of texts
    int64_t statusCode = 0;
    FIELDS(data, header, statusCode)
};

struct HttpGetRspErrResult {
    std::string errMsg;
    int64_t errorNumber = 0;
    template <class Visitor>
    void VisitFields(Visitor&& visit) {
        visit("errMsg", errMsg);
        visit("errno", errorNumber);  // as a field it would clash with the C library
    }
};

struct HttpGetRsp {
    bool success = false;
    HttpGetRspSuccessResult successResult;
    HttpGetRspErrResult errResult;
    FIELDS(success, successResult, errResult)
};

using HttpPostRspSuccessData = HttpGetRspSuccessResult;
using HttpPostRspErrData = HttpGetRspErrResult;

struct HttpPostRsp {
    bool success = false;
    HttpPostRspSuccessData succesResult;
    HttpPostRspErrData errResult;
    FIELDS(success, succesResult, errResult)
};

}  // namespace game
