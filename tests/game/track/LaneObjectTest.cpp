/*
 * Tests what lane objects do from their setup to their return: being hit, flying off, moving,
 * reacting to the runner, following a curve and being collected. The fixture builds one active
 * block and a runner whose StandingMode records the hits, so that most tests hand a made-up Hit to
 * ProcessHit or move the runner themselves, then let frames run and look at the result. Objects,
 * block and level share state: an obstacle leaves its block while it flies off and belongs to it
 * again afterwards. Coins are covered on their flights, on landing beside a hole and when counted
 * in the run's statistics.
 */
#include "engine/animation/StateMachine.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "game/app/RunSession.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CharacterModelAsset.h"
#include "game/foundation/TempObject.h"
#include "game/render/CurveController.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/MovementController.h"
#include "game/skills/MagnetSkill.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectMover.h"
#include "game/track/objects/LevelTrigger.h"
#include "tests/game/track/RunScene.h"
#include "tests/game/track/StandingMode.h"

namespace game {
namespace {

class LaneObjectTest : public RunScene {
protected:
    LaneObjectTest() {
        resources->laneObjectInfoAsset->OnRead();
        resources->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        // One entry for each character type, each with a model of its own, so that the type can
        // serve as an index.
        resources->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::COUNT));
        for (CharacterInfo& character : resources->characterInfoAsset->Characters)
            character.characterModelAsset = std::make_shared<CharacterModelAsset>();
        configs->FullHitThreshold = 0.7f;

        // With a radius of 0.5 the ball rests on the ground and reaches up to y 1. The touch
        // points in the hit tests are chosen for this shape.
        auto* sphere = runner->Add<SphereCollider>();
        sphere->SetCenter({0, 0.5f, 0});
        level->MainCharacterController = static_cast<MainCharacterController*>(runner->Add("MainCharacterController"));
        mode = runner->Add<StandingMode>();
        mode->StandCollider = sphere;
        mode->SetActiveCollider(sphere);
        mode->InitSettings(*configs);
        // The level has to know the mode as its active controller, since objects are handed only
        // the block or the hit and find the runner's movement through the level.
        level->MainCharacterController->ActiveController = mode;
        level->energyController = level->node->Add<EnergyController>();
        level->node->Add<PathSliceBuilder>();
        // Must come before the block is made from the design. The obstacles in the tests use the
        // indexes 0 to 2.
        design.LaneObjects.resize(3);
        block = &MakeBlock(design);
        // An obstacle in a block that is merely Ready would be hit but would not fly off.
        block->MyStatus = BlockStatus::Active;
    }
    // One layer high, in the middle lane.
    LaneObject& MakeObstacle(const BlockTemplate::LaneObject& entry = {.Lane = Lane::Middle, .Position = {0, 0, 10}},
                             int index = 0) {
        // Collider and graphics get child nodes of their own below the obstacle's node, as an
        // object can move them apart from its own place. The box reaches from the ground to 1.5
        // and is 1 deep, so at z 10 its front is at 9.5.
        Node* node = Node::Make("obstacle", block->LaneObjectsHolder.Get());
        Node* holder = Node::Make("collider", node);
        holder->SetLayer(GameConstants::layer_Obstacle);
        auto* box = holder->Add<BoxCollider>();
        box->SetCenter({0, 0.75f, 0});
        box->SetSize({2.7f, 1.5f, 1});
        auto* object = node->Add<LaneObject>();
        object->ObjectType = LaneObjectType::Obstacle_H1;
        object->LaneObjectGraphics = Node::Make("graphics", node);
        object->MyColliderHolder = holder;
        object->MyCollider = box;
        // The fields above have to be filled before this, because Setup switches the collider on
        // or off as the entry demands.
        object->Setup(*block, index, entry);
        object->Init(true);
        return *object;
    }
    // Stands in for the result of a physics query, so a test can choose the exact point of touch.
    // Unless told otherwise, the touched face looks back at the runner.
    Hit HitAt(const LaneObject& object, const Vector3& point, const Vector3& normal = -Forward) const {
        return {.collider = object.MyCollider, .point = point, .normal = normal};
    }
    Collectable& MakeCollectable(LaneObjectType type, const Vector3& place = Vector3(0)) {
        Node* node = Node::Make("collectable");
        node->SetLayer(GameConstants::layer_Collectable);
        node->SetPosition(place);
        // The type is kept in two places, in the LaneObject and in the Collectable, and both must
        // agree.
        node->Add<LaneObject>()->ObjectType = type;
        auto* collectable = node->Add<Collectable>();
        collectable->CollectableType = type;
        collectable->NoShine = true;
        return *collectable;
    }

