/*
 * Checks what a clip writes to nodes and components, how it goes between keys, when its events are
 * called and how ClipPlayer runs it. Clips come from short JSON texts or, in the last test, from a
 * model's channels. Tests about poses use PoseAt, which needs no frame; those about time and
 * events run frames, where the first one after Play shows the start and the following ones move
 * on.
 */
#include "engine/animation/ClipPlayer.h"
#include "engine/graphics/ModelClip.h"
#include "tests/engine/animation/Fixture.h"

namespace engine {
namespace {

class Clips : public AnimationTest {
protected:
    Node* panel = Node::Make("Panel");
    Node* star = Node::Make("Star", panel);
    Lamp* lamp = star->Add<Lamp>();
    ClipPlayer* player = panel->Add<ClipPlayer>();

    // Takes seconds and turns them into the share of the clip that the player expects. Sample
    // writes the pose at once, so a test can read it on the next line.
    void PoseAt(const std::shared_ptr<AnimationClip>& clip, float seconds) {
        player->clip = clip;
        player->Play();
        player->SetNormalizedTime(seconds / clip->length);
        player->Sample();
    }
};

TEST_F(Clips, WriteOnlyWhatTheyHaveTracksFor) {
    auto clip = Clip("All", R"({ "tracks": [
        { "node": "Star", "value": "position.y", "between": "Linear", "keys": [[0, 0], [1, 10]] },
        { "node": "Star", "value": "rotation", "between": "Linear", "keys": [[0, 0, 0, 0], [1, 0, 0, 720]] },
        { "node": "Star", "value": "scale", "between": "Step", "keys": [[0, 1], [0.5, 3]] },
        { "node": "Star", "value": "Lamp.power", "keys": [[0, 0], [1, 8]] },
        { "node": "Star", "value": "Lamp.on", "keys": [[0, 0], [0.6, 1]] },
        { "node": "Star", "value": "Lamp.step", "between": "Linear", "keys": [[0, 0], [1, 5.2]] },
        { "node": "Star", "value": "Lamp.color.a", "between": "Linear", "keys": [[0, 1], [1, 0]] },
        { "node": "Star", "value": "Lamp.shine.range", "between": "Linear", "keys": [[0, 0], [1, 4]] },
        { "node": "Elsewhere", "value": "position", "keys": [[0, 0, 0, 0]] },
        { "node": "Star", "value": "Lamp.text", "keys": [[0, 0]] },
        { "node": "Star", "value": "Lamp.nothing", "keys": [[0, 0]] } ] })");
    // Values that no track names, so that x and z, and the red, green and blue of the lamp, must
    // come through unchanged.
    star->SetLocalPosition({7, 7, 7});
    lamp->color = {0.1f, 0.2f, 0.3f, 0.4f};
    LogCapture log;
    PoseAt(clip, 0.5f);
    EXPECT_EQ(star->LocalPosition(), Vector3(7, 5, 7));
    // Halfway to 720 degrees is a full turn, which looks like none. The angles are blended as
    // numbers, so turns of more than half a circle are kept.
    EXPECT_LT(Angle(star->LocalRotation(), NoRotation), 0.1f);
    EXPECT_EQ(star->LocalScale(), Vector3(3));
    EXPECT_FLOAT_EQ(lamp->power, 4);
    // A bool keeps the value of the last key until the next one is reached, at 0.6 s.
    EXPECT_FALSE(lamp->on);
    // Halfway to 5.2 is 2.6, and a whole number takes the nearest, 3.
    EXPECT_EQ(lamp->step, 3);
    EXPECT_EQ(lamp->color, (Color{0.1f, 0.2f, 0.3f, 0.5f}));
    EXPECT_FLOAT_EQ(lamp->shine.range, 2);
    // 4 + 2: the component hears of new fields after both power and range are written.
    EXPECT_FLOAT_EQ(lamp->shown, 6);

    PoseAt(clip, 0.6f);
    EXPECT_TRUE(lamp->on);
    // Three tracks find no target: a missing node, a text, and a field that isn't there. The
    // second pose doesn't report them again.
    EXPECT_EQ(log.Count("\n"), 1) << "one line for all that leads nowhere";
}

TEST_F(Clips, TurnAboutOneAxis) {
    auto clip = Clip("Wheel", R"({ "tracks": [
        { "node": "Star", "value": "rotation.z", "between": "Linear", "keys": [[0, 0], [1, -360]] } ] })");
    PoseAt(clip, 0.75f);
    // 0.75 * -360 = -270. Blending the end rotations instead would stand still, as 0 and -360 are
    // the same one.
    EXPECT_LT(Angle(star->LocalRotation(), AngleAxis(-270, {0, 0, 1})), 0.1f);
}

