/*
 * Keeps keyed texts in a plain list and turns them into one JSON object and back. Find and Set
 * search by key from the front, and Set replaces a match where it stands, so a key keeps its
 * place.
 */
#include "game/sdk/archive/LocalHostCloudArchive.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "game/sdk/OrbJson.h"

namespace game {

// The pointer leads into Data, so a later Set or FromJson can invalidate it.
const LocalHostCloudArchive::DataItem* LocalHostCloudArchive::Find(std::string_view key) const {
    auto found = std::ranges::find(Data, key, &DataItem::Key);
    return found == Data.end() ? nullptr : &*found;
}

void LocalHostCloudArchive::Set(DataItem item) {
    auto found = std::ranges::find(Data, item.Key, &DataItem::Key);
    if (found == Data.end())
        Data.push_back(std::move(item));
    else
        *found = std::move(item);
}

std::string LocalHostCloudArchive::ToJson() const {
    JsonMap items;
    for (const DataItem& item : Data) items[item.Key] = std::make_shared<DataItem>(item);
    return OrbJson::ToJson(items);
}

bool LocalHostCloudArchive::FromJson(std::string_view text) {
    Data.clear();
    if (Trim(text).empty()) return true;
    try {
        for (const auto& [key, value] : OrbJsonObject::FromJson(text)) {
            Data.push_back(OrbJson::FromValue<DataItem>(value));
            Data.back().Key = key;
        }
        return true;
    } catch (const JsonError&) {
        // Entries read before the bad one go too, so no half archive is left.
        Data.clear();
        return false;
    }
}

}  // namespace game
