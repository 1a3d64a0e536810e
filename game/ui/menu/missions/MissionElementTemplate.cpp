/*
 * Blends a mission between its station on the road and its card, with `unfolded` going from 0 to
 * 1. SetMission fills in the texts and then calls OnFieldsSet, which works out the whole layout
 * anew from the fields.
 */
#include "game/ui/menu/missions/MissionElementTemplate.h"

#include "game/ui/menu/missions/MissionRoad.h"

namespace game {

namespace {
constexpr Vector2 AboveButton{316, 176};  // of the card
}

void MissionElementTemplate::SetMission(int index) {
    missionIndex = index;
    const std::string number = std::to_string(index + 1);
    StationText->text = number;
    MissionNumberText->text = number + ":";
    // The button carries the index from 0, the labels show it from 1.
    MissionButton->arg1 = std::to_string(index);
    OnFieldsSet();
}

void MissionElementTemplate::OnFieldsSet() {
    if (node->IsTemplate() || !Station) return;
    // Half unfolded, the height is (162 + 309) / 2 = 235.5.
    Get<Rectangle>()->SetHeight(glm::mix(foldedHeight, unfoldedHeight, unfolded));
    const Vector2 onRoad{MissionRoad::PlaceAt(static_cast<float>(missionIndex)), 0};
    const Vector2 station = glm::mix(onRoad, stationOnCard, unfolded);
    Station->SetAnchoredPosition(largeElement ? stationOnCard : station);
    if (Reward) Reward->SetAnchoredPosition(glm::mix(onRoad + Vector2(200, 0), AboveButton, unfolded));
    StarsLayout->Get<Rectangle>()->SetAnchoredPosition(glm::mix(onRoad + starsBelowStation, starsOnCard, unfolded));
    StarsLayout->SetLocalScale(Vector3(glm::mix(foldedStarsScale, 1.0f, unfolded)));

    Card->opacity = unfolded;
    Card->node->SetActive(unfolded > 0);
    Card->node->SetLocalScale(Vector3(0.8f + 0.2f * unfolded));
    // Halfway the number gives way to the friend; a large element keeps its number throughout.
    StationText->node->SetActive(largeElement || unfolded < 0.5f);
    Friend->node->SetActive(unfolded >= 0.5f);
}

}  // namespace game
