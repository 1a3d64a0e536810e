// StampCard: the ten missions around the next one. Those that are completed are stamped.
#pragma once

#include "engine/routine/Routine.h"
#include "engine/ui/Rectangle.h"
#include "game/foundation/Namespace.h"
#include "game/ui/menu/missions/StampTemplate.h"

namespace game {

class StampCard final : public Component {
public:
    Ref<game::StampTemplate> StampTemplate;
    Ref<Rectangle> StampsHolder;
    Ref<Node> NewStampPositioner;  // above all stamps; has a place for each
    FIELDS(StampTemplate, StampsHolder, NewStampPositioner)

    // Once. With `newStamp` that of the last mission comes down before the player's eyes.
    void FillCard(bool newStamp);

private:
    Routine StampLast(Ref<game::StampTemplate> last, Ref<Node> place);

    bool cardFilled = false;
    RoutineScheduler ownRoutines;
};

}  // namespace game
