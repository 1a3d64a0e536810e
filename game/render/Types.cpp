#include "game/render/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/render/CameraController.h"
#include "game/render/EffectPlayer.h"
#include "game/render/MoveObjectToPosition.h"
#include "game/render/RotateObject.h"
#include "game/render/Rotator.h"
#include "game/render/ShaderWarmup.h"
#include "game/render/ShadowController.h"
#include "game/render/SimpleTargetFollower.h"
#include "game/render/TargetFollower.h"
#include "game/render/TransformLerp.h"
#include "game/render/ViewMatrixSetter.h"

namespace game {

void RegisterRenderTypes() {
    ComponentType::Register<EffectPlayer>("EffectPlayer");
    ComponentType::Register<MoveObjectToPosition>("MoveObjectToPosition");
    ComponentType::Register<RotateObject>("RotateObject");
    ComponentType::Register<Rotator>("Rotator");
    ComponentType::Register<TransformLerp>("TransformLerp");

    ComponentType::Register<SimpleTargetFollower>("SimpleTargetFollower");
    ComponentType::Register<TargetFollower>("TargetFollower");
    ComponentType::Register<ShadowController>("ShadowController").Order(10);  // after what takes it along

    ComponentType::Register<CameraController>("CameraController");
    AssetKinds::Register<ShaderWarmup>("ShaderWarmup");

    // The camera brain has order 1000: what moves cameras comes before it, what reads the finished view after it.
    ComponentType::Register<ViewMatrixSetter>("ViewMatrixSetter").Order(1100);
}

}  // namespace game
