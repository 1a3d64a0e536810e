// JsonWriter: puts values behind each other into one compact JSON text.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/core/JsonValue.h"

namespace engine {

// The shortest text that reads back as the same number; "inf", "-inf" or "nan".
std::string NumberText(float number);
std::string NumberText(double number);

class JsonWriter {
public:
    std::string text;

    void WriteRecord(const void* record, const RecordType& type);
    void WriteFree(const JsonValue& value);

private:
    // Writes the elements of any container between the brackets, each as `write` does.
    template <class List, class Write>
    void WriteList(const char* brackets, const List& list, Write write);
    void WriteField(const void* value, const ValueType& type);
    void WriteText(std::string_view value);
    template <class Number>
    void WriteNumber(Number number);
    void WriteNumbers(std::initializer_list<float> numbers);

    int depth = 0;
};

}  // namespace engine
