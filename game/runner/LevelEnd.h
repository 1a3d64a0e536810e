// LevelEnd: takes the runner over a white picture to the block that ends a level. Nothing follows it.
#pragma once

#include "engine/routine/Routine.h"
#include "game/foundation/Namespace.h"

namespace game {

class BlockTemplate;
class MainCharacterController;
class SiteTemplate;
enum class BlockId : int32_t;

class LevelEnd {
public:
    // Lasts until he comes to the end of a wall there, or has passed most of the block. Nothing happens when no site has it.
    static RoutineHandle LevelEndSequence(MainCharacterController& runner, BlockId endBlock);

private:
    static Routine LevelEndRoutine(MainCharacterController& runner, SiteTemplate& site, BlockTemplate& end);
    // Gives the z up to which he runs.
    static float BeginLastTrack(SiteTemplate& site, BlockTemplate& end);
};

}  // namespace game
