// EvenLabels: labels below its node that are of one size stay so: when one has to shrink to its room, the others shrink as much.
#pragma once

#include <vector>

#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class EvenLabels final : public Component {
public:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct Entry {
        Ref<Label> label;
        float size;  // that it would like to have
    };
    std::vector<Entry> entries;  // by size
};

}  // namespace game
