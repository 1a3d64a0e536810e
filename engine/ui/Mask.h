// Mask: what lies below its node is seen and touched only within the node's rectangle.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class Mask : public Component {
public:
    virtual bool Cuts() const { return IsEnabled(); }
};

}  // namespace engine
