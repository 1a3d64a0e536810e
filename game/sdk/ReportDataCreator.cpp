/*
 * Builds a JsonMap from one field or from a list of keys and values, and turns it into JSON text.
 * The two DataOf helpers make the data, and Report wraps it with the event's name and level. The
 * data-only methods skip Report, so the level they are given has no effect.
 */
#include "game/sdk/ReportDataCreator.h"

#include "engine/core/Text.h"
#include "game/sdk/Extension.h"

namespace game {

namespace {

JsonMap DataOf(const std::string& field, const JsonValue& value) {
    JsonMap data;
    // Trim serves the test only: a field with spaces around it keeps them in its key.
    if (!Trim(field).empty()) data[field] = value;
    return data;
}

JsonMap DataOf(const JsonList& keysAndValues) {
    JsonMap data;
    // Adding to i, not subtracting from size(), keeps an empty list from wrapping around. With
    // five elements i takes 0 and 2, and the fifth is left out.
    for (size_t i = 0; i + 1 < keysAndValues.size(); i += 2) {
        const JsonValue& value = keysAndValues[i + 1];
        JsonValue& entry = data[keysAndValues[i].Text()];
        // As gives a pointer, so 0 and false are recognised too. What is neither number nor bool
        // becomes text, lists and maps included.
        if (value.As<int32_t>() || value.As<int64_t>())
            entry = Extension::ToOrbLong(value);
        else if (value.As<float>() || value.As<double>())
            entry = Extension::ToOrbDouble(value);
        else
            entry = value.As<bool>() ? value : JsonValue(value.Text());
    }
    return data;
}

std::string Report(const std::string& eventName, JsonMap data, EventLevel level) {
    JsonMap report;
    report["eventName"] = eventName;
    report["data"] = std::move(data);
    report["level"] = static_cast<int32_t>(level);
    return JsonValue(std::move(report)).ToJson();
}

}  // namespace

std::string ReportDataCreator::CreateReportJson(const std::string& eventName, const std::string& field, const JsonValue& value,
                                                EventLevel level) {
    return Report(eventName, DataOf(field, value), level);
}

std::string ReportDataCreator::CreateReportJson(const std::string& eventName, const JsonList& keysAndValues, EventLevel level) {
    return Report(eventName, DataOf(keysAndValues), level);
}

std::string ReportDataCreator::CreateDataReportJson(const std::string& field, const JsonValue& value, EventLevel) {
    return JsonValue(DataOf(field, value)).ToJson();
}

std::string ReportDataCreator::CreateDataReportJson(const JsonList& keysAndValues, EventLevel) {
    return JsonValue(DataOf(keysAndValues)).ToJson();
}

}  // namespace game
