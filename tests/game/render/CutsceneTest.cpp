/*
 * Checks the staged scenes: a timeline that takes the runner's model into its cast, events that
 * timelines fire at nodes, and a controller for the cameras and background pictures of a flight. A
 * fake level supplies runner, mission and ground height, and it is in use before a test body
 * begins. Timeline tests instantiate a template built in code, then step frames to see when the
 * stage is switched off. The others call the components directly or by name and read nodes,
 * cameras and animation states back.
 */
#include <gtest/gtest.h>

#include "engine/animation/CameraTypes.h"
#include "engine/core/Log.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Calls.h"
#include "game/app/MainBase.h"
#include "game/app/services/LevelService.h"
#include "game/config/ObjectGlobalInfoBase.h"
#include "game/render/Types.h"
#include "game/render/cutscene/CutsceneCameraController.h"
#include "game/render/cutscene/TimelineController.h"
#include "game/render/cutscene/TimelineEvents.h"
#include "tests/engine/animation/Fixture.h"
#include "tests/game/render/FakeRunner.h"

namespace game {
namespace {

// Holds its nodes by Ref, so a node destroyed during a test reads as null here.
struct Level final : LevelService {
    Ref<Node> runner, mission;
    Node* GetRunner() const override { return runner.Get(); }
    Node* GetMissionObject() const override { return mission.Get(); }
    float GetGroundYPos() const override { return 3; }
};

class CutsceneTest : public AnimationTest {
protected:
    static void SetUpTestSuite() {
        RegisterCameraTypes();
        RegisterRenderTypes();
    }
    CutsceneTest() {
        RoutineScheduler::JoinFrame();
        LevelService::Use(&level);
        level.runner = Node::Make("Runner");
        // Each coordinate differs from the ground height and from 0, so a test can tell which of
        // them was taken over.
        level.runner->SetPosition({2, 7, 100});
    }
    static StateMachine* AddMachine(Node* node) {
        auto* machine = node->Add<StateMachine>();
        // The machine starts in its first state, and only that state has transitions. The clip
        // lengths 2.5, 4, 1 and 3 all differ, so the length of the current state tells which one
        // is playing.
        machine->SetController(Controller(
            R"({ "parameters": [ { "name": "Wave" }, { "name": "Jump" } ], "layers": [ { "states": [
                 { "name": "Super_Zuz_Complete_Mission_Phase_1_Airings", "transitions": [ { "to": "Waving", "when": "Wave" }, { "to": "Jumping", "when": "Jump" } ] },
                 { "name": "Super_Zuz_Complete_Mission_Phase_2_Dance_Loop" }, { "name": "Waving" }, { "name": "Jumping" } ] } ] })",
            {Way("Super_Zuz_Complete_Mission_Phase_1_Airings", 0, 2.5f),
             Way("Super_Zuz_Complete_Mission_Phase_2_Dance_Loop", 0, 4), Way("Waving", 0, 1), Way("Jumping", 0, 3)}));
        return machine;
    }
    static float Length(const StateMachine* machine) { return machine->CurrentState().length; }

    Level level;
};

class TimelineTest : public CutsceneTest {
protected:
    TimelineTest() {
        auto director = Node::Make("Source")->Add<Director>();
        director->timeline = std::make_shared<Timeline>();
        director->timeline->duration = 9;
        // Called by hand, since this timeline is built in code and not read from data.
        director->timeline->OnRead();
        Node* actor = Node::Make("Actor", Node::Make("Stage", director->node));
        actor->Add<ObjectGlobalInfoBase>();
        actor->Add<StateMachine>();
        // Stands for the child that has to give way to the runner's model.
        Node::Make("Placeholder", actor);
        // The template must hold what it needs from the node, which is destroyed right after.
        scene->ReplaceRoot(*director->node);
        DestroyNow(director->node);

        level.runner->Add<FakeRunner>();
        model = AddMachine(Node::Make("Model", level.runner.Get()));
        Node::Make("Body", model->node);
        level.mission = Node::Make("Mission");
    }
    std::shared_ptr<Template> scene = std::make_shared<Template>("End");
    StateMachine* model = nullptr;
};

