// Frame: one round of all that lives, phase by phase.
//
// What comes to life during a phase joins the phases after it. Modules of the engine join a phase with their own
// work; it runs before the hooks of that phase.
#pragma once

#include <functional>

namespace engine {

enum class Phase {
    Input,         // window, input, pointer events, messages; finished reads and worker results show
    Update,        // OnUpdate by order
    DelayedCalls,  // those that are due
    Routines,      // segment Frame
    Animation,     // animation, timelines, tweens, particles
    LateUpdate,    // OnLateUpdate by order
    LateRoutines,  // segment Late
    Draw,          // cameras and their hooks, then OnDrawGui
    End,           // destruction, scene change, release of memory
};

class Frame {
public:
    // Runs all phases once. Time has been advanced before.
    static void Run();
    // Work that runs in each frame from now on; work of one phase runs in the order in which it joined.
    static void Join(Phase phase, std::function<void()> work);
    // Runs the OnDrawGui hooks: the immediate-mode GUI calls this between its own begin and end.
    static void DrawGui();
    // Frees what has ended: the work joined to Phase::End, then the memory. The last step of Run.
    static void Release();
    // Forgets all that joined, for tests.
    static void Reset();
};

}  // namespace engine
