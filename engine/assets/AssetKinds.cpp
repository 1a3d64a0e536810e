/*
 * Holds the registries that lead from a file ending to its decoder, and from a class name or C++
 * type to what is needed to make an asset and reach its fields. Registering again under the same
 * ending or name replaces the earlier entry. Lookups return pointers into the maps, or null when
 * nothing is found.
 */
#include "engine/assets/AssetKinds.h"

#include <typeindex>

namespace engine {

namespace {

// Filled at the start, only read afterwards.
struct Kinds {
    std::map<std::string, AssetKinds::Decoder, std::less<>> decoders;  // by ending
    std::map<std::string, AssetClass, std::less<>> classes;
    std::unordered_map<std::type_index, const AssetClass*> classesByType;
};

Kinds& TheKinds() {
    static auto* kinds = new Kinds;  // never freed: workers may still decode while the program ends
    return *kinds;
}

}  // namespace

void AssetKinds::Register(std::string_view ending, Decoder decoder) {
    TheKinds().decoders.insert_or_assign(std::string(ending), std::move(decoder));
}

const AssetKinds::Decoder* AssetKinds::DecoderOf(std::string_view path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is kept. Cutting the folders off
    // first keeps their dots out: "a.b/c.png" gives ".png".
    std::string_view file = path.substr(path.rfind('/') + 1);
    size_t dot = file.rfind('.');
    auto found = TheKinds().decoders.find(dot == std::string_view::npos ? "" : file.substr(dot));
    return found == TheKinds().decoders.end() ? nullptr : &found->second;
}

void AssetClass::Add(const std::type_info& type, AssetClass added) {
    std::string name = added.name;
    auto [entry, isNew] = TheKinds().classes.insert_or_assign(std::move(name), std::move(added));
    // The pointer stays good because a std::map doesn't move its entries when others are added.
    TheKinds().classesByType[type] = &entry->second;
}

const AssetClass* AssetClass::Find(std::string_view name) {
    auto found = TheKinds().classes.find(name);
    return found == TheKinds().classes.end() ? nullptr : &found->second;
}

const AssetClass* AssetClass::Of(const Asset& asset) {
    // For a polymorphic class, typeid of a reference gives the object's real type.
    auto found = TheKinds().classesByType.find(typeid(asset));
    return found == TheKinds().classesByType.end() ? nullptr : found->second;
}

std::vector<const AssetClass*> AssetClass::All() {
    std::vector<const AssetClass*> all;
    for (const auto& [name, known] : TheKinds().classes) all.push_back(&known);
    return all;
}

std::shared_ptr<Asset> CopyAsset(const Asset& source) {
    const AssetClass* known = AssetClass::Of(source);
    if (!known) return nullptr;
    std::shared_ptr<Asset> copy = known->make();
    CopyRecord(known->toFields(*copy), known->toFields(const_cast<Asset&>(source)), known->fields());
    copy->name = source.name;
    return copy;
}

}  // namespace engine
