/*
 * Tests the helpers for scene objects: time scale, delayed ends, tweens, measuring, node searches,
 * single instances and stored settings. Most tests build a few nodes, start a helper and step the
 * world with RunFrames, whose second argument is the unscaled length of a frame. The helpers reach
 * game state such as the camera, the pause menu or the runner through CoreHooks, which each test
 * sets to what it needs. Routines and tweens advance with the frames because the fixture joins
 * them to the frame first.
 */
#include <gmock/gmock.h>

#include "engine/animation/Tween.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/platform/Preferences.h"
#include "game/foundation/DebugSaveKey.h"
#include "game/foundation/ObjectPool.h"
#include "game/foundation/TempObject.h"
#include "game/foundation/tools/EnumPrefs.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/LazySingleton.h"
#include "game/foundation/tools/SceneObjectTools.h"
#include "game/foundation/tools/SingletonComponent.h"
#include "game/foundation/tools/TransformData.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {

// Declared outside the unnamed namespace on purpose of linkage: inside it, this would be a
// different type from the game::Mission that the helper and the hook use.
class Mission {
public:
    enum class Goal { None, Coins } MissionGoal = Goal::Coins;
};

namespace {

// Joins routines and tweens to the frame, without which RunFrames would not advance them. Killing
// the routines at the end keeps a delayed action of one test from running in the next.
class SceneHelpers : public ContentTest {
protected:
    SceneHelpers() {
        RoutineScheduler::JoinFrame();
        Tweens::JoinFrame();
    }
    ~SceneHelpers() override { Routines().KillAll(); }
};

// ------------------------------------------------------------------------------------------ gameplay helpers

TEST_F(SceneHelpers, SlowMotionBlendsTheTimeScale) {
    // The arguments are seconds, start and end. A start of 0 is raised to 0.01, and after half of
    // the second the scale is 0.01 + 0.99 * 0.5 = 0.505. The blend runs on unscaled time,
    // otherwise it would slow itself down.
    GameplayHelpers::SlowMotion(1, 0, 1);
    EXPECT_FLOAT_EQ(Time::Scale(), 0.01f);
    RunFrames(1, 0.5f);
    EXPECT_FLOAT_EQ(Time::Scale(), 0.505f);
    GameplayHelpers::SlowMotion(1, 0.8f, 0);  // takes over
    RunFrames(3, 0.5f);
    EXPECT_EQ(Time::Scale(), 0);

    bool paused = false;
    CoreHooks::Get().pauseMenuIsOpen = [&] { return paused; };
    GameplayHelpers::SlowMotion(1, 0.2f, 1);
    float before = Time::Scale();
    paused = true;
    // A single frame with the pause menu open ends the blend for good: the scale stays as it was,
    // even after the menu has closed.
    RunFrames(1, 0.1f);
    paused = false;
    RunFrames(5, 0.5f);
    EXPECT_EQ(Time::Scale(), before);
}

TEST_F(SceneHelpers, DelayedEndsSpareTheNextUser) {
    Node* now = Node::Make("Now");
    // A delay of 0 acts at once, without waiting for a frame.
    GameplayHelpers::DeactivateAfter(now, 0);
    EXPECT_FALSE(now->IsActive());

    Node* later = Node::Make("Later");
    Ref<Node> ended = Node::Make("Ended"), gone = Node::Make("Gone");
    GameplayHelpers::DeactivateAfter(later, 1);
    GameplayHelpers::DeactivateAfter(gone.Get(), 1);
    GameplayHelpers::DestroyAfterUnscaled(ended.Get(), 1);
    // The node disappears while its deactivation is pending, which the waiting routine must
    // survive.
    DestroyNow(gone.Get());
    Time::SetScale(0.1f);
    // Five frames of 0.3 make 1.5 unscaled seconds but only 0.15 scaled ones. The unscaled delay
    // of 1 is over, the scaled one is not.
    RunFrames(5, 0.3f);
    EXPECT_FALSE(ended);
    EXPECT_TRUE(later->IsActive());
    Time::SetScale(1);
    RunFrames(5, 0.3f);
    EXPECT_FALSE(later->IsActive());

    ObjectPool pool(std::make_shared<Template>("Coin"), "Coins", 1);
    pool.CreateItem(true);
    PooledObjectHandle first = pool.TakeHandle(true);
    GameplayHelpers::DeactivateAfter(first, 1);
    first.Item->ReturnToPool();
    // With one item in stock, this is the same object again. The delay was started for the first
    // handle, which is stale by now, so it must not switch off the object under its new user.
    PooledObjectHandle second = pool.TakeHandle(true);
    RunFrames(5, 0.3f);
    EXPECT_TRUE(second.Item->ObjectTransform->IsActive());
    GameplayHelpers::DeactivateAfter(second, 0);
    EXPECT_FALSE(second.Item->ObjectTransform->IsActive());
}

TEST_F(SceneHelpers, BoxesAreMeasuredAsSeenFromAbove) {
    auto* box = Node::Make("Box")->Add<BoxCollider>();
    box->SetSize({2, 4, 6});
    // The box is centred on its node at the origin, so its top is half of the height 4.
    EXPECT_FLOAT_EQ(GameplayHelpers::GetBoxColliderTopY(box), 2);
    EXPECT_FLOAT_EQ(GameplayHelpers::GetBoxColliderProjectedDepth(box), 6);
    EXPECT_FLOAT_EQ(GameplayHelpers::GetBoxColliderProjectedWidth(box), 2);
    box->node->SetLocalAngles({90, 0, 0});
    // Depth means the box's own z side projected onto the ground. Turned by 90 degrees about x,
    // that side stands upright and measures 0, although the box still covers some ground.
    EXPECT_NEAR(GameplayHelpers::GetBoxColliderProjectedDepth(box), 0, 1e-5);
    // -1 stands for no box, be it another kind of collider or null.
    EXPECT_EQ(GameplayHelpers::GetBoxColliderTopY(Node::Make("Ball")->Add<SphereCollider>()), -1);
    EXPECT_EQ(GameplayHelpers::GetBoxColliderProjectedWidth(nullptr), -1);
}

TEST_F(SceneHelpers, MovesTweenOnlyTheAxisThatChanges) {
    // A move along one axis leaves the other two to whoever changes them: target (5, 0, 0) ends at
    // (5, 1, 1). When two axes change, the whole position is tweened, so (5, 5, 0) also pulls z
    // back from 1 to 0.
    struct {
        Vector3 target, after;  // while others push the node by (1, 1, 1)
    } cases[] = {{{5, 0, 0}, {5, 1, 1}}, {{0, 5, 0}, {1, 5, 1}}, {{0, 0, 5}, {1, 1, 5}}, {{5, 5, 0}, {5, 5, 0}}};
    for (auto& [target, after] : cases) {
        Node* node = Node::Make("Node");
        GameplayHelpers::TweenPosition(node, target, 0.5f);
        RunFrames(1, 0.1f);
        node->SetPosition({1, 1, 1});
        RunFrames(10, 0.1f);
        EXPECT_EQ(node->Position(), after);
    }
    Node* node = Node::Make("Node");
    // A very short way or a very short time sets the position at once, with no frame needed.
    GameplayHelpers::TweenPosition(node, {0, 0.1f, 0}, 1);
    EXPECT_EQ(node->Position(), Vector3(0, 0.1f, 0));
    GameplayHelpers::TweenPosition(node, {9, 9, 9}, 0.01f);
    EXPECT_EQ(node->Position(), Vector3(9));
}

TEST_F(SceneHelpers, AMoveEndsThoseInItsWay) {
    // A second move along the same axis replaces the first, even with 0 seconds; otherwise the old
    // tween would drag the node on to 9. A move of all axes is ended by one along y, so x and z
    // stay 0. Moves along x and y do not disturb each other and end at (9, 5, 0).
    struct {
        Vector3 first, second, after;
        float seconds;
    } cases[] = {{{0, 0, 9}, {0, 0, -5}, {0, 0, -5}, 0.2f},
                 {{0, 0, 9}, {0, 0, -5}, {0, 0, -5}, 0},
                 {{9, 9, 9}, {0, 5, 0}, {0, 5, 0}, 0.2f},
                 {{9, 0, 0}, {0, 5, 0}, {9, 5, 0}, 0.2f}};
    for (auto& [first, second, after, seconds] : cases) {
        Node* node = Node::Make("Runner");
        GameplayHelpers::TweenPosition(node, first, 1);
        GameplayHelpers::TweenPosition(node, second, seconds);
        RunFrames(20, 0.1f);
        EXPECT_EQ(node->Position(), after);
    }
}

TEST_F(SceneHelpers, TweensEndWhenAnObjectGoesBackToItsPool) {
    ObjectPool pool(std::make_shared<Template>("Coin"), "Coins", 1);
    pool.CreateItem(true);
    auto coin = pool.Take(true);
    GameplayHelpers::TweenPosition(coin->ObjectTransform.Get(), {9, 0, 0}, 1);
    RunFrames(1, 0.1f);
    coin->ReturnToPool();
    // Two seconds are longer than the tween's one, so a tween that had survived the return would
    // have brought x to 9.
    RunFrames(20, 0.1f);
    EXPECT_EQ(coin->ObjectTransform->Position(), Vector3(0));
}

TEST_F(SceneHelpers, SpritesFillTheView) {
    auto* camera = Node::Make("Camera")->Add<Camera>();
    camera->SetAspect(0.5f);
    // An angle of 90 degrees at distance 10 gives a view 2 * 10 * tan(45°) = 20 high, and 10 wide
    // at aspect 0.5. That has the sprite's own proportions, so both axes give the same scale.
    camera->fieldOfView = 90;
    CoreHooks::Get().activeCamera = [&] { return camera; };
    auto* renderer = Node::Make("Sprite")->Add<SpriteRenderer>();
    EXPECT_EQ(GameplayHelpers::GetSpriteFitScale(*renderer, false), Vector3(1));  // no sprite
    renderer->sprite = std::make_shared<Sprite>();
    renderer->sprite->part = {{0, 0}, {100, 200}};
    renderer->node->SetPosition({0, 0, -10});
    Vector3 scale = GameplayHelpers::GetSpriteFitScale(*renderer, false);
    EXPECT_NEAR(scale.x, 12, 1e-4);
    EXPECT_NEAR(scale.y, 12, 1e-4);
    camera->SetAspect(1);
    EXPECT_NEAR(GameplayHelpers::GetSpriteFitScale(*renderer, false).y, 12, 1e-4);
    // At aspect 1 the view is twice as wide. The sprite is half as wide as it is high, so covering
    // the width too takes double the scale, 24 instead of 12.
    EXPECT_NEAR(GameplayHelpers::GetSpriteFitScale(*renderer, true).y, 24, 1e-4);
}

struct LaneObject : Component {};

TEST_F(SceneHelpers, CollidersLeadToTheirObject) {
    Node* root = Node::Make("Root");
    auto* object = root->Add<LaneObject>();
    // The collider sits on a child and the component on its parent, so the search has to go
    // upwards.
    auto* collider = Node::Make("Shape", root)->Add<BoxCollider>();
    EXPECT_EQ(GameplayHelpers::GetLaneObject<LaneObject>(collider), object);
    EXPECT_EQ(GameplayHelpers::GetLaneObject<LaneObject>(nullptr), nullptr);
}

TEST_F(SceneHelpers, ChildrenChangePlaces) {
    Node *a = Node::Make("A"), *b = Node::Make("B");
    b->SetPosition({5, 0, 0});
    Node *ofA = Node::Make("OfA", a), *ofB = Node::Make("OfB", b);
    // True keeps world positions: ofB stays at x = 5 and gets the local x 5 under `a`. The later
    // swap with false keeps that local 5, which under `b` at 5 becomes 10.
    GameplayHelpers::SwapChildren(a, b, true);
    EXPECT_EQ(ofA->Parent(), b);
    EXPECT_EQ(ofB->Parent(), a);
    EXPECT_EQ(ofB->Position(), Vector3(5, 0, 0));
    GameplayHelpers::SwapChildren(a, b, false);
    EXPECT_EQ(ofB->Position(), Vector3(10, 0, 0));
}

TEST_F(SceneHelpers, AFreeRunHasNoMission) {
    EXPECT_EQ(GameplayHelpers::GetCurrentMissionGoal(), Mission::Goal::None);
    Mission mission;
    CoreHooks::Get().currentMission = [&] { return &mission; };
    EXPECT_EQ(GameplayHelpers::GetCurrentMissionGoal(), Mission::Goal::Coins);
}

// ------------------------------------------------------------------------------------------ nodes

TEST_F(SceneHelpers, SetOneCoordinate) {
    Node* parent = Node::Make("Parent");
    parent->SetPosition({1, 1, 1});
    Node* node = Node::Make("Node", parent);
    TransformExtensions::SetPositionX(node, 5);
    TransformExtensions::SetPositionY(node, 6);
    TransformExtensions::SetPositionZ(node, 7);
    EXPECT_EQ(node->Position(), Vector3(5, 6, 7));
    // Local 0 under a parent at height 1 is world height 1, while the three setters above take
    // world coordinates.
    TransformExtensions::SetLocalPositionY(node, 0);
    EXPECT_EQ(node->Position(), Vector3(5, 1, 7));
    TransformData data(*node);
    EXPECT_EQ(data.pos, Vector3(5, 1, 7));
    TransformExtensions::ResetLocal(node);
    EXPECT_EQ(node->Position(), Vector3(1, 1, 1));
}

TEST_F(SceneHelpers, SearchWidthFirst) {
    Node* root = Node::Make("Root");
    Node* deep = Node::Make("Wanted", Node::Make("A", root));
    Node* near = Node::Make("Wanted", Node::Make("B", root));
    Node* child = Node::Make("C", root);
    // Two nodes of that name lie at the same depth, and the one in the earlier branch wins. Once
    // the direct child C has the name, it comes first although its branch is the last.
    EXPECT_EQ(TransformExtensions::FindDeepChild(root, "Wanted"), deep);
    child->SetName("Wanted");
    EXPECT_EQ(TransformExtensions::FindDeepChild(root, "Wanted"), child);
    EXPECT_EQ(TransformExtensions::FindDeepChild(root, "None"), nullptr);
    SceneObjectTools::SetLayerRecursively(root, 9);
    EXPECT_EQ(near->Layer(), 9);

    // Keeps the children before index 1 and destroys the rest with the frame. The immediate
    // variant below needs no frame.
    SceneObjectTools::DestroyChildrenFrom(root, 1);
    RunFrames();
    EXPECT_EQ(root->ChildCount(), 1);
    TransformExtensions::DestroyChildrenImmediate(root);
    EXPECT_EQ(root->ChildCount(), 0);
}

TEST_F(SceneHelpers, TempObjectsEndBehindTheRunner) {
    float runner = -INFINITY;
    CoreHooks::Get().runnerZ = [&] { return runner; };
    Ref<Node> node = Node::Make("Temp");
    node->SetPosition({0, 0, 100});
    node->Add<TempObject>();
    // Each pass checks the node before it moves the runner, so the check in the third pass covers
    // the runner standing exactly at 100. The object ends only when the runner is beyond it.
    for (float z : {-INFINITY, 100.0f, 100.1f}) {
        EXPECT_TRUE(node);
        runner = z;
        RunFrames();
    }
    EXPECT_FALSE(node);
}

// ------------------------------------------------------------------------------------------ single instances

struct Dispatcher : LazySingleton<Dispatcher> {
    static inline int made = 0;
    void OnCreated() override { made++; }
};

TEST_F(SceneHelpers, ASingletonIsMadeWhenItIsAskedFor) {
    Dispatcher& first = Dispatcher::Instance();
    EXPECT_EQ(&Dispatcher::Instance(), &first);
    EXPECT_EQ(Dispatcher::made, 1);
    first.Release();
    EXPECT_NE(&Dispatcher::Instance(), &first);
    // The list has two entries although one instance was released; ReleaseAll is what empties it,
    // and it destroys registered nodes too.
    EXPECT_EQ(ObjectListPair::singletons.size(), 2u);

    Ref<Node> node = Node::Make("Persistent");
    ObjectListPair::Register(node.Get());
    ObjectListPair::ReleaseAll();
    RunFrames();
    EXPECT_FALSE(node);
    EXPECT_TRUE(ObjectListPair::singletons.empty());
    Dispatcher::Instance();
    EXPECT_EQ(Dispatcher::made, 3);
    ObjectListPair::ReleaseAll();
}

struct Setting : SingletonComponent<Setting> {};

TEST_F(SceneHelpers, ASingleComponentEndsWithTheProgramThatAsksForIt) {
    struct Last : Component {
        // Asking for the instance during shutdown must not build a new node, which would be left
        // over as a root after Quit.
        void OnDestroy() override { Setting::Instance(); }
    };
    ComponentType::Register<Setting>("game.Setting");
    Node::Make("Last")->Add<Last>();
    World::Quit();
    EXPECT_TRUE(World::Roots().empty());
}

TEST_F(SceneHelpers, OfASingleComponentOneIsLeft) {
    ComponentType::Register<Setting>("game.Setting");
    auto* first = Node::Make("First")->Add<Setting>();
    Node* second = Node::Make("Second");
    second->Add<Setting>();
    RunFrames();
    EXPECT_EQ(Setting::Instance(), first);
    // The later component is removed from its node, while the node itself stays.
    EXPECT_EQ(second->Get<Setting>(), nullptr);
    EXPECT_EQ(log.Text(), "");

    DestroyNow(first->node);
    // With no instance left, asking makes a node named after the registered type. Asking again
    // finds that one instead of making another.
    Setting* made = Setting::Instance();
    EXPECT_EQ(made->NodeName(), "game.Setting");
    EXPECT_EQ(Setting::Instance(), made);
    EXPECT_EQ(log.Text(), "game.Settingis nothing\n");
}

TEST(StoredSettings, StandUnderTheirNames) {
    DataFolder folder;
    EnumPrefs<DebugSaveKey> save;
    EXPECT_EQ(save.GetInt(DebugSaveKey::SlowDiskSimulation_Int, 3), 3);
    EXPECT_FALSE(save.GetBool(DebugSaveKey::AsyncLoadPaused_Bool, false));
    save.SetBool(DebugSaveKey::AsyncLoadPaused_Bool, true);
    save.SetInt(DebugSaveKey::SlowDiskSimulation_Int, 250);
    Preferences::SetInt("other", 1);
    // The key is stored under the enumerator's name, and a bool as the integer 1.
    EXPECT_EQ(Preferences::GetInt("AsyncLoadPaused_Bool"), 1);
    // Deletes the keys of this enum and leaves other preferences alone.
    save.DeleteAll();
    EXPECT_FALSE(Preferences::Has("AsyncLoadPaused_Bool"));
    EXPECT_TRUE(Preferences::Has("other"));
}

}  // namespace
}  // namespace game
