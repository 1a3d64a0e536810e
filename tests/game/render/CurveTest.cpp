/*
 * Checks the controller that bends the world and colours its fog by writing global shader values.
 * The tests move a runner node, let a frame pass and read those globals back, as the controller
 * places its bends by the runner's position. Settings and the level's fog are its other inputs.
 * The globals outlive a controller, so the fixture clears them for each test.
 */
#include "engine/graphics/ShaderValues.h"
#include "game/app/services/LevelService.h"
#include "game/config/GameConstants.h"
#include "game/render/CurveController.h"
#include "game/render/Types.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

class CurveTest : public SceneTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    CurveTest() {
        // A fixed seed keeps the randomly placed bends the same in each run.
        Random::SetSeed(1);
        ShaderValues::Global() = {};
        GameConstants::PlayerTransform = runner;
    }
    static float Global(const char* name) { return ShaderValues::Global().GetFloat(name); }
    void RunTo(float z) {
        runner->SetPosition({0, 0, z});
        RunFrames();
    }

    Node* runner = Node::Make("Runner");
    CurveController* curves = Node::Make("Curves")->Add<CurveController>();
    std::shared_ptr<CurveSettings> settings = std::make_shared<CurveSettings>();
};

TEST_F(CurveTest, OtherSettingsFadeInWhateverTheTimeScaleIs) {
    RunFrames();
    EXPECT_FALSE(ShaderValues::Global().Has("_Curve1Strength")) << "there are no settings yet";
    curves->ChangeCurveSettings(settings);
    Time::SetScale(0);
    // Each frame of 0.1 seconds adds 0.2 although the time scale is 0, so the fade runs on
    // unscaled time. It stops at 1.
    for (float strength : {0.2f, 0.4f, 0.6f, 0.8f, 1.0f, 1.0f}) {
        RunFrames(1, 0.1f);
        EXPECT_NEAR(curves->CurveStrength, strength, 1e-5f);
        EXPECT_FLOAT_EQ(Global("_Curve1Strength"), 0.001f * curves->CurveStrength);
    }
    EXPECT_FLOAT_EQ(Global("_ConstantVCurveStrength"), -0.001f);
    curves->ChangeCurveSettings(settings);
    EXPECT_EQ(curves->CurveStrength, 1);
    // The new settings have the same content as the old; being another object is enough to start
    // the fade again.
    curves->ChangeCurveSettings(std::make_shared<CurveSettings>());
    EXPECT_EQ(curves->CurveStrength, 0);
}

TEST_F(CurveTest, ABendIsPlacedAnewOnceItIsPassed) {
    // The bends come out at exactly 10 and 100, so the upper ends are not reached and the places
    // below can be computed.
    settings->CurveGap = {10, 11};
    settings->CurveLength = {100, 101};
    curves->ChangeCurveSettings(settings);
    struct Case {
        float z, start1, start2;
    };
    // At 0.5 the first bend starts at 0 + 10 and the second at 10 + 100 + 10 = 120. At 110 the
    // first one just ends and stays; at 110.5 it is passed and goes behind the second, to 120 +
    // 100 + 10 = 230. By 900.9 both are passed, so they start again from the whole part of z: 910,
    // then 1020.
    for (Case c : {Case{-3.7f, 0, 0}, {0, 0, 0}, {0.5f, 10, 120}, {110, 10, 120}, {110.5f, 230, 120}, {900.9f, 910, 1020}}) {
        RunTo(c.z);
        EXPECT_EQ(Global("_Curve1Start"), c.start1) << c.z;
        EXPECT_EQ(Global("_Curve2Start"), c.start2) << c.z;
    }
    EXPECT_EQ(Global("_Curve2Length"), 100);
    EXPECT_EQ(Global("_VCurve1Strength"), 0) << "hills are there only when they are asked for";

    settings->RandomizeVerticalCurve = true;
    curves->CurveStrength = 1;
    RunTo(901);
    EXPECT_GE(std::abs(Global("_VCurve1Strength")), 10);
    // The second hill may not begin before the first one has ended.
    EXPECT_GE(Global("_VCurve2Start"), Global("_VCurve1Start") + Global("_VCurve1Length"));
}

