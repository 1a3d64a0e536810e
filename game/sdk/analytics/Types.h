#pragma once

namespace game {

// The component types of this folder, before any content is read.
void RegisterAnalyticsTypes();

}  // namespace game
