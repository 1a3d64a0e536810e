/*
 * Reads binary glTF models into meshes, a node tree and movement clips. The work has two steps:
 * Model's constructor parses the bytes, converts numbers through ModelReader and checks them,
 * throwing on faults; Finish later builds a Template with nodes and renderers, while FinishPart
 * hands out one mesh or clip by name. Meshes, nodes and bones refer to each other by their index
 * in the file, so the lists here keep the file's order. Everything is mirrored along x on the way,
 * because glTF is right-handed.
 */
#include "engine/graphics/ModelFile.h"

#define TINYGLTF_NO_INCLUDE_STB_IMAGE
#define TINYGLTF_NO_INCLUDE_STB_IMAGE_WRITE
#include <tiny_gltf.h>

#include <cstring>
#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ModelClip.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"

namespace engine {

namespace {

// Kept inside a function so that it exists whenever MakeAssetsWith is called, even while global
// values are still being set up.
ModelClip::Maker& ClipMaker() {
    static ModelClip::Maker maker;
    return maker;
}

// Negates x. Places, normals, bones and movements must all go through the same mirror, or they no
// longer fit together.
Vector3 Mirrored(Vector3 place) {
    return {-place.x, place.y, place.z};
}
// A mirror along x keeps turns about x and reverses those about y and z: 90 degrees about y,
// (0.71, 0, 0.71, 0) with w first, becomes (0.71, 0, -0.71, 0), which is -90.
Quaternion Mirrored(Quaternion turn) {
    return {turn.w, turn.x, -turn.y, -turn.z};
}
// The right mirror leads back into the file's space, the left one out of it again. The mirror is
// its own inverse, so products of mirrored matrices stay right.
Matrix Mirrored(const Matrix& matrix) {
    Matrix mirror = glm::scale(Matrix(1), {-1, 1, 1});
    return mirror * matrix * mirror;
}

class ModelReader {
public:
    // Keeps a reference: the model must outlive the reader, and its buffers must still be filled.
    explicit ModelReader(const tinygltf::Model& model) : model(model) {}

    // `width` numbers an element, whatever the file keeps them as.
    std::vector<float> Numbers(int index, int width) const {
        const tinygltf::Accessor& accessor = model.accessors.at(Index(index));
        Elements elements = Find(accessor);
        std::vector<float> numbers(accessor.count * width, 1.0f);  // a colour without alpha gets 1
        // Numbers beyond `width` are dropped, and missing ones keep the 1 from above.
        for (size_t i = 0; i < accessor.count; i++)
            for (int k = 0; k < std::min(width, elements.width); k++)
                numbers[i * width + k] = Number(elements.first + i * elements.step + k * elements.size, accessor);
        return numbers;
    }

    MeshData ReadMesh(const tinygltf::Mesh& mesh) const {
        MeshData data;
        // All primitives share one set of corner arrays, and each becomes a part, so it can wear a
        // material of its own.
        for (const tinygltf::Primitive& primitive : mesh.primitives) {
            if (primitive.mode != TINYGLTF_MODE_TRIANGLES) throw std::runtime_error("a mesh without triangles");
            AddPart(data, primitive);
        }
        return data;
    }

    std::vector<Matrix> ReadBindPlaces(const tinygltf::Skin& skin) const {
        // A skin may leave out its matrices; then each bone's place at rest is the identity, as
        // glTF defines it.
        std::vector<Matrix> places(skin.joints.size(), Matrix(1));
        if (skin.inverseBindMatrices < 0) return places;
        std::vector<float> numbers = Numbers(skin.inverseBindMatrices, 16);
        for (size_t i = 0; i < places.size() && i < numbers.size() / 16; i++)
            places[i] = Mirrored(glm::make_mat4(&numbers[i * 16]));
        return places;
    }

