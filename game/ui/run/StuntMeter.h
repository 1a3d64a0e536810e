// StuntMeter: while the runner is on a ramp a marker climbs: the later he jumps, the more his stunt brings.
#pragma once

#include <vector>

#include "engine/ui/Rectangle.h"
#include "game/config/enums/EffectId.h"
#include "game/config/enums/StuntType.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class TextId : int32_t;

// A part of the way, from its value to that of the next one. How often the stunt's points count grows meanwhile.
struct StuntThreshold {
    float value = 0;  // from 0 to 1
    float scoreMultStart = 0, scoreMultEnd = 0;
    TextId textId{};  // said when he hasn't jumped
    Color textColor;
    EffectId trailEffectType = EffectId::None;      // behind the runner, until he is down again
    EffectId performedEffectType = EffectId::None;  // at the runner, with the points
    FIELDS(value, scoreMultStart, scoreMultEnd, textId, textColor, trailEffectType, performedEffectType)
};

class StuntMeter final : public Component {
public:
    Ref<Rectangle> stuntSlider, stuntSliderHandle;  // the marker is a child of the bar, anchored in its middle
    std::vector<StuntThreshold> stuntThresholds;    // one at least, in ascending order; the first begins at 0, the last below 1
    FIELDS(stuntSlider, stuntSliderHandle, stuntThresholds)

    void Enter();
    // Does nothing once it has stopped.
    void Move(float timing);
    // It stays there for a moment, and goes.
    void Stop(float timing);

    const StuntThreshold& BandOf(float timing) const;
    float MultiplierOf(float timing) const;
    // The steeper the last part climbs, the earlier.
    float ArrowPlace() const;
    // With what the player's character has learned.
    int GetStuntScore(float timing, StuntType stunt) const;

    void OnUpdate() override;

private:
    size_t GetStuntIndex(float timing) const;

    bool isStopped = false;
    float secondsLeft = 0;
};

}  // namespace game
