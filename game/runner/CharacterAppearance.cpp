/*
 * Builds what is seen of the runner and keeps it together: model, accessory, vehicle, shadow,
 * animation and light. ShowCharacter makes the model and TakePlace stores the marked nodes in it,
 * so it has to run before anything is hung on him. HandleCharacterAppearance then chooses
 * material, controller and flags, and InitMaterials gives the parts material copies, to which the
 * light is written. Accessories and vehicles arrive later by routine and copy the light from the
 * model's material. The current types tell the methods what he has on at the moment.
 */
#include "game/runner/CharacterAppearance.h"

#include "engine/animation/ControllerOverride.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/scene/World.h"
#include "game/app/services/ResourceService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/ObjectGlobalInfoBase.h"
#include "game/data/DataHandler.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/render/EffectPlayer.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/render/cutscene/AnimatorParameterCache.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr const char* Name = "MainCharacterController";
constexpr float MenuShadowZ = -0.37f;  // there the sun throws it a little towards the player

// SetLightingValues writes these three; parts that arrive later copy them from the model's
// material.
const PropertyId lightDirection{"_LightDirection"}, lightColor{"_LightColor"}, lightAmbient{"_LightAmbient"};

// The places of a model are turned by a quarter, so that what hangs there is turned back.
void HangAt(Node& thing, Node* place, const Vector3& degrees) {
    // The parent is set first and then the whole local placement is overwritten, so nothing is
    // left of the place the template had.
    thing.SetParent(place, Keep::LocalPlace);
    thing.SetLocalPosition(Vector3(0));
    thing.SetLocalScale(Vector3(1));
    thing.SetLocalAngles(degrees);
}

// What the place holds already, or what the path leads to.
StateMachine* HighJumpItem(Node& place, const std::string& path) {
    // Only an empty place gets a new item, so a model that brings its own does not end up with
    // two.
    Node* item = place.Child(0);
    if (!item) {
        item = Instantiate(ResLoadBase::LoadBundleAsset<Template>(path, TemplateEnding, 0));
        if (!item) return nullptr;
        HangAt(*item, &place, GameConstants::TiltRight);
    }
    auto* wing = item->GetBelow<StateMachine>(true);
    // The wing starts hidden until SetItemHighJumpEnabled shows it. Without a template or an
    // animator the result is null, which the users of both wings check for.
    if (wing) wing->node->SetActive(false);
    return wing;
}

// Reads through the pointer unchecked, so the character table must hold a model asset for whoever
// is asked for.
const CharacterModelAsset& LookOf(CharacterType character) {
    return *ResLoad::instance->GetCharacterInfo(character).characterModelAsset;
}

}  // namespace

MainCharacterController& CharacterAppearance::Controller() {
    // The cast holds only while this object is the base part of a MainCharacterController; a
    // CharacterAppearance standing alone must not call it.
    return static_cast<MainCharacterController&>(*this);
}

// ---------------------------------------------------------------------------------------------------- his model

void CharacterAppearance::ShowCharacter(CharacterType character) {
    // The same character is built again only if his model has gone in the meantime.
    if (character == currentCharacter && Visuals) return;
    if (Visuals) DestroyNow(Visuals.Get());
    // Has to be set before the markers are gone through, since TakePlace asks for it when it hands
    // out the weapon.
    currentCharacter = character;
    currentAccessoryType = AccessoryType::None;  // it has gone with the old model
    currentVehicleType = VehicleType::None;

    const CharacterModelAsset& look = LookOf(character);
    DebugLog::Log(Name, "modelName {}", look.model ? look.model->root->Name() : "none");
    Visuals = Instantiate(look.model, Controller().node);
    if (!Visuals) return;
    MainModel = Visuals->Child(0);
    MyAnimator = Visuals->Get<StateMachine>();
    Antenna = TransformExtensions::FindDeepChild(Visuals.Get(), "Antenna");
    HeadAccessory = TransformExtensions::FindDeepChild(Visuals.Get(), "HeadAccessory");
    // A marker is needed only once: TakePlace keeps the node it stands on, then the marker
    // component is removed and the node stays. From then on the places are reached through the
    // fields alone.
    for (ObjectGlobalInfoBase* marker : Visuals->GetAllBelow<ObjectGlobalInfoBase>(true)) {
        TakePlace(marker->globalType, *marker->node, look);
        DestroyNow(marker);
    }
}

