// A runner on a track without end, with the numbers of the shipped configuration. Obstacles are plain boxes.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "game/app/services/PanelService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CharacterModelAsset.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/input/InputHandler.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/objects/LaneObject.h"
#include "tests/game/app/Content.h"
#include "tests/game/track/RunScene.h"

namespace game {

// Notes what is opened. Only the latest one is there.
struct NotedPanels final : PanelService {
    // Members are made before the constructor body of the scene runs, so these panels are in use
    // before anything there could open one.
    NotedPanels() { Use(this); }
    // Each name is followed by a space, in the order of opening, so "A B " means that A was opened
    // before B. Nothing is taken away when a panel closes. A test that wants to see only what
    // comes next empties it.
    std::string opened;
    bool isPanelActive(PanelId id) const override { return opened.ends_with(NameOf(id) + " "); }
    bool isPanelActiveOrLoading(PanelId id) const override { return isPanelActive(id); }
    void ShowGUIPanel(PanelId id) override { opened += NameOf(id) + " "; }
    void ShowGuiPanelAsync(PanelId id) override { opened += NameOf(id) + " "; }
};

class RunnerScene : public RunScene {
protected:
    RunnerScene() {
        Input::Reset();
        // Keys that a test feeds reach the game through this phase, in the next frame that is run.
        Frame::Join(Phase::Input, Input::BeginFrame);
        Tweens::JoinFrame();
        resources->GeneralConfigs = Content::Read<GeneralConfigsAsset>("XFiles/GeneralConfigs.asset");
        resources->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        // Makes an entry for each type below Wumbel, but none for Wumbel itself. Each gets a model
        // asset of its own, so that looking up the runner's character finds both.
        resources->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::Wumbel));
        for (CharacterInfo& character : resources->characterInfoAsset->Characters)
            character.characterModelAsset = std::make_shared<CharacterModelAsset>();
        street = &MakeBlock(Design(1000));
        street->MyStatus = BlockStatus::Active;
        level->zPosForNextBlock = street->Design().Length();
        // A test that needs the grid further along, as with the autopilot, has to move this
        // forward in each frame.
        level->zPosFarActivated = 200;                                   // so far he is led by the look-ahead grid
        level->ResetCheckPosDistanceCounter(street->Design().Length());  // it is all there is
        LookAhead();
        // Added by its name, which gives back a plain component, hence the cast. Several tests
        // count on starting with a power of 3 and don't set it.
        level->energyController = static_cast<EnergyController*>(level->node->Add("EnergyController"));
        level->energyController->InitMission(MissionType::None);
        Main::instance->SetGameState(GameState::Game);
        Node::Make("Input")->Add<InputHandler>();
        MakeCameras();
        MakeRunner();
    }

    // One for each lane, on a dolly that goes along with him.
    void MakeCameras() {
        Node* top = Node::Make("Cameras");
        // Switched off while it is put together, and on again only when the main camera, the dolly
        // and the three views are in their fields.
        top->SetActive(false);
        cameras = top->Add<CameraController>();
        Node* eye = Node::Make("Eye", top);
        cameras->mainCamera = eye->Add<Camera>();
        // Short, so that half a second after a change of view the blend is over.
        eye->Add<CameraBrain>()->defaultBlend = 0.1f;
        Node* dolly = Node::Make("Dolly", top);
        cameras->runningCameraDolly = dolly->Add<TargetFollower>();
        // TheViewRisesWithHim depends on this: the dolly doesn't copy his height but comes after
        // it.
        cameras->runningCameraDolly->Settings.Y = {.AxisStyle = AxisStyle::Smooth, .AxisInterval = AxisInterval::Triggered};
        for (Ref<VirtualCamera>* view : {&cameras->Left, &cameras->Middle, &cameras->Right})
            *view = Node::Make("View", dolly)->Add<VirtualCamera>();
        top->SetActive(true);
        cameras->runningCameraDolly->SetTarget(runner.Get());
    }
    // At the heights of the shipped scene.
    void LookAhead() {
        size_t lane = 0;
        // Fills 15 places, row by row from the lowest, with left, middle and right in each. The
        // point at x 2 and height 0.8 is number 5. `at` throws if the grid has fewer.
        for (float height : {0.1f, 0.8f, 1.9f, 3.0f, 4.1f})
            for (float x : {-2, 0, 2}) grid->LaneInfos.at(lane++).Offset = {x, height};
    }
    void MakeRunner() {
        // Off until the colliders, the ground check and the links between controller and mode are
        // set, so that neither part wakes up with half of them missing.
        runner->SetActive(false);
        runner->SetLayer(GameConstants::layer_MainCharacter);
        Node* body = Node::Make("Body", runner.Get());
        auto* stand = body->Add<SphereCollider>();
        // Standing, his body reaches from 0.25 to 1.45 above his feet.
        stand->SetCenter({0, 0.85f, 0});
        stand->SetRadius(0.6f);
        auto* low = body->Add<CapsuleCollider>();
        // It lies across the track and reaches from 0.05 to 0.85, so he fits under a gate that
        // would stop the standing one.
        low->SetCenter({0, 0.45f, 0});
        low->SetRadius(0.4f);
        low->SetHeight(1);
        low->SetAxis(CapsuleCollider::Direction::X);
        Node* ground = Node::Make("Ground", runner.Get());
        ground->SetLocalPosition({0, -0.1f, 0});

        controller = static_cast<MainCharacterController*>(runner->Add("MainCharacterController"));
        mode = static_cast<BasicRunnerController*>(runner->Add("BasicRunnerController"));
        mode->StandCollider = stand;
        mode->SlideCollider = low;
        mode->GroundCheck = ground;
        controller->BasicRunner = mode;
        controller->MyAnimator = runner->Add<StateMachine>();
        controller->currentCharacter = CharacterType::Dovrin;
        // Has to be known to the level before he is switched on and enabled below.
        level->MainCharacterController = controller;
        runner->SetActive(true);
        controller->EnableCharacter();
    }

    // Left empty, this is a crate: one layer high, one unit deep, and he can knock it away. A gate
    // is two layers high with a hole of one. The tests name the fields they set, and C++ wants
    // them in the order in which they stand here.
    struct Shape {
        LaneObjectHeightType height = LaneObjectHeightType::OneLayer;
        HoleSizeType hole = HoleSizeType::NoHole;  // below it
        float depth = 1;
        DestroyType destroys = DestroyType::Default;
    };
    // Its front at that z.
    LaneObject& AddObstacle(Lane lane, float z, const Shape& shape) {
        Node* place = Node::Make("Obstacle", street->LaneObjectsHolder.Get());
        // Kept off until its fields are filled and it stands in its place, so it doesn't start as
        // something unfinished.
        place->SetActive(false);
        auto* obstacle = static_cast<LaneObject*>(place->Add("LaneObject"));
        Node* body = Node::Make("Collider", place);
        body->SetLayer(GameConstants::layer_Obstacle);
        auto* box = body->Add<BoxCollider>();
        box->SetSize({1, 1, shape.depth});
        // This name is what the level gives as the reason of death.
        obstacle->ObjectType = LaneObjectType::Obstacle_H1;
        obstacle->LaneObjectGraphics = Node::Make("Graphics", place);
        obstacle->MyCollider = box;
        obstacle->MyColliderHolder = body;
        obstacle->LaneObjectHeight = shape.height;
        obstacle->HoleSize = shape.hole;
        obstacle->destroyType = shape.destroys;
        obstacle->MyBlock = street;
        // The box is centred on its node, so half the depth is added. With z 20 and depth 20 the
        // centre is at 30, and it reaches from 20 to 40.
        place->SetPosition({LevelController::GetLaneXPos(lane), 0, z + shape.depth / 2});
        place->SetActive(true);
        // It belongs to the street's holder. The reference is good until the node is destroyed,
        // which tests do themselves to clear the way.
        return *obstacle;
    }

    Vector3 Place() const { return runner->Position(); }
    // Down and up both come before the next frame, so nothing happens until frames are run, and
    // the key doesn't count as held. To hold one, feed it down and up separately, as the cape's
    // test does.
    static void Press(Key key) {
        Input::FeedKey(key, true);
        Input::FeedKey(key, false);
    }

    NotedPanels panels;
    CameraController* cameras = nullptr;
    Block* street = nullptr;  // 6000 units, on which nothing lies
    MainCharacterController* controller = nullptr;
    BasicRunnerController* mode = nullptr;
};

}  // namespace game
