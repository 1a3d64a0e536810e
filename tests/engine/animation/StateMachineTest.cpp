/*
 * Checks how StateMachine moves through the states of an AnimationController: when transitions are
 * taken, how time and events carry over, what blends and layers write, and what survives switching
 * off or changing the controller. Setters only record parameters; the state changes when the
 * machine advances, either in a frame or by a direct call of Advance. Most clips move the runner
 * along x from a start of their own, so X() tells both which clip plays and how far it is. Later
 * tests cover behaviours of states and the messages for broken controllers.
 */
#include "engine/animation/ControllerOverride.h"
#include "engine/animation/StateMachine.h"
#include "tests/engine/animation/Fixture.h"

namespace engine {
namespace {

class Machines : public AnimationTest {
protected:
    Node* runner = Node::Make("Runner");
    StateMachine* machine = runner->Add<StateMachine>();

    // Run goes from 0 to 1 in 1 s and repeats, Jump from 10 to 12 in 2 s at the speed given by
    // Fast. "Jump" names no kind and is a trigger. The way into Jump belongs to the layer, the way
    // back to the state Jump, which waits for OnGround.
    std::shared_ptr<AnimationController> simple = Controller(R"({
        "parameters": [ { "name": "Jump" }, { "name": "Fast", "kind": "Float", "value": 1 }, { "name": "OnGround", "kind": "Bool" } ],
        "layers": [ {
            "states": [ { "name": "Run", "loop": true },
                        { "name": "Jump", "speedParameter": "Fast", "transitions": [ { "to": "Run", "when": "OnGround" } ] } ],
            "transitions": [ { "to": "Jump", "when": "Jump", "blend": 0 } ] } ] })",
                                                             {Way("Run", 0, 1), Way("Jump", 10, 2)});

    std::string_view State(int layer = 0) { return machine->CurrentState(layer).name; }
    float X() { return runner->LocalPosition().x; }
};

TEST_F(Machines, ChangeStateOnlyWhenTheyAdvance) {
    machine->SetController(simple);
    RunFrames();
    machine->SetTrigger("Jump");
    // Still the length of Run, as nothing has advanced since the trigger was set.
    EXPECT_EQ(machine->CurrentState().length, 1);
    RunFrames(1, 0.25f);
    EXPECT_EQ(machine->CurrentState().length, 2);
    // The frame that takes the transition also plays its 0.25 s in the new state, since the blend
    // is 0.
    EXPECT_EQ(X(), 10.25f);

    machine->SetBool("OnGround", true);
    // Ends 1 s into Jump, before its 2 s are over: a transition with a condition and no "after"
    // needn't wait for the end. Were the trigger still set, the machine would go straight back to
    // Jump.
    RunFrames(3, 0.25f);
    EXPECT_EQ(State(), "Run") << "the trigger is used up";
}

TEST_F(Machines, GoOnPastTheEndOfAClip) {
    machine->SetController(simple);
    machine->Play("Jump");
    machine->Advance(4);
    // 4 s in a clip of 2 s. The count goes on above 1 though the clip doesn't repeat, while the
    // pose stays at its last key, 12.
    EXPECT_EQ(machine->CurrentState().normalizedTime, 2);
    EXPECT_EQ(X(), 12);
    machine->SetFloat("Fast", 2);
    // The length takes the speed into account: 2 s at double speed are 1 s.
    EXPECT_EQ(machine->CurrentState().length, 1);
    machine->Play("Jump", 0, 0.5f);
    RunFrames();
    EXPECT_EQ(X(), 11);
    RunFrames(1, 0.25f);
    // From the middle, 11, 0.25 s at double speed move 0.5 on.
    EXPECT_EQ(X(), 11.5f);
    EXPECT_FALSE(machine->Play("Fly"));
    // The controller has a single layer, so layer 1 is refused like an unknown state.
    EXPECT_FALSE(machine->Play("Jump", 1));
}

TEST_F(Machines, LeaveThingsWhereAClipEndsThatNoneFollows) {
    machine->SetController(Controller(
        R"({ "layers": [ { "states": [ { "name": "Move", "transitions": [ { "to": "Rest" } ] }, { "name": "Rest" } ] } ] })",
        {Way("Move", 0, 1)}));
    RunFrames(1, 0.4f);
    // The end at 1 s falls between the frames at 0.8 and 1.2 s. Rest has no clip to write x, so
    // Move has to write its last pose before it is left, or the runner would stop at 0.8.
    RunFrames(2, 0.4f);
    RunFrames(1, 0.4f);
    EXPECT_EQ(State(), "Rest");
    EXPECT_EQ(X(), 1);
}

