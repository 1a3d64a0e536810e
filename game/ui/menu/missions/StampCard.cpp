/*
 * Fills the card once with copies of the stamp template, one at each place under
 * NewStampPositioner. Completed missions are stamped at once, except a new one, whose stamp
 * StampLast brings down after a short wait.
 */
#include "game/ui/menu/missions/StampCard.h"

#include "engine/scene/Template.h"
#include "game/app/services/ResourceService.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"

namespace game {

namespace {

constexpr float StampDelay = 0.4f;  // seconds, when the card lies still

}  // namespace

void StampCard::FillCard(bool newStamp) {
    if (std::exchange(cardFilled, true)) return;
    const DataHandler& data = *DataHandler::instance;
    const int missions = static_cast<int>(ResourceService::Get().GetMissions().Missions.size());
    const int fields = NewStampPositioner->ChildCount(), completed = std::clamp(data.GetCompletedMissionsCount(), 0, missions);
    // With ten fields and 23 missions completed, the card begins at index 20. When all of 45 are
    // completed it shows the last ten, from index 35.
    const int first = completed < missions ? completed - completed % fields : std::max(missions - fields, 0);
    for (int i = 0; i < fields && first + i < missions; i++) {
        const int mission = first + i;
        Node* place = NewStampPositioner->Child(i);
        Node* made = Instantiate(StampTemplate->node, StampsHolder->node);
        made->SetPosition(place->Position());
        auto* stamp = made->Get<game::StampTemplate>();
        const bool isNew = newStamp && mission == completed - 1;
        // The new one is set up without its stamp, so that it can be seen coming down.
        stamp->SetupStamp(mission, data.GetIfMissionHelpsWithFixes(mission), mission < completed && !isNew);
        made->SetActive(true);
        if (isNew) ownRoutines.Start(StampLast(stamp, place));
    }
}

Routine StampCard::StampLast(Ref<game::StampTemplate> last, Ref<Node> place) {
    co_await Seconds(StampDelay);
    // Either may be gone after the wait.
    if (last && place) last->ClaimStamp(place.Get());
}

}  // namespace game
