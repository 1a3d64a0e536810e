#include "game/render/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/render/ViewMatrixSetter.h"

namespace game {

void RegisterRenderTypes() {
    // The camera brain has order 1000: what moves cameras comes before it, what reads the finished view after it.
    ComponentType::Register<ViewMatrixSetter>("ViewMatrixSetter").Order(1100);
}

}  // namespace game
