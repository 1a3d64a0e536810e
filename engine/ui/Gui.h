// Gui: controls that are drawn and answered by one call each, for tools and short notes. They lie above all else.
//
// To be used within OnDrawGui. Pixels from the upper left corner of the window, y down.
//
//     void OnDrawGui() override {
//         GuiTransform larger(glm::scale(Matrix(1), Vector3(2)));
//         if (Gui::Button({10, 10, 80, 30}, "Again")) Restart();
//         speed = Gui::Slider({10, 50, 80, 30}, speed, 0, 5);
//     }
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Shapes.h"
#include "engine/graphics/Texture.h"

namespace engine {

struct GuiArea {
    float x = 0, y = 0, width = 0, height = 0;
};

struct GuiStyle {
    float fontSize = 16;
    bool bold = false;
    bool tags = false;  // those of RichText.h
    Color color;
    Vector2 alignment{0};                   // of the text in its area; (0, 0) is the upper left, (1, 1) the lower right
    Vector4 padding{0};                     // left, top, right, bottom: around the text
    float fixedWidth = 0, fixedHeight = 0;  // of scroll bars
    // For code that lays out its areas by styles. The controls go by their areas.
    Vector4 border{0}, margin{0};
    bool stretchWidth = false, stretchHeight = false;
};

// What controls wear to which nobody gave a style.
struct GuiSkin {
    GuiStyle label, button, toggle, textField, horizontalScrollbar, verticalScrollbar;
    GuiSkin();
};

class Gui {
public:
    static GuiSkin& Skin();
    // Without a font no text is seen.
    static void SetFonts(std::shared_ptr<Font> regular, std::shared_ptr<Font> bold);
    // With padding. Works at any time.
    static Vector2 TextSize(std::string_view text, const GuiStyle& style = Skin().label);

    // ---- controls. Each takes its old value and gives the new one.
    // With `takesPointer` a touch on it reaches nothing below the GUI.
    static void Box(const GuiArea& area, const std::shared_ptr<Texture>& background = nullptr, bool takesPointer = false);
    static void Picture(const GuiArea& area, const std::shared_ptr<Texture>& texture);
    // Neither wraps nor cuts its text.
    static void Label(const GuiArea& area, std::string_view text, const GuiStyle& style = Skin().label);
    // True in the one frame in which it was clicked.
    static bool Button(const GuiArea& area, std::string_view text, const GuiStyle& style = Skin().button);
    static bool Toggle(const GuiArea& area, bool value, std::string_view text, const GuiStyle& style = Skin().toggle);
    // What is typed belongs to the id, wherever the field stands.
    static std::string TextField(const GuiArea& area, std::string_view id, std::string text,
                                 const GuiStyle& style = Skin().textField);
    static float Slider(const GuiArea& area, float value, float minimum, float maximum);

    // ---- what holds for the next controls
    static Color Tint();
    static void SetTint(const Color& value);
    // The higher one lies on top; 0 at first.
    static int Depth();
    static void SetDepth(int value);

    // ---- for scripts and tests: what could be clicked in the last frame, and the next button of that text answers as if it was.
    static const std::vector<std::string>& Buttons();
    static void Click(std::string text);

    // Whether a point of the window, y up, lies on a control or on a box that takes pointers.
    static bool Covers(Vector2 point);

    // Called by the frame: keeps touches on controls from all below, and runs the OnDrawGui hooks.
    static void TakeTouches();
    static void Draw();
};

// Moves, scales or turns all that is drawn during its life, and the pointer with it. Within another one both hold.
class GuiTransform {
public:
    explicit GuiTransform(const Matrix& change);
    ~GuiTransform();
    GuiTransform(const GuiTransform&) = delete;
    GuiTransform& operator=(const GuiTransform&) = delete;

private:
    Matrix before;
};

// A window onto a larger area: what is drawn during its life counts from the content's upper left corner.
class GuiScroll {
public:
    // `position` is the content's point in the upper left corner of the view; it follows bars and wheel.
    GuiScroll(const GuiArea& view, Vector2 content, Vector2& position,
              const GuiStyle& horizontalBar = Gui::Skin().horizontalScrollbar,
              const GuiStyle& verticalBar = Gui::Skin().verticalScrollbar);
    ~GuiScroll();
    GuiScroll(const GuiScroll&) = delete;
    GuiScroll& operator=(const GuiScroll&) = delete;

private:
    GuiArea view;
    Vector2 room{0};  // by which the content is larger
    Vector2& position;
    // As it was.
    Matrix transform;
    Rect clip;
    int depth;
};

}  // namespace engine
