// CloudArchiveData: all texts of a player with their versions, as one document.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "game/sdk/archive/CloudArchiveRecords.h"

namespace game {

using ArchiveDataItem = GetCloudArchiveDataRspData;

struct CloudArchiveData {
    int64_t WriteTime = -1;  // milliseconds since 1970 on the server's clock; -1: never
    std::vector<ArchiveDataItem> Items;
    FIELDS(WriteTime, Items)

    const ArchiveDataItem* Find(const std::string& key) const {
        const auto found = std::ranges::find(Items, key, &ArchiveDataItem::key);
        return found == Items.end() ? nullptr : &*found;
    }
    void SetItem(const ArchiveDataItem& item) {
        const auto found = std::ranges::find(Items, item.key, &ArchiveDataItem::key);
        if (found == Items.end())
            Items.push_back(item);
        else
            *found = item;
    }
};

}  // namespace game
