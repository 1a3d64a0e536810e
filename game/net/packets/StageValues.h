// StageValues: what the pieces of a stage are worth.
#pragma once

#include "game/net/PacketFields.h"

namespace game {

struct StageValues {
    double blockValue = 0, comboValue = 0, blockerValue = 0, extraValue = 0, specialValue = 0, stripedValue = 0, bombValue = 0,
           beeValue = 0, starValue = 0, specialCombinationValue = 0, matchValue = 0, damage1Value = 0, damage2Value = 0,
           damage3Value = 0, damage4Value = 0;

    // The order of this list is the layout in the packet: fifteen doubles, 120 bytes, without
    // names or tags. A value added, dropped or moved here shifts all that follow it, so both ends
    // must change together.
    void Fields(PacketFields& fields) {
        fields(blockValue, comboValue, blockerValue, extraValue, specialValue, stripedValue, bombValue, beeValue, starValue,
               specialCombinationValue, matchValue, damage1Value, damage2Value, damage3Value, damage4Value);
    }
};

}  // namespace game
