/*
 * Measures two things on separate windows: frame rate in OnUpdate, and drawing time between
 * OnBeforeCull and OnAfterDraw. Both wait for startDelay, which CountFrame alone runs down, so no
 * drawing time counts until updates have used it up. With autoReset on, each window stores its
 * result and starts again; with it off, both keep adding up.
 */
#include "game/debug/RenderTimeCollector.h"

#include <cmath>
#include <numeric>
#include <utility>

#include "engine/core/Time.h"
#include "game/track/LevelController.h"

namespace game {

void RenderTimeCollector::OnCreate() {
    instance = this;
}

void RenderTimeCollector::OnUpdate() {
    CountFrame(Time::Delta(), Time::UnscaledDelta());
}

// ---------------------------------------------------------------------------------------------------- frames a second

void RenderTimeCollector::CountFrame(float gameSeconds, float seconds) {
    startDelay -= gameSeconds;
    if (startDelay > 0) return;
    fpsFrameCount++;
    fpsTimeAccum += seconds;
    // Without autoReset the sums go on growing, and fps changes only when forceFPSCalc is called
    // from outside.
    if (fpsTimeAccum < 1 || !autoReset) return;
    forceFPSCalc();
    if (listFps.size() < snapshotsToCapture) NoteFrameRate();
    resetFPS();
}

void RenderTimeCollector::NoteFrameRate() {
    constexpr size_t LongestText = 949;
    listFps.push_back(fps);
    if (listFps.size() < 2) return;
    // Halves round to the even number under the default rounding mode: 58 and 61 give 59.5 and so
    // 60, and 60 and 61 give 60.5 and also 60.
    const auto average = std::max(1, static_cast<int>(std::nearbyint((listFps[0] + listFps[1]) * 0.5f)));
    listFps.clear();
    const bool isRunning = LevelController::instance && LevelController::instance->InitializeDone();
    // The pair is already cleared here, so seconds measured outside a running level are dropped
    // and not carried into the next pair.
    if (!isRunning || averageFpsString.size() > LongestText) return;
    if (!averageFpsString.empty()) averageFpsString += ",";
    averageFpsString += std::to_string(average);
}

void RenderTimeCollector::resetFPS() {
    fpsFrameCount = 0;
    fpsTimeAccum = 0;
}

// ---------------------------------------------------------------------------------------------------- drawing

void RenderTimeCollector::OnBeforeCull(Camera&) {
    FrameStartFlag = true;
    frameStartTime = Time::RealNow();
}

void RenderTimeCollector::OnAfterDraw(Camera&) {
    // Taking the flag back lets one cull give at most one measurement; a draw with no cull before
    // it is ignored.
    if (std::exchange(FrameStartFlag, false)) MeasureRenderTime(static_cast<float>(Time::RealNow() - frameStartTime) * 1000);
}

void RenderTimeCollector::MeasureRenderTime(float milliseconds) {
    constexpr int FramesInWindow = 60;
    if (startDelay > 0 || (tryFilterBadResults && milliseconds < 1)) return;
    renderTimeLowest = std::min(renderTimeLowest, milliseconds);
    renderTimeHigh = std::max(renderTimeHigh, milliseconds);
    totalRenderTime += milliseconds;
    avgRenderTime = totalRenderTime / static_cast<float>(++framesRenderTime);
    if (framesRenderTime < FramesInWindow || !autoReset) return;
    if (listRenderTime.size() < snapshotsToCapture) listRenderTime.push_back(avgRenderTime);
    // The extremes go with the window, but the lists stay, since getAvgRenderTime averages the
    // finished windows.
    reset(true, false);
}

void RenderTimeCollector::reset(bool resetExtremes, bool clearLists) {
    framesRenderTime = 0;
    totalRenderTime = 0;
    if (resetExtremes) {
        renderTimeLowest = LongestLow;
        renderTimeHigh = 0;
    }
    if (clearLists) {
        listFps.clear();
        listRenderTime.clear();
    }
}

float RenderTimeCollector::AverageOf(const std::vector<float>& values) {
    return values.empty() ? -1 : std::accumulate(values.begin(), values.end(), 0.0f) / static_cast<float>(values.size());
}

}  // namespace game
