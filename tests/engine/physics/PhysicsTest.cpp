/*
 * Checks rays, sweeps, box casts and overlaps against boxes, spheres and capsules. Helpers build a
 * node with one collider; a query then writes its hits, nearest first, into the caller's span and
 * returns their count. Distances, points and normals are compared with values worked out from
 * simple shapes. Further tests cover what surrounds the geometry: rounding, numbers that aren't
 * finite, layers, and a scene that changes between queries.
 */
#include "engine/physics/Physics.h"

#include <gmock/gmock.h>

#include <array>
#include <limits>
#include <numeric>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Template.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

// A mask has one bit for each layer, and -1 sets them all, including bit 31.
constexpr int Everything = -1;

// The position is local to the parent, unlike in the helpers below, which place their node in the
// world.
BoxCollider* Box(std::string_view name, const Vector3& position, const Vector3& size = Vector3(1), Node* parent = nullptr) {
    Node* node = Node::Make(name, parent);
    node->SetLocalPosition(position);
    auto* box = node->Add<BoxCollider>();
    box->SetSize(size);
    return box;
}

SphereCollider* Sphere(const Vector3& position, float radius) {
    Node* node = Node::Make("Sphere");
    node->SetPosition(position);
    auto* sphere = node->Add<SphereCollider>();
    sphere->SetRadius(radius);
    return sphere;
}

CapsuleCollider* Capsule(const Vector3& position, float radius, float height, CapsuleCollider::Direction axis) {
    Node* node = Node::Make("Capsule");
    node->SetPosition(position);
    auto* capsule = node->Add<CapsuleCollider>();
    capsule->SetRadius(radius);
    capsule->SetHeight(height);
    capsule->SetAxis(axis);
    return capsule;
}

std::vector<std::string> NamesOf(std::span<const Hit> hits) {
    std::vector<std::string> names;
    for (const Hit& hit : hits) names.push_back(hit.collider->NodeName());
    return names;
}

// Allows 0.002, since contacts are found with some rounding.
MATCHER_P(Near, expected, "") {
    return glm::distance(arg, Vector3(expected)) < 2e-3f;
}

// The helpers run a query into the shared hits and return just the names. A test can read
// distance, point and normal from hits afterwards, until the next query overwrites them.
class PhysicsTest : public SceneTest {
protected:
    std::vector<std::string> Ray(const Vector3& origin, const Vector3& direction, float length, int mask = Everything) {
        return NamesOf(std::span(hits).first(Physics::Ray(origin, direction, length, mask, hits)));
    }
    // Looks down from y = 50 to -50, so it finds what stands at x and z at any usual height.
    std::vector<std::string> Down(float x, float z) { return Ray({x, 50, z}, -Up, 100); }
    std::vector<std::string> Sweep(const Collider* collider, const Vector3& movement, int mask = Everything) {
        return NamesOf(std::span(hits).first(Physics::Sweep(*collider, movement, mask, hits)));
    }

    // A query reports no more hits than its span has room for, so a test that counts must stay
    // below 40.
    std::array<Hit, 40> hits;
};

TEST_F(PhysicsTest, RaysMeetEachShapeWhereItIs) {
    // Turned by 45 degrees, its edge points at the rays and reaches sqrt(2) = 1.414 from the
    // middle. A ray at x = 1.42 therefore just misses, and one at 0.5 meets a side at z = 10 -
    // 1.414 + 0.5.
    Box("box", {0, 0, 10}, {2, 2, 2})->node->SetAngles({0, 45, 0});
    Sphere({10, 0, 10}, 2);
    Capsule({20, 0, 10}, 1, 6, CapsuleCollider::Direction::X);
    struct Case {
        Vector3 origin, direction;
        float distance;  // negative: no hit
        Vector3 normal;
    };
    float root = std::sqrt(0.5f);
    // Directions needn't have length 1: the first is 3 long, yet its distance is in units. For
    // curved shapes the height follows from Pythagoras: 1 beside the middle of the sphere with
    // radius 2, the surface is sqrt(4 - 1) before it. The capsule's height of 6 includes its round
    // ends, so it spans 17 to 23 and its last cap is centred at x = 22.
    const Case cases[] = {
        {{0.5f, 0, 0}, {0, 0, 3}, 10 - 2 * root + 0.5f, {root, 0, -root}},  // a side of the turned box
        {{0, 5, 10}, -Up, 4, Up},
        {{1.42f, 0, 0}, Forward, -1, {}},  // just past its edge
        {{0, 0, 10}, Forward, -1, {}},     // from within
        {{10, 0, 0}, Forward, 8, -Forward},
        {{10, 1, 0}, Forward, 10 - std::sqrt(3.0f), {0, 0.5f, -std::sqrt(0.75f)}},
        {{11, 0, 10}, Right, 5.999f, -Right},  // from within the sphere, on to the capsule's end
        {{22.5f, 5, 10}, -Up, 5 - std::sqrt(0.75f), {0.5f, std::sqrt(0.75f), 0}},
        {{19, 5, 10}, -Up, 4, Up},
        {{20, 0, 10.5f}, Right, -1, {}},
        {{25, 0, 10}, Right, -1, {}},  // away from it
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(fmt::format("from {} {} {}", c.origin.x, c.origin.y, c.origin.z));
        int count = Physics::Ray(c.origin, c.direction, 20, Everything, hits);
        ASSERT_EQ(count, c.distance < 0 ? 0 : 1);
        if (count == 0) continue;
        EXPECT_NEAR(hits[0].distance, c.distance, 2e-3f);
        EXPECT_THAT(hits[0].normal, Near(c.normal));
        EXPECT_THAT(hits[0].point, Near(c.origin + glm::normalize(c.direction) * c.distance));
    }
}

