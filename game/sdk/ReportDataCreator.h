// ReportDataCreator: events as the JSON in which they are reported.
//
//     CreateReportJson("Chest", {"type", 3, "free", true}, EventLevel::Level_1)
//     {"eventName":"Chest","data":{"type":3,"free":true},"level":1}
#pragma once

#include <string>

#include "engine/core/JsonValue.h"
#include "game/foundation/Namespace.h"
#include "game/sdk/EventLevel.h"

namespace game {

class ReportDataCreator {
public:
    // A blank field leaves the data empty.
    static std::string CreateReportJson(const std::string& eventName, const std::string& field, const JsonValue& value,
                                        EventLevel level);
    // Keys and values by turns. Of two equal keys the later one counts, and a last key without a value doesn't.
    static std::string CreateReportJson(const std::string& eventName, const JsonList& keysAndValues, EventLevel level);

    // The data alone.
    static std::string CreateDataReportJson(const std::string& field, const JsonValue& value, EventLevel level);
    static std::string CreateDataReportJson(const JsonList& keysAndValues, EventLevel level);
};

}  // namespace game
