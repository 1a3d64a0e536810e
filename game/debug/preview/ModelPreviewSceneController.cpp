/*
 * Turns lists of models into one shown set and loads its entries a few at a time while the frames
 * go on. Show replaces the set and resets loading and selection; OnUpdate then starts loads,
 * finishes the oldest, measures it and places all models anew. The load queue holds indices into
 * the shown models, so both have to change together. Slider, buttons and the first finished load
 * select through SliderValueChanged, which also brings camera and ground to the model. The
 * controls write the same fields that the next update reads.
 */
#include "game/debug/preview/ModelPreviewSceneController.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <utility>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Gui.h"
#include "game/app/Main.h"
#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/render/combine/MeshCombiner.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

constexpr const char* Name = "ModelPreviewSceneController";
constexpr float Gap = 5;  // between two models

// What is no model, and expects the game around it.
const std::set<std::string_view> NotForTheStage = {"camera", "gallery", "menu", "menu_backgrounds"};

template <class Kind>
void Disable(const Node& node) {
    for (Kind* component : node.GetAllBelow<Kind>(true)) component->SetEnabled(false);
}

// From 1 to -1 and back while `time` grows by 2.
float Wave(float time) {
    // Time 0 gives 1, 0.5 gives 0, 1 gives -1 and 1.5 gives 0 again.
    return 2 * std::abs(1 - std::fmod(time, 2.0f)) - 1;
}

}  // namespace

void ModelPreviewSceneController::OnCreate() {
    Instance = this;
}

void ModelPreviewSceneController::OnStart() {
    constexpr Vector3 Aside{-5, 0, 0};
    MainBase::SetActiveCamera(node->Get<Camera>(), *this);
    if (Node* player = GameConstants::PlayerTransform.Get()) player->SetPosition(player->Position() + Aside);
    auto* combiner = node->Add<MeshCombiner>();
    for (Node* ground : {Terrain.Get(), Terrain2.Get()})
        if (ground) combiner->CombineMeshes(std::make_shared<CombineRequest>(ground));
    // Both depths have to be known before SelectEverything, because it ends in OptionsChanged,
    // which puts the ground at these depths plus viewPointZ.
    if (Terrain) terrainZ = Terrain->Position().z;
    if (Terrain2) terrain2Z = Terrain2->Position().z;
    // Collected models have no positions of their own, so SelectList uses this to put them in one
    // row.
    isCollected = ListInfos.empty();
    if (isCollected) CollectLists();
    SelectEverything();
}

void ModelPreviewSceneController::OnDestroy() {
    // The root of the copies is made without this node as its parent, so it is cleared here.
    perfTest.Clear();
}

void ModelPreviewSceneController::CollectLists() {
    const std::string root = ResLoadBase::GetBundleResourcesPath(0) + "Prefabs/";
    // The map gathers the models by folder and brings the lists into the order of their names.
    std::map<std::string, ListInfo> lists;
    for (std::string path : ResLoadBase::GatherAssetPaths(*ResLoadBase::asyncLoadQueue, root, TemplateEnding)) {
        // "<root>Coins/Gold" with the ending becomes "Coins/Gold", which goes into the list
        // "Coins". Both cuts rely on each path having this root and this ending.
        path.resize(path.size() - std::string_view(TemplateEnding).size());
        path.erase(0, root.size());
        const std::string folder = path.substr(0, path.find('/'));
        // Without a slash find gives npos and substr the whole path, so templates directly in the
        // root are left out here.
        if (folder == path || NotForTheStage.contains(ToLower(folder))) continue;
        ListInfo& list = lists[folder];
        list.Name = folder;
        list.ListMolds.push_back({.Path = "Prefabs/" + path, .Name = path});
    }
    for (auto& [folder, list] : lists) ListInfos.push_back(std::move(list));
}

// ---------------------------------------------------------------------------------------------------- what stands there

void ModelPreviewSceneController::Show(std::vector<MoldInfo> models, bool inOneRow) {
    if (modelHolder) Destroy(modelHolder.Get());
    modelHolder = Node::Make("holder");
    shownModels = std::move(models);
    standInOneRow = inOneRow;
    // An old index would lead FinishFirstLoad to a new entry whose AsyncLoad is still null.
    loadQueue.clear();
    nextLoadIndex = 0;
    // With -1 the first load that ends selects model 0.
    selected = -1;
    PlaceModels();
    OptionsChanged();
}

