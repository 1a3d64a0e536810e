/*
 * Fills a fresh configuration from the server's bytes, as JSON or binary depending on the version,
 * between two hooks that subclasses may override.
 */
#include "game/config/SerializedConfigAsset.h"

#include "engine/assets/AssetKinds.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/foundation/BinarySerializer.h"

namespace game {

bool SerializedConfigAsset::Deserialize(int16_t version, std::span<const uint8_t> data) {
    // Set before the version check, so a refused instance carries both flags too.
    RuntimeDeserialized = RuntimeVersion = true;
    if (version != GetVersion()) return false;

    const std::any state = BeforeDeserialize();
    // With the default versions, 1 is below 32767, so the data is read as JSON.
    m_valid = version < GetBinaryVersion() ? DeserializeJson({reinterpret_cast<const char*>(data.data()), data.size()})
                                           : DeserializeBinary(data);
    AfterDeserialize(state);
    return m_valid;
}

bool SerializedConfigAsset::DeserializeJson(std::string_view text) {
    const AssetClass* known = AssetClass::Of(*this);
    // Without an AssetClass there are no known fields to write to, so m_valid becomes false.
    if (!known) return false;
    try {
        OverwriteFromJson(known->toFields(*this), known->fields(), text);
        return true;
    } catch (const JsonError& error) {
        Log::Error("a {} from the server can't be read: {}", KindName(), error.what());
        return false;
    }
}

bool SerializedConfigAsset::DeserializeBinary(std::span<const uint8_t> data) {
    BinarySerializer reader;
    reader.m_readData = data;
    reader.m_length = static_cast<int>(data.size());
    return ReadBinary(reader);
}

}  // namespace game
