/*
 * Tests the static cache that knows the parameters and clips of animation controllers, along with
 * replacing clips by name and switching objects on from an animation event. One small controller
 * serves as the model: its two states have clips of different length, so the length of the current
 * state tells which one is playing. The cache outlives a test and has to be emptied before the
 * next.
 */
#include "engine/animation/ControllerOverride.h"
#include "engine/scene/Calls.h"
#include "game/render/Types.h"
#include "game/render/cutscene/ActivateObjectByAnimationEvent.h"
#include "game/render/cutscene/AnimationClipOverrides.h"
#include "game/render/cutscene/AnimatorParameterCache.h"
#include "tests/engine/animation/Fixture.h"

namespace game {
namespace {

class ParameterTest : public AnimationTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    ParameterTest() {
        // The entries are shared by all machines, so what an earlier test left behind would spoil
        // the counts.
        AnimatorParameterCache::ClearCache();
        machine->SetController(MakeController());
    }
    // Each call makes a new controller object, which the cache has to keep apart from the others
    // even though the content is the same. Jump names no kind and comes out as a trigger.
    static std::shared_ptr<AnimationController> MakeController() {
        return Controller(R"({ "parameters": [ { "name": "Jump" }, { "name": "Kind", "kind": "Int", "value": 3 },
                                 { "name": "Pace", "kind": "Float", "value": 0.5 }, { "name": "OnGround", "kind": "Bool", "value": 1 } ],
                               "layers": [ { "states": [
                                 { "name": "Run", "transitions": [ { "to": "Air", "when": "Jump", "blend": 0 } ] }, { "name": "Air" } ] } ] })",
                          {Way("Run", 0, 2), Way("Air", 0, 1)});
    }

    // Member initializers run before the body of the constructor, so the machine is there when it
    // gets its controller.
    StateMachine* machine = Node::Make("Machine")->Add<StateMachine>();
};

TEST_F(ParameterTest, NothingAskedForBeforeStillHappens) {
    machine->SetTrigger("Jump");
    // A trigger waits until a transition uses it up. Were it not reset, the frames that follow
    // would lead to Air, whose length is 1 and not 2.
    AnimatorParameterCache::ResetTriggers(*machine);
    RunFrames(3);
    EXPECT_FLOAT_EQ(AnimatorParameterCache::GetCurrentStateLength(*machine, 0), 2);
    machine->SetTrigger("Jump");
    RunFrames(3);
    EXPECT_FLOAT_EQ(AnimatorParameterCache::GetCurrentStateLength(*machine, 0), 1);
}

TEST_F(ParameterTest, SetsAllBack) {
    machine->SetInt("Kind", 7);
    machine->SetFloat("Pace", 7);
    machine->SetBool("OnGround", false);
    AnimatorParameterCache::ResetToDefaults(*machine);
    EXPECT_EQ(machine->GetInt("Kind"), 3);
    EXPECT_EQ(machine->GetFloat("Pace"), 0.5f);
    EXPECT_TRUE(machine->GetBool("OnGround"));
}

TEST_F(ParameterTest, KnowsWhatThereIs) {
    EXPECT_TRUE(AnimatorParameterCache::HasTrigger(*machine, "Jump"));
    EXPECT_FALSE(AnimatorParameterCache::HasTrigger(*machine, "OnGround"));
    EXPECT_TRUE(AnimatorParameterCache::HasParameter(*machine, "OnGround"));
    EXPECT_FALSE(AnimatorParameterCache::HasParameter(*machine, "Nothing"));
    EXPECT_FLOAT_EQ(AnimatorParameterCache::GetClipLength(*machine, "Run"), 2);
    // An unknown clip is no error but has the length 0.
    EXPECT_EQ(AnimatorParameterCache::GetClipLength(*machine, "Nothing"), 0);
}

TEST_F(ParameterTest, RemembersSoManyControllers) {
    auto* same = Node::Make("Same")->Add<StateMachine>();
    same->SetController(machine->Controller());
    // The addresses are compared to show that two machines with one controller share one entry and
    // not just equal ones.
    EXPECT_EQ(&AnimatorParameterCache::GetParameterSet(*machine), &AnimatorParameterCache::GetParameterSet(*same));
    AnimatorParameterCache::GetParameterSet(*Node::Make("Bare")->Add<StateMachine>());
    // Machines without a controller share an entry too: one for the real controller and one for
    // both bare machines make 2.
    AnimatorParameterCache::GetParameterSet(*Node::Make("Bare")->Add<StateMachine>());
    EXPECT_EQ(AnimatorParameterCache::Count(), 2u);
    // All controllers are kept alive, so that no new one can get the address of one already freed.
    std::vector<std::shared_ptr<AnimationController>> controllers;
    for (int i = 0; i < 40; i++) {
        controllers.push_back(MakeController());
        same->SetController(controllers.back());
        EXPECT_TRUE(AnimatorParameterCache::HasTrigger(*same, "Jump"));
    }
    // Two entries were there, and the loop adds 40. The last would be number 42, so the cache is
    // emptied first and holds that one alone.
    EXPECT_EQ(AnimatorParameterCache::Count(), 1u) << "the 42nd empties it";
}

TEST_F(ParameterTest, PlaysOtherClipsByName) {
    auto layer = std::make_shared<ControllerOverride>(machine->Controller());
    AnimationClipOverrides overrides(layer->Clips());
    overrides.SetOverride("Run", Way("Sprint", 0, 5));
    // A name that the controller has no clip for is passed over.
    overrides.SetOverride("Nothing", Way("Sprint", 0, 9));
    layer->SetClips(overrides.pairs);
    machine->SetController(layer);
    // The replaced clip is still found under its old name, but with the length of the new one.
    EXPECT_FLOAT_EQ(AnimatorParameterCache::GetClipLength(*machine, "Run"), 5);
    EXPECT_FLOAT_EQ(AnimatorParameterCache::GetClipLength(*machine, "Air"), 1);
    EXPECT_TRUE(AnimatorParameterCache::HasTrigger(*machine, "Jump"));
}

TEST_F(ParameterTest, AClipSwitchesOnItsEffect) {
    auto* events = machine->node->Add<ActivateObjectByAnimationEvent>();
    Node* effect = Node::Make("Effect");
    effect->SetActive(false);
    events->effect = {nullptr, effect};
    // Index 0 holds no node, and -1 and 2 lie outside the list. The check comes before the call,
    // so it judges the calls made so far, and the line after the loop judges the last.
    for (const char* index : {"0", "-1", "2", "1"}) {
        EXPECT_FALSE(effect->IsActive()) << index;
        CallByName(events, "ActivateEffect", {.text = index});
    }
    EXPECT_TRUE(effect->IsActive());
}

}  // namespace
}  // namespace game