    StandingMode* mode;
    // Bound before the constructor's body runs, which already resizes its list and builds the
    // block from it.
    BlockTemplate& design = Design(10);
    Block* block;
};

TEST_F(LaneObjectTest, HowHeIsHitFollowsFromWhereHeTouches) {
    // He is a ball of radius 0.5, whose middle is at (0, 0.5, 0).
    struct Case {
        const char* what;
        Vector3 point, normal{0, 0, -1};
        const char* hits;
    };
    // Both the point and the normal count. At the same height of 0.95 a touch at x 0 is a head
    // hit, but one at x 0.2 is a side hit; a face turned the other way, with normal z 1, gives no
    // hit, however central the point.
    for (const Case& touch : {
             Case{.what = "in the middle", .point = {0.1f, 0.4f, 0.5f}, .hits = "head "},
             Case{.what = "beside him", .point = {0.45f, 0.5f, 0}, .normal = {-1, 0, 0}, .hits = "side "},
             Case{.what = "below him", .point = {0, 0.1f, 0}, .hits = ""},
             Case{.what = "with the top of his head", .point = {0, 0.95f, 0}, .hits = "head "},
             Case{.what = "with the side of his head", .point = {0.2f, 0.95f, 0}, .hits = "side "},
             Case{.what = "far above him", .point = {0, 1, 0}, .hits = "side "},
             Case{.what = "behind him", .point = {0, 0.5f, 0}, .normal = {0, 0, 1}, .hits = ""},
         }) {
        // Each case needs a fresh obstacle, since a head hit sends the last one flying.
        LaneObject& obstacle = MakeObstacle();
        mode->hits = "";
        obstacle.ProcessHit(*mode, HitAt(obstacle, touch.point, touch.normal));
        EXPECT_EQ(mode->hits, touch.hits) << touch.what;
        // Only a head hit knocks the obstacle away; after a side hit or none it stays where it is.
        EXPECT_EQ(obstacle.IsFlyingOff(), mode->hits == "head ") << touch.what;
    }
}

TEST_F(LaneObjectTest, KnockedAwayObstaclesAreOutOfTheWayAtOnce) {
    LaneObject& obstacle = MakeObstacle();
    // At z 9 the front of the ball is at 9.5, just where the obstacle's box begins.
    runner->SetPosition({0, 0, 9});
    Hit hit = HitAt(obstacle, {0, 0.5f, 9.5f});
    obstacle.ProcessHit(*mode, hit);
    // The same touch may be reported again while the obstacle is already on its way out; it must
    // not count as a second hit.
    obstacle.ProcessHit(*mode, hit);
    EXPECT_EQ(mode->hits, "head ");
    // This line would run right through the box, so it shows that the collider is gone before a
    // single frame has passed.
    EXPECT_FALSE(Physics::Line({0, 0.5f, 0}, {0, 0.5f, 20}, GameConstants::LayerMask_Obstacle));
    EXPECT_FALSE(obstacle.MyBlock);

    RunFrames(60);
    EXPECT_GT(obstacle.node->Position().y, 5);
    RunFrames(70);
    EXPECT_FALSE(obstacle.IsFlyingOff());
    // After its flight it is put out of sight, 100 behind the runner at 9, and is handed back to
    // its block.
    EXPECT_EQ(obstacle.node->Position().z, -91);
    EXPECT_EQ(obstacle.MyBlock, block);
    EXPECT_TRUE(level->laneObjectsFlyingOff.empty());
}

