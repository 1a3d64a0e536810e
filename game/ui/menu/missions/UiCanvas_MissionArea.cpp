/*
 * Shows the next repair of the house: what it costs, which of it the player has, and how far all
 * repairs have come. UpdateResourceView picks the level by the number of repairs done, fills the
 * resource rows through ShowResource, then chooses between the button to fix and the one to
 * collect more. A row that falls short offers to buy the rest for coins. The stamp card lies on
 * top and takes the close button first.
 */
#include "game/ui/menu/missions/UiCanvas_MissionArea.h"

#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/MissionFixes.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

std::string Missing(const std::string& text) {
    return "<color=#FF0000>" + text + "</color>";
}

// Also of letters with accents, and of Cyrillic ones.
std::string InCapitals(std::string_view text) {
    std::u32string letters = ToCodePoints(text);
    for (char32_t& letter : letters) {
        // In these ranges a capital lies 0x20 below its small letter. The division sign sits among
        // the accented letters but isn't one; taking 0x20 from it would make a multiplication
        // sign.
        const bool isAccented = letter >= U'à' && letter <= U'þ' && letter != U'÷', isCyrillic = letter >= U'а' && letter <= U'я';
        if ((letter >= U'a' && letter <= U'z') || isAccented || isCyrillic) letter -= 0x20;
        // This letter lies outside the Cyrillic range above, and its capital is 0x50 away, not
        // 0x20.
        if (letter == U'ё') letter = U'Ё';
    }
    return FromCodePoints(letters);
}

}  // namespace

void UiCanvas_MissionArea::init(const PanelArgs&, const PanelLoads&) {
    if (auto* house = World::First<MissionFixes>()) house->CheckRepairables(false, nullptr);
    UpdateResourceView();
}

void UiCanvas_MissionArea::UpdateResourceView() {
    const std::vector<RepairableLevel>& levels = ResLoad::instance->MissionFixesAsset->RepairableLevels;
    if (levels.empty()) return;
    const int done = std::max(Data().GetMissionFixedDoneCount(), 0), count = static_cast<int>(levels.size());
    // After the last repair there is no next level, so the last one is kept. With 5 levels and 5
    // done, shown is 4, the text says level 5, the bar is full and the costs are hidden.
    const int shown = std::min(done, count - 1);
    const RepairableLevel& level = levels[shown];
    Show(ResourcesHolder->node->Parent(), done < count);
    // All rows are visited, also those the level doesn't need, since a row may still be showing a
    // cost of the level before. Costs beyond the fifth aren't shown.
    for (int row = 0; row < Rows; row++) ShowResource(row, level);
    Show(ResourceTemplate, false);

    const bool isReady = Data().CanAffordNextRepairable(),
               hasMissions = Data().GetCompletedMissionsCount() >= level.missionsRequired;
    Show(FixButton, isReady);
    Show(CollectMoreButton, !isReady);
    Write(CollectMoreButton->node->GetBelow<Label>(true),
          LocalizationTexts::GetText(hasMissions ? TextId::txt_collect_resources_caps : TextId::txt_next_mission_caps));
    Show(MissionCheckmark, isReady || hasMissions);
    Write(CompleteMissionText, LocalizationTexts::GetText(TextId::txt_complete_mission_arg, level.missionsRequired));
    Write(DescriptionText, InCapitals(LocalizationTexts::GetText(level.description)));
    Write(LevelText, LocalizationTexts::GetText(TextId::txt_house_level_caps, shown + 1));
    ProgressBar->fillAmount = static_cast<float>(done) / static_cast<float>(count);
}

void UiCanvas_MissionArea::ShowResource(int index, const RepairableLevel& level) {
    Ref<Node>& row = resourceRows[index];
    // Made at first need and reused by later updates.
    if (!row) row = Instantiate(ResourceTemplate.Get(), ResourceTemplate->Parent());
    const bool isNeeded = index < static_cast<int>(level.Costs.size());
    row->SetActive(isNeeded);
    if (!isNeeded) return;

    const auto [type, need] = level.Costs[index];
    const int have = Data().GetResourceAmount(type);
    const bool isEnough = have >= need;
    row->Child(0)->Get<Image>()->sprite = ResLoad::instance->GetImageWithGlobalType(type);
    const std::string count = std::to_string(have);
    row->Child(1)->Get<Label>()->text = fmt::format("{}/{}", isEnough ? count : Missing(count), need);
    row->Child(2)->SetActive(isEnough);
    row->Child(3)->SetActive(!isEnough);
    if (isEnough) return;
    // Just the missing part is paid for: with 4 of 10 and a base cost of 3 the price is 3 * 6 = 18
    // coins.
    const int price = Configs().ResourceBaseCost * (need - have);
    const std::string priceText = std::to_string(price);
    row->Child(3)->GetBelow<Label>(true)->text = Data().CurrentCoinAmount() < price ? Missing(priceText) : priceText;
    auto* buy = row->Child(3)->Get<InputListener>();
    buy->arg1 = std::to_string(static_cast<int>(type));
    buy->SetEnabled(true);
}

void UiCanvas_MissionArea::closeButton_Clicked() {
    if (StampCard && StampCard->node->IsActive()) return StampCardVisible(false);
    Panels().ShowGUIPanel(PanelId::UiCanvas_Home);
}

void UiCanvas_MissionArea::StampCardVisible(bool visible) {
    Show(StampCard, visible);
    if (visible) StampCard->FillCard(true);
}

}  // namespace game
