/*
 * Keeps a mesh's arrays in memory and brings them into OpenGL buffers at the next Bind. Edit and
 * EditShape note how much changed; Bind then sends everything or just positions and normals, and
 * frees the arrays if Upload was called. Counts and parts are remembered apart from the arrays, so
 * DrawPart, which needs a Bind before it, works without them.
 */
#include "engine/graphics/Mesh.h"

#include <epoxy/gl.h>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/ShaderPrelude.h"

namespace engine {

namespace {

// With 65535 corners the highest index is 65534, so 16 bits do; one corner more than this constant
// allows switches to 32 bits.
constexpr size_t LargestShortIndex = 65535;

template <class T>
size_t BytesOf(const std::vector<T>& values) {
    return values.size() * sizeof(T);
}

// Software drivers compile a program anew for each other distance between two channels, as long as it is below this one.
template <class T>
size_t RoomFor(const std::vector<T>& values) {
    constexpr size_t Least = 2048;
    return values.empty() ? 0 : std::max(BytesOf(values), Least);
}

}  // namespace

const MeshData& Mesh::Nothing() {
    static const MeshData nothing;
    return nothing;
}

MeshData& Mesh::Edit() {
    // After Upload the old arrays count as gone, even if they still wait to be sent, so editing
    // begins with empty ones.
    if (!readable) data = {};
    readable = true;
    changed = Change::All;
    boundsKnown = false;
    return data;
}

MeshData& Mesh::EditShape() {
    // A full change that still waits must not shrink to a shape change, or the other channels and
    // the triangles would not be sent.
    if (!readable || changed == Change::All) return Edit();
    changed = Change::Shape;
    boundsKnown = false;
    return data;
}

const Bounds& Mesh::GetBounds() const {
    if (!boundsKnown) bounds = BoundsOf(data.positions);
    boundsKnown = true;
    return bounds;
}

void Mesh::SetBounds(const Bounds& value) {
    bounds = value;
    boundsKnown = true;
}

void Mesh::Upload() {
    // Has to come first: without positions the bounds could no longer be worked out.
    GetBounds();
    readable = false;  // until it is on the graphics card, its data stay
    if (changed == Change::None) data = {};
}

void Mesh::Bind() {
    // Bound before anything is sent, as it records the channel pointers and the index buffer set
    // below.
    glBindVertexArray(vertexArray.Make());
    if (changed == Change::None) return;
    if (changed == Change::All)
        SendAll();
    else
        SendShape();
    changed = Change::None;
    if (!readable) data = {};
}

// Each channel is a block of its own; positions and normals come first.
void Mesh::SendAll() {
    vertexCount = data.positions.size();
    indexCount = data.triangles.size();
    parts = data.parts;

    size_t size = RoomFor(data.positions) + RoomFor(data.normals) + RoomFor(data.tangents) + RoomFor(data.colors);
    for (const auto& channel : data.texture) size += RoomFor(channel);
    glBindBuffer(GL_ARRAY_BUFFER, vertices.Make());
    // What the program can still read may change its shape in every frame.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(size), nullptr, readable ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW);
    // Byte offset of the next channel. With 100 corners positions take 1200 bytes but room for
    // 2048, so normals start at 2048.
    size_t start = 0;
    auto send = [&]<class T>(Channel channel, const std::vector<T>& values, GLint width, GLenum type) {
        auto location = static_cast<GLuint>(channel);
        // A channel of another length is switched off, since drawing would read past its end.
        if (values.size() != vertexCount || values.empty()) return glDisableVertexAttribArray(location);
        glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(start), static_cast<GLsizeiptr>(BytesOf(values)), values.data());
        // Colour bytes are normalized, 255 becomes 1; the pointer is an offset into the bound
        // buffer.
        glVertexAttribPointer(location, width, type, type == GL_UNSIGNED_BYTE, sizeof(T), reinterpret_cast<const void*>(start));
        glEnableVertexAttribArray(location);
        start += RoomFor(values);
    };
    send(Channel::Position, data.positions, 3, GL_FLOAT);
    send(Channel::Normal, data.normals, 3, GL_FLOAT);
    send(Channel::Tangent, data.tangents, 4, GL_FLOAT);
    send(Channel::Color, data.colors, 4, GL_UNSIGNED_BYTE);
    for (uint32_t i = 0; i < data.texture.size(); i++)
        send(static_cast<Channel>(static_cast<uint32_t>(Channel::Texture1) + i), data.texture[i], 2, GL_FLOAT);

    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexes.Make());
    if (vertexCount > LargestShortIndex) {
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(BytesOf(data.triangles)), data.triangles.data(),
                     GL_STATIC_DRAW);
    } else {
        std::vector<uint16_t> small(data.triangles.begin(), data.triangles.end());
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(BytesOf(small)), small.data(), GL_STATIC_DRAW);
    }
}

void Mesh::SendShape() {
    // The buffer exists already: a shape change is possible only after SendAll ran.
    glBindBuffer(GL_ARRAY_BUFFER, vertices.Name());
    glBufferSubData(GL_ARRAY_BUFFER, 0, static_cast<GLsizeiptr>(BytesOf(data.positions)), data.positions.data());
    // The offset repeats SendAll's layout and is right only while the number of positions stays
    // the same.
    if (data.normals.size() == vertexCount)
        glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(RoomFor(data.positions)),
                        static_cast<GLsizeiptr>(BytesOf(data.normals)), data.normals.data());
}

void Mesh::DrawPart(int part, int copies, uint32_t first, const MeshData::Part& only) {
    // The whole mesh, unless the part is listed; `only` overrides both when it isn't empty.
    MeshData::Part range{0, static_cast<uint32_t>(indexCount)};
    if (part < static_cast<int>(parts.size())) range = parts[static_cast<size_t>(part)];
    if (only.count) range = only;
    bool wide = vertexCount > LargestShortIndex;
    // In bytes: first = 300 starts at 600 with short indexes, at 1200 with wide ones.
    size_t start = range.first * (wide ? sizeof(uint32_t) : sizeof(uint16_t));
    auto count = static_cast<GLsizei>(range.count);
    GLenum type = wide ? GL_UNSIGNED_INT : GL_UNSIGNED_SHORT;
    const auto* from = reinterpret_cast<const void*>(start);
    if (first > 0)
        glDrawElementsInstancedBaseInstance(GL_TRIANGLES, count, type, from, copies, first);
    else
        glDrawElementsInstanced(GL_TRIANGLES, count, type, from, copies);
    Graphics::Count(range.count / 3 * static_cast<size_t>(copies));
}

}  // namespace engine