TEST_F(LaneObjectTest, SomeHitsLeaveTheObstacle) {
    level->CurrentGameMode = GameMode::WallRun;  // he stays in his lane
    struct Case {
        const char* what;
        std::function<void(LaneObject&)> prepare;
        const char* hits;
        DestroyType after = DestroyType::Default;
    };
    // Each case prepares one reason why an obstacle isn't knocked away. The expected hits tell
    // whether the runner still feels it: only on the beginning of a ramp does he not.
    for (const Case& wanted : std::vector<Case>{
             {"on the beginning of a ramp", [&](LaneObject&) { mode->IsOnRamp = true; }, ""},
             {"it has a ramp", [](LaneObject& it) { it.RampCollider = it.node; }, "head ", DestroyType::Indestructible},
             {"it disappears by itself", [](LaneObject& it) { it.destroyType = DestroyType::Disappear; }, "head ",
              DestroyType::Indestructible},
             {"its block isn't finished", [&](LaneObject&) { block->MyStatus = BlockStatus::Ready; }, "head "}}) {
        LaneObject& obstacle = MakeObstacle();
        // Only these two are put back between the cases. The last case leaves the block Ready, so
        // one added after it would find an unfinished block as well.
        mode->IsOnRamp = false;
        mode->hits = "";
        wanted.prepare(obstacle);
        obstacle.ProcessHit(*mode, HitAt(obstacle, {0, 0.5f, 0.5f}));
        EXPECT_EQ(mode->hits, wanted.hits) << wanted.what;
        EXPECT_FALSE(obstacle.IsFlyingOff()) << wanted.what;
        // The hit itself marks the obstacle with a ramp and the disappearing one as
        // Indestructible; the other two keep their type.
        EXPECT_EQ(obstacle.destroyType, wanted.after) << wanted.what;
    }
}

TEST_F(LaneObjectTest, NothingOfItsLastUseStays) {
    LaneObject& obstacle = MakeObstacle({.DisableShadow = true, .CannotCollide = true});
    obstacle.Shadow = Node::Make("shadow", obstacle.node);
    obstacle.destroyType = DestroyType::Indestructible;
    EXPECT_FALSE(obstacle.MyCollider->IsActiveAndEnabled());
    // Leaving for the pool also frees its slot in the block, so the block no longer refers to an
    // object that may serve elsewhere.
    obstacle.AboutToReturnToPool();
    EXPECT_FALSE(block->MyLaneObjects[0]);

    // An empty entry must undo what the earlier one and its use have left behind: the collider is
    // on again and the object can be destroyed. It also takes the slot of its new index.
    obstacle.Setup(*block, 1, {});
    EXPECT_TRUE(obstacle.MyCollider->IsActiveAndEnabled());
    EXPECT_TRUE(obstacle.Shadow->IsActive());
    EXPECT_TRUE(obstacle.CanBeDestroyed());
    EXPECT_EQ(block->MyLaneObjects[1].Get(), &obstacle);
}

TEST_F(LaneObjectTest, MovingObstaclesArriveTogetherWithHim) {
    LaneObject& cart = MakeObstacle(
        {.Lane = Lane::Middle, .Position = {0, 0, 40}, .MovementDirection = TrackDirection::Right, .MovementSpeed = 5});
    // He needs 40 / 10 = 4 seconds to the cart, which is 240 frames at 60 a second. By then the
    // cart, coming from the left, must have reached the middle of its lane.
    mode->speed = 10;
    float before = -100;
    for (int frame = 0; frame < 240; frame++) {
        RunFrames();
        // The mode only tells how far he would go; the test has to move him itself, or the cart
        // would never be reached.
        runner->SetPosition(runner->Position() + mode->Movement);
        float x = cart.LaneObjectGraphics->Position().x;
        if (frame > 1) ASSERT_GE(x, before);
        before = x;
    }
    // The collider has to arrive together with the graphics, or he would run into something other
    // than what he sees.
    EXPECT_EQ(cart.LaneObjectGraphics->Position().x, 0);
    EXPECT_EQ(cart.MyCollider->WorldBounds().Center().x, 0);
}

