#pragma once

namespace game {

// The components of the scene "Gallery", which shows all that the engine does.
void RegisterGalleryTypes();

}  // namespace game
