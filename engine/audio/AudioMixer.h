// AudioMixer: what the sources that belong together have in common.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"

namespace engine {

class AudioMixer final : public Asset {
public:
    struct Group {
        std::string name;
        float volume = 1;
        bool isFiltered = false;  // by the low-pass filter
        FIELDS(name, volume, isFiltered)
    };
    std::vector<Group> groups;
    float lowPassFrequency = 22000;  // Hz
    FIELDS(groups, lowPassFrequency)

    std::string KindName() const override { return "AudioMixer"; }

    // Values that code may change by name while all plays on: "LowPassFilterFreq". Cleared, the mixer's own value
    // returns. False or none for any other name.
    bool SetValue(std::string_view name, float value);
    bool ClearValue(std::string_view name);
    std::optional<float> Value(std::string_view name) const;

    // None for an unknown name.
    const Group* Find(std::string_view group) const;
    // What the filter leaves of a tone of 5000 Hz, 0 to 1.
    float HighTones() const;

private:
    std::optional<float> frequencyInstead;
};

}  // namespace engine