    // Leaves the path of the node to the caller.
    ModelClip::Channel ReadChannel(const tinygltf::AnimationSampler& sampler, ModelClip::Target target) const {
        ModelClip::Channel channel{.target = target};
        // An unknown or missing name counts as linear, which is glTF's default.
        channel.between = sampler.interpolation == "STEP"          ? ModelClip::Between::Step
                          : sampler.interpolation == "CUBICSPLINE" ? ModelClip::Between::Cubic
                                                                   : ModelClip::Between::Linear;
        channel.times = Numbers(sampler.input, 1);
        std::vector<float> numbers = Numbers(sampler.output, 4);
        for (size_t i = 0; i + 3 < numbers.size(); i += 4) {
            Vector4 value = glm::make_vec4(&numbers[i]);
            // The same mirror as for nodes, here on raw numbers: a position (1, 2, 3) becomes (-1,
            // 2, 3), a rotation stored as x, y, z, w turns its y and z around. Slopes of cubic
            // movements are mirrored just like values.
            if (target == ModelClip::Target::Position) value.x = -value.x;
            if (target == ModelClip::Target::Rotation) value.y = -value.y, value.z = -value.z;
            // Numbers filled the missing fourth one with 1.
            if (target != ModelClip::Target::Rotation) value.w = 0;
            channel.values.push_back(value);
        }
        // Cubic has slope in, value and slope out for each time: 10 times need 30 values, other
        // kinds 10.
        if (channel.values.size() != channel.times.size() * (channel.between == ModelClip::Between::Cubic ? 3 : 1))
            throw std::runtime_error("a movement with more or fewer values than times");
        return channel;
    }

private:
    struct Elements {
        // Points into the model's buffer, so it holds only until the constructor empties the
        // buffers.
        const unsigned char* first;
        size_t step;      // from one to the next, in bytes
        int width, size;  // numbers in each, bytes in each number
    };

    static size_t Index(int index) { return static_cast<size_t>(index); }  // -1 is beyond all, and .at throws

    Elements Find(const tinygltf::Accessor& accessor) const {
        if (accessor.sparse.isSparse) throw std::runtime_error("sparse data");
        const tinygltf::BufferView& view = model.bufferViews.at(Index(accessor.bufferView));
        const std::vector<unsigned char>& bytes = model.buffers.at(Index(view.buffer)).data;
        int width = tinygltf::GetNumComponentsInType(static_cast<uint32_t>(accessor.type));
        int size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(accessor.componentType));
        int step = accessor.ByteStride(view);
        // tinygltf answers -1 for a stride it can't accept, which is refused here too. From here
        // on step is at least 1, so the division below can't be by zero.
        if (width < 1 || size < 1 || step < width * size) throw std::runtime_error("data of an unknown kind");

        size_t start = view.byteOffset + accessor.byteOffset, last = static_cast<size_t>(width * size);
        // The last element needs no gap after it. With 100 bytes left, step 16 and 12 bytes an
        // element, (100 + 16 - 12) / 16 = 6 fit: the sixth ends at 92, a seventh would end at 108.
        // The first test keeps the subtraction from wrapping.
        if (start > bytes.size() || accessor.count > (bytes.size() - start + step - last) / step)
            throw std::runtime_error("data beyond the end of the file");
        return {bytes.data() + start, static_cast<size_t>(step), width, size};
    }

    static float Number(const unsigned char* bytes, const tinygltf::Accessor& accessor) {
        // The argument merely chooses the type. Bytes are copied because the file need not align
        // them for it.
        auto read = [&]<class T>(T value) {
            std::memcpy(&value, bytes, sizeof(value));
            if (!accessor.normalized || std::is_floating_point_v<T>) return static_cast<float>(value);
            // Normalized whole numbers span 0 to 1 or -1 to 1: 255 of a byte gives 1, and -128 /
            // 127 = -1.008 is raised to -1.
            return std::max(static_cast<float>(value) / static_cast<float>(std::numeric_limits<T>::max()), -1.0f);
        };
        switch (accessor.componentType) {
            case TINYGLTF_COMPONENT_TYPE_FLOAT:
                return read(0.0f);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
                return read(uint8_t{});
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
                return read(uint16_t{});
            case TINYGLTF_COMPONENT_TYPE_BYTE:
                return read(int8_t{});
            case TINYGLTF_COMPONENT_TYPE_SHORT:
                return read(int16_t{});
            default:
                throw std::runtime_error("numbers of an unknown kind");
        }
    }

    static uint16_t WholeNumber(float number) {
        // Written as a negated range so that NaN, which fails both comparisons, is refused as
        // well.
        if (!(number >= 0 && number <= std::numeric_limits<uint16_t>::max())) throw std::runtime_error("an index that is none");
        return static_cast<uint16_t>(number);
    }