TEST_F(Machines, FollowTheirTransitions) {
    struct {
        const char* transition;
        const char* state;  // after 0.5 s and three more frames of 0.2 s
    } cases[] = {
        {R"({ "to": "B" })", "B"},                                      // at the end
        {R"({ "to": "B", "after": 3 })", "A"},                          //
        {R"({ "to": "B", "when": "Go" })", "B"},                        //
        {R"({ "to": "B", "when": "Stay" })", "A"},                      //
        {R"({ "to": "B", "when": "!Flag, Number = 2" })", "B"},         //
        {R"({ "to": "B", "when": "!Flag, Number != 2" })", "A"},        //
        {R"({ "to": "B", "when": "Number >= 2, Share < 0.2" })", "B"},  //
        {R"({ "to": "B", "when": "Number <= 1" })", "A"},               //
        {R"({ "to": "B", "when": "Number > 1, Share = 0.1" })", "B"},   // a float compares as one
        {R"({ "to": "B", "when": "Go", "after": 0.9 })", "B"},
    };
    // A lasts 1 s and the steps add up to 1.1 s, so the end of the clip and an "after" of 0.9 are
    // passed, but not one of 3. Go is set before the first step and must wait until 0.9 is
    // reached. Stay is a trigger that nobody sets, Flag is false and Number is 2.
    for (const auto& [transition, state] : cases) {
        auto controller = Controller(std::string(R"({
            "parameters": [ { "name": "Go" }, { "name": "Stay" }, { "name": "Flag", "kind": "Bool" },
                            { "name": "Number", "kind": "Int", "value": 2 }, { "name": "Share", "kind": "Float" } ],
            "layers": [ { "states": [ { "name": "A", "transitions": [ )") +
                                         transition + " ] }, { \"name\": \"B\" } ] } ] }",
                                     {Way("A", 0, 1)});
        machine->SetController(controller);
        machine->SetTrigger("Go");
        machine->SetFloat("Share", 0.1f);
        machine->Advance(0.5f);
        for (int i = 0; i < 3; i++) machine->Advance(0.2f);
        EXPECT_EQ(State(), state) << transition;
    }
}

TEST_F(Machines, LeaveAClipAtItsEndWithoutLosingTimeOrEvents) {
    auto first = Clip("First", R"({ "length": 1, "events": [ { "time": 1, "call": "Hear", "argument": "end" } ] })");
    machine->SetController(Controller(R"({ "layers": [ { "states": [
        { "name": "First", "transitions": [ { "to": "Second", "blend": 0 } ] }, { "name": "Second" } ] } ] })",
                                      {first, Way("Second", 5, 1)}));
    Lamp* lamp = runner->Add<Lamp>();
    machine->Advance(0.9f);
    // Passes the end of First at 1 s with 0.2 s to spare. The event at the very end must still be
    // called, and the rest of the time goes to Second: 5 + 0.2 = 5.2.
    machine->Advance(0.3f);
    EXPECT_EQ(lamp->heard, "end ");
    EXPECT_EQ(State(), "Second");
    EXPECT_NEAR(X(), 5.2f, 1e-5f);
}

TEST_F(Machines, BlendFromThePictureOfTheMoment) {
    machine->SetController(Controller(R"({ "parameters": [ { "name": "Go" } ], "layers": [ { "states": [
        { "name": "A", "transitions": [ { "to": "B", "when": "Go", "blend": 1 } ] }, { "name": "B" } ] } ] })",
                                      {Way("A", 0, 0.5f), Clip("B", R"({ "tracks": [
            { "value": "position.x", "keys": [[0, 10.5]] }, { "value": "rotation", "keys": [[0, 0, 90, 0]] } ] })")}));
    machine->Advance(0.5f);
    machine->SetTrigger("Go");
    // Halfway through a blend of 1 s. A has stopped at 0.5, so x is (0.5 + 10.5) / 2 = 5.5.
    machine->Advance(0.5f);
    EXPECT_TRUE(machine->IsInTransition());
    // During a blend the state it leads to already counts as the current one.
    EXPECT_EQ(State(), "B");
    EXPECT_FLOAT_EQ(X(), 5.5f);
    // A has no track for the rotation, so the blend starts from the one the node has, and half of
    // 90 degrees is 45.
    EXPECT_NEAR(Angle(runner->LocalRotation(), NoRotation), 45, 0.01f);
    machine->Advance(0.5f);
    EXPECT_FALSE(machine->IsInTransition());
    EXPECT_FLOAT_EQ(X(), 10.5f);
}