TEST_F(CurveTest, TellsInWhichWayTheWorldBends) {
    EXPECT_EQ(curves->GetXDeviation(), 0);
    settings->CurveGap = {10, 11};
    settings->CurveLength = {100, 101};
    curves->ChangeCurveSettings(settings);
    RunTo(0.5f);  // from 10 to 110, and from 120 to 220
    // The sign is positive in the first half of a bend and negative in the second; at its start,
    // middle and end, and in the gap, it is 0. No frame runs in this loop, so the answer comes
    // from the runner's present place. It is the full 0.001 though the strength has only begun to
    // fade in.
    for (auto [z, deviation] :
         {std::pair{10.0f, 0.0f}, {11, 0.001f}, {60, 0}, {61, -0.001f}, {110, 0}, {115, 0}, {130, 0.001f}}) {
        runner->SetPosition({0, 0, z});
        EXPECT_EQ(curves->GetXDeviation(), deviation) << z;
        EXPECT_EQ(curves->GetYDeviation(), 0) << z;
    }
}

struct FoggyLevel final : LevelService {
    SiteFog now{{1, 0, 0}, 10, 0.1f}, next{{0, 1, 0}, 30, -1};
    bool hasNext = true;
    const SiteFog* GetSiteFog() const override { return &now; }
    const SiteFog* GetNextSiteFog() const override { return hasNext ? &next : nullptr; }
    float GetSiteCustomColorEffect() const override { return 0.25f; }
};

TEST_F(CurveTest, TheFogBlendsFromSiteToSite) {
    curves->ChangeCurveSettings(settings);
    // An override alone is not enough: until a level is in use, the fog stays at its defaults.
    curves->SetOverrideFogSettings(true, {0, 0, 1}, 5, 0.5f);
    RunFrames();
    EXPECT_EQ(ShaderValues::Global().GetColor("_FogColor"), Color()) << "there is no level";
    EXPECT_EQ(Global("_FogOffset"), 0);

    FoggyLevel level;
    LevelService::Use(&level);
    RunFrames();
    EXPECT_EQ(Global("_FogDensity"), 0.5f);
    curves->SetOverrideFogSettings(false, {}, 0, 0);
    RunFrames();
    // A quarter of the way from one site to the next: red 0.75 and green 0.25, offset 10 + 0.25 *
    // 20 = 15. The density would be 0.1 - 0.25 * 1.1 = -0.175 and is held at a tiny positive
    // value.
    EXPECT_EQ(ShaderValues::Global().GetColor("_FogColor"), Color(0.75f, 0.25f, 0, 1));
    EXPECT_EQ(Global("_FogOffset"), 15);
    EXPECT_EQ(Global("_FogDensity"), 1e-11f) << "never less";
    level.hasNext = false;
    RunFrames();
    // Without a next site the offset is 0, not the 10 of the present one.
    EXPECT_EQ(Global("_FogOffset"), 0);
}

TEST_F(CurveTest, TheFirstControllerStays) {
    Ref<CurveController> second = Node::Make("Second")->Add<CurveController>();
    RunFrames();
    // The later controller removes itself within a frame, and the shared instance still points to
    // the first.
    EXPECT_FALSE(second);
    EXPECT_EQ(CurveController::Instance, curves);
}

TEST_F(CurveTest, OutsideTheLevelTheWorldIsFlat) {
    ShaderValues& values = ShaderValues::Global();
    values.SetFloat("_Curve1Strength", 7);
    values.SetFloat("_FogOffset", 7);
    // Makes the reset spare the curve values; the fog is cleared all the same.
    curves->KeepCurveOnPause = true;
    CurveController::Reset();
    EXPECT_EQ(Global("_Curve1Strength"), 7);
    EXPECT_EQ(Global("_FogOffset"), 0);
    EXPECT_TRUE(values.HasKeyword("EDITOR_EDIT_MODE"));
    CurveController::SetEditorEditModeKeyword(false);
    EXPECT_FALSE(values.HasKeyword("EDITOR_EDIT_MODE"));

    // The wish to keep the curve goes with the controller. The static reset works without one and
    // then flattens the curve too.
    DestroyNow(curves->node);
    CurveController::Reset();
    EXPECT_EQ(Global("_Curve1Strength"), 0);
    EXPECT_EQ(Global("_Curve1Start"), -5);
    EXPECT_EQ(Global("_VCurve2Length"), 420000);
    EXPECT_EQ(values.GetVector("_ViewPoint"), Vector4(0, 0, 0, 1));
}

}  // namespace
}  // namespace game
