#include "game/ui/run/MissionTargetInfo.h"

#include "engine/scene/Template.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/config/Mission.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/resources/ResLoad.h"
#include "game/ui/ScreenTools.h"

namespace game {

namespace {

std::string TextOf(MissionType type, int target) {
    switch (type) {
        case MissionType::Run:
            return fmt::format("{} m", target);
        case MissionType::Refill_Timed:
            return fmt::format("{} s", target);
        default:
            return fmt::format("×{}", target);
    }
}

}  // namespace

Node* AddMissionTargetInfo(Node* parent) {
    const std::string name =
        "Prefabs/Menu/Templates/MissionTargetInfos/MissionType_" + NameOf(Main::instance->RuntimeStatisticsValues->MissionType);
    Node* added = Instantiate(ResLoadBase::LoadBundleAsset<Template>(name, TemplateEnding, 0), parent);
    if (auto* info = added ? added->Get<MissionTargetInfo>() : nullptr) info->SetTarget();
    return added;
}

void MissionTargetInfo::SetTarget() {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!mission) return;
    const int target = mission->GetCurrentTargetValue();
    ScreenTools::Write(TargetText, TextOf(Main::instance->RuntimeStatisticsValues->MissionType, target));
    ScreenTools::Write(TargetProgressText, fmt::format("{}/{}", mission->progress, target));
    if (LetterBoxLayout) LetterBoxLayout->SetWord(mission->GetCurrentTargetString());
    const auto& infos = ResLoad::instance->missionsInfoAsset;
    if (!TargetImage || !infos) return;
    if (auto icon = ResLoad::instance->GetImage(infos->GetMissionIcon(mission->MissionGoal))) TargetImage->sprite = icon;
}

}  // namespace game
