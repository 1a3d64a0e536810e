/*
 * Plays the runner by pressing keys: each frame Play checks the state of the run, and when nothing
 * is decided it lets Decide plan the next move. Look collects obstacles, ramps, holes and prizes
 * relative to the runner, FindMoves works out where each jump, slide or lane change may begin, and
 * FindWays searches from the far end back for the way with most prizes. The road ahead is cut into
 * Most places, InUnit to a unit, for each of three lanes. These tables are members that the steps
 * share, so the order Look, FindWaysUp, FindMoves, FindWays matters. Other modes than the basic
 * one need only simple rules.
 */
#include "tests/game/Bot.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/PogostickSkill.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

constexpr float Sight = 1.8f;      // seconds
constexpr float Body = 0.6f;       // units that he reaches ahead and behind
constexpr float Long = 5;          // units; on what is longer he runs on
// Must not exceed the JumpHeight of the settings, or the square root in FindMoves has a negative
// argument.
constexpr float Low = 1.3f;        // what is no higher can be jumped over, or onto
constexpr float High = 0.9f;       // under what hangs as high he can slide
constexpr float Reach = 1.5f;      // what floats no higher he touches as he runs
constexpr float Moment = 0.1f;     // seconds that he may wait without losing a chance
constexpr float SpringsWay = 8;    // units of a jump with springs; then he comes down, as far on as from any other
constexpr float StuntTime = 0.7f;  // of the ramp; later is better, and riskier

// Needs a level with a character; Play makes sure of both before anything else calls this.
BasicRunnerController& Mode() {
    return *LevelController::instance->MainCharacterController->BasicRunner;
}

}  // namespace

// The places strictly between two distances, cut to the table. From 2 to 5, counted in places,
// gives 3 and 4; from 2.5 to 5.5 gives 3, 4 and 5. It is empty when `to` is not beyond `from`.
Bot::Places Bot::Between(float from, float to) {
    const int first = std::max(static_cast<int>(std::floor(from * InUnit)) + 1, 0);
    const int last = std::min(static_cast<int>(std::ceil(to * InUnit)), Most) - 1;
    Places places;
    for (int i = first; i <= last; i++) places.set(i);
    return places;
}

void Bot::Press(Key key) {
    Input::FeedKey(key, true);
    Input::FeedKey(key, false);
    // Remembers where the jump with springs should end. Play presses Down there.
    if (key == Key::Up && PogostickSkill::PogostickActive) landAt = Mode().node->Position().z + SpringsWay;
}

void Bot::AddThing(const Bounds& bounds, Kind kind) {
    const float here = Mode().node->Position().z, ground = LevelController::GetGroundYPos();
    const float start = bounds.min.z - here, end = bounds.max.z - here;
    // Drops what he has passed completely and what lies beyond the table.
    if (end < -Body || start > Most / InUnit) return;
    for (int lane = 0; lane < 3; lane++) {
        float x = LevelController::GetLaneXPos(static_cast<Lane>(lane - 1));
        // A thing counts in each lane whose middle it comes within half a unit of, so a wide one
        // is added up to three times.
        if (bounds.min.x > x + 0.5f || bounds.max.x < x - 0.5f) continue;
        things.push_back({.lane = lane,
                          .kind = kind,
                          .start = start,
                          .end = end,
                          .bottom = bounds.min.y - ground,
                          .top = kind == Kind::Hole ? 0 : bounds.max.y - ground,
                          .isLong = kind == Kind::Obstacle && end - start > Long});
    }
}

// Ramps stop nobody who comes from below, nor does what they lead to, nor what goes on as high.
void Bot::FindWaysUp() {
    for (Thing& thing : things)
        thing.hasWayUp = thing.kind == Kind::Ramp || (thing.isLong && FloorBefore(thing) >= thing.top) ||
                         std::ranges::any_of(things, [&](const Thing& ramp) {
                             // A ramp leads up to a thing when it ends less than one unit from its
                             // front, in the same lane.
                             return ramp.kind == Kind::Ramp && ramp.lane == thing.lane && std::abs(ramp.end - thing.start) < 1;
                         });
}

