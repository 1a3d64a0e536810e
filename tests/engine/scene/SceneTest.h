// A test's own world, and a component that notes which of its hooks run.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

namespace engine {

// The world is empty at first, and again at the end.
class SceneTest : public testing::Test {
protected:
    SceneTest() { Time::Reset(); }
    ~SceneTest() override {
        World::Quit();
        World::ClearMoved();
        Frame::Reset();
        Time::SetScale(1);
    }

    static void RunFrames(int count = 1, float seconds = 1 / 60.0f) {
        while (count-- > 0) {
            Time::Advance(seconds);
            Frame::Run();
        }
    }
};

// Writes "Node.create", "Node.enable" and so on into one text.
struct Tracer : Component {
    inline static std::string trace;
    std::function<void(Tracer&)> onCreate, onEnable, onUpdate, onDisable, onDestroy;

    static std::string Take() { return std::exchange(trace, ""); }

    void Note(const char* hook, const std::function<void(Tracer&)>& then = {}) {
        trace += node->Name() + "." + hook + " ";
        if (then) then(*this);
    }
    void OnCreate() override { Note("create", onCreate); }
    void OnEnable() override { Note("enable", onEnable); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update", onUpdate); }
    void OnDisable() override { Note("disable", onDisable); }
    void OnDestroy() override { Note("destroy", onDestroy); }
};

}  // namespace engine
