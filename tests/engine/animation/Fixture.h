// Clips and controllers from short texts, and a component to animate.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationController.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {

// Has a field of each kind that the tests animate, and a text, which a track can't write. What its
// operations are told gathers in `heard`, which isn't among the fields.
struct Lamp : Component {
    struct Shine {
        float range = 1;
        FIELDS(range)
    };
    float power = 0;
    bool on = false;
    int step = 0;
    Color color;
    Shine shine;
    std::string text;
    FIELDS(power, on, step, color, shine, text)

    std::string heard;
    float shown = 0;  // a component may work with more than its fields
    void OnFieldsSet() override { shown = power + shine.range; }
    void Hear(std::string what) { heard += what + " "; }
    void HearNumber(int number) { heard += std::to_string(number) + " "; }
    void End() {
        heard += "end ";
        // Takes this component along with the node, so nothing may use a member after it.
        DestroyNow(node);
    }
};

class AnimationTest : public SceneTest {
protected:
    // Events find these operations by name, so they are registered before a test builds a clip.
    // The frame has to be joined again by a test that calls Frame::Reset.
    AnimationTest() {
        ComponentType::Register<Lamp>("Lamp")
            .Operation("Hear", &Lamp::Hear)
            .Operation("HearNumber", &Lamp::HearNumber)
            .Operation("End", &Lamp::End);
        Animated::JoinFrame();
    }

    // No asset reader takes part here, so OnRead is called by hand, and only once the fields are
    // filled.
    static std::shared_ptr<AnimationClip> Clip(std::string_view name, std::string_view json) {
        auto clip = std::make_shared<AnimationClip>();
        clip->name = name;
        OverwriteFromJson(*clip, json);
        clip->OnRead();
        return clip;
    }
    // Moves the node itself along x, one unit a second from `start` on.
    static std::shared_ptr<AnimationClip> Way(std::string_view name, float start, float seconds) {
        // Way("Back", 5, 1) has the keys [0, 5] and [1, 6]. Doubled braces are single ones in the
        // result.
        return Clip(name, fmt::format(R"({{ "tracks": [ {{ "value": "position.x", "between": "Linear",
                                            "keys": [[0, {}], [{}, {}]] }} ] }})",
                                      start, seconds, start + seconds));
    }
    // Each state plays the clip of its name, if there is one.
    static std::shared_ptr<AnimationController> Controller(std::string_view json,
                                                           const std::vector<std::shared_ptr<AnimationClip>>& clips) {
        // Clips are put in before OnRead, so that it sees the finished states. A state whose name
        // no clip has stays without one.
        auto controller = std::make_shared<AnimationController>();
        OverwriteFromJson(*controller, json);
        for (AnimationController::Layer& layer : controller->layers)
            for (AnimationController::State& state : layer.states)
                for (const auto& clip : clips)
                    if (clip->name == state.name) state.clip = clip;
        controller->OnRead();
        return controller;
    }
};

}  // namespace engine