// Sorts one marked node into the field for its kind, and hangs an item or weapon there where the
// kind calls for it. Kinds not listed are passed over, and a place the model does not mark is not
// filled here.
void CharacterAppearance::TakePlace(GlobalType kind, Node& place, const CharacterModelAsset& look) {
    auto holdWeapon = [&](const Vector3& degrees) {
        // The weapon is optional; without one the place is still remembered, but CharacterWeapon
        // is not touched.
        if (!look.hitWeapon) return;
        CharacterWeapon = Instantiate(look.hitWeapon);
        HangAt(*CharacterWeapon, &place, degrees);
    };
    switch (kind) {
        case GlobalType::CharacterObject_ItemHighJumpLeft:
            ItemHighJumpLeft = HighJumpItem(place, "Prefabs/Characters/Item_High_Jump_Left");
            break;
        case GlobalType::CharacterObject_ItemHighJumpRight:
            ItemHighJumpRight = HighJumpItem(place, "Prefabs/Characters/Item_High_Jump_Right");
            break;
        case GlobalType::CharacterObject_RightHand:
            RightHand = &place;
            if (currentCharacter != CharacterType::Wumbel) holdWeapon(Vector3(0));
            // The weapon in the hand starts hidden, while the sword and gun cases leave theirs as
            // it was instantiated.
            if (CharacterWeapon) CharacterWeapon->SetActive(false);
            break;
        case GlobalType::CharacterObject_SwordParent:
            SwordParent = &place;
            holdWeapon({0, 90, 90});
            break;
        case GlobalType::CharacterObject_GunParent:
            GunParent = &place;
            holdWeapon({0, 90, 90});
            break;
        case GlobalType::CharacterObject_LeftHand:
            LeftHand = &place;
            break;
        case GlobalType::CharacterObject_BackpackBone:
            BackpackBone = &place;
            break;
        case GlobalType::CharacterObject_GasMaskParent:
            GasMaskParent = &place;
            break;
        case GlobalType::CharacterObject_CapeParent:
            CapeParent = &place;
            break;
        case GlobalType::CharacterObject_VehicleParent:
            VehicleParent = &place;
            break;
        default:
            break;
    }
}

void CharacterAppearance::SetCharacterScale(float scale) {
    // The scale goes to MainModel and not to Visuals, whose position and angles EquipVehicle uses
    // for the ride.
    if (MainModel) MainModel->SetLocalScale(Vector3(scale));
}

void CharacterAppearance::EndAppearance() {
    if (Shadow) SceneTools::Destroy(Shadow.Get());
    // Called while the accessory still exists; it is destroyed only afterwards.
    CharacterAppearanceAboutToChange();
    if (CurrentAccessory) SceneTools::Destroy(CurrentAccessory.Get());
}

// ---------------------------------------------------------------------------------------------------- how he moves

void CharacterAppearance::SetTrigger(ParameterId trigger) {
    // The body keeps triggers that are still waiting until somebody calls ResetTriggers; the cape
    // drops its own with each new one.
    if (MyAnimator) MyAnimator->SetTrigger(trigger);
    SetCapeTrigger(trigger);
}

void CharacterAppearance::SetBool(ParameterId flag, bool value) {
    if (MyAnimator) MyAnimator->SetBool(flag, value);
    if (CapeAnimator) CapeAnimator->SetBool(flag, value);
}

void CharacterAppearance::SetCapeTrigger(ParameterId trigger) {
    if (!CapeAnimator) return;
    // Without this an older trigger still waiting could fire after the new one and leave the cape
    // in the wrong movement.
    AnimatorParameterCache::ResetTriggers(*CapeAnimator);
    CapeAnimator->SetTrigger(trigger);
}