// What he stands on when he comes there.
float Bot::FloorBefore(const Thing& thing) const {
    // Looks 3 units before the front: the highest long thing that covers that point is the floor,
    // or else the ground at 0.
    float floor = 0;
    for (const Thing& other : things)
        if (other.isLong && other.lane == thing.lane && other.start < thing.start - 3 && other.end > thing.start - 3)
            floor = std::max(floor, other.top);
    return floor;
}

// What the mission asks for, or else ramps for stunts.
void Bot::LookForPrizes(const Block& block) {
    auto add = [&](const Vector3& place) {
        const float ahead = place.z - Mode().node->Position().z;
        const auto index = static_cast<int>(ahead * InUnit);
        if (ahead < 0 || index >= Most || place.y > LevelController::GetGroundYPos() + Reach) return;
        // Counted one place further on, so that after the running sums in Look the entry k holds
        // the prizes before place k. The index stays below Most, so the table needs Most + 1
        // entries.
        prizes[static_cast<int>(LevelController::GetClosestLane(place.x)) + 1][index + 1]++;
        isTempted = true;
    };
    const LaneObjectType wanted = ResLoad::instance->GetCurrentMissionTargetType();
    if (wanted != LaneObjectType::None) {
        for (const Collectable* each : block.node->GetAllBelow<Collectable>())
            if (each->CollectableType == wanted) add(each->node->Position());
        // While a mission wants something, ramps for stunts don't tempt him.
        return;
    }
    for (const LevelTrigger* trigger : block.node->GetAllBelow<LevelTrigger>())
        if (trigger->GlobalType == GlobalType::StuntTrigger) add(trigger->node->Position());
}

void Bot::Look() {
    things.clear();
    for (auto& lane : prizes) lane.fill(0);
    isTempted = false;
    for (const auto& placed : LevelController::instance->ActiveBlocks) {
        const Block* block = placed->Block.Get();
        if (!block || block->AlternativeRoute) continue;
        LookForPrizes(*block);
        for (LaneObject* object : block->node->GetAllBelow<LaneObject>()) {
            if (object->RampCollider) AddThing(object->RampCollider->Get<Collider>()->WorldBounds(), Kind::Ramp);
            const Collider* body = object->MyCollider.Get();
            // What moves arrives where its collider is.
            if (body && body->IsActiveAndEnabled() && body->node->Layer() == GameConstants::layer_Obstacle &&
                object->ObjectType != LaneObjectType::Obstacle_Wallrun)
                AddThing(body->WorldBounds(), Kind::Obstacle);
        }
        for (LevelTrigger* trigger : block->node->GetAllBelow<LevelTrigger>()) {
            auto* box = trigger->node->Get<Collider>();
            if (trigger->GlobalType == GlobalType::Hole && box) AddThing(box->WorldBounds(), Kind::Hole);
        }
    }
    // Turns counts into running sums, so that CountPrizes needs one subtraction. A prize in place
    // 4 is in entry 5 and all later ones, and the count from 4 to 5 is 1.
    for (auto& lane : prizes) std::partial_sum(lane.begin(), lane.end(), lane.begin());
}

