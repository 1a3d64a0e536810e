// SdkService: the publisher's side: login and events for analytics.
#pragma once

#include <string>

#include "engine/core/JsonValue.h"
#include "game/app/Service.h"
#include "game/foundation/Namespace.h"

namespace game {

class SdkService : public Service<SdkService> {
public:
    virtual ~SdkService() = default;

    virtual void Build() {}
    virtual void Login() {}
    virtual void DotEvent(const std::string& /*event*/, const std::string& /*field*/, const JsonValue&, int /*level*/) {}
    virtual void DoEventMultiple(const std::string& /*event*/, const JsonMap&) {}
};

}  // namespace game
