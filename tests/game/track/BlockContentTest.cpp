/*
 * Tests the jobs that fill a track block: lane parts and ground, props, holes, obstacles,
 * collectables and power-ups. A test registers templates under the paths the jobs look up, changes
 * a design, builds a block from it and compares the children of the block's holders by name and
 * place. Jobs work on a block's promise and run in Build, so whatever they read has to be set
 * before that. CollectableTest adds templates and pools, and PowerUpTest adds a selector and the
 * spawn limits on top of it.
 */
#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/render/motion/Rotator.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/blocks/BlockFinishJob.h"
#include "game/track/blocks/BlockLevelTriggersJob.h"
#include "game/track/blocks/BlockPiecesBuildJob.h"
#include "game/track/blocks/BlockPropsSpawnJob.h"
#include "game/track/blocks/MeshCombinerQuenby.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/CollectableCreator.h"
#include "game/track/objects/CollectablePoolCreateJob.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectPrefabSpawnJob.h"
#include "game/track/objects/LaneObjectSpawnJob.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/track/objects/Prop.h"
#include "tests/game/track/RunScene.h"

namespace game {
namespace {

using testing::ElementsAre;

// What a block's jobs put into it. Lanes are 3 wide, layers 1.5 high.
class BlockContentTest : public RunScene {
protected:
    BlockContentTest() {
        // The static instance has to point at this test's level, since code under test reaches the
        // level through it.
        LevelController::instance = level;
        resources->laneObjectInfoAsset->OnRead();
    }

