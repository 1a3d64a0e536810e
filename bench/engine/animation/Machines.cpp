// A runner's rig as models bring it: 15 bones in a tree, each with 31 keys for position, rotation and scale.
#include <benchmark/benchmark.h>

#include "engine/animation/StateMachine.h"
#include "engine/core/Time.h"
#include "engine/graphics/ModelClip.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// The parent of bone i is (i - 1) / 2, and the path is built by recursion up to bone 0: bone 4
// gives "Bone0/Bone1/Bone4". MakeMachine hangs its nodes by the same rule, and the two must stay
// alike so that the channels' paths name nodes that are there.
std::string BonePath(int bone) {
    std::string name = "Bone" + std::to_string(bone);
    return bone == 0 ? name : BonePath((bone - 1) / 2) + "/" + name;
}

std::shared_ptr<AnimationClip> MakeClip(const std::string& name) {
    ModelClip model{.name = name, .length = 0.5f};
    for (int bone = 0; bone < 15; bone++) {
        // The two copies are taken while position holds just its path, so each channel then fills
        // lists of its own.
        ModelClip::Channel position{.path = BonePath(bone)}, rotation = position, scale = position;
        rotation.target = ModelClip::Target::Rotation;
        scale.target = ModelClip::Target::Scale;
        // 31 keys at 1/60 s run from 0 to 30/60 = 0.5 s, which is the clip's length.
        for (int key = 0; key <= 30; key++) {
            for (auto* channel : {&position, &rotation, &scale}) channel->times.push_back(static_cast<float>(key) / 60);
            Quaternion turn = AngleAxis(static_cast<float>(key), Up);
            // Only the root travels, from 0 to 30 along x; the other bones stay 1 from their
            // parent but still get all their keys. The fourth number is needed by the quaternion
            // alone.
            position.values.emplace_back(0, bone == 0 ? key : 1, 0, 0);
            rotation.values.emplace_back(turn.x, turn.y, turn.z, turn.w);
            scale.values.emplace_back(1, 1, 1, 0);
        }
        model.channels.insert(model.channels.end(), {position, rotation, scale});
    }
    return AnimationClip::FromModel(std::move(model));
}

// 30 states, each entered by a trigger of its own from any other.
std::shared_ptr<AnimationController> MakeController() {
    auto controller = std::make_shared<AnimationController>();
    AnimationController::Layer& layer = controller->layers.emplace_back();
    for (int i = 0; i < 30; i++) {
        std::string name = "State" + std::to_string(i);
        // Parameter, state and condition share one name, so setting the trigger "State7" leads to
        // the state "State7".
        controller->parameters.push_back({.name = name});
        layer.states.push_back({.name = name, .clip = MakeClip(name), .loop = true});
        layer.transitions.push_back({.to = name, .when = name});
    }
    // Called by hand, after the lists are full, because this controller is put together in code.
    controller->OnRead();
    return controller;
}

StateMachine* MakeMachine(const std::shared_ptr<AnimationController>& controller) {
    Node* rig = Node::Make("Rig");
    // Bones are made in rising order: a parent has a lower number than its children, so Find meets
    // a node that already exists.
    for (int bone = 0; bone < 15; bone++)
        Node::Make("Bone" + std::to_string(bone), bone == 0 ? rig : rig->Find(BonePath((bone - 1) / 2)));
    auto* machine = rig->Add<StateMachine>();
    machine->SetController(controller);
    return machine;
}

void PoseARig(benchmark::State& state) {
    StateMachine* machine = MakeMachine(MakeController());
    for (auto _ : state) {
        machine->Advance(1 / 60.0f);
        benchmark::DoNotOptimize(Matrix(machine->node->Find("Bone0")->ToWorld()));
    }
    World::Quit();
}
BENCHMARK(PoseARig);

// Each iteration enters another state, and so binds another clip.
void ChangeStates(benchmark::State& state) {
    StateMachine* machine = MakeMachine(MakeController());
    int next = 0;
    for (auto _ : state) {
        // Even rounds ask for State7 and odd ones for State23, so no round asks for the state of
        // the round before.
        machine->SetTrigger(next++ % 2 == 0 ? "State7" : "State23");
        machine->Advance(1 / 60.0f);
    }
    World::Quit();
}
BENCHMARK(ChangeStates);

// The animation phase of a run: a few rigs that move, and obstacles that wait for the player.
void SixtyMachinesInAFrame(benchmark::State& state) {
    auto controller = MakeController();
    auto waiting = std::make_shared<AnimationController>();
    // Nothing here sets "Play", so these machines stay in Idle, which has no clip.
    waiting->parameters = {{.name = "Play"}};
    waiting->layers = {{.states = {{.name = "Idle", .transitions = {{.to = "Play", .when = "Play"}}}, {.name = "Play"}}}};
    waiting->OnRead();
    // Ten machines get the 30 states, the other fifty wait.
    for (int i = 0; i < 60; i++) MakeMachine(i < 10 ? controller : waiting);
    Animated::JoinFrame();
    for (auto _ : state) {
        Time::Advance(1 / 60.0f);
        Frame::Run();
    }
    World::Quit();
    // The benchmark function can be called more than once, so the frame is reset for the next
    // JoinFrame.
    Frame::Reset();
}
BENCHMARK(SixtyMachinesInAFrame);

}  // namespace
}  // namespace engine