void CharacterAppearance::ResetTriggers() {
    if (MyAnimator) AnimatorParameterCache::ResetTriggers(*MyAnimator);
}

void CharacterAppearance::SetIgnoresTimeScale(bool value) {
    for (const Ref<StateMachine>& animator : {MyAnimator, CapeAnimator})
        if (animator) animator->unscaledTime = value;
}

// State and clip are named separately: the state is what is played, the clip only serves to look
// up the length that is returned. Without an animator the length is 0.
float CharacterAppearance::PlayAnimation(std::string_view state, std::string_view clip) {
    if (!MyAnimator) return 0;
    MyAnimator->Play(state);
    return MyAnimator->ClipLength(clip);
}

void CharacterAppearance::OverrideAnim(std::string_view clipName, const std::shared_ptr<AnimationClip>& clip) {
    // The layer is put over the controller in force, so earlier overrides stay beneath it. All of
    // them are lost once ChangeController sets another controller.
    auto layer = std::make_shared<ControllerOverride>(MyAnimator->Controller());
    layer->SetClip(clipName, clip);
    MyAnimator->SetController(layer);
}

void CharacterAppearance::OverrideHit() {
    if (const auto& hit = LookOf(currentCharacter).customHitAnim) OverrideAnim("Super_Zuz_Hit", hit);
}

// Replaces the clips of the Rorado rig with those of the character's own rig. The two lists are
// matched by index: entry 3 of the one takes the place of entry 3 of the other, so both need the
// same order.
void CharacterAppearance::OverrideAnimatorClips(CharacterType character) {
    const CharacterInfoAsset& characters = *ResLoad::instance->characterInfoAsset;
    const CharacterRigType rig = characters.GetRigType(character);
    const std::vector<AnimClipInfo>& usual = characters.GetAnimationClipInfos(CharacterRigType::Rorado).animClipInfos;
    const std::vector<AnimClipInfo>& own = characters.GetAnimationClipInfos(rig).animClipInfos;
    // Rorado is the rig the others are measured against and has nothing to replace. With lists of
    // different length the indices would not fit together, so the controller stays as it is.
    if (rig == CharacterRigType::Rorado || own.size() != usual.size()) return;
    auto layer = std::make_shared<ControllerOverride>(MyAnimator->Controller());
    for (size_t i = 0; i < usual.size(); i++) {
        // A gap on either side leaves the clip of that entry alone; the others are still replaced.
        if (usual[i].animationClip && own[i].animationClip)
            layer->SetClip(usual[i].animationClip->name, own[i].animationClip);
        else
            DebugLog::Log(Name, DebugLevel::DLevel2, "{} is null, skipping", NameOf(usual[i].animationClipType));
    }
    MyAnimator->SetController(layer);
}

// Exchanges the controller but carries the boolean flags over. With no controller given, the
// present one stays, overrides included.
void CharacterAppearance::ChangeController(const std::shared_ptr<AnimationController>& controller) {
    if (!controller) return;
    std::vector<std::pair<ParameterId, bool>> flags;
    // The flags are read before the change, while the old controller can still be asked, and
    // written back after it. Waiting triggers are not carried over.
    for (const auto& flag : AnimatorParameterCache::GetParameterSet(*MyAnimator).boolParams)
        flags.emplace_back(flag.id, MyAnimator->GetBool(flag.id));
    MyAnimator->SetController(controller);
    for (const auto& [flag, value] : flags) MyAnimator->SetBool(flag, value);
    // The hit clip was a layer over the old controller and has to be laid over the new one again.
    OverrideHit();
}

// ---------------------------------------------------------------------------------------------------- light

