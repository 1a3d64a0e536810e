// The callbacks of the publisher layer. Each may be empty.
#pragma once

#include <functional>
#include <string>

#include "game/foundation/Namespace.h"

namespace game {

using SdkAction = std::function<void()>;
using SdkFailure = std::function<void(const std::string& error)>;
template <class T>
using SdkResult = std::function<void(const T&)>;

}  // namespace game