    // A template with its name; the folder ends with "/".
    Node* AddPart(const std::string& folder, const std::string& name) {
        Node* root = AddTemplate("Prefabs/" + folder + name)->root;
        root->SetName(name);
        return root;
    }
    LaneObject* AddObstacle(const std::string& name, const std::string& folder = "MiniScene_MiniTown") {
        // The template is filed as "01" in a folder named after the obstacle. Its node is renamed
        // afterwards, so that In prints "Obstacle_H1" and not "01".
        auto* object = AddPart("LaneObjects/Obstacles/MiniScene/" + folder + "/" + name + "/", "01")->Add<LaneObject>();
        object->node->SetName(name);
        return object;
    }
    // The block is built from the design as it is now.
    template <class Job>
    Block& BuildBlock(BlockTemplate& design, bool mirrored = false) {
        Block& block = MakeBlock(design);
        // Has to be set before the job runs, because the job multiplies sideways positions by it:
        // a part at x = 3 then lands at -3.
        if (mirrored) block.LaneObjectPosMult = -1;
        Add<Job>(block.MyBlockPromise);
        Build();
        return block;
    }
    // Each child with its place: "01(0,0,6)".
    static std::vector<std::string> In(const Ref<Node>& holder) {
        std::vector<std::string> seen;
        for (const Node* child : holder->Children()) {
            Vector3 place = child->LocalPosition();
            // The g format drops trailing zeros, which keeps the expected strings short: 3.0
            // becomes "3" and 1.5 stays "1.5". The place is local to the holder, so it doesn't
            // depend on where the block stands on the track.
            seen.push_back(fmt::format("{}({:g},{:g},{:g})", child->Name(), place.x, place.y, place.z));
        }
        return seen;
    }
};

// ------------------------------------------------------------------------------------------ lanes, ground, scenery, holes

TEST_F(BlockContentTest, LanesAndGround) {
    for (const char* name : {"01", "02", "03"}) AddPart("LaneParts/MiniScene_MiniTown/", name);
    AddPart("Terrains/MiniScene/MiniScene_MiniTown/", "04");

    BlockTemplate& usual = Design(2);
    // Indexes count from 0 and template names from 1, so 3 means "04"; -1 leaves that piece
    // without ground.
    usual.TerrainAssetIndexes = {3, -1};
    const size_t readBefore = bundle->reads.size();
    Block& block = BuildBlock<BlockPiecesBuildJob>(usual);
    EXPECT_THAT(In(block.LaneHolder),
                ElementsAre("01(-3,0,0)", "02(0,0,0)", "03(3,0,0)", "01(-3,0,6)", "02(0,0,6)", "03(3,0,6)"));
    EXPECT_THAT(In(block.TerrainHolder), ElementsAre("04(0,0,0)"));
    // Three lane parts and one ground. The second piece, 6 further on, uses the same lane parts
    // again without another read.
    EXPECT_EQ(bundle->reads.size() - readBefore, 4);  // each once

    // A gap, a part that lies higher, and one that there is no template of.
    Site(Town).LanePartMirrorOverrideIndexes = {2, 1, 0};
    BlockTemplate& own = Design(1);
    // The first part has index 0 and a layer multiplier of 2, so it is "01" at a height of 2 * 1.5
    // = 3. Index -1 is the gap, and 9 would be a tenth template.
    own.LanePieces = {{.LaneParts = {{.AssetIndex = 0, .LayerMultiplier = 2}, {.AssetIndex = -1}, {.AssetIndex = 9}}}};
    EXPECT_THAT(In(BuildBlock<BlockPiecesBuildJob>(own).LaneHolder), ElementsAre("01(-3,3,0)"));
    // Mirroring does two things: the place changes sides, and the override list swaps the part
    // itself. Index 0 becomes 2, which is "03", now at x = 3.
    EXPECT_THAT(In(BuildBlock<BlockPiecesBuildJob>(own, true).LaneHolder), ElementsAre("03(3,3,0)"));
}

TEST_F(BlockContentTest, GroundShowsAndHidesWhatStandsInALane) {
    for (int places : {3, 5}) {
        Block& block = MakeBlock(Design(1));
        Node* terrain = Node::Make("terrain", block.TerrainHolder.Get());
        Node::Make("first piece", terrain);
        Node* row = Node::Make("places", Node::Make("second piece", terrain));
        for (int i = 0; i < places; i++) Node::Make("place", row);
        // The first argument picks the piece of the ground, here the second one, whose child holds
        // the places across the lanes.
        block.SetTerrainObstacle(1, Lane::Left, false);
        block.SetTerrainObstacle(0, Lane::Left, false);  // there is nothing
        // The middle lane is at places / 2 and the left lane one before it. With 3 places that
        // hides index 0, with 5 it hides index 1; counting from the edge would fail for one of the
        // two.
        for (int i = 0; i < places; i++) EXPECT_EQ(row->Child(i)->IsActive(), i != places / 2 - 1) << i;
    }
}

TEST_F(BlockContentTest, Scenery) {
    auto* prop = AddPart("LaneObjects/Props/MiniScene/", "Prop_Tree")->Add<Prop>();
    Node* shadow = Node::Make("shadow");
    // The copy below the prop is what matters: Shadow has to point into the template's own tree,
    // so that each instance switches its own shadow.
    shadow = Instantiate(shadow, prop->node);
    prop->Shadow = shadow;

    BlockTemplate& design = Design(1);
    design.Props = {{.PropType = LaneObjectType::Prop_Van},  // there is none
                    {.PropType = LaneObjectType::Prop_Tree, .LocalPosition = {5, 0, 1}, .LocalScale = {2, 2, 2}},
                    {.PropType = LaneObjectType::Prop_Tree, .DisableShadow = true}};
    Block& block = BuildBlock<BlockPropsSpawnJob>(design);
    ASSERT_THAT(In(block.PropsHolder), ElementsAre("Prop_Tree(5,0,1)", "Prop_Tree(0,0,0)"));
    EXPECT_EQ(block.PropsHolder->Child(0)->Scale(), Vector3(2));
    EXPECT_TRUE(block.PropsHolder->Child(0)->Child(0)->IsActive());
    EXPECT_FALSE(block.PropsHolder->Child(1)->Child(0)->IsActive());
}

TEST_F(BlockContentTest, Holes) {
    AddPart("LaneObjects/Props/MiniScene/", "Prop_AntiShadow");
    BlockTemplate& design = Design(2, BlockType::Default, Museum);
    // The block is built mirrored, so the centre's x of 3 turns into -3, while the size stays
    // positive.
    design.LevelTriggers = {{.center = {3, 0, 4}, .size = {2, 1, 5}}};
    Block& block = BuildBlock<BlockLevelTriggersJob>(design, true);
    ASSERT_THAT(In(block.LevelTriggersHolder), ElementsAre("Hole(-3,0,4)"));
    const Node* hole = block.LevelTriggersHolder->Child(0);
    EXPECT_EQ(hole->Get<LevelTrigger>()->GlobalType, GlobalType::Hole);
    EXPECT_EQ(hole->Get<LevelTrigger>()->effectType, EffectId::Effect_Collide_LiquidSplash_Green);
    // The size of {2, 1, 5} shows up twice: in the collider's bounds, which decide what is hit,
    // and below in the scale of the visible child. The two have to agree.
    EXPECT_EQ(hole->Get<BoxCollider>()->WorldBounds().Size(), Vector3(2, 1, 5));
    EXPECT_EQ(hole->Layer(), GameConstants::layer_Trigger);
    EXPECT_EQ(hole->Child(0)->Scale(), Vector3(2, 1, 5));
}

TEST_F(BlockContentTest, SceneryIsDrawnAsOne) {
    // Gives a node one triangle, so the vertex count of a merged mesh tells how many objects went
    // into it: 3 for each.
    auto show = [](Node* node) {
        auto* renderer = node->Add<MeshRenderer>();
        renderer->mesh = std::make_shared<Mesh>(MeshData{.positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}, .triangles = {0, 1, 2}});
        return renderer;
    };
    for (const char* name : {"01", "02"}) show(AddPart("LaneParts/MiniScene_MiniTown/", name));
    Node* launch = AddPart("LaneParts/MiniScene_MiniTown/", "03");
    show(launch);
    // With a trigger on it the part has a use beyond its looks. Its mesh may be merged, but its
    // object has to stay.
    launch->Add<LevelTrigger>();
    show(AddPart("LaneObjects/Props/MiniScene/", "Prop_Tree"))->node->Add<Prop>();
    Node* mill = AddPart("LaneObjects/Props/MiniScene/", "Prop_Van");
    show(mill);
    // A rotating prop can't be part of a fixed mesh, so it has to keep its own renderer.
    mill->Add<Rotator>();
    show(AddObstacle("Obstacle_H1")->node);