TEST_F(TimelineTest, TheRunnerPlaysInTheEndOfHisMission) {
    Director* director = TimelineController::PlayTimeline(TimelineType::Mission_1_Saving_Grendo, scene);
    Node* stage = director->node;
    // The stage takes the runner's z and the ground height, but neither his x of 2 nor his height
    // of 7.
    EXPECT_EQ(stage->Position(), Vector3(0, 3, 100));
    EXPECT_EQ(director->Duration(), 9);
    EXPECT_FALSE(level.mission->IsActive());
    EXPECT_TRUE(stage->Find("Stage/Actor/Body"));
    EXPECT_FALSE(stage->Find("Stage/Actor/Placeholder"));
    // The actor has to get the runner's controller, or it could not play his clips. His own model
    // is hidden meanwhile, so he isn't seen twice.
    EXPECT_EQ(stage->Find("Stage/Actor")->Get<StateMachine>()->Controller(), model->Controller());
    EXPECT_FALSE(model->node->IsActive());

    // The last pose is taken as long before the end as the runner's clips last.
    RunFrames(24, 0.1f);
    EXPECT_TRUE(stage->Child(0)->IsActive());
    RunFrames(3, 0.1f);
    EXPECT_FALSE(stage->Child(0)->IsActive());
    EXPECT_NEAR(stage->Angles().x, 15, 1e-3f);
}

TEST_F(TimelineTest, OtherEndsLeaveTheRunnerAlone) {
    Director* director = TimelineController::PlayTimeline(TimelineType::None, scene);
    EXPECT_TRUE(level.mission->IsActive() && model->node->IsActive());
    EXPECT_TRUE(director->node->Find("Stage/Actor/Placeholder"));

    LogCapture log;
    // Counted before the failing calls: an instance made from the template without a director must
    // be gone again when the call returns.
    size_t before = World::Roots().size();
    EXPECT_EQ(TimelineController::PlayTimeline(TimelineType::Mission_1_Saving_Grendo, nullptr), nullptr);
    EXPECT_EQ(TimelineController::PlayTimeline(TimelineType::Mission_1_Saving_Grendo, std::make_shared<Template>("Empty")),
              nullptr);
    EXPECT_EQ(log.Count("there is no director"), 2);
    EXPECT_EQ(World::Roots().size(), before);
    // A call that fails must leave the level untouched, or the mission would vanish with no scene
    // to replace it.
    EXPECT_TRUE(level.mission->IsActive());
}