    std::vector<uint32_t> Indexes(int index, size_t corners) const {
        std::vector<uint32_t> indexes;
        // Without indexes the corners form triangles in the order in which they are stored.
        if (index < 0) {
            for (uint32_t i = 0; i < corners; i++) indexes.push_back(i);
            return indexes;
        }
        const tinygltf::Accessor& accessor = model.accessors.at(Index(index));
        // A float is exact up to 16777216; 16777217 would already come out as its neighbour.
        if (accessor.componentType == TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT) {  // floats don't hold all of them
            Elements elements = Find(accessor);
            indexes.resize(accessor.count);
            for (size_t i = 0; i < accessor.count; i++)
                std::memcpy(&indexes[i], elements.first + i * elements.step, sizeof(uint32_t));
        } else {
            for (float number : Numbers(index, 1)) indexes.push_back(WholeNumber(number));
        }
        // Counted within this primitive; AddPart moves them behind the earlier corners afterwards.
        for (uint32_t corner : indexes)
            if (corner >= corners) throw std::runtime_error("a triangle with a corner that isn't there");
        return indexes;
    }

    // Appends one primitive. Afterwards each corner channel is either empty or as long as the
    // positions, which Mesh needs to send it.
    void AddPart(MeshData& data, const tinygltf::Primitive& primitive) const {
        auto before = static_cast<uint32_t>(data.positions.size());
        // Shared by the lambdas below: each successful read overwrites it, so a channel must be
        // filled before the next one is read.
        std::vector<float> numbers;
        auto read = [&](const char* name, int width) {
            auto attribute = primitive.attributes.find(name);
            if (attribute == primitive.attributes.end()) return false;
            numbers = Numbers(attribute->second, width);
            return true;
        };
        if (!read("POSITION", 3)) throw std::runtime_error("a mesh without positions");
        for (size_t i = 0; i < numbers.size(); i += 3) data.positions.push_back(Mirrored(glm::make_vec3(&numbers[i])));
        size_t count = data.positions.size();

        // Parts that lack what others have get a neutral one.
        auto fill = [&]<class T>(std::vector<T>& channel, bool present, const T& neutral, auto&& valueAt) {
            if (!present && channel.empty()) return;
            // If 10 corners came without colours and this part brings 5, the channel first grows
            // to 10 neutral ones, then gets the 5. The last resize covers the other case, a part
            // that lacks what earlier ones had.
            channel.resize(before, neutral);
            for (size_t i = 0; present && before + i < count; i++) channel.push_back(valueAt(i));
            channel.resize(count, neutral);
        };
        auto check = [&](int width) {
            // Throws instead of answering false, since a present channel of the wrong length is a
            // broken file, not a missing channel.
            if (numbers.size() / static_cast<size_t>(width) != count - before)
                throw std::runtime_error("a mesh with channels of different lengths");
            return true;
        };
        fill(data.normals, read("NORMAL", 3) && check(3), Vector3(0),
             [&](size_t i) { return Mirrored(glm::make_vec3(&numbers[i * 3])); });
        // w, the side of the third axis, stays: the mirror flips it once, and turning v around
        // below flips it back.
        fill(data.tangents, read("TANGENT", 4) && check(4), Vector4(0),
             [&](size_t i) { return Vector4(-numbers[i * 4], numbers[i * 4 + 1], numbers[i * 4 + 2], numbers[i * 4 + 3]); });
        fill(data.colors, read("COLOR_0", 4) && check(4), Color32(), [&](size_t i) {
            // Files hold linear light, MeshData what the eye sees: 0.5 becomes about 0.73.
            // Negative light would give NaN and is cut to 0; alpha isn't light and stays as it is.
            auto seen = [](float light) { return std::pow(std::max(light, 0.0f), 1 / 2.2f); };
            const float* color = &numbers[i * 4];
            return ToColor32({seen(color[0]), seen(color[1]), seen(color[2]), color[3]});
        });
        // TEXCOORD_0 fills the first channel. glTF counts v from the top and the textures here
        // from the bottom, so 0.25 becomes 0.75.
        for (size_t channel = 0; channel < data.texture.size(); channel++)
            fill(data.texture[channel], read(fmt::format("TEXCOORD_{}", channel).c_str(), 2) && check(2), Vector2(0),
                 [&](size_t i) { return Vector2(numbers[i * 2], 1 - numbers[i * 2 + 1]); });

        std::vector<float> shares;
        // Copied, because reading the joints overwrites `numbers` while both are needed for each
        // corner.
        if (read("WEIGHTS_0", 4) && check(4)) shares = numbers;
        fill(data.weights, !shares.empty() && read("JOINTS_0", 4) && check(4), MeshData::Weights(), [&](size_t i) {
            // Rounded in the file, they may miss the whole; far from the origin that pulls a corner away.
            const Vector4 rounded = glm::make_vec4(&shares[i * 4]);
            const float whole = rounded.x + rounded.y + rounded.z + rounded.w;
            // Shares 0.6 and 0.2 add up to 0.8 and become 0.75 and 0.25. A corner without any
            // share is left at 0 rather than divided by it.
            MeshData::Weights weights{.shares = whole > 0 ? rounded / whole : rounded};
            for (size_t k = 0; k < 4; k++) weights.bones[k] = WholeNumber(numbers[i * 4 + k]);
            return weights;
        });

        // Comes after the channels: AddShape takes its lengths from the finished positions and
        // normals.
        for (size_t i = 0; i < primitive.targets.size(); i++) AddShape(data, primitive.targets[i], i, before);

        std::vector<uint32_t> indexes = Indexes(primitive.indices, count - before);
        auto first = static_cast<uint32_t>(data.triangles.size());
        for (size_t i = 0; i + 2 < indexes.size(); i += 3)
            for (size_t k : {0, 2, 1}) data.triangles.push_back(before + indexes[i + k]);
        data.parts.push_back({first, static_cast<uint32_t>(data.triangles.size()) - first});
    }