TEST_F(Machines, KeepOrLoseTheirStateWhenOff) {
    struct {
        bool nodeOff, keepState;
        const char* state;
    } cases[] = {{false, false, "Jump"}, {true, false, "Run"}, {true, true, "Jump"}};
    // Only switching the node off loses the state, and only without keepState. Parameters like
    // Fast stay in all three cases.
    for (auto [nodeOff, keepState, state] : cases) {
        machine->SetController(nullptr);
        machine->SetController(simple);
        machine->keepState = keepState;
        machine->SetFloat("Fast", 0.5f);
        machine->SetTrigger("Jump");
        RunFrames(3, 0.1f);
        machine->SetTrigger("Jump");  // not used up yet
        nodeOff ? runner->SetActive(false) : machine->SetEnabled(false);
        RunFrames(3, 0.1f);
        float x = X();
        nodeOff ? runner->SetActive(true) : machine->SetEnabled(true);
        EXPECT_EQ(State(), state);
        // Falling back to Run writes nothing by itself: the runner stays where it was until the
        // machine advances again.
        EXPECT_EQ(X(), x);
        EXPECT_EQ(machine->GetFloat("Fast"), 0.5f);
        RunFrames();
        // In the second case a trigger that outlived the state would lead from Run to Jump here.
        // It has to be dropped together with the state.
        EXPECT_EQ(State(), state) << "a set trigger stays with the state";
    }
}

TEST_F(Machines, LookTheirNodesUpAgainWithTheNode) {
    Node* hand = Node::Make("Hand", runner);
    machine->SetController(
        Controller(R"({ "layers": [ { "states": [ { "name": "Wave", "loop": true } ] } ] })",
                   {Clip("Wave", R"({ "length": 1, "tracks": [ { "node": "Hand", "value": "scale", "keys": [[0, 2]] } ] })")}));
    RunFrames();
    EXPECT_EQ(hand->LocalScale(), Vector3(2));
    DestroyNow(hand);
    // The machine still knows the destroyed node and has to get through this frame without writing
    // to it.
    RunFrames();
    hand = Node::Make("Hand", runner);
    runner->SetActive(false);
    // Switching the node off and on is what makes the machine find the new Hand.
    runner->SetActive(true);
    RunFrames();
    EXPECT_EQ(hand->LocalScale(), Vector3(2));
}

TEST_F(Machines, ChangeControllersAndSingleClips) {
    machine->SetController(simple);
    machine->SetFloat("Fast", 3);
    machine->SetTrigger("Jump");
    RunFrames(2, 0.25f);

    auto layer = std::make_shared<ControllerOverride>(simple);
    ASSERT_EQ(layer->Clips().size(), 2u);
    machine->SetController(layer);
    // An override of the same controller replaces clips only, so the state and the parameters go
    // on.
    EXPECT_EQ(State(), "Jump");
    EXPECT_EQ(machine->GetFloat("Fast"), 3);
    layer->SetClip("Jump", Way("Flip", 20, 4));
    // The controller has no clip of that name, so this changes nothing, as the length of 0 below
    // shows.
    layer->SetClip("Unknown", Way("Flip", 30, 4));
    RunFrames(1, 0.1f);
    EXPECT_GT(X(), 20);
    // A replaced clip answers to the name of the original as well as to its own.
    EXPECT_EQ(machine->ClipLength("Jump"), 4);
    EXPECT_EQ(machine->ClipLength("Flip"), 4);
    EXPECT_EQ(machine->ClipLength("Run"), 1);
    EXPECT_EQ(machine->ClipLength("Unknown"), 0);
    EXPECT_EQ(simple->ClipLength("Jump"), 2) << "other machines play on as before";

    // A whole list, over a layer that already lies over the controller.
    auto second = std::make_shared<ControllerOverride>(layer);
    // The base is the controller at the bottom, not the override that was handed in.
    EXPECT_EQ(&second->Base(), simple.get());
    std::vector<AnimationController::ClipPair> pairs = second->Clips();
    pairs[0].used = Way("Walk", 40, 6);
    // No clip means the original again: Jump is back to the 2 s of the base, not to the 4 s of
    // Flip in the layer below.
    pairs[1].used = nullptr;
    second->SetClips(pairs);
    EXPECT_EQ(second->ClipLength("Run"), 6);
    EXPECT_EQ(second->ClipLength("Jump"), 2);

    auto other = Controller(R"({ "parameters": [ { "name": "Fast", "kind": "Float", "value": 7 } ],
                                 "layers": [ { "states": [ { "name": "Drive" } ] } ] })",
                            {});
    machine->SetController(other);
    // Another controller starts anew, in its own first state and with its own values: Fast is 7
    // and no longer 3.
    EXPECT_EQ(State(), "Drive");
    EXPECT_EQ(machine->GetFloat("Fast"), 7);
}

