// GalleryRunner: a runner to try the engine with.
//
// Swipes and arrow keys steer him. Until the first one he follows the coins, which show the way. At an obstacle he stops,
// kicks it aside and runs on, so there is no end.
#pragma once

#include <memory>
#include <vector>

#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/routine/Routine.h"
#include "game/gallery/GallerySwipes.h"

namespace engine {
class BoxCollider;
}

namespace game {

class GalleryRunner final : public Component {
public:
    // Units and seconds. Jumps and slides are equally long at any speed.
    float startSpeed = 16, topSpeed = 28, acceleration = 0.12f;
    float laneChangeTime = 0.2f;
    float jumpHeight = 2.1f, jumpLength = 11, slideLength = 11;

    Ref<StateMachine> figure;
    std::shared_ptr<AnimationController> riding;  // how he moves during a stunt
    Ref<Node> shadow;                             // on the ground below him
    Ref<Node> scooter;                            // for stunts
    Ref<ParticleSystem> dust, trail, puff;        // where he lands, slides, and kicks
    Ref<AudioSource> voice;
    std::shared_ptr<AudioClip> jumpSound, landingSound, slideSound, bumpSound, crashSound, kickSound;
    std::vector<std::shared_ptr<AnimationClip>> stunts;
    FIELDS(startSpeed, topSpeed, acceleration, laneChangeTime, jumpHeight, jumpLength, slideLength, figure, riding, shadow,
           scooter, dust, trail, puff, voice, jumpSound, landingSound, slideSound, bumpSound, crashSound, kickSound, stunts)
    OPERATIONS(Stunt)

    float Speed() const { return isStopped ? 0 : speed; }
    double Distance() const { return distance; }
    int Lane() const { return lane; }              // -1, 0, 1
    float GroundHeight() const { return ground; }  // below him
    bool IsSliding() const { return slideLeft > 0; }

    // Whether the player steers.
    bool IsSteered() const { return isSteered; }
    void SetSteered(bool value) { isSteered = value; }
    // A high jump on the scooter, with one of the stunts.
    void Stunt(int number);

    void OnStart() override;
    void OnUpdate() override;

private:
    void FollowCoins();
    void Do(GalleryMove move);
    void ChangeLane(int side);
    void Jump(float height);
    void Land();
    void EndSlide();
    void SetTall(bool value);

    void MoveAside(float seconds);
    void MoveAhead(float seconds);
    void MoveUpAndDown(float seconds);
    Node* ObstacleAt(const Vector3& movement) const;
    float FindGround() const;
    // What pulls him down, so that a jump of that height gets that far.
    float Weight() const { return 8 * jumpHeight * (speed / jumpLength) * (speed / jumpLength); }
    void StepBack();
    Routine StopAt(Ref<Node> obstacle);

    GallerySwipes swipes;
    BoxCollider* body = nullptr;  // on the same node
    std::shared_ptr<AnimationController> running;
    bool isSteered = false, isStopped = false, isOnGround = true;
    float speed = 0;
    double distance = 0;
    int lane = 0, laneBefore = 0;
    float laneStart = 0, laneTime = 0;  // x and seconds since the change began
    float rise = 0;                     // units a second upwards
    float ground = 0;
    double jumpWish = 0;                   // until when a jump that came too early counts
    GalleryMove wish = GalleryMove::None;  // for when he runs on
    float slideLeft = 0;                   // units
    bool slidesOnLanding = false;
};

}  // namespace game
