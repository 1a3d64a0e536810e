// Animated: what plays in the frame's animation phase. State machines, clip players and directors derive from it.
#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/scene/Component.h"

namespace engine {

class Animated : public Component {
public:
    bool unscaledTime = false;  // goes on in a frozen game
    FIELDS(unscaledTime)

    void OnEnable() override;
    void OnDisable() override;

    // Joins the frame. Call it before what draws joins, for whatever is new then takes its first pose just before that.
    static void JoinFrame();

protected:
    // The last ones write over the poses of the others.
    enum class Turn { Usual, Last };
    explicit Animated(Turn turn = Turn::Usual) : turn(turn) {}

    // Called once a frame, with 0 seconds only after AskForPose.
    virtual void Advance(float seconds) = 0;
    // Advances by 0 seconds in this frame, also in a frozen game.
    void AskForPose() { awaitsPose = true; }

    AnimationCalls calls;
    // Makes the calls, and those that they add, and forgets them.
    void MakeCalls();

private:
    static std::vector<Animated*>& All(Turn turn);
    static void AdvanceAll(Turn turn, bool onlyAwaited);

    Turn turn;
    bool awaitsPose = false;
    bool makesCalls = false;
    size_t place = 0;  // in the list of its turn, while enabled
};

}  // namespace engine