void Bot::FindMoves(const Rhythm& rhythm) {
    const BasicRunnerSettings& settings = *Configs().BasicRunnerSettings;
    // A key may come up to this much late, and never more exactly than one frame allows, so every
    // move must still work when begun that far on.
    const float slack = speed * std::max(rhythm.slack, Time::Delta()), pace = speed * rhythm.pace,
                second = speed * rhythm.secondSwipe;
    const float change = slack + speed * settings.LaneChangeDuration;
    const float jumpReach = std::max(settings.JumpDistance + slack, pace),
                slideReach = std::max(settings.SlideDistance + slack, pace);
    moves.clear();
    for (int lane = 0; lane < 3; lane++) {
        Places jump, slide;
        // All places are allowed at first, and each thing takes away those from which he would run
        // into it.
        free[lane].set(), jump.set(), slide.set();
        for (const Thing& thing : things) {
            if (thing.lane != lane || thing.hasWayUp) continue;
            // Who runs on a long thing has only met its front.
            const float start = thing.start - Body, end = thing.isLong ? thing.start : thing.end + Body;
            // Heights count from where he runs: on a long thing 2 high, an obstacle with its top
            // at 3 is only 1 high.
            const float floor = FloorBefore(thing), height = std::max(thing.top - floor, 0.0f);
            Places over, under;
            if (height < Low) {
                // The way from take-off until he is as high as the thing, on a parabola. At three
                // quarters of the jump height the root is 0.5, so it is a quarter of the jump
                // distance; the same length is lost before landing.
                float rise = settings.JumpDistance / 2 * (1 - std::sqrt(1 - height / settings.JumpHeight));
                // He must have risen before the front, even when late, and must not sink below the
                // top before the end.
                over = Between(end - settings.JumpDistance + rise, start - rise - slack);
            }
            if (thing.bottom - floor > High)
                under = Between(end - settings.SlideDistance + settings.SlideChangeDistance, start - slack);
            free[lane] &= ~Between(start, end);
            // Forbids every start whose jump would reach the thing, except those that clear it.
            // The slide does the same with `under`.
            jump &= ~Between(start - jumpReach, end) | over;
            slide &= ~Between(start - slideReach, end) | under;
        }
        // Nothing is counted as collected during a jump, because its touches equal its reach. A
        // slide starts at 0 and collects all the way.
        moves.push_back({Key::Up, lane, lane, jump, static_cast<int>(jumpReach * InUnit), static_cast<int>(jumpReach * InUnit)});
        moves.push_back({Key::Down, lane, lane, slide, 0, static_cast<int>(slideReach * InUnit)});
        for (int target = 0; target < 3; target++)
            if (target != lane) AddLaneChange(lane, target, change, pace, second);
    }
}

void Bot::AddLaneChange(int lane, int target, float change, float pace, float secondSwipe) {
    // Two lanes take two swipes, so the whole move lasts longer by the time until the second one.
    const float later = std::abs(target - lane) == 2 ? secondSwipe : 0, reach = pace + later;
    Places begins;
    begins.set();
    for (const Thing& thing : things) {
        const float start = thing.start - Body, end = thing.end + Body;
        // He is still partly in his own lane during the change, so he must leave it that much
        // before an obstacle.
        if (thing.lane == lane && !thing.hasWayUp) begins &= ~Between(start - change, thing.isLong ? thing.start : end);
        // The product is negative only for the lane in between: from 0 to 2, lane 1 gives 1 * -1.
        const bool isPassed = thing.lane == target || (thing.lane - lane) * (thing.lane - target) < 0;
        if (!isPassed) continue;
        // In the target lane the way must be clear for the whole move, in the middle lane only
        // until he has left it.
        Places beside = Between(start - (thing.lane == target ? reach : change + later), end);
        // What is long stops nobody who comes from as high up.
        for (const Thing& own : things)
            if (thing.isLong && own.isLong && own.lane == lane && own.top >= thing.top)
                beside &= ~Between(std::max(thing.start, own.start), std::min(thing.end, own.end) - change);
        begins &= ~beside;
    }
    moves.push_back({target < lane ? Key::Left : Key::Right, lane, target, begins, static_cast<int>((change + later) * InUnit),
                     static_cast<int>(reach * InUnit)});
}

int Bot::CountPrizes(int lane, int from, int to) const {
    return prizes[lane][std::min(to, Most)] - prizes[lane][std::min(from, Most)];
}

// How many prizes he finds on the best way that begins with the move.
int Bot::Follow(const Move& move, int from, int horizon) const {
    // Behind the horizon nothing is known, and it counts as free with no prizes. The horizon must
    // not exceed Most, or the table would be read past its end.
    const int end = from + move.reach, ahead = end >= horizon ? 0 : ways[move.to][end];
    return ahead == NoWay ? NoWay : ahead + CountPrizes(move.to, from + move.touches, end);
}

// From the end back to him: where one gets on from.
void Bot::FindWays(int horizon) {
    // Going backwards, the entries for all later places are final when they are read. Every move
    // must therefore reach at least one place on.
    for (int i = Most - 1; i >= 0; i--) {
        for (int lane = 0; lane < 3; lane++) {
            // Running on needs a free place. A blocked one can still get a way from a move that
            // begins there.
            const int ahead = !free[lane][i] ? NoWay : i + 1 >= horizon ? 0 : ways[lane][i + 1];
            ways[lane][i] = ahead == NoWay ? NoWay : ahead + CountPrizes(lane, i, i + 1);
        }
        for (const Move& move : moves)
            if (move.begins[i]) ways[move.from][i] = std::max(ways[move.from][i], Follow(move, i, horizon));
    }
}