    void AddShape(MeshData& data, const std::map<std::string, int>& target, size_t index, size_t before) const {
        if (index >= data.shapes.size()) data.shapes.resize(index + 1);
        auto add = [&](const char* name, std::vector<Vector3>& ways, size_t count) {
            auto attribute = target.find(name);
            // Earlier parts without this shape get zeros here, so their corners stay put when it
            // blends in.
            ways.resize(count, Vector3(0));
            if (attribute == target.end()) return;
            std::vector<float> numbers = Numbers(attribute->second, 3);
            if (numbers.size() != (count - before) * 3)
                throw std::runtime_error("a shape with more or fewer corners than its mesh");
            // These are distances, not places, but the mirror negates x in both alike.
            for (size_t i = before; i < count; i++) ways[i] = Mirrored(glm::make_vec3(&numbers[(i - before) * 3]));
        };
        add("POSITION", data.shapes[index].positions, data.positions.size());
        add("NORMAL", data.shapes[index].normals, data.normals.size());
    }

    const tinygltf::Model& model;
};

// Takes the place of tinygltf's picture decoder. True reports success; false would make the whole
// model fail to load.
bool PassOver(tinygltf::Image*, int, std::string*, std::string*, int, int, const unsigned char*, int, void*) {
    return true;
}

// One decoded file. What is read in the constructor stays here, and Finish and FinishPart make
// assets from it.
class Model final : public DecodedAsset {
public:
    explicit Model(const AssetFile& file) {
        // "Models/runner.glb" gives "runner". Without a slash rfind answers npos, and npos + 1 is
        // 0, so the whole path is used.
        std::string_view ending = std::string_view(file.path).substr(file.path.rfind('/') + 1);
        name = ending.substr(0, ending.rfind('.'));

        tinygltf::TinyGLTF loader;
        loader.SetImageLoader(PassOver, nullptr);  // materials are the game's own
        std::string faults, remarks;
        if (!loader.LoadBinaryFromMemory(&model, &faults, &remarks, reinterpret_cast<const unsigned char*>(file.bytes.data()),
                                         static_cast<unsigned>(file.bytes.size())))
            throw std::runtime_error(faults.empty() ? "not a model" : faults.substr(0, faults.find('\n')));
        ReadMeshes();
        ReadTree();
        // Needs the paths from ReadTree and the buffers, which are emptied right after to free
        // their memory.
        ReadClips();
        for (tinygltf::Buffer& buffer : model.buffers) buffer.data = {};
    }

    std::shared_ptr<Asset> Finish() override {
        // A single root becomes the template's own root; several hang below a root named after the
        // file. ReadTree builds its paths by the same rule, so both must change together.
        auto made = std::make_shared<Template>(roots.size() == 1 ? model.nodes.at(roots[0]).name : name);
        made->name = name;
        nodes.assign(model.nodes.size(), nullptr);
        if (roots.size() == 1)
            Fill(roots[0], *made->root);
        else
            for (size_t root : roots) Fill(root, *Node::Make(model.nodes[root].name, made->root));
        for (size_t i = 0; i < nodes.size(); i++)
            if (nodes[i]) AddRenderer(i);
        return made;
    }

