/*
 * Copies records field by field through their type tables, and builds and searches those tables.
 * CopyRecord starts a map of copies that CopyValue and CopyFieldsOf hand down as they call each
 * other through nested records and arrays. The map lasts for one call: within it fields that
 * shared a record share its copy, while a second call makes new copies.
 */
#include "engine/core/FieldTypes.h"

#include <algorithm>
#include <cstring>
#include <unordered_map>

#include "engine/core/JsonValue.h"

namespace engine {

namespace {

// The copies made so far, by their source.
using Copies = std::unordered_map<const void*, std::shared_ptr<void>>;

void CopyFieldsOf(void* to, const void* from, const RecordType& type, Copies& copies);

void CopyValue(void* to, const void* from, const ValueType& type, Copies& copies) {
    switch (type.kind) {
        case ValueKind::Record:
            CopyFieldsOf(to, from, type.record(), copies);
            break;
        case ValueKind::SharedRecord: {
            std::shared_ptr<void> source = type.shared(from);
            if (!source) return type.share(to, nullptr);
            std::shared_ptr<void>& copy = copies[source.get()];
            if (copy) return type.share(to, copy);
            // Enters the map before its fields are copied, so a record that leads back to itself
            // finds this copy and the recursion ends.
            copy = type.make();
            std::shared_ptr<void> made = copy;  // the map may grow while its own fields are copied
            CopyFieldsOf(made.get(), source.get(), type.record(), copies);
            type.share(to, made);
            break;
        }
        case ValueKind::Array: {
            // The table's at() takes a mutable array; the source is only read here.
            auto* source = const_cast<void*>(from);
            size_t count = type.count(from);
            type.resize(to, count);
            for (size_t i = 0; i < count; i++) CopyValue(type.at(to, i), type.at(source, i), type.element(), copies);
            break;
        }
        case ValueKind::Text:
            *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
            break;
        case ValueKind::Curve:
            *static_cast<Curve*>(to) = *static_cast<const Curve*>(from);
            break;
        case ValueKind::Free:
            *static_cast<JsonValue*>(to) = *static_cast<const JsonValue*>(from);
            break;
        case ValueKind::AssetRef:
            type.setAsset(to, type.asset(from));
            break;
        case ValueKind::ObjectRef:
            type.setObject(to, type.object(from));
            break;
        default:
            // The kinds left are plain bytes: bool, numbers, vectors, colours, enumerations. A new
            // kind that owns memory needs its own case above, or both records would own the same
            // memory.
            std::memcpy(to, from, type.size);
    }
}

void CopyFieldsOf(void* to, const void* from, const RecordType& type, Copies& copies) {
    for (const FieldType& field : type.fields) CopyValue(field.In(to), field.In(from), *field.type, copies);
}

// Records may refer to each other in a circle, so each is asked once.
bool HoldsKind(const RecordType& record, ValueKind kind, std::vector<const RecordType*>& asked) {
    // A record already asked adds nothing new: its first visit, finished or still under way,
    // decides.
    if (std::ranges::find(asked, &record) != asked.end()) return false;
    asked.push_back(&record);
    return std::ranges::any_of(record.fields, [&](const FieldType& field) {
        // Arrays are looked through down to their elements, unless Array itself is the kind
        // sought.
        const ValueType* type = field.type;
        while (type->kind != kind && type->kind == ValueKind::Array) type = &type->element();
        return type->kind == kind || (type->record && HoldsKind(type->record(), kind, asked));
    });
}

}  // namespace

void RecordType::Add(std::string_view name, const void* record, const void* field, const ValueType& type) {
    auto offset = static_cast<const char*>(field) - static_cast<const char*>(record);
    // Keeps the view and the address, not copies, so the name and the type must outlive the table;
    // the statics of ValueTypeOf do.
    fields.push_back({name, static_cast<uint32_t>(offset), &type});
}

const FieldType* RecordType::Find(std::string_view name) const {
    auto found = std::ranges::find(fields, name, &FieldType::name);
    return found == fields.end() ? nullptr : &*found;
}

bool RecordType::Holds(ValueKind kind) const {
    std::vector<const RecordType*> asked;
    return HoldsKind(*this, kind, asked);
}

void CopyRecord(void* to, const void* from, const RecordType& type) {
    Copies copies;
    CopyFieldsOf(to, from, type, copies);
}

}  // namespace engine
