// OppoH5Audio: the player in a container that understands the same as that of WechatH5Audio.
#pragma once

#include "game/sdk/audio/WechatH5Audio.h"

namespace game {

class OppoH5Audio final : public WechatH5Audio {};

}  // namespace game
