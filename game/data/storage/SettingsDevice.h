// SettingsDevice: what the program remembers for this device, as texts.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "game/config/enums/DeviceKey.h"
#include "game/data/storage/DatabaseJob.h"

namespace game {

ENGINE_ENUM(KeyValueTable, uint8_t, KeyValDevice, KeyValUser)

struct KeyValueRow {
    int key = 0;
    std::string value;
    bool isChanged = false;  // and not yet given to a job
};

class UpdateKeyValueRowQuery final : public DatabaseJob {
public:
    UpdateKeyValueRowQuery(const KeyValueRow& row, KeyValueTable table) : key(row.key), value(row.value), table(table) {}
    void Run(PlayerFile& file) override;

private:
    const int key;
    const std::string value;
    const KeyValueTable table;
};

class SettingsDevice {
public:
    SettingsDevice();

    void SetValue(DeviceKey key, const std::string& value);
    // Empty for a key that doesn't exist or was never set.
    std::string GetValue(DeviceKey key) const;
    const KeyValueRow& GetRow(DeviceKey key) const { return rows.at(static_cast<size_t>(key)); }

    int CountChanged() const;
    // For all that has changed since the last time.
    std::vector<std::shared_ptr<DatabaseJob>> BuildUpdateJobs();

    void Read(PlayerFile& file);

private:
    std::array<KeyValueRow, 4> rows;
};

}  // namespace game
