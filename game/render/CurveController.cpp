/*
 * Turns the active settings and the runner's z into global shader values for bends, hills, fog and
 * site light. An update first advances the fade, then moves the ranges that lie behind the runner,
 * then pushes the results, so a new range reaches the shaders in the same frame. Strengths are
 * kept at full size and scaled by CurveStrength only on the way out. Reset writes to the same
 * globals and needs no instance, so it also works outside a level.
 */
#include "game/render/CurveController.h"

#include "engine/core/Time.h"
#include "engine/graphics/ShaderValues.h"
#include "game/app/services/LevelService.h"
#include "game/config/GameConstants.h"
#include "game/foundation/tools/SceneTools.h"

namespace game {

namespace {

constexpr float NoFog = 1e-11f;  // the least density that shaders are given

const PropertyId constantSideways{"_ConstantHCurveStrength"}, constantUpwards{"_ConstantVCurveStrength"}, fogOffset{"_FogOffset"},
    fogDensity{"_FogDensity"}, fogColor{"_FogColor"}, topLight{"_TopLightColor"}, bottomLight{"_BottomLightColor"},
    viewPoint{"_ViewPoint"}, editMode{"EDITOR_EDIT_MODE"};

// What the shaders know of a bend.
struct BendIds {
    PropertyId start, length, strength;
    explicit BendIds(const std::string& name) : start(name + "Start"), length(name + "Length"), strength(name + "Strength") {}