void ModelPreviewSceneController::SelectList(int index) {
    DebugLog::Log(Name, "SelectList {}", index);
    // The list is copied: instances and measured sizes belong to shownModels, and choosing the
    // list again loads it anew.
    Show(index >= 0 && index < static_cast<int>(ListInfos.size()) ? ListInfos[index].ListMolds : std::vector<MoldInfo>(),
         isCollected);
}

void ModelPreviewSceneController::SelectEverything() {
    DebugLog::Log(Name, "SelectEverything");
    std::vector<MoldInfo> all;
    for (const ListInfo& list : ListInfos) all.insert(all.end(), list.ListMolds.begin(), list.ListMolds.end());
    // Dates are compared as text, so newest first needs dates that sort as text, with the year in
    // front. Equal or empty dates keep the order of the lists.
    std::ranges::stable_sort(all, std::greater(), &MoldInfo::ModifiedDate);
    Show(std::move(all), true);
}

void ModelPreviewSceneController::PlaceModels() {
    float x = 0;
    for (size_t i = 0; i < shownModels.size(); i++) {
        MoldInfo& model = shownModels[i];
        // x is the left edge here, and BoundsLeft is 0 or less once measured. With the bounds -1
        // and 1 the first model stands at 0, the next edge is 0 + 1 + 5 = 6, and the second model
        // stands at 7. The first one isn't shifted, so the row begins at 0.
        if (i > 0) x -= model.BoundsLeft;
        model.InstantiatePos = standInOneRow ? Vector3(x, 0, 0) : model.Position;
        if (model.Instance) model.Instance->SetLocalPosition(model.InstantiatePos);
        x += model.BoundsRight + Gap;
    }
    // A newly measured model moves those behind it, so camera and ground have to go after the
    // selected one.
    if (selected >= 0) SliderValueChanged(static_cast<float>(selected));
}

void ModelPreviewSceneController::SliderValueChanged(float value) {
    const int index = ToInt(value);
    // This also stops ButtonLeft and ButtonRight at the ends, and ignores any choice while nothing
    // is shown.
    if (index < 0 || index >= static_cast<int>(shownModels.size())) return;
    selected = index;
    // The sphere takes over the model's rotation, as TurnModel goes on from the sphere's and would
    // otherwise give the model that of the one before. A model that isn't loaded yet can be
    // selected too, but leaves the sphere as it is.
    if (const Node* model = shownModels[index].Instance.Get(); model && RotationSphere)
        RotationSphere->SetRotation(model->Rotation());
    for (Node* thing : {node, Terrain.Get(), Terrain2.Get()})
        if (thing) thing->SetPosition({shownModels[index].InstantiatePos.x, thing->Position().y, thing->Position().z});
}

// ---------------------------------------------------------------------------------------------------- loading

void ModelPreviewSceneController::Load() {
    constexpr double SecondsOfAFrame = 0.02;
    // The time is only looked at between steps, so one long step can go beyond the limit.
    const double end = Time::RealNow() + SecondsOfAFrame;
    while (Time::RealNow() < end) {
        // Both are called in each round; joined by || the second would be skipped whenever the
        // first had done something.
        const bool hasStarted = StartNextLoad(), hasFinished = FinishFirstLoad();
        if (!hasStarted && !hasFinished) return;
    }
}

bool ModelPreviewSceneController::StartNextLoad() {
    constexpr size_t LoadsAtOnce = 5;
    if (nextLoadIndex >= shownModels.size() || loadQueue.size() >= LoadsAtOnce) return false;
    MoldInfo& model = shownModels[nextLoadIndex];
    model.AsyncLoad = ResLoadBase::LoadBundleAssetAsync(model.Path, TemplateEnding, 0, 1);
    loadQueue.push_back(nextLoadIndex++);
    return true;
}

