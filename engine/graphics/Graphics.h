// Graphics: draws each frame. First all cameras by their order, then the canvases over everything.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Math.h"
#include "engine/graphics/Picture.h"

namespace engine {

class Template;

class Graphics {
public:
    // After Window::Open. Particles move in the Animation phase, cameras draw in the Draw phase, and the End phase
    // brings the picture into the window.
    static void JoinFrame();
    // Lets go of the graphics card, before Window::Close.
    static void Close();

    // Runs in each frame before the first camera looks: time to place and fill canvases.
    static void BeforeCameras(std::function<void()> work);
    // The same after the last camera, before what lies over everything is drawn.
    static void AfterCameras(std::function<void()> work);

    // The picture that the player sees follows the window's size.
    static Vector2 PictureSize();
    // The last frame with all that lies over it. Empty before the first one.
    static Picture Screenshot();

    // Draws each thing of a template with the next frame, out of sight: drivers prepare much at the first draw, and software
    // ones stall for up to 0.3 s.
    static void Rehearse(std::shared_ptr<Template> things);

    // Smooths the edges of what cameras draw: 0, 2, 4 or 8 samples a pixel, from the next frame on. At first 4, and none when
    // the processor draws.
    static int Samples();
    static void SetSamples(int samples);

    struct Counts {
        int calls = 0, triangles = 0;  // in the last frame
        int programs = 0;              // compiled since the start
    };
    static Counts GetCounts();
    static void Count(size_t triangles);  // the drawing code does, for each call
};

}  // namespace engine
