// ObjectGlobalInfoBase: marks a point of a model, such as a hand, by what belongs there.
#pragma once

#include "engine/scene/Node.h"
#include "game/config/enums/GlobalType.h"
#include "game/foundation/Namespace.h"

namespace game {

class ObjectGlobalInfoBase : public Component {
public:
    GlobalType globalType = GlobalType::None;
    FIELDS(globalType)

    void SetActive();
    void SetDeactive();  // happens at its end, if it hasn't yet

    virtual void Activate() {}
    virtual void Deactivate() {}

    void OnCreate() override;
    void OnDestroy() override;

private:
    bool killed = false;
};

}  // namespace game
