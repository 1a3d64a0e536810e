#include "engine/animation/Director.h"
#include "engine/animation/StateMachine.h"
#include "tests/engine/animation/Fixture.h"

namespace engine {
namespace {

class Timelines : public AnimationTest {
protected:
    Node* scene = Node::Make("Scene");
    Node* actor = Node::Make("Actor", scene);
    Node* confetti = Node::Make("Confetti", scene);
    Director* director = scene->Add<Director>();

    static std::shared_ptr<Timeline> Make(std::string_view json, const std::shared_ptr<AnimationClip>& clip = nullptr) {
        auto timeline = std::make_shared<Timeline>();
        OverwriteFromJson(*timeline, json);
        for (Timeline::Part& part : timeline->clips) part.clip = clip;
        timeline->OnRead();
        return timeline;
    }
};

TEST_F(Timelines, PlayTheirPartsInTime) {
    Lamp* lamp = confetti->Add<Lamp>();
    // The actor's own machine moves it as well: the timeline has the last word.
    actor->Add<StateMachine>()->SetController(
        Controller(R"({ "layers": [ { "states": [ { "name": "Idle", "loop": true } ] } ] })", {Way("Idle", -50, 1)}));
    director->timeline = Make(R"({
        "clips": [ { "node": "Actor", "start": 1 }, { "node": "Actor", "start": 3, "length": 0.5 }, { "node": "Nobody" } ],
        "tracks": [ { "node": "Confetti", "value": "active", "keys": [[0, 0], [2, 1]] } ],
        "events": [ { "time": 0, "node": "Confetti", "call": "Hear", "argument": "start" },
                    { "time": 4, "node": "Confetti", "call": "Hear", "argument": "end" } ] })",
                              Way("Walk", 10, 1));
    EXPECT_EQ(director->Duration(), 4);
    RunFrames();
    EXPECT_TRUE(confetti->IsActive()) << "nothing happens before it plays";

    director->Play();
    struct {
        float time, x;
        bool active;
    } cases[] = {{0, -50, false},   {0.5f, -50, false},    {1.5f, 10.5f, false},
                 {2.25f, 11, true}, {3.25f, 10.25f, true}, {3.75f, 10.5f, true}};
    float time = 0;
    for (auto [at, x, active] : cases) {
        // In steps of an eighth of a second, except for the first pose.
        for (; time < at; time += 0.125f) RunFrames(1, 0.125f);
        if (at == 0) RunFrames(1, 0.125f);
        if (x > 0) EXPECT_FLOAT_EQ(actor->LocalPosition().x, x) << at;
        EXPECT_EQ(confetti->IsActive(), active) << at;
    }
    EXPECT_EQ(lamp->heard, "start ");
    RunFrames(5, 0.125f);
    EXPECT_EQ(lamp->heard, "start end ");
}

}  // namespace
}  // namespace engine
