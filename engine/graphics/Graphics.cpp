/*
 * Runs the drawing of a frame: JoinFrame sets up a surface and joins the frame's phases, and from
 * then on DrawFrame fills that surface, which a last phase copies to the window. Within DrawFrame
 * come the hooks before the cameras, the cameras, the hooks after them, and then the overlays.
 * Draw calls are reported through Count, and GetCounts gives those of the last finished frame.
 * JoinFrame needs a current OpenGL context, and Close must come before that context ends.
 */
#include "engine/graphics/Graphics.h"

#include <epoxy/gl.h>

#include <memory>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CameraPass.h"
#include "engine/graphics/DebugLines.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/PendingDrawings.h"
#include "engine/graphics/Program.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/Surface.h"
#include "engine/platform/Window.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace engine {

namespace {

std::unique_ptr<Surface> surface;
std::vector<std::function<void()>> beforeCameras, afterCameras;
std::vector<std::shared_ptr<Template>> rehearsals;
int samples = 0;
Graphics::Counts running, last;

void RunAll(const std::vector<std::function<void()>>& works, std::string_view when) {
    for (size_t i = 0; i < works.size(); i++) {
        // Caught one by one, so that a failing hook is logged and the rest still run.
        try {
            works[i]();
        } catch (...) {
            Log::CurrentException(when);
        }
    }
}

bool IsDrawnByProcessor() {
    std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    auto isNamed = [&](std::string_view driver) { return renderer.find(driver) != std::string_view::npos; };
    return isNamed("llvmpipe") || isNamed("softpipe") || isNamed("Software Rasterizer");
}

void DrawCameras() {
    static std::vector<Ref<Camera>> cameras;  // hooks may switch some off
    cameras.assign(Camera::Active().begin(), Camera::Active().end());
    for (const Ref<Camera>& camera : cameras)
        if (camera && camera->IsActiveAndEnabled()) camera->Draw();
}

void DrawOverlays() {
    static std::vector<Canvas2D*> overlays;
    overlays.clear();
    // Inserting at the upper bound keeps canvases of equal order as they came: orders 2, 1, 2
    // become 1, the first 2, the second 2.
    for (Canvas2D* canvas : CameraPass::Canvases())
        if (canvas->visible && !canvas->byCamera)
            overlays.insert(std::ranges::upper_bound(overlays, canvas->order, {}, &Canvas2D::order), canvas);

    Vector2 size = Graphics::PictureSize();
    CameraPass::SetView({.projection = glm::ortho(0.0f, size.x, 0.0f, size.y, -10000.0f, 10000.0f)});
    for (Canvas2D* canvas : overlays) DrawList::DrawCanvas(*canvas);
}

void DrawFrame() {
    surface->Fit({Window::Width(), Window::Height()}, samples);
    RunAll(beforeCameras, "before the cameras draw");
    // Reset after the hooks, so what they drew isn't counted.
    running = {};
    Light::Update();
    surface->BeginCameras();
    // Taken out of the list first, so each is rehearsed once and one added meanwhile waits for the
    // next frame.
    for (auto& things : std::exchange(rehearsals, {})) CameraPass::Rehearse(*things->root);
    DrawCameras();
    DebugLines::EndFrame();
    surface->EndCameras();
    RunAll(afterCameras, "after the cameras have drawn");
    DrawOverlays();
    PendingDrawings::Add();
    last = running;
}

}  // namespace

void Graphics::JoinFrame() {
    UseGpu(true);
    surface = std::make_unique<Surface>();
    samples = IsDrawnByProcessor() ? 0 : 4;
    Frame::Join(Phase::Animation, [] { ParticleSystem::AdvanceAll(Time::Delta()); });
    Frame::Join(Phase::Draw, DrawFrame);
    Frame::Join(Phase::End, [] {
        // A headless run keeps its picture in the surface, where Screenshot can read it.
        if (!surface || Window::IsHeadless()) return;
        surface->CopyToWindow();
        PendingDrawings::Add();
    });
}

// The order matters: what is freed here needs the context to delete its OpenGL names, so
// UseGpu(false) comes last. GPU objects that end later just forget their names.
void Graphics::Close() {
    CameraPass::Close();
    rehearsals.clear();
    surface = nullptr;
    PendingDrawings::Finish();
    UseGpu(false);
}

void Graphics::BeforeCameras(std::function<void()> work) {
    beforeCameras.push_back(std::move(work));
}

void Graphics::AfterCameras(std::function<void()> work) {
    afterCameras.push_back(std::move(work));
}

void Graphics::Rehearse(std::shared_ptr<Template> things) {
    if (surface && things) rehearsals.push_back(std::move(things));
}

Vector2 Graphics::PictureSize() {
    return Window::Size();
}

Picture Graphics::Screenshot() {
    // The picture is empty before the surface has a framebuffer and after Close.
    if (!surface || !surface->Framebuffer()) return {};
    Picture picture(surface->Size().x, surface->Size().y);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, surface->Framebuffer());
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    for (Color32& pixel : picture.pixels) pixel.a = 255;  // it is what the player sees
    return picture;
}

int Graphics::Samples() {
    return samples;
}
// Takes hold when the next frame fits the surface. JoinFrame overwrites what was set before it.
void Graphics::SetSamples(int value) {
    samples = value;
}

Graphics::Counts Graphics::GetCounts() {
    Counts counts = last;
    counts.programs = Program::Compiled();
    return counts;
}

void Graphics::Count(size_t triangles) {
    running.calls++;
    running.triangles += static_cast<int>(triangles);
}

}  // namespace engine
