// FieldReader: takes stored fields from parsed JSON. What becomes of a mistake or a reference its user decides.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

#include "engine/core/FieldTypes.h"

namespace engine {

using Json = nlohmann::ordered_json;  // objects keep the order of their members

// Comments are allowed. Throws a JsonError.
Json ParseJson(std::string_view text);
JsonValue ToJsonValue(const Json& json);

class FieldReader {
public:
    virtual ~FieldReader() = default;

    void ReadRecord(void* record, const RecordType& type, const Json& json);
    void ReadField(void* record, const RecordType& type, std::string_view name, const Json& json);
    void ReadValue(void* value, const ValueType& type, const Json& json);

protected:
    // What is wrong at the present place. Reading goes on behind it.
    virtual void Report(std::string message) = 0;
    virtual void UnknownField(std::string_view name, const RecordType& type) = 0;
    // A field for an asset or an object.
    virtual void ReadReference(void* field, const ValueType& type, const Json& json) = 0;

    void Expected(std::string_view wanted, const Json& found);
    // Such as "children[2].speed".
    const std::string& Place() const { return place; }

    // While it lives, the reader stands in that member or element.
    class Step {
    public:
        Step(FieldReader& reader, std::string_view member);
        Step(FieldReader& reader, size_t element);
        ~Step() { place.resize(length); }
        Step(const Step&) = delete;
        Step& operator=(const Step&) = delete;

    private:
        std::string& place;
        size_t length;
    };

private:
    bool ReadNumber(double& number, const Json& json);
    bool ReadFloat(float& number, const Json& json);
    void ReadParts(float* parts, std::string_view names, size_t needed, const Json& json);
    void ReadWhole(void* value, const ValueType& type, const Json& json);
    void ReadEnum(void* value, const ValueType& type, const Json& json);
    void ReadQuaternion(Quaternion& rotation, const Json& json);
    void ReadColor(Color& color, const Json& json);
    void ReadColor32(Color32& color, const Json& json);
    void ReadCurve(Curve& curve, const Json& json);
    void ReadShared(void* value, const ValueType& type, const Json& json);
    void ReadArray(void* array, const ValueType& type, const Json& json);

    std::string place;
};

}  // namespace engine