    BlockTemplate& design = Design(2);
    design.Props = {{.PropType = LaneObjectType::Prop_Tree}, {.PropType = LaneObjectType::Prop_Van}};
    design.LaneObjects = {{.ObjectType = LaneObjectType::Obstacle_H1}};
    level->MyMeshCombiner = level->node->Add<MeshCombinerQuenby>();
    Block& block = MakeBlock(design);
    Add<BlockPiecesBuildJob>(block.MyBlockPromise);
    Add<BlockPropsSpawnJob>(block.MyBlockPromise);
    Add<LaneObjectPrefabSpawnJob>(block.MyBlockPromise);
    // Added after the three jobs that fill the block, since finishing works on what they have put
    // there and sets the block to Active.
    Add<BlockFinishJob>(block.MyBlockPromise);
    Build();

    // Objects remain of what has more to it, and of what lies on the lanes.
    EXPECT_THAT(In(block.LaneHolder), ElementsAre("03(3,0,0)", "03(3,0,6)"));
    EXPECT_THAT(In(block.PropsHolder), ElementsAre("Prop_Van(0,0,0)"));
    std::string seen;
    for (const MeshRenderer* renderer : block.node->GetAllBelow<MeshRenderer>())
        if (renderer->IsEnabled()) seen += fmt::format("{}:{} ", renderer->NodeName(), renderer->mesh->VertexCount());
    // The group holds 2 pieces * 3 lane parts and the tree: 7 objects * 3 vertices = 21. The "03"
    // parts are in it as well, so their objects remain but their renderers are off. The turning
    // prop and the obstacle are still drawn by themselves.
    EXPECT_EQ(seen, "Prop_Van:3 Obstacle_H1:3 MeshCombineGroup:21 ");
    EXPECT_EQ(block.MyStatus, BlockStatus::Active);
}

// ------------------------------------------------------------------------------------------ obstacles

TEST_F(BlockContentTest, ObstaclesStandWhereTheDesignWantsThem) {
    LaneObject* crate = AddObstacle("Obstacle_H1");
    crate->MyCollider = crate->node->Add<BoxCollider>();
    // An offset to one side makes it visible whether mirroring moves the collider along with the
    // mesh.
    As<BoxCollider>(crate->MyCollider.Get())->SetCenter({0.5f, 0, 0});
    crate->CustomShape = true;
    AddObstacle("Obstacle_H2", "Shared");

    using Entry = BlockTemplate::LaneObject;
    BlockTemplate& design = Design(5);
    // Without CustomPosition just the z of Position is used. The first entry's x and y of 9 are
    // ignored: Lane::Right gives 3 and HeightLayer::Top gives 2 * 1.5 = 3. The entry of Width 2 is
    // centred over the middle and right lanes, at (0 + 3) / 2 = 1.5. The last entry is placed
    // exactly as written.
    design.LaneObjects = {
        Entry{.ObjectType = LaneObjectType::Obstacle_H1, .Lane = Lane::Right, .Layer = HeightLayer::Top, .Position = {9, 9, 4}},
        Entry{.ObjectType = LaneObjectType::Obstacle_H3},  // there is no template
        Entry{.ObjectType = LaneObjectType::Obstacle_H2, .UsesSharedAsset = true, .Lane = Lane::Middle, .Width = 2},
        Entry{.ObjectType = LaneObjectType::Obstacle_H1,
              .CustomPosition = true,
              .Position = {1, 2, 3},
              .Rotation = {0, 30, 0},
              .Scale = {-2, 1, 1}}};
    Block& block = BuildBlock<LaneObjectPrefabSpawnJob>(design);
    EXPECT_THAT(In(block.LaneObjectsHolder),
                ElementsAre("Obstacle_H1(3,3,4)", "Missing(0,0,0)", "Obstacle_H2(1.5,0,0)", "Obstacle_H1(1,2,3)"));
    // An entry without a template leaves an empty reference and a node called "Missing". Later
    // entries thus keep their index both in MyLaneObjects and among the holder's children.
    EXPECT_FALSE(block.MyLaneObjects[1]);
    ASSERT_TRUE(block.MyLaneObjects[3]);
    EXPECT_EQ(block.MyLaneObjects[3]->MyBlock, &block);
    EXPECT_EQ(log.Count("needs the lane object Obstacle_H3"), 1);

    // The collider of a mirrored one lies where its mesh does.
    LaneObject& mirrored = *block.MyLaneObjects[3];
    // The centre lies 0.5 to the side, which a scale of -2 turns into -1 before the rotation. A
    // centre that ignored the sign would end up on the other side of the object.
    EXPECT_LT(glm::distance(mirrored.GetCenterPosition(), mirrored.node->PointToWorld({0.5f, 0, 0})), 0.001f);

    Block& other = BuildBlock<LaneObjectPrefabSpawnJob>(design, true);
    EXPECT_EQ(In(other.LaneObjectsHolder)[0], "Obstacle_H1(-3,3,4)");
    // A mirrored block turns its objects the other way round: 30 degrees become -30, which reads
    // as 330.
    EXPECT_NEAR(other.MyLaneObjects[3]->node->LocalAngles().y, 330, 0.01f);
}

TEST_F(BlockContentTest, SomeObstaclesStandInAnyLane) {
    AddObstacle("Obstacle_H1");
    BlockTemplate& design = Design(5);
    design.LaneObjects = {{.ObjectType = LaneObjectType::Obstacle_H1, .Lane = Lane::Left, .Position = {0, 0, 4}},
                          {.ObjectType = LaneObjectType::Obstacle_H1, .RandomizeLane = true, .Position = {0, 0, 9}}};
    std::set<float> fixed, drawn;
    // One block can't show that a lane is drawn by chance, so the places of 30 are collected. If
    // the lanes are equally likely, the odds that one of them stays out are roughly 1 in 60,000.
    for (int i = 0; i < 30; i++) {
        Block& block = MakeBlock(design);
        // BuildBlock runs a single job; here the places are read after the finish job has run as
        // well.
        Add<LaneObjectPrefabSpawnJob>(block.MyBlockPromise);
        Add<BlockFinishJob>(block.MyBlockPromise);
        Build();
        fixed.insert(block.MyLaneObjects[0]->node->Position().x);
        drawn.insert(block.MyLaneObjects[1]->node->Position().x);
    }
    EXPECT_THAT(fixed, ElementsAre(-3));
    // The set drops duplicates and sorts, so the three lanes come out from left to right.
    EXPECT_THAT(drawn, ElementsAre(-3, 0, 3));
}

TEST_F(BlockContentTest, GroupsOfObstacles) {
    AddObstacle("Obstacle_H1");
    LaneObject* tram = AddObstacle("Obstacle_H2");
    // The parent's colliders and graphics are both its own node here. The children are hung below
    // the same node, which is why In can list them from it.
    tram->MyColliderHolder = tram->node;
    tram->LaneObjectGraphics = tram->node;

    using Entry = BlockTemplate::LaneObject;
    // A plain Group has no object of its own, so its type is None; with a parent the type names
    // that parent. The bounds are lengths along the track, from which the children's places are
    // worked out.
    auto group = [](LaneObjectGroupType type, int count) {
        return Entry{.GroupType = type,
                     .ObjectType = type == LaneObjectGroupType::Group ? LaneObjectType::None : LaneObjectType::Obstacle_H2,
                     .Lane = Lane::Middle,
                     .ChildObjectType = LaneObjectType::Obstacle_H1,
                     .ChildObjectCount = count,
                     .ChildObjectExtraOffset = 1,
                     .ParentZBounds = 8,
                     .ChildrenZBounds = 2};
    };
    BlockTemplate& design = Design(5);
    design.LaneObjects = {group(LaneObjectGroupType::Group, 2), group(LaneObjectGroupType::GroupWithParent, 2),
                          group(LaneObjectGroupType::Group, 0)};
    Block& block = BuildBlock<LaneObjectPrefabSpawnJob>(design);
    // Each child takes 2 of length plus 1 of extra offset, and its place is its middle: 2 / 2 = 1,
    // then 1 + 3 = 4.
    EXPECT_THAT(In(block.MyLaneObjects[0]->node), ElementsAre("Obstacle_H1(0,0,1)", "Obstacle_H1(0,0,4)"));
    // The children begin behind the parent, after its length of 8 and one extra offset: 8 + 1 + 1
    // = 10, then 13.
    EXPECT_THAT(In(block.MyLaneObjects[1]->node), ElementsAre("Obstacle_H1(0,0,10)", "Obstacle_H1(0,0,13)"));
    // A group without children still gets its node, so its index in the list stays filled.
    EXPECT_THAT(In(block.MyLaneObjects[2]->node), testing::IsEmpty());
    EXPECT_EQ(block.MyLaneObjects[1]->Children[1]->MyParentObject, block.MyLaneObjects[1]);
}

// ------------------------------------------------------------------------------------------ collectables

class CollectableTest : public BlockContentTest {
protected:
    using Entry = BlockTemplate::LaneObject;

