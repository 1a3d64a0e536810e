// KVItems: the values of an event under their keys.
#pragma once

#include "engine/core/JsonValue.h"
#include "game/foundation/Namespace.h"

namespace game {

using KVItems = JsonMap;

class KVItemsExtension {
public:
    // As event tracking takes them: numbers as they are, all else as text, and 1 where there is no value.
    static JsonMap ToTrackDictionaryData(const KVItems& items);
};

}  // namespace game
