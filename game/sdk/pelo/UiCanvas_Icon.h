// UiCanvas_Icon: stands in for an icon that floats over the game. The event says where, in shares of the way from the upper left
// corner of its canvas to EndRectTransform.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/sdk/pelo/AdCanvas.h"

namespace game {

class UiCanvas_Icon final : public AdCanvas {
public:
    Ref<Button> BtnClose;
    Ref<Rectangle> IconRectTransform, EndRectTransform, canvasRectTransform;
    FIELDS(BtnClose, IconRectTransform, EndRectTransform, canvasRectTransform)
    OPERATIONS(Init)

    UiCanvas_Icon() : AdCanvas({ClientEventId::OpenIcon, ClientEventId::HiddenIcon}) {}

    // Puts the end into the lower right corner.
    void Init();

protected:
    Button& CloseButton() const override { return *BtnClose; }
    // Two floats.
    void Show(const JsonList& args) override;
};

}  // namespace game