bool ModelPreviewSceneController::FinishFirstLoad() {
    // Only the oldest load is asked, so models appear in the order of the row even when a later
    // one is done sooner.
    if (loadQueue.empty() || !shownModels[loadQueue.front()].AsyncLoad->IsDone()) return false;
    MoldInfo& model = shownModels[loadQueue.front()];
    loadQueue.pop_front();
    // The entry gives up its load in any case. Without a template it stays without an instance,
    // keeps its bounds and doesn't hold up the queue.
    if (const std::shared_ptr<Template> mold = std::exchange(model.AsyncLoad, nullptr)->GetTransform()) {
        // Nothing of a run may wake up here.
        Node* waiting = Node::Make("waiting");
        waiting->SetActive(false);
        model.Instance = Instantiate(mold, waiting);
        // These have to be off before the instance leaves the inactive node for the holder.
        Disable<LaneObject>(*model.Instance);
        Disable<Collectable>(*model.Instance);
        Disable<LevelTrigger>(*model.Instance);
        model.Instance->SetParent(modelHolder.Get());
        // Measure subtracts this place from the bounds in the world, so it has to be set before.
        model.Instance->SetLocalPosition(model.InstantiatePos);
        Destroy(waiting);
        // Models that come with a count of vertices keep their given counts and bounds.
        if (model.CountVerts == 0) Measure(model);
        PlaceModels();
    }
    if (selected < 0) SliderValueChanged(0);
    return true;
}

void ModelPreviewSceneController::Measure(MoldInfo& model) {
    // Empty until the first mesh, since a box that began at zero would always take in the world's
    // origin.
    std::optional<Bounds> all;
    auto add = [&](const auto& renderers) {
        for (const auto* renderer : renderers) {
            if (!renderer->mesh) continue;
            // Three indices make one triangle.
            model.CountTris += static_cast<int>(renderer->mesh->Data().triangles.size() / 3);
            model.CountVerts += renderer->mesh->VertexCount();
            const Bounds bounds = renderer->WorldBounds();
            all = all ? Bounds{glm::min(all->min, bounds.min), glm::max(all->max, bounds.max)} : bounds;
        }
    };
    add(model.Instance->GetAllBelow<MeshRenderer>());
    add(model.Instance->GetAllBelow<SkinnedMeshRenderer>());
    // Without any mesh the bounds from before stay, which still keep a place free in the row.
    if (!all) return;
    // The model's own place always counts as inside: one at x 7 whose meshes reach from 8 to 10
    // gets 0 and 3, not 1 and 3.
    model.BoundsLeft = std::min(all->min.x - model.InstantiatePos.x, 0.0f);
    model.BoundsRight = std::max(all->max.x - model.InstantiatePos.x, 0.0f);
}

// ---------------------------------------------------------------------------------------------------- the camera

void ModelPreviewSceneController::Zoom(float amount) {
    constexpr float Nearest = 5, Farthest = -70;
    const Vector3 place = node->Position() + node->Forward() * amount * ZoomSensitivity;
    // A step that would end outside is dropped as a whole, not shortened to the border.
    if (place.z >= Farthest && place.z <= Nearest) node->SetPosition(place);
}

void ModelPreviewSceneController::MoveCamera(Vector3 delta) {
    // The borders below come from the first and the last model, which an empty set doesn't have.
    if (shownModels.empty()) return;
    // At most 100 units a second on each axis: 2 units in a frame of 0.02 seconds.
    const float most = 100 * Time::UnscaledDelta();
    // Subtracted, so the camera goes against the finger and the models seem to follow it.
    Vector3 place = node->Position() - Vector3(std::clamp(delta.x, -most, most), 0, std::clamp(delta.z, -most, most));
    place.z = std::clamp(place.z, -100.0f, 10.0f);
    const MoldInfo &first = shownModels.front(), &last = shownModels.back();
    // std::clamp needs the lower border first, so the models have to run from left to right, also
    // where a list brings its own positions.
    place.x = std::clamp(place.x, first.InstantiatePos.x - (std::abs(first.BoundsLeft) + Gap),
                         last.InstantiatePos.x + std::abs(last.BoundsRight) + Gap);
    node->SetPosition(place);
}

// The sphere, and with it the model.
void ModelPreviewSceneController::TurnModel() {
    constexpr Vector3 InView{0.8f, 0.1f, 2};
    if (!RotationSphere) return;
    // Placed anew in each frame, because the camera moves and the sphere keeps its place in the
    // view.
    RotationSphere->SetPosition(Get<Camera>()->ViewportToWorld(InView));
    Node* model = selected >= 0 ? shownModels[selected].Instance.Get() : nullptr;
    if (!model) return;
    // The new turn is multiplied from the left, so it goes around the world's Up however the
    // sphere is tilted.
    RotationSphere->SetRotation(AngleAxis(autoRotationSpeed * Time::UnscaledDelta(), Up) * RotationSphere->Rotation());
    model->SetRotation(RotationSphere->Rotation());
}