    std::shared_ptr<Asset> FinishPart(std::string_view part) override {
        // Meshes are searched first, so a clip with a mesh's name can't be reached; of equal names
        // the first wins. Without a maker clips give null.
        for (const std::shared_ptr<Mesh>& mesh : meshes)
            if (mesh->name == part) return mesh;
        for (const ModelClip& clip : clips)
            if (clip.name == part && ClipMaker()) return ClipMaker()(clip);
        return nullptr;
    }

private:
    void ReadMeshes() {
        ModelReader reader(model);
        for (const tinygltf::Mesh& mesh : model.meshes) {
            meshes.push_back(std::make_shared<Mesh>(reader.ReadMesh(mesh)));
            meshes.back()->name = mesh.name;
        }
        for (const tinygltf::Node& node : model.nodes) {
            if (node.mesh < 0) continue;
            Mesh& mesh = *meshes.at(static_cast<size_t>(node.mesh));
            // The node's name replaces the mesh's, so parts are asked for by node name; if several
            // nodes share a mesh, the last one names it.
            mesh.name = node.name;
            if (node.skin < 0) continue;
            MeshData& data = mesh.Edit();
            data.bindPlaces = reader.ReadBindPlaces(model.skins.at(static_cast<size_t>(node.skin)));
            // A bone with share 0 isn't used, so its number may be anything; the others must lie
            // within the skin.
            for (const MeshData::Weights& weights : data.weights)
                for (size_t i = 0; i < 4; i++)
                    if (weights.shares[static_cast<int>(i)] != 0 && weights.bones[i] >= data.bindPlaces.size())
                        throw std::runtime_error("a corner pulled by a bone that isn't there");
        }
        for (const std::shared_ptr<Mesh>& mesh : meshes) {
            if (mesh->Data().bindPlaces.empty()) mesh->Edit().weights.clear();  // of no use without bones
            // After the last Edit, which forgets the bounds; so whoever asks first doesn't have to
            // walk through the positions.
            mesh->GetBounds();
        }
    }

    // Finds the roots and each node's path from the template's root. Files with a node below itself or two others are
    // refused.
    void ReadTree() {
        paths.resize(model.nodes.size());
        std::vector<bool> seen(model.nodes.size());
        if (model.scenes.empty()) throw std::runtime_error("no scene");
        // A file without a default scene has -1 here, and its first scene is taken.
        for (int root : model.scenes.at(static_cast<size_t>(std::max(model.defaultScene, 0))).nodes)
            roots.push_back(static_cast<size_t>(root));
        std::vector<size_t> waiting = roots;
        // A single root keeps an empty path, as it is the template's root itself.
        for (size_t root : roots)
            if (roots.size() > 1) paths.at(root) = model.nodes.at(root).name;
        // Own stack instead of recursion. A node met twice ends the walk with an error, so Fill
        // can later recurse without running in circles.
        while (!waiting.empty()) {
            size_t node = waiting.back();
            waiting.pop_back();
            if (seen.at(node)) throw std::runtime_error("a node with two parents");
            seen[node] = true;
            for (int child : model.nodes[node].children) {
                auto below = static_cast<size_t>(child);
                // Below a single root, "Hips" has the path "Hips" and its child "Hips/Spine"; the
                // root's own name doesn't appear.
                paths.at(below) =
                    paths[node].empty() ? model.nodes.at(below).name : paths[node] + "/" + model.nodes.at(below).name;
                waiting.push_back(below);
            }
        }
    }

    void ReadClips() {
        ModelReader reader(model);
        for (const tinygltf::Animation& animation : model.animations) {
            ModelClip& clip = clips.emplace_back();
            clip.name = animation.name;
            for (const tinygltf::AnimationChannel& source : animation.channels) {
                ModelClip::Target target;
                if (source.target_path == "translation")
                    target = ModelClip::Target::Position;
                else if (source.target_path == "rotation")
                    target = ModelClip::Target::Rotation;
                else if (source.target_path == "scale")
                    target = ModelClip::Target::Scale;
                else
                    continue;  // shapes that blend
                ModelClip::Channel channel =
                    reader.ReadChannel(animation.samplers.at(static_cast<size_t>(source.sampler)), target);
                // A channel without a target node has -1, which .at refuses by throwing.
                channel.path = paths.at(static_cast<size_t>(source.target_node));
                // Times ascend in glTF, so the last is the latest. Channels that end at 1.5 and 2
                // give a length of 2.
                if (!channel.times.empty()) clip.length = std::max(clip.length, channel.times.back());
                clip.channels.push_back(std::move(channel));
            }
        }
    }

