// ShaderWarmup: the shaders that are compiled while the game starts, so that no run stutters when one is first seen.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "engine/graphics/Shader.h"
#include "engine/routine/Routine.h"
#include "game/foundation/Namespace.h"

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

    // Takes about 5 ms of each frame, and one shader more.
    static Routine Warm(std::shared_ptr<ShaderWarmup> list);

    std::string KindName() const override { return "ShaderWarmup"; }
};

}  // namespace game