void ModelPreviewSceneController::ResetRotation() {
    // Only the sphere is set back; the next TurnModel hands its rotation on to the selected model.
    if (RotationSphere) RotationSphere->SetRotation(NoRotation);
    node->SetPosition({node->Position().x, node->Position().y, -10});
}

// One finger or the mouse moves it, two fingers or the wheel bring it nearer.
void ModelPreviewSceneController::TakeTouches() {
    constexpr float UnitsInScreen = 20;
    const std::vector<Touch> before = std::exchange(touches, Input::Touches());
    if (Input::Wheel() != 0) Zoom(Input::Wheel() * 2);
    // When a finger came or went, the positions of the two frames don't belong together, so this
    // frame moves nothing. The wheel is handled before, as it needs no touch.
    if (touches.empty() || touches.size() != before.size()) return;
    // The height of the screen counts as 20 units: a drag over half of it moves 10, whatever the
    // resolution.
    const float scale = UnitsInScreen / Canvas::ScreenSize().y;
    const Vector2 moved = (touches[0].position - before[0].position) * scale;
    // Up and down on the screen becomes depth.
    if (touches.size() == 1) MoveCamera({moved.x, 0, moved.y});
    if (touches.size() != 2) return;
    auto apart = [](const std::vector<Touch>& fingers) { return glm::distance(fingers[0].position, fingers[1].position); };
    // Fingers that part give a positive amount, which leads forward.
    Zoom((apart(touches) - apart(before)) * scale);
}

// The world bends to all sides in turn.
void ModelPreviewSceneController::UpdateCurveGlobals() const {
    ShaderValues& values = ShaderValues::Global();
    const float time = static_cast<float>(Time::Now()) * curvatureSpeed;
    // At a curvatureSpeed of 0.4, speeds of 1 and 1.75 repeat after 5 and about 2.9 seconds, so
    // the two directions drift against each other.
    const float sideways = Wave(time * CurveStartSpeedH), upwards = Wave(time * CurveStartSpeedV);
    const float strength = curvatureStrength * 40, span = CurveStartMax - CurveStartMin;
    // The depth is fixed here; viewPointZ moves models and ground instead, in OptionsChanged.
    values.SetVector("_ViewPoint", Vector4(node->Position().x, node->Position().y, -15, 1));
    // With the strength slider at its end of 0.01 this is at most 0.01 * 40 * 0.01 = 0.004, so the
    // limit of 0.015 only matters for other values from the scene.
    values.SetFloat("_ConstantHCurveStrength",
                    std::clamp(strength * sideways * CurveHorizontalStrengthMult, -MaxHorizontalStrength, MaxHorizontalStrength));
    values.SetFloat("_ConstantVCurveStrength", -verticalCurveStrength);
    for (const char* id : {"_Curve1Start", "_Curve2Start"}) values.SetFloat(id, CurveStartMin + sideways * span);
    for (const char* id : {"_VCurve1Start", "_VCurve2Start"}) values.SetFloat(id, CurveStartMin + upwards * span);
    for (const char* id : {"_Curve1Length", "_Curve2Length", "_VCurve1Length", "_VCurve2Length"})
        values.SetFloat(id, CurveLength);
    for (const char* id : {"_Curve1Strength", "_Curve2Strength", "_VCurve2Strength"}) values.SetFloat(id, 0);
    values.SetFloat("_VCurve1Strength", strength);
    // The rest is taken in double and narrowed afterwards, so the animation stays smooth after a
    // long time.
    values.SetFloat("_AnimationElapsed", static_cast<float>(std::fmod(Time::Now(), 1.075)));  // one turn of a coin
}

void ModelPreviewSceneController::OnUpdate() {
    Load();
    // Touches come before the two calls below, which both use the camera's position of this frame.
    TakeTouches();
    TurnModel();
    UpdateCurveGlobals();
    frames++;
    seconds += Time::UnscaledDelta();
    // An average over at least one second: 61 frames in 1.01 seconds show as 60.4.
    if (seconds >= 1) framesPerSecond = static_cast<float>(std::exchange(frames, 0)) / std::exchange(seconds, 0.0f);
    perfTest.SpendTime();
}

// ---------------------------------------------------------------------------------------------------- controls