TEST_F(Machines, IgnoreParametersOfOtherMachines) {
    // Without a controller there are no parameters yet. The call does nothing and isn't remembered
    // for later.
    machine->SetTrigger("Jump");
    EXPECT_EQ(State(), "");
    machine->SetController(simple);
    // These calls name a parameter of another kind or none at all. They are ignored, not
    // converted: had Jump been set as a bool, the machine would leave Run below.
    machine->SetTrigger("OnGround");
    machine->SetBool("Jump", true);
    machine->SetInt("Fast", 5);
    machine->SetInt("Unknown", 5);
    RunFrames(2);
    EXPECT_EQ(State(), "Run");
    EXPECT_FALSE(machine->GetBool("OnGround"));
    EXPECT_EQ(machine->GetFloat("Fast"), 1);
    // A parameter can be named by its hash or by its text; both lead to the same one.
    machine->SetBool(ParameterId::HashOf("OnGround"), true);
    EXPECT_TRUE(machine->GetBool(std::string("OnGround")));
}

TEST_F(Machines, StandStillInAFrozenGameUnlessUnscaled) {
    machine->SetController(simple);
    RunFrames(2, 0.25f);
    Time::SetScale(0);
    RunFrames();  // the scale counts from the next frame on
    float x = X();
    machine->SetTrigger("Jump");
    // The trigger isn't lost while time stands still. It waits for the first frame that moves,
    // which then takes it and plays its 0.25 s.
    RunFrames(3, 0.25f);
    EXPECT_EQ(State(), "Run");
    EXPECT_EQ(X(), x);
    machine->unscaledTime = true;
    RunFrames(1, 0.25f);
    EXPECT_EQ(State(), "Jump");
    EXPECT_EQ(X(), 10.25f);
}

// A panel chooses how it opens when it starts, and must not be seen before.
struct Opening : Component {
    void OnStart() override { node->Get<StateMachine>()->SetInt("Opening", 2); }
};

// Time is frozen and the panel appears in a different phase on each pass. In that same frame its
// OnStart has to run, the transition to Right has to be taken and the pose written, all before
// Draw. An x of 1 would mean the wrong way to open, 0 that no pose was written in time.
TEST_F(Machines, AreDrawnInTheirFirstPoseWheneverTheyAppear) {
    auto opening = Controller(R"({ "parameters": [ { "name": "Opening", "kind": "Int" } ],
        "layers": [ { "states": [ { "name": "Start" }, { "name": "Wrong" }, { "name": "Right" } ],
                      "transitions": [ { "to": "Wrong", "when": "Opening = 1" }, { "to": "Right", "when": "Opening = 2" } ] } ] })",
                              {Way("Wrong", 1, 1), Way("Right", 2, 1)});
    Time::SetScale(0);
    RunFrames();
    for (Phase phase : {Phase::Update, Phase::Animation, Phase::LateUpdate, Phase::LateRoutines}) {
        Frame::Reset();
        Node* panel = nullptr;
        float drawn = -1;
        // Reset cleared the frame, so the animation has to join it again.
        Animated::JoinFrame();
        Frame::Join(phase, [&] {
            panel = Node::Make("Panel");
            panel->Add<Opening>();
            panel->Add<StateMachine>()->SetController(opening);
        });
        Frame::Join(Phase::Draw, [&] { drawn = panel->LocalPosition().x; });
        RunFrames();
        EXPECT_EQ(drawn, 2) << static_cast<int>(phase);
    }
}

// Writes its text to the Lamp beside the machine without checking for one, so the Lamp must be
// there before a state with this behaviour is entered. The throw comes last, when the text is
// already handed over.
struct Listener : StateBehaviour {
    std::string heard;
    void OnStateEntered(StateMachine& machine, const AnimationState& state, int layer) override {
        heard += fmt::format("{} {} {} {}", machine.NodeName(), state.name, state.length, layer);
        machine.Get<Lamp>()->heard = heard;
        if (state.name == "Closed") throw std::runtime_error("closed");
    }
};

