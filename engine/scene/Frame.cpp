/*
 * Runs one frame as a fixed order of phases over the shared world state. Other modules put work
 * into one list per phase, and Run calls a phase's list before the component hooks it runs for
 * that phase. world.Start() is repeated ahead of Update, Animation, LateUpdate and Draw, and
 * destruction and scene changes wait until drawing is over.
 */
#include "engine/scene/Frame.h"

#include <array>
#include <vector>

#include "engine/core/Log.h"
#include "engine/scene/Calls.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/WorldState.h"

namespace engine {

namespace {

std::array<std::vector<std::function<void()>>, static_cast<size_t>(Phase::End) + 1> joined;

void RunJoined(Phase phase) {
    auto& all = joined[static_cast<size_t>(phase)];
    for (size_t i = 0; i < all.size(); i++) {
        // Caught for each piece of work, so one that throws is logged and the rest of the phase
        // still runs.
        try {
            all[i]();
        } catch (...) {
            Log::CurrentException(fmt::format("phase {} of the frame", static_cast<int>(phase)));
        }
    }
}

}  // namespace

void Frame::Join(Phase phase, std::function<void()> work) {
    joined[static_cast<size_t>(phase)].push_back(std::move(work));
}

void Frame::Reset() {
    for (auto& all : joined) all.clear();
}

void Frame::DrawGui() {
    World::Get().guis.Run(&Component::OnDrawGui, "OnDrawGui");
}

void Frame::Run() {
    World::State& world = World::Get();
    RunJoined(Phase::Input);
    DeliverMessages();

    world.Start();
    RunJoined(Phase::Update);
    world.updates.Run(&Component::OnUpdate, "OnUpdate");

    RunJoined(Phase::DelayedCalls);
    RunDelayedCalls();
    RunJoined(Phase::Routines);

    world.Start();
    RunJoined(Phase::Animation);

    world.Start();
    RunJoined(Phase::LateUpdate);
    world.lateUpdates.Run(&Component::OnLateUpdate, "OnLateUpdate");
    RunJoined(Phase::LateRoutines);

    world.Start();
    RunJoined(Phase::Draw);

    world.DestroyDoomed();
    Scenes::Advance();
    Release();
}

void Frame::Release() {
    RunJoined(Phase::End);
    World::Release();
}

}  // namespace engine
