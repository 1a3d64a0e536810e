// Reports to the publisher what became of a video that would have brought the player something.
#pragma once

namespace game {

// `scene`: where it was offered. `action`: "ClickBtn" when the player asked for it, "Play", or "Success".
void ReportVideo(const char* scene, const char* action);

}  // namespace game
