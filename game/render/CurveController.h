// CurveController: bends the straight track and fills it with fog. Only the shaders know of it.
//
// It places two bends to the sides and two hills ahead of the runner, anew whenever he has passed one, and tells the shaders
// in each frame. It lives with the level; outside, Reset keeps the world flat.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Curve.h"
#include "engine/scene/Node.h"
#include "game/config/MovementSettings.h"
#include "game/render/LaneObjectGroupCurve.h"

namespace game {

class CurveController final : public Component {
public:
    static inline Ref<CurveController> Instance;

    struct GroupCurveSettings {
        LaneObjectGroupCurve groupCurve = LaneObjectGroupCurve::None;
        float ChildSpacing = 0;
        Curve curve;
        FIELDS(groupCurve, ChildSpacing, curve)
    };
    std::vector<GroupCurveSettings> GroupCurves2;           // by kind, for the lane objects
    bool KeepCurveOnPause = false, KeepFogOnPause = false;  // Reset leaves that alone
    float AnimateCurveAdd = 0;                              // for clips that bend the world further; there are none
    // In the place of the sites' fog, while it is on.
    bool OverrideFogSettings = false;
    Color OverrideFogColor;
    float OverrideFogOffset = 0, OverrideFogDensity = 0;
    FIELDS(GroupCurves2, KeepCurveOnPause, KeepFogOnPause, AnimateCurveAdd, OverrideFogSettings, OverrideFogColor,
           OverrideFogOffset, OverrideFogDensity)

    // Nothing bends before the first ones. Other ones than before fade in, within half a second of real time.
    void ChangeCurveSettings(const std::shared_ptr<CurveSettings>& settings);
    float CurveStrength = 0;  // the share of all bends; 1 ends the fading

    void SetOverrideFogSettings(bool on, const Color& color, float offset, float density);

    // In which way the world bends where the runner is: the strength, or its opposite in the second half of a bend.
    float GetXDeviation() const;
    float GetYDeviation() const;

    // The world is flat and clear, unless there is a controller that keeps it, and lit as usual.
    static void Reset();
    // Draws the world flat while it is on.
    static void SetEditorEditModeKeyword(bool on);

    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Fog {
        Color color;
        float offset = 0, density = 0;
    };

    static float GetCurveOffset(const RangedInt& range, float strength, float z);
    static void Place(RangedInt& range, const RangedInt& other, float z, const RangedInt& gap, const RangedInt& length);
    void PlaceNextCurves();
    void PushShaderGlobals() const;
    Fog CurrentFog() const;

    std::shared_ptr<CurveSettings> ActiveSettings;
    RangedInt HCurve1Range, HCurve2Range, VCurve1Range, VCurve2Range;  // where each begins and ends, along z
    float VCurve1Strength = 0, VCurve2Strength = 0;
};

}  // namespace game
