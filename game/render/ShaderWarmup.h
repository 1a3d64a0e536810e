// ShaderWarmup: the shaders that are compiled while the game starts, so that no run stutters when one is first seen.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "engine/graphics/Shader.h"
#include "engine/routine/Routine.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Material;
class RenderTexture;
}  // namespace engine

namespace game {

class ShaderWarmup final : public Asset {
public:
    struct ShaderInfo {
        std::shared_ptr<engine::Shader> Shader;
        std::vector<std::string> Keywords;  // each is prepared by itself, beside the shader without any
        FIELDS(Shader, Keywords)
    };
    std::vector<ShaderInfo> ShaderInfos;
    FIELDS(ShaderInfos)

    // Takes about 5 ms of each frame, and one shader more. It needs this object only while it is made.
    Routine WarmupRoutine() const { return Warmup(ShaderInfos); }
    // A shader is compiled by its first draw with a set of keywords. `keyword` is for the log.
    static void WarmupDraw(const std::shared_ptr<RenderTexture>& texture, Material& material,
                           std::optional<std::string_view> keyword);

    std::string KindName() const override { return "ShaderWarmup"; }

private:
    static Routine Warmup(std::vector<ShaderInfo> infos);
};

}  // namespace game
