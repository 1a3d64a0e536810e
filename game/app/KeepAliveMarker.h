// KeepAliveMarker: a note for whoever edits a scene that the object outlives it. The components that own such objects see
// to that. One without a parent also outlives a new start of the game within the program.
#pragma once

#include "engine/scene/Component.h"
#include "game/foundation/Namespace.h"

namespace game {

class KeepAliveMarker final : public Component {};

}  // namespace game
