/*
 * Runs one clip at a time on a clock in seconds. Start resets the clock and asks for a pose,
 * Advance moves it and collects the events on the way, and Sample writes the nodes before it makes
 * the collected calls. `calledUntil` follows the clock, so each stretch of playing time is
 * searched for events once.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine {

std::shared_ptr<AnimationClip> ClipPlayer::Find(std::string_view name) const {
    if (clip && clip->name == name) return clip;
    auto found = std::ranges::find_if(clips, [&](const auto& one) { return one && one->name == name; });
    return found == clips.end() ? nullptr : *found;
}

bool ClipPlayer::Start(const std::shared_ptr<AnimationClip>& started) {
    if (!started) return false;
    played = started;
    pose.Unbind();
    time = 0;
    // An event at 0 itself lies after this and is called too.
    calledUntil = AnimationClip::JustBefore(0);
    playing = true;
    AskForPose();
    return true;
}

float ClipPlayer::Length() const {
    const std::shared_ptr<AnimationClip>& asked = played ? played : clip;
    return asked ? asked->length : 0;
}

void ClipPlayer::SetNormalizedTime(float value) {
    if (!played) played = clip;
    time = calledUntil = value * Length();
    AskForPose();
}

void ClipPlayer::Sample() {
    if (!played) played = clip;
    if (!played) return;
    if (pose.Clip() != played) pose.Bind(played, *node);
    pose.Write(played->Wrap(time, Loops()), 1, calls);
    MakeCalls();
}

void ClipPlayer::Advance(float seconds) {
    if (playing) {
        time += seconds;
        if (callsEvents) played->Pass(calledUntil, time, Loops(), node, calls);
        calledUntil = time;
        // The events were passed with the uncut time, so those at the very end aren't lost by
        // stopping.
        if (!Loops() && time >= played->length) {
            playing = false;
            time = played->length;
        }
    } else if (seconds > 0) {
        // A stopped player leaves the nodes alone while time passes; a call with 0 seconds still
        // poses them.
        return;
    }
    Sample();
}

void ClipPlayer::OnEnable() {
    Animated::OnEnable();
    if (playOnEnable) Play();
}

void ClipPlayer::OnDisable() {
    Animated::OnDisable();
    pose.Unbind();
    playing = false;
}

}  // namespace engine
