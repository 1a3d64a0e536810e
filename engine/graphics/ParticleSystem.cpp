/*
 * Moves and draws the particles of an effect on the processor. An enabled system stands in a
 * shared list, through which AdvanceAll passes the frame's seconds to those that are playing.
 * Advance ages and moves the living particles, then Send works out from rate and bursts how many
 * new ones are due, and Emit and Place create them. Draw turns the living ones into a quad each.
 * Random numbers come from a state that Restart sets back to the seed, so a simulation can be
 * repeated.
 */
#include "engine/graphics/ParticleSystem.h"

#include <numbers>
#include <utility>

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

std::vector<ParticleSystem*>& Active() {
    static auto* all = new std::vector<ParticleSystem*>;  // systems may end after all statics
    return *all;
}

Color Mixed(const Color& a, const Color& b, float share) {
    return {Lerp(a.r, b.r, share), Lerp(a.g, b.g, share), Lerp(a.b, b.b, share), Lerp(a.a, b.a, share)};
}

}  // namespace

// OnDisable leaves the old seed in random, so adding the Id again gives the next life another
// seed: with Id 7, first 7, then 14.
void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    Active().push_back(this);
    seed = random + static_cast<uint32_t>(Id());  // each life has its own look
    Restart();
    if (playsWhenEnabled) Play();
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    std::erase(Active(), this);
    Restart();
}

// The loop runs over the shared list itself, so nothing in Advance may enable or disable a system.
void ParticleSystem::AdvanceAll(float seconds) {
    for (ParticleSystem* system : Active())
        if (system->playing) system->Advance(seconds);
}

void ParticleSystem::Restart() {
    particles.clear();
    time = due = 0;
    playing = sending = held = false;
    random = seed;
}

// After a simulation that left particles, this resumes with sending as it was, so an effect that
// had stopped sending just plays out. Otherwise sending starts again, from time 0 if a system that
// doesn't loop had reached its end.
void ParticleSystem::Play() {
    playing = true;
    if (std::exchange(held, false) && !particles.empty()) return;
    if (!loops && time >= duration) time = due = 0;
    sending = true;
}

// playing stays as it is, so Advance goes on moving the remaining particles and ends it with the
// last one.
void ParticleSystem::Stop() {
    sending = held = false;
}

void ParticleSystem::Clear() {
    particles.clear();
}

void ParticleSystem::Simulate(float seconds) {
    SimulateAlone(seconds);
    // SimulateAlone rather than Simulate, which would run deeper systems again for each system
    // above them.
    for (const Node* child : node->Children())
        for (ParticleSystem* system : child->GetAllBelow<ParticleSystem>(true)) system->SimulateAlone(seconds);
}

void ParticleSystem::SimulateAlone(float seconds) {
    constexpr float step = 1.0f / 60;
    Restart();
    Play();
    // Small steps keep the path close to that of normal play; the last takes the rest. 0.04
    // seconds become two steps of 1/60 and one of about 0.0067.
    for (float left = seconds; left > 0; left -= step) Advance(std::min(left, step));
    playing = false;
    held = true;
}

void ParticleSystem::Advance(float seconds) {
    // The exponential makes drag independent of the step: two half steps slow a particle by the
    // same factor as a whole one.
    float kept = std::exp(-drag * seconds);
    Vector3 fall = (inWorld ? Up : node->DirectionToLocal(Up)) * (gravity * seconds);
    for (size_t i = 0; i < particles.size();) {
        Particle& particle = particles[i];
        particle.age += seconds;
        if (particle.age >= particle.life) {
            // The last particle fills the gap, which avoids shifting the others but changes their
            // order. i stays, since the one moved here has not been advanced yet.
            particle = particles.back();
            particles.pop_back();
            continue;
        }
        particle.velocity -= fall;
        particle.velocity *= kept;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.turning * seconds;
        i++;
    }
    // New particles come after the movement, as Emit already gives them their age within this
    // step.
    if (sending) Send(seconds);
    playing = sending || !particles.empty();
}

