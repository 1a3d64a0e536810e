// Reports to the publisher what became of a video that would have brought the player something.
#pragma once

#include <string>
#include <string_view>

namespace game {

// `scene`: where it was offered. `action`: "ClickBtn" when the player asked for it, "Play", or "Success".
void ReportVideo(const std::string& scene, std::string_view action);

}  // namespace game
