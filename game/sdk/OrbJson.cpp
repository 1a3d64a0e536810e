/*
 * Drops null members before JSON is read into records, at every depth, and reads free-form
 * objects, whose outermost value must be a map.
 */
#include "game/sdk/OrbJson.h"

namespace game {

JsonValue OrbJson::WithoutNulls(const JsonValue& value) {
    if (auto* list = value.As<JsonList>()) {
        JsonList kept;
        // A null element stays, since removing it would shift those behind it: [1, null, 2] keeps
        // three.
        for (const JsonValue& element : *list) kept.push_back(WithoutNulls(element));
        return kept;
    }
    if (auto* map = value.As<JsonMap>()) {
        JsonMap kept;
        for (const auto& [name, member] : *map)
            if (!member.IsNone()) kept[name] = WithoutNulls(member);
        return kept;
    }
    return value;
}

OrbJsonObject OrbJsonObject::FromJson(std::string_view text) {
    JsonValue value = JsonValue::FromJson(text);
    auto* map = value.As<JsonMap>();
    if (!map) throw JsonError("expected an object");
    OrbJsonObject object;
    static_cast<JsonMap&>(object) = std::move(*map);
    return object;
}

}  // namespace game
