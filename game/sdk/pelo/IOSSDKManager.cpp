/*
 * Makes the single manager on first use, initialises the callbacks along with it and keeps its
 * node across scenes.
 */
#include "game/sdk/pelo/IOSSDKManager.h"

#include "engine/scene/World.h"
#include "game/sdk/pelo/IosTalmekCallBack.h"

namespace game {

IOSSDKManager& IOSSDKManager::Instance() {
    if (!_instance) {
        _instance = Node::Make("IOSSDKManager")->Add<IOSSDKManager>();
        IosTalmekCallBack::InitCallback();
        World::Persist(_instance->node);
    }
    return *_instance;
}

}  // namespace game
