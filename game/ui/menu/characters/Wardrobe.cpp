/*
 * Lets a character change his accessory, and tells how to get one that is still locked.
 * ShowCharacter makes the slots, Refresh paints them from the saved data, and Wear changes that
 * data and refreshes. The slots serve one character after another, and only the field character
 * says who is meant, so ShowCharacter has to run before Wear.
 */
#include "game/ui/menu/characters/Wardrobe.h"

#include "game/app/services/UiEventService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/ShowWhenLoaded.h"

namespace game {

void Wardrobe::ShowCharacter(CharacterType shown) {
    character = shown;
    const AccessoriesAsset& accessories = *ResLoad::instance->accessoriesAsset;
    // Slot 0 stands for wearing nothing, hence the <=: 12 accessories give 13 slots, and slot 5
    // takes its picture from entry 4. The enum values therefore have to follow the order of the
    // asset. Starting at things.size() keeps a later call for another character from making a
    // second set.
    for (size_t i = things.size(); i <= accessories.Accessories.size(); i++) {
        Node* made = Instantiate(AccessoryTemplate->node, AccessoryTemplate->node->Parent());
        made->SetActive(true);
        auto& thing = *made->Get<game::AccessoryTemplate>();
        thing.AccessoryType = static_cast<AccessoryType>(i);
        thing.InputListener->arg1 = std::to_string(i);
        if (i > 0) {
            Show(thing.AccessoryImage, false);  // the template shows the cross of the first one
            ShowWhenLoaded(thing.AccessoryImage, ResLoad::instance->GetImageAsync(accessories.Accessories[i - 1].AccesoryImage));
        }
        things.push_back(&thing);
    }
    Write(Hint, "");
    Refresh();
}

void Wardrobe::Refresh() {
    const AccessoryType worn = Data().GetCharactersEquippedAccessory(character);
    for (const Ref<game::AccessoryTemplate>& thing : things) {
        const bool isThere = thing->AccessoryType == AccessoryType::None || Data().IsAccessoryUnlocked(thing->AccessoryType);
        Show(thing->LockedImage, !isThere);
        // Locked goes before worn, so a locked thing is never painted as the chosen one.
        thing->AccessoryBGImage->sprite = !isThere ? LockedSprite : thing->AccessoryType == worn ? ChosenSprite : UsualSprite;
    }
}

bool Wardrobe::Wear(AccessoryType accessory) {
    const AccessoryType before = Data().GetCharactersEquippedAccessory(character);
    const bool isThere = Data().TrySetCharacterEquippedAccessory(character, accessory);
    Write(Hint, isThere ? "" : HowToGet(accessory));
    if (!isThere && accessory == AccessoryType::Cape)  // which is good for something
        UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_Unlock_Cape, "", node);
    Refresh();
    // Tells whether what he wears has changed, not whether it was allowed: if the same accessory
    // is on as before, this is false even after a successful attempt.
    return Data().GetCharactersEquippedAccessory(character) != before;
}

std::string Wardrobe::HowToGet(AccessoryType accessory) {
    const auto isReward = [&](const Mission& mission) {
        return std::ranges::any_of(mission.MissionReachedRewards, [&](const MissionReward& reward) {
            return std::ranges::any_of(reward.TargetRewards, [&](const TargetReward& thing) {
                return thing.RewardType == GlobalType::Reward_UnlockAccessory && thing.RewardValue == static_cast<int>(accessory);
            });
        });
    };
    const std::vector<Mission>& missions = ResLoad::instance->missionsAsset->Missions;
    // A mission reward goes before the unlock type in the asset. The first mission that matches
    // counts, and index 4 is shown as mission 5.
    if (auto mission = std::ranges::find_if(missions, isReward); mission != missions.end())
        return LocalizationTexts::GetText(TextId::txt_reach_mission_to_unlock_arg, mission - missions.begin() + 1);

    const AccessoriesAsset& accessories = *ResLoad::instance->accessoriesAsset;
    const int price = accessories.GetUnlockPrice(accessory);
    switch (accessories.GetUnlockType(accessory)) {
        case UnlockType::CompleteMissions:
            return LocalizationTexts::GetText(TextId::txt_complete_mission_arg, price);
        case UnlockType::TimeInSeconds:
            // A price of 7200 with 1800 seconds gone leaves 5400 to be written as time.
            return LocalizationTexts::GetText(TextId::txt_unlocks_in_arg, TimeTools::returnTimeInHoursMinutesSecondsFormat(
                                                                              price - Data().getSecondsSinceFirstLaunch()));
        default:
            return "";
    }
}

}  // namespace game