// The same when he does nothing for a moment.
int Bot::Stay(int lane) const {
    const float way = speed * std::max(Moment, 2 * Time::Delta());
    const int moment = static_cast<int>(way * InUnit);
    // Places beyond the way are filled in, so all() asks only about those he runs through.
    // Starting at -1 includes place 0, as the ends are left out.
    const bool isFree = (free[lane] | ~Between(-1, way)).all();
    return !isFree || ways[lane][moment] == NoWay ? NoWay : ways[lane][moment] + CountPrizes(lane, 0, moment);
}

// Nobody jumps or slides where nothing is.
bool Bot::IsNeeded(const Move& move) const {
    // A lane change always passes. A jump or slide needs something without a way up in his lane,
    // ahead and within reach of the move.
    return move.to != move.from || std::ranges::any_of(things, [&](const Thing& thing) {
               return thing.lane == move.from && !thing.hasWayUp && thing.start > 0 &&
                      thing.start < static_cast<float>(move.reach) / InUnit;
           });
}

const Bot::Move* Bot::Choose(int lane, const Rhythm& rhythm, int horizon) {
    FindMoves(rhythm);
    FindWays(horizon);
    std::vector<const Move*> choices;
    // For prizes a move has to bring at least one more than waiting does; without them any move
    // with a way on will do.
    int most = isTempted ? Stay(lane) + 1 : 0;
    for (const Move& move : moves) {
        if (move.from != lane || !move.begins[0] || !IsNeeded(move)) continue;
        const int count = Follow(move, 0, horizon);
        if (count < most) continue;
        // A better count throws out the earlier choices, an equal one joins them, and one of the
        // best is drawn below. The result points into `moves` and is valid until the next
        // FindMoves.
        if (std::exchange(most, count) < count) choices.clear();
        choices.push_back(&move);
    }
    return choices.empty() ? nullptr : choices[Random::Int(0, static_cast<int>(choices.size()))];
}

// Off the wall before what juts out of it. He changes to the other one only where nothing does for a while.
void Bot::RunOnWall(const MovementController& mode) {
    constexpr float HopFrom = 7, FreeWay = 20;
    std::array<float, 2> free{Most, Most};  // on the left wall, and the right one
    for (const auto& placed : LevelController::instance->ActiveBlocks) {
        if (!placed->Block) continue;
        for (const LaneObject* object : placed->Block->node->GetAllBelow<LaneObject>()) {
            const Vector3 place = object->node->Position();
            const float ahead = place.z - mode.node->Position().z;
            // The comparison gives the index: 0 for the left wall, 1 for the right one. The
            // nearest obstacle ahead is kept for each.
            if (object->ObjectType == LaneObjectType::Obstacle_Wallrun && !object->IsFlyingOff() && ahead > 0)
                free[place.x > 0] = std::min(free[place.x > 0], ahead);
        }
    }
    const bool isRight = mode.CurrentLane == Lane::Right;
    if (free[isRight] < HopFrom) {
        Press(Key::Up);
        // Gives the hop time to take effect before the next key.
        waitUntil = Time::Now() + Calm.pace;
    } else if (free[!isRight] > FreeWay) {
        FollowCoins(mode);
    }
}

// To the next coin.
void Bot::FollowCoins(const MovementController& mode) {
    const std::vector<LaneObject*> coins =
        LevelController::instance->MainCharacterController->GetCollectablesInFront(mode.CurrentMovementSpeed() * Calm.pace);
    if (coins.empty()) return;
    // The nearest one by z, as the list is not taken to be sorted.
    const LaneObject* next = std::ranges::min(coins, {}, [](const LaneObject* coin) { return coin->node->Position().z; });
    const Lane lane = LevelController::GetClosestLane(next->node->Position().x);
    if (lane == mode.CurrentLane) return;
    // One lane at a time; if the coin is two lanes away, a later call swipes again after the wait.
    Press(lane < mode.CurrentLane ? Key::Left : Key::Right);
    waitUntil = Time::Now() + Calm.slack;
}

