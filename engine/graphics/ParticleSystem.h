// ParticleSystem: many small pictures that fly, an effect. Systems below its node belong to it.
//
// Runs on scaled time. An effect that is activated again shows nothing of its former life.
#pragma once

#include <vector>

#include "engine/core/Curve.h"
#include "engine/core/Enum.h"
#include "engine/graphics/Renderer.h"

namespace engine {

ENGINE_ENUM(ParticleSource, uint8_t, Point, Sphere, Cone, Box)
// Towards the camera; so, but along its flight; flat on the ground.
ENGINE_ENUM(ParticleFacing, uint8_t, Camera, Flight, Ground)

class ParticleSystem final : public Renderer {
public:
    struct Range {  // each particle takes a value between them
        float from = 0, to = 0;
        FIELDS(from, to)
    };
    struct Burst {
        float time = 0;
        int count = 0;
        FIELDS(time, count)
    };
    struct ColorKey {
        float time = 0;  // share of its life, 0 to 1
        Color color;
        FIELDS(time, color)
    };

    float duration = 5;  // seconds in which it sends particles out
    bool loops = true;
    bool playsWhenEnabled = true;
    bool inWorld = false;  // particles stay behind when the node moves
    int limit = 1000;      // of particles at once

    float rate = 10;  // a second
    std::vector<Burst> bursts;
    // Point and sphere send them out in all directions, cone and box along the node's forward axis.
    ParticleSource source = ParticleSource::Cone;
    Vector3 sourceSize{1};  // box: half its size; sphere and cone: x is the radius
    float coneAngle = 25;   // degrees between axis and side

    Range life{5, 5}, speed, size{1, 1};
    Range angle;              // degrees
    Range turning;            // degrees a second
    Color color, otherColor;  // each particle is a mixture
    float gravity = 0;        // downwards, units a second squared
    float drag = 0;           // share of the speed that is lost in a second
    Curve sizeOverLife;       // factor over the share of life; without keys 1
    std::vector<ColorKey> colorOverLife;
    // The texture is a sheet of pictures, the first one left above, number 0. Each particle shows all in its life, or only one.
    int sheetColumns = 1, sheetRows = 1, sheetPicture = -1;
    ParticleFacing facing = ParticleFacing::Camera;
    float stretch = 0;  // seconds of flight by which it is longer than its size, when it faces that way

    FIELDS_OF(Renderer, duration, loops, playsWhenEnabled, inWorld, limit, rate, bursts, source, sourceSize, coneAngle, life,
              speed, size, angle, turning, color, otherColor, gravity, drag, sizeOverLife, colorOverLife, sheetColumns, sheetRows,
              sheetPicture, facing, stretch)
    OPERATIONS(Play, Stop, Clear)

    // Goes on from where it is, or begins anew after its end. Leaves the systems below alone.
    void Play();
    void Stop();   // sends no more out; those that fly end their life
    void Clear();  // leaves the systems below alone
    // Restarts, with all on nodes below, and stands still as it is after these seconds.
    void Simulate(float seconds);

    bool IsPlaying() const { return playing; }
    int ParticleCount() const { return static_cast<int>(particles.size()); }

    Bounds WorldBounds() const override;
    void OnEnable() override;

    void OnDisable() override;
    // Called by the frame.
    static void AdvanceAll(float seconds);

protected:
    void Draw(DrawList& list) override;
    const std::shared_ptr<Material>& StandardMaterial() const override { return Material::Particles(); }

private:
    struct Particle {
        Vector3 position, velocity;  // in the world or at the node
        float age, life, size, angle, turning;
        Color color;
    };
    void Restart();
    void Advance(float seconds);
    void SimulateAlone(float seconds);
    void Send(float seconds);
    void Emit(int count, float seconds);
    void Place(Particle& particle);
    struct Axes {
        Vector3 right, up;  // as long as half the picture
    };
    Axes AxesOf(const Particle& particle, const DrawList& list, float half) const;
    Color ColorAt(float share) const;
    float Random();
    float Random(Range range) { return range.from + (range.to - range.from) * Random(); }
    Vector3 RandomInSphere();

    std::vector<Particle> particles;
    float time = 0, due = 0;  // due: the part of a particle that the rate has brought up
    bool playing = false, sending = false;
    bool held = false;  // stands still after a simulation
    uint32_t seed = 0, random = 0;
};

}  // namespace engine
