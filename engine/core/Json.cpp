/*
 * Turns a record into JSON text and lays such text over an existing record; FieldReader and
 * JsonWriter do the walking.
 */
#include "engine/core/Json.h"

#include <nlohmann/json.hpp>

#include "engine/core/FieldReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

class OverwritingReader final : public FieldReader {
    // Throwing ends the read at the first problem; fields read before it keep their new values.
    void Report(std::string message) override { throw JsonError(Place() + ": " + message); }
    void UnknownField(std::string_view, const RecordType&) override {}
    void ReadReference(void*, const ValueType&, const Json&) override {
        Log::Info("{}: a text can't set references, this one is ignored", Place());
    }
};

}  // namespace

void OverwriteFromJson(void* record, const RecordType& type, std::string_view text) {
    // The text is parsed before ReadRecord starts, so an exception from parsing leaves the record
    // untouched.
    OverwritingReader().ReadRecord(record, type, ParseJson(text));
}

std::string ToJson(const void* record, const RecordType& type) {
    JsonWriter writer;
    writer.WriteRecord(record, type);
    return std::move(writer.text);
}

}  // namespace engine
