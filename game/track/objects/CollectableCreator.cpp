/*
 * Picks which collectable to place, from the weighted list that belongs to a mission. The caller
 * looks the list up and passes it on with a random stream and, if wanted, a favoured type.
 */
#include "game/track/objects/CollectableCreator.h"

#include "game/data/DataHandler.h"
#include "game/foundation/tools/RandomTools.h"
#include "game/resources/ResLoad.h"
#include "game/track/LevelController.h"

namespace game {

// Null means that the mission has no list. The pointer leads into Collectables and is good until
// that vector changes.
const std::vector<CollectableCreator::AvailableCollectable>* CollectableCreator::GetAvailableCollectables(
    MissionType mission) const {
    auto found = std::ranges::find(Collectables, mission, &MissionAvailableCollectables::MissionType);
    return found == Collectables.end() ? nullptr : &found->Available;
}

LaneObjectType CollectableCreator::RandomizeCollectable(const std::vector<AvailableCollectable>& available, uint8_t stream,
                                                        LaneObjectType favoured) {
    std::vector<float> weights;
    bool favouredSeen = false;
    for (const AvailableCollectable& choice : available) {
        bool isLocked = ResLoad::instance->IsLaneObjectPowerUp(choice.CollectableType) &&
                        !DataHandler::instance->IsSelectedCharacterPowerUpUnlocked(choice.CollectableType);
        // A locked power-up keeps its place with weight 0, because the index drawn below is used
        // on the list itself.
        float weight = isLocked ? 0 : choice.probability;
        if (!isLocked && favoured != LaneObjectType::None && favoured == choice.CollectableType) {
            // Favouring doubles one weight and halves the others: 4, 2, 6 with the second favoured
            // become 2, 4, 3.
            for (float& before : weights) before /= 2;
            weight *= 2;
            favouredSeen = true;
        } else if (favouredSeen) {
            weight /= 2;
        }
        weights.push_back(weight);
    }
    // Without a usable weight there is nothing to draw from.
    if (std::ranges::none_of(weights, [](float weight) { return weight > 0.01; })) return LaneObjectType::None;
    return available[RandomTools::doRandomSelect(weights, LevelController::randGens.at(stream))].CollectableType;
}

}  // namespace game
