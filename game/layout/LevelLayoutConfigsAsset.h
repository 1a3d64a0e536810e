// LevelLayoutConfigsAsset: how layouts are looked at while they are edited, and what decorates each theme.
#pragma once

#include "game/layout/LevelLayoutAssetBase.h"

namespace game {

ENGINE_ENUM(LayoutFocusCameraSetting, uint8_t, Above90Rotation)

struct CameraValues {
    Vector3 Rotation{90, 0, 0};  // degrees
    float SizeForOrtho = 10.3f;
    Vector3 Pivot{0};
    FIELDS(Rotation, SizeForOrtho, Pivot)
};

struct EditingSettings {
    bool CenterObjectsTo1x1UnitGrid = false;
    bool SimpleEditingObjectPlacement = false;
    FIELDS(CenterObjectsTo1x1UnitGrid, SimpleEditingObjectPlacement)
};

class LevelLayoutConfigsAssetBase : public Asset {
public:
    LayoutFocusCameraSetting focusCameraSetting = LayoutFocusCameraSetting::Above90Rotation;
    EditingSettings editingSettings;
    std::vector<CameraValues> cameraValues;  // one a LayoutFocusCameraSetting
    std::shared_ptr<LevelLayoutAssetBase> FixedLevelLayoutAssetBase;
    CameraValues cameraValuesDefault;
    FIELDS(focusCameraSetting, editingSettings, cameraValues, FixedLevelLayoutAssetBase, cameraValuesDefault)

    const CameraValues& GetCameraValues() const;

    std::string KindName() const override { return "LevelLayoutConfigsAssetBase"; }
};

struct DecorativeInfo {
    std::shared_ptr<Template> mold;
    FIELDS(mold)
};

struct DecorativeObjects {
    GlobalType globalType = GlobalType::None;
    std::vector<DecorativeInfo> decorativeInfo;  // the first one counts
    FIELDS(globalType, decorativeInfo)

    std::shared_ptr<Template> Mold() const { return decorativeInfo.empty() ? nullptr : decorativeInfo.front().mold; }
};

struct ThemeDecorativeObjects {
    std::vector<DecorativeObjects> decorativeObjects;
    FIELDS(decorativeObjects)
};

class LevelLayoutConfigsAsset final : public LevelLayoutConfigsAssetBase {
public:
    // One a LevelThemeType: decorations, and the pieces along the edge of water.
    std::vector<ThemeDecorativeObjects> ThemesDecorativeObjects, ThemesAreaMassDecorativeObjects;
    FIELDS_OF(LevelLayoutConfigsAssetBase, ThemesDecorativeObjects, ThemesAreaMassDecorativeObjects)

    // None for a theme without a table.
    static std::span<const DecorativeObjects> Of(const std::vector<ThemeDecorativeObjects>& themes, LevelThemeType theme);

    std::string KindName() const override { return "LevelLayoutConfigsAsset"; }
};

}  // namespace game
