/*
 * Finds the JSON head in a ".glb" file and joins, for each node with a mesh, the bounds that the
 * head gives for the mesh's parts. The corners themselves are not read, and the node's own
 * transform is not applied.
 */
#include "tools/packer/track/ModelSizes.h"

#include <cstring>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/FieldReader.h"

namespace packer {

using engine::Bounds;
using engine::Json;
using engine::Vector3;

std::map<std::string, Bounds> ReadModelSizes(const std::string& bytes) {
    // The file's header takes 12 bytes, then come the length and the type of the first chunk, 4
    // bytes each.
    constexpr size_t startOfText = 20;
    uint32_t length = 0;
    if (bytes.size() >= startOfText) std::memcpy(&length, &bytes[12], sizeof(length));
    // Without this, substr would quietly shorten the text.
    if (length > bytes.size() - std::min(startOfText, bytes.size())) throw std::runtime_error("the model is cut off");
    const Json model = engine::ParseJson(std::string_view(bytes).substr(startOfText, length));
    std::map<std::string, Bounds> sizes;
    try {
        for (const Json& node : model.at("nodes")) {
            if (!node.contains("mesh")) continue;
            // Inside out, so that the first part replaces both corners.
            Bounds all{Vector3(INFINITY), Vector3(-INFINITY)};
            for (const Json& part : model.at("meshes").at(node["mesh"].get<size_t>()).at("primitives")) {
                const Json& corners = model.at("accessors").at(part.at("attributes").at("POSITION").get<size_t>());
                auto corner = [&](const char* name) {
                    const Json& values = corners.at(name);
                    return Vector3(-values.at(0).get<float>(), values.at(1).get<float>(), values.at(2).get<float>());
                };
                // Negating x swaps its limits: -1 and 3 become 1 and -3. So both corners are
                // compared for both limits.
                all.min = glm::min(all.min, glm::min(corner("min"), corner("max")));
                all.max = glm::max(all.max, glm::max(corner("min"), corner("max")));
            }
            sizes[node.at("name")] = all;
        }
    } catch (const Json::exception& exception) {
        throw std::runtime_error(fmt::format("the model's head is broken: {}", exception.what()));
    }
    return sizes;
}

}  // namespace packer
