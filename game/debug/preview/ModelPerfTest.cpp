/*
 * Puts many copies of one model below a common root, keeps the processor busy and draws into many
 * pictures, all started from an immediate-mode panel. The typed texts are only parsed when a
 * button uses them. Choose clears the old test before Start checks the numbers, makes the copies
 * and has them placed; positioning and combining then work on that same root. The picture test is
 * apart from this: it is a routine that goes on over several frames.
 */
#include "game/debug/preview/ModelPerfTest.h"

#include <utility>

#include "engine/assets/Assets.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Shader.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/debug/DebugRow.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/render/combine/MeshCombiner.h"

namespace game {

namespace {

constexpr const char* Name = "ModelPreviewSceneController";

// -1 for what is none.
int NumberIn(const std::string& text) {
    return DebugRow::Parse<int>(text).value_or(-1);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- the panel

void ModelPerfTest::DrawPanel(float x, float y, MeshCombiner& combiner) {
    // Each control gets the old y while y moves on, so the order of the calls is the order on the
    // panel.
    auto isPressed = [&](const std::string& text) { return Gui::Button({x, std::exchange(y, y + 35), 170, 30}, text); };
    auto ask = [&](const char* name, std::string& text) {
        Gui::Label({x, y, 100, 25}, name);
        text = Gui::TextField({x + 100, std::exchange(y, y + 30), 70, 25}, name, text);
    };
    ask("Copies", countText);
    ask("Columns", columnsText);
    ask("CPU pressure", cpuPressureText);
    const int count = Tests() ? Tests()->ChildCount() : 0;
    for (int i = 0; i < count; i++)
        if (isPressed(fmt::format("{} {}", i + 1, Tests()->Child(i)->Name()))) Choose(i + 1);
    if (isPressed("None")) Choose(0);
    if (isPressed(NameOf(positioning))) TogglePositioning();
    if (isPressed("Combine")) CombineObjects(combiner);
    ask("Pictures", renderTexturesText);
    if (isPressed("Draw into them")) TryRenderTextures(NumberIn(renderTexturesText));
    ask("Shader detail", shaderDetailText);
    if (isPressed("Limit it"))
        if (const auto limit = DebugRow::Parse<int>(shaderDetailText)) Shader::SetDetailLimit(*limit);
}

// ---------------------------------------------------------------------------------------------------- copies

const Node* ModelPerfTest::Tests() {
    // Read on first need and kept; as long as there is none, each call tries again.
    if (!perfTestTemplates) perfTestTemplates = Assets::BuiltIn().Read<Template>(std::string("Molds/PerfTest") + TemplateEnding);
    return perfTestTemplates ? perfTestTemplates->root : nullptr;
}

void ModelPerfTest::Choose(int test) {
    Clear();
    DebugLog::Log(Name, "OnValueChanged_perfTestIndex {}", test - 1);
    const Node* model = Tests() ? Tests()->Child(test - 1) : nullptr;
    // Start makes the root before it checks the numbers, so a refusal leaves an empty root to
    // clear away.
    if (model && !Start(*model)) Clear();
}

bool ModelPerfTest::Start(const Node& model) {
    DebugLog::Log(Name, "perf test {}", model.Name());
    perfTestRoot = Node::Make("perf test");
    const int count = NumberIn(countText), columns = NumberIn(columnsText), pressure = NumberIn(cpuPressureText);
    // The -1 of unreadable text fails each of these checks, while a pressure of 0 is fine.
    if (count < 1 || count > MaxCount || columns < 1 || columns > MaxColumns || pressure < 0 || pressure > MaxPressure)
        return false;
    perfTestCount = count;
    perfTestColumns = columns;
    cpuPressure = pressure;
    for (int i = 0; i < count; i++) Instantiate(&model, perfTestRoot.Get())->SetActive(true);
    PlaceObjects();
    return true;
}

void ModelPerfTest::Clear() {
    if (perfTestRoot) Destroy(perfTestRoot.Get());
    perfTestRoot = {};
    // With a count of 0 PlaceObjects touches no root, so positioning can be toggled without a
    // test.
    perfTestCount = cpuPressure = 0;
    perfTestColumns = 4;
    isCombined = false;
}

void ModelPerfTest::TogglePositioning() {
    positioning =
        static_cast<PerfTestPositioning>((static_cast<int>(positioning) + 1) % static_cast<int>(PerfTestPositioning::COUNT));
    PlaceObjects();
}

void ModelPerfTest::CombineObjects(MeshCombiner& combiner) {
    // The flag is set only if there is a root, and lets one request through until Clear.
    if (perfTestRoot && !std::exchange(isCombined, true))
        combiner.CombineMeshes(std::make_shared<CombineRequest>(perfTestRoot.Get()));
}

void ModelPerfTest::PlaceObjects() {
    for (int i = 0; i < perfTestCount; i++)
        perfTestRoot->Child(i)->SetPosition(PlaceOf(i, perfTestCount, perfTestColumns, positioning));
}

Vector3 ModelPerfTest::PlaceOf(int copy, int count, int columns, PerfTestPositioning positioning) {
    constexpr float Left = -5, Width = 10, Length = 140;
    // Rounded up: 10 copies in 4 columns give (10 + 3) / 4 = 3 rows, and copy 9 stands in row 2,
    // column 1.
    const int rows = (count + columns - 1) / columns, row = copy / columns;
    // 100 copies in 4 columns make 25 rows, 140 / 24 = 5.83 apart; one row alone would divide by
    // zero.
    const float step = rows >= 2 ? Length / static_cast<float>(rows - 1) : 0;
    const float x = columns >= 2 ? Left + Width / static_cast<float>(columns - 1) * static_cast<float>(copy % columns) : Left;
    if (positioning == PerfTestPositioning::LinearSpaced) return {x, 0, step * static_cast<float>(row)};
    // row / 10 drops the rest: row 12 stands at ten steps plus 0.12, close behind row 11 at ten
    // steps plus 0.11.
    return {x, 0, step * 10 * static_cast<float>(row / 10) + static_cast<float>(row) / 100};
}

void ModelPerfTest::SpendTime() const {
    // Busy waiting: 3000 microseconds keep the thread for 0.003 seconds of each frame.
    const double end = Time::RealNow() + cpuPressure * 1e-6;
    while (cpuPressure > 0 && Time::RealNow() < end) {
    }
}

void ModelPerfTest::TryRenderTextures(int textures) {
    // One run at a time, and the routine dereferences the camera without asking again.
    if (!renderTextureTest.IsRunning() && textures > 0 && MainBase::ActiveCamera)
        renderTextureTest = Routines().Start(RenderTextures(textures));
}

Routine ModelPerfTest::RenderTextures(int textures) {
    Camera& active = *MainBase::ActiveCamera;
    Node* holder = Node::Make("RenderTextureCamera", active.node);
    auto* camera = holder->Add<Camera>();
    camera->SetEnabled(false);
    camera->fieldOfView = active.fieldOfView;
    camera->background = {0.1f, 0.1f, 0.1f, 0};
    // The old layers are held here alone until the last line gives them back.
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
    active.layers = layers;
}

}  // namespace game
