/*
 * Looks up groups by name and turns the low-pass frequency into a single gain for high tones; a
 * value set by code goes before the stored one until it is cleared.
 */
#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
constexpr std::string_view LowPass = "LowPassFilterFreq";
}

bool AudioMixer::SetValue(std::string_view valueName, float value) {
    if (valueName != LowPass) return false;
    frequencyInstead = value;
    return true;
}

bool AudioMixer::ClearValue(std::string_view valueName) {
    if (valueName != LowPass) return false;
    frequencyInstead.reset();
    return true;
}

std::optional<float> AudioMixer::Value(std::string_view valueName) const {
    if (valueName != LowPass) return std::nullopt;
    return frequencyInstead.value_or(lowPassFrequency);
}

const AudioMixer::Group* AudioMixer::Find(std::string_view group) const {
    auto found = std::ranges::find(groups, group, &Group::name);
    return found == groups.end() ? nullptr : &*found;
}

float AudioMixer::HighTones() const {
    // The response of a second-order low-pass filter at 5000 Hz: a frequency of 5000 gives 0.71,
    // 1000 gives 0.04 and 22000 nearly 1.
    return 1 / std::sqrt(1 + std::pow(5000 / frequencyInstead.value_or(lowPassFrequency), 4.0f));
}

}  // namespace engine
