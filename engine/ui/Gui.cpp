/*
 * Draws controls and answers for them in the same call, anew in each frame. Draw resets the shared
 * state, lets Frame::DrawGui call the controls, ends the library's frame and swaps the lists. Dear
 * ImGui tells what is hovered, held, clicked and typed, while the drawing goes into Canvas2D
 * layers, one for each depth; of the library's own shapes, those of text fields are taken over.
 * Controls count y downwards, the layers upwards, and LayerFor turns one into the other. Covers
 * looks at the places of the last finished Draw, so it can answer before the next one.
 */
#include "engine/ui/Gui.h"

#include <imgui.h>
#include <imgui_stdlib.h>

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/graphics/Canvas2D.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RichText.h"

namespace engine {

namespace {

constexpr Color Back{0.1f, 0.1f, 0.17f, 0.8f}, Plain{0.25f, 0.27f, 0.4f, 1}, Hovered{0.32f, 0.35f, 0.52f, 1},
    Pressed{0.45f, 0.5f, 0.76f, 1}, Mark{0.6f, 0.85f, 1, 1};
constexpr float FieldFontShare = 0.75f;  // of a size as the library counts it, from the lowest to the highest edge
constexpr int LowestOrder = 1 << 20;     // of all canvases over everything, these come last
constexpr float WheelStep = 60;

// Where a pointer reaches something. `clip` is what can be seen of it, in the window.
struct Place {
    Matrix toLocal;
    GuiArea area;
    Rect clip;
};

struct State {
    Matrix transform{1};  // to the window, y down
    Rect clip;
    Color tint;
    int depth = 0;

    // A map keeps its elements where they are, so a layer got from LayerFor stays valid when
    // another depth is added.
    std::map<int, Canvas2D> layers;         // by depth
    std::vector<Place> places, lastPlaces;  // in this frame, and in the one before
    Vector2 pointer{0};                     // y down
    bool isDown = false;
    float wheel = 0;

    std::shared_ptr<Font> regular, bold;
    // The letters of text fields are drawn in their final size, or that of the largest field in the last frame.
    std::shared_ptr<Texture> fieldLetters;
    float fieldSize = 32, largestField = 0;  // pixels
    std::vector<ImGuiID> used;               // names of controls, in this frame
    bool began = false;                      // the library's frame, which only frames with controls have