void CharacterAppearance::InitMaterials() {
    // Both arrays are emptied together, because AssignMaterialSlot finds an original in the one
    // and takes its copy from the same index of the other.
    materials.fill(nullptr);
    originalMaterials.fill(nullptr);
    auto nodeOf = [](const Ref<StateMachine>& animator) { return animator ? animator->node : nullptr; };
    // The order decides the slot: 0 is the model, from which later parts copy their light, and the
    // last is the accessory, which AccessoryLoadRoutine fills by itself. Missing parts leave their
    // slot empty.
    const std::array<Node*, MaterialSlots> parts{MainModel.Get(),          HeadAccessory.Get(),       Antenna.Get(),
                                                 nodeOf(ItemHighJumpLeft), nodeOf(ItemHighJumpRight), CharacterWeapon.Get(),
                                                 CurrentAccessory.Get()};
    for (int slot = 0; slot < MaterialSlots; slot++) AssignMaterialSlot(slot, parts[slot]);
    SetLightingValuesMenu();
}

void CharacterAppearance::AssignMaterialSlot(int slot, Node* part) {
    auto* renderer = part ? part->GetBelow<Renderer>(true) : nullptr;
    if (!renderer) return;
    std::shared_ptr<Material> original = renderer->SharedMaterial();
    auto same = std::find(originalMaterials.begin(), originalMaterials.end(), original);
    // Parts with the same original share one copy. If the antenna in slot 2 has the material that
    // slot 0 had, it gets materials[0] and nothing new is made.
    materials[slot] = same != originalMaterials.end() ? materials[same - originalMaterials.begin()]
                                                      : ResLoadBase::InstantiateMaterial(*original);
    // Stored only after the search, otherwise the slot would find itself before it has its copy.
    originalMaterials[slot] = original;
    renderer->SetSharedMaterial(materials[slot]);
    if (auto* skinned = As<SkinnedMeshRenderer>(renderer)) skinned->localBounds = {Vector3(-2), Vector3(2)};
}

void CharacterAppearance::SetLightingValues(const Vector4& direction, const Color& light, const Color& ambient) {
    for (const std::shared_ptr<Material>& material : materials) {
        if (!material) continue;
        // The material holds the direction turned round. Whoever copies it from there, as
        // PaintVehicle does, must take it as it stands and not turn it again.
        material->SetVector(lightDirection, -direction);
        material->SetColor(lightColor, light);
        material->SetColor(lightAmbient, ambient);
    }
}

void CharacterAppearance::SetLightingValuesMenu() {
    SetLightingValues(MainMenuCamera::MainMenuLightDir, MainMenuCamera::MainMenuLightColor, MainMenuCamera::MainMenuAmbient);
    MoveShadowAside(MenuShadowZ);
}

void CharacterAppearance::SetLightingValuesLerpFromMenu(const Vector4& direction, const Color& light, const Color& ambient,
                                                        float share) {
    auto mix = [share](const Color& from, const Color& to) {
        return Color(Lerp(from.r, to.r, share), Lerp(from.g, to.g, share), Lerp(from.b, to.b, share), Lerp(from.a, to.a, share));
    };
    // A share of 0 is the light of the menu, 1 the one given. A mixture of two directions is
    // shorter than either, about 0.71 halfway between two at a right angle, so it is brought back
    // to length 1.
    Vector3 between = glm::mix(Vector3(MainMenuCamera::MainMenuLightDir), Vector3(direction), share);
    SetLightingValues(Vector4(glm::normalize(between), 0), mix(MainMenuCamera::MainMenuLightColor, light),
                      mix(MainMenuCamera::MainMenuAmbient, ambient));
    // The shadow moves in step with the light: at a share of 0.25 it is still 0.75 * -0.37 =
    // -0.2775 aside, at 1 it lies under him.
    MoveShadowAside((1 - share) * MenuShadowZ);
}

// ---------------------------------------------------------------------------------------------------- what he wears

