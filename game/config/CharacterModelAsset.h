// CharacterModelAsset: how a character looks and moves.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationController.h"
#include "engine/core/FieldTypes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Template.h"
#include "game/config/enums/EffectId.h"
#include "game/config/enums/VehicleType.h"
#include "game/foundation/Namespace.h"

namespace game {

ENGINE_ENUM(BodyPartType, int32_t, None, Hair, Head, Torso, Arms, Legs, Shoes, ArmAccessories, HeadAccessories, MAX)

// Meshes that can take each other's place.
struct BodyPartCollection {
    std::vector<std::shared_ptr<Mesh>> MeshesList;
    FIELDS(MeshesList)
};

struct NamedCurve {
    std::string Name;
    game::Curve Curve;
    FIELDS(Name, Curve)
};

// A model put together from exchangeable parts, with light from a table.
class SwappableBodyPartsModelAsset : public Asset {
public:
    std::vector<BodyPartCollection> BodyPartCollections;
    std::vector<NamedCurve> LightingLookupCurves;
    std::vector<float> LightingLookupValues;
    std::vector<Color32> LightingColors;
    std::shared_ptr<Texture> LightingTex;
    FIELDS(BodyPartCollections, LightingLookupCurves, LightingLookupValues, LightingColors, LightingTex)
};

// What changes while the character rides.
struct StuntVehicleClips {
    VehicleType vehicleType = VehicleType::None;
    std::vector<std::shared_ptr<AnimationClip>> stuntClipOverrides;  // in place of the character's stunts
    std::vector<std::string> stuntTriggers;                          // of the vehicle's state machine, by stunt
    FIELDS(vehicleType, stuntClipOverrides, stuntTriggers)
};

class CharacterModelAsset final : public SwappableBodyPartsModelAsset {
public:
    std::shared_ptr<Template> model;  // its first child is the main model
    float characterHeight = 1.8f;
    EffectId shockwaveEffect = EffectId::None;
    float hitZModifier = 1;
    std::shared_ptr<Material> defaultMat, capeMat, goldenMat;  // the last two with the Cape and the Crown
    std::shared_ptr<Texture> scooterTexture;
    std::shared_ptr<AnimationController> runController, vehicleController;
    std::shared_ptr<AnimationClip> customHitAnim;
    std::shared_ptr<Template> hitWeapon;
    std::vector<StuntVehicleClips> stuntClipOverrides;
    FIELDS_OF(SwappableBodyPartsModelAsset, model, characterHeight, shockwaveEffect, hitZModifier, defaultMat, capeMat, goldenMat,
              scooterTexture, runController, vehicleController, customHitAnim, hitWeapon, stuntClipOverrides)

    std::string KindName() const override { return "CharacterModelAsset"; }

    // None for a vehicle that this character doesn't know.
    const std::vector<std::shared_ptr<AnimationClip>>* GetStuntClips(VehicleType vehicle) const;
    // The trigger of the vehicle for the character's stunt at that position; empty when there is none.
    std::string GetStuntClipName(VehicleType vehicle, int stuntIndex) const;

private:
    const StuntVehicleClips* FindVehicle(VehicleType vehicle) const;
};

class ObjectModelInfoAsset final : public Asset {
public:
    Vector3 localBottomCenter_absolute{0};
    Vector3 modelSize_absolute{0};
    FIELDS(localBottomCenter_absolute, modelSize_absolute)

    std::string KindName() const override { return "ObjectModelInfoAsset"; }
};

}  // namespace game