void ModelPreviewSceneController::OnDrawGui() {
    constexpr float Height = 680;
    // The layout is always 680 high: a screen of 1920 by 1360 gets scale 2 and a width of 960.
    const float scale = Canvas::ScreenSize().y / Height, width = Canvas::ScreenSize().x / scale;
    const GuiTransform larger(glm::scale(Matrix(1), Vector3(scale, scale, 1)));
    Gui::Label({width - 110, 10, 100, 25}, fmt::format("FPS {:.1f}", framesPerSecond));
    if (Gui::Button({width - 110, 35, 100, 30}, showsPerfTest ? "Models" : "Test")) TogglePerfTestVisible();
    if (showsPerfTest)
        perfTest.DrawPanel(10, 35, *Get<MeshCombiner>());
    else
        DrawModelControls(width);
}

void ModelPreviewSceneController::DrawModelControls(float width) {
    if (Gui::Button({10, 600, 100, 30}, "List")) showsLists = !showsLists;
    if (Gui::Button({120, 600, 100, 30}, "Options")) showsOptions = !showsOptions;
    float y = 600;
    auto isChosen = [&y](const std::string& name) { return Gui::Button({10, y -= 35, 170, 30}, name); };
    // The buttons are stacked upwards from y 600, so the lists go from last to first and the first
    // ends up above the others, with "Everything" on top.
    for (size_t i = ListInfos.size(); showsLists && i-- > 0;)
        if (isChosen(ListInfos[i].Name)) SelectList(static_cast<int>(i));
    if (showsLists && isChosen("Everything")) SelectEverything();
    if (showsOptions) DrawOptions(width - 190);

    if (Gui::Button({10, 640, 30, 30}, "<")) ButtonLeft();
    if (Gui::Button({width - 40, 640, 30, 30}, ">")) ButtonRight();
    const float last = std::max(static_cast<float>(shownModels.size()) - 1, 0.0f);
    const float value = Gui::Slider({50, 640, width - 100, 30}, static_cast<float>(selected), 0, last);
    // Only another index counts: selecting the same one in each draw would pull the camera back to
    // the model and undo any dragging.
    if (ToInt(value) != selected) SliderValueChanged(value);

    // A list button above may have reset the selection within this same call.
    if (selected < 0) return;
    const MoldInfo& model = shownModels[selected];
    y = 10;
    auto show = [&](const std::string& text) { Gui::Label({10, y += 25, width, 25}, text); };
    show(model.Name);
    if (!model.ExtraText.empty()) show(model.ExtraText);
    if (!model.ModifiedDate.empty()) show("Modified: " + model.ModifiedDate);
    show(fmt::format("Tris: {}", model.CountTris));
    show(fmt::format("Verts: {}", model.CountVerts));
}

void ModelPreviewSceneController::DrawOptions(float x) {
    float y = 130;
    auto slide = [&](const char* name, float& value, float from, float to) {
        Gui::Label({x, y, 80, 25}, name);
        value = Gui::Slider({x + 80, y, 90, 25}, value, from, to);
        y += 30;
    };
    slide("Strength", curvatureStrength, 0, 0.01f);
    slide("View point", viewPointZ, -15, 60);
    slide("Vertical", verticalCurveStrength, 0, 0.02f);
    slide("Speed", curvatureSpeed, 0, 2);
    slide("Length", CurveLength, 1, 100);
    slide("Rotation", autoRotationSpeed, 0, 360);
    OptionsChanged();
    auto isPressed = [&](const std::string& text) { return Gui::Button({x, std::exchange(y, y + 35), 170, 30}, text); };
    if (isPressed("Reset rotation")) ResetRotation();
    // The button is asked first, so it is drawn even when there is no ground to switch.
    if (!isPressed("Ground") || !Terrain || !Terrain2) return;
    Terrain->SetActive(!Terrain->IsActive());
    // Copies the new state of the first instead of flipping its own, so the two can't get out of
    // step.
    Terrain2->SetActive(Terrain->IsActive());
}

void ModelPreviewSceneController::OptionsChanged() {
    // The depth is set, not added, so calling this in each draw of the options doesn't make
    // anything drift.
    auto move = [](Node* thing, float z) {
        if (thing) thing->SetPosition({thing->Position().x, thing->Position().y, z});
    };
    move(modelHolder.Get(), viewPointZ);
    move(Terrain.Get(), terrainZ + viewPointZ);
    move(Terrain2.Get(), terrain2Z + viewPointZ);
}

// The models make room for the test, and come back behind it.
void ModelPreviewSceneController::TogglePerfTestVisible() {
    showsPerfTest = !showsPerfTest;
    for (Node* thing : {modelHolder.Get(), RotationSphere.Get()})
        if (thing) thing->SetActive(!showsPerfTest);
}

}  // namespace game
