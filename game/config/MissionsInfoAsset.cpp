/*
 * Answers questions about a mission goal by using its number as an index into the list; the type
 * found there then picks the text to show.
 */
#include "game/config/MissionsInfoAsset.h"

#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

TextId TextOf(MissionType type) {
    switch (type) {
        case MissionType::Run:
            return TextId::txt_reach_distance;
        case MissionType::Refill_Timed:
            return TextId::txt_collect_to_run;
        case MissionType::Collect:
            return TextId::txt_collect_tokens;
        case MissionType::Collect_Letters:
            return TextId::txt_collect_letters;
        case MissionType::Grind:
            return TextId::txt_collect;
        case MissionType::Get_StuntPoints:
            return TextId::txt_perform_stunts;
        default:
            return TextId::loc_none;
    }
}

}  // namespace

std::string MissionsInfoAsset::GetMissionTypeText(MissionGoal goal) const {
    return LocalizationTexts::GetText(TextOf(GetMissionType(goal)));
}

// The entry's own MissionGoal isn't compared, so each entry must stand at the number of its goal.
// A negative goal would turn into a huge index and get the defaults too.
MissionInfo MissionsInfoAsset::InfoOf(MissionGoal goal) const {
    auto index = static_cast<size_t>(goal);
    return index < infos.size() ? infos[index] : MissionInfo();
}

}  // namespace game
