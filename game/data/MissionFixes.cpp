/*
 * Builds the house from one saved number, the count of repairs done. CheckRepairables replays the
 * configured levels up to that count, switches the objects already made on or off, makes those
 * that are lacking and shows the next level as a plan. What stands follows from the count alone,
 * so a repair has to raise it first and call PlayRepair afterwards, which may start Build for one
 * new object.
 */
#include "game/data/MissionFixes.h"

#include <set>

#include "engine/core/Time.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/World.h"
#include "game/app/AudioSystem.h"
#include "game/app/services/RenderService.h"
#include "game/config/MissionFixesAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"
#include "game/foundation/DebugLog.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

constexpr float FallTime = 0.55f, HammerTime = 1.3f, HammerInterval = 0.26f;  // seconds
constexpr float FallHeight = 5;

const MissionFixesAsset& Fixes() {
    return *ResLoad::instance->MissionFixesAsset;
}

// Levels are applied in order, so a later one can take away what an earlier one put up. With 2
// repairs these are levels 0 and 1. A count beyond the last level is cut to the number of levels.
std::set<RepairableType> StandingAfter(int repairs) {
    std::set<RepairableType> standing;
    for (int i = 0; i < std::min(repairs, static_cast<int>(Fixes().RepairableLevels.size())); i++)
        for (const RepairTarget& target : Fixes().RepairableLevels[i].LevelActions) {
            if (target.RepairAction == RepairAction::Show || target.RepairAction == RepairAction::AnimateAppear)
                standing.insert(target.RepairableType);
            else
                standing.erase(target.RepairableType);
        }
    return standing;
}

}  // namespace

bool MissionFixes::CheckRepairables(bool play, Node* except) {
    const int repairs = DataHandler::instance->GetMissionFixedDoneCount();
    ShowFixables(repairs);
    ShowPlan(repairs);
    const std::set<RepairableType> standing = StandingAfter(repairs);
    for (auto& [type, object] : placed)
        if (object && object != except) object->SetActive(standing.contains(type));

    bool isPlaying = false;
    for (RepairableType type : standing) {
        if (placed[type]) continue;
        std::shared_ptr<Template> source = ResLoad::GetRepairableObject(type);
        if (!source) continue;
        Node* made = Instantiate(source, node);
        placed[type] = made;
        // Only the first new object is animated, the others are simply there. Without `play` the
        // test ends before the exchange, so isPlaying stays false.
        if (!play || std::exchange(isPlaying, true)) continue;
        routines.Start(Build(made));
    }
    return isPlaying;
}

void MissionFixes::ShowFixables(int repairs) {
    MissionFixesAsset& fixes = *ResLoad::instance->MissionFixesAsset;
    int place = 0;
    for (std::vector<Fixable>* fixables : {&fixes.FixablesFirstPos, &fixes.FixablesSecondPos, &fixes.FixablesThirdPos}) {
        Node* parent = node->Child(place++);
        for (Fixable& fixable : *fixables) {
            const bool stands = fixable.StandsAfter(repairs);
            // Made the first time it stands, then kept in the asset and only switched on and off.
            if (stands && !fixable.AddedTransform && fixable.FixableAsset)
                fixable.AddedTransform = Instantiate(fixable.FixableAsset, parent ? parent : node);
            if (fixable.AddedTransform) fixable.AddedTransform->SetActive(stands);
        }
    }
}

void MissionFixes::ShowPlan(int repairs) {
    if (plan) Destroy(plan.Get());
    plan = {};
    const std::vector<RepairableLevel>& levels = Fixes().RepairableLevels;
    // Levels count from 0, so levels[repairs] is the next one to be done: after 2 repairs, the
    // third. After the last level no plan is left, and the old one has been removed above.
    if (!PlanMaterial || repairs < 0 || repairs >= static_cast<int>(levels.size())) return;
    for (const RepairTarget& target : levels[repairs].LevelActions) {
        if (target.RepairAction != RepairAction::Show && target.RepairAction != RepairAction::AnimateAppear) continue;
        std::shared_ptr<Template> source = ResLoad::GetRepairableObject(target.RepairableType);
        if (!source) continue;
        if (!plan) plan = Node::Make("Plan", node);
        for (auto* part : Instantiate(source, plan.Get())->GetAllBelow<MeshRenderer>(true)) part->SetSharedMaterial(PlanMaterial);
    }
}

// It drops into its place and is nailed down. The screen makes room for that.
Routine MissionFixes::Build(Ref<Node> built) {
    PlayerScreens::Get().SetMissionAreaVisible(false);
    RenderService::Get().ActivateMetaSurfaceCamera();
    const Vector3 place = built->LocalPosition(), scale = built->LocalScale();
    // `built` is tested again after each wait, since the object may be gone by then. The mission
    // area is shown again at the end even so.
    for (float time = 0; built && time < FallTime; time += Time::UnscaledDelta()) {
        const float way = time / FallTime;
        // It falls ever faster: 5 above its place at the start, 3.75 at half the time, 0 at the
        // end.
        built->SetLocalPosition(place + Up * (FallHeight * (1 - way * way)));
        co_await NextFrame();
    }
    if (built) built->SetLocalPosition(place);
    float knock = 0;
    for (float time = 0; built && time < HammerTime; time += Time::UnscaledDelta()) {
        knock -= Time::UnscaledDelta();
        if (knock <= 0) {
            AudioSystem::Play(SoundEffectId::Press, true);
            knock = HammerInterval;
        }
        // Right after a knock the squash is at its fullest, and half an interval later it is 0.
        // The first knock takes the height to 0.94 and the width to 1.03, which nearly keeps the
        // volume; later ones are weaker.
        const float squash = 0.06f * std::max(knock / HammerInterval * 2 - 1, 0.0f) * (1 - time / HammerTime);
        built->SetLocalScale(scale * Vector3(1 + squash / 2, 1 - squash, 1 + squash / 2));
        co_await NextFrame();
    }
    if (built) built->SetLocalScale(scale);
    AudioSystem::Play(SoundEffectId::Upgrade);
    PlayerScreens::Get().SetMissionAreaVisible(true);
}

void MissionFixes::PlayRepair() {
    const int repairs = DataHandler::instance->GetMissionFixedDoneCount();
    if (repairs == static_cast<int>(Fixes().RepairableLevels.size())) DebugLog::Log("MissionFixes", "Last upgrade");
    CheckRepairables(true, nullptr);
}

bool MissionFixes::TryToDoRepairs() {
    if (!DataHandler::instance->TryToBuyNextRepairablesLevel()) return false;
    PlayRepair();
    return true;
}

void MissionFixes::TestFixes() {
    DataHandler::instance->userData.AddInt(IntValueKey::MissionFixesDoneCount, 1);
    PlayRepair();
}

void MissionFixes::StampCardClosed() {
    // Claimed first, so that whatever this brings in already counts when the repair is paid.
    DataHandler::instance->TryClaimUnclaimedMissions();
    TryToDoRepairs();
}

}  // namespace game
