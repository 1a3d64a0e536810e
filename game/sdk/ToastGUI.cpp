/*
 * Shows one text at a time on a panel in mid-screen. ShowToast stores the text, lays it out once
 * and starts the clock; OnUpdate ends it, and OnDrawGui draws while IsPlaying is set. A new toast
 * takes over the same fields, so the old one simply vanishes.
 */
#include "game/sdk/ToastGUI.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"

namespace game {

ToastGUI* ToastGUI::Instance() {
    if (!_instance) {
        Node* node = Node::Make("ORVANE_TOAST_GUI");
        World::Persist(node);
        _instance = node->Add<ToastGUI>();
    }
    return _instance.Get();
}

void ToastGUI::OnCreate() {
    TextureBg = std::make_shared<Texture>(Picture(1, 1, {20, 24, 40, 215}));
    const auto font = Assets::BuiltIn().Read<Font>("Fonts/Number.asset");
    Gui::SetFonts(font, font);
    _labelStyle.tags = true;
    _labelStyle.color = Color(1);
    _labelStyle.alignment = Vector2(0.5f);
    _labelStyle.border = _labelStyle.padding = _labelStyle.margin = Vector4(2);
}

int ToastGUI::ShowToast(const std::string& text, float duration) {
    TxtContent = text;
    // Needs TxtContent to be set already, since it measures that.
    FitToText();
    IsPlaying = true;
    PlayingTime = 0;
    Duration = duration;
    return ++PopUpID;
}

void ToastGUI::FitToText() {
    const Vector2 screen = Canvas::ScreenSize();
    const float width = std::clamp(screen.x * 0.8f, 600.0f, 1920.0f);
    Vector2 text{0};
    // On a screen 1080 wide the panel is 864, so the first size whose text is narrower than 691.2
    // is taken. If none is, the last one, 24, stays.
    for (const float size : FontSizeOptions) {
        _labelStyle.fontSize = size;
        text = Gui::TextSize(TxtContent, _labelStyle);
        if (text.x < width * 0.8f) break;
    }
    const float height = text.y + 44;
    RectBg = {(screen.x - width) / 2, (screen.y - height) / 2, width, height};
    RectLabel = {(screen.x - text.x) / 2, (screen.y - text.y) / 2, text.x, text.y};
}

void ToastGUI::OnUpdate() {
    if (!IsPlaying) return;
    // Unscaled time, so the toast also ends while the game's time is stopped.
    PlayingTime += Time::UnscaledDelta();
    if (PlayingTime > Duration) IsPlaying = false;
}

void ToastGUI::OnDrawGui() {
    if (!IsPlaying) return;
    const int depth = Gui::Depth();
    Gui::SetDepth(30000);
    Gui::Picture(RectBg, TextureBg);
    Gui::Label(RectLabel, TxtContent, _labelStyle);
    // The depth is put back for whatever is drawn after this.
    Gui::SetDepth(depth);
}

}  // namespace game