TEST_F(PhysicsTest, SweepsMeetEachPairOfShapes) {
    using enum CapsuleCollider::Direction;
    Box("box", {0, 0, 10}, {4, 2, 2});
    struct Case {
        Collider* moving;
        Vector3 movement;
        float distance;  // negative: no hit
        Vector3 point, normal;
    };
    // The target's front is at z = 9 and its sides at x = -2 and 2, so a sphere of radius 0.5
    // travels 8.5. At x = 2.3 it is 0.3 beside the edge and touches when 0.4 before it, at 8.6,
    // with the normal (0.6, 0, -0.8). Where surfaces meet flat, the point is the middle of the
    // part they share.
    const Case cases[] = {
        {Sphere({1, 0, 0}, 0.5f), {0, 0, 20}, 8.5f, {1, 0, 9}, -Forward},
        {Sphere({1, 0, 0}, 0.5f), {0, 0, 8.4f}, -1, {}, {}},
        {Sphere({2.3f, 0, 0}, 0.5f), {0, 0, 20}, 8.6f, {2, 0, 9}, {0.6f, 0, -0.8f}},  // round the edge
        {Capsule({1, 0, 0}, 0.5f, 3, X), {0, 0, 20}, 8.5f, {1, 0, 9}, -Forward},      // flat on: its middle
        {Capsule({3, 0, 0}, 0.5f, 3, X), {0, 0, 20}, 8.5f, {2, 0, 9}, -Forward},      // half beside: the edge
        {Capsule({0, 0, 0}, 0.5f, 3, Z), {0, 0, 20}, 7.5f, {0, 0, 9}, -Forward},
        {Capsule({-5, 0, 10}, 0.5f, 3, Y), {10, 0, 0}, 2.5f, {-2, 0, 10}, -Right},
        {Box("moving", {1, 0.5f, 0}, Vector3(1)), {0, 0, 20}, 8.5f, {1, 0.5f, 9}, -Forward},
        {Box("moving", {0, 5, 10}, Vector3(8, 1, 8)), {0, -10, 0}, 3.5f, {0, 1, 10}, Up},
        {Box("moving", {2.501f, 0, 0}, Vector3(1)), {0, 0, 20}, -1, {}, {}},  // passes by
    };
    // The moving shapes start close together, so they go to layer 1, and the mask 1 below lets
    // through layer 0 alone. Without this they would hit one another.
    for (const Case& c : cases) c.moving->node->SetLayer(1);
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        int count = Physics::Sweep(*c.moving, c.movement, 1, hits);
        ASSERT_EQ(count, c.distance < 0 ? 0 : 1);
        if (count == 0) continue;
        EXPECT_NEAR(hits[0].distance, c.distance, 2e-3f);
        EXPECT_THAT(hits[0].normal, Near(c.normal));
        EXPECT_THAT(hits[0].point, Near(c.point));
    }
}

TEST_F(PhysicsTest, RayLeavesOutWhatItStartsIn) {
    Box("around", {0, 0, 0}, Vector3(4));
    Box("behind", {0, 0, 8});
    EXPECT_THAT(Ray({0, 0, 0}, Forward, 20), ElementsAre("behind"));
    // The line ends at 7, before the box behind, which begins at 7.5, and the box around its start
    // doesn't count.
    EXPECT_EQ(Physics::Line({0, 0, 0}, {0, 0, 7}, Everything), std::nullopt);
}

