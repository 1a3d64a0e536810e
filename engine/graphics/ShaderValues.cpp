/*
 * Gives each property name a number for the whole process, and stores values and keywords under
 * these numbers. Both lists of a ShaderValues are sorted by number, so finding is a binary search
 * over integers without touching a string. Setters go through Make, which inserts in order, and
 * getters through Find, which leaves the list as it is. The lock covers the table of names only; a
 * ShaderValues has none of its own.
 */
#include "engine/graphics/ShaderValues.h"

#include <deque>
#include <mutex>
#include <unordered_map>

#include "engine/graphics/Texture.h"

namespace engine {

namespace {

// A name's number is its index in `all`, and `numbers` leads back from the name. Names are never
// removed, so a number stays valid until the program ends.
struct Names {
    std::mutex lock;
    std::deque<std::string> all;
    std::unordered_map<std::string_view, int> numbers;
};

Names& TheNames() {
    static auto* names = new Names;  // materials in static variables may still ask for names at the end
    return *names;
}

}  // namespace

PropertyId::PropertyId(std::string_view name) {
    Names& names = TheNames();
    std::lock_guard guard(names.lock);
    auto known = names.numbers.find(name);
    if (known != names.numbers.end()) {
        number = known->second;
        return;
    }
    number = static_cast<int>(names.all.size());
    // The key is a view of the string inside the deque, not of the caller's text, which may be
    // gone soon. A deque that grows at its end leaves its elements where they are; in a vector the
    // strings would move and the keys would dangle.
    names.numbers.emplace(names.all.emplace_back(name), number);
}

// The reference outlives the lock: the string is neither moved nor changed after it was added.
const std::string& PropertyId::Name() const {
    Names& names = TheNames();
    std::lock_guard guard(names.lock);
    return names.all.at(static_cast<size_t>(number));
}

ShaderValues& ShaderValues::Global() {
    static auto* values = new ShaderValues;  // never freed: its textures would ask for the graphics card at the end
    return *values;
}

// lower_bound gives the first entry whose id is not smaller: among 2, 5, 9 a search for 6 stops at
// 9, hence the second comparison. The pointer holds until an entry is inserted or removed.
const ShaderValues::Value* ShaderValues::Find(PropertyId id) const {
    auto place = std::ranges::lower_bound(values, id.Number(), {}, &Value::id);
    return place != values.end() && place->id == id.Number() ? &*place : nullptr;
}

ShaderValues::Value& ShaderValues::Make(PropertyId id) {
    auto place = std::ranges::lower_bound(values, id.Number(), {}, &Value::id);
    // Inserting at the place found keeps the list sorted, which Find relies on, and keeps an id
    // from appearing twice.
    if (place == values.end() || place->id != id.Number()) place = values.insert(place, Value{.id = id.Number()});
    return *place;
}

// Writes the first number only; the other ones of an existing entry stay.
void ShaderValues::SetFloat(PropertyId id, float value) {
    Make(id).number[0].x = value;
}
void ShaderValues::SetVector(PropertyId id, const Vector4& value) {
    Make(id).number[0] = value;
}
void ShaderValues::SetColor(PropertyId id, const Color& value) {
    Make(id).number[0] = {value.r, value.g, value.b, value.a};
}
void ShaderValues::SetMatrix(PropertyId id, const Matrix& value) {
    Make(id).number = value;
}
void ShaderValues::SetTexture(PropertyId id, std::shared_ptr<Texture> value) {
    if (value)
        Make(id).texture = std::move(value);
    else
        Remove(id);
}

float ShaderValues::GetFloat(PropertyId id) const {
    return GetVector(id).x;
}
// An unset value reads as zeros. The shader's own default is known to Program alone.
Vector4 ShaderValues::GetVector(PropertyId id) const {
    const Value* value = Find(id);
    return value ? value->number[0] : Vector4(0);
}
Color ShaderValues::GetColor(PropertyId id) const {
    Vector4 value = GetVector(id);
    return {value.r, value.g, value.b, value.a};
}
Matrix ShaderValues::GetMatrix(PropertyId id) const {
    const Value* value = Find(id);
    return value ? value->number : Matrix(0);
}
// Null both when the id is unset and when its entry holds only numbers.
std::shared_ptr<Texture> ShaderValues::GetTexture(PropertyId id) const {
    const Value* value = Find(id);
    return value ? value->texture : nullptr;
}

void ShaderValues::Remove(PropertyId id) {
    std::erase_if(values, [id](const Value& value) { return value.id == id.Number(); });
}

// Keeps the keywords sorted and free of duplicates, as HasKeyword searches by halves. Setting a
// keyword to the state it already has changes nothing.
void ShaderValues::SetKeyword(PropertyId keyword, bool on) {
    auto place = std::ranges::lower_bound(keywords, keyword.Number());
    bool has = place != keywords.end() && *place == keyword.Number();
    if (on && !has) keywords.insert(place, keyword.Number());
    if (!on && has) keywords.erase(place);
}

bool ShaderValues::HasKeyword(PropertyId keyword) const {
    return std::ranges::binary_search(keywords, keyword.Number());
}

}  // namespace engine
