// CameraBlends: how long the way from one virtual camera to another takes.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"

namespace engine {

class CameraBlends final : public Asset {
public:
    struct Blend {
        std::string from, to;  // names of the cameras' nodes; empty for any
        float seconds = 0;     // 0 cuts
        FIELDS(from, to, seconds)
    };
    std::vector<Blend> blends;
    FIELDS(blends)

    // That of the first row that fits.
    std::optional<float> Seconds(std::string_view from, std::string_view to) const;

    std::string KindName() const override { return "CameraBlends"; }
};

}  // namespace engine
