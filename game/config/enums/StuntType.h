// The stunts, three of each character and kind.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(StuntType, uint8_t, None, Zuzzle_1, Zuzzle_2, Zuzzle_3, Zuz_Ketta_1, Zuz_Ketta_2, Zuz_Ketta_3, Dodovar_1, Dodovar_2,
            Dodovar_3, RizoZaz_1, RizoZaz_2, RizoZaz_3, RaduvAdeZuzi_1, RaduvAdeZuzi_2, RaduvAdeZuzi_3, ZerarUra_1, ZerarUra_2,
            ZerarUra_3, Boo_1, Boo_2, Boo_3, Lick_1, Lick_2, Lick_3, ZuzzleClassic_1, ZuzzleClassic_2, ZuzzleClassic_3, COUNT)

}  // namespace game
