#pragma once

namespace game {

// The classes of configuration files.
void RegisterConfigurationTypes();

}  // namespace game