    // Gives templates to four types. Collectable_Letter is left out on purpose of the tests below,
    // which use it as the type that has neither template nor pool.
    CollectableTest() {
        for (LaneObjectType type : {LaneObjectType::Collectable_Coin, LaneObjectType::Collectable_Magnet,
                                    LaneObjectType::Collectable_PowerIcon, LaneObjectType::Collectable_PowerUp})
            GiveTemplate(type);
        level->CoinMaterial = std::make_shared<Material>();
        level->CoinMaterial10x = std::make_shared<Material>();
        level->energyController = level->node->Add<EnergyController>();
    }
    // What a pool is filled from.
    Node* GiveTemplate(LaneObjectType type) {
        auto made = std::make_shared<Template>(NameOf(type));
        made->root->Add<LaneObject>()->ObjectType = type;
        // The type is written on the LaneObject and again on the Collectable; the two have to say
        // the same.
        made->root->Add<Collectable>()->CollectableType = type;
        made->root->Add<MeshRenderer>();
        resources->DictToCollectableTemplateArray.Get(static_cast<int16_t>(type))->Set(0, made);
        return made->root;
    }
    // Runs the job that creates or extends the pool for a type and returns the pool. The result is
    // null if the type has no template, as with Collectable_Letter.
    std::shared_ptr<ObjectPool> Fill(LaneObjectType type, int count) {
        Add<CollectablePoolCreateJob>(type, count, level->node);
        Build();
        return Block::GetObjectPool(type);
    }
};

TEST_F(CollectableTest, PoolsAreFilledOneByOne) {
    auto pool = Fill(LaneObjectType::Collectable_Coin, 3);
    ASSERT_TRUE(pool);
    EXPECT_EQ(pool->PooledCount(), 3);
    // A second run adds to the existing pool and doesn't replace it, so references to the pool
    // stay good. A count of 0 is raised to 1, which makes 3 + 1 = 4.
    EXPECT_EQ(Fill(LaneObjectType::Collectable_Coin, 0), pool);
    EXPECT_EQ(pool->PooledCount(), 4);                          // at least one
    EXPECT_FALSE(Fill(LaneObjectType::Collectable_Letter, 2));  // there is no template
}

TEST_F(CollectableTest, ComeOutOfTheirPools) {
    auto coins = Fill(LaneObjectType::Collectable_Coin, 6);
    BlockTemplate& design = Design(5);
    // A row has no extra offset, so its children lie 2 apart, with the first one 1 behind the
    // row's own place.
    auto row = [](LaneObjectType type, int count) {
        return Entry{.GroupType = LaneObjectGroupType::Group,
                     .Lane = Lane::Right,
                     .Position = {0, 0, 4},
                     .ChildObjectType = type,
                     .ChildObjectCount = count,
                     .ChildrenZBounds = 2};
    };
    design.LaneObjects = {
        row(LaneObjectType::Collectable_Coin, 3), row(LaneObjectType::Collectable_Coin10x, 1),
        Entry{.ObjectType = LaneObjectType::Collectable_Letter},  // it has no pool
        Entry{.ObjectType = LaneObjectType::Collectable_Coin, .Lane = Lane::Middle, .Layer = HeightLayer::Middle}};
    // Takes up the first 5 pieces of the track, 5 * 6 = 30 long, so the block under test begins at
    // z = 30 and world places differ from local ones.
    MakeBlock(Design(5));
    Block& block = MakeBlock(design);
    Add<LaneObjectPrefabSpawnJob>(block.MyBlockPromise);
    // Both jobs are needed: the first makes the groups the rows belong to, the second takes the
    // collectables out of their pools.
    Add<LaneObjectSpawnJob>(block.MyBlockPromise);
    Build();

    auto placeOf = [](const Ref<LaneObject>& object) { return object->node->Position(); };
    const auto& row1 = block.MyLaneObjects[0]->Children;
    // 30 for the block, 4 for the row and 1 for half the first coin's length make 35; the third
    // coin lies 2 * 2 further on.
    EXPECT_EQ(placeOf(row1[0]), Vector3(3, 0, 35));
    EXPECT_EQ(placeOf(row1[2]), Vector3(3, 0, 39));
    EXPECT_FALSE(row1[0]->Get<Collectable>()->HasOverrideMaterial());
    // The 10x coin comes from the same pool as the ordinary ones and differs by its material. An
    // ordinary coin must therefore show no override.
    EXPECT_TRUE(block.MyLaneObjects[1]->Children[0]->Get<Collectable>()->HasOverrideMaterial());
    EXPECT_FALSE(block.MyLaneObjects[2]);
    EXPECT_EQ(placeOf(block.MyLaneObjects[3]), Vector3(0, 1.5f, 30));
    // Of the 6 coins, 3 went into the first row, 1 into the 10x row and 1 into the middle lane.
    // The entry without a pool stays empty.
    EXPECT_EQ(coins->PooledCount(), 1);
    EXPECT_EQ(coins->AliveObjects.front(), block.MyLaneObjects[3]->MyPoolItem);  // the nearest one
    EXPECT_EQ(block.CountRegularCoins, 5);
    EXPECT_EQ(block.CountCollectables(), 6);

    // With true nothing goes back here and the count stays at 5. With false the five coins return,
    // the pool holds 1 + 5 = 6 again, and the block lets go of its references, so it can't touch
    // coins that are handed out elsewhere.
    EXPECT_EQ(block.ReturnCollectablesToPool(true), 0);
    EXPECT_EQ(block.CountRegularCoins, 5);
    EXPECT_EQ(block.ReturnCollectablesToPool(false), 5);
    EXPECT_EQ(block.CountRegularCoins, 0);
    EXPECT_EQ(coins->PooledCount(), 6);
    EXPECT_FALSE(block.MyLaneObjects[3]);
}

// ------------------------------------------------------------------------------------------ power-ups

class PowerUpTest : public CollectableTest {
protected:
    static constexpr auto Group = CollectableSpawnGroup::Default;

