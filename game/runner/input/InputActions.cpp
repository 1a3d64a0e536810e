/*
 * Turns the way of a finger into swipes and holds for the runner. FollowTouch is given the same
 * TouchInfo again and again, and measures from a starting point kept there, which moves along
 * whenever the finger is too slow or has gone far enough. A swipe is reported while the finger is
 * still down; EndTouch reports that it has gone.
 */
#include "game/runner/input/InputActions.h"

#include "engine/core/Time.h"
#include "engine/platform/Window.h"
#include "engine/ui/Canvas.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr float DesignHeight = 1920;    // of the screen for which lengths in pixels are meant
constexpr double LongSwipePause = 0.1;  // seconds that a finger must rest before the same swipe counts again

SwipeType DirectionOf(const Vector2& way) {
    // An exact diagonal counts as sideways.
    if (std::abs(way.x) >= std::abs(way.y)) return way.x > 0 ? SwipeType::Right : SwipeType::Left;
    return way.y > 0 ? SwipeType::Up : SwipeType::Down;
}

Vector2 WayOf(SwipeType swipe) {
    if (swipe == SwipeType::Up || swipe == SwipeType::Down) return {0, swipe == SwipeType::Up ? 1 : -1};
    return {swipe == SwipeType::Right ? 1 : -1, 0};
}

// Hands slant and bend their swipes: another one has clearly turned away.
bool GoesOn(SwipeType swipe, const Vector2& way) {
    const Vector2 ahead = WayOf(swipe);
    // The way ahead must be at least half of the way aside. For Up, (15, 10) goes on since 20 >=
    // 15, but (25, 10) has turned away.
    return 2 * glm::dot(way, ahead) >= std::abs(way.x * ahead.y - way.y * ahead.x);
}

struct SwipeRule {
    float centimetresPerSecond, pause;
};

SwipeRule RuleOf(SwipeType swipe, const SwipeSettings& settings) {
    if (swipe == SwipeType::Up) return {settings.SwipeUpCmPerSecondThreshold, settings.CooldownAfterSwipeUp};
    if (swipe == SwipeType::Down) return {settings.SwipeDownCmPerSecondThreshold, settings.CooldownAfterSwipeDown};
    return {settings.SwipeLeftRightCmPerSecondThreshold, settings.CooldownAfterSwipeLeftRight};
}

MainCharacterController& Runner() {
    return *LevelController::instance->MainCharacterController;
}

}  // namespace

void InputActions::FollowTouch(TouchInfo& touch) {
    const SwipeSettings& settings = Configs().swipeSettings;
    const float centimetre = Window::PixelsPerCentimetre();
    const double now = Time::UnscaledNow();
    const Vector2 way = touch.position - touch.from;
    const bool isSame = touch.lastSwipe != SwipeType::None && now < touch.pauseUntil && GoesOn(touch.lastSwipe, way);
    const SwipeType swipe = isSame ? touch.lastSwipe : DirectionOf(way);
    const SwipeRule rule = RuleOf(swipe, settings);
    // The longer of two lengths counts, one in centimetres and one in pixels scaled by screen
    // height: 96 pixels become 48 on a screen 960 high.
    const float needed =
        std::max(settings.SwipeThresholdCentimeter * centimetre, settings.SwipeThreshold * Canvas::ScreenSize().y / DesignHeight);
    // Without a least time, two samples at the same moment would make the smallest way fast.
    const float seconds = std::max(static_cast<float>(now - touch.fromTime), 0.001f);
    const bool isLong = glm::length(way) >= needed, isFast = glm::length(way) >= rule.centimetresPerSecond * centimetre * seconds;
    // A fast but short way keeps its start and may still grow, while a slow one begins anew, so
    // creeping doesn't add up to a swipe.
    if (isLong || !isFast) {
        touch.from = touch.position;
        touch.fromTime = now;
    }
    if (isLong && isFast) {
        if (isSame) {
            // One long swipe acts once: as long as it goes on, the pause is pushed ahead.
            touch.pauseUntil = std::max(touch.pauseUntil, now + LongSwipePause);
            return;
        }
        touch.lastSwipe = swipe;
        touch.pauseUntil = now + rule.pause;
        Runner().HandleSwipeInput(way.x, way.y);
        return;
    }
    const bool mayHold = ProcessHolds && (touch.lastSwipe == SwipeType::None || ProcessHoldAfterSwipe);
    // Counts from the touch itself, as fromTime is renewed with each slow step.
    if (mayHold && now - touch.startTime >= settings.HoldConfirmDelay) Runner().HandleHold();
}

void InputActions::EndTouch() {
    Runner().HandleTapEnd();
}

}  // namespace game
