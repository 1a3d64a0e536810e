/*
 * Checks a particle system by the pixels it draws and the particles it counts. The fixture puts
 * one white effect before a camera, and the tests then change its public fields. Simulate takes
 * the effect straight to a given age and leaves it standing there, while Play needs RunFrames to
 * move it on. Pixels are probed at places in world units around the origin, so a particle's
 * position and size tell which probes it must cover.
 */
#include "engine/graphics/ParticleSystem.h"

#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

class ParticleTest : public GraphicsTest {
protected:
    ParticleTest() {
        MakeCamera();
        system = Node::Make("Effect")->Add<ParticleSystem>();
        // Culling is off so that a particle seen from behind is drawn as well; otherwise the tests
        // that turn the node or the camera could miss it.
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
    // Simulating the parent takes the child system along: 50 a second for 0.1 s makes 5.
    EXPECT_EQ(below->ParticleCount(), 5);
    Picture once = Look();
    // If a simulation went on from the last one, the effect would now be 0.4 s old and look
    // different. Equal pixels also require the random choices to repeat.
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
    // Neither Clear nor Play on the parent reaches the child, which keeps the 5 particles of its
    // last simulation.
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
    // At least 20, not exactly, because the fixture's rate of 100 still adds particles to the
    // burst.
    EXPECT_GE(system->ParticleCount(), 20);
    system->node->SetActive(false);
    // Switching the node off must drop the living particles, and with playsWhenEnabled unset
    // nothing new may start, so the picture stays black.
    system->node->SetActive(true);
    EXPECT_EQ(Look().pixels, Picture(Size, Size, Black).pixels);

    system->Play();
    // The last particle is born by 0.1 s and lives 0.5 s, so after 0.6 s the effect is empty and
    // no longer playing.
    RunFrames(60);
    EXPECT_EQ(system->ParticleCount(), 0);
    EXPECT_FALSE(system->IsPlaying());
    Time::SetScale(0);
    RunFrames();
    system->Play();
    RunFrames(5);
    // Even a burst due at time 0 waits until time moves.
    EXPECT_EQ(system->ParticleCount(), 0) << "time stands still";
}

TEST_F(ParticleTest, GoesOnAfterASimulation) {
    auto* second = system->node->Add<ParticleSystem>();
    for (ParticleSystem* burst : {system, second}) {
        burst->loops = false;
        burst->duration = 0.01f;
        burst->rate = 0;
        burst->bursts = {{0, 7}};
        burst->life = {0.1f, 0.1f};
        // One step of 1/60 s is longer than the duration of 0.01 s, so the burst is already out
        // and emission is over before Play is called.
        burst->Simulate(1 / 60.0f);
        burst->Play();
    }
    RunFrames(2);
    // Play carries on from the simulated state; a fresh start would add a second burst and give
    // 14.
    EXPECT_EQ(system->ParticleCount(), 7);
    EXPECT_EQ(second->ParticleCount(), 7);
    RunFrames(10);
    // The first system was already playing when the second on the same node was simulated. Had
    // that stopped it, its 7 particles would never age and would still be here.
    EXPECT_EQ(system->ParticleCount(), 0) << "the second one's simulation leaves it alone";
    EXPECT_EQ(second->ParticleCount(), 0);
    system->Play();
    RunFrames();
    EXPECT_EQ(system->ParticleCount(), 7) << "it was over";
}

TEST_F(ParticleTest, FacesTheCameraItsFlightOrTheSky) {
    system->speed = {};
    system->rate = 0;
    system->source = ParticleSource::Box;
    // A box without extent puts the single particle exactly at the node, so the probes below can
    // rely on its place.
    system->sourceSize = {0, 0, 0};
    system->bursts = {{0, 1}};
    system->size = {0.4f, 0.4f};
    system->node->SetAngles({-90, 0, 0});  // sends them upwards
    // Stretch works with speed: 0.01 times 100 gives a long particle along its flight, while a
    // speed of 0 leaves it square though it has no direction. A particle lying on the ground is
    // edge-on to a level camera and shows just from above.
    struct {
        ParticleFacing facing;
        float speed, stretch, cameraPitch;
        bool seen, isLong;
    } cases[] = {{ParticleFacing::Camera, 0.01f, 100, 0, true, false},
                 {ParticleFacing::Flight, 0.01f, 100, 0, true, true},
                 {ParticleFacing::Flight, 0, 100, 0, true, false},
                 {ParticleFacing::Ground, 0, 0, 0, false, false},
                 {ParticleFacing::Ground, 0, 0, 90, true, false}};
    Camera* camera = Camera::Active().front();
    for (auto& [facing, speed, stretch, pitch, seen, isLong] : cases) {
        SCOPED_TRACE(fmt::format("{} {} {}", NameOf(facing), speed, pitch));
        system->facing = facing;
        system->speed = {speed, speed};
        system->stretch = stretch;
        system->Simulate(0.01f);
        camera->node->SetAngles({pitch, 0, 0});
        // Backing off 10 units against its own view keeps the origin in the middle of the picture
        // at either pitch.
        camera->node->SetPosition(camera->node->Forward() * -10.0f);
        Picture picture = Look();
        // The particle reaches 0.2 from its middle. The first probe is inside that, the second is
        // met only if it is stretched upwards, and the third lies beside it in either case.
        EXPECT_EQ(At(picture, 0.15f, 0.1f), seen ? White : Black);
        EXPECT_EQ(At(picture, 0, 0.6f), isLong ? White : Black);
        EXPECT_EQ(At(picture, 0.3f, 0), Black);
    }
}

TEST_F(ParticleTest, ShowsOnePictureOfASheetOrAllInTurn) {
    Picture sheet(2, 1);
    sheet.pixels = {Red, Green};
    auto material = std::make_shared<Material>(Material::Particles()->GetShader());
    material->SetMainTexture(std::make_shared<Texture>(sheet));
    system->SetSharedMaterial(material);
    system->sheetColumns = 2;
    system->rate = 0;
    system->speed = {};
    system->source = ParticleSource::Point;
    system->bursts = {{0, 1}};
    system->size = {3, 3};
    system->life = {1, 1};
    for (int shown : {-1, 0, 1}) {
        // A negative number runs through the sheet over the particle's life, while 0 or 1 holds
        // that picture. With a life of 1 s, age 0.1 falls in the first half, red, and 0.9 in the
        // second, green.
        system->sheetPicture = shown;
        for (float time : {0.1f, 0.9f}) {
            system->Simulate(time);
            bool second = shown < 0 ? time > 0.5f : shown == 1;
            EXPECT_EQ(At(Look(), 0, 0), second ? Green : Red) << shown << " " << time;
        }
    }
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
            // From rest, gravity 10 takes a particle 0.5 * 10 * 0.3 * 0.3 = 0.45 down, the height
            // of the second probe. A fall along the node's own axes would miss it once the node is
            // turned.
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
        // The node moves after the simulation, so particles in the world stay at 0 and the others
        // go along to 0.7.
        system->node->SetPosition({0.7f, 0, 0});
        Picture picture = Look();
        EXPECT_EQ(At(picture, 0, 0), inWorld ? White : Black);
        EXPECT_EQ(At(picture, 0.7f, 0), inWorld ? Black : White);
    }
}

}  // namespace

}  // namespace engine
