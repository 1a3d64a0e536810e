// The endings by which content is asked for.
#pragma once

namespace game {

inline constexpr const char* TemplateEnding = ".prefab";
inline constexpr const char* SceneEnding = ".scene";

}  // namespace game
