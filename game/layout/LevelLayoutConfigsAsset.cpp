/*
 * Looks up tables in the configs by the number of an enum value, and answers an index past the end
 * with a fallback.
 */
#include "game/layout/LevelLayoutConfigsAsset.h"

#include "game/foundation/DebugLog.h"

namespace game {

const CameraValues& LevelLayoutConfigsAssetBase::GetCameraValues() const {
    const auto index = static_cast<size_t>(focusCameraSetting);
    if (index < cameraValues.size()) return cameraValues[index];
    DebugLog::Log("LevelLayoutConfigsAssetBase", "No camera values for {}, the default ones are used",
                  NameOf(focusCameraSetting));
    return cameraValuesDefault;
}

std::span<const DecorativeObjects> LevelLayoutConfigsAsset::Of(const std::vector<ThemeDecorativeObjects>& themes,
                                                               LevelThemeType theme) {
    const auto index = static_cast<size_t>(theme);
    if (index >= themes.size()) return {};
    // The span looks into the given table without owning it, so it is void once that vector
    // changes or goes.
    return themes[index].decorativeObjects;
}

}  // namespace game
