// CharacterInfoAsset: the table of the playable characters.
//
// Lookups throw for a character, rig or animation that the table doesn't hold. Some characters are others in disguise
// (CopyValuesFrom): their stunts are those of the other one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/core/FieldTypes.h"
#include "game/config/CharacterModelAsset.h"
#include "game/config/ItemAssetBase.h"
#include "game/config/ProgressSettings.h"
#include "game/config/enums/AccessoryType.h"
#include "game/config/enums/CharacterAnimation.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/SpriteId.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Sprite;
}

namespace game {

class BundleAssetLoad;
enum class SoundEffectId : int32_t;
enum class TextId : int32_t;

struct PowerUpLevel {
    int Price = 0;       // of the next level
    float Duration = 0;  // seconds
    FIELDS(Price, Duration)
};

struct CharacterPowerUps {
    GlobalType PowerUp = GlobalType::None;
    GlobalType PriceCurrency = GlobalType::None;
    LaneObjectType CollectableType = LaneObjectType::None;  // what grants it on the track
    IntValueKey PowerUpSaveValue = IntValueKey::None;       // its level
    std::vector<PowerUpLevel> PowerUpLevels;                // from level 0
    FIELDS(PowerUp, PriceCurrency, CollectableType, PowerUpSaveValue, PowerUpLevels)
};

struct Stunt {
    game::StuntType StuntType = game::StuntType::None;
    TextId StuntName{};
    SpriteId StuntImage = SpriteId::None;
    GlobalType PriceCurrency = GlobalType::None;
    IntValueKey StuntSaveValue = IntValueKey::None;    // its level
    std::shared_ptr<CharacterStuntLevel> StuntLevels;  // that of the general configuration in force
    FIELDS(StuntType, StuntName, StuntImage, PriceCurrency, StuntSaveValue, StuntLevels)
};

struct CharacterInfo {
    CharacterType Character = CharacterType::None;
    CharacterRigType characterRigType = CharacterRigType::Rorado;
    FlagValueKey UnlockSaveValue = FlagValueKey::None;
    IntValueKey AccessoryEquippedSaveValue = IntValueKey::None;
    std::vector<CharacterPowerUps> PowerUps;
    std::vector<Stunt> Stunts;
    std::shared_ptr<CharacterModelAsset> characterModelAsset;
    TextId CharacterName{};
    SpriteId characterIcon = SpriteId::None, characterIconHidden = SpriteId::None;
    SoundEffectId CharacterSelectAudio{};
    SoundEffectId CharacterSpecialJumpAudio{};
    SoundEffectId CharacterFallAudio{};
    CharacterType CopyValuesFrom = CharacterType::None;
    AccessoryType defaultAccessory = AccessoryType::None;  // always worn
    std::vector<AccessoryType> UsableAccessories;
    FIELDS(Character, characterRigType, UnlockSaveValue, AccessoryEquippedSaveValue, PowerUps, Stunts, characterModelAsset,
           CharacterName, characterIcon, characterIconHidden, CharacterSelectAudio, CharacterSpecialJumpAudio, CharacterFallAudio,
           CopyValuesFrom, defaultAccessory, UsableAccessories)
};

struct AnimClipInfo {
    CharacterAnimation animationClipType = CharacterAnimation::None;
    std::shared_ptr<AnimationClip> animationClip;
    FIELDS(animationClipType, animationClip)
};

struct AnimationClipInfos {
    CharacterRigType rigType = CharacterRigType::Rorado;
    std::vector<AnimClipInfo> animClipInfos;  // by animation, beginning with Run_Loop
    FIELDS(rigType, animClipInfos)
};

class CharacterInfoAsset final : public Asset {
public:
    GlobalType myType = GlobalType::None;
    std::vector<CharacterInfo> Characters;               // by character, beginning with 1
    std::vector<AnimationClipInfos> animationClipInfos;  // by rig; the first is the one that the state machines use
    FIELDS(myType, Characters, animationClipInfos)

    std::string KindName() const override { return "CharacterInfoAsset"; }

    const CharacterInfo& GetCharacterInfo(CharacterType character) const;
    bool HasCopySource(CharacterType character) const;
    CharacterRigType GetRigType(CharacterType character) const;
    std::string GetCharacterName(CharacterType character) const;  // in the player's language
    FlagValueKey GetUnlockSaveValue(CharacterType character) const;
    IntValueKey GetAccessoryEquippedSaveValue(CharacterType character) const;
    SpriteId GetCharacterIconId(CharacterType character) const;
    std::shared_ptr<Sprite> GetCharacterIcon(CharacterType character) const;  // at once
    std::shared_ptr<BundleAssetLoad> LoadCharacterIconAsync(CharacterType character) const;
    SoundEffectId GetSelectAudio(CharacterType character) const;
    SoundEffectId GetSpecialJumpAudio(CharacterType character) const;
    SoundEffectId GetFallAudio(CharacterType character) const;

    // None, or -1 as an index, for a power-up that the character lacks.
    IntValueKey GetPowerUpSaveValue(CharacterType character, GlobalType powerUp) const;
    IntValueKey GetPowerUpSaveValue(CharacterType character, LaneObjectType collectable) const;
    int GetPowerUpIndex(CharacterType character, GlobalType powerUp) const;

    const std::vector<Stunt>& GetStunts(CharacterType character) const;
    // A stunt that the character lacks is an empty one.
    Stunt GetStunt(CharacterType character, StuntType stunt) const;
    IntValueKey GetStuntSaveValue(CharacterType character, StuntType stunt) const;
    // Of the next level, at level 0 that of learning it. -1 without such a stunt or level.
    int GetStuntUpgradePrice(CharacterType character, StuntType stunt, int level) const;
    int GetStuntScore(CharacterType character, StuntType stunt, int level) const;

    // As the general configuration in force has them.
    UnlockType GetUnlockType(CharacterType character) const;
    // What it counts depends on the type: coins, seconds since the installation, the index of a mission.
    int GetUnlockPrice(CharacterType character) const;
    IntValueKey GetIntoPoolTimerSaveValue(CharacterType character) const;
    int GetIntoPoolAfterHours(CharacterType character) const;

    const AnimationClipInfos& GetAnimationClipInfos(CharacterRigType rig) const;
    std::shared_ptr<AnimationClip> GetAnimationClip(CharacterType character, CharacterAnimation animation) const;

private:
    const CharacterInfo& SourceOf(CharacterType character) const;
};

// Ties a character to an item that holds its values.
class CharacterInfoAssetBase final : public Asset {
public:
    std::shared_ptr<ItemAssetBase> myBaseStats;
    FIELDS(myBaseStats)

    std::string KindName() const override { return "CharacterInfoAssetBase"; }
    GlobalType GetGlobalType() const { return myBaseStats ? myBaseStats->globalType : GlobalType::None; }
};

}  // namespace game
