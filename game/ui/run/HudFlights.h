// HudFlights: lets things fly over the screen of a run, as its clips tell.
//
// For the way to a target a clip moves its node from (0, 0) to (1, 0); where that lies, how far it is and in which direction
// comes from the flight. Its size and turn are added to those of what flies.
#pragma once

#include <memory>
#include <vector>

#include "engine/animation/ClipPose.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "game/runner/Flight.h"

namespace game {

class HudFlights final : public Component {
public:
    std::vector<std::shared_ptr<AnimationClip>> FlightAnimationCurves;  // of each FlightCurveType behind Random
    FIELDS(FlightAnimationCurves)

    void Start(Node* object, Node* target, const Flight& flight);

    void OnStart() override;

private:
    // What a clip moves in the place of all that fly by it.
    struct Way {
        Ref<Node> dummy;
        ClipPose pose;
    };
    size_t ClipOf(FlightCurveType curve) const;
    const Node& DummyAt(size_t clip, float seconds);
    static Routine FlyToTargetRoutine(Ref<HudFlights> self, Ref<Node> object, Ref<Node> target, Flight flight, size_t clip);

    std::vector<Way> ways;  // by clip
};

}  // namespace game
