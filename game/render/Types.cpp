/*
 * Makes the components and assets of the renderer known to the engine under fixed names, and
 * settles which components run after others. Components go to ComponentType, assets to AssetKinds.
 * A higher order runs later: followers come first, then what depends on them, then the camera
 * brain at 1000, and last what reads the finished view. Types without a number keep the engine's
 * default.
 */
#include "game/render/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/render/Background.h"
#include "game/render/BillboardSprite.h"
#include "game/render/BlendShapeDriver.h"
#include "game/render/CurveController.h"
#include "game/render/EffectPlayer.h"
#include "game/render/MultiTextureAnimator.h"
#include "game/render/PolygonEdgeHighlight.h"
#include "game/render/PolygonShape.h"
#include "game/render/RenderSettingsAsset.h"
#include "game/render/ShaderValuesSetter.h"
#include "game/render/ShaderWarmup.h"
#include "game/render/ShadowController.h"
#include "game/render/camera/CCamXFreeze.h"
#include "game/render/camera/CameraController.h"
#include "game/render/camera/CustomProjection.h"
#include "game/render/camera/DrawDistance.h"
#include "game/render/camera/FlipCameraProjection.h"
#include "game/render/camera/MainCameraSetter.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/render/camera/MissionCamera.h"
#include "game/render/camera/ViewMatrixSetter.h"
#include "game/render/camera/ViewPoint.h"
#include "game/render/camera/cameraShake.h"
#include "game/render/combine/RuntimeStaticBatchGroup.h"
#include "game/render/combine/RuntimeStaticBatchingForChildren.h"
#include "game/render/cutscene/ActivateObjectByAnimationEvent.h"
#include "game/render/cutscene/CutsceneCameraController.h"
#include "game/render/cutscene/TimelineEvents.h"
#include "game/render/motion/CenterOnTarget.h"
#include "game/render/motion/MoveObjectToPosition.h"
#include "game/render/motion/MovementPatternController.h"
#include "game/render/motion/ObjectAnimator.h"
#include "game/render/motion/RotateObject.h"
#include "game/render/motion/Rotator.h"
#include "game/render/motion/SimpleTargetFollower.h"

namespace game {

void RegisterRenderTypes() {
    // ---- what moves things
    ComponentType::Register<MoveObjectToPosition>("MoveObjectToPosition");
    ComponentType::Register<RotateObject>("RotateObject");
    ComponentType::Register<Rotator>("Rotator");
    // It has no include under its own name above; it comes in with one of the other headers, as do
    // MovementPattern, TargetFollower and MenuCameras.
    ComponentType::Register<TransformLerp>("TransformLerp");
    ComponentType::Register<ObjectAnimator>("ObjectAnimator");
    ComponentType::Register<MovementPatternController>("MovementPatternController");
    AssetKinds::Register<MovementPattern>("MovementPattern");
    // The name leaves out the enclosing `Bezier`, unlike the type in the code.
    AssetKinds::Register<Bezier::BezierCurveData>("BezierCurveData");

    // ---- what follows
    ComponentType::Register<SimpleTargetFollower>("SimpleTargetFollower");
    ComponentType::Register<TargetFollower>("TargetFollower");
    // These read places that others set in the same frame. ShadowController, for example, measures
    // the height between its node and its target; before the followers it could work with a place
    // from the last frame.
    constexpr int AfterFollowers = 10;
    ComponentType::Register<CenterOnTarget>("CenterOnTarget").Order(AfterFollowers);
    ComponentType::Register<EffectPlayer>("EffectPlayer").Order(AfterFollowers);
    ComponentType::Register<ShadowController>("ShadowController").Order(AfterFollowers);

    // ---- cameras. The brain has order 1000: what moves cameras comes before it, what reads the finished view after it.
    ComponentType::Register<CameraController>("CameraController").Order(1050);
    // Later than CameraController as well, since it hands the camera's view to the shaders and
    // lets the background follow. Anything that still moves the camera must have a lower number,
    // or the shaders get a view that no longer holds.
    ComponentType::Register<ViewMatrixSetter>("ViewMatrixSetter").Order(1100);
    // The same number as ViewMatrixSetter, so the order says nothing about which of the two comes
    // first.
    ComponentType::Register<ViewPoint>("ViewPoint").Order(1100);
    ComponentType::Register<MenuCameras>("MenuCameras");
    ComponentType::Register<MainMenuCamera>("MainMenuCamera");
    ComponentType::Register<MissionCamera>("MissionCamera");
    ComponentType::Register<MainCameraSetter>("MainCameraSetter");
    ComponentType::Register<DrawDistance>("DrawDistance");
    // It needs no order: it has no update and only answers when asked for the place of its camera.
    ComponentType::Register<CCamXFreeze>("CCamXFreeze");
    ComponentType::Register<CustomProjection>("CustomProjection");
    ComponentType::Register<FlipCameraProjection>("FlipCameraProjection");
    // The small first letter belongs to the name, as in the class.
    ComponentType::Register<cameraShake>("cameraShake");

    // ---- what shaders are told, and what they paint
    ComponentType::Register<Background>("Background");
    ComponentType::Register<CurveController>("CurveController");
    // This one, MultiTextureAnimator and PolygonShape only hold values and have no update, so an
    // order would change nothing for them.
    ComponentType::Register<ShaderValuesSetter>("ShaderValuesSetter");
    ComponentType::Register<BillboardSprite>("BillboardSprite");
    ComponentType::Register<BlendShapeDriver>("BlendShapeDriver");
    ComponentType::Register<MultiTextureAnimator>("MultiTextureAnimator");
    ComponentType::Register<PolygonShape>("PolygonShape");
    ComponentType::Register<PolygonEdgeHighlight>("PolygonEdgeHighlight");
    ComponentType::Register<RuntimeStaticBatchingForChildren>("RuntimeStaticBatchingForChildren");
    ComponentType::Register<RuntimeStaticBatchGroup>("RuntimeStaticBatchGroup");
    // For this asset and the next, the name is the same as the one their `KindName` returns;
    // change both together.
    AssetKinds::Register<ShaderWarmup>("ShaderWarmup");
    AssetKinds::Register<RenderSettingsAsset>("RenderSettingsAsset");

    // ---- scripted scenes
    ComponentType::Register<ActivateObjectByAnimationEvent>("ActivateObjectByAnimationEvent");
    ComponentType::Register<TimelineEvents>("TimelineEvents");
    ComponentType::Register<CutsceneCameraController>("CutsceneCameraController");
}

}  // namespace game
