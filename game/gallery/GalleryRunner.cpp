/*
 * Runs a figure along three lanes: swipes become moves, moves change lane, rise or slide, and each
 * frame then carries him aside, ahead and up or down. Until the first swipe he steers himself
 * after coins and around obstacles, through the same moves. A hit starts a routine that stops him,
 * clears the obstacle and lets him run again; meanwhile only the vertical movement goes on. Far
 * along the street he and the belts are set back together.
 */
#include "game/gallery/GalleryRunner.h"

#include "engine/animation/ControllerOverride.h"
#include "engine/animation/ImpulseSource.h"
#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "game/config/GameConstants.h"
#include "game/gallery/GalleryBelt.h"

namespace game {

namespace {

constexpr float LaneWidth = 2;
constexpr float StepHeight = 0.45f;  // what he gets onto without stumbling
constexpr float EarlyJump = 0.18f;   // seconds before a landing in which a jump may be asked for
constexpr float FastFall = 30;       // units a second
constexpr int FirstStunt = 10;       // among the jumps on a scooter

}  // namespace

void GalleryRunner::OnStart() {
    body = Get<BoxCollider>();
    speed = startSpeed;
    // Kept because a stunt puts another controller in its place, and landing or a crash brings
    // this one back.
    running = figure->Controller();
}

void GalleryRunner::OnUpdate() {
    float seconds = Time::Delta();
    const std::vector<GalleryMove>& moves = swipes.Read();
    if (!moves.empty()) isSteered = true;
    if (isStopped) {
        // Only the last swipe made while he is stopped is kept; it is carried out when he runs
        // again.
        if (!moves.empty()) wish = moves.back();
    } else {
        for (GalleryMove move : moves) Do(move);
        if (!isSteered) FollowCoins();
        speed = std::min(speed + acceleration * seconds, topSpeed);
        MoveAside(seconds);
        MoveAhead(seconds);
    }
    MoveUpAndDown(seconds);
    if (node->Position().z > 4800) StepBack();

    figure->SetBool("OnGround", isOnGround);
    figure->SetFloat("Pace", speed / startSpeed);
}

// ---------------------------------------------------------------------------------------------------- moves

void GalleryRunner::Do(GalleryMove move) {
    if (move == GalleryMove::Left) ChangeLane(-1);
    if (move == GalleryMove::Right) ChangeLane(1);
    // Only a wish with an end: the jump itself starts in MoveUpAndDown once he is on the ground,
    // if that is within the time.
    if (move == GalleryMove::Up) jumpWish = Time::Now() + EarlyJump;
    if (move != GalleryMove::Down) return;
    if (!isOnGround) {
        // In the air he is sent down at 30 or faster, and the slide waits for the landing.
        rise = std::min(rise, -FastFall);
        slidesOnLanding = true;
        return figure->SetTrigger("LandQuickly");
    }
    slideLeft = slideLength;
    SetTall(false);
    // The slide lasts slideLength / speed seconds, and the clip is fitted to it: length 6 at speed
    // 20 takes 0.3 s, so the pace is 2.
    figure->SetFloat("SlidePace", 0.6f * speed / slideLength);  // the clip lasts 0.6 s
    figure->SetTrigger("Slide");
    trail->Play();
    voice->PlayOnce(slideSound);
}

void GalleryRunner::ChangeLane(int side) {
    // Lanes are -1, 0 and 1, with their middles at x = -2, 0 and 2.
    if (std::abs(lane + side) > 1) return;
    laneBefore = lane;
    lane += side;
    // From where he is now, not from the middle of the old lane, so that a change begun during
    // another does not make him leap.
    laneStart = node->Position().x;
    laneTime = 0;
    figure->SetTrigger(side < 0 ? "ChangeLaneLeft" : "ChangeLaneRight");
}

void GalleryRunner::Jump(float height) {
    // The speed at which weight uses up the rise just at this height: weight 30 and height 1.35
    // give the root of 81, which is 9.
    rise = std::sqrt(2 * Weight() * height);
    isOnGround = false;
    jumpWish = 0;
    EndSlide();
}

void GalleryRunner::Land() {
    isOnGround = true;
    scooter->SetActive(false);
    figure->SetController(running);
    figure->SetTrigger("Land");
    dust->Play();
    voice->PlayOnce(landingSound);
    // He must already count as on the ground here, or Do would send him down again instead of
    // sliding.
    if (slidesOnLanding) Do(GalleryMove::Down);
    slidesOnLanding = false;
}

void GalleryRunner::EndSlide() {
    slideLeft = 0;
    trail->Stop();
    SetTall(true);
}

void GalleryRunner::SetTall(bool value) {
    // Both boxes begin 0.05 above his feet; the tall one ends at 1.55, the low one at 0.75.
    body->SetCenter({0, value ? 0.8f : 0.4f, 0});
    body->SetSize({0.7f, value ? 1.5f : 0.7f, 0.5f});
}

void GalleryRunner::Stunt(int number) {
    if (isStopped || !isOnGround || number < 0 || number >= static_cast<int>(stunts.size())) return;
    auto ride = std::make_shared<ControllerOverride>(riding);
    // All stunts use one place in the controller, so each ride gets an override with its own clip
    // there.
    ride->SetClip("Stunt0", stunts[number]);
    Jump(1.6f * jumpHeight);
    scooter->SetActive(true);
    figure->SetController(ride);
    figure->SetInt("JumpType", FirstStunt);
    figure->SetTrigger("Jump");
    voice->PlayOnce(jumpSound);
}

// ---------------------------------------------------------------------------------------------------- by himself

void GalleryRunner::FollowCoins() {
    Vector3 place = node->Position();
    std::array<Hit, 1> next;
    Vector3 across(3, 2, 0.1f);
    if (Physics::BoxCast({0, 2, place.z + 1}, across, Forward, speed, GameConstants::LayerMask_Collectable, next)) {
        // Measured from the lane he is heading for, so a change under way is not asked for again.
        // A coin at x = 2 is 2 aside from lane 0 and 0 from lane 1.
        float aside = next[0].collider->node->Position().x - static_cast<float>(lane) * LaneWidth;
        if (std::abs(aside) > 1) ChangeLane(aside < 0 ? -1 : 1);
    }
    if (!isOnGround || IsSliding()) return;
    // What is low is found by the lower look, a gate by the upper one.
    auto isAhead = [&](float height, float reach) {
        Vector3 from(static_cast<float>(lane) * LaneWidth, place.y + height, place.z);
        std::optional<Hit> hit = Physics::Line(from, from + Vector3(0, 0, reach), GameConstants::LayerMask_Ground);
        return hit && hit->collider->node->Layer() == GameConstants::layer_Obstacle;
    };
    // Half a jump ahead, less a little, so that the top of the jump comes near the obstacle. The
    // low look goes first: what blocks both is jumped over.
    if (isAhead(0.5f, jumpLength / 2 - 0.7f)) {
        Do(GalleryMove::Up);
    } else if (isAhead(1.4f, 3)) {
        Do(GalleryMove::Down);
    }
}

// ---------------------------------------------------------------------------------------------------- the way

Node* GalleryRunner::ObstacleAt(const Vector3& movement) const {
    std::array<Hit, 4> hits;
    int count = Physics::Sweep(*body, movement, GameConstants::LayerMask_Obstacle, hits);
    // Tops up to a step above his feet do not stop him, since FindGround lifts him onto ground of
    // that height.
    for (const Hit& hit : std::span(hits).first(count))
        if (hit.collider->WorldBounds().max.y > node->Position().y + StepHeight) return hit.collider->node;
    return nullptr;
}

float GalleryRunner::FindGround() const {
    Vector3 place = node->Position();
    std::optional<Hit> hit = Physics::Line(place + Up * StepHeight, {place.x, 0, place.z}, GameConstants::LayerMask_Ground);
    return hit ? hit->point.y : 0;
}

void GalleryRunner::MoveAside(float seconds) {
    if (laneTime >= laneChangeTime) return;
    laneTime += seconds;
    float left = 1 - std::min(laneTime / laneChangeTime, 1.0f), x = node->Position().x;
    // Fast at first, then slowing: after half the time left is 0.5 and its square 0.25, so three
    // quarters of the way are done.
    float next = Lerp(static_cast<float>(lane) * LaneWidth, laneStart, left * left);
    if (ObstacleAt({next - x, 0, 0})) {
        figure->SetTrigger(lane < laneBefore ? "SideCollisionLeft" : "SideCollisionRight");
        Get<ImpulseSource>()->Generate();
        voice->PlayOnce(bumpSound);
        // The old lane becomes the goal again, and the way back starts from where he bumped.
        std::swap(lane, laneBefore);
        laneStart = x;
        laneTime = 0;
        return;
    }
    node->SetPosition({next, node->Position().y, node->Position().z});
}

void GalleryRunner::MoveAhead(float seconds) {
    Vector3 way(0, 0, speed * seconds);
    if (Node* obstacle = ObstacleAt(way)) {
        Routines().Start(StopAt(obstacle), {.owner = this});
        return;
    }
    node->SetPosition(node->Position() + way);
    distance += way.z;
    if (!IsSliding()) return;
    slideLeft -= way.z;
    // He stays low until there is room above him.
    if (slideLeft <= 0 &&
        !Physics::Line(node->Position() + Up * 0.5f, node->Position() + Up * 1.6f, GameConstants::LayerMask_Obstacle))
        EndSlide();
}

void GalleryRunner::MoveUpAndDown(float seconds) {
    // Before the ground check, so that a jump is not taken for a drop.
    if (isOnGround && jumpWish > Time::Now()) {
        Jump(jumpHeight);
        figure->SetTrigger("Jump");
        voice->PlayOnce(jumpSound);
    }
    ground = FindGround();
    Vector3 place = node->Position();
    if (isOnGround && place.y - ground > StepHeight) {
        isOnGround = false;
        rise = 0;
        figure->SetTrigger("Drop");
    }
    if (!isOnGround) {
        // Half of this frame's loss of speed goes into the way, which keeps the height of a jump
        // nearly the same at any frame rate.
        place.y += (rise - Weight() * seconds / 2) * seconds;
        rise -= Weight() * seconds;
        // Only when falling, or he would land in the very frame in which he jumps.
        if (rise <= 0 && place.y <= ground) Land();
    }
    if (isOnGround) place.y = ground;
    node->SetPosition(place);

    // The shadow shrinks with height: 2 units up it has 1 / 1.6 = 0.625 of its size.
    float small = 1 / (1 + 0.3f * (place.y - ground));
    shadow->SetPosition({place.x, ground + 0.02f, place.z});
    shadow->SetLocalScale({0.5f * small, 1, 0.45f * small});
}

// Far from the origin numbers grow coarse.
void GalleryRunner::StepBack() {
    // The belts move by the same way, so he keeps his place among the pieces. The distance run is
    // counted apart and does not change.
    Vector3 way(0, 0, -4800);
    node->SetPosition(node->Position() + way);
    for (GalleryBelt* belt : World::All<GalleryBelt>()) belt->Move(way.z);
}

Routine GalleryRunner::StopAt(Ref<Node> obstacle) {
    isStopped = true;
    jumpWish = 0;
    EndSlide();
    scooter->SetActive(false);
    figure->SetController(running);
    figure->SetTrigger("Death");
    Get<ImpulseSource>()->Generate();
    voice->PlayOnce(crashSound);
    Time::SetScale(0);  // for a moment, so that the blow is felt
    // In real seconds, since the time scale is 0 during this wait.
    co_await RealSeconds(0.07);
    Time::SetScale(1);
    voice->mixer->SetValue("LowPassFilterFreq", 700);
    co_await Seconds(1.3);
    voice->mixer->ClearValue("LowPassFilterFreq");
    figure->SetTrigger("Hit");
    co_await Seconds(0.15);
    voice->PlayOnce(kickSound);
    // Checked only now, after the waits, and switched off before he runs, or he would meet it
    // again at once.
    if (obstacle) {
        puff->node->SetPosition(obstacle->Position());
        puff->Play();
        obstacle->SetActive(false);
    }
    co_await Seconds(0.2);
    isStopped = false;
    speed = startSpeed;
    // After the speed is set, because a slide fits its clip to it. The wish is emptied so that it
    // is not repeated after the next crash.
    Do(std::exchange(wish, GalleryMove::None));
}

}  // namespace game
