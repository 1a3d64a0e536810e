/*
 * Enters the user interface components in ComponentType, each under a text equal to its class
 * name. It is one flat list of calls without state of its own.
 */
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PlainText.h"
#include "engine/ui/PressEffect.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "engine/ui/WorldLabel.h"

namespace engine {

// Register is a template over the class, so each type has to be declared by the headers above. A
// component that is added to this folder needs its own line here, and its header if none of these
// brings it in.
void RegisterUiTypes() {
    ComponentType::Register<Rectangle>("Rectangle");
    ComponentType::Register<Canvas>("Canvas");
    ComponentType::Register<CanvasGroup>("CanvasGroup");
    ComponentType::Register<Raycaster>("Raycaster");
    ComponentType::Register<Mask>("Mask");
    ComponentType::Register<EventSystem>("EventSystem");

    // TextGraphic, which holds what the canvas texts share, has no entry of its own; the concrete
    // Label and PlainText do.
    ComponentType::Register<Graphic>("Graphic");
    ComponentType::Register<Image>("Image");
    ComponentType::Register<RawImage>("RawImage");
    ComponentType::Register<Label>("Label");
    ComponentType::Register<PlainText>("PlainText");
    // Derives from WorldText rather than from Graphic, but is listed with the other texts.
    ComponentType::Register<WorldLabel>("WorldLabel");

    ComponentType::Register<Button>("Button");
    ComponentType::Register<PressEffect>("PressEffect");
    ComponentType::Register<Slider>("Slider");
    ComponentType::Register<ScrollView>("ScrollView");
    ComponentType::Register<Toggle>("Toggle");
    ComponentType::Register<TextInput>("TextInput");
    ComponentType::Register<Dropdown>("Dropdown");

    ComponentType::Register<ListLayout>("ListLayout");
    ComponentType::Register<GridLayout>("GridLayout");
    ComponentType::Register<LayoutElement>("LayoutElement");
    ComponentType::Register<SizeFitter>("SizeFitter");
    ComponentType::Register<AspectFitter>("AspectFitter");
}

}  // namespace engine
