/*
 * Turns a timing from 0 to 1 into a marker's height, a multiplier and points. Enter shows the bar,
 * Move sets the marker, and Stop freezes it until OnUpdate has counted down one second and hides
 * the node. The scoring methods change nothing and don't ask whether the marker still moves.
 */
#include "game/ui/run/StuntMeter.h"

#include <cmath>

#include "engine/core/Time.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"

namespace game {

void StuntMeter::Enter() {
    isStopped = false;
    node->SetActive(true);
    Move(0);
}

void StuntMeter::Move(float timing) {
    if (isStopped) return;
    const float height = stuntSlider->Height();
    // With a height of 200 a timing of 0.75 gives 150 - 100 = 50, measured from the bar's middle.
    stuntSliderHandle->SetAnchoredPosition(
        {stuntSliderHandle->AnchoredPosition().x, height * std::clamp(timing, 0.0f, 1.0f) - height / 2});
}

void StuntMeter::Stop(float timing) {
    // Move refuses while the meter is stopped, so the flag is cleared for this last step.
    isStopped = false;
    Move(timing);
    isStopped = true;
    secondsLeft = 1;
}

void StuntMeter::OnUpdate() {
    if (!isStopped) return;
    secondsLeft -= Time::Delta();
    if (secondsLeft <= 0) node->SetActive(false);
}

size_t StuntMeter::GetStuntIndex(float timing) const {
    size_t band = 0;
    while (band + 1 < stuntThresholds.size() && std::min(timing, 1.0f) >= stuntThresholds[band + 1].value) band++;
    return band;
}

const StuntThreshold& StuntMeter::BandOf(float timing) const {
    return stuntThresholds.at(GetStuntIndex(timing));
}

float StuntMeter::MultiplierOf(float timing) const {
    timing = std::clamp(timing, 0.0f, 1.0f);
    const size_t index = GetStuntIndex(timing);
    const StuntThreshold& band = stuntThresholds.at(index);
    const float end = index + 1 < stuntThresholds.size() ? stuntThresholds[index + 1].value : 1;
    // In a band from 0.5 to 0.75 with multipliers from 1 to 2, a timing of 0.6 gives a share of
    // 0.4 and so 1.4. A band without length would divide by zero; it takes its start value.
    const float share = end > band.value ? std::clamp((timing - band.value) / (end - band.value), 0.0f, 1.0f) : 0;
    return glm::mix(band.scoreMultStart, band.scoreMultEnd, share);
}

float StuntMeter::ArrowPlace() const {
    const StuntThreshold& last = stuntThresholds.back();
    return 1 - 0.6f * (last.scoreMultEnd - last.scoreMultStart);
}

int StuntMeter::GetStuntScore(float timing, StuntType stunt) const {
    const DataHandler& player = *DataHandler::instance;
    const CharacterType character = player.GetSelectedCharacter();
    const int level = player.GetCharacterStuntLevel(character, stunt);
    // There are no points for a stunt that he hasn't learned.
    const int points = std::max(ResLoad::instance->characterInfoAsset->GetStuntScore(character, stunt, level), 0);
    // Rounded up: 1.5 times 25 points gives 38.
    return static_cast<int>(std::ceil(MultiplierOf(timing) * static_cast<float>(points)));
}

}  // namespace game
