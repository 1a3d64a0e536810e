/*
 * Collects meshes, quads and canvases for one view, then sorts and draws them with as few draws as
 * their order allows. Begin takes the viewpoint and empties the list, the Add methods note an item
 * each, and Draw sorts the items, has Send upload places and quads in that order, and draws each
 * run of alike items at once. Items hold plain pointers, so materials, meshes, textures and
 * canvases have to live until Draw is done. DrawMesh draws at once and leaves the list alone.
 */
#include "engine/graphics/DrawList.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Program.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/ShaderPrelude.h"

namespace engine {

namespace {

constexpr GLuint Location(Channel channel, GLuint further = 0) {
    return static_cast<GLuint>(channel) + further;
}

Shader& ShaderOf(const Material& material) {
    return material.GetShader() ? *material.GetShader() : Shader::Plain();
}

// All that follows wears this material.
void Wear(const Material& material, Texture* texture, bool turned) {
    Shader& shader = ShaderOf(material);
    shader.ProgramFor(material).Use(material, texture);
    glFrontFace(turned ? GL_CCW : GL_CW);
    if (shader.GetCull() == Shader::Cull::Off) {
        glDisable(GL_CULL_FACE);
    } else {
        glEnable(GL_CULL_FACE);
        glCullFace(shader.GetCull() == Shader::Cull::Back ? GL_BACK : GL_FRONT);
    }
    // GL writes no depth either while the test is off, so the mask doesn't matter there.
    if (shader.GetDepth() == Shader::Depth::Off) {
        glDisable(GL_DEPTH_TEST);
    } else {
        glEnable(GL_DEPTH_TEST);
        glDepthMask(shader.GetDepth() == Shader::Depth::On);
    }
    if (!shader.IsSeeThrough()) {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    GLenum from = shader.GetBlend() == Shader::Blend::Premultiplied ? GL_ONE : GL_SRC_ALPHA;
    GLenum to = shader.GetBlend() == Shader::Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA;
    // Alpha adds up by itself as coverage: 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75, where the
    // factors of usual blending would give 0.5.
    glBlendFuncSeparate(from, to, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// The sign of the determinant: a scale of (-1, 1, 1) gives -1 and turns the winding of triangles
// around, (-1, -1, 1) gives 1 and doesn't.
bool IsMirrored(const Matrix& place) {
    return glm::dot(glm::cross(Vector3(place[0]), Vector3(place[1])), Vector3(place[2])) < 0;
}

// What a drawing reads where its vertices have no such channel.
void SetStandardChannels(const std::array<Vector4, 3>& object) {
    glVertexAttrib4f(Location(Channel::Normal), 0, 0, -1, 0);
    glVertexAttrib4f(Location(Channel::Color), 1, 1, 1, 1);
    for (GLuint i = 0; i < 3; i++) glVertexAttrib4fv(Location(Channel::Object, i), &object[i].x);
}

// Writes into the bound vertex array and takes the buffer bound to GL_ARRAY_BUFFER, so both have
// to be set before. Only the bytes of the color are scaled, 255 to 1.
void PointToCorners() {
    auto point = [](Channel channel, GLint width, GLenum type, size_t offset) {
        glVertexAttribPointer(Location(channel), width, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex2D),
                              reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(Location(channel));
    };
    point(Channel::Position, 3, GL_FLOAT, offsetof(Vertex2D, position));
    point(Channel::Color, 4, GL_UNSIGNED_BYTE, offsetof(Vertex2D, color));
    point(Channel::Texture1, 2, GL_FLOAT, offsetof(Vertex2D, texture));
    point(static_cast<Channel>(Location(Channel::Texture1, 1)), 2, GL_FLOAT, offsetof(Vertex2D, inside));
}

// The binding of an index buffer belongs to the bound vertex array, so that one has to be bound
// first. glBufferData gives new storage, and draws already under way keep the old contents.
template <class T>
void Send(GLenum target, GpuBuffer& buffer, const T& values) {
    glBindBuffer(target, buffer.Make());
    glBufferData(target, static_cast<GLsizeiptr>(std::span(values).size_bytes()), values.data(), GL_STREAM_DRAW);
}

// Software drivers compile a program anew for each other start of the places in their buffer: it is given with the draw, and
// where that can't be, each batch has the buffer to itself.
bool StartsWithDraw() {
    static const bool can = epoxy_gl_version() >= 42 || epoxy_has_gl_extension("GL_ARB_base_instance");
    return can;
}

void DrawTriangles(size_t first, size_t count) {
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * sizeof(uint32_t)));
    Graphics::Count(count / 3);
}

// Lets only a rectangle of a canvas show.
void Cut(const Rect& clip, const Matrix& toScreen, const Vector4& viewport) {
    // Becomes the upright box around the four corners on the screen. In a viewport 800 wide that
    // starts at 100, a clip that reaches from -0.5 to 0.5 there gives 200 to 600: the scissor
    // starts at 300 and is 400 wide.
    Rect part;
    for (int corner = 0; corner < 4; corner++) {
        Vector4 point = toScreen * Vector4(corner & 1 ? clip.max.x : clip.min.x, corner & 2 ? clip.max.y : clip.min.y, 0, 1);
        // The limit on w keeps a corner at or behind the eye from dividing by 0 or changing sides.
        Vector2 place = (Vector2(point) / std::max(point.w, 1e-6f) * 0.5f + 0.5f) * Vector2(viewport.z, viewport.w);
        part.min = corner ? glm::min(part.min, place) : place;
        part.max = corner ? glm::max(part.max, place) : place;
    }
    part = part.Common({{0, 0}, {viewport.z, viewport.w}});
    glm::ivec2 from = glm::round(part.min), to = glm::round(part.max);
    glScissor(static_cast<GLint>(viewport.x) + from.x, static_cast<GLint>(viewport.y) + from.y, to.x - from.x, to.y - from.y);
}

}  // namespace

DrawList::Rows::Rows(const Matrix& matrix) {
    // The last row of a matrix that moves, turns and scales is 0, 0, 0, 1, so three rows say it
    // all.
    Matrix turned = glm::transpose(matrix);
    x = turned[0], y = turned[1], z = turned[2];
}

void DrawList::Begin(const Matrix& worldToCamera, bool sortByDepth, bool turns) {
    // The columns of the inverse are the camera's axes and its place in the world. It looks down
    // its own -z, hence the minus for `forward`.
    Matrix toWorld = glm::inverse(worldToCamera);
    right = glm::normalize(Vector3(toWorld[0]));
    up = glm::normalize(Vector3(toWorld[1]));
    forward = -glm::normalize(Vector3(toWorld[2]));
    eye = Vector3(toWorld[3]);
    byDepth = sortByDepth, turnsFronts = turns;
    items.clear();
    places.clear();
    quads.clear();
}

// The reference holds only until the next Add. Something 3 to the side and 4 ahead is at distance
// 5, or at 4 by depth.
DrawList::Item& DrawList::Add(Material& material, const Vector3& center) {
    Shader& shader = ShaderOf(material);
    Vector3 way = center - eye;
    float distance = byDepth ? glm::dot(way, forward) : glm::length(way);
    return items.emplace_back(Item{.queue = material.Queue(),
                                   .seeThrough = shader.IsSeeThrough(),
                                   .distance = std::isnan(distance) ? 0 : distance,  // or there would be no order
                                   .shader = &shader,
                                   .material = &material,
                                   .owner = owner,
                                   .number = items.size()});
}

void DrawList::AddMesh(Mesh& mesh, int part, Material& material, const Matrix& place, const Vector3& center,
                       const MeshData::Part& only) {
    Item& item = Add(material, center);
    item.mesh = &mesh;
    item.part = part;
    item.only = only;
    item.mirrored = IsMirrored(place);
    item.place = static_cast<uint32_t>(places.size());
    places.emplace_back(place);
}

// The caller fills the corners, and has to do so before the next AddQuads, which may move the
// storage. `first` counts quads: after 3 of them it is 3, which means corner 12.
std::span<Vertex2D> DrawList::AddQuads(size_t count, Material& material, Texture* texture, const Vector3& center) {
    Item& item = Add(material, center);
    item.texture = texture;
    item.first = static_cast<uint32_t>(quads.size() / 4);
    item.count = static_cast<uint32_t>(count);
    quads.resize(quads.size() + count * 4);
    return std::span(quads).last(count * 4);
}

void DrawList::AddCanvas(Canvas2D& canvas) {
    // This material only gives the canvas its queue and its place among see-through things; each
    // piece is drawn with its own.
    Item& item = Add(*Material::Pictures(), Vector3(canvas.place[3]));
    item.canvas = &canvas;
    item.order = canvas.order;
}

// See-through things go from far to near, as blending needs it, and `order` counts only at equal
// distance. Solid ones go by shader, material and mesh first, which puts alike ones side by side
// for one draw, then from near to far, so that the depth test spares hidden pixels. `number`
// decides last, because the sort doesn't keep the order of equals.
bool DrawList::Before(const Item& a, const Item& b) {
    if (a.queue != b.queue) return a.queue < b.queue;
    if (a.seeThrough != b.seeThrough) return b.seeThrough;
    if (a.seeThrough) return std::tie(b.distance, a.order, a.owner, a.number) < std::tie(a.distance, b.order, b.owner, b.number);
    auto key = [](const Item& item) {
        return std::tuple(item.shader->Id(), item.material->Id(), item.mesh ? item.mesh->Id() : 0, item.part, item.mirrored,
                          item.distance, item.number);
    };
    return key(a) < key(b);
}

bool DrawList::AreAlike(const Item& a, const Item& b) {
    return !a.canvas && !b.canvas && a.material == b.material && a.mesh == b.mesh && a.part == b.part &&
           a.mirrored == b.mirrored && a.texture == b.texture && a.only == b.only;
}

// Follows the sorted order, so that a run of alike items lies in one stretch. Corners stay where
// they were added and only the indexes move: quad 2 gives 8, 9, 10, 8, 10, 11.
void DrawList::Send() {
    sentPlaces.clear();
    sentIndexes.clear();
    for (const Item& item : items) {
        if (item.mesh) sentPlaces.push_back(places[item.place]);
        for (uint32_t quad = item.first; quad < item.first + item.count; quad++)
            for (uint32_t corner : {0, 1, 2, 0, 2, 3}) sentIndexes.push_back(quad * 4 + corner);
    }
    if (!sentPlaces.empty() && StartsWithDraw()) engine::Send(GL_ARRAY_BUFFER, placeBuffer, sentPlaces);
    if (quads.empty()) return;
    glBindVertexArray(quadArray.Make());
    engine::Send(GL_ARRAY_BUFFER, quadBuffer, quads);
    PointToCorners();
    engine::Send(GL_ELEMENT_ARRAY_BUFFER, indexBuffer, sentIndexes);
}

void DrawList::Draw() {
    std::ranges::sort(items, Before);
    Send();
    const std::array<Vector4, 3> unmoved{Vector4(1, 0, 0, 0), Vector4(0, 1, 0, 0), Vector4(0, 0, 1, 0)};
    SetStandardChannels(unmoved);
    // Both walk along what Send wrote and have to advance by exactly what each run used, or later
    // runs would read the wrong stretch.
    size_t place = 0, index = 0;
    const Item* worn = nullptr;
    for (size_t i = 0, next; i < items.size(); i = next) {
        const Item& item = items[i];
        for (next = i + 1; next < items.size() && AreAlike(item, items[next]);) next++;
        if (item.canvas) {
            DrawCanvas(*item.canvas);
            SetStandardChannels(unmoved);
            // The canvas wore materials of its own, so the next item has to wear its material
            // again.
            worn = nullptr;
            continue;
        }
        // A mirrored place and a projection that mirrors cancel out: fronts turn only when just
        // one of them is there.
        if (!worn || worn->material != item.material || worn->texture != item.texture || worn->mirrored != item.mirrored)
            Wear(*item.material, item.texture, item.mirrored != turnsFronts);
        worn = &item;

        if (item.mesh) {
            item.mesh->Bind();
            if (StartsWithDraw()) {
                glBindBuffer(GL_ARRAY_BUFFER, placeBuffer.Name());
            } else {
                engine::Send(GL_ARRAY_BUFFER, placeBuffer, std::span(sentPlaces).subspan(place, next - i));
            }
            for (GLuint row = 0; row < 3; row++) {
                glVertexAttribPointer(Location(Channel::Object, row), 4, GL_FLOAT, GL_FALSE, sizeof(Rows),
                                      reinterpret_cast<const void*>(row * sizeof(Vector4)));
                glEnableVertexAttribArray(Location(Channel::Object, row));
                // Moves on by one place for each copy of the mesh, not for each corner.
                glVertexAttribDivisor(Location(Channel::Object, row), 1);
            }
            item.mesh->DrawPart(item.part, static_cast<int>(next - i), StartsWithDraw() ? static_cast<uint32_t>(place) : 0,
                                item.only);
            place += next - i;
        } else {
            size_t count = 0;
            for (size_t k = i; k < next; k++) count += items[k].count * 6;
            glBindVertexArray(quadArray.Name());
            DrawTriangles(index, count);
            index += count;
        }
    }
}

void DrawList::DrawMesh(Mesh& mesh, Material& material, const Matrix& place) {
    Rows rows(place);
    mesh.Bind();
    // Draw turns these arrays on; while they are on, they go before the constant rows set next.
    for (GLuint row = 0; row < 3; row++) glDisableVertexAttribArray(Location(Channel::Object, row));
    SetStandardChannels({rows.x, rows.y, rows.z});
    Wear(material, nullptr, IsMirrored(place));
    for (int part = 0; part < mesh.PartCount(); part++) mesh.DrawPart(part, 1);
}

void DrawList::DrawCanvas(Canvas2D& canvas) {
    if (canvas.pieces.empty()) return;
    glBindVertexArray(canvas.vertexArray.Make());
    if (canvas.changed) {
        canvas.JoinPieces();
        engine::Send(GL_ARRAY_BUFFER, canvas.vertexBuffer, canvas.vertices);
        PointToCorners();
        engine::Send(GL_ELEMENT_ARRAY_BUFFER, canvas.indexBuffer, canvas.triangles);
        canvas.changed = false;
    }
    Rows rows(canvas.place);
    // The place goes along as a constant, so moving a whole canvas sends none of its corners
    // again.
    SetStandardChannels({rows.x, rows.y, rows.z});

    std::array<GLint, 4> view{};
    glGetIntegerv(GL_VIEWPORT, view.data());
    Vector4 viewport(view[0], view[1], view[2], view[3]);
    const ShaderValues& global = ShaderValues::Global();
    // These are the matrices of the last CameraPass::SetView, and the viewport is the one GL has
    // now: both have to be set before a canvas is drawn.
    Matrix toScreen = global.GetMatrix(Camera::ProjectionId) * global.GetMatrix(Camera::WorldToCameraId) * canvas.place;
    // -1 is no clip and fits a scissor test that is off on entry. The scissor is then touched only
    // where the clip changes.
    int clip = -1;
    for (const Canvas2D::Piece& piece : canvas.pieces) {
        if (piece.clip != clip) {
            clip = piece.clip;
            if (clip >= 0) Cut(canvas.clips[static_cast<size_t>(clip)], toScreen, viewport);
            (clip >= 0 ? glEnable : glDisable)(GL_SCISSOR_TEST);
        }
        Wear(*piece.material, piece.texture.get(), false);
        DrawTriangles(piece.first, piece.count);
    }
    // Left on, it would cut what is drawn or cleared next.
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
