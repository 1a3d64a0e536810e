// CameraBlends: how long the way from one virtual camera to another takes, and how high it leads.
#pragma once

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
        float rise = 0;        // of the middle of the way above the straight one, over what stands there
        FIELDS(from, to, seconds, rise)
    };
    std::vector<Blend> blends;
    FIELDS(blends)

    // The first row that fits, or none.
    const Blend* Find(std::string_view from, std::string_view to) const;

    std::string KindName() const override { return "CameraBlends"; }
};

}  // namespace engine