TEST_F(Machines, TellTheBehaviourOfAState) {
    StateBehaviour::Register<Listener>("Listener");
    // The first layer is empty, which puts the states into layer 1. "Closed 3 1" is then the
    // state, its length of 3 s and its layer.
    auto controller = Controller(R"({ "parameters": [ { "name": "Close" } ], "layers": [ {}, { "states": [
        { "name": "Open", "behaviour": "Unknown", "transitions": [ { "to": "Closed", "when": "Close" } ] },
        { "name": "Closed", "behaviour": "Listener" } ] } ] })",
                                 {Way("Closed", 0, 3)});
    LogCapture log;
    Node* other = Node::Make("Other");
    other->Add<StateMachine>()->SetController(controller);
    machine->SetController(controller);
    for (Node* node : {runner, other}) {
        Lamp* lamp = node->Add<Lamp>();
        RunFrames();
        EXPECT_EQ(lamp->heard, "");
        node->Get<StateMachine>()->SetTrigger("Close");
        RunFrames(2);
        // The text of a Listener grows with each call. If both machines shared one, the second
        // would show the line of the first as well.
        EXPECT_EQ(lamp->heard, node->Name() + " Closed 3 1") << "each machine has its own";
    }
    EXPECT_EQ(log.Count("no state behaviour Unknown"), 2);
    // What a behaviour throws is logged, and the machine goes on.
    EXPECT_EQ(log.Count("closed"), 2);
}

TEST_F(Machines, LetLaterLayersWriteOverEarlierOnes) {
    machine->SetController(
        Controller(R"({ "parameters": [ { "name": "Asleep", "kind": "Bool" } ], "layers": [
        { "states": [ { "name": "Run", "loop": true } ] },
        { "states": [ { "name": "Awake", "transitions": [ { "to": "Sleep", "when": "Asleep", "blend": 0 } ] },
                      { "name": "Sleep", "transitions": [ { "to": "Awake", "when": "!Asleep", "blend": 0 } ] } ] } ] })",
                   {Clip("Run", R"({ "tracks": [ { "value": "position.x", "between": "Linear", "keys": [[0, 0], [1, 1]] },
                                                 { "node": "Eyes", "value": "active", "keys": [[0, 1]] } ] })"),
                    Clip("Sleep", R"({ "tracks": [ { "value": "position.x", "keys": [[0, 9]] },
                                                   { "node": "Eyes", "value": "active", "keys": [[0, 0]] } ] })")}));
    Node* eyes = Node::Make("Eyes", runner);
    // Awake has no clip and leaves everything to the layer below. Sleep writes the same two values
    // as Run, and being in the later layer it wins.
    machine->SetBool("Asleep", true);
    for (int i = 0; i < 3; i++) {
        machine->Advance(0.25f);
        EXPECT_EQ(X(), 9);
        EXPECT_FALSE(eyes->IsActive());
    }
    machine->SetBool("Asleep", false);
    machine->Advance(0.125f);
    // The lower layer went on unseen: 3 * 0.25 + 0.125 = 0.875. So Run shows up where it would be
    // anyway and switches Eyes on again.
    EXPECT_EQ(X(), 0.875f);
    EXPECT_TRUE(eyes->IsActive());
}

// An obstacle that was already triggered appears in its last pose.
TEST_F(Machines, CanBeWoundForwardByHand) {
    machine->SetController(simple);
    machine->SetTrigger("Jump");
    // No frame runs. The 6 s go far past Jump's 2 s, but OnGround is false, so the state stays and
    // so does its last pose.
    for (int i = 0; i < 3; i++) machine->Advance(2);
    EXPECT_EQ(State(), "Jump");
    EXPECT_EQ(X(), 12);
}

TEST_F(Machines, TellWhatIsWrongWithAController) {
    struct {
        const char *transition, *message;
    } cases[] = {
        {R"({ "to": "C" })", "no such state"},
        {R"({ "to": "B", "when": "Fly" })", "no parameter Fly"},
        {R"({ "to": "B", "when": "Go = yes" })", "no number"},
    };
    for (const auto& [transition, message] : cases) {
        LogCapture log;
        machine->SetController(Controller(std::string(R"({ "parameters": [ { "name": "Go" } ], "layers": [ { "states": [
            { "name": "A", "transitions": [ )") +
                                              transition + " ] }, { \"name\": \"B\" } ] } ] }",
                                          {}));
        // Reported once, though both reading the controller and giving it to the machine are
        // captured.
        EXPECT_EQ(log.Count(message), 1) << transition;
        machine->Advance(1);
        // The whole transition is dropped, not just its condition; without one it would be free to
        // lead to B.
        EXPECT_EQ(State(), "A") << "a broken transition leads nowhere";
    }
    LogCapture log;
    // No machine is needed for this message: it comes when the controller is read.
    Controller(R"({ "parameters": [ { "name": "Go" }, { "name": "Go" } ] })", {});
    EXPECT_EQ(log.Count("Go has the same name"), 1);
}

}  // namespace
}  // namespace engine
