// A run without content: a level with an empty block, two sites of made-up designs, and a bare node in the runner's place.
//
//     BlockTemplate& design = Design(5);       // in steps; nothing lies on it
//     Block& block = MakeBlock(design);        // as it is before its content comes
//     Add<BlockPropsSpawnJob>(block.MyBlockPromise);
//     Build();                                 // until no job is left
//     Run(100);                                // units; the track grows ahead of him
//
// Templates come from `bundle`: AddTemplate("Prefabs/...").
#pragma once

#include <gmock/gmock.h>
#include <unistd.h>

#include <deque>

#include "engine/physics/Physics.h"
#include "engine/platform/Application.h"
#include "engine/routine/Routine.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/Types.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/data/Types.h"
#include "game/resources/ResLoad.h"
#include "game/resources/Types.h"
#include "game/runner/Types.h"
#include "game/track/LevelController.h"
#include "game/track/Types.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/LevelGenerationStartJob.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/sites/SiteTemplate.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {

class RunScene : public ContentTest {
protected:
    static constexpr SiteId Town = SiteId::MiniScene_MiniTown, Museum = SiteId::MiniScene_FossilMuseum;

    RunScene() {
        RoutineScheduler::JoinFrame();
        Physics::JoinFrame();
        Frame::Join(Phase::End, [] {
            if (ResLoadBase::_instance) ResLoadBase::_instance->LastUpdate();
        });
        RegisterTypes();
        MakeConfiguration();
        Make<Settings>("Settings")->UseFeatures(features);
        MakeResources();
        Node::Make("Main")->Add("Main");
        Node::Make("Player data")->Add("DataHandler");
        runner = Node::Make("Runner");
        GameConstants::PlayerTransform = runner;
        Restart(1);
    }
    ~RunScene() override {
        Routines().KillAll();
        World::Quit();
        Application::Reset();
        GameConstants::PlayerTransform = {};
        MainBase::quitting = false;
    }

    // Another run, at sites that remember nothing of the last one.
    void Restart(uint32_t seed) {
        if (level) DestroyNow(level->node);
        runner->SetPosition(Vector3(0));
        for (SiteId site : {Town, Museum}) MakeSite(site);
        MakeLevel();
        LevelRandom::SeedStreams(seed);
    }

    // ---- designs
    // One that belongs to no library.
    BlockTemplate& Design(int steps, BlockType type = BlockType::Default, SiteId site = Town) {
        return designs.emplace_back(MakeDesign(steps, type, site));
    }
    static BlockTemplate MakeDesign(int steps, BlockType type, SiteId site) {
        BlockTemplate design;
        design.UsedInGame = true;
        design.Site = site;
        design.BlockType = type;
        design.BlockLength = steps;
        design.TerrainAssetIndexes.assign(steps, -1);
        return design;
    }
    // Adds one to the site's ordinary track, or to its transitions. Earlier references into that library end.
    BlockTemplate& AddLevelBlock(const BlockTemplate& design) { return AddTo(*Site(design.Site).LevelBlockInfo, design); }
    BlockTemplate& AddTransition(const BlockTemplate& design) { return AddTo(*Site(design.Site).TransitionBlocks, design); }
    static SiteTemplate& Site(SiteId site) { return *SiteTemplate::Of(site); }

    // ---- blocks
    // An empty one at the end of the track, with its record.
    Block& MakeBlock(BlockTemplate& design) {
        auto placed = std::make_shared<PlacedBlock>(design, level->BlockGenSpeedIncrease);
        placed->Position.z = level->ActiveBlocks.empty() ? 0 : level->ActiveBlocks.back()->EndZ();
        level->ActiveBlocks.push_back(placed);
        Node* node = Instantiate(level->BlockPrefab, level->Level.Get());
        node->SetPosition(placed->Position);
        auto* block = node->Get<Block>();
        block->SetData(placed);
        placed->Block = block;
        return *block;
    }

    // The first blocks, ready for him.
    void BeginTrack() {
        Add<LevelGenerationStartJob>(std::numeric_limits<float>::quiet_NaN());
        Build();
    }

    // ---- jobs
    template <class Job, class... Arguments>
    std::shared_ptr<Job> Add(Arguments&&... arguments) {
        auto job = std::make_shared<Job>(std::forward<Arguments>(arguments)...);
        level->MyJobQueue.AddJob(job);
        return job;
    }
    // Frame by frame, as templates are loaded between them.
    void Build() {
        for (int frame = 0; frame < 1000 && !level->MyJobQueue.IsIdle(); frame++) {
            level->MyJobQueue.RunFrame(1);
            RunFrames();
            if (frame > 100) usleep(100);  // a thread combines meshes
        }
        EXPECT_TRUE(level->MyJobQueue.IsIdle());
    }

