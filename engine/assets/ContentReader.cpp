/*
 * Reports mistakes with their line, resolves references to assets, and collects the paths in a
 * JSON value. The parsed JSON knows no line numbers, so a report parses the text a second time:
 * LineCounter counts lines while PlaceFinder rebuilds the place of each element and stops the
 * parser at the wanted one. This costs time only when there is a mistake. References to nodes are
 * refused here, and TemplateReader overrides that.
 */
#include "engine/assets/ContentReader.h"

#include <nlohmann/json.hpp>

#include "engine/assets/AssetReader.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

// Characters that know on which line they stand.
class LineCounter {
public:
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    // The count lies outside, behind a pointer, so that copies of the iterator which the parser
    // makes go on with the same one.
    LineCounter(const char* at, int& line) : at(at), line(&line) {}
    const char& operator*() const { return *at; }
    LineCounter& operator++() {
        // The parser looks one character ahead: the end of a line counts once it is passed.
        if (passedEnd) ++*line;
        passedEnd = *at++ == '\n';
        return *this;
    }
    LineCounter operator++(int) {
        LineCounter before = *this;
        ++*this;
        return before;
    }
    bool operator==(const LineCounter& other) const { return at == other.at; }

private:
    const char* at;
    int* line;
    bool passedEnd = false;
};

// Walks through a text until it comes to a place such as "children[2].speed".
class PlaceFinder final : public Json::json_sax_t {
public:
    explicit PlaceFinder(const std::string& wanted) : wanted(wanted) {}

    bool null() override { return Value(); }
    bool boolean(bool) override { return Value(); }
    bool number_integer(int64_t) override { return Value(); }
    bool number_unsigned(uint64_t) override { return Value(); }
    bool number_float(double, const std::string&) override { return Value(); }
    bool string(std::string&) override { return Value(); }
    bool binary(Json::binary_t&) override { return Value(); }
    bool start_object(size_t) override { return Open(-1); }
    bool start_array(size_t) override { return Open(0); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    // Cuts the place back to the object around it before adding the name, which drops what the
    // member before left there. Returning false ends the parse, and the line count stays where it
    // is.
    bool key(std::string& name) override {
        place.resize(levels.back().length);
        if (!place.empty()) place += '.';
        place += name;
        return place != wanted;
    }
    bool parse_error(size_t, const std::string&, const Json::exception&) override { return false; }

private:
    // Only elements of arrays get a place here, since key() has already set that of an object's
    // member. To find "children[2].speed", the array opens with element 0, its third object makes
    // the place "children[2]", and the key then adds ".speed".
    bool Value() {
        if (levels.empty() || levels.back().element < 0) return true;
        place.resize(levels.back().length);
        place += fmt::format("[{}]", levels.back().element++);
        return place != wanted;
    }
    bool Open(int element) {
        // The array or object is itself a value in the one around it, so it needs its own place
        // before its level is pushed.
        if (!Value()) return false;
        levels.push_back({place.size(), element});
        return true;
    }
    bool Close() {
        levels.pop_back();
        return true;
    }

    struct Level {
        size_t length;  // of the place around it
        int element;    // the next one, -1 in objects
    };
    const std::string& wanted;
    std::string place;
    std::vector<Level> levels;
};

int LineOf(const std::string& place, const std::string& text) {
    int line = 1;
    if (place.empty()) return line;
    PlaceFinder finder(place);
    const char* end = text.data() + text.size();
    Json::sax_parse(LineCounter(text.data(), line), LineCounter(end, line), &finder, Json::input_format_t::json, true, true);
    return line;
}

}  // namespace

void ContentReader::Report(std::string message) {
    std::string_view colon = Place().empty() ? "" : ": ";
    Log::Error("{}:{}: {}{}{}", file.place, LineOf(Place(), file.bytes), Place(), colon, message);
}

void ContentReader::UnknownField(std::string_view, const RecordType&) {
    Report("there is no such field");
}

void ContentReader::ReadReference(void* field, const ValueType& type, const Json& json) {
    if (type.kind == ValueKind::ObjectRef) return ReadObjectReference(field, type, json);
    if (json.is_null()) return void(type.setAsset(field, nullptr));
    if (!json.is_string()) return Expected("the path of an asset", json);

    const auto& path = json.get_ref<const std::string&>();
    // The two failures differ: either no asset was found, or there is one whose kind the field
    // doesn't take.
    std::shared_ptr<Asset> asset = AssetReader::Get().ReadReference(path);
    if (!asset) return Report(fmt::format("there is no asset \"{}\"", path));
    if (!type.setAsset(field, asset)) Report(fmt::format("\"{}\" is a {}, which doesn't fit here", path, asset->KindName()));
}

void ContentReader::ReadObjectReference(void*, const ValueType&, const Json&) {
    Report("only templates and scenes have nodes to refer to");
}

void CollectPaths(const Json& json, std::vector<std::string>& paths) {
    if (json.is_structured()) {
        // Iterating over an object gives its values, so paths used as keys are not collected.
        for (const Json& value : json) CollectPaths(value, paths);
    } else if (json.is_string()) {
        const auto& text = json.get_ref<const std::string&>();
        // What follows a '#' is ignored when looking for a decoder but kept in the result:
        // "A/B.txt#C" is tested as "A/B.txt" and pushed whole.
        std::string_view file = std::string_view(text).substr(0, text.find('#'));
        if (file.find('.') != std::string_view::npos && AssetKinds::DecoderOf(file)) paths.push_back(text);
    }
}

}  // namespace engine
