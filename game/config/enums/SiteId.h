// The places that a track leads through. Their names are folders of the content.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(SiteId, uint8_t, None, MiniScene_MiniTown, MiniScene_SweetTown, MiniScene_FossilMuseum, MiniScene_YouLeYuan,
            MiniScene_Plante, Highway_RobotFactory, Highway_MagicForest, Highway_SpaceStation, Highway_Reserved_3,
            Highway_Reserved_4, Mountains_Mountaintop, Mountains_Canyon, Mountains_LavaCaves, COUNT)

}  // namespace game