    std::vector<std::string> buttons, lastButtons;  // their texts, in this frame and in the one before
    // The text of a button to be pressed by code; it waits until one with this text is drawn.
    std::optional<std::string> asked;
};

State& Get() {
    static auto* state = new State;  // ends with the process: its canvases need not
    return *state;
}

float Height() {
    return Canvas::ScreenSize().y;
}

bool Contains(const GuiArea& area, Vector2 point) {
    return point.x >= area.x && point.y >= area.y && point.x < area.x + area.width && point.y < area.y + area.height;
}

// ---------------------------------------------------------------------------------------------------- drawing

// The canvas on which the next things lie, ready for one whose lower left corner is (0, 0) with y up.
Canvas2D& LayerFor(const GuiArea& area) {
    State& state = Get();
    Canvas2D& layer = state.layers[state.depth];
    layer.order = LowestOrder + state.depth;
    Matrix toWindow = glm::translate(Matrix(1), {0, Height(), 0}) * glm::scale(Matrix(1), {1, -1, 1});
    // Read from the right: y is turned to point up, the origin goes to the lower left corner of
    // the area, then the surroundings and the window's turn follow. The two turns cancel, so
    // letters stand upright. Without other transforms, (0, 0) of an area at y 100 with height 50
    // lands 150 below the window's top, which is 1770 from below in a window 1920 high.
    layer.transform = toWindow * state.transform * glm::translate(Matrix(1), {area.x, area.y + area.height, 0}) *
                      glm::scale(Matrix(1), {1, -1, 1});
    return layer;
}

Color Tinted(Color color) {
    const Color& tint = Get().tint;
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

void Fill(const GuiArea& area, const Color& color) {
    LayerFor(area).AddPicture(nullptr, {{0, 0}, {area.width, area.height}}, Tinted(color));
}

const TextLayout& LayOut(std::string_view text, const GuiStyle& style) {
    // Both are used again by the next call, so the result holds until then and must be read at
    // once.
    static TextLayout layout;
    static RichText rich;
    // This sets how lines stand to each other and which end the layout's x counts from; Write
    // needs the same limits of 0.25 and 0.75.
    TextAlign align = style.alignment.x < 0.25f   ? TextAlign::Left
                      : style.alignment.x > 0.75f ? TextAlign::Right
                                                  : TextAlign::Center;
    TextStyle look{.font = style.bold ? Get().bold : Get().regular, .size = style.fontSize, .align = align};
    if (style.tags) {
        rich.Read(text, style.color);
        layout.Set(look, rich.Runs());
    } else {
        layout.Set(look, text, style.color);
    }
    return layout;
}

void Write(const GuiArea& area, std::string_view text, const GuiStyle& style) {
    const TextLayout& layout = LayOut(text, style);
    const Vector4& padding = style.padding;
    Vector2 room(area.width - padding.x - padding.z, area.height - padding.y - padding.w);
    // What the text leaves free; negative if it is too large. In a room of 200 a text 80 wide
    // leaves 120: alignment 0 puts x at 0, 0.5 at 60 + 40 = 100, the text's middle, and 1 at 200,
    // its right end.
    Vector2 spare = room - layout.Size();
    // The layout's x counts from its aligned end.
    float x = style.alignment.x < 0.25f   ? spare.x * style.alignment.x
              : style.alignment.x > 0.75f ? room.x - spare.x * (1 - style.alignment.x)
                                          : spare.x * style.alignment.x + layout.Size().x / 2;
    Vector2 upper(padding.x + x, area.height - padding.y - spare.y * style.alignment.y);
    LayerFor(area).AddText(layout, upper, {.color = Get().tint});
}

// ---------------------------------------------------------------------------------------------------- the library

const std::array EditingKeys{std::pair{ImGuiKey_LeftArrow, Key::Left},
                             std::pair{ImGuiKey_RightArrow, Key::Right},
                             std::pair{ImGuiKey_Home, Key::Home},
                             std::pair{ImGuiKey_End, Key::End},
                             std::pair{ImGuiKey_Delete, Key::Delete},
                             std::pair{ImGuiKey_Backspace, Key::Backspace},
                             std::pair{ImGuiKey_Enter, Key::Enter},
                             std::pair{ImGuiKey_Escape, Key::Escape},
                             std::pair{ImGuiKey_A, Key::A},
                             std::pair{ImGuiKey_C, Key::C},
                             std::pair{ImGuiKey_V, Key::V},
                             std::pair{ImGuiKey_X, Key::X},
                             std::pair{ImGuiKey_Z, Key::Z}};

void TellKeys(ImGuiIO& io) {
    const bool control = Input::IsDown(Key::Control), shift = Input::IsDown(Key::Shift);
#if IMGUI_VERSION_NUM >= 18900
    io.ConfigInputTrickleEventQueue = false;  // all at once
    for (auto [theirs, ours] : EditingKeys) io.AddKeyEvent(theirs, Input::IsDown(ours));
    io.AddKeyEvent(ImGuiMod_Ctrl, control);
    io.AddKeyEvent(ImGuiMod_Shift, shift);
#else
    for (auto [theirs, ours] : EditingKeys) {
        io.KeyMap[theirs] = static_cast<int>(ours);
        io.KeysDown[static_cast<int>(ours)] = Input::IsDown(ours);
    }
    io.KeyCtrl = control;
    io.KeyShift = shift;
#endif
}

void MakeFieldLetters() {
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    atlas.Clear();
    if (const std::shared_ptr<Font>& font = Get().regular; font && font->face) {
        ImFontConfig settings;
        // The bytes belong to the font's face; the atlas would otherwise free them.
        settings.FontDataOwnedByAtlas = false;
        const std::string& bytes = font->face->Bytes();
        atlas.AddFontFromMemoryTTF(const_cast<char*>(bytes.data()), static_cast<int>(bytes.size()), Get().fieldSize, &settings);
    }
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    // Builds the atlas too; without a font added above, the library uses its default one.
    atlas.GetTexDataAsRGBA32(&pixels, &width, &height);
    engine::Picture picture(width, height);
    for (int y = 0; y < height; y++)  // ours begin with the lowest row
        std::memcpy(&picture.At(0, height - 1 - y), pixels + static_cast<size_t>(y) * width * 4, static_cast<size_t>(width) * 4);
    Get().fieldLetters = std::make_shared<Texture>(std::move(picture));
}

// Begins the library's frame with the first control. All stands in one window without edges.
void Begin() {
    State& state = Get();
    if (std::exchange(state.began, true)) return;
    if (!ImGui::GetCurrentContext()) {
        ImGui::CreateContext();
        ImGui::GetIO().IniFilename = ImGui::GetIO().LogFilename = nullptr;
    }
    const float fieldSize = std::round(std::exchange(state.largestField, 0.0f));
    // The letters are made anew if the largest field had another size than before; a frame without
    // fields leaves size and letters as they are. This comes before NewFrame, since the atlas must
    // not change while the library's frame runs.
    if (fieldSize > 0 && std::exchange(state.fieldSize, fieldSize) != fieldSize) state.fieldLetters = nullptr;
    if (!state.fieldLetters) MakeFieldLetters();

    ImGuiIO& io = ImGui::GetIO();
    Vector2 size = Canvas::ScreenSize();
    io.DisplaySize = {size.x, size.y};
    // The library wants a time above zero, also when none has passed.
    io.DeltaTime = std::max(Time::UnscaledDelta(), 0.0001f);
    io.MousePos = {state.pointer.x, state.pointer.y};
    io.MouseDown[0] = state.isDown;
    TellKeys(io);
    io.AddInputCharactersUTF8(Input::TypedText().c_str());

    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::Begin("gui", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove |
                     ImGuiWindowFlags_NoSavedSettings | ImGuiWindowFlags_NoNav);
    // Controls are told to the library in the space of their surroundings, where they may lie
    // outside of the window; this wide clip keeps it from dropping them.
    ImGui::PushClipRect({-1e6f, -1e6f}, {1e6f, 1e6f}, false);
}

void End() {
    if (!std::exchange(Get().began, false)) return;
    ImGui::PopClipRect();
    ImGui::End();
    // Ends without Render: what is needed of the library's shapes has been copied by TakeOver.
    ImGui::EndFrame();
}

// Tells the library where the next control is and where the pointer is from there.
void StartControl(const GuiArea& area) {
    Begin();
    State& state = Get();
    Matrix toLocal = glm::inverse(state.transform);
    state.places.push_back({toLocal, area, state.clip});
    // The library knows nothing of our transforms, so the pointer is moved into the control's
    // space instead. Where the clip hides it, it goes far away and reaches nothing.
    Vector2 pointer = state.clip.Contains(state.pointer) ? Vector2(toLocal * Vector4(state.pointer, 0, 1)) : Vector2(-1e6f);
    ImGui::GetIO().MousePos = {pointer.x, pointer.y};
    ImGui::SetCursorScreenPos({area.x, area.y});
}

struct Answer {
    bool clicked, hovered, held;
    Vector2 pointer;  // from the control's upper left corner
};

Answer Press(const GuiArea& area, std::string_view kind) {
    // The library doesn't accept a button without size; the empty answer means neither clicked nor
    // hovered nor held.
    if (area.width <= 0 || area.height <= 0) return {};
    StartControl(area);
    // A control is known by its kind and its place within its surroundings; of equals by their order.
    std::string name = fmt::format("{} {} {}", kind, area.x, area.y);
    std::vector<ImGuiID>& used = Get().used;
    ImGuiID id = ImGui::GetID(name.c_str());
    // The first with this name pushes 0, the next 1, and so on, which keeps equals apart. If their
    // number or order changes between frames, so may their identities.
    ImGui::PushID(static_cast<int>(std::ranges::count(used, id)));
    used.push_back(id);
    bool clicked = ImGui::InvisibleButton(name.c_str(), {area.width, area.height});
    ImGui::PopID();
    ImVec2 pointer = ImGui::GetIO().MousePos;
    return {clicked, ImGui::IsItemHovered(), ImGui::IsItemActive(), {pointer.x - area.x, pointer.y - area.y}};
}

Color ColorOf(const Answer& answer) {
    return answer.held ? Pressed : answer.hovered ? Hovered : Plain;
}

// Takes over what the library has drawn since its list had these sizes.
void TakeOver(const ImDrawList& list, int firstVertex, int firstIndex) {
    static std::vector<Vertex2D> vertices;
    static std::vector<uint32_t> triangles;
    vertices.clear();
    triangles.clear();
    for (int i = firstVertex; i < list.VtxBuffer.Size; i++) {
        const ImDrawVert& vertex = list.VtxBuffer[i];
        ImVec4 color = ImGui::ColorConvertU32ToFloat4(vertex.col);
        // LayerFor({}) starts at the origin of the surroundings with y up, so the library's y is
        // negated; the texture's v is turned because MakeFieldLetters stored the lowest row first.
        vertices.push_back({.position = {vertex.pos.x, -vertex.pos.y, 0},
                            .texture = {vertex.uv.x, 1 - vertex.uv.y},
                            .color = ToColor32(Tinted({color.x, color.y, color.z, color.w}))});
    }
    // The library's indices count from the start of its list: with 40 vertices before, 43 becomes
    // 3.
    for (int i = firstIndex; i < list.IdxBuffer.Size; i++) triangles.push_back(list.IdxBuffer[i] - firstVertex);
    LayerFor({}).Add(Get().fieldLetters, vertices, triangles);
}

// A bar along one side of a scroll view, with a knob as long as the view's share of the content.
void ScrollBar(const GuiArea& area, int axis, float room, float& position) {
    float length = axis == 0 ? area.width : area.height;
    // A length of 200 with 300 of room means 500 of content, so the knob is 200 * 200 / 500 = 80
    // long. `room` must be above zero, as it divides below; GuiScroll checks that before it calls.
    float knob = std::max(length * length / (length + room), 20.0f);
    Answer answer = Press(area, "bar");
    // The middle of the knob follows the pointer: in that example, 100 along the bar gives (100 -
    // 40) / 120 * 300 = 150.
    if (answer.held && length > knob) position = (answer.pointer[axis] - knob / 2) / (length - knob) * room;
    position = std::clamp(position, 0.0f, room);
    Fill(area, Plain);
    float at = (length - knob) * position / room;
    Fill(axis == 0 ? GuiArea{area.x + at, area.y, knob, area.height} : GuiArea{area.x, area.y + at, area.width, knob},
         answer.held ? Mark : Pressed);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- styles

GuiSkin::GuiSkin() {
    button.alignment = {0.5f, 0.5f};
    toggle.alignment = {0, 0.5f};
    toggle.padding = {6, 0, 0, 0};
    horizontalScrollbar.fixedHeight = verticalScrollbar.fixedWidth = 15;
}

GuiSkin& Gui::Skin() {
    static GuiSkin skin;
    return skin;
}

void Gui::SetFonts(std::shared_ptr<Font> regular, std::shared_ptr<Font> bold) {
    Get().regular = std::move(regular);
    Get().bold = std::move(bold);
    // Made from the regular font, so the next Begin has to make them anew.
    Get().fieldLetters = nullptr;
}

Vector2 Gui::TextSize(std::string_view text, const GuiStyle& style) {
    const Vector4& padding = style.padding;
    return LayOut(text, style).Size() + Vector2(padding.x + padding.z, padding.y + padding.w);
}

Color Gui::Tint() {
    return Get().tint;
}
void Gui::SetTint(const Color& value) {
    Get().tint = value;
}
int Gui::Depth() {
    return Get().depth;
}
void Gui::SetDepth(int value) {
    Get().depth = value;
}

// ---------------------------------------------------------------------------------------------------- controls

void Gui::Box(const GuiArea& area, const std::shared_ptr<Texture>& background, bool takesPointer) {
    // Covers finds this place, so the box can keep touches from what lies behind it although it is
    // no control.
    if (takesPointer) Get().places.push_back({glm::inverse(Get().transform), area, Get().clip});
    background ? Picture(area, background) : Fill(area, Back);
}

void Gui::Picture(const GuiArea& area, const std::shared_ptr<Texture>& texture) {
    LayerFor(area).AddPicture(texture, {{0, 0}, {area.width, area.height}}, Get().tint);
}

void Gui::Label(const GuiArea& area, std::string_view text, const GuiStyle& style) {
    Write(area, text, style);
}

bool Gui::Button(const GuiArea& area, std::string_view text, const GuiStyle& style) {
    Answer answer = Press(area, "button");
    Fill(area, ColorOf(answer));
    Write(area, text, style);
    State& state = Get();
    state.buttons.emplace_back(text);
    // A text given to Click counts as one click on the first button drawn with it; the reset keeps
    // later ones with the same text from answering too.
    if (state.asked != text) return answer.clicked;
    state.asked.reset();
    return true;
}

void Gui::Click(std::string text) {
    Get().asked = std::move(text);
}

const std::vector<std::string>& Gui::Buttons() {
    return Get().lastButtons;
}

bool Gui::Toggle(const GuiArea& area, bool value, std::string_view text, const GuiStyle& style) {
    Answer answer = Press(area, "toggle");
    float size = std::min(area.height, 20.0f);
    GuiArea box{area.x, area.y + (area.height - size) / 2, size, size};
    Fill(box, ColorOf(answer));
    value = value != answer.clicked;
    if (value) Fill({box.x + 4, box.y + 4, size - 8, size - 8}, Mark);
    Write({area.x + size, area.y, area.width - size, area.height}, text, style);
    return value;
}

float Gui::Slider(const GuiArea& area, float value, float minimum, float maximum) {
    Answer answer = Press(area, "slider");
    constexpr float knob = 12;
    float way = std::max(area.width - knob, 1.0f);
    // The knob's middle follows the pointer along the width less 12: at 212 wide, from 0 to 10,
    // the pointer at 106 gives 10 * 100 / 200 = 5.
    if (answer.held) value = minimum + (maximum - minimum) * (answer.pointer.x - knob / 2) / way;
    value = std::clamp(value, minimum, std::max(minimum, maximum));
    Fill({area.x, area.y + area.height / 2 - 3, area.width, 6}, Plain);
    float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    Fill({area.x + way * share, area.y, knob, area.height}, answer.held ? Mark : Pressed);
    return value;
}

std::string Gui::TextField(const GuiArea& area, std::string_view id, std::string text, const GuiStyle& style) {
    StartControl(area);
    const ImDrawList& list = *ImGui::GetWindowDrawList();
    int firstVertex = list.VtxBuffer.Size, firstIndex = list.IdxBuffer.Size;

    float fontSize = style.fontSize / FieldFontShare;
    State& state = Get();
    // The first column's length is the scale along x, so this is the size in pixels; Begin makes
    // the letters of a later frame for the largest.
    state.largestField = std::max(state.largestField, fontSize * glm::length(Vector3(state.transform[0])));
    ImGui::SetWindowFontScale(fontSize / ImGui::GetFontSize());
    // The padding fills the height: a font of 32 in an area of 40 gets 4 above and below.
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {4, std::max((area.height - fontSize) / 2, 0.0f)});
    ImGui::PushStyleColor(ImGuiCol_Text, ImVec4{style.color.r, style.color.g, style.color.b, style.color.a});
    ImGui::PushStyleColor(ImGuiCol_FrameBg, ImVec4{Plain.r, Plain.g, Plain.b, Plain.a});
    ImGui::SetNextItemWidth(area.width);
    // The caller's id names the field, so it stays the same one when it moves, unlike the controls
    // that Press names by their place.
    ImGui::PushID(id.data(), id.data() + id.size());
    ImGui::InputText("##field", &text);
    ImGui::PopID();
    ImGui::PopStyleColor(2);
    ImGui::PopStyleVar();
    ImGui::SetWindowFontScale(1);

    TakeOver(list, firstVertex, firstIndex);
    return text;
}

// ---------------------------------------------------------------------------------------------------- scopes

GuiTransform::GuiTransform(const Matrix& change) : before(Get().transform) {
    // The change applies within the present surroundings. The destructor puts back what was
    // before, so scopes have to end in reverse order.
    Get().transform = before * change;
}

GuiTransform::~GuiTransform() {
    Get().transform = before;
}

GuiScroll::GuiScroll(const GuiArea& area, Vector2 content, Vector2& position, const GuiStyle& horizontalBar,
                     const GuiStyle& verticalBar)
    : view(area), position(position), transform(Get().transform), clip(Get().clip), depth(Get().depth) {
    State& state = Get();
    bool isHigher = content.y > view.height;
    // The upright bar takes its width first, and that may call for the other bar: a view of 100
    // less 15 leaves 85, too narrow for content 90 wide.
    if (isHigher) view.width -= verticalBar.fixedWidth;
    if (content.x > view.width) view.height -= horizontalBar.fixedHeight;
    room = glm::max(content - Vector2(view.width, view.height), Vector2(0));
    if (room.x > 0) ScrollBar({view.x, view.y + view.height, view.width, horizontalBar.fixedHeight}, 0, room.x, position.x);
    if (room.y > 0) ScrollBar({view.x + view.width, view.y, verticalBar.fixedWidth, view.height}, 1, room.y, position.y);
    position = glm::clamp(position, Vector2(0), room);

    state.places.push_back({glm::inverse(state.transform), view, state.clip});
    LayerFor(view).PushClip({{0, 0}, {view.width, view.height}});
    // Kept in the window's space for the pointer, while PushClip cuts the drawing. It needs the
    // transform from before the content is shifted.
    state.clip = state.clip.Common(Rect{{view.x, view.y}, {view.x + view.width, view.y + view.height}}.Moved(state.transform));
    state.transform = glm::translate(state.transform, {view.x - position.x, view.y - position.y, 0});
}

GuiScroll::~GuiScroll() {
    // The wheel is looked at while the clip is still this view's, and taken by exchange, so a view
    // around this one gets nothing of it. A turn of 1 lowers position.y by 60, which shows in the
    // next frame, as the content is drawn already.
    State& state = Get();
    // Views within this one have ended before and had their turn.
    if (state.wheel != 0 && room.y > 0 && state.clip.Contains(state.pointer))
        position.y = std::clamp(position.y - std::exchange(state.wheel, 0) * WheelStep, 0.0f, room.y);
    state.transform = transform;
    state.clip = clip;
    // PopClip must reach the layer that got the PushClip, even if the depth was changed within the
    // view.
    state.depth = depth;
    LayerFor(view).PopClip();
}

// ---------------------------------------------------------------------------------------------------- the frame

bool Gui::Covers(Vector2 point) {
    point.y = Height() - point.y;
    return std::ranges::any_of(Get().lastPlaces, [point](const Place& place) {
        return place.clip.Contains(point) && Contains(place.area, Vector2(place.toLocal * Vector4(point, 0, 1)));
    });
}

void Gui::TakeTouches() {
    static std::vector<int> taken;
    taken.clear();
    for (const Touch& touch : Input::Touches())
        if (touch.phase == TouchPhase::Began && Covers(touch.position)) taken.push_back(touch.id);
    for (int id : taken) Input::Take(id);

    // A touch elsewhere ends the typing in a field.
    const std::vector<Touch>& touches = Input::TakenTouches().empty() ? Input::Touches() : Input::TakenTouches();
    State& state = Get();
    // In the frame of its end the touch still gives the place, with the button up, which the
    // library needs for a click.
    state.isDown = !touches.empty() && touches.front().phase != TouchPhase::Ended;
    state.pointer = touches.empty() ? Input::PointerPosition() : touches.front().position;
    state.pointer.y = Height() - state.pointer.y;
    // Moved far away as it is let go, a cancelled touch clicks nothing.
    if (!touches.empty() && touches.front().phase == TouchPhase::Cancelled) state.pointer = Vector2(-1e6f), state.isDown = false;
    state.wheel = Input::Wheel();
}

void Gui::Draw() {
    State& state = Get();
    // Layers whose depth isn't used in this frame are cleared too, or their old content would
    // stay.
    for (auto& [depth, layer] : state.layers) layer.Clear();
    state.places.clear();
    state.buttons.clear();
    state.used.clear();
    state.transform = Matrix(1);
    state.clip = {{0, 0}, Canvas::ScreenSize()};
    state.tint = {};
    state.depth = 0;
    Frame::DrawGui();
    End();
    // The lists of this frame become those that Covers and Buttons give until the next Draw ends.
    std::swap(state.places, state.lastPlaces);
    std::swap(state.buttons, state.lastButtons);
}

}  // namespace engine
