// UiCanvas_Setting: the second publisher's own settings. It opens and closes; its switches have nothing to switch here.
#pragma once

#include "game/sdk/pelo/AdCanvas.h"

namespace game {

class UiCanvas_Setting final : public AdCanvas {
public:
    Ref<Button> BtnClose, BtnToggleSound, BtnToggleVertial;
    Ref<Node> ObjSoundSign, ObjVertialSign;
    FIELDS(BtnClose, BtnToggleSound, BtnToggleVertial, ObjSoundSign, ObjVertialSign)
    OPERATIONS(show)

    UiCanvas_Setting() : AdCanvas({ClientEventId::OpenSettingPanel}) {}

    void show() { engine::Log::Info("show"); }
    void OnEnable() override { show(); }

protected:
    Button& CloseButton() const override { return *BtnClose; }
};

}  // namespace game
