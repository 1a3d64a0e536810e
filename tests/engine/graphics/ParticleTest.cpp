#include "engine/graphics/ParticleSystem.h"

#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

class ParticleTest : public GraphicsTest {
protected:
    ParticleTest() {
        MakeCamera();
        system = Node::Make("Effect")->Add<ParticleSystem>();
        system->SetSharedMaterial(Paint(White, "#pragma cull off\n"));
        system->speed = {0.2f, 1};
        system->size = {0.1f, 0.2f};
        system->source = ParticleSource::Sphere;
        system->sourceSize = Vector3(0.1f);
        system->rate = 100;
    }
    ParticleSystem* system;
};

TEST_F(ParticleTest, EachSimulationBeginsAnew) {
    auto* below = Node::Make("Sparks", system->node)->Add<ParticleSystem>();
    below->rate = 50;
    system->Simulate(0.1f);
    EXPECT_EQ(below->ParticleCount(), 5);
    Picture once = Look();
    for (int i = 0; i < 3; i++) system->Simulate(0.1f);
    Picture thrice = Look();
    EXPECT_EQ(once.pixels, thrice.pixels);
    EXPECT_NE(once.pixels, Picture(Size, Size, Black).pixels);

    system->Clear();
    EXPECT_EQ(system->ParticleCount(), 0);
    EXPECT_EQ(below->ParticleCount(), 5);
    system->Play();
    RunFrames(6);
    EXPECT_GT(system->ParticleCount(), 5);
    EXPECT_EQ(below->ParticleCount(), 5) << "it stands still";
}

TEST_F(ParticleTest, ShowsNothingOfItsFormerLife) {
    system->loops = false;
    system->duration = 0.1f;
    system->life = {0.5f, 0.5f};
    system->bursts = {{0, 20}};
    system->playsWhenEnabled = false;
    system->Play();
    RunFrames(3);
    EXPECT_GE(system->ParticleCount(), 20);
    system->node->SetActive(false);
    system->node->SetActive(true);
    EXPECT_EQ(Look().pixels, Picture(Size, Size, Black).pixels);

    system->Play();
    RunFrames(60);
    EXPECT_EQ(system->ParticleCount(), 0);
    EXPECT_FALSE(system->IsPlaying());
    Time::SetScale(0);
    RunFrames();
    system->Play();
    RunFrames(5);
    EXPECT_EQ(system->ParticleCount(), 0) << "time stands still";
}

TEST_F(ParticleTest, FallsHoweverItsNodeIsTurned) {
    system->speed = {};
    system->rate = 0;
    system->bursts = {{0, 9}};
    system->gravity = 10;
    for (bool inWorld : {false, true}) {
        for (float turn : {0.0f, -90.0f, 180.0f}) {
            system->inWorld = inWorld;
            system->node->SetAngles({turn, 0, 0});
            system->Simulate(0.3f);
            Picture picture = Look();
            EXPECT_EQ(At(picture, 0, 0), Black) << inWorld << turn;
            EXPECT_EQ(At(picture, 0, -0.45f), White) << inWorld << turn;
        }
    }
}

TEST_F(ParticleTest, StaysWithTheNodeOrInTheWorld) {
    for (bool inWorld : {false, true}) {
        system->inWorld = inWorld;
        system->speed = {};
        system->rate = 60;
        system->node->SetPosition({0, 0, 0});
        system->Simulate(0.1f);
        system->node->SetPosition({0.7f, 0, 0});
        Picture picture = Look();
        EXPECT_EQ(At(picture, 0, 0), inWorld ? White : Black);
        EXPECT_EQ(At(picture, 0.7f, 0), inWorld ? Black : White);
    }
}

}  // namespace

}  // namespace engine
