// LocalHostCloudArchive: texts with their versions, as one JSON object with a member for each.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/sdk/archive/CloudArchiveRecords.h"

namespace game {

class LocalHostCloudArchive {
public:
    using DataItem = CloudArchiveGetDateResult;
    std::vector<DataItem> Data;  // in the order in which their keys came; no key twice

    const DataItem* Find(std::string_view key) const;
    void Set(DataItem item);

    std::string ToJson() const;
    // False for a text that is no archive; this one is empty then. A blank text is an empty archive.
    bool FromJson(std::string_view text);
};

}  // namespace game