void CharacterAppearance::HandleCharacterAppearance(CharacterType character, AccessoryType accessory,
                                                    bool reloadDefaultMaterial) {
    if (character == CharacterType::None) character = DataHandler::instance->GetSelectedCharacter();
    // Only dresses what ShowCharacter has built; without a model there is nothing to do.
    if (!MainModel) return;
    const CharacterModelAsset& look = LookOf(character);
    const AccessoriesAsset& accessories = *ResLoad::instance->accessoriesAsset;
    const bool wears = accessory != AccessoryType::None && accessory != AccessoryType::COUNT;
    auto has = [&](AccessoryAppearanceFlags flag) { return wears && accessories.HasAppearanceFlag(accessory, flag); };

    auto* renderer = MainModel->GetBelow<Renderer>(true);
    // Asked by original type, so a character whom the table leads back to Dovrin gets these
    // materials too. Where the special material is missing, the default one stays.
    const bool isDovrin = ResLoad::instance->GetCharacterOriginalType(character) == CharacterType::Dovrin;
    std::shared_ptr<Material> material = look.defaultMat;
    if (isDovrin && accessory == AccessoryType::Cape && look.capeMat) material = look.capeMat;
    if (isDovrin && accessory == AccessoryType::Crown && look.goldenMat) material = look.goldenMat;
    // Has to come before InitMaterials, which copies whatever the renderer holds by then. Without
    // the reload that is the material he already has, and the one chosen above is not used.
    if (renderer && reloadDefaultMaterial) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Reloading default material for: {}", NameOf(character));
        renderer->SetSharedMaterial(material);
    }
    // Set both ways, so that a part hidden by the last accessory comes back with the next.
    if (Antenna) Antenna->SetActive(!has(AccessoryAppearanceFlags::HideAntenna));
    if (HeadAccessory) HeadAccessory->SetActive(!has(AccessoryAppearanceFlags::HideHeadAccessory));
    // What he has on his backpack would stick through the cloth.
    if (Node* pinwheel = TransformExtensions::FindDeepChild(Visuals.Get(), "Pinwheel"))
        pinwheel->SetLocalScale(Vector3(accessory == AccessoryType::Cape ? 0 : 1));

    // On a vehicle he keeps its controller; DestroyVehicle brings the running one back.
    if (currentVehicleType == VehicleType::None) ChangeController(look.runController);
    // These follow the change of controller, which would otherwise write the old flags over them.
    MyAnimator->SetBool(RunnerParameters::RemoveEyelidsID, has(AccessoryAppearanceFlags::RemoveEyelids));
    MyAnimator->SetBool(RunnerParameters::RemoveEyesID, has(AccessoryAppearanceFlags::RemoveEyes));
    MyAnimator->SetBool(RunnerParameters::FreezeEyelidMotionID, has(AccessoryAppearanceFlags::FreezeEyelidMotion));
    // Comes last because it copies the final material. It also sets the light of the menu, so the
    // light of a run has to be set after this call.
    InitMaterials();
}

void CharacterAppearance::LoadAccessory(AccessoryType accessory) {
    if (accessory == AccessoryType::COUNT) return;
    // Stops a load under way even if nothing new follows. If he wears the cape, the crown is
    // loading and the cape is asked for, the crown is dropped and the cape stays.
    accessoryLoadHandle.Kill();
    if (accessory == currentAccessoryType && accessory != AccessoryType::None) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Tried to load same accessory again {}", NameOf(accessory));
        return;
    }
    DebugLog::Log(Name, "LoadAccessoryModels {}", NameOf(accessory));
    if (accessory == AccessoryType::None)
        TakeOffAccessory();
    else
        accessoryLoadHandle = ownRoutines.Start(AccessoryLoadRoutine(accessory));
}

void CharacterAppearance::TakeOffAccessory() {
    if (CurrentAccessory) SceneTools::Destroy(CurrentAccessory.Get());
    CurrentAccessory = nullptr;
    CapeAnimator = nullptr;
    currentAccessoryType = AccessoryType::None;
}