    PowerUpTest() {
        // Marks the magnet as something a character has to own. The characters made below have no
        // power-ups, which is what the first refused case relies on.
        resources->laneObjectInfoAsset->infos[static_cast<size_t>(LaneObjectType::Collectable_Magnet)].PowerUp = true;
        resources->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        resources->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::COUNT));
        PowerupSpawnGroupSettings& settings = configs->DefaultSpawnGroupSettings[0];
        // With a variance of 0 the distances are exact, so the tests can name the block in which
        // the next one appears.
        settings = {.GroupType = Group, .PowerupSpawnDistance = 100, .PowerupSpawnDistanceVariance = 0};
        selector = GiveTemplate(LaneObjectType::Collectable_PowerUp)->Add<CollectableCreator>();
        selector->PowerupSpawnGroup = Group;
        Offer({{LaneObjectType::Collectable_PowerIcon, 1}});
        Fill(LaneObjectType::Collectable_PowerIcon, 1);
        // The limits were set up before the distance above was changed, so they have to begin anew
        // from 0.
        level->PowerupSpawnLimits.Reset(0);
    }
    void Offer(const std::vector<CollectableCreator::AvailableCollectable>& choices) {
        selector->Collectables = {{.Available = choices}};
    }
    // What lies there, in a block of its own.
    LaneObjectType Spawn() {
        // A design of 10 pieces is 60 long, so successive calls put the power-up at 0, 60, 120,
        // 180, 240 and so on. The result depends on how many blocks the test has built before.
        BlockTemplate& design = Design(10);
        design.LaneObjects = {Entry{.ObjectType = LaneObjectType::Collectable_PowerUp}};
        Block& block = BuildBlock<LaneObjectSpawnJob>(design);
        // The type returned is that of the object that was chosen, not the Collectable_PowerUp the
        // design asked for.
        return block.MyLaneObjects[0] ? block.MyLaneObjects[0]->ObjectType : LaneObjectType::None;
    }

    CollectableCreator* selector;
};

