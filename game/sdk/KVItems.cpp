/*
 * Builds a new map in the form event tracking takes, key by key, and leaves the given items
 * untouched.
 */
#include "game/sdk/KVItems.h"

namespace game {

JsonMap KVItemsExtension::ToTrackDictionaryData(const KVItems& items) {
    JsonMap data;
    for (const auto& [key, value] : items) {
        const bool isNumber = value.As<int32_t>() || value.As<int64_t>() || value.As<float>() || value.As<double>();
        // A missing value becomes 1, so the event's key still arrives with something to count.
        if (value.IsNone())
            data[key] = 1;
        else if (auto* flag = value.As<bool>())
            data[key] = *flag ? "true" : "false";
        else
            data[key] = isNumber ? value : JsonValue(value.Text());
    }
    return data;
}

}  // namespace game
