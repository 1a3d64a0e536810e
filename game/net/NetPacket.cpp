/*
 * Turns a packet into a frame and back. The length is known only after the fields are written, so
 * a zero holds its place until then.
 */
#include "game/net/NetPacket.h"

#include "engine/core/Log.h"
#include "game/net/PacketFields.h"

namespace game {

bool NetPacket::Write(BinarySerializer& output) {
    const int start = output.m_data->count;
    output.WriteInt(0);
    output.WriteShort(static_cast<int16_t>(m_id));
    PacketFields fields(output, PacketFields::Way::Write);
    Fields(fields);
    if (!fields.isValid) {
        engine::Log::Error("A packet {} holds more than it can describe and isn't sent", NameOf(m_id));
        // Takes back the half-written frame; frames written earlier to the same buffer stay.
        output.m_data->count = start;
        m_len = 0;
        return false;
    }
    m_len = output.m_data->count - start;
    return output.WriteIntAt(m_len, start);
}

void NetPacket::Read(BinarySerializer& input) {
    // Skips length and id, which aren't compared with anything here.
    input.m_pos = minLen;
    input.m_valid = true;
    PacketFields fields(input, PacketFields::Way::Read);
    Fields(fields);
    m_valid = fields.isValid;
    m_len = m_valid ? input.m_pos : 0;
}

}  // namespace game
