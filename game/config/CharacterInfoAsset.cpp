/*
 * Answers questions about characters, their stunts, unlocking and animations from tables that are
 * ordered by type. A lookup begins with the character's own entry or, for the list of stunts and
 * their scores, with the one that SourceOf picks. The terms of unlocking come from the general
 * configuration and are read anew at each call. A character or rig outside its table throws, while
 * a missing stunt, power-up or level gives None, -1 or an empty value.
 */
#include "game/config/CharacterInfoAsset.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

// The first match wins if there are several. The pointer leads into the list itself and is good
// only until that list changes.
template <class T>
const T* Find(const std::vector<T>& list, const auto& value, auto member) {
    auto found = std::ranges::find(list, value, member);
    return found == list.end() ? nullptr : &*found;
}

// None when the stunt, its table or the level is missing.
const StuntLevel* FindLevel(const CharacterInfo& character, StuntType type, int level) {
    const Stunt* stunt = Find(character.Stunts, type, &Stunt::StuntType);
    // Levels count from 0: a table of three has 0, 1 and 2, and 3 gives none.
    if (!stunt || !stunt->StuntLevels || level < 0 || level >= stunt->StuntLevels->Length()) return nullptr;
    return &(*stunt->StuntLevels)[level];
}

const CharacterUnlocks& Unlocks() {
    return Configs().characterUnlocks;
}

const CharacterUnlockValues& UnlockOf(CharacterType character) {
    // The first character is at index 0. For None, 0 - 1 becomes the largest size_t, so at()
    // throws instead of reading before the table.
    return Unlocks().unlockValues.at(static_cast<size_t>(character) - 1);
}

}  // namespace

const CharacterInfo& CharacterInfoAsset::GetCharacterInfo(CharacterType character) const {
    return Characters.at(static_cast<size_t>(character) - 1);
}

const CharacterInfo& CharacterInfoAsset::SourceOf(CharacterType character) const {
    const CharacterInfo& info = GetCharacterInfo(character);
    // Follows one step only: if A copies from B and B from C, A gets B's own entry and not that of
    // C.
    return info.CopyValuesFrom == CharacterType::None ? info : GetCharacterInfo(info.CopyValuesFrom);
}

bool CharacterInfoAsset::HasCopySource(CharacterType character) const {
    return GetCharacterInfo(character).CopyValuesFrom != CharacterType::None;
}

CharacterRigType CharacterInfoAsset::GetRigType(CharacterType character) const {
    return GetCharacterInfo(character).characterRigType;
}

std::string CharacterInfoAsset::GetCharacterName(CharacterType character) const {
    return LocalizationTexts::GetText(GetCharacterInfo(character).CharacterName);
}

FlagValueKey CharacterInfoAsset::GetUnlockSaveValue(CharacterType character) const {
    return GetCharacterInfo(character).UnlockSaveValue;
}

IntValueKey CharacterInfoAsset::GetAccessoryEquippedSaveValue(CharacterType character) const {
    return GetCharacterInfo(character).AccessoryEquippedSaveValue;
}

SpriteId CharacterInfoAsset::GetCharacterIconId(CharacterType character) const {
    return GetCharacterInfo(character).characterIcon;
}

std::shared_ptr<Sprite> CharacterInfoAsset::GetCharacterIcon(CharacterType character) const {
    return ResourceService::Get().GetImage(GetCharacterIconId(character));
}

std::shared_ptr<BundleAssetLoad> CharacterInfoAsset::LoadCharacterIconAsync(CharacterType character) const {
    return ResourceService::Get().GetImageAsync(GetCharacterIconId(character));
}

SoundEffectId CharacterInfoAsset::GetSelectAudio(CharacterType character) const {
    return GetCharacterInfo(character).CharacterSelectAudio;
}

SoundEffectId CharacterInfoAsset::GetSpecialJumpAudio(CharacterType character) const {
    return GetCharacterInfo(character).CharacterSpecialJumpAudio;
}

SoundEffectId CharacterInfoAsset::GetFallAudio(CharacterType character) const {
    return GetCharacterInfo(character).CharacterFallAudio;
}

IntValueKey CharacterInfoAsset::GetPowerUpSaveValue(CharacterType character, GlobalType powerUp) const {
    // Power-ups are looked up in the character's own entry, even when it copies from another.
    const auto* found = Find(GetCharacterInfo(character).PowerUps, powerUp, &CharacterPowerUps::PowerUp);
    return found ? found->PowerUpSaveValue : IntValueKey::None;
}

