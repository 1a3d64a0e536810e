// SliderValueHandler: tells an object by name when a slider has moved, and shows the value.
//
// The object hears the value before the last change: what it does with it comes one step later than the slider.
#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/foundation/Namespace.h"

namespace game {

class SliderValueHandler final : public Component {
public:
    std::string target;                     // name of the object
    std::string componentName, methodName;  // a registered operation
    Ref<Slider> slider;
    Ref<Label> sliderText;
    FIELDS(target, componentName, methodName, slider, sliderText)
    OPERATIONS(SliderValueChanged)

    void SliderValueChanged();

    void OnCreate() override;

private:
    std::string lastValueText;
    Ref<Node> targetSceneObject;
};

}  // namespace game
