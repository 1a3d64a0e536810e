// SerializedConfigAsset: a configuration that the game's server may replace while the game runs.
//
// A text from the server goes into a fresh instance: what it leaves out has the defaults of the class. The instance that
// was shipped with the game is never changed.
#pragma once

#include <any>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/FieldTypes.h"
#include "game/foundation/ByteBuffer.h"
#include "game/foundation/Namespace.h"

namespace game {

class BinarySerializer;

class SerializedConfigAsset : public Asset {
public:
    // What a server may not set stays out of the fields.
    bool m_valid = false;              // the last text could be read
    bool RuntimeDeserialized = false;  // came from the server
    bool RuntimeVersion = false;       // made at run time, so it may be changed

    bool RecordChanges = true;
    int Changed = 0;  // counts the changes of the data; the higher one wins
    FIELDS(RecordChanges, Changed)

    // Overwrites this fresh instance. False for another version than this class reads, and for data that can't be read: the
    // instance is then of no use.
    bool Deserialize(int16_t version, std::span<const uint8_t> data);

    virtual int16_t GetVersion() const { return 1; }
    // Data of this version and above is binary, all below is JSON.
    virtual int16_t GetBinaryVersion() const { return 32767; }

    // Taking out what can't be written as text, and putting it back.
    virtual bool SupportsStateCapture() const { return false; }
    virtual std::any CaptureState() { return {}; }
    virtual void RestoreState(const std::any&) {}

    // Nothing yet: the game only reads configurations.
    virtual Bytes WriteBinary() const { return {}; }
    Bytes SerializeToBytes(bool /*binary*/) const { return {}; }

protected:
    // What the first gives goes to the second, which also runs after a text that couldn't be read.
    virtual std::any BeforeDeserialize() { return {}; }
    virtual void AfterDeserialize(const std::any& /*state*/) {}
    // Whether it could read all.
    virtual bool ReadBinary(BinarySerializer&) { return false; }

private:
    bool DeserializeJson(std::string_view text);
    bool DeserializeBinary(std::span<const uint8_t> data);
};

}  // namespace game
