/*
 * Takes the server's packet in one of two roles, told apart by the session's flags. An offer is
 * filtered against the rows in the database, and what differs is asked for under a time limit; the
 * answer is stored row by row, written to disk and marked as not yet applied. ApplyAll later walks
 * the stored rows and puts the unapplied ones into force by their type, so that storing and
 * applying can lie far apart. The name of the type is the key that links entry, row and handler.
 */
#include "game/net/ClientConfigDownload.h"

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/data/storage/Database.h"
#include "game/foundation/DebugLog.h"
#include "game/net/PacketHandler.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/texts/LocalizationUIElement.h"

namespace game {

namespace {

// The server's numbers are cast to these, so their order is fixed; their names are the keys of the
// stored rows, so a renamed one would no longer find its row.
ENGINE_ENUM(ClientConfigType, int16_t, None = 0, Translations, BossValues, ServerSettingChanges, IntValues, DailyEvents,
            SpecialEvents, GeneralConfigs, MAX)

bool IsKnown(const ClientConfigEntry& entry) {
    return entry.configType > 0 && entry.configType < static_cast<int16_t>(ClientConfigType::MAX);
}

std::string NameOfType(const ClientConfigEntry& entry) {
    return NameOf(static_cast<ClientConfigType>(entry.configType));
}

bool IsWanted(const ClientConfigEntry& entry) {
    if (!IsKnown(entry)) return false;
    const std::shared_ptr<ClientConfigRow> row = Database::instance->findClientConfig(NameOfType(entry));
    // Nothing is stored under this name: an offer with version or id 0 is passed over.
    if (!row) return entry.version != 0 && entry._id != 0;
    if (row->version != entry.version || row->id != entry._id) return true;
    DebugLog::Log("ClientConfigDownload", DebugLevel::DNetwork, "client config up to date {} {}.{}", row->name, row->version,
                  row->id);
    return false;
}

// While the disk is at work with it only the latest one waits, so that a server can't fill the memory with them.
void Write(const std::shared_ptr<ClientConfigRow>& row) {
    if (row->_isBeingWritten) {
        row->_isOutdated = true;
        return;
    }
    row->_isBeingWritten = true;
    // The closure keeps the row alive until the disk is done. Three changes during one write lead
    // to one more write, which starts from the row as it is then.
    auto whenDone = [row] {
        row->_isBeingWritten = false;
        if (std::exchange(row->_isOutdated, false)) Write(row);
    };
    Database& database = *Database::instance;
    if (database.findClientConfig(row->name))
        database.updateClientconfig(row, whenDone);
    else
        database.createClientconfig(row, whenDone);
}

Bytes DataOf(ClientConfigRow& row) {
    std::optional<Bytes> data = engine::FromBase64(row.data);
    if (data) return *data;
    engine::Log::Error("the stored configuration {} is damaged", row.name);
    row.version = row.id = 0;  // it is asked for anew
    return {};
}

}  // namespace

void ClientConfigDownload::handlePacket(const ClientConfigsPacket& packet) {
    PacketHandler::Session& session = ph.session;
    if (session.clientConfigsRequested && !session.clientConfigsReceived) return storeClientConfigs(packet);

    ClientConfigsPacket wanted;
    std::ranges::copy_if(packet.configs, std::back_inserter(wanted.configs), IsWanted);
    wanted.numConfigs = static_cast<int8_t>(wanted.configs.size());
    // Set before the request goes out, so that the next packet is taken as its answer and not as
    // another offer.
    session.clientConfigsRequested = true;
    session.clientConfigsReceived = false;
    if (wanted.configs.empty()) return ph.ClientConfigsReceived();
    session.configLoadedNow = true;
    ph.sendPacket(wanted);
    ph.customTimeoutList.Add(5, NetworkWaitReason::RequestClientConfigs);
}

void ClientConfigDownload::storeClientConfigs(const ClientConfigsPacket& packet) {
    for (const ClientConfigEntry& entry : packet.configs)
        if (IsKnown(entry)) storeClientConfig(entry);
    ph.clientConfigsApplied = false;
    ph.customTimeoutList.Remove(NetworkWaitReason::RequestClientConfigs);
    ph.ClientConfigsReceived();
}

void ClientConfigDownload::storeClientConfig(const ClientConfigEntry& entry) {
    std::shared_ptr<ClientConfigRow> row = Database::instance->findClientConfig(NameOfType(entry));
    if (!row) row = std::make_shared<ClientConfigRow>(ClientConfigRow{.name = NameOfType(entry)});
    row->version = entry.version;
    row->id = entry._id;
    row->data = engine::ToBase64(entry._data);
    row->_applied = false;
    DebugLog::Log("ClientConfigDownload", DebugLevel::DNetwork, "new client config {} {}.{}", row->name, row->version, row->id);
    Write(row);
}

void ClientConfigDownload::ApplyAll() {
    // The mark is set before the row is applied, so a row that turns out damaged isn't tried again
    // until storeClientConfig clears the mark.
    for (const std::shared_ptr<ClientConfigRow>& row : Database::instance->listClientconfig)
        if (!std::exchange(row->_applied, true)) Apply(*row);
    ResLoad::instance->ApplyAbTests();
}

void ClientConfigDownload::Apply(ClientConfigRow& row) {
    // A name that is no type matches none of these. Rows of other types get their mark, but have
    // no effect here.
    const std::optional<ClientConfigType> type = Parse<ClientConfigType>(row.name);
    if (type == ClientConfigType::GeneralConfigs) ResLoad::instance->OverrideAsset(row.name, row.version, DataOf(row));
    if (type == ClientConfigType::Translations) ApplyTranslations(row);
    if (type == ClientConfigType::IntValues) ApplyIntValues(row);
}

void ClientConfigDownload::ApplyTranslations(ClientConfigRow& row) {
    // An id or version below 1 means no texts: the override is then emptied. Version 1 is the one
    // format read here; a higher one leaves the present texts as they are.
    const bool hasTexts = row.id >= 1 && row.version >= 1;
    if (hasTexts && row.version != 1) return;
    const Bytes data = hasTexts ? DataOf(row) : Bytes();
    LocalizationTexts::instance->SetOverrideTexts(std::string(data.begin(), data.end()));
    LocalizationTexts::instance->LoadOverrideLang();
    for (LocalizationUIElement* shown : World::All<LocalizationUIElement>()) shown->refresh(true);
}

void ClientConfigDownload::ApplyIntValues(ClientConfigRow& row) {
    if (row.id < 1 || row.version != 1) return;
    const Bytes data = DataOf(row);
    BinarySerializer reader;
    reader.m_readData = data;
    reader.m_length = static_cast<int>(data.size());
    // Four bytes make a value, so 10 bytes give 2 and the odd rest is ignored.
    const int count = reader.m_length / 4;
    ClientConfigIntValues& values = Main::instance->ccIntValues;
    values.EnsureCapacity(count);
    for (int i = 0; i < count; i++) values.SetValue(i, reader.ReadInt());
}

}  // namespace game