IntValueKey CharacterInfoAsset::GetPowerUpSaveValue(CharacterType character, LaneObjectType collectable) const {
    const auto* found = Find(GetCharacterInfo(character).PowerUps, collectable, &CharacterPowerUps::CollectableType);
    return found ? found->PowerUpSaveValue : IntValueKey::None;
}

int CharacterInfoAsset::GetPowerUpIndex(CharacterType character, GlobalType powerUp) const {
    const std::vector<CharacterPowerUps>& powerUps = GetCharacterInfo(character).PowerUps;
    const auto* found = Find(powerUps, powerUp, &CharacterPowerUps::PowerUp);
    // Both pointers lead into the same vector, so their distance is the index: 0 for the first
    // power-up.
    return found ? static_cast<int>(found - powerUps.data()) : -1;
}

const std::vector<Stunt>& CharacterInfoAsset::GetStunts(CharacterType character) const {
    return SourceOf(character).Stunts;
}

// Gives a copy, so that a stunt that isn't found can be answered with an empty one.
Stunt CharacterInfoAsset::GetStunt(CharacterType character, StuntType stunt) const {
    const Stunt* found = Find(GetStunts(character), stunt, &Stunt::StuntType);
    return found ? *found : Stunt();
}

IntValueKey CharacterInfoAsset::GetStuntSaveValue(CharacterType character, StuntType stunt) const {
    // Searches the character's own list, not the copied one that GetStunt uses, so the key is the
    // one in its own entry.
    const Stunt* found = Find(GetCharacterInfo(character).Stunts, stunt, &Stunt::StuntType);
    return found ? found->StuntSaveValue : IntValueKey::None;
}

int CharacterInfoAsset::GetStuntUpgradePrice(CharacterType character, StuntType stunt, int level) const {
    // Prices also come from the character's own entry, and level 0 has one.
    const StuntLevel* found = FindLevel(GetCharacterInfo(character), stunt, level);
    return found ? found->UpgradePrice : -1;
}

int CharacterInfoAsset::GetStuntScore(CharacterType character, StuntType stunt, int level) const {
    const StuntLevel* found = FindLevel(SourceOf(character), stunt, level);
    // The level is found in the source's table, but level 0 has no score: with three levels, 0
    // gives -1, and 1 and 2 give theirs.
    return found && level >= 1 ? found->Score : -1;
}

UnlockType CharacterInfoAsset::GetUnlockType(CharacterType character) const {
    return UnlockOf(character).UnlockType;
}

int CharacterInfoAsset::GetUnlockPrice(CharacterType character) const {
    const CharacterUnlockValues& unlock = UnlockOf(character);
    // Here the price is a number of missions, so it has to be answered before the common price,
    // which would replace it.
    if (unlock.UnlockType == UnlockType::CompleteMissions) return unlock.UnlockPriceRuntime;
    const int priceOfAll = Unlocks().allCharacterOverridePrice;
    // A negative common price means that there is none, while 0 counts as a price. With an own
    // price of 500, a common one of 200 gives 200, 0 gives 0, and -1 gives 500.
    return priceOfAll >= 0 ? priceOfAll : unlock.UnlockPrice;
}

IntValueKey CharacterInfoAsset::GetIntoPoolTimerSaveValue(CharacterType character) const {
    return UnlockOf(character).GetIntoPoolTimerSaveValue;
}

int CharacterInfoAsset::GetIntoPoolAfterHours(CharacterType character) const {
    return UnlockOf(character).GetIntoPoolAfterHours;
}

const AnimationClipInfos& CharacterInfoAsset::GetAnimationClipInfos(CharacterRigType rig) const {
    // Rigs count from 0 and need no shift, unlike characters and animations.
    return animationClipInfos.at(static_cast<size_t>(rig));
}

std::shared_ptr<AnimationClip> CharacterInfoAsset::GetAnimationClip(CharacterType character, CharacterAnimation animation) const {
    const AnimationClipInfos& rig = GetAnimationClipInfos(GetRigType(character));
    // The character only decides the rig, so all characters of one rig share its clips. The
    // animation with value 1 is at index 0.
    return rig.animClipInfos.at(static_cast<size_t>(animation) - 1).animationClip;
}

}  // namespace game