TEST_F(PowerUpTest, KeepTheirDistance) {
    EXPECT_EQ(Spawn(), LaneObjectType::Collectable_PowerIcon);  // at 0, the next one from 200 on: this one came soon
    EXPECT_EQ(Spawn(), LaneObjectType::None);
    EXPECT_EQ(Spawn(), LaneObjectType::None);
    EXPECT_EQ(Spawn(), LaneObjectType::None);
    // The blocks at 60, 120 and 180 lie before the limit of 200; the one at 240 is the first
    // beyond it.
    EXPECT_EQ(Spawn(), LaneObjectType::Collectable_PowerIcon);
}

TEST_F(PowerUpTest, NothingLiesThereWhen) {
    struct Case {
        const char* what;
        std::vector<CollectableCreator::AvailableCollectable> offer;
        CollectableSpawnGroup group = Group;
    };
    // Each case changes the offer or the group and leaves the rest as the constructor set it, so
    // there is one reason for each refusal. A weight of 0.01 counts as no chance at all, even when
    // nothing else is on offer.
    for (const Case& refused :
         std::vector<Case>{{"the player hasn't got it", {{LaneObjectType::Collectable_Magnet, 1}}},
                           {"it has no chance", {{LaneObjectType::Collectable_PowerIcon, 0.01f}}},
                           {"it would be another choice", {{LaneObjectType::Collectable_PowerUp, 1}}},
                           {"there is no mission that wants it", {{LaneObjectType::Collectable_MissionTargetSpecific, 1}}},
                           {"it has no group", {{LaneObjectType::Collectable_PowerIcon, 1}}, CollectableSpawnGroup::None},
                           {"it has no pool", {{LaneObjectType::Collectable_Letter, 1}}}}) {
        Offer(refused.offer);
        selector->PowerupSpawnGroup = refused.group;
        EXPECT_EQ(Spawn(), LaneObjectType::None) << refused.what;
    }
    // None of them has moved the limit.
    Offer({{LaneObjectType::Collectable_PowerIcon, 1}});
    selector->PowerupSpawnGroup = Group;
    EXPECT_EQ(Spawn(), LaneObjectType::Collectable_PowerIcon);
}