TEST_F(TimelineTest, EndsWithItsScene) {
    Director* director = TimelineController::PlayTimeline(TimelineType::Mission_1_Saving_Grendo, scene);
    DestroyNow(director->node);
    LogCapture log;
    // Four seconds go past the moment at 2.5 when the last pose is due. That step must not touch
    // the destroyed scene or log anything.
    RunFrames(40, 0.1f);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(CutsceneTest, EventsSetTriggersAndParents) {
    Node* root = Node::Make("Root");
    // The tree is Root with Middle and Outside, Inner under Middle, and Below under Inner. The
    // events sit on Inner, so there is a machine beside its branch, one on it and one below it.
    Node* inner = Node::Make("Inner", Node::Make("Middle", root));
    StateMachine *outside = AddMachine(Node::Make("Outside", root)), *own = AddMachine(inner),
                 *below = AddMachine(Node::Make("Below", inner));
    auto* events = inner->Add<TimelineEvents>();
    own->SetTrigger("Jump");
    below->SetTrigger("Jump");
    // Only Inner's own machine gets this trigger and goes to Waving, 1 second long. The one below
    // follows the Jump set by hand, 3 seconds long.
    CallByName(events, "SetTrigger", {.text = "Wave"});
    RunFrames(3);
    EXPECT_EQ(Length(own), 1);
    EXPECT_EQ(Length(below), 3);
    // A name that no machine knows must do no harm.
    events->SetTriggerForAllAnimators("Nothing");
    events->SetTriggerForAllAnimators("Jump");
    RunFrames(3);
    // The call reaches beyond Inner's branch, up to the whole tree. It also proves that Wave never
    // came here, as there is no way from Waving to Jumping.
    EXPECT_EQ(Length(outside), 3);

    inner->SetPosition({1, 2, 3});
    root->SetPosition({5, 5, 5});
    // Read only after the root has moved and carried Inner along. Both changes of parent must then
    // keep this world position.
    const Vector3 place = inner->Position();
    events->SetParentToRoot();
    EXPECT_EQ(inner->Parent(), root);
    events->target = outside->node;
    events->SetObjectToTarget();
    EXPECT_EQ(inner->Parent(), outside->node);
    // Nobody has set the child here, so the node of the events itself is used.
    EXPECT_EQ(events->childObject, inner);
    EXPECT_LT(glm::distance(inner->Position(), place), 1e-4f);
}

TEST_F(CutsceneTest, TheFlightHasCamerasOfItsOwn) {
    MainBase::ActiveCamera = Node::Make("Active")->Add<Camera>();
    Node* place = Node::Make("Cutscene");
    auto* cutscene = place->Add<CutsceneCameraController>();
    cutscene->cutsceneCamera = Node::Make("Eye");
    auto* camera = cutscene->cutsceneCamera->Add<Camera>();
    for (Ref<VirtualCamera>* view : {&cutscene->virtualCamOne, &cutscene->virtualCamTwo}) {
        Node* made = Node::Make("View");
        made->Add<CameraFraming>()->distance = 10;
        *view = made->Add<VirtualCamera>();
    }
    Node* second = cutscene->virtualCamTwo->node;
    // Off at first: its being off is what lets the first activation place it.
    second->SetActive(false);
    RunFrames();
    EXPECT_FALSE(place->IsActive()) << "it waits";

    cutscene->ActivateSuperHeroCutScene();
    EXPECT_TRUE(place->IsActive());
    EXPECT_EQ(second->Position(), Vector3(0, 30, -5));
    cutscene->ChangeCamera();
    EXPECT_EQ(MainBase::ActiveCamera, camera);
    // Moves the active camera away, so that a second placing of the view from it would show.
    MainBase::ActiveCamera->node->SetPosition({9, 9, 9});
    cutscene->ActivateSuperHeroCutScene();
    EXPECT_EQ(second->Position(), Vector3(0, 30, -5)) << "the second view is on";

    // The runner stands where the framing says.
    auto* framing = second->Get<CameraFraming>();
    for (auto [height, screenY] : {std::pair{1.0f, 1.0f}, {0.2f, 0.2f}, {0.5f, 0.5f}}) {
        framing->screenY = height;
        // The framing computes with the view's field of view, so the real camera needs the same
        // one, or the runner would appear at another height.
        camera->fieldOfView = cutscene->virtualCamTwo->fieldOfView;
        camera->SetAspect(1);
        camera->node->SetPosition(framing->Place(*cutscene->virtualCamTwo, second->Position()));
        // In the viewport the runner has to be in the middle across, at the height that was asked
        // for, and 10 units deep, which is the framing's distance.
        const Vector3 seen = camera->WorldToViewport(level.runner->Position());
        EXPECT_LT(glm::distance(seen, {0.5f, screenY, 10}), 1e-3f) << height;
    }
    cutscene->FlipCamera();
    EXPECT_EQ(framing->screenY, 0.2f);
    cutscene->EndSuperHeroCutScene();
    // The second view is a root of its own, so switching the cutscene off would not reach it.
    EXPECT_FALSE(place->IsActive() || second->IsActive());
}

TEST_F(CutsceneTest, ThePicturesComeInTurn) {
    Node* place = Node::Make("Cutscene");
    // Switched off before the component is added, so that it first becomes active with its
    // renderer and pictures in place.
    place->SetActive(false);
    auto* cutscene = place->Add<CutsceneCameraController>();
    cutscene->BGEffectRenderer = Node::Make("Surface")->Add<MeshRenderer>();
    for (int i = 0; i < 3; i++) cutscene->BGImages.push_back(std::make_shared<Texture>(Picture(1, 1)));
    place->SetActive(true);
    // The first change shows picture 1, not 0, and after the last picture the turn begins again at
    // 0.
    for (int index : {1, 2, 0, 1}) {
        cutscene->ChangeBGImage();
        EXPECT_EQ(cutscene->BGEffectRenderer->SharedMaterial()->MainTexture(), cutscene->BGImages[index]);
    }
}

}  // namespace
}  // namespace game
