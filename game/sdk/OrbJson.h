// OrbJson: the messages, replies and stored texts of the publisher layer as JSON.
//
//     auto reply = OrbJson::FromJson<OrbRsp<ServerInfo>>(text);
//
// A member that is null reads like one that is missing. What can't be read is a JsonError.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/Json.h"
#include "engine/core/JsonValue.h"
#include "game/foundation/Namespace.h"

namespace game {

class OrbJson {
public:
    template <HasFields T>
    static std::string ToJson(const T& record) {
        return engine::ToJson(record);
    }
    static std::string ToJson(const JsonValue& value) { return value.ToJson(); }

    template <HasFields T>
    static T FromJson(std::string_view text) {
        return FromValue<T>(JsonValue::FromJson(text));
    }
    template <HasFields T>
    static T FromValue(const JsonValue& value) {
        T record;
        OverwriteFromJson(record, WithoutNulls(value).ToJson());
        return record;
    }

private:
    static JsonValue WithoutNulls(const JsonValue& value);
};

// A JSON object whose members nobody has declared.
class OrbJsonObject : public JsonMap {
public:
    std::string ToJson() const { return OrbJson::ToJson(JsonMap(*this)); }
    static OrbJsonObject FromJson(std::string_view text);
};

}  // namespace game