    // ---- the runner
    // Straight ahead, without anything that could stop him.
    void Run(int units, int unitsInAFrame = 1) {
        for (int way = 0; way < units; way += unitsInAFrame) {
            runner->SetPosition(runner->Position() + Forward * static_cast<float>(unitsInAFrame));
            level->PlayerMovedForward(unitsInAFrame);
            RunFrames();
        }
    }

    std::shared_ptr<FeatureOnOff> features = std::make_shared<FeatureOnOff>();
    std::shared_ptr<GeneralConfigsAsset> configs = std::make_shared<GeneralConfigsAsset>();
    std::shared_ptr<MissionsAsset> missions = std::make_shared<MissionsAsset>();
    Ref<ResLoad> resources;
    Ref<Node> runner;
    Ref<LevelController> level;
    Ref<PathSliceBuilder> grid;

private:
    static void RegisterTypes() {
        static const bool done = [] {
            RegisterAppTypes(), RegisterResourceTypes(), RegisterDataTypes(), RegisterTrackTypes(), RegisterRunnerTypes();
            return true;
        }();
        EXPECT_TRUE(done);
    }
    // By name: that needs no more of the type than its header.
    template <class T>
    static T* Make(std::string_view type, Node* node = nullptr) {
        return static_cast<T*>((node ? node : Node::Make(type))->Add(type));
    }
    void MakeConfiguration() {
        configs->LaneWidth = 3;
        configs->LayerHeight = 1.5f;
        configs->JunctionRotationTime = 0.5f;
        configs->siteValues.sites.resize(static_cast<size_t>(SiteId::COUNT) - 1);
        configs->DefaultSpawnGroupSettings.resize(static_cast<size_t>(CollectableSpawnGroup::COUNT) - 1);
    }
    void MakeResources() {
        resources = Make<ResLoad>("ResLoad");
        resources->SetEnabled(false);  // loads nothing by itself
        resources->GeneralConfigs = configs;
        resources->missionsAsset = missions;
        resources->missionsInfoAsset = std::make_shared<MissionsInfoAsset>();
        resources->laneObjectInfoAsset = std::make_shared<LaneObjectInfoAsset>();
        resources->themeInfoAsset = std::make_shared<ThemeInfoAsset>();
        resources->themeInfoAsset->SiteInfos.resize(static_cast<size_t>(SiteId::COUNT));
        for (SiteId site : {Town, Museum})
            resources->themeInfoAsset->SiteInfos[static_cast<size_t>(site)].Theme = ThemeType::MiniScene;
    }
    // Two beginnings, and three blocks of 5, 6 and 8 steps.
    void MakeSite(SiteId id) {
        auto site = std::make_shared<SiteTemplate>();
        site->site = id;
        site->BlockOffsetAfterJunction = {15, 0, 15};
        site->LevelBlockInfo = std::make_shared<BlockInfo>();
        site->TransitionBlocks = std::make_shared<BlockInfo>();
        for (int i : {0, 1}) site->LevelBlockInfo->Blocks.push_back(MakeDesign(5 + i, BlockType::StartingBlock, id));
        for (int steps : {5, 6, 8}) site->LevelBlockInfo->Blocks.push_back(MakeDesign(steps, BlockType::Default, id));
        resources->SiteTemplates[static_cast<size_t>(id)] = site;
        site->BuildIndexLists();
        site->InitWeights();
    }
    void MakeLevel() {
        auto empty = std::make_shared<Template>("Block");
        auto* block = Make<Block>("Block", empty->root);
        for (Ref<Node>* holder : {&block->LaneHolder, &block->TerrainHolder, &block->PropsHolder, &block->LaneObjectsHolder,
                                  &block->LevelTriggersHolder})
            *holder = Node::Make("Holder", empty->root);

        level = Make<LevelController>("LevelController");
        Node* root = level->node;
        level->Level = Node::Make("Blocks", root);
        level->JunctionRotator = Node::Make("Rotator", root);
        MakeGrid();
        level->BlockPrefab = empty;
        level->CurrentSiteTemplate = level->SiteTemplateForFog = level->NextSiteTemplateForFog = SiteTemplate::Of(Town);
        LevelService::Get().StopInitialization();  // the test decides what is there
        level->InitializeState = 10'000;
        level->BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;  // until BeginTrack
    }
    // Rows for the ground, and for the middle of each layer.
    void MakeGrid() {
        Node* node = Node::Make("Grid", level->node);
        node->SetActive(false);
        grid = Make<PathSliceBuilder>("PathSliceBuilder", node);
        for (float height : {0.1f, 0.8f, 2.3f, 3.8f, 5.3f})
            for (float x : {-configs->LaneWidth, 0.0f, configs->LaneWidth}) grid->LaneInfos.push_back({.Offset = {x, height}});
        node->SetActive(true);
    }
    static BlockTemplate& AddTo(BlockInfo& library, const BlockTemplate& design) {
        library.Blocks.push_back(design);
        Site(design.Site).BuildIndexLists();
        return library.Blocks.back();
    }

    std::deque<BlockTemplate> designs;
};

}  // namespace game
