// The game speaks of the engine's classes without naming the engine.
#pragma once

namespace engine {}

namespace game {
using namespace engine;
}
