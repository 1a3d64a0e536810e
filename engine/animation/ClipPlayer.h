// ClipPlayer: plays single clips on the nodes below its own, without states. The pose of a clip that ended, and of a
// player that was removed, stays.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/ClipPose.h"

namespace engine {

class ClipPlayer final : public Animated {
public:
    std::shared_ptr<AnimationClip> clip;                // the default one
    std::vector<std::shared_ptr<AnimationClip>> clips;  // others, to be played by name
    bool loop = false;                                  // also clips that don't by themselves
    bool playOnEnable = false;
    bool callsEvents = true;
    FIELDS_OF(Animated, clip, clips, loop, playOnEnable, callsEvents)

    // The default one counts too. None when there is no such clip.
    std::shared_ptr<AnimationClip> Find(std::string_view name) const;

    // From the start. False when there is no such clip.
    bool Play() { return Start(clip); }
    bool Play(std::string_view name) { return Start(Find(name)); }
    void Stop() { playing = false; }
    // No longer after the end of a clip that doesn't loop, nor while switched off.
    bool IsPlaying() const { return playing && IsActiveAndEnabled(); }

    // Of the clip played last, else of the default one. Seconds; the time stops at the end, or goes on in a loop.
    float Length() const;
    float PlayedTime() const { return static_cast<float>(time); }
    // The nodes take that pose in this frame, also in a frozen game and when nothing plays. No event is called.
    void SetNormalizedTime(float value);
    // Poses the nodes now.
    void Sample();

    void OnEnable() override;
    void OnDisable() override;

private:
    bool Start(const std::shared_ptr<AnimationClip>& started);
    void Advance(float seconds) override;
    bool Loops() const { return loop || played->loop; }

    std::shared_ptr<AnimationClip> played;  // last
    ClipPose pose;
    double time = 0;         // since the start, in seconds
    double calledUntil = 0;  // events up to this time have been called
    bool playing = false;
};

}  // namespace engine