TEST_F(LaneObjectTest, ReactsWhenHeComesNear) {
    auto controller = std::make_shared<AnimationController>();
    controller->parameters = {{.name = "Reset"}, {.name = "Play"}};
    // The transition names no state to come from, only the parameter Play that sets it off.
    controller->layers = {{.states = {{.name = "Idle"}, {.name = "Open"}}, .transitions = {{.to = "Open", .when = "Play"}}}};
    controller->OnRead();
    LaneObject& gate = MakeObstacle();
    gate.EffectAnimator = gate.LaneObjectGraphics->Add<StateMachine>();
    gate.EffectAnimator->SetController(controller);
    gate.ObstacleEffectType = ObstacleEffect::Animation;
    gate.TriggeredOnce = true;
    // Set up a second time, now that the animator and the kind of effect are known. The gate at 30
    // with a distance of 10 should open once he is past z 20: at 19 he is still 11 away, at 21
    // only 9.
    gate.Setup(*block, 0, {.Lane = Lane::Middle, .Position = {0, 0, 30}, .ReactToPlayedDist = 10});
    gate.Init(true);
    auto stateAt = [&](float z) {
        runner->SetPosition({0, 0, z});
        RunFrames(15);  // it looks five times a second
        // The animator is moved on by hand, so that a parameter set during the frames has led to
        // its transition before the state is read.
        gate.EffectAnimator->Advance(0.1f);
        return gate.EffectAnimator->CurrentState().name;
    };
    EXPECT_EQ(stateAt(19), "Idle");
    EXPECT_EQ(stateAt(21), "Open");
}

TEST_F(LaneObjectTest, RowsFollowTheirCurve) {
    auto* curves = level->node->Add<CurveController>();
    curves->GroupCurves2.resize(6);
    // The line rises from 0 to 1 over four children, and the children are 2 apart. Child 2 is thus
    // at z 4 with a value of 0.5, which makes half of a lane's width of 3; child 4 is at z 8 with
    // the full value of 1.
    curves->GroupCurves2[1] = {.ChildSpacing = 2, .curve = Curve::Linear(0, 0, 4, 1)};
    curves->GroupCurves2[5] = curves->GroupCurves2[1];
    LaneObject& row = MakeObstacle({.GroupType = LaneObjectGroupType::Group, .GroupCurve = LaneObjectGroupCurve::LeftOneLane});
    EXPECT_EQ(row.GetCurvedChildOffset(2, 1), Vector3(-1.5f, 0, 4));  // half a lane
    const BlockTemplate::LaneObject jump{.GroupType = LaneObjectGroupType::Group, .GroupCurve = LaneObjectGroupCurve::FullJump};
    row.Setup(*block, 0, jump);
    EXPECT_EQ(row.GetCurvedChildOffset(4, 1), Vector3(0, 1.5f, 8));  // as high as he jumps

    Node* node = Node::Make("coin", row.node);
    // Switched off until its shadow is attached, so that the coin is complete when it becomes
    // active.
    node->SetActive(false);
    auto* coin = node->Add<LaneObject>();
    coin->Shadow = Node::Make("shadow", node);
    node->SetActive(true);
    coin->Setup(*block, 4, jump, &row);
    block->SetupLaneObject(*node, jump, RandomStream::Start, 1, 4);
    // The curve lifts the coin but not its shadow, which has to be brought down again by the same
    // 1.5.
    EXPECT_EQ(node->Position().y - row.node->Position().y, 1.5f);
    EXPECT_EQ(coin->Shadow->Position().y, row.node->Position().y) << "its shadow stays on the ground";
}

// ------------------------------------------------------------------------------------------ what flies

TEST_F(LaneObjectTest, CoinsFlyToTheirPlaceOrAfterHim) {
    auto& coin = *MakeCollectable(LaneObjectType::Collectable_Coin, {0, 0, 20}).Get<LaneObject>();
    auto* touched = coin.node->Add<SphereCollider>();
    coin.MyCollider = touched;

    // The way is about 10.4 long, which at a speed of 20 takes some 31 frames at 60 a second.
    // After 15 frames the coin is near the top of its arc, and after 35 it has landed.
    coin.Mover().FlyToPosition({3, 0, 30}, 20, 2);
    coin.Mover().FlyToPosition({0, 0, 0}, 20, 2);  // it flies already
    // A coin in flight can't be touched; its collider comes back when the flight ends, whether it
    // arrives or is broken off.
    EXPECT_FALSE(touched->IsEnabled());
    RunFrames(15);
    EXPECT_GT(coin.node->Position().y, 1.5f);
    RunFrames(20);
    EXPECT_FALSE(coin.Mover().IsMoving());
    EXPECT_EQ(coin.node->Position(), Vector3(3, 0, 30));
    EXPECT_TRUE(touched->IsEnabled());

    // The magnet takes on what has arrived.
    MagnetSkill::MagnetActive = true;
    coin.Mover().FlyToPosition({3, 0, 31}, 20, 0);
    RunFrames(300);
    // The flag is static and would otherwise reach the rest of this test and the tests after it.
    MagnetSkill::MagnetActive = false;
    EXPECT_EQ(coin.node->Position(), runner->Position());

    // Who has passed it is out of reach; and nothing moves that is switched off.
    runner->SetPosition({0, 0, 5});
    coin.Mover().MoveToTransform(runner.Get(), 10);
    EXPECT_FALSE(coin.Mover().IsMoving());
    // A new flight, cut short by switching the node off. The mover must let go and give the
    // collider back, or the coin could not be touched in its next use.
    coin.Mover().JumpToPosition({0, 0, 50}, 10, 1);
    coin.node->SetActive(false);
    RunFrames(3);
    EXPECT_FALSE(coin.Mover().IsMoving());
    EXPECT_TRUE(touched->IsEnabled());
}

