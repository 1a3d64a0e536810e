#include "game/debug/preview/ModelPerfTest.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/debug/DebugWindow.h"
#include "game/foundation/DebugLog.h"
#include "game/render/combine/MeshCombiner.h"

namespace game {

bool ModelPerfTest::Start(const std::shared_ptr<Template>& model, int newCount, int newColumns, int newPressure) {
    Clear();
    const bool isInBounds = newCount >= 1 && newCount <= MaxCount && newColumns >= 1 && newColumns <= MaxColumns &&
                            newPressure >= 0 && newPressure <= MaxPressure;
    if (!model || !isInBounds) return false;
    DebugLog::Log("ModelPreviewSceneController", "perf test {}", model->name);
    root = Node::Make("perf test");
    count = newCount;
    columns = newColumns;
    cpuPressure = newPressure;
    for (int i = 0; i < count; i++) Instantiate(model, root.Get())->SetActive(true);
    PlaceObjects();
    return true;
}

void ModelPerfTest::Clear() {
    if (root) Destroy(root.Get());
    root = {};
    count = cpuPressure = 0;
    columns = 4;
    isCombined = false;
}

void ModelPerfTest::TogglePositioning() {
    positioning =
        static_cast<PerfTestPositioning>((static_cast<int>(positioning) + 1) % static_cast<int>(PerfTestPositioning::COUNT));
    PlaceObjects();
}

void ModelPerfTest::CombineObjects(MeshCombiner& combiner) {
    if (root && !std::exchange(isCombined, true)) combiner.CombineMeshes(std::make_shared<CombineRequest>(root.Get()));
}

void ModelPerfTest::PlaceObjects() {
    for (int i = 0; root && i < count; i++) root->Child(i)->SetPosition(PlaceOf(i, count, columns, positioning));
}

Vector3 ModelPerfTest::PlaceOf(int copy, int count, int columns, PerfTestPositioning positioning) {
    constexpr float Left = -5, Width = 10, Length = 140;
    const int rows = (count + columns - 1) / columns, row = copy / columns;
    const float step = rows >= 2 ? Length / static_cast<float>(rows - 1) : 0;
    const float x = columns >= 2 ? Left + Width / static_cast<float>(columns - 1) * static_cast<float>(copy % columns) : Left;
    if (positioning == PerfTestPositioning::LinearSpaced) return {x, 0, step * static_cast<float>(row)};
    return {x, 0, step * 10 * static_cast<float>(row / 10) + static_cast<float>(row) / 100};
}

void ModelPerfTest::SpendTime() const {
    const double end = Time::RealNow() + cpuPressure * 1e-6;
    while (cpuPressure > 0 && Time::RealNow() < end) {
    }
}

void ModelPerfTest::TryRenderTextures(int textures) {
    if (!renderTextureTestRunning && textures > 0 && MainBase::ActiveCamera) Routines().Start(RenderTextures(textures));
}

Routine ModelPerfTest::RenderTextures(int textures) {
    renderTextureTestRunning = true;
    Camera& active = *MainBase::ActiveCamera;
    Node* holder = Node::Make("RenderTextureCamera", active.node);
    auto* camera = holder->Add<Camera>();
    camera->SetEnabled(false);
    camera->fieldOfView = active.fieldOfView;
    camera->background = {0.1f, 0.1f, 0.1f, 0};
    const int layers = std::exchange(active.layers, 0);
    co_await NextFrame();
    const Vector2 size = Graphics::PictureSize();
    std::vector<std::shared_ptr<RenderTexture>> pictures;
    for (int i = 0; i < textures; i++)
        if (auto picture = RenderTexture::Make(ToInt(size.x), ToInt(size.y))) pictures.push_back(std::move(picture));
    co_await RealSeconds(1);
    DebugWindow::Lag(1);
    for (auto& picture : pictures) {
        camera->target = picture;
        camera->Draw();
        picture->ReadPixel(ToInt(size.x / 2), ToInt(size.y / 2));  // waits until it is drawn
        picture.reset();
    }
    Destroy(holder);
    renderTextureTestRunning = false;
    active.layers = layers;
}

}  // namespace game
