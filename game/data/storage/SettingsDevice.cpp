/*
 * Keeps a few texts in memory, marks those that SetValue alters, and turns each marked one into a
 * job that writes it. Read fills them from the table without marking them, and replaces a value
 * that was set before it.
 */
#include "game/data/storage/SettingsDevice.h"

#include "game/data/storage/PlayerFile.h"

namespace game {

void UpdateKeyValueRowQuery::Run(PlayerFile& file) {
    // The name of a table can't be bound, so each has its own statement.
    const char* write = table == KeyValueTable::KeyValDevice ? "INSERT OR REPLACE INTO KeyValDevice (key, value) VALUES (?, ?)"
                                                             : "INSERT OR REPLACE INTO KeyValUser (key, value) VALUES (?, ?)";
    file.Tables().Run(write, key, value);
}

SettingsDevice::SettingsDevice() {
    for (size_t i = 0; i < rows.size(); i++) rows[i].key = static_cast<int>(i);
}

void SettingsDevice::SetValue(DeviceKey key, const std::string& value) {
    KeyValueRow& row = rows.at(static_cast<size_t>(key));
    if (row.value == value) return;
    row.value = value;
    row.isChanged = true;
}

std::string SettingsDevice::GetValue(DeviceKey key) const {
    auto index = static_cast<size_t>(key);
    return index < rows.size() ? rows[index].value : "";
}

int SettingsDevice::CountChanged() const {
    return static_cast<int>(std::ranges::count(rows, true, &KeyValueRow::isChanged));
}

std::vector<std::shared_ptr<DatabaseJob>> SettingsDevice::BuildUpdateJobs() {
    std::vector<std::shared_ptr<DatabaseJob>> jobs;
    for (KeyValueRow& row : rows) {
        // The job has its own copy of the value, so a later SetValue can mark the row anew.
        if (!std::exchange(row.isChanged, false)) continue;
        jobs.push_back(std::make_shared<UpdateKeyValueRowQuery>(row, KeyValueTable::KeyValDevice));
    }
    return jobs;
}

void SettingsDevice::Read(PlayerFile& file) {
    for (SqlRows found = file.Tables().Ask("SELECT key, value FROM KeyValDevice"); found.Next();) {
        // A negative key, such as the -1 of the history in PlayerTables, becomes a huge index and
        // is passed over.
        auto index = static_cast<size_t>(found.Int(0));
        if (index < rows.size()) rows[index].value = found.Text(1);
    }
}

}  // namespace game
