/*
 * Checks the life of nodes and components: the order of their hooks, destruction at awkward
 * moments, copies, calls by name, and the loading of scenes. Most tests put Tracers on nodes,
 * which note "name.hook " in one shared trace; Take returns that trace and empties it, so each
 * check covers what happened since the last. RunFrames makes time pass, while DestroyNow,
 * SetActive and SetEnabled call their hooks before they return. The scene tests add a reader of
 * their own, which hands out a template instead of a file.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/core/Log.h"
#include "engine/scene/Calls.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

struct Weight {
    float value = 1;
    FIELDS(value)
};

struct Label : Component {
    std::string text = "new";
    Ref<Node> inner, outer;
    Ref<Label> self;
    std::vector<Ref<Node>> many;
    std::shared_ptr<Weight> weight, sameWeight;
    // Left out of FIELDS, so a copy starts with 1 whatever the original holds.
    int notStored = 1;
    FIELDS(text, inner, outer, self, many, weight, sameWeight)
    OPERATIONS(SetText, Fail, Count)

    void SetText(std::string value) { text = std::move(value); }
    void Fail() { throw std::runtime_error("no label"); }
    // Three kinds of parameters, to show what a call by name makes of one text and one node. The
    // node may be null.
    void Count(int number, float share, Node* at) { text = fmt::format("{} {} {}", number, share, at ? at->Name() : "none"); }
};

struct Sign : Label {
    void Clear() { text.clear(); }
    // Names its base, so that SetText can be called on a Sign as well.
    OPERATIONS_OF(Label, Clear)
};

// What a hook does, for templates: the functions of a Tracer are no stored fields.
struct Vanishing : Tracer {
    void OnCreate() override {
        Tracer::OnCreate();
        // Ends the node in its first hook, while Instantiate is still at work on it.
        DestroyNow(node);
    }
};

struct Broken : Component {
    void OnUpdate() override { throw std::runtime_error("broken"); }
};

// A type of its own, so that the order given at registration applies to it and not to other
// Tracers.
struct Early : Tracer {};

class Components : public SceneTest {
protected:
    Components() {
        // Throws away what an earlier test may have left in the shared trace.
        Tracer::Take();
        // The full name has three parts, yet the last one, "Label", is enough to add it by name.
        ComponentType::Register<Label>("Studio.Text.Label");
        ComponentType::Register<Sign>("Sign");
        ComponentType::Register<Early>("Early").Order(-5);
    }
};

TEST_F(Components, HooksRunInOrderForACopiedTree) {
    Template panel("Panel");
    panel.root->Add<Tracer>();
    Node::Make("On", panel.root)->Add<Tracer>();
    Node::Make("Disabled", panel.root)->Add<Tracer>()->SetEnabled(false);
    Node* asleep = Node::Make("Asleep", panel.root);
    asleep->Add<Tracer>();
    asleep->SetActive(false);
    EXPECT_EQ(Tracer::Take(), "") << "a template runs no hook";

    Node* copy = Instantiate(panel.root);
    // The whole tree is created before the first is enabled. A disabled component is still
    // created, but one on an inactive node gets no hook until the node wakes.
    EXPECT_EQ(Tracer::Take(), "Panel.create On.create Disabled.create Panel.enable On.enable ");
    RunFrames();
    EXPECT_EQ(Tracer::Take(), "Panel.start On.start Panel.update On.update ");
    copy->Find("Asleep")->SetActive(true);
    copy->Find("Disabled")->Get<Tracer>()->SetEnabled(true);
    // The sleeper catches up on both hooks; the disabled one was created with the copy and is
    // merely enabled.
    EXPECT_EQ(Tracer::Take(), "Asleep.create Asleep.enable Disabled.enable ");
    copy->SetActive(false);
    // Neither of the two woken last has been started, as no frame has run since, but being enabled
    // is enough to be disabled.
    EXPECT_EQ(Tracer::Take(), "Panel.disable On.disable Disabled.disable Asleep.disable ");
    RunFrames();
    DestroyNow(copy);
    // They were disabled before, so destruction doesn't repeat that hook. The frame between has
    // noted nothing, since an inactive tree isn't updated.
    EXPECT_EQ(Tracer::Take(), "Panel.destroy On.destroy Disabled.destroy Asleep.destroy ");
}

TEST_F(Components, FrameHooksFollowOrderThenAge) {
    auto* first = Node::Make("First")->Add<Tracer>();
    Node::Make("Second")->Add<Tracer>();
    Node::Make("Early")->Add<Early>();
    RunFrames();
    Tracer::Take();
    first->SetEnabled(false);
    first->SetEnabled(true);  // keeps its age
    RunFrames();
    EXPECT_EQ(Tracer::Take(), "First.disable First.enable Early.update First.update Second.update ");

    first->onUpdate = [](Tracer& tracer) {
        tracer.SetEnabled(false);
        Node::Make("Late")->Add<Tracer>();
    };
    RunFrames();
    // What is made during the updates is created and enabled on the spot and started in the same
    // frame, but gets its first update in the next one.
    EXPECT_EQ(Tracer::Take(), "Early.update First.update First.disable Late.create Late.enable Second.update Late.start ");
}

TEST_F(Components, OneThatEndsItselfAtCreationGetsNoOtherHook) {
    Template coin("Coin");
    coin.root->Add<Vanishing>();
    Ref<Node> copy = Instantiate(coin.root);
    EXPECT_FALSE(copy);
    RunFrames(2);
    // It was never enabled, so there is no disable before the destroy, and the two frames bring no
    // start.
    EXPECT_EQ(Tracer::Take(), "Coin.create Coin.destroy ");
}

TEST_F(Components, DestructionWaitsForTheEndOfTheFrame) {
    Node* parent = Node::Make("Parent");
    std::vector<Ref<Node>> children;
    for (int i = 0; i < 3; i++) {
        children.push_back(Node::Make("Child", parent));
        children[i]->Add<Tracer>();
    }
    Tracer::Take();
    for (auto& child : children) {
        child->SetParent(nullptr);
        Destroy(child.Get());
        // Destroying twice is the same as once: each child shows a single disable and destroy
        // below.
        Destroy(child.Get());
    }
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_TRUE(children[2]);
    // Until the frame ends they are ordinary components, so they are even started and updated
    // first. Then they end one after another, in the order of the calls.
    RunFrames();
    EXPECT_FALSE(children[2]);
    EXPECT_EQ(Tracer::Take(),
              "Child.start Child.start Child.start Child.update Child.update Child.update "
              "Child.disable Child.destroy Child.disable Child.destroy Child.disable Child.destroy ");

    Node* later = Node::Make("Later");  // takes a place that has become free
    // A Ref to an ended node must stay empty even when a new node sits in the same place.
    EXPECT_FALSE(children[0]);
    Ref<Node> kept = later;
    Destroy(later, 0.1f);
    // The delay of 0.1 outlasts five frames of the default length, but not seven.
    RunFrames(5);
    EXPECT_TRUE(kept);
    RunFrames(2);
    EXPECT_FALSE(kept);
}

TEST_F(Components, AHookMayDestroyItsOwnNode) {
    auto* tracer = Node::Make("Self")->Add<Tracer>();
    tracer->onUpdate = [](Tracer& self) {
        Ref<Node> node = self.node;
        DestroyNow(self.node);
        // References are empty at once, although the component's code is still running.
        EXPECT_FALSE(node);
        self.Note("after");  // its memory stays to the end of the frame
    };
    Tracer::Take();
    RunFrames(2);
    EXPECT_EQ(Tracer::Take(), "Self.start Self.update Self.disable Self.destroy Self.after ");
}

// A dying tree is disabled as a whole before its nodes are destroyed from the top down. A node can
// be taken out until its own destroy hook has begun, even from its parent's.
TEST_F(Components, WhatLeavesADyingTreeInTimeLivesOn) {
    struct Case {
        const char* name;
        // A pointer to member chooses the hook that gets the rescue; ofCoin chooses whether the
        // coin's tracer or its parent's has it.
        std::function<void(Tracer&)> Tracer::*hook;
        bool ofCoin, lives;
        const char* hooks;
    };
    for (auto [name, hook, ofCoin, lives, hooks] :
         {Case{"taken back by the parent's OnDisable", &Tracer::onDisable, false, true,
               "Block.disable Coin.disable Block.destroy "},
          {"taken back by the parent's OnDestroy", &Tracer::onDestroy, false, true, "Block.disable Coin.disable Block.destroy "},
          {"in its own OnDisable", &Tracer::onDisable, true, true, "Block.disable Coin.disable Block.destroy "},
          {"in its own OnDestroy", &Tracer::onDestroy, true, false, "Block.disable Coin.disable Block.destroy Coin.destroy "}}) {
        SCOPED_TRACE(name);
        Node* pool = Node::Make("Pool");
        auto* block = Node::Make("Block")->Add<Tracer>();
        auto* tracer = Node::Make("Coin", block->node)->Add<Tracer>();
        Ref<Node> coin = tracer->node, inner = Node::Make("Inner", coin.Get());
        (ofCoin ? tracer : block)->*hook = [coin, pool](Tracer&) {
            coin->SetActive(false);
            coin->SetParent(pool);
        };
        Tracer::Take();
        DestroyNow(block->node);
        EXPECT_EQ(Tracer::Take(), hooks);
        // Inner hangs below the coin and shares its fate, whichever way it goes.
        EXPECT_EQ(coin && inner, lives);
        EXPECT_EQ(pool->ChildCount(), lives ? 1 : 0);
        if (!lives) continue;

        // In the third case the coin would otherwise move itself to the pool again when it is
        // destroyed for good.
        tracer->onDisable = nullptr;
        coin->SetActive(true);
        EXPECT_EQ(Tracer::Take(), "Coin.enable ");
        DestroyNow(coin.Get());
        EXPECT_EQ(Tracer::Take(), "Coin.disable Coin.destroy ");
        EXPECT_FALSE(coin || inner);
    }
}

TEST_F(Components, ALastHookMayEndMoreOrSwitchOnWhoIsAboutToEnd) {
    struct Case {
        const char* name;
        std::function<void(Tracer&)> Tracer::*hook;
        // The test calls end from outside; the door's hook answers with act while that is still
        // going on. No component may be destroyed twice by this.
        std::function<void(Tracer&, Tracer&)> act, end;  // of the shop and its door
        const char* hooks;
    };
    auto endDoor = [](Tracer&, Tracer& door) { DestroyNow(&door); };
    auto endDoorsNode = [](Tracer&, Tracer& door) { DestroyNow(door.node); };
    auto endShopsNode = [](Tracer& shop, Tracer&) { DestroyNow(shop.node); };
    // The shop has had its disable when the door's hook comes here, so switching it off adds none.
    // Switching it on enables it again, and a second disable has to follow before its destroy.
    auto openShop = [](Tracer& shop, Tracer&) {
        shop.SetEnabled(false);
        shop.SetEnabled(true);
    };
    for (auto& [name, hook, act, end, hooks] :
         {Case{"a component's node", &Tracer::onDisable, endDoorsNode, endDoor, "Door.disable Door.destroy "},
          {"a component's node, at last", &Tracer::onDestroy, endDoorsNode, endDoor, "Door.disable Door.destroy "},
          {"the parent", &Tracer::onDisable, endShopsNode, endDoorsNode, "Door.disable Shop.disable Shop.destroy Door.destroy "},
          {"on again", &Tracer::onDisable, openShop, endShopsNode,
           "Shop.disable Door.disable Shop.enable Shop.disable Shop.destroy Door.destroy "}}) {
        SCOPED_TRACE(name);
        auto* shop = Node::Make("Shop")->Add<Tracer>();
        auto* door = Node::Make("Door", shop->node)->Add<Tracer>();
        door->*hook = [&, shop, door](Tracer&) { act(*shop, *door); };
        Tracer::Take();
        end(*shop, *door);
        EXPECT_EQ(Tracer::Take(), hooks);
        // In the last two cases the shop has ended already. No frame has ended since, so its
        // memory can still be read.
        DestroyNow(Ref(shop->node).Get());
        RunFrames(2);
        Tracer::Take();
    }
}

TEST_F(Components, CopiesKeepFieldsAndRedirectInnerReferences) {
    Node* outside = Node::Make("Outside");
    Node* source = Node::Make("Source");
    Node* child = Node::Make("Child", source);
    auto* label = source->Add<Label>();
    label->text = "12:40";
    label->notStored = 7;
    label->inner = child;
    label->outer = outside;
    label->self = label;
    label->many = {child, outside};
    // Two pointers to one object: the copy must get one new Weight for both, neither two nor the
    // original's.
    label->weight = label->sameWeight = std::make_shared<Weight>();

    // The copy is put below its own source, so the walk through the children must not come upon
    // the copy itself.
    auto* copy = Instantiate(source, source)->Get<Label>();
    EXPECT_EQ(copy->text, "12:40");
    EXPECT_EQ(copy->notStored, 1);
    // References to something inside the copied tree are turned to its counterpart in the copy,
    // also within a vector; those to the outside stay as they are.
    EXPECT_EQ(copy->inner, copy->node->Child(0));
    EXPECT_EQ(copy->outer, outside);
    EXPECT_EQ(copy->self, copy);
    EXPECT_EQ(copy->many[0], copy->inner);
    EXPECT_EQ(copy->many[1], outside);
    EXPECT_NE(copy->weight, label->weight);
    EXPECT_EQ(copy->weight, copy->sameWeight);
    EXPECT_EQ(copy->node->ChildCount(), 1) << "a copy into its own source is no part of it";

    LogCapture log;
    EXPECT_EQ(Instantiate(static_cast<Node*>(nullptr)), nullptr);
    // Counting line ends counts messages: null gives null back and one line in the log.
    EXPECT_EQ(log.Count("\n"), 1);
}

TEST_F(Components, AreFoundByBaseTypeNearAndFar) {
    Node* root = Node::Make("Root");
    Node* asleep = Node::Make("Asleep", root);
    asleep->SetActive(false);
    auto* early = asleep->Add<Early>();
    // Inactive nodes are passed over unless the argument is true.
    EXPECT_EQ(root->GetBelow<Tracer>(), nullptr);
    EXPECT_EQ(root->GetBelow<Tracer>(true), early);
    EXPECT_EQ(Node::Make("Leaf", asleep)->GetAbove<Tracer>(true), early);
    EXPECT_EQ(asleep->Get<Label>(), nullptr);
    EXPECT_EQ(World::All<Tracer>(true).size(), 1u);
    auto* label = asleep->Add("Label");
    ASSERT_TRUE(label);
    EXPECT_EQ(label->Type().FullName(), "Studio.Text.Label");
    LogCapture log;
    // An unknown name gives null and a message that repeats it.
    EXPECT_EQ(asleep->Add("Lable"), nullptr);
    EXPECT_EQ(log.Count("Lable"), 1);
}

TEST_F(Components, AFailingHookStopsNobodyElse) {
    Node::Make("Broken")->Add<Broken>();
    Node::Make("Sound")->Add<Tracer>();
    LogCapture log;
    RunFrames(2);
    // One message for each of the two frames: a component that throws stays switched on and is
    // tried again.
    EXPECT_EQ(log.Count("Broken"), 2) << log.Text();
    EXPECT_NE(Tracer::Take().find("Sound.update Sound.update"), std::string::npos);
}

TEST_F(Components, TimeScaleZeroStopsTimeButNoHook) {
    auto* label = Node::Make("Label")->Add<Label>();
    Node::Make("Sound")->Add<Tracer>();
    RunFrames();
    Time::SetScale(0);
    // A delay follows the scaled time, so at scale 0 this call never comes due, however many
    // frames go by.
    CallAfter(label, "SetText", 0.01f);
    Tracer::Take();
    RunFrames(3);
    EXPECT_EQ(Time::Delta(), 0);
    EXPECT_EQ(Tracer::Take(), "Sound.update Sound.update Sound.update ");
    EXPECT_EQ(label->text, "new");
}

TEST_F(Components, DelayedCallsComeOnceAndCanBeCancelled) {
    Node* node = Node::Make("Label");
    auto* label = node->Add<Label>();
    // Calls reach a disabled component too.
    label->SetEnabled(false);
    RunFrames();
    CallAfter(label, "SetText", 0);
    // Even a delay of 0 waits for the next frame.
    EXPECT_EQ(label->text, "new");
    RunFrames();
    // A call without a value passes an empty text.
    EXPECT_EQ(label->text, "");
    label->text = "old";
    CallAfter(label, "SetText", 0.05f);
    CallAfter(label, "SetText", 0.02f);
    // Cancels both waiting calls of this name, not just one of them.
    CancelCalls(label, "SetText");
    RunFrames(10);
    EXPECT_EQ(label->text, "old");
    CallAfter(label, "SetText", 0.01f);
    // A call whose component has ended is dropped without a message.
    DestroyNow(label);
    LogCapture log;
    RunFrames(3);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Components, OperationsTakeWhatFitsTheirParameters) {
    Node* node = Node::Make("Label");
    auto* label = node->Add<Label>();
    CallByName(label, "Count", {.text = "2.5", .node = node});
    // The one text serves each parameter in its own way: "2.5" becomes 2 as a whole number and 2.5
    // as a fraction.
    EXPECT_EQ(label->text, "2 2.5 Label");
    CallByName(label, "Count", {.text = "many"});
    // Text that is no number counts as 0, and without a node the parameter is null.
    EXPECT_EQ(label->text, "0 0 none");
    auto* sign = node->Add<Sign>();
    CallByName(sign, "SetText", {.text = "Stop"});
    EXPECT_EQ(sign->text, "Stop");
    CallByName(sign, "Clear");
    EXPECT_EQ(sign->text, "");
    LogCapture log;
    CallByName(label, "Fail");
    // Neither an operation that throws nor an unknown one reaches the caller as an exception; each
    // leaves a message in the log.
    CallByName(label, "Explode");
    EXPECT_EQ(log.Count("no label"), 1);
    EXPECT_EQ(log.Count("Explode"), 1);
}

TEST_F(Components, MessagesFromAThreadArriveInTheNextFrame) {
    auto* label = Node::Make("Bridge")->Add<Label>();
    std::thread([] {
        SendMessage("Bridge", "SetText", "hello");
        SendMessage("Nobody", "SetText", "lost");
    }).join();
    // The thread has ended by now, so the messages are waiting for the main thread, which looks up
    // the receivers in its next frame.
    EXPECT_EQ(label->text, "new");
    LogCapture log;
    RunFrames();
    EXPECT_EQ(label->text, "hello");
    EXPECT_EQ(log.Count("Nobody"), 1);
}

// ---------------------------------------------------------------------------------------------------- scenes

class SceneLoads : public Components {
protected:
    SceneLoads() {
        scene = std::make_shared<Template>("Menu");
        Node::Make("Stage", scene->root)->Add<Tracer>();
        Scenes::ReadWith([this](const std::string& path, bool atOnce) {
            // The loader asks again until it gets true. With 3 frames to wait, the answer is false
            // three times and true at the fourth call; a load at once gets true straight away. A
            // path other than the menu's also ends with true but leaves the result empty, which
            // means failure.
            return [this, path, frames = atOnce ? 0 : 3](std::shared_ptr<Template>& result) mutable {
                if (frames-- > 0) return false;
                if (path == "Menu.scene") result = scene;
                return true;
            };
        });
    }
    std::shared_ptr<Template> scene;
};

TEST_F(SceneLoads, ReplaceAllButWhatPersists) {
    Ref<Node> old = Node::Make("Old");
    Ref<Node> main = Node::Make("Main");
    Ref<Node> below = Node::Make("Below", main.Get());
    // Main isn't marked itself but survives too, because the marked node hangs below it.
    World::Persist(below.Get());
    Scenes::Load("Menu.scene");
    // Loading waits for the next frame, so the code that asked for it can finish in the old scene.
    EXPECT_TRUE(old);
    RunFrames();
    EXPECT_FALSE(old);
    EXPECT_TRUE(main && below);
    EXPECT_EQ(Tracer::Take(), "Stage.create Stage.enable ");
    EXPECT_EQ(Scenes::Current(), "Menu.scene");

    below->SetParent(nullptr);  // still survives
    // Now part of the scene, Main goes with it; the mark was on Below alone.
    main->SetParent(World::Find("Stage"));
    Scenes::Load("Menu.scene");
    RunFrames();
    EXPECT_TRUE(below);
    EXPECT_FALSE(main);
}

TEST_F(SceneLoads, EndWhatLastHooksLeaveAtTheTop) {
    auto* block = Node::Make("Block")->Add<Tracer>();
    Ref<Node> coin = Node::Make("Coin", block->node);
    // Moves the coin to the top while the old scene is being cleared, where a single pass over the
    // roots could miss it. One root may remain: the Stage.
    block->onDestroy = [coin](Tracer&) { coin->SetParent(nullptr); };
    Scenes::Load("Menu.scene");
    RunFrames();
    EXPECT_FALSE(coin);
    EXPECT_EQ(World::Roots().size(), 1u);
}

TEST_F(SceneLoads, WaitForTheirActivation) {
    auto load = Scenes::LoadAsync("Menu.scene");
    load->allowActivation = false;
    RunFrames(10);
    // Ten frames are more than the reader needs, so the scene has been read and the progress
    // stands at 0.9 until it may be activated.
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_FALSE(load->IsDone());
    load->allowActivation = true;
    RunFrames();
    EXPECT_TRUE(load->IsDone());
    EXPECT_TRUE(World::Find("Stage"));
}

TEST_F(SceneLoads, LeaveTheOpenSceneWhenThereIsNone) {
    Node* node = Node::Make("Old");
    Ref<Node> old = node;
    LogCapture log;
    auto load = Scenes::LoadAsync("Lost.scene");
    RunFrames(5);
    EXPECT_TRUE(load->IsDone() && load->HasFailed());
    // The old scene is cleared only when there is a new one to take its place, so a failed load is
    // done, marked as failed and changes nothing.
    EXPECT_TRUE(old);
    EXPECT_EQ(log.Count("Lost.scene"), 1);
}

}  // namespace
}  // namespace engine