TEST_F(LaneObjectTest, CoinsOfAnObstacleSettleOnTheTrackAhead) {
    auto source = std::make_shared<Template>("coin");
    source->root->SetLayer(GameConstants::layer_Collectable);
    source->root->Add<LaneObject>()->ObjectType = LaneObjectType::Collectable_Coin;
    source->root->Add<Collectable>()->CollectableType = LaneObjectType::Collectable_Coin;
    auto pool = std::make_shared<ObjectPool>(source, "coins", 3);
    level->DictObjectPools.Add(static_cast<int16_t>(LaneObjectType::Collectable_Coin), pool);
    Node* hole = Node::Make("hole", block->LevelTriggersHolder.Get());
    hole->SetPosition({0, 0, 30});
    hole->SetLayer(GameConstants::layer_Trigger);
    // Centred at 30 and 20 long, the hole covers z 20 to 40 in the middle lane, and with it the
    // places of the three coins at 20, 23 and 26. They have to move over to a neighbouring lane,
    // at x 3 or -3.
    hole->Add<BoxCollider>()->SetSize({3, 1, 20});
    hole->Add<LevelTrigger>()->GlobalType = GlobalType::Hole;

    mode->speed = 10;
    RunFrames();
    level->SpawnCoinsFromObject(3, *Node::Make("obstacle"));
    RunFrames(120);
    // Coins that come from an obstacle are no part of the block's design, so the block keeps them
    // in a list of their own.
    ASSERT_EQ(block->ExtraCollectables.size(), 3);
    for (int i : {0, 1, 2}) {
        Vector3 place = block->ExtraCollectables[i].Get()->ObjectTransform->Position();
        EXPECT_EQ(place.z, 20 + 3 * static_cast<float>(i));  // CoinSpawnDistance behind the obstacle
        EXPECT_EQ(std::abs(place.x), 3) << "into the hole";
        EXPECT_EQ(place.y, 0);
    }
    EXPECT_EQ(block->ExtraCollectables[0].Get()->ObjectTransform->LocalScale(), Vector3(1));
}

// ------------------------------------------------------------------------------------------ what he collects

TEST_F(LaneObjectTest, CollectablesGiveWhatTheyHold) {
    level->CoinMaterial = std::make_shared<Material>();
    level->energyController->InitMission(MissionType::None);
    // Power is to be counted below, so the energy must not be paused.
    level->energyController->paused = false;
    int power = level->energyController->GetPower();
    struct Case {
        const char* what;
        LaneObjectType type;
        StatValueKey counter;
        int count;
    };
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
    for (const Case& item :
         {Case{"a coin", LaneObjectType::Collectable_Coin, StatValueKey::CoinsCollected, 1},
          Case{"a power-up", LaneObjectType::Collectable_Magnet, StatValueKey::CountPowerupsCollected, 1},
          Case{"power", LaneObjectType::Collectable_PowerIcon, StatValueKey::CountPowerCollected, 1},
          Case{"what no mission wants", LaneObjectType::Collectable_Matches, StatValueKey::CountMissionItemCollected, 0}}) {
        Collectable& collectable = MakeCollectable(item.type);
        // A Ref becomes empty when its node is destroyed, which the check after the frame relies
        // on; the plain reference to the collectable must not be used by then.
        Ref<Node> node = collectable.node;
        collectable.CollectedByPlayer();
        EXPECT_EQ(run.GetStat(item.counter), item.count) << item.what;
        RunFrames();
        EXPECT_FALSE(node) << item.what;  // it came from no pool
    }
    // Of the four items only the power icon adds to it, and just by one.
    EXPECT_EQ(level->energyController->GetPower(), power + 1);

    Collectable& ten = MakeCollectable(LaneObjectType::Collectable_Coin);
    ten.node->Add<MeshRenderer>();
    // A material of its own makes the coin worth ten: with the one collected above, the count
    // comes to 1 + 10 = 11. Collecting must take the material off again.
    ten.SetMaterial(std::make_shared<Material>());
    ten.CollectedByPlayer();
    EXPECT_EQ(run.GetStat(StatValueKey::CoinsCollected), 11);
    EXPECT_FALSE(ten.HasOverrideMaterial()) << "its next use may be an ordinary one";

    features->IgnoreCollectables = true;
    MakeCollectable(LaneObjectType::Collectable_Coin).CollectedByPlayer();
    EXPECT_EQ(run.GetStat(StatValueKey::CoinsCollected), 11);
}

