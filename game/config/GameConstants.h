// Numbers that the whole game shares: layers and what may be hit on them, lengths of the track, sets of flags.
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/assets/BackgroundLoading.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/foundation/Namespace.h"

namespace game {

class GameConstants {
public:
    // ---- layers
    static constexpr int layer_Default = 0;
    static constexpr int layer_Object = 1;
    static constexpr int layer_Enemy = 2;
    static constexpr int layer_Enemy_ignore_raycast = 3;
    static constexpr int layer_Terrain = 4;
    static constexpr int layer_MainCharacter = 5;
    static constexpr int layer_Projectile = 6;
    static constexpr int layer_InputLayer = 7;
    static constexpr int layer_UI = 8;
    static constexpr int layer_Trigger = 9;
    static constexpr int layer_Obstacle = 10;
    static constexpr int layer_Ramp = 11;
    static constexpr int layer_Collectable = 12;
    static constexpr int layer_AITrigger = 13;
    static constexpr int layer_StuntTrigger = 14;
    // Tells the engine their names, by which content speaks of them. Once, before anything is read.
    static void NameLayers();

    static constexpr int LayerMask_Default = 1 << layer_Default;
    static constexpr int LayerMask_Obstacle = 1 << layer_Obstacle;
    static constexpr int LayerMask_Ramp = 1 << layer_Ramp;
    static constexpr int LayerMask_Ground = LayerMask_Obstacle | LayerMask_Ramp;
    static constexpr int LayerMask_Trigger = 1 << layer_Trigger;
    static constexpr int LayerMask_Stunt = 1 << layer_StuntTrigger;
    static constexpr int LayerMask_TriggerStunt = LayerMask_Trigger | LayerMask_Stunt;
    static constexpr int LayerMask_Collectable = 1 << layer_Collectable;

    // ---- the track, in its units
    static constexpr float LanePieceLength = 6;
    static constexpr float RoadEdge = 3, FootpathEnd = 5;         // from the middle of the road
    static constexpr float MinimumBlockGenerationDistance = 180;  // built ahead of the runner
    static constexpr float MinimumMovementSpeed = 0.001f;         // a second

    // ---- beginnings of names
    static constexpr std::string_view prefix_enemy = "Enemy_", prefix_obstacle = "Obstacle_", prefix_character = "Character_";

    // ---- directions
    static constexpr Vector3 V3zero{0, 0, 0}, V3one{1, 1, 1}, V3Right{1, 0, 0}, V3Up{0, 1, 0}, V3Forward{0, 0, 1};
    static inline const Quaternion quatIdentity = NoRotation;
    // Turns by a quarter about z, in degrees.
    static constexpr Vector3 TiltRight{0, 0, -90};
    static constexpr Vector3 TiltLeft{0, 0, 90};

    // The runner's root, in the run and in the menu.
    static inline Ref<Node> PlayerTransform;
    // The shaders' clock.
    static inline const PropertyId shader_id_customTime{"_CustomTime"};

    // ---- routines
    // One object for each duration: scaled seconds, and real ones.
    static const Wait& GetWaitForSeconds(float seconds);
    static const Wait& GetWaitForSecondsRealtime(float seconds);
    // In a run.
    static constexpr LoadingPriority defaultbgLoadingPrio = LoadingPriority::BelowNormal;

    // ---- flags
    // Such as a site in a set of sites. An empty set holds all.
    static constexpr bool IsBitInMask(int bit, int mask) { return mask == 0 || (mask >> (bit & 31) & 1) != 0; }
    // No flags are always there.
    template <class Integer>
    static constexpr bool HasAllFlags(Integer value, Integer flags) {
        return (flags & ~value) == 0;
    }
    static constexpr int AddFlags(int value, int flags) { return value | flags; }
    static constexpr int RemoveFlags(int value, int flags) { return value & ~flags; }

    static bool IsCollectableType(LaneObjectType type);
};

}  // namespace game