TEST_F(PhysicsTest, EndlessAndMeaninglessNumbersDoNoHarm) {
    constexpr float endless = std::numeric_limits<float>::infinity(), none = std::numeric_limits<float>::quiet_NaN();
    BoxCollider* box = Box("box", {0, 0, 5000});
    // An infinite length is a valid wish for no limit, while a length that isn't a number finds
    // nothing.
    EXPECT_THAT(Ray({0, 0, 0}, Forward, endless), ElementsAre("box"));
    EXPECT_THAT(Ray({0, 0, 0}, Forward, none), IsEmpty());
    EXPECT_THAT(Ray({0, 0, 0}, Vector3(0), 10000), IsEmpty());
    for (float z : {endless, -endless, none}) {
        EXPECT_THAT(Ray({0, 0, z}, Forward, 10), IsEmpty());
        box->node->SetPosition({0, 0, z});
        // Looks where the box stood before: an unusable position must take it out of the search,
        // not leave it at its old place.
        EXPECT_THAT(Down(0, 5000), IsEmpty());
        EXPECT_THAT(Sweep(box, {0, 0, 10}), IsEmpty());
    }
    box->node->SetPosition({0, 0, 1});
    // Back at a finite place the box must be found again, so nothing of the bad numbers may
    // remain.
    EXPECT_THAT(Down(0, 1), ElementsAre("box"));
}

TEST_F(PhysicsTest, SweepFindsWhatItStartsIn) {
    BoxCollider* box = Box("box", {0, 0, 0}, {2, 2, 2});
    // The box's top is at 1 and the sphere reaches down to 0.7, so they overlap from the start.
    SphereCollider* runner = Sphere({0, 1.2f, -0.5f}, 0.5f);
    for (const Vector3& movement : {Vector3(0, 3, 0), Vector3(0, 0, 1), Vector3(0)}) {
        ASSERT_THAT(Sweep(runner, movement), ElementsAre("box"));
        EXPECT_EQ(hits[0].distance, 0);
        EXPECT_THAT(hits[0].point, Near(Vector3(0, 1, -0.5f)));
        // In an overlap the normal is the movement turned round, even when that leads out of the
        // box, and zero without a movement. Code that uses it has to expect a normal of length 0.
        EXPECT_THAT(hits[0].normal, Near(movement == Vector3(0) ? movement : -glm::normalize(movement)));
    }
    runner->node->SetPosition({0, 0.5f, 0});
    ASSERT_EQ(Physics::Overlap(*runner, Everything, hits), 1);
    // The sphere's middle is inside the box, so there is no nearest place on the surface to report
    // and the point is the middle itself.
    EXPECT_THAT(hits[0].point, Near(Vector3(0, 0.5f, 0)));
    EXPECT_EQ(hits[0].collider, box);
}

TEST_F(PhysicsTest, TouchingIsNotCuttingIn) {
    Box("ground", {0, -1, 500}, {10, 2, 1000});
    struct Case {
        Collider* resting;
        float height;
    };
    const Case cases[] = {{Sphere({0, 0, 0}, 0.5f), 0.5f},
                          {Capsule({0, 0, 0}, 0.4f, 2, CapsuleCollider::Direction::Z), 0.4f},
                          {Box("crate", {0, 0, 0}), 0.5f}};
    for (const Case& c : cases) c.resting->node->SetLayer(1);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.resting->NodeName());
        // Floats get coarser far from the origin, so resting is tried near it and at 900 as well.
        for (float z : {1.0f, 77.7f, 900.1f}) {
            c.resting->node->SetPosition({0.3f, c.height, z});
            // The ground's top is at 0 and the shape's lowest point too. Mere contact must not
            // count, or whatever slides along the ground would be stopped by it.
            EXPECT_THAT(Sweep(c.resting, {2.5f, 0, 0.3f}, 1), IsEmpty());
            EXPECT_THAT(Sweep(c.resting, {0, 0, 0}, 1), IsEmpty());
            // 0.002 deep is already an overlap, so the tolerance has to be smaller than that.
            c.resting->node->SetPosition({0.3f, c.height - 0.002f, z});
            EXPECT_THAT(Sweep(c.resting, {2.5f, 0, 0.3f}, 1), ElementsAre("ground"));
        }
    }
}