// Cuts the step at the end of the duration, so that a loop can start over within it. With a
// duration of 0 the step is 0: bursts and rate yield nothing and sending ends.
void ParticleSystem::Send(float seconds) {
    while (seconds > 0 && sending) {
        float step = std::min(seconds, std::max(duration - time, 0.0f));
        // The start counts and the end doesn't, so a burst on the border of two steps goes out
        // once.
        for (const Burst& burst : bursts)
            if (burst.time >= time && burst.time < time + step) Emit(burst.count, 0);
        // What ToInt leaves over stays in due, so low rates add up over several frames.
        due += rate * step;
        int count = ToInt(due);
        due -= static_cast<float>(count);
        Emit(count, step);
        time += step;
        seconds -= step;
        if (time < duration) continue;
        sending = loops && duration > 0;
        if (sending) time = 0;
    }
}

// Spread over the last seconds.
void ParticleSystem::Emit(int count, float seconds) {
    // Particles beyond the limit are dropped, not sent later. If the limit was lowered below the
    // present number, count is negative and the loop doesn't run.
    count = std::min(count, limit - static_cast<int>(particles.size()));
    for (int i = 0; i < count; i++) {
        Particle particle{
            .life = std::max(Random(life), 0.001f), .size = Random(size), .angle = Random(angle), .turning = Random(turning)};
        // Staggered ages keep a stream even at low frame rates: 4 particles over 0.1 seconds get
        // 0, 0.025, 0.05 and 0.075. A burst passes 0 seconds, so all start together.
        particle.age = seconds * static_cast<float>(i) / static_cast<float>(count);
        particle.color = Mixed(color, otherColor, Random());
        Place(particle);
        particle.position += particle.velocity * particle.age;
        particles.push_back(particle);
    }
}

// Chooses place and direction at the node first; the end turns them into world values if particles
// are to stay behind.
void ParticleSystem::Place(Particle& particle) {
    float pace = Random(speed);
    Vector3 position(0), direction = Forward;
    switch (source) {
        case ParticleSource::Point:
            direction = RandomInSphere();
            break;
        case ParticleSource::Sphere:
            direction = RandomInSphere();
            position = direction * sourceSize.x;
            break;
        case ParticleSource::Cone: {
            // The root spreads particles evenly over the disc; without it they would crowd in the
            // middle. out also sets the tilt, from straight ahead at the centre to coneAngle at
            // the rim. The limit of 89 keeps the tangent finite.
            float turn = Random() * 2 * std::numbers::pi_v<float>, out = std::sqrt(Random());
            Vector3 side(std::cos(turn), std::sin(turn), 0);
            position = side * (out * sourceSize.x);
            direction = Forward + side * (out * std::tan(glm::radians(std::min(coneAngle, 89.0f))));
            break;
        }
        case ParticleSource::Box:
            position = (Vector3(Random(), Random(), Random()) * 2.0f - 1.0f) * sourceSize;
            break;
    }
    float length = glm::length(direction);
    // The direction has any length up to here. A zero one gives a particle at rest instead of a
    // division by zero.
    particle.velocity = length > 0 ? direction * (pace / length) : Vector3(0);
    particle.position = position;
    if (!inWorld) return;
    particle.position = node->PointToWorld(position);
    particle.velocity = node->DirectionToWorld(particle.velocity);
}

float ParticleSystem::Random() {
    // A linear congruential generator: good enough to look at, and the same with each restart.
    random = random * 1664525 + 1013904223;
    // The upper 24 bits fit a float exactly, so the result runs from 0 to just below 1.
    return static_cast<float>(random >> 8) / static_cast<float>(1 << 24);
}

// Draws points in a cube until one lies in the unit ball, about every second one. The length
// varies, so Place divides by it.
Vector3 ParticleSystem::RandomInSphere() {
    Vector3 point;
    do point = Vector3(Random(), Random(), Random()) * 2.0f - 1.0f;
    while (glm::dot(point, point) > 1);
    return point;
}

