// The visual themes, each shared by several sites. Their names are folders of the content.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(ThemeType, uint8_t, None, MiniScene, Highway, Mountains, Divavovura, Clouds, LavaPit, Mine)

}  // namespace game