Routine CharacterAppearance::AccessoryLoadRoutine(AccessoryType accessory) {
    auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Accessories/" + NameOf(accessory), TemplateEnding, 0, 1);
    // The lambda holds its own share of the load, which therefore lives until the wait is over.
    co_await Until([load] { return load->IsDone(); });
    if (!load->GetTransform()) {
        DebugLog::LogError("There is no accessory " + NameOf(accessory));
        co_return;
    }
    // The old accessory stays on until the new one is there, so he is not bare while it loads, and
    // a failed load changes nothing.
    TakeOffAccessory();
    // The mask falls back to the place of the cape on models that mark none for it.
    Node* place = accessory == AccessoryType::Gas_Mask && GasMaskParent ? GasMaskParent.Get() : CapeParent.Get();
    CurrentAccessory = Instantiate(load->GetTransform());
    HangAt(*CurrentAccessory, place, GameConstants::TiltLeft);
    currentAccessoryType = accessory;
    if (accessory == AccessoryType::Cape) {
        CapeAnimator = CurrentAccessory->Get<StateMachine>();
        SetCapeTrigger("Idle");
    }

    constexpr int Model = 0, Worn = MaterialSlots - 1;
    // InitMaterials may have run before the accessory arrived, so it gets its slot and the present
    // light of the model here.
    AssignMaterialSlot(Worn, CurrentAccessory.Get());
    if (!materials[Worn] || !materials[Model]) co_return;
    for (PropertyId value : {lightDirection, lightColor, lightAmbient})
        materials[Worn]->SetVector(value, materials[Model]->GetVector(value));
}

void CharacterAppearance::SetItemHighJumpEnabled(bool on) {
    for (const Ref<StateMachine>& item : {ItemHighJumpLeft, ItemHighJumpRight})
        if (item) item->node->SetActive(on);
    // The rules of the run are told as well, if a controller is active; in the menu only the wings
    // change.
    if (Controller().ActiveController) Controller().ActiveController->SetHighJumpStatus(on);
}

void CharacterAppearance::SetItemHighJumpAnimTrigger(ParameterId trigger) {
    for (const Ref<StateMachine>& item : {ItemHighJumpLeft, ItemHighJumpRight}) {
        if (!item) continue;
        AnimatorParameterCache::ResetTriggers(*item);
        item->SetTrigger(trigger);
    }
}

// ---------------------------------------------------------------------------------------------------- what he rides

void CharacterAppearance::LoadVehicle(VehicleType vehicle, Node* parent, const Vector3& position) {
    if (vehicle == VehicleType::None) return DestroyVehicle();
    ownRoutines.Start(VehicleLoadRoutine(vehicle, parent, position));
}

// Without a parent he mounts the vehicle at once; with one it is set down there at the given
// position. The parent is held as a Ref because it may be destroyed during the load.
Routine CharacterAppearance::VehicleLoadRoutine(VehicleType vehicle, Ref<Node> parent, Vector3 position) {
    // Noted before the wait, since afterwards an empty parent could mean either that none was
    // given or that it has gone. In the second case nothing is placed.
    const bool waitsSomewhere = static_cast<bool>(parent);
    auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Vehicles/" + NameOf(vehicle), TemplateEnding, 0, 1);
    co_await Until([load] { return load->IsDone(); });
    if (!load->GetTransform() || (waitsSomewhere && !parent)) co_return;
    Node* holder = Instantiate(load->GetTransform());
    PaintVehicle(*holder);
    if (!waitsSomewhere) {
        // EquipVehicle first moves the vehicle out of the holder, then the empty holder goes. The
        // other way round the vehicle would be destroyed with it.
        EquipVehicle(*GetVehicleFromHolder(*holder), vehicle);
        SceneTools::Destroy(holder);
        co_return;
    }
    holder->SetParent(parent.Get());
    holder->SetPlace(position + Vector3(0, 0.8f, 0), NoRotation);
    if (!LevelController::instance) co_return;
    if (EffectPlayer* shine =
            LevelController::instance->PlayEffectUnpooled(EffectId::Effect_PowerUp_LongDistance_Shine_Yellow, holder->Position()))
        shine->node->SetParent(holder);
}

