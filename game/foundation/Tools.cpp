/*
 * Passes on the folder that the platform layer reports as persistent.
 */
#include "game/foundation/Tools.h"

#include "engine/platform/Application.h"

namespace game {

const std::string& Tools::getPersistentDataPath() {
    return Application::PersistentFolder();
}

}  // namespace game