// ------------------------------------------------------------------------------------------ clearing the way

TEST_F(LaneObjectTest, TheWayIsClearedUpToAPlace) {
    // They stand at 10, 20 and 30, so a limit of 25 takes in the first two and leaves the third.
    for (int i : {0, 1, 2}) MakeObstacle({.Lane = Lane::Middle, .Position = {0, 0, 10.0f + 10 * static_cast<float>(i)}}, i);
    LaneObject *near = block->MyLaneObjects[0].Get(), *far = block->MyLaneObjects[2].Get();
    level->DisableLaneObjectsInCurrentBlockAsync(25, false);
    // The collider goes off at once, while the flight itself may begin some frames later. He can
    // therefore run on without waiting for it.
    EXPECT_FALSE(near->MyCollider->IsEnabled());
    RunFrames(10);
    EXPECT_TRUE(near->IsFlyingOff());
    EXPECT_FALSE(far->IsFlyingOff());
    // Ends the flights early, so that the same obstacle can be cleared again, this time by being
    // switched off in its place.
    level->ClearFlyingLaneObjects();
    EXPECT_FALSE(near->IsFlyingOff());
    EXPECT_TRUE(level->DisableLaneObjectsInCurrentBlock(25, {.flyOff = false}));
    EXPECT_FALSE(near->node->IsActive());
    EXPECT_TRUE(far->node->IsActive());

    // An indestructible obstacle stays when the way is cleared up to 35, and the answer is false.
    // With all set it flies off too, though the answer is still false.
    far->destroyType = DestroyType::Indestructible;
    EXPECT_FALSE(level->DisableLaneObjectsInCurrentBlock(35));
    EXPECT_FALSE(far->IsFlyingOff());
    EXPECT_FALSE(level->DisableLaneObjectsInCurrentBlock(35, {.all = true}));
    EXPECT_TRUE(far->IsFlyingOff());
}

TEST_F(LaneObjectTest, AnArrowCallsForTheJumpOnEachRamp) {
    struct Hud : GameplayCanvas {
        // Makes itself the canvas in use for as long as it lives; the destructor takes it back, so
        // that no later test meets a pointer to a dead object.
        Hud() { Use(this); }
        ~Hud() override { Use(nullptr); }
        float StuntArrowPlace() const override { return 0.25f; }
    } hud;
    AddTemplate("Prefabs/Misc/Stunt_Jump_Arrow")->root->Add<TempObject>();
    Node* ramp = Node::Make("ramp", block->LaneHolder.Get());
    ramp->SetPosition({3, 0, 20});
    auto* box = ramp->Add<BoxCollider>();
    box->SetCenter({0, 2, 4});
    box->SetSize({2, 4, 8});
    // The second area is left empty; an arrow is expected on the ramp only.
    block->stuntAreas = {ramp->Add<LaneAsset>(), {}};
    // Asking a second time must not leave two arrows on the ramp.
    for (int again = 0; again < 2; again++) {
        level->AddArrowsToStuntLanes(*block);
        RunFrames(10);
        ASSERT_EQ(ramp->ChildCount(), 1);
    }
    // The box reaches from z 20 to 28, and a quarter of its length gives 22. Its top is at 2 + 2 =
    // 4, where the arrow lies in the middle of the ramp's width.
    EXPECT_EQ(ramp->Child(0)->Position(), Vector3(3, 4, 22));
}

}  // namespace
}  // namespace game