// Expects keys in ascending time. Before the first and after the last key their own colours hold.
// Between keys at 0.2 and 0.6, a share of 0.3 mixes in a quarter of the later one.
Color ParticleSystem::ColorAt(float share) const {
    if (colorOverLife.empty()) return {};
    const ColorKey* before = &colorOverLife.front();
    for (const ColorKey& key : colorOverLife) {
        if (key.time > share) {
            float length = key.time - before->time;
            return Mixed(before->color, key.color, length > 0 ? (share - before->time) / length : 0);
        }
        before = &key;
    }
    return before->color;
}

Bounds ParticleSystem::WorldBounds() const {
    if (particles.empty()) return {node->Position(), node->Position()};
    Bounds bounds{particles[0].position, particles[0].position};
    float largest = 0;
    for (const Particle& particle : particles) {
        bounds.min = glm::min(bounds.min, particle.position);
        bounds.max = glm::max(bounds.max, particle.position);
        largest = std::max(largest, particle.size + glm::length(particle.velocity) * stretch);
    }
    // The margin is added before Moved, so the node's matrix applies to it as well.
    bounds.min -= largest;
    bounds.max += largest;
    return inWorld ? bounds : Moved(bounds, node->ToWorld());
}

ParticleSystem::Axes ParticleSystem::AxesOf(const Particle& particle, const DrawList& list, float half) const {
    if (facing == ParticleFacing::Flight) {
        Vector3 flight = inWorld ? particle.velocity : node->VectorToWorld(particle.velocity);
        Vector3 side = glm::cross(flight, list.Forward());
        float pace = glm::length(flight), across = glm::length(side);
        // Flight almost along the view, or no movement, gives no usable side, and the picture
        // faces the camera instead. Otherwise size 1, pace 4 and stretch 0.1 give a half length of
        // 0.5 + 0.2, so it is 1.4 long.
        if (across > 1e-4f * pace) return {side * (half / across), flight * (half / pace + stretch / 2)};
    }
    bool lies = facing == ParticleFacing::Ground;
    const Vector3 &right = lies ? engine::Right : list.Right(), &up = lies ? engine::Forward : list.Up();
    float turn = glm::radians(particle.angle), c = std::cos(turn) * half, s = std::sin(turn) * half;
    return {right * c + up * s, up * c - right * s};
}

void ParticleSystem::Draw(DrawList& list) {
    if (particles.empty()) return;
    const Matrix& place = node->ToWorld();
    float scale = inWorld ? 1 : std::abs(node->Scale().x);
    std::span<Vertex2D> corners = list.AddQuads(particles.size(), *SharedMaterial(), nullptr, Vector3(place[3]));
    int columns = std::max(sheetColumns, 1), rows = std::max(sheetRows, 1), pictures = columns * rows;
    Vector2 picture = 1.0f / Vector2(columns, rows);
    for (size_t i = 0; i < particles.size(); i++) {
        const Particle& particle = particles[i];
        float share = particle.age / particle.life;
        float half = particle.size * scale * (sizeOverLife.Keys().empty() ? 1 : sizeOverLife.At(share)) / 2;
        auto [right, up] = AxesOf(particle, list, half);
        Vector3 middle = inWorld ? particle.position : Vector3(place * Vector4(particle.position, 1));
        Color now = ColorAt(share);
        Color32 paint =
            ToColor32({particle.color.r * now.r, particle.color.g * now.g, particle.color.b * now.b, particle.color.a * now.a});
        // Emit can give a very short-lived particle an age beyond its life, so the share may pass
        // 1; the limit then holds the last picture.
        int shown = std::min(sheetPicture >= 0 ? sheetPicture : ToInt(share * static_cast<float>(pictures)), pictures - 1);
        // Pictures count from the top while v runs up. In a sheet of 4 by 2, number 5 is column 1
        // of the lower row, with its corner at (0.25, 0).
        Vector2 corner = Vector2(shown % columns, rows - 1 - shown / columns) * picture;
        for (size_t k = 0; k < 4; k++) {
            // Goes round the quad: (0,0), (0,1), (1,1), (1,0).
            Vector2 side(k > 1, k == 1 || k == 2);
            corners[i * 4 + k] = {.position = middle + right * (side.x * 2 - 1) + up * (side.y * 2 - 1),
                                  .texture = corner + side * picture,
                                  .inside = side,
                                  .color = paint};
        }
    }
}

}  // namespace engine