TEST_F(PowerUpTest, TheBonusOfTheRunMakesItsPowerUpLikelier) {
    std::vector<CollectableCreator::AvailableCollectable> choices{{LaneObjectType::Collectable_Letter, 1},
                                                                  {LaneObjectType::Collectable_PowerIcon, 1}};
    // Draws a thousand times from two choices of equal weight and returns the share of the
    // PowerIcon. The tolerance of 0.05 is about three times the usual spread of such a share,
    // 0.016.
    auto share = [&](LaneObjectType favoured) {
        int count = 0;
        for (int i = 0; i < 1000; i++)
            count += CollectableCreator::RandomizeCollectable(choices, RandomStream::Blocks, favoured) ==
                     LaneObjectType::Collectable_PowerIcon;
        return static_cast<float>(count) / 1000;
    };
    EXPECT_NEAR(share(LaneObjectType::None), 0.5f, 0.05f);
    // A share of 0.8 is what a weight of 4 against 1 gives, so being favoured is worth about four
    // times the weight.
    EXPECT_NEAR(share(LaneObjectType::Collectable_PowerIcon), 0.8f, 0.05f);
}

TEST_F(PowerUpTest, LimitsFollowWhatCameBefore) {
    // From the runner's place to the first one, then from one to the next.
    struct Case {
        float first, second;
        float expected;  // where the third may lie
    };
    // The base distance is 100. When the second comes 100 after the first, the third may follow
    // after 100 more. Only 10 after the first counts as too soon and doubles the gap: 110 + 200 =
    // 310. A second that is 900 late shortens it to 100 / 1.5, about 67. The checks keep 1 away
    // from the border on both sides.
    for (const Case& way : {Case{100, 200, 300}, Case{100, 110, 310}, Case{100, 1000, 1000 + 100 / 1.5f}}) {
        PowerupSpawnLimits limits;
        limits.Start(0, RandomStream::Start);
        EXPECT_FALSE(limits.Allows(Group, 99));
        limits.Advance(Group, way.first, RandomStream::Blocks);
        limits.Advance(Group, way.second, RandomStream::Blocks);
        EXPECT_FALSE(limits.Allows(Group, way.expected - 1));
        EXPECT_TRUE(limits.Allows(Group, way.expected + 1));
    }
    // Chance moves them a little.
    configs->DefaultSpawnGroupSettings[0].PowerupSpawnDistanceVariance = 20;
    int earlier = 0;
    for (int i = 0; i < 50; i++) {
        PowerupSpawnLimits limits;
        limits.Advance(Group, 100, RandomStream::Blocks);
        // Advancing at 100 puts the next one at 200, moved by up to 20 either way. So 179 is
        // always too early and 221 always far enough.
        EXPECT_FALSE(limits.Allows(Group, 179));
        EXPECT_TRUE(limits.Allows(Group, 221));
        // 199 lies near the middle of the range, so about half of the 50 draws should allow it.
        // The wide bounds of 10 and 40 merely rule out that chance has no effect.
        earlier += limits.Allows(Group, 199);
    }
    EXPECT_THAT(earlier, testing::AllOf(testing::Gt(10), testing::Lt(40)));
    features->disablePowerupLimits = true;
    PowerupSpawnLimits none;
    // With the feature switched on, even a place at 0 is allowed, before any distance has been
    // covered.
    EXPECT_TRUE(none.Allows(Group, 0));
}

}  // namespace
}  // namespace game
