// A screen of 1080 x 1920 pixels for a test, and short ways to put things on it and to touch them.
#pragma once

#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Gui.h"
#include "engine/ui/Image.h"
#include "engine/ui/Raycaster.h"
#include "tests/engine/scene/SceneTest.h"

namespace engine {

// Reads the font once and shares it among all tests. If the file is missing it throws, and the
// next call tries again, since the static is not set until the function returns.
inline std::shared_ptr<Font> TestFont() {
    static const std::shared_ptr<Font> font = [] {
        std::string bytes;
        if (!ReadFile("/usr/share/fonts/truetype/manrope/Manrope-Bold.ttf", bytes))
            throw std::runtime_error("missing font: run tools/setup");
        auto made = std::make_shared<Font>();
        made->face = std::make_shared<FontFace>(bytes);
        return made;
    }();
    return font;
}

class UiTest : public SceneTest {
protected:
    UiTest() {
        // The screen size and the input are static and outlive a test, so each test sets them anew
        // before its canvas is made.
        Canvas::SetScreenSize({1080, 1920});
        Input::Reset();
        // Fed touches wait for these steps of a frame, so a test sees their effect only after
        // RunFrames.
        Frame::Join(Phase::Input, Input::BeginFrame);
        Frame::Join(Phase::Input, Gui::TakeTouches);
        Frame::Join(Phase::Input, EventSystem::TakeTouches);
        Node::Make("Events")->Add<EventSystem>();
        screen = MakeCanvas("Screen");
    }

    static Node* MakeCanvas(std::string_view name, int order = 0, Node* parent = nullptr) {
        Node* node = Node::Make(name, parent);
        node->Add<Rectangle>();
        node->Add<Canvas>()->order = order;
        node->Add<Raycaster>();
        return node;
    }

    // In the middle of its parent, moved by `position`.
    static Node* MakeRectangle(Node* parent, Vector2 position, Vector2 size, std::string_view name = "Rectangle") {
        Node* node = Node::Make(name, parent);
        auto* rectangle = node->Add<Rectangle>();
        // Anchors and pivot are left as a new Rectangle has them. A test that sets others does so
        // afterwards, and the place given here then counts from the new anchors.
        rectangle->SetSize(size);
        rectangle->SetAnchoredPosition(position);
        return node;
    }

    // Counts its clicks under its name.
    Node* MakeButton(Node* parent, Vector2 position, Vector2 size, const std::string& name) {
        Node* node = MakeRectangle(parent, position, size, name);
        node->Add<Image>();
        // The button refers to the fixture and must not be clicked after it is gone. The space
        // parts the names, so the string also tells the order of the clicks.
        node->Add<Button>()->onClick.Add([this, name] { clicks += name + " "; });
        return node;
    }

    // Runs frames after each phase, so that Began and Ended of a tap are not taken in the same
    // one.
    static void Touch(TouchPhase phase, Vector2 position, int id = 0) {
        Input::FeedTouch(id, phase, position);
        RunFrames();
    }
    static void Tap(Vector2 position) {
        Touch(TouchPhase::Began, position);
        Touch(TouchPhase::Ended, position);
    }
    // What was clicked since the last call.
    std::string Clicked() { return std::exchange(clicks, ""); }

    // The node must have a Rectangle; this is not checked.
    static Rectangle& At(Node* node) { return *node->Get<Rectangle>(); }

    Node* screen;
    std::string clicks;
};

// Places with three coordinates may be given too, but their z is dropped.
inline void ExpectNear(Vector2 a, Vector2 b, float tolerance = 0.01f) {
    EXPECT_LT(glm::distance(a, b), tolerance) << fmt::format("({} {}) and ({} {})", a.x, a.y, b.x, b.y);
}

}  // namespace engine
