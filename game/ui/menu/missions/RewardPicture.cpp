/*
 * Finds the picture and the amount text for a reward, and hands loaded pictures to images. For the
 * four unlocking types Amount says which thing is unlocked, not how many, so Load casts it or
 * looks it up and AmountText leaves it out. A new unlocking type needs a case in both.
 */
#include "game/ui/menu/missions/RewardPicture.h"

#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/jobs/SpriteAssignJob.h"
#include "game/resources/ResLoad.h"

namespace game {

std::shared_ptr<BundleAssetLoad> RewardPicture::Load(const Value& reward) {
    const ResLoad& resources = *ResLoad::instance;
    switch (reward.Type) {
        case GlobalType::Reward_UnlockSite:
            return resources.themeInfoAsset->LoadSiteIconAsync(static_cast<SiteId>(reward.Amount));
        case GlobalType::Reward_UnlockCharacter:
            return resources.characterInfoAsset->LoadCharacterIconAsync(static_cast<CharacterType>(reward.Amount));
        case GlobalType::Reward_UnlockAccessory:
            // Rewards count accessories from 1, the list from 0: an Amount of 3 reads entry 2.
            return resources.GetImageAsync(resources.accessoriesAsset->Accessories.at(reward.Amount - 1).AccesoryImage);
        case GlobalType::Reward_UnlockPowerUp:
            // Here Amount is itself a GlobalType, that of the power-up.
            return resources.GetImageWithGlobalTypeAsync(static_cast<GlobalType>(reward.Amount));
        default:
            return resources.GetImageWithGlobalTypeAsync(reward.Type);
    }
}

std::string RewardPicture::AmountText(const Value& reward) {
    switch (reward.Type) {
        case GlobalType::Reward_UnlockSite:
        case GlobalType::Reward_UnlockCharacter:
        case GlobalType::Reward_UnlockAccessory:
        case GlobalType::Reward_UnlockPowerUp:
            return "";
        default:
            return fmt::format("x{}", reward.Amount);
    }
}

// Without a load or an image no job is queued, and `shown` stays as it is.
void RewardPicture::Assign(const std::shared_ptr<BundleAssetLoad>& load, const Ref<Image>& image, Node* shown) {
    if (load && image)
        ResLoadBase::_instance->myJobQueue->AddJob(std::make_shared<SpriteAssignJob>(load, image.Get(), nullptr, shown));
}

}  // namespace game
