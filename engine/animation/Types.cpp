/*
 * Connects the names used in stored data with the classes of this folder, by filling registries
 * kept elsewhere.
 */
#include "engine/animation/Types.h"

#include "engine/animation/CameraTypes.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/ControllerOverride.h"
#include "engine/animation/Director.h"
#include "engine/animation/StateMachine.h"
#include "engine/assets/AssetKinds.h"
#include "engine/graphics/ModelClip.h"
#include "engine/scene/Node.h"

namespace engine {

void RegisterAnimationTypes() {
    RegisterCameraTypes();
    ComponentType::Register<StateMachine>("StateMachine");
    ComponentType::Register<ClipPlayer>("ClipPlayer");
    ComponentType::Register<Director>("Director");

    // Asset files give these strings as their "type", so a changed string no longer matches files
    // that use the old one.
    AssetKinds::Register<AnimationClip>("AnimationClip");
    AssetKinds::Register<AnimationController>("AnimationController");
    AssetKinds::Register<ControllerOverride>("ControllerOverride");
    AssetKinds::Register<Timeline>("Timeline");
    // Hands over a function that turns a ModelClip into an AnimationClip.
    ModelClip::MakeAssetsWith([](ModelClip clip) { return AnimationClip::FromModel(std::move(clip)); });
}

}  // namespace engine
