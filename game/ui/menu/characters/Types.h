// The component types of the screens around the characters.
#pragma once

namespace game {

void RegisterCharacterScreenTypes();

}  // namespace game