    // Builds the node's children too and notes it in `nodes` under its file index, where
    // AddRenderer looks up bones.
    void Fill(size_t index, Node& node) {
        const tinygltf::Node& source = model.nodes[index];
        nodes[index] = &node;
        // A node has either a matrix or separate values; missing values leave the new node's own.
        if (source.matrix.size() == 16) {
            PlaceBy(Mirrored(Matrix(glm::make_mat4(source.matrix.data()))), node);
        } else {
            auto number = [](const std::vector<double>& list, size_t i) { return static_cast<float>(list.at(i)); };
            if (const auto& way = source.translation; !way.empty())
                node.SetLocalPosition({-number(way, 0), number(way, 1), number(way, 2)});
            // The file stores x, y, z, w, but the constructor takes w first. Normalized, since
            // rounding may leave the length a little off 1.
            if (const auto& turn = source.rotation; !turn.empty())
                node.SetLocalRotation(
                    glm::normalize(Mirrored(Quaternion(number(turn, 3), number(turn, 0), number(turn, 1), number(turn, 2)))));
            // Not mirrored: a scale along the axes is the same on both sides of the mirror.
            if (const auto& scale = source.scale; !scale.empty())
                node.SetLocalScale({number(scale, 0), number(scale, 1), number(scale, 2)});
        }
        for (int child : source.children) {
            auto below = static_cast<size_t>(child);
            Fill(below, *Node::Make(model.nodes[below].name, &node));
        }
    }

    static void PlaceBy(const Matrix& matrix, Node& node) {
        Vector3 x(matrix[0]), y(matrix[1]), z(matrix[2]);
        Vector3 scale(glm::length(x), glm::length(y), glm::length(z));
        // Lengths are never negative, so a matrix that mirrors would leave axes that no rotation
        // can make. One negative scale mends that: for scale (-2, 1, 1) the lengths are 2, 1, 1, x
        // turns to -2, and the x axis divided by it is (1, 0, 0) again.
        if (glm::dot(glm::cross(x, y), z) < 0) scale.x = -scale.x;
        node.SetLocalPosition(Vector3(matrix[3]));
        node.SetLocalRotation(glm::quat_cast(glm::mat3(x / scale.x, y / scale.y, z / scale.z)));
        node.SetLocalScale(scale);
    }

    void AddRenderer(size_t index) {
        const tinygltf::Node& source = model.nodes[index];
        if (source.mesh < 0) return;
        const std::shared_ptr<Mesh>& mesh = meshes[static_cast<size_t>(source.mesh)];
        // Shapes that blend also need the skinned renderer, even without a skin; it then gets no
        // bones.
        if (source.skin < 0 && mesh->Data().shapes.empty()) {
            nodes[index]->Add<MeshRenderer>()->mesh = mesh;
            return;
        }
        auto* renderer = nodes[index]->Add<SkinnedMeshRenderer>();
        renderer->mesh = mesh;
        if (source.skin < 0) return;
        // In the skin's order: the bone numbers in the weights and the mesh's bindPlaces count by
        // it.
        for (int joint : model.skins[static_cast<size_t>(source.skin)].joints)
            renderer->bones.emplace_back(nodes.at(static_cast<size_t>(joint)));
        if (!renderer->bones.empty()) renderer->rootBone = renderer->bones[0];
    }

    std::string name;
    tinygltf::Model model;
    std::vector<std::shared_ptr<Mesh>> meshes;
    std::vector<ModelClip> clips;
    std::vector<size_t> roots;
    std::vector<std::string> paths;
    // Not owned: the template's tree holds them.
    std::vector<Node*> nodes;  // while finishing
};

}  // namespace

// Must run before a clip is asked for, otherwise FinishPart gives null.
void ModelClip::MakeAssetsWith(Maker maker) {
    ClipMaker() = std::move(maker);
}

std::unique_ptr<DecodedAsset> DecodeModel(AssetFile file) {
    return std::make_unique<Model>(file);
}

}  // namespace engine
