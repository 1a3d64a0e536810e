// AspectFitter: keeps the proportions of its node's rectangle, at once after each change.
#pragma once

#include "engine/core/Enum.h"
#include "engine/ui/Rectangle.h"

namespace engine {

ENGINE_ENUM(AspectRule, int32_t, HeightFollowsWidth, WidthFollowsHeight)

class AspectFitter final : public Component {
public:
    AspectRule Rule() const { return rule; }
    void SetRule(AspectRule value);
    // Width / height.
    float Ratio() const { return ratio; }
    void SetRatio(float value);

    void OnFieldsSet() override { Fit(); }
    void OnEnable() override { Fit(); }

    FIELDS(rule, ratio)

private:
    friend class Rectangle;
    void Fit();

    AspectRule rule = AspectRule::HeightFollowsWidth;
    float ratio = 1;
    bool isFitting = false;  // the rectangle tells of that change too; a rounded size would be fitted for ever
};

}  // namespace engine