TEST_F(PhysicsTest, BoxCastFindsAllThatItsBoxHolds) {
    for (int i = 0; i < 5; i++) Box(fmt::format("coin {}", i), {0, i * 3.0f - 6, i * 0.1f});
    Box("beside", {3, 0, 0});
    // The second argument is half the size, so this box reaches from -17 to 17 in height and 1 to
    // either side, which leaves out the box at x = 3.
    int count = Physics::BoxCast({0, 0, 0}, {1, 17, 2}, Up, 1, Everything, hits);
    // The coins are in the box from the start, so the way to them can't order them. They come from
    // the middle outwards: coin 2 at height 0, coins 1 and 3 at -3 and 3, then 0 and 4 at -6 and
    // 6.
    EXPECT_THAT(NamesOf(std::span(hits).first(count)), ElementsAre("coin 2", "coin 1", "coin 3", "coin 0", "coin 4"));
    EXPECT_EQ(Physics::BoxCast({3, 0, -5}, {1, 1, 1}, Forward, 100, Everything, hits), 1);
}

// Where rounding is at its worst: the nearest places of the two change on the last bit of the way.
TEST_F(PhysicsTest, ABoxMeetsWhatStandsAslantInItsWay) {
    struct {
        Vector3 angles, size, from, halfSize;
    } cases[] = {{{-40, 60, 0}, {2, 0.2f, 8}, {0, 0.5f, -10}, {0.4f, 0.8f, 0.4f}},
                 {{-25, 60, 0}, {4, 0.2f, 8}, {-0.25f, 0.5f, -10}, {0.4f, 0.8f, 0.4f}},
                 {{-5, 10, 0}, {2, 0.5f, 8}, {0, 1, -12}, Vector3(0.5f)},
                 {{5, 10, 0}, {2, 0.5f, 8}, {0, 0, -12}, Vector3(0.5f)}};
    for (const auto& [angles, size, from, halfSize] : cases) {
        BoxCollider* plank = Box("plank", {0, 0.5f, 0}, size);
        plank->node->SetAngles(angles);
        ASSERT_EQ(Physics::BoxCast(from, halfSize, Forward, 30, Everything, hits), 1);
        // The contact seen from the middle of the cast box where it stopped. It must lie in or on
        // that box, so clamping it to the half size may hardly move it.
        const Vector3 way = hits[0].point - (from + Forward * hits[0].distance);
        EXPECT_LT(glm::distance(way, glm::clamp(way, -halfSize, halfSize)), 0.01f);
        // The next plank stands in the same place and would otherwise be hit together with this
        // one.
        DestroyNow(plank->node);
    }
}

TEST_F(PhysicsTest, ALongBoxHoldsAllThatIsTurnedInIt) {
    // The coins stand from z = 0 to 760 with their middle on the long box's side at x = 1.5, so
    // each reaches into it however it is turned. 39 is one less than the room in hits, so the
    // count isn't cut off.
    for (int i = 0; i < 39; i++) Box("coin", {1.5f, 0.5f, 20.0f * i}, {1, 1, 0.1f})->node->SetAngles({0, 7.0f * i, 0});
    EXPECT_EQ(Physics::BoxCast({0, 0, 380}, {1.5f, 1, 400}, Up, 0, Everything, hits), 39);
}

TEST_F(PhysicsTest, QueriesSeeTheSceneOfThisMoment) {
    Node* block = Node::Make("Block");
    BoxCollider* box = Box("box", {0, 0, 10}, Vector3(1), block);
    EXPECT_THAT(Down(0, 10), ElementsAre("box"));

    // Moving the parent moves the collider, and the very next query must know it, without a frame
    // in between.
    block->SetPosition({5, 0, 3000});
    EXPECT_THAT(Down(0, 10), IsEmpty());
    EXPECT_THAT(Down(5, 3010), ElementsAre("box"));

    block->SetActive(false);
    EXPECT_THAT(Down(5, 3010), IsEmpty());
    block->SetPosition({0, 0, -10});
    // Bounds are right even while the node is inactive: -10 of the block and 10 of the box give 0.
    EXPECT_EQ(box->WorldBounds(), (Bounds{Vector3(-0.5f), Vector3(0.5f)}));
    block->SetActive(true);
    EXPECT_THAT(Down(0, 0), ElementsAre("box"));

    box->SetEnabled(false);
    EXPECT_THAT(Down(0, 0), IsEmpty());
    // A disabled collider isn't hit even when it is asked for directly.
    EXPECT_EQ(Physics::Ray(*box, {0, 5, 0}, -Up, 10), std::nullopt);
    box->SetEnabled(true);

    box->SetCenter({0, 0, 2});
    // Centred at 2 and 30 long, it covers z from -13 to 17, so 16 is on it and -14 is not.
    box->SetSize({1, 1, 30});
    EXPECT_THAT(Down(0, 16), ElementsAre("box"));
    EXPECT_THAT(Down(0, -14), IsEmpty());

    box->node->SetLayer(31);
    EXPECT_THAT(Ray({0, 5, 0}, -Up, 10, 1), IsEmpty());
    EXPECT_THAT(Ray({0, 5, 0}, -Up, 10, 1 << 31), ElementsAre("box"));
    EXPECT_THAT(Ray({0, 5, 0}, -Up, 10, 0), IsEmpty());

    // Destroy leaves the node in the scene for now, so it is still found; DestroyNow takes it out
    // at once.
    Destroy(block);
    EXPECT_THAT(Down(0, 0), ElementsAre("box"));
    DestroyNow(block);
    EXPECT_THAT(Down(0, 0), IsEmpty());

    Template prefab("Prefab");
    prefab.root->Add<BoxCollider>();
    // A template's colliders are not part of the scene until an instance is made of it.
    EXPECT_THAT(Down(0, 0), IsEmpty());
    Instantiate(prefab.root);
    EXPECT_THAT(Down(0, 0), ElementsAre("Prefab"));
}

