// RenderTimeCollector: how many frames a second the run has, and how long drawing takes. It sits on the run's camera.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class RenderTimeCollector final : public Component, public CameraListener {
public:
    static inline Ref<RenderTimeCollector> instance;  // the last one that was made

    FIELDS()

    float fps = 0;                                            // over the last whole second
    float avgRenderTime = 0;                                  // milliseconds, of the present window of 60 frames
    float renderTimeLowest = LongestLow, renderTimeHigh = 0;  // in it
    bool autoReset = true;                                    // windows end by themselves
    bool tryFilterBadResults = true;                          // what took less than a millisecond doesn't count
    float startDelay = 1;                                     // seconds of game time until it measures
    // The run's frame rates, one for two seconds, with commas between them; for its report.
    std::string averageFpsString;

    // The window of 60 frames begins anew.
    void reset(bool resetExtremes, bool clearLists);
    void resetFPS();
    void forceFPSCalc() { fps = static_cast<float>(fpsFrameCount) / fpsTimeAccum; }
    // -1 while there are none.
    float getAvgFps() const { return AverageOf(listFps); }
    float getAvgRenderTime() const { return AverageOf(listRenderTime); }

    void OnBeforeCull(Camera& camera) override;
    void OnAfterDraw(Camera& camera) override;
    // ---- its steps
    void CountFrame(float gameSeconds, float seconds);
    void MeasureRenderTime(float milliseconds);

    void OnCreate() override;
    void OnUpdate() override;

private:
    static constexpr float LongestLow = 200;
    static constexpr size_t snapshotsToCapture = 60;
    static float AverageOf(const std::vector<float>& values);
    void NoteFrameRate();

    double frameStartTime = 0;
    bool FrameStartFlag = false;
    int framesRenderTime = 0;
    float totalRenderTime = 0;
    int fpsFrameCount = 0;
    float fpsTimeAccum = 0;
    std::vector<float> listFps, listRenderTime;
};

}  // namespace game
