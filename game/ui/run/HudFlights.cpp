/*
 * Flies objects by animation clips, in one of two ways. Either a dummy node is posed by the clip
 * in each frame and its place, size and turn are carried over to the object, or the clip plays on
 * the object itself. The dummies are kept by clip and shared by the flights. That works because a
 * flight poses its dummy and reads it in the same step, with no wait between.
 */
#include "game/ui/run/HudFlights.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "game/app/MainBase.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/track/level/LevelRandom.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

// The flag counts only for objects without a pool: with it they are destroyed, without it they
// stay as they are. Pooled ones go back either way.
void End(Node* object, bool destroy) {
    auto* laneObject = object->Get<LaneObject>();
    if (laneObject && laneObject->MyPoolItem) {
        laneObject->EnableColliders(true);
        object->SetLocalScale(Vector3(1));
        laneObject->MyPoolItem->ReturnToPool(true);
    } else if (destroy) {
        SceneTools::Destroy(object);
    }
}

Routine EndLater(Ref<Node> object, float seconds) {
    co_await Seconds(seconds);
    if (object) End(object.Get(), true);
}

}  // namespace

// Nothing is made while he runs.
void HudFlights::OnStart() {
    // Makes the dummy of the straight flight ahead of time; another clip gets its own at its first
    // use.
    if (!FlightAnimationCurves.empty()) DummyAt(ClipOf(FlightCurveType::CollectableFlyStraight), 0);
}

void HudFlights::Start(Node* object, Node* target, const Flight& flight) {
    // ClipOf needs at least one clip to choose from, and a flight from the world needs the camera
    // to convert its places.
    if (FlightAnimationCurves.empty() || (flight.viewportPosition && !MainBase::ActiveCamera))
        return End(object, flight.destroyAtEnd);
    if (flight.allowChangingParent) object->SetParent(nullptr);
    const size_t clip = ClipOf(flight.curve);
    if (flight.useDummyObject) {
        Routines().Start(FlyToTargetRoutine(this, object, target, flight, clip));
        return;
    }
    auto* player = object->GetOrAdd<ClipPlayer>();
    player->clip = FlightAnimationCurves[clip];
    player->Play();
    player->Sample();
    // On this path the clip alone moves the object, and target and offset play no part. Without
    // destroyAtEnd nothing is ended here, not even a pooled object.
    if (flight.destroyAtEnd) Routines().Start(EndLater(object, player->Length()));
}

// Values count from 1: with five clips, 1 gives index 0 and 5 gives index 4, while 0 or 6 picks
// one at random. The list must not be empty.
size_t HudFlights::ClipOf(FlightCurveType curve) const {
    const auto number = static_cast<size_t>(curve), count = FlightAnimationCurves.size();
    if (number > 0 && number <= count) return number - 1;
    return static_cast<size_t>(LevelRandom::RandomInt(0, static_cast<int>(count) - 1, RandomStream::Hud));
}

const Node& HudFlights::DummyAt(size_t clip, float seconds) {
    ways.resize(FlightAnimationCurves.size());
    Way& way = ways[clip];
    if (!way.dummy) {
        way.dummy = Node::Make("dummy", node);
        way.pose.Bind(FlightAnimationCurves[clip], *way.dummy);
    }
    AnimationCalls none;
    way.pose.Write(seconds, 1, none);
    return *way.dummy;
}

// Places are those on the screen, since the runner goes on.
Routine HudFlights::FlyToTargetRoutine(Ref<HudFlights> self, Ref<Node> object, Ref<Node> target, Flight flight, size_t clip) {
    const bool inWorld = flight.viewportPosition;
    const Vector3 start = inWorld ? MainBase::ActiveCamera->WorldToViewport(object->Position()) : object->Position();
    const Vector3 size = object->LocalScale();
    const Quaternion turn = object->LocalRotation();
    // The clip starts only after the move aside: 0.2 seconds aside and a clip of 0.8 make a flight
    // of 1.
    const float aside = flight.startPositionOffsetDuration, end = aside + self->FlightAnimationCurves[clip]->length;
    for (float time = 0; self && object && target && time < end; time += Time::Delta()) {
        if (inWorld && !MainBase::ActiveCamera) break;
        const Vector3 from = start + flight.startPositionOffset * (aside > 0 ? std::min(time / aside, 1.0f) : 0);
        // Measured anew in each frame from the shifted start, so that the clip's end at (1, 0)
        // meets the target even if that moves.
        const Vector2 way = Vector2(target->Position()) / (inWorld ? Canvas::ScreenSize() : Vector2(1)) - Vector2(from);
        const Node& dummy = self->DummyAt(clip, std::max(time - aside, 0.0f));
        const Vector3 share = dummy.LocalPosition();  // along the way, and to its left
        // The second part is the way turned a quarter to the left. A way of (0.4, 0.2) and a share
        // of (0.5, 0.1) give (0.2, 0.1) + (-0.02, 0.04) = (0.18, 0.14) from the start.
        const Vector3 place = from + Vector3(share.x * way + share.y * Vector2(-way.y, way.x), 0);
        object->SetPosition(inWorld ? MainBase::ActiveCamera->ViewportToWorld(place) : place);
        object->SetLocalScale(size * dummy.LocalScale());
        object->SetLocalRotation(turn * dummy.LocalRotation());
        co_await NextFrame();
    }
    if (!object) co_return;
    // End resets the size of a pooled object but not its turn, so that is put back here.
    object->SetLocalRotation(turn);
    End(object.Get(), flight.destroyAtEnd);
}

}  // namespace game
