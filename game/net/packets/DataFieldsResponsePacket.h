// DataFieldsResponsePacket: what the server keeps about a player, and the request for it.
#pragma once

#include "game/net/NetPacket.h"
#include "game/net/PacketFields.h"

namespace game {

struct DataField {
    int32_t fieldType = 0;
    int32_t rawDataLen = 0;
    Bytes rawData;

    void Fields(PacketFields& fields) {
        fields(fieldType);
        fields.Block(rawDataLen, rawData);
    }
};

class DataFieldsResponsePacket final : public NetPacket {
public:
    static constexpr int unpackedSizeof_DataField = 8;  // the least that one takes

    DataFieldsResponsePacket() : NetPacket(PacketId::GDPRRequest) {}

    int32_t requestType = 0, responseStatus = 0;
    int64_t userId = 0;
    int16_t textLen = 0;
    std::string text;
    int16_t countDataFields = 0;
    std::vector<DataField> dataFields;

private:
    void Fields(PacketFields& fields) override {
        fields(requestType, responseStatus, userId);
        fields.Text(textLen, text);
        fields.List(countDataFields, dataFields, unpackedSizeof_DataField);
    }
};

}  // namespace game