TEST_F(PhysicsTest, TheNearestHitsStayInOrder) {
    std::vector<int> places(31);
    std::iota(places.begin(), places.end(), 1);
    // Swapping mixes the boxes in the same way in each run, so neither age nor place in the scene
    // agrees with the distance.
    for (size_t i = 0; i < places.size(); i++) std::swap(places[i], places[i * 17 % 31]);
    for (int place : places) Box(std::to_string(place), {0, 0, place * 3.0f});

    // All 31 boxes are on the ray, but there is room for 30. The one dropped must be the farthest,
    // whenever it was met during the search.
    int count = Physics::Ray({0, 0, 0}, Forward, 200, Everything, std::span(hits).first(30));
    std::vector<std::string> expected;
    for (int place = 1; place <= 30; place++) expected.push_back(std::to_string(place));
    EXPECT_EQ(NamesOf(std::span(hits).first(count)), expected);
    EXPECT_EQ(Physics::Ray({0, 0, 0}, Forward, 200, Everything, {}), 0);

    // Equally near ones come by age, wherever they were put since.
    Node* older = Box("older", {0, 0, -10})->node;
    Box("newer", {0, 0, -10});
    for (int i = 0; i < 2; i++) {
        EXPECT_THAT(Down(0, -10), ElementsAre("older", "newer"));
        older->SetPosition({0, 0, 400});
        // The query while the older box is away makes the search take up its move, so its return
        // is a second change and not one that cancels out.
        Down(0, 400);
        older->SetPosition({0, 0, -10});
    }
}

TEST_F(PhysicsTest, ScaleMirrorsTheCentreAndNeverTheSize) {
    Node* mirror = Node::Make("Mirror");
    mirror->SetLocalScale({-1, 1, 2});
    BoxCollider* box = Box("box", {0, 0, 0}, {1, 1, 1}, mirror);
    box->SetCenter({1, 0, 0});
    // The centre's x turns from 1 to -1, but the width stays positive, so the least corner remains
    // below the greatest. The scale of 2 stretches z to -1 and 1.
    EXPECT_EQ(box->WorldBounds(), (Bounds{{-1.5f, -0.5f, -1}, {-0.5f, 0.5f, 1}}));
    EXPECT_THAT(Down(-1, 0.9f), ElementsAre("box"));
    EXPECT_THAT(Down(1, 0), IsEmpty());
}

TEST_F(PhysicsTest, ARampIsHigherFurtherOn) {
    BoxCollider* ramp = Box("ramp", {0, 0, 0}, {2, 1, 10});
    ramp->node->SetAngles({-30, 0, 0});
    // The roof lies between the rays' start and the ramp. Asking one collider must ignore it, or
    // both heights would be equal.
    Box("roof", {0, 8, 0}, {2, 1, 10});
    auto near = Physics::Ray(*ramp, {0, 10, 1}, -Up, 20), far = Physics::Ray(*ramp, {0, 10, 3}, -Up, 20);
    ASSERT_TRUE(near && far);
    // From z = 1 to 3 a slope of 30 degrees rises 2 * tan(30) = 1.155.
    EXPECT_NEAR(far->point.y - near->point.y, 2 * std::tan(glm::radians(30.0f)), 1e-3f);
}

TEST_F(PhysicsTest, AHitOutlivesItsCollider) {
    Node* coin = Box("coin", {0, 0, 5})->node;
    std::optional<Hit> hit = Physics::Line({0, 0, 0}, {0, 0, 10}, Everything);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider->node, coin);
    DestroyNow(coin);
    // A kept hit must notice that its collider is gone, so callers can test it before use.
    EXPECT_FALSE(hit->collider);
}

}  // namespace
}  // namespace engine
