#include "game/ui/SliderValueHandler.h"

#include "engine/scene/Calls.h"
#include "engine/scene/World.h"

namespace game {

void SliderValueHandler::OnCreate() {
    targetSceneObject = World::Find(target);
}

void SliderValueHandler::SliderValueChanged() {
    if (!targetSceneObject || !slider) return;
    for (Component* component : targetSceneObject->Components()) {
        if (component->Type().Name() != componentName || !component->Type().HasOperation(methodName)) continue;
        CallByName(component, methodName, {.text = lastValueText});
        lastValueText = fmt::format("{}", slider->Value());
        if (sliderText) sliderText->text = lastValueText;
        return;
    }
}

}  // namespace game