// What he wanted before a turn, a flight or a stunt is no use behind it.
void Bot::Forget() {
    decided = Key::None;
    isTwice = false;
    waitUntil = landAt = 0;
}

void Bot::Play() {
    const LevelController* level = LevelController::instance.Get();
    if (!level || !level->InitializeDone() || !level->MainCharacterController) return;
    const double now = Time::Now();
    BasicRunnerController& mode = Mode();
    // Set before anything below, since all the planning turns seconds into distances with it.
    speed = mode.TargetMovementSpeed();
    const MovementController& active = *level->MainCharacterController->ActiveController;
    // Without control over the runner keys would be lost, and an old plan would no longer fit the
    // place where control comes back.
    if (!active.ControlState.Has(ControlStateFlags::InputControl) || mode.StuntInProgress()) return Forget();
    if (&active == &mode && mode.InStuntArea == StuntAreaState::Yes) {
        Forget();
        if (mode.GetCurrentStuntTiming() > StuntTime) Press(Key::Up);
        return;
    }
    // Ends a long jump with springs early, provided that he is still in the air.
    if (landAt > 0 && mode.node->Position().z >= landAt) {
        landAt = 0;
        if (mode.JumpInProgress) Press(Key::Down);
    }
    if (&active != &mode) {
        if (now < waitUntil) return;
        level->CurrentGameMode == GameMode::WallRun ? RunOnWall(active) : FollowCoins(active);
        return;
    }
    // A decision stays until its key is pressed, and a new one is made only when the last move is
    // over.
    if (now >= waitUntil && decided == Key::None) Decide();
    if (decided == Key::None || now < pressAt) return;
    Press(decided);
    pressAt = now + Random::Float(0.1f, secondSwipe);
    // For two lanes the first press clears isTwice and keeps the key, so it is pressed once more
    // at the new pressAt; the second press ends the decision.
    if (!std::exchange(isTwice, false)) decided = Key::None;
}

void Bot::Decide() {
    const BasicRunnerController& mode = Mode();
    Look();
    FindWaysUp();
    const int lane = static_cast<int>(mode.CurrentLane) + 1;
    const bool isFree = std::ranges::none_of(things, [&](const Thing& thing) {
        // At a speed of 10 he looks 18 units ahead. A long thing no longer counts once its front
        // is behind him.
        return thing.lane == lane && !thing.hasWayUp && thing.start < speed * Sight &&
               (thing.isLong ? thing.start : thing.end) > 0;
    });
    if (isFree && !isTempted) return;
    // While there is a calm way on, he waits for its moment. Else he first looks less far, and then makes haste.
    struct Plan {
        const Rhythm& rhythm;
        int horizon;
    };
    const Rhythm* rhythm = nullptr;
    const Move* chosen = nullptr;
    // A shorter horizon asks for less, so a way may turn up that a far obstacle had ruled out.
    // Quick comes only after all three calm plans have failed.
    for (const Plan& plan : {Plan{Calm, Most}, {Calm, Most / 2}, {Calm, Most / 4}, {Quick, Most / 2}, {Quick, Most / 4}}) {
        rhythm = &plan.rhythm;
        chosen = Choose(lane, *rhythm, plan.horizon);
        // Also stops when nothing was chosen but running on has a way: then waiting is the plan.
        if (chosen || ways[lane][0] != NoWay) break;
    }
    // In haste he moves as late as he safely can.
    const float soon = speed * Quick.pace;
    // Holds when he can run on freely for the length of a hasty move and still finds a way from
    // there.
    const bool mayStay = ways[lane][static_cast<size_t>(soon * InUnit)] != NoWay && (free[lane] | ~Between(-1, soon)).all();
    if (rhythm == &Quick && mayStay) return;
    if (!chosen) return;
    decided = chosen->key;
    isTwice = std::abs(chosen->to - chosen->from) == 2;
    secondSwipe = rhythm->secondSwipe;
    pressAt = Time::Now() + Random::Float(0, rhythm->slack) - Time::Delta();  // in the frame before it is too late
    // Places divided by InUnit are units, and by the speed seconds: 12 units at a speed of 10 keep
    // him from deciding anew for 1.2 seconds.
    waitUntil = Time::Now() + static_cast<double>(chosen->reach) / InUnit / speed;
}

}  // namespace game
