// ToastGUI: a short note in the middle of the screen, over everything. It goes by itself, also while the game stands still.
//
//     ToastGUI::Instance()->ShowToast("No connection", 2);
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Node.h"
#include "engine/ui/Gui.h"
#include "game/foundation/Namespace.h"

namespace game {

class ToastGUI final : public Component {
public:
    static constexpr float FontSizeOptions[] = {118, 102, 96, 80, 64, 48, 32, 24};  // the first that fits

    // Made when it is first asked for, on a node that survives scene changes.
    static ToastGUI* Instance();

    int PopUpID = 0;  // how many were shown
    GuiArea RectBg, RectLabel;
    std::shared_ptr<Texture> TextureBg;
    bool IsPlaying = false;
    float PlayingTime = 0, Duration = 0;  // seconds
    std::string TxtContent;

    // In the place of the one on the screen, if any. The result is its number.
    int ShowToast(const std::string& text, float duration);
    const GuiStyle& LabelStyle() const { return _labelStyle; }

    void OnCreate() override;
    void OnUpdate() override;
    void OnDrawGui() override;

private:
    void FitToText();

    static inline Ref<ToastGUI> _instance;
    GuiStyle _labelStyle;
};

}  // namespace game
