/*
 * Looks for coins around the runner each frame, takes them, and then moves their pictures to the
 * counter. Taking comes first, so that a new picture gets its place in the same frame. One number
 * counts coins taken, the other those that have arrived; the difference is what still flies.
 * Flying coins, sounds and sparkles are reused in turn, so each of these nodes needs at least one
 * child.
 */
#include "game/gallery/GalleryCoins.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "game/config/GameConstants.h"
#include "game/gallery/GalleryRunner.h"

namespace game {

namespace {

constexpr float FlightTime = 0.45f, SwellTime = 0.16f, Pause = 0.7f;  // seconds

// The one whose turn it is.
template <class T>
T* Next(const Node& all, int turn) {
    return all.Child(turn % all.ChildCount())->Get<T>();
}

}  // namespace

void GalleryCoins::OnStart() {
    for (Node* coin : flying->Children()) flights.push_back({coin});
}

void GalleryCoins::OnUpdate() {
    std::array<Hit, 8> hits;
    // What is near one who stands comes to him by itself: nothing is to hide him.
    bool stands = Get<GalleryRunner>()->Speed() == 0;
    Vector3 reach = stands ? Vector3(1.5f, 2, 4) : Vector3(0.8f, 0.9f, 0.5f);
    int found = Physics::BoxCast(node->Position() + Up * 0.9f, reach, Forward, 0, GameConstants::LayerMask_Collectable, hits);
    for (const Hit& hit : std::span(hits).first(found)) Take(hit.collider->node);

    Vector2 goal = counter->Position();
    for (Flight& flight : flights) {
        if (flight.share >= 1) continue;
        flight.share += Time::Delta() / FlightTime;
        float share = std::min(flight.share, 1.0f), aside = std::sin(share * glm::pi<float>()) * 0.2f;
        Vector2 way = goal - flight.start;
        // The bow is 0 at both ends and widest halfway. With a way of (100, 0), half the share
        // gives (45, -20) from the start, and the whole share lands exactly on the goal.
        flight.coin->SetPosition({flight.start + way * share * (0.8f + 0.2f * share) + Vector2(way.y, -way.x) * aside, 0});
        flight.coin->SetLocalScale(Vector3(Lerp(0.4f, 0.9f, std::sqrt(share))));
        // The share is capped at 1, so the comparison is exact, and a finished flight is skipped
        // from the next frame on.
        if (share == 1) Arrive(), flight.coin->SetActive(false);
    }

    swelling = std::max(swelling - Time::Delta() / SwellTime, 0.0f);
    // Half a sine wave: the counter grows to 1.16 and is back at 1 when the swelling ends.
    counter->SetLocalScale(Vector3(1 + 0.16f * std::sin(swelling * glm::pi<float>())));
}

void GalleryCoins::Take(Node* coin) {
    constexpr float scale[] = {0, 2, 4, 7, 9, 12};  // half tones
    row = Time::Now() - lastTaken < Pause ? row + 1 : 0;
    lastTaken = Time::Now();
    auto* sound = Next<AudioSource>(*sounds, count);
    // Two coins share each step: the 7th and 8th of a row are 7 half tones up, a pitch of about
    // 1.5. From the 11th on it stays at 12, an octave.
    sound->pitch = std::exp2(scale[std::min<size_t>(row / 2, std::size(scale) - 1)] / 12);
    sound->Play();

    auto* sparkle = Next<ParticleSystem>(*sparkles, count);
    sparkle->node->SetPosition(coin->Position());
    sparkle->Play();

    Vector2 place = Vector2(camera->WorldToViewport(coin->Position())) * Canvas::ScreenSize();
    Flight& flight = flights[count % flights.size()];
    // The coin still flying in this place is counted at once, or the shown number would stay
    // behind for good.
    if (flight.share < 1) Arrive();  // there are more than can fly
    flight.start = place;
    flight.share = 0;
    flight.coin->SetActive(true);
    coin->SetActive(false);
    // Last, because sound, sparkle and flight above are all chosen by the same count.
    count++;
}

void GalleryCoins::Arrive() {
    shown++;
    swelling = 1;
    text->text.clear();
    fmt::format_to(std::back_inserter(text->text), "{}", shown);
}

}  // namespace game
