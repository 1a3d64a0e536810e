/*
 * Adds the template that fits the run's type of mission and fills in its parts. SetTarget takes
 * one of three ways: a complete mission gets a header and an empty target text, a run without a
 * mission goes to ShowFreeRun, and otherwise the current mission gives target, progress, word and
 * icon. What a way doesn't write keeps the look of the template.
 */
#include "game/ui/run/MissionTargetInfo.h"

#include "engine/scene/Template.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/Mission.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/texts/LocalizationUIElement.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

namespace {

constexpr Color Yellow{251 / 255.0f, 232 / 255.0f, 60 / 255.0f, 1};

// The spacing differs by type: a target of 30 reads "30M" for Run, "x  30" for Collect, "x 30" for
// stunt points and "x30" for types without a case.
std::string TextOf(MissionType type, int target) {
    switch (type) {
        case MissionType::Run:
            return fmt::format("{}M", target);
        case MissionType::Refill_Timed:
            return std::to_string(target) + LocalizationTexts::GetText(TextId::txt_seconds);
        case MissionType::Collect:
            return fmt::format("x  {}", target);
        case MissionType::Get_StuntPoints:
            return fmt::format("x {}", target);
        default:
            return fmt::format("x{}", target);
    }
}

}  // namespace

Node* AddMissionTargetInfo(Node* parent, bool nextTargetHeader, bool missionComplete) {
    // The name of the enum value is part of the path, so renaming a type needs a renamed template.
    // A template without the component is still added and returned, but not filled in.
    const std::string name =
        "Prefabs/Menu/Templates/MissionTargetInfos/MissionType_" + NameOf(Main::instance->RuntimeStatisticsValues->MissionType);
    Node* added = Instantiate(ResLoadBase::LoadBundleAsset<Template>(name, TemplateEnding, 0), parent);
    if (auto* info = added ? added->Get<MissionTargetInfo>() : nullptr) info->SetTarget(nextTargetHeader, missionComplete);
    return added;
}

void MissionTargetInfo::ShowFreeRun() {
    const DataHandler& player = *DataHandler::instance;
    if (Configs().HasFlag(GeneralFlag::MissionEnergyDisabled)) {
        TargetImage->sprite = ResLoad::instance->GetImage(SpriteId::Goal_Distance);
        // A distance needs no number here, so the text is hidden. While there is room for energy
        // neither branch runs, and the template's own picture and text stay.
        ScreenTools::Show(TargetText, false);
    } else if (player.GetEnergyAmount() >= player.MaxEnergy()) {
        TargetImage->sprite = ResLoad::instance->GetImage(SpriteId::Icon_Coins);
        auto* text = TargetText->Get<LocalizationUIElement>();
        text->id = TextId::txt_collect_coins_by_running;
        text->refresh(true);
    }
}

void MissionTargetInfo::SetTarget(bool nextTargetHeader, bool missionComplete) {
    if (missionComplete) {
        ScreenTools::Write(HeaderText, LocalizationTexts::GetText(TextId::txt_mission_complete_caps));
        if (HeaderText) HeaderText->color = Yellow;
        return ScreenTools::Write(TargetText, "");
    }
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!mission) return ShowFreeRun();
    if (nextTargetHeader) ScreenTools::Write(HeaderText, LocalizationTexts::GetText(TextId::txt_next_target));
    const int target = mission->GetCurrentTargetValue();
    ScreenTools::Write(TargetText, TextOf(Main::instance->RuntimeStatisticsValues->MissionType, target));
    ScreenTools::Write(TargetProgressText, fmt::format("{}/{}", mission->progress, target));
    // A target of 0 would divide by zero. Progress can pass the target: 15 of 30 fills half, and
    // 45 of 30 is held at 1.
    if (TargetFillImage && target > 0)
        TargetFillImage->fillAmount = std::clamp(static_cast<float>(mission->progress) / static_cast<float>(target), 0.0f, 1.0f);
    if (LetterBoxLayout) {
        const std::shared_ptr<Sprite> tiles[] = {nullptr, SilverLetterBox, GoldLetterBox};
        const std::string& word = mission->GetCurrentTargetString();
        // The mission's completion chooses the tile: 0 passes null and keeps that of the template,
        // 1 is silver, 2 is gold, and the clamp leaves higher values at gold.
        LetterBoxLayout->SetWord(word, tiles[std::clamp(mission->completion, 0, 2)]);
        // SetWord leaves the letters pale as missing; here the word is only announced, so it is
        // shown in full.
        LetterBoxLayout->SetColor({1, 1, 1, 1});
        const float tile = LetterBoxLayout->LetterBoxTemplate->Get<Rectangle>()->Size().x;
        // Half a tile is added as spare room, which also keeps the width above zero for an empty
        // word. Seven letters on tiles of 100 need 750; in a width of 600 the row is scaled to
        // 0.8. Short words are never enlarged.
        const float width = tile * (static_cast<float>(word.size()) + 0.5f);
        LetterBoxLayout->node->SetLocalScale(Vector3(std::min(1.0f, node->Get<Rectangle>()->Size().x / width)));
    }
    const auto& infos = ResLoad::instance->missionsInfoAsset;
    if (!TargetImage || !infos) return;
    // Without an image for the goal the template's picture stays.
    if (auto icon = ResLoad::instance->GetImage(infos->GetMissionIcon(mission->MissionGoal))) TargetImage->sprite = icon;
}

}  // namespace game
