/*
 * Lays pieces in front of the runner and takes them up behind him, moving them between two lists.
 * The lying ones stay ordered along z, so only the front one can be due to rest, and end is where
 * the next piece goes.
 */
#include "game/gallery/GalleryBelt.h"

#include "engine/core/Random.h"

namespace game {

namespace {

// Taken coins are switched off singly, so switching on the piece alone would leave them out.
void SwitchOn(Node* node) {
    node->SetActive(true);
    for (Node* child : node->Children()) SwitchOn(child);
}

}  // namespace

void GalleryBelt::OnStart() {
    resting = node->Children();
    lying.reserve(resting.size());
    for (Node* piece : resting) piece->SetActive(false);
    end = start;
    OnUpdate();
}

void GalleryBelt::OnUpdate() {
    float here = runner->Position().z;
    // The far edge of the first piece counts. Eight pieces of 24 from 0 give end = 192 and an edge
    // at 192 - 7 * 24 = 24, so with behind = 6 it rests once he is past 30.
    while (!lying.empty() && end - length * static_cast<float>(lying.size() - 1) < here - behind) {
        lying.front()->SetActive(false);
        resting.push_back(lying.front());
        lying.erase(lying.begin());
    }
    for (; end < here + ahead && !resting.empty(); end += length) {
        // At first in the order of the scene. The one that came to rest last waits for a while.
        auto next = resting.begin() + (isFull ? Random::Int(0, std::max(static_cast<int>(resting.size()) - 1, 1)) : 0);
        (*next)->SetLocalPosition({0, 0, end});
        SwitchOn(*next);
        lying.push_back(*next);
        resting.erase(next);
    }
    isFull = true;
}

void GalleryBelt::Move(float way) {
    // The end must go along, or the next piece would leave a gap or overlap.
    end += way;
    for (Node* piece : lying) piece->SetLocalPosition(piece->LocalPosition() + Vector3(0, 0, way));
}

}  // namespace game
