// ModelPreviewSceneController: a stage on which all templates of the game stand in a row, to be looked at, turned and bent, with
// what they cost. It is on the camera of the scene "ModelPreview", which the debug window opens.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/input/Input.h"
#include "game/debug/preview/ModelPerfTest.h"
#include "game/foundation/BundleAssetLoad.h"

namespace game {

class ModelPreviewSceneController final : public Component {
public:
    static inline Ref<ModelPreviewSceneController> Instance;

    struct MoldInfo {
        std::string Path;  // without ending
        std::string Name, ModifiedDate, ExtraText;
        Vector3 Position{0};  // in its own list
        // What isn't given is known once it is loaded.
        float BoundsLeft = -1, BoundsRight = 1;  // to the sides of its own place
        int CountTris = 0, CountVerts = 0;
        FIELDS(Path, Name, ModifiedDate, ExtraText, Position, BoundsLeft, BoundsRight, CountTris, CountVerts)

        std::shared_ptr<BundleAssetLoad> AsyncLoad;
        Ref<Node> Instance;
        Vector3 InstantiatePos{0};
    };
    struct ListInfo {
        std::string Name;
        std::vector<MoldInfo> ListMolds;
        FIELDS(Name, ListMolds)
    };
    std::vector<ListInfo> ListInfos;  // when the scene gives none, each folder of templates

    Ref<Node> RotationSphere;     // turns as the selected model does
    Ref<Node> Terrain, Terrain2;  // the ground below them
    float ZoomSensitivity = 0.5f;
    float CurveStartMin = -15, CurveStartMax = 5;
    float CurveStartSpeedH = 1, CurveStartSpeedV = 1.75f;
    float CurveHorizontalStrengthMult = 0.01f, MaxHorizontalStrength = 0.015f;
    float CurveLength = 40;
    FIELDS(ListInfos, RotationSphere, Terrain, Terrain2, ZoomSensitivity, CurveStartMin, CurveStartMax, CurveStartSpeedH,
           CurveStartSpeedV, CurveHorizontalStrengthMult, MaxHorizontalStrength, CurveLength)

    // ---- what stands there
    void SelectList(int index);            // none for an index outside the lists
    void SelectEverything();               // the newest first
    void SliderValueChanged(float value);  // to that model
    void ButtonLeft() { SliderValueChanged(static_cast<float>(selected - 1)); }
    void ButtonRight() { SliderValueChanged(static_cast<float>(selected + 1)); }

    const std::vector<MoldInfo>& ShownModels() const { return shownModels; }

    // ---- the camera
    void Zoom(float amount);  // not too near, not too far
    void MoveCamera(Vector3 delta);
    void ResetRotation();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDrawGui() override;
    void OnDestroy() override;

private:
    void CollectLists();
    void Show(std::vector<MoldInfo> models, bool inOneRow);
    void Load();
    bool StartNextLoad();
    bool FinishFirstLoad();
    static void Measure(MoldInfo& model);
    void PlaceModels();
    void TurnModel();
    void TakeTouches();
    void UpdateCurveGlobals() const;
    void DrawModelControls(float width);
    void DrawOptions(float x);
    void OptionsChanged();
    void TogglePerfTestVisible();

    std::vector<MoldInfo> shownModels;
    std::deque<size_t> loadQueue;
    size_t nextLoadIndex = 0;
    Ref<Node> modelHolder;
    int selected = -1;
    bool isCollected = false;           // the lists
    bool standInOneRow = false;         // one behind the other's bounds, else where their list puts them
    float terrainZ = 0, terrain2Z = 0;  // as the scene has them
    std::vector<Touch> touches;         // of the last frame

    bool showsLists = false, showsOptions = false, showsPerfTest = false;
    float viewPointZ = 0;  // moves models and ground within the bend
    float verticalCurveStrength = 0.01f, autoRotationSpeed = 180, curvatureStrength = 0, curvatureSpeed = 0.4f;
    int frames = 0;
    float seconds = 0, framesPerSecond = 0;
    ModelPerfTest perfTest;
};

}  // namespace game
