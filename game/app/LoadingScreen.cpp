/*
 * Covers the scene with a coloured picture while it changes, and blocks touches with a second
 * screen while the run has to wait. A fade is only set up by the call that asks for it: target,
 * speed per channel and what follows are stored, and OnUpdate moves the colour on until it
 * arrives. The same update lets the waiting screen pulse, moves the dark canvas below the pause
 * menu when needed and shortens waiting frames behind full black. Fades run in unscaled time,
 * because the waiting screen can itself stop the game's clock.
 */
#include "game/app/LoadingScreen.h"

#include <numbers>

#include "engine/core/Time.h"
#include "engine/platform/Window.h"
#include "engine/ui/Canvas.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/PanelService.h"
#include "game/foundation/DebugLog.h"

namespace game {

namespace {

constexpr std::string_view Name = "LoadingScreen";

Vector4 ToVector(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}

const char* ToText(bool value) {
    return value ? "True" : "False";
}

std::string ToText(const Color& color) {
    return fmt::format("({}, {}, {}, {})", color.r, color.g, color.b, color.a);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the dark picture

void LoadingScreenBase::ShowScreenDarkenImmediate(bool visible, const Color& color) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "ShowScreenDarkenImmediate {} color {} earlier ongoing {}", ToText(visible),
                  ToText(color), ToText(darkenLerpEnabled));
    darkenLerpImage->color = color;
    ShowWhirl(false);
    // A fade may have let touches through, so this is set again even when the picture is hidden
    // now.
    darkenLerpImage->touchable = true;
    LoadingCanvas->SetActive(visible);
    // Drops a running fade together with its wish to hide the canvas at the end.
    darkenLerpEnabled = false;
}

void LoadingScreenBase::LerpScreenDarken(bool hide, float duration, const Color& from, const Color& to) {
    DebugLog::Log(Name, DebugLevel::DLevel3, "LerpScreenDarken from {} to {} hideWhenDone {} earlier ongoing {}", ToText(from),
                  ToText(to), ToText(hide), ToText(darkenLerpEnabled));
    // Also keeps a duration of 0 out of the division below.
    if (duration <= 0) return ShowScreenDarkenImmediate(!hide, to);

    // The whirl survives only when a picture that is already up clears, so that it can fade out
    // with it.
    if (!hide || !LoadingScreenVisible()) ShowWhirl(false);
    if (!LoadingScreenVisible()) darkenLerpImage->color = from;
    // The run goes on below the mist of a gateway, and below a picture that clears: swipes count there.
    const MainBase* main = MainBase::_instance.Get();
    darkenLerpImage->touchable = !main || main->GetGameState() != GameState::Game || main->menuIsLoading;
    LoadingCanvas->SetActive(true);
    Vector4 way = glm::abs(ToVector(to) - ToVector(from));
    Vector4 wayFromNow = glm::abs(ToVector(to) - ToVector(darkenLerpImage->color));
    // Each channel takes the longer of the two ways, so it needs at most the given duration from
    // wherever it is. From alpha 0 to 1 in 0.5 seconds gives a speed of 2; if the picture stands
    // at 0.6 already, the remaining 0.4 takes 0.2 seconds.
    darkenSpeed = glm::max(way, wayFromNow) / duration;
    darkenFrom = from;
    darkenTo = to;
    hideWhenDone = hide;
    darkenLerpEnabled = true;
}

void LoadingScreenBase::ShowWhirl(bool visible) {
    if (whirl) whirl->node->SetActive(visible);
}

// Who pauses within a gateway, or looks away, must find the menu: the mist stands still as long as he is there.
void LoadingScreenBase::LetPauseMenuThrough() {
    constexpr int BelowMenus = 9, AboveAll = 1000;

    auto* canvas = LoadingCanvas->Get<Canvas>();
    if (!canvas) return;
    // A visible whirl counts as the mist of a gateway, except while the menu loads: then the
    // picture has to stay above everything.
    const bool isMist = whirl && whirl->node->IsActiveInTree() && !MainBase::_instance->menuIsLoading;
    canvas->order = isMist && PanelService::Get().isPanelActive(PanelId::UiCanvas_PauseMenu) ? BelowMenus : AboveAll;
}

void LoadingScreenBase::GoOnDarkening() {
    Vector4 now = ToVector(darkenLerpImage->color), target = ToVector(darkenTo);
    Vector4 step = darkenSpeed * MainBase::unscaledDeltaTime;
    // The clamp stops each channel at its target, so a long frame can't carry it beyond.
    now += glm::clamp(target - now, -step, step);
    Vector4 left = target - now;
    // This is the squared distance over all four channels: below about 0.03 the rest is skipped
    // and the exact target is set.
    if (glm::dot(left, left) < 0.001f) {
        DebugLog::Log(Name, DebugLevel::DLevel3, "ShowScreenDarken done from {} to {}", ToText(darkenFrom), ToText(darkenTo));
        now = target;
        darkenLerpEnabled = false;
        if (hideWhenDone) LoadingCanvas->SetActive(false);
    }
    darkenLerpImage->color = {now.r, now.g, now.b, now.a};
    // The whirl has no fade of its own and follows the alpha of the picture.
    if (whirl) whirl->opacity = now.a;
}

void LoadingScreenBase::OnUpdate() {
    if (transparentLoadingScreenVisible) {
        // The angle runs from 0 to pi twice a second, where the sine isn't negative. So the scale
        // swells from 1 to 1.15 and back: at 0.25 seconds the angle is pi / 2 and the scale 1.15.
        double half = std::fmod(Time::RealNow() * 2 * std::numbers::pi, std::numbers::pi);
        float scale = 1 + 0.15f * static_cast<float>(std::sin(half));
        transparentLoadingScreen->SetLocalScale({scale, scale, 1});
    }
    // The fade comes first, so that the steps after it judge the colour of this frame.
    if (darkenLerpEnabled) GoOnDarkening();
    LetPauseMenuThrough();
    HurryOnInTheDark();
}

// Most frames behind the black picture only wait for each other. What takes longer is being read, and needs the processor.
void LoadingScreenBase::HurryOnInTheDark() {
    constexpr float Longest = 0.5f;  // seconds

    const bool isSeen = !LoadingScreenVisible() || darkenLerpImage->color.a < 1 || (whirl && whirl->node->IsActive());
    // Starts anew whenever something is seen, so each black stretch has its own half second of
    // hurried frames.
    blackSeconds = isSeen ? 0 : blackSeconds + MainBase::unscaledDeltaTime;
    if (!isSeen && blackSeconds < Longest) Window::HurryOn();
}

// ---------------------------------------------------------------------------------------------------- waiting

void LoadingScreenBase::SetTransparentLoadingScreenVisible(bool visible, LoadingScreenReason reason) {
    transparentLoadingScreenVisible = visible;
    transparentLoadingScreen->SetActive(visible);
    loadingScreenReason = reason;
    if (visible) {
        transparentLoadingScreenTimeActivated = transparentLoadingScreenTimeLastDebug = Time::UnscaledNow();
        transparentLoadingScreenFrameActivated = DebugLog::FrameCount;
    }
    if (visible && Settings::features().pauseOnLoadingScreen) {
        Main::SetTimescale(0, true);
        // Remembers that the stop was made here. Hiding then starts the clock again only in that
        // case, even if the setting has changed meanwhile.
        hasStoppedTime = true;
    } else if (!visible && hasStoppedTime) {
        // A paused game goes on when the player wants it.
        if (!PanelService::Get().IsRunPaused()) Main::SetTimescale(1, true);
        // Cleared for a paused run too: from then on the pause alone decides when time goes on.
        hasStoppedTime = false;
    }
}

std::string LoadingScreenBase::DescribeWait() const {
    return "Long loading screen " + NameOf(loadingScreenReason);
}

std::string LoadingScreen::DescribeWait() const {
    const LevelService& level = LevelService::Get();
    return fmt::format("{} ChangeSite {} heightChange {}", LoadingScreenBase::DescribeWait(), level.SiteChangesInProgress(),
                       ToText(level.IsHeightChangeOngoing()));
}

void LoadingScreenBase::AsyncLoadStuck(const BundleAssetLoad&) {
    // Several loads can be stuck at once; the first one shows the note, and the last one to finish
    // takes it away.
    if (stuckLoadCount++ == 0 && errorMessageHolder) errorMessageHolder->SetActive(true);
}

void LoadingScreenBase::StuckAsyncLoadFinished(const BundleAssetLoad&) {
    // An end without a reported beginning must not count: at -1 the next stuck load would not find
    // 0, and the note would stay hidden.
    if (stuckLoadCount == 0) return;
    if (--stuckLoadCount == 0 && errorMessageHolder) errorMessageHolder->SetActive(false);
}

}  // namespace game
