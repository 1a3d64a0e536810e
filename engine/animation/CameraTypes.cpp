/*
 * Registers the camera components and their asset kinds under fixed names, by which stored data
 * can then refer to them.
 */
#include "engine/animation/CameraTypes.h"

#include "engine/animation/CameraBrain.h"
#include "engine/animation/CameraFraming.h"
#include "engine/animation/CameraNoise.h"
#include "engine/animation/ImpulseSource.h"
#include "engine/assets/AssetKinds.h"

namespace engine {

void RegisterCameraTypes() {
    ComponentType::Register<VirtualCamera>("VirtualCamera");
    // The brain asks for an order because it needs the virtual cameras in their places for the
    // frame.
    ComponentType::Register<CameraBrain>("CameraBrain").Order(1000);
    ComponentType::Register<CameraFraming>("CameraFraming");
    ComponentType::Register<CameraNoise>("CameraNoise");
    ComponentType::Register<ImpulseSource>("ImpulseSource");
    AssetKinds::Register<CameraBlends>("CameraBlends");
    AssetKinds::Register<ShakeSignal>("ShakeSignal");
}

}  // namespace engine
