// SiteSource: what a place of the track is built of, as its ".site" file in content/sites tells it.
//
// "Every.site" is read first and holds what all places share; a list that a place has itself takes the place of that one.
// Pieces are called by their meshes.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/Bounds.h"
#include "engine/core/FieldTypes.h"
#include "game/config/enums/EffectId.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/track/objects/LaneObjectKinds.h"

namespace packer {

struct SiteSource {
    struct Part {
        std::string mesh;
        engine::Vector3 position{0};  // in its prop; of a prop itself: how high it hangs
        std::string clip;             // of Animations/Scenery: how it moves
        bool sways = false;           // in the wind
        bool isClear = false;         // see-through
        engine::Bounds size;          // of its mesh
        FIELDS(mesh, position, clip, sways, isClear)
    };
    // Scenery.
    struct Prop : Part {
        game::LaneObjectType type = game::LaneObjectType::None;  // each theme has a type once
        std::vector<Part> parts;                                 // that belong to it
        bool keepsFront = false;                                 // it isn't turned round on the left
        FIELDS_OF(Part, type, parts, keepsFront)
    };
    // What stands on the lanes. Its size in lanes and layers follows from the name of the type.
    struct Obstacle {
        game::LaneObjectType type = game::LaneObjectType::None;
        std::string name;  // by which drawings call a trigger
        std::string base;  // its template, or what that begins as
        std::string mesh;
        float length = 1;
        FIELDS(type, name, base, mesh, length)
    };
    // What an obstacle does when the runner comes.
    struct Reaction {
        std::string mesh;  // of the obstacle
        game::ObstacleEffect effect = game::ObstacleEffect::None;
        game::EffectId particles = game::EffectId::None;
        game::SoundEffectId sound = game::SoundEffectId::None;
        float distance = 18;  // ahead of him, at the lowest speed
        FIELDS(mesh, effect, particles, sound, distance)
    };
    struct LanePart {
        std::string mesh, base;
        std::string below;  // the mesh of the lane that it lies on
        FIELDS(mesh, base, below)
    };
    // What floats above the lanes to be taken. The same in all places.
    struct Pickup {
        game::LaneObjectType type = game::LaneObjectType::None;
        std::string mesh;
        game::SoundEffectId sound = game::SoundEffectId::ShouJiDaoJu;
        FIELDS(type, mesh, sound)
    };
    // Now and then another ground than the plain one lies beside the road for some steps.
    struct Sight {
        std::vector<std::string> grounds;
        bool isBare = false;  // no scenery stands there
        FIELDS(grounds, isBare)
    };
    // Scenery along the road, on both sides; in the middle it spans the road.
    struct Row {
        float x = 0;             // from the middle
        float gap = 10;          // between two
        bool overhangs = false;  // it reaches over the road from the side
        std::vector<std::string> pieces;
        FIELDS(x, gap, overhangs, pieces)
    };
    // A piece where the road turns off to the right.
    struct Place {
        std::string mesh;
        float x = 0, z = 0;
        float turn = NAN;  // degrees; none: 0 on the right side, 180 on the left
        FIELDS(mesh, x, z, turn)
    };

    std::string model;  // all its meshes; what is missing there all places share
    engine::Color FogColor;
    engine::Color TopLightColor{0.55f, 0.62f, 0.78f}, BottomLightColor{0.58f, 0.48f, 0.5f};  // on what looks up, and down
    float startingHeight = 0;                                                                // layers
    float kerbHeight = 0.17f, groundHeight = 0.3f;  // of what stands on the footpath, and beyond it
    std::vector<game::EffectId> UsedEffects;        // that only its blocks play
    std::vector<LanePart> lanes;                    // in the order of LaneIndex
    std::string mark;                               // the mesh of a lane with the sign of the place, which lies here and there
    std::vector<std::string> grounds;               // the plain one first
    std::vector<Obstacle> obstacles;
    std::vector<Reaction> reactions;
    std::vector<Pickup> pickups;
    std::vector<Prop> props;
    std::vector<Sight> sights;
    std::vector<Row> scenery;
    std::vector<Place> insideTurn, behindTurn, endOfRoad;
    FIELDS(model, FogColor, TopLightColor, BottomLightColor, startingHeight, kerbHeight, groundHeight, UsedEffects, lanes, mark,
           grounds, obstacles, reactions, pickups, props, sights, scenery, insideTurn, behindTurn, endOfRoad)

    game::SiteId site = game::SiteId::None;
    // Where its meshes are looked for, one after the other.
    std::array<std::string, 3> Models() const { return {model, "street", "pickups"}; }
};

}  // namespace packer
