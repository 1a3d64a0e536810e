// MissionFixes: the house of the mission area in the menu, as far as the player has repaired it.
#pragma once

#include <map>

#include "engine/graphics/Material.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "game/config/enums/RepairableType.h"
#include "game/foundation/Namespace.h"

namespace game {

class MissionFixes final : public Component {
public:
    bool ShowCard = false;                   // the stamp card, when the screen opens
    std::shared_ptr<Material> PlanMaterial;  // worn by what comes next, which stands there as a plan
    FIELDS(ShowCard, PlanMaterial)

    // Shows what stands there after the repairs so far, and hides the rest, except for one object. With `play` the first new
    // one is built before the player's eyes; then it gives true.
    bool CheckRepairables(bool play, Node* except);
    // False when the next repair can't be paid.
    bool TryToDoRepairs();
    // One more repair for nothing.
    void TestFixes();
    // Claims what is left to claim, and repairs.
    void StampCardClosed();

private:
    void ShowFixables(int repairs);
    void ShowPlan(int repairs);
    void PlayRepair();
    Routine Build(Ref<Node> built);

    std::map<RepairableType, Ref<Node>> placed;
    Ref<Node> plan;
    RoutineScheduler routines;
};

}  // namespace game