TEST_F(Clips, SmoothTracksKeepBetweenTheirKeys) {
    auto pop = Clip(
        "Pop", R"({ "tracks": [ { "node": "Star", "value": "Lamp.power", "keys": [[0, 0], [1, 10], [1.1, 10], [2, 4]] } ] })");
    float before = 0;
    for (float time = 0; time <= 2; time += 0.01f) {
        PoseAt(pop, time);
        // A curve through 10, 10 and 4 could easily swing above 10 between the two equal keys;
        // this one must not.
        EXPECT_LE(lamp->power, 10.0001f);
        // The steepest stretch averages 10 a second, or 0.1 a step; 0.2 leaves room for a smooth
        // curve but not for a jump.
        EXPECT_LT(std::abs(lamp->power - before), 0.2f) << "jumps at " << time;
        before = lamp->power;
    }
    EXPECT_NEAR(before, 4, 0.01f);

    // A loop goes through its seam without a halt.
    auto swing = Clip("Swing", R"({ "loop": true, "tracks": [
        { "node": "Star", "value": "Lamp.power", "keys": [[0, 0], [1, 1], [3, -1], [4, 0]] } ] })");
    PoseAt(swing, 3.99f);
    // With a slope near 1 through the seam the value is about -0.01. A curve that came to rest
    // there would only be at about -0.0003.
    EXPECT_LT(lamp->power, -0.005f);
    PoseAt(swing, 0.01f);
    EXPECT_GT(lamp->power, 0.005f);
}

TEST_F(Clips, TellWhatIsWrongWithATrack) {
    struct {
        const char *track, *message;
    } cases[] = {
        {R"({ "value": "position", "keys": [[0, 1]] })", "number of parts"},
        {R"({ "value": "position.w", "keys": [[0, 1]] })", "no such part"},
        {R"({ "value": "size", "keys": [[0, 1]] })", "no such value"},
        {R"({ "value": "scale", "keys": [] })", "no keys"},
        {R"({ "value": "scale", "keys": [[1, 1], [0, 2]] })", "forward"},
    };
    for (const auto& [track, message] : cases) {
        LogCapture log;
        auto clip =
            Clip("Broken", fmt::format(R"({{ "tracks": [ {}, {{ "value": "position.x", "keys": [[0, 3]] }} ] }})", track));
        EXPECT_EQ(log.Count(message), 1) << track;
        // Clears what the case before wrote, so the 3 below is from this clip.
        panel->SetLocalPosition({0, 0, 0});
        PoseAt(clip, 0);
        EXPECT_EQ(panel->LocalPosition().x, 3) << "the other tracks still play";
    }
}

TEST_F(Clips, CallEachEventOnceWhenItIsPassed) {
    // The events stand out of order on purpose: they must be called by time, not by their place in
    // the list.
    auto events = [](bool loop) {
        return Clip("Events", fmt::format(R"({{ "length": 1, "loop": {}, "events": [
            {{ "time": 1, "node": "Star", "call": "Hear", "argument": "end" }},
            {{ "time": 0, "node": "Star", "call": "Hear", "argument": "start" }},
            {{ "time": 0.4, "node": "Star", "call": "HearNumber", "argument": 7 }} ] }})",
                                          loop));
    };
    struct {
        bool loop;
        float frame;
        int frames;
        const char* heard;
    } cases[] = {
        {false, 0.3f, 10, "start 7 end "},
        {false, 0.25f, 10, "start 7 end "},  // a frame ends exactly at the clip's end
        {false, 5, 2, "start 7 end "},
        {true, 0.3f, 7, "start 7 end start 7 end start "},
        {true, 2.5f, 1, "start 7 end start 7 end start 7 "},
    };
    for (auto [loop, frame, frames, heard] : cases) {
        player->clip = events(loop);
        lamp->heard.clear();
        player->Play();
        RunFrames(1, 0.01f);
        EXPECT_EQ(lamp->heard, "start ");
        // Longer frames than the scaled time allows.
        player->unscaledTime = true;
        // Seven frames of 0.3 s end at 2.1 s, just past the second seam, so a third "start" is
        // heard but no third 7. The single frame of 2.5 s passes two whole rounds and the 7 at 2.4
        // s, and none may be left out.
        RunFrames(frames, frame);
        EXPECT_EQ(lamp->heard, heard) << frame << " " << loop;
    }

    lamp->heard.clear();
    player->callsEvents = false;
    player->Play();
    RunFrames(10, 0.3f);
    EXPECT_EQ(lamp->heard, "");
}