    // These are global values, so the last caller in a frame wins.
    void Set(float from, float over, float strong) const {
        ShaderValues& values = ShaderValues::Global();
        values.SetFloat(start, from);
        values.SetFloat(length, over);
        values.SetFloat(strength, strong);
    }
    void Set(const RangedInt& range, float strong) const {
        Set(static_cast<float>(range.MinValue), static_cast<float>(range.Range()), strong);
    }
};
const BendIds curve1("_Curve1"), curve2("_Curve2"), hill1("_VCurve1"), hill2("_VCurve2");

float PlayerZ() {
    return GameConstants::PlayerTransform ? GameConstants::PlayerTransform->Position().z : 0;
}

// A share of 0 gives `a`, 1 gives `b`; alpha is mixed like the other channels.
Color Blend(const Color& a, const Color& b, float share) {
    auto mix = [share](float from, float to) { return from * (1 - share) + to * share; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

void SetLight(const SiteFog& now, const SiteFog& next, float share) {
    ShaderValues::Global().SetColor(topLight, Blend(now.TopLightColor, next.TopLightColor, share));
    ShaderValues::Global().SetColor(bottomLight, Blend(now.BottomLightColor, next.BottomLightColor, share));
}

}  // namespace

// The first controller stays; a later one removes itself and leaves Instance alone.
void CurveController::OnCreate() {
    if (Instance)
        SceneTools::Destroy(this);
    else
        Instance = this;
}

void CurveController::ChangeCurveSettings(const std::shared_ptr<CurveSettings>& settings) {
    // Setting the same settings again must not restart the fade.
    if (settings == ActiveSettings) return;
    // From zero, the new strengths grow in OnUpdate instead of jumping. The ranges stay where they
    // are.
    CurveStrength = 0;
    ActiveSettings = settings;
}

void CurveController::SetOverrideFogSettings(bool on, const Color& color, float offset, float density) {
    OverrideFogSettings = on;
    OverrideFogColor = color;
    OverrideFogOffset = offset;
    OverrideFogDensity = density;
}

float CurveController::GetCurveOffset(const RangedInt& range, float strength, float z) {
    const auto from = static_cast<float>(range.MinValue), to = static_cast<float>(range.MaxValue);
    const float middle = (from + to) / 2;
    // Both ends and the exact middle count as straight. For a range from 100 to 200 and strength
    // 3, z = 120 gives 3, z = 180 gives -3, and 100, 150 and 200 give 0.
    if (z <= from || z >= to || z == middle) return 0;
    return z < middle ? strength : -strength;
}

float CurveController::GetXDeviation() const {
    if (!ActiveSettings) return 0;
    // Uses the full strengths, without the share of the fade. Where the two ranges don't overlap,
    // at most one term differs from zero.
    return GetCurveOffset(HCurve1Range, ActiveSettings->HCurve1Strength, PlayerZ()) +
           GetCurveOffset(HCurve2Range, ActiveSettings->HCurve2Strength, PlayerZ());
}

float CurveController::GetYDeviation() const {
    return GetCurveOffset(VCurve1Range, VCurve1Strength, PlayerZ()) + GetCurveOffset(VCurve2Range, VCurve2Strength, PlayerZ());
}

void CurveController::OnUpdate() {
    constexpr float FadeSpeed = 2;  // a second

    // Unscaled time lets the fade go on while the game's time is slowed or stopped.
    CurveStrength = std::min(CurveStrength + FadeSpeed * Time::UnscaledDelta(), 1.0f);
    // Without settings nothing is pushed, so the shaders keep the values they had last.
    if (!ActiveSettings) return;
    if (GameConstants::PlayerTransform) PlaceNextCurves();
    PushShaderGlobals();
}

// Behind the other one, or from the runner on.
void CurveController::Place(RangedInt& range, const RangedInt& other, float z, const RangedInt& gap, const RangedInt& length) {
    // The larger of the two starting points keeps the bends apart. With the runner at 100, the
    // other bend ending at 160 and a gap of 20, this one begins at 180; had the other ended at 90,
    // it would begin at 120.
    range.MinValue = std::max(ToInt(z), other.MaxValue) + gap.GetRandom();
    range.SetRange(length.GetRandom());
}

void CurveController::PlaceNextCurves() {
    const CurveSettings& settings = *ActiveSettings;
    const float z = PlayerZ();
    // Strictly behind the end, so a bend isn't moved while the runner is still in it.
    auto isPassed = [z](const RangedInt& range) { return z > static_cast<float>(range.MaxValue); };

    auto placeHill = [&](RangedInt& range, const RangedInt& other, float& strength) {
        if (!isPassed(range)) return;
        Place(range, other, z, settings.VerticalCurveGap, settings.VerticalCurveLength);
        strength = settings.VerticalCurveStrengthRange.GetRandom();
        // The sign is left to chance, so a hill can bend either way.
        if (Random::Int(0, 2) == 0) strength = -strength;
    };
    if (settings.RandomizeVerticalCurve) {
        placeHill(VCurve1Range, VCurve2Range, VCurve1Strength);
        // Sees the first hill's new range, so if both are passed at once the second is placed
        // behind the first.
        placeHill(VCurve2Range, VCurve1Range, VCurve2Strength);
    }
    // Only the place is random here; the sideways strengths come straight from the settings.
    if (isPassed(HCurve1Range)) Place(HCurve1Range, HCurve2Range, z, settings.CurveGap, settings.CurveLength);
    if (isPassed(HCurve2Range)) Place(HCurve2Range, HCurve1Range, z, settings.CurveGap, settings.CurveLength);
}

void CurveController::PushShaderGlobals() const {
    const CurveSettings& settings = *ActiveSettings;
    ShaderValues& values = ShaderValues::Global();
    values.SetFloat(constantSideways, settings.ConstantHCurveStrength * CurveStrength);
    values.SetFloat(constantUpwards, settings.ConstantVCurveStrength * CurveStrength);
    curve1.Set(HCurve1Range, settings.HCurve1Strength * CurveStrength);
    curve2.Set(HCurve2Range, settings.HCurve2Strength * CurveStrength);
    hill1.Set(VCurve1Range, VCurve1Strength * CurveStrength);
    hill2.Set(VCurve2Range, VCurve2Strength * CurveStrength);

    const Fog fog = CurrentFog();
    values.SetFloat(fogOffset, fog.offset);
    // A density of zero, as CurrentFog gives without a level or sites, is raised to the least one.
    values.SetFloat(fogDensity, std::max(fog.density, NoFog));
    values.SetColor(fogColor, fog.color);

    const SiteFog* now = LevelService::IsThere() ? LevelService::Get().GetSiteFog() : nullptr;
    // The next site is asked for only when there is a present one; unless both exist, the lights
    // stay as they were.
    const SiteFog* next = now ? LevelService::Get().GetNextSiteFog() : nullptr;
    if (next) SetLight(*now, *next, LevelService::Get().GetSiteCustomColorEffect());
}

CurveController::Fog CurveController::CurrentFog() const {
    // Comes before the override, which therefore has no effect without a level service.
    if (!LevelService::IsThere()) return {};
    if (OverrideFogSettings) return {OverrideFogColor, OverrideFogOffset, OverrideFogDensity};
    const LevelService& level = LevelService::Get();
    const SiteFog *now = level.GetSiteFog(), *next = level.GetNextSiteFog();
    if (!now || !next) return {};
    // Runs from 0 at the present site to 1 at the next. Distances of 40 and 80 with a share of
    // 0.25 give 50.
    const float share = level.GetSiteCustomColorEffect();
    return {Blend(now->FogColor, next->FogColor, share), now->FogDistance * (1 - share) + next->FogDistance * share,
            now->FogDensity * (1 - share) + next->FogDensity * share};
}

void CurveController::Reset() {
    constexpr float Start = -5, Length = 420000;  // all that can be reached

    ShaderValues& values = ShaderValues::Global();
    // The two flags are checked apart, so a controller can keep its bends and lose its fog, or the
    // reverse.
    if (!Instance || !Instance->KeepCurveOnPause) {
        values.SetFloat(constantUpwards, 0);
        for (const BendIds* bend : {&curve1, &curve2, &hill1, &hill2}) bend->Set(Start, Length, 0);
        values.SetVector(viewPoint, {0, 0, 0, 1});
    }
    if (!Instance || !Instance->KeepFogOnPause) {
        values.SetFloat(fogOffset, 0);
        values.SetFloat(fogDensity, NoFog);
    }
    // A share of 0 takes the light of a default SiteFog unmixed.
    SetLight({}, {}, 0);
    // OnUpdate doesn't touch this keyword, so it stays on until SetEditorEditModeKeyword(false) is
    // called.
    SetEditorEditModeKeyword(true);
}

void CurveController::SetEditorEditModeKeyword(bool on) {
    ShaderValues::Global().SetKeyword(editMode, on);
}

}  // namespace game