// Each has one of his own colour.
void CharacterAppearance::PaintVehicle(Node& holder) {
    auto* renderer = holder.GetBelow<SkinnedMeshRenderer>(true);
    if (!renderer) return;
    // Colour and light go to this renderer's own material, so other vehicles from the template
    // keep theirs. Without a texture in the look, that of the template stays.
    const std::shared_ptr<Material>& material = renderer->OwnMaterial();
    if (auto texture = LookOf(currentCharacter).scooterTexture) material->SetMainTexture(texture);
    if (!materials[0]) return;
    for (PropertyId value : {lightDirection, lightColor, lightAmbient})
        material->SetVector(value, materials[0]->GetVector(value));
}

// The template is nested: the holder's first child is a place, and the first child of that is the
// vehicle. The result is null if either level is empty.
Node* CharacterAppearance::GetVehicleFromHolder(const Node& holder) {
    Node* place = holder.Child(0);
    return place ? place->Child(0) : nullptr;
}

void CharacterAppearance::EquipVehicle(Node& vehicle, VehicleType type) {
    // Only the old vehicle goes here, without DestroyVehicle, which would put the running
    // controller back in between.
    if (VehicleAnimator) SceneTools::Destroy(VehicleAnimator->node);
    for (EffectPlayer* effect : vehicle.GetAllBelow<EffectPlayer>(true)) SceneTools::Destroy(effect->node);
    HangAt(vehicle, VehicleParent.Get(), Vector3(90));
    VehicleAnimator = vehicle.GetBelow<StateMachine>(true);
    currentVehicleType = type;

    const CharacterModelAsset& look = LookOf(currentCharacter);
    if (look.vehicleController) {
        // The stunt clips are handed over once the vehicle controller is in place. A character
        // without such a controller keeps the one he has and gets no stunt clips.
        ChangeController(look.vehicleController);
        if (const auto* clips = look.GetStuntClips(type)) Controller().BasicRunner->OverrideStuntClips(*clips);
    }
    const VehicleInfo info = Configs().stuntVehicleSettings.GetVehicleInfo(type);
    // The whole figure is tilted and lifted to stand on the vehicle, through Visuals, so the
    // runner's own node keeps its place on the track.
    Visuals->SetLocalAngles({info.characterRotationX, 0, 0});
    Visuals->SetLocalPosition({0, info.vehicleHeightOffset, 0});
    if (LevelController::instance)
        LevelController::instance->PlayEffect(EffectId::Effect_Trick_Get_Vehicle, Controller().node->Position(),
                                              Controller().node);
}

void CharacterAppearance::DestroyVehicle() {
    // Without a vehicle the running controller is not set anew, which would cost him the overrides
    // laid over it.
    if (currentVehicleType == VehicleType::None) return;
    currentVehicleType = VehicleType::None;
    if (VehicleAnimator) SceneTools::Destroy(VehicleAnimator->node);
    VehicleAnimator = nullptr;
    ChangeController(LookOf(currentCharacter).runController);
    // A trigger meant for the ride must not fire in the running controller.
    ResetTriggers();
    Visuals->SetLocalPosition(Vector3(0));
    Controller().ActiveController->SetForwardRotation();
}

// ---------------------------------------------------------------------------------------------------- his shadow

void CharacterAppearance::MoveShadowAside(float z) {
    // Moves the child and not Shadow itself, whose world position EnableShadow sets.
    if (Node* place = Shadow ? Shadow->Child(0) : nullptr) place->SetLocalPosition({0, 0, z});
}

void CharacterAppearance::EnableShadow(const Vector3& position) {
    if (!Shadow) return;
    Shadow->SetActive(true);
    // The height is that of the ground and not his own, so the shadow stays below when he jumps.
    Shadow->SetPosition({position.x, LevelController::GetGroundYPos(), position.z});
    MoveShadowAside(0);
}

void CharacterAppearance::DisableShadow() {
    if (Shadow) Shadow->SetActive(false);
}

}  // namespace game