TEST_F(Clips, AnEventMayEndThePlayer) {
    // On the panel itself, as events without a node call the components beside the player.
    panel->Add<Lamp>();
    player->clip = Clip("Last", R"({ "length": 1, "tracks": [ { "value": "active", "keys": [[0, 1], [1, 0]] } ],
        "events": [ { "time": 0.5, "call": "End" }, { "time": 0.6, "call": "Hear", "argument": "too late" } ] })");
    player->Play();
    Ref<Node> ended = panel;
    // The frame from 0.3 to 0.6 s holds both events. The first destroys the node and the player
    // with it, so the player must not touch itself or call the second afterwards.
    RunFrames(5, 0.3f);
    EXPECT_FALSE(ended);

    Node* other = Node::Make("Other");
    other->Add<ClipPlayer>()->clip = Clip("Lost", R"({ "events": [ { "time": 0, "call": "Nobody" } ] })");
    other->Get<ClipPlayer>()->Play();
    LogCapture log;
    RunFrames();
    EXPECT_EQ(log.Count("Nobody"), 1);
}

TEST_F(Clips, PlayToTheirLastPose) {
    auto way = Way("Way", 0, 1), back = Way("Back", 5, 1);
    player->clip = way;
    player->clips = {back};
    EXPECT_FALSE(player->Play("Unknown"));
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_TRUE(player->Play());
    RunFrames(1, 0.25f);
    EXPECT_EQ(panel->LocalPosition().x, 0) << "the first frame shows the start";
    // 3 * 0.25 s at one unit a second gives 0.75. The next three frames would reach 1.5 s, but the
    // clip and PlayedTime stop at 1.
    RunFrames(3, 0.25f);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_FLOAT_EQ(panel->LocalPosition().x, 0.75f);
    RunFrames(3, 0.25f);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_FLOAT_EQ(panel->LocalPosition().x, 1);
    EXPECT_EQ(player->PlayedTime(), 1);

    EXPECT_TRUE(player->Play("Back"));
    RunFrames(2, 0.25f);
    DestroyNow(player);
    RunFrames(2, 0.25f);
    EXPECT_FLOAT_EQ(panel->LocalPosition().x, 5.25f) << "the pose outlives the player";
}

TEST_F(Clips, TakeAPoseByHandInAFrozenGame) {
    player->clip = Way("Way", 0, 2);
    player->Play();
    RunFrames();
    Time::SetScale(0);
    RunFrames(3);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_EQ(panel->LocalPosition().x, 0);
    // Time stands still, yet a new position has to be shown: half of 2 s at one unit a second is
    // 1.
    player->SetNormalizedTime(0.5f);
    RunFrames();
    EXPECT_EQ(panel->LocalPosition().x, 1);

    // Also when that is asked for after the animation phase.
    struct Late : Component {
        void OnLateUpdate() override { node->Get<ClipPlayer>()->SetNormalizedTime(0.75f); }
    };
    panel->Add<Late>();
    float drawn = 0;
    // Reads the position where drawing would. OnLateUpdate came after the animation phase of this
    // frame, so the pose must be written once more before this point: 0.75 * 2 = 1.5.
    Frame::Join(Phase::Draw, [&] { drawn = panel->LocalPosition().x; });
    RunFrames();
    EXPECT_EQ(drawn, 1.5f);
}

TEST_F(Clips, ComeWithModels) {
    Quaternion half = AngleAxis(180, Up);
    ModelClip model{.name = "Run", .length = 2};
    model.channels = {
        {.path = "Star", .times = {0, 1, 2}, .values = {Vector4(0), Vector4(2, 0, 0, 0), Vector4(0)}},
        {.path = "Star",
         .target = ModelClip::Target::Rotation,
         .times = {0, 2},
         .values = {Vector4(0, 0, 0, 1), Vector4(half.x, half.y, half.z, half.w)}},
        {.path = "Star",
         .target = ModelClip::Target::Scale,
         .between = ModelClip::Between::Cubic,
         .times = {0, 2},
         .values = {Vector4(0), Vector4(1), Vector4(2), Vector4(2), Vector4(5), Vector4(0)}},
    };
    auto clip = AnimationClip::FromModel(model);
    EXPECT_EQ(clip->name, "Run");
    PoseAt(clip, 0.5f);
    EXPECT_EQ(star->LocalPosition(), Vector3(1, 0, 0));
    PoseAt(clip, 1);
    EXPECT_NEAR(Angle(star->LocalRotation(), NoRotation), 90, 0.01f);
    // Cubic keys hold three values: the slope coming in, the value and the slope going out. Here
    // that is 1 leaving with slope 2 and 5 arriving with slope 2; equal slopes cancel in the
    // middle, which leaves (1 + 5) / 2 = 3.
    EXPECT_NEAR(star->LocalScale().x, 3, 1e-5f);
}

}  // namespace
}  // namespace engine
