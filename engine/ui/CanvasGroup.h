// CanvasGroup: fades all that lies on and below its node together.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class CanvasGroup final : public Component {
public:
    float opacity = 1;
    FIELDS(opacity)
};

}  // namespace engine
