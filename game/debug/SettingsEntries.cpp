/*
 * Draws the rows for options that outlast a single press and keeps their values in the
 * DebugButton: customInt for a number or mode, Expanded for a switch or an unfolded list,
 * customData for a set of bits. Slow disk and test group are also written to stored preferences,
 * and their Read methods fill the entry from there. Those two also pass a change on to the loader
 * at once; the other rows only change their entry.
 */
#include "game/debug/SettingsEntries.h"

#include "engine/platform/Preferences.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/debug/DebugRow.h"
#include "game/foundation/DebugSaveKey.h"
#include "game/foundation/tools/EnumPrefs.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

// Reading and writing share this key; changing it loses the group that was stored before.
constexpr const char* AbTestGroupKey = "AbTestGroup";

EnumPrefs<DebugSaveKey> Saved() {
    return EnumPrefs<DebugSaveKey>();
}

// Steps of 100 up to 500, then wider ones: 500, 800, 1100, 1500, 2000. After 2000 comes 2600,
// which is over the limit and turns into 0, so the button goes round to "off".
int NextDelay(int milliseconds) {
    const int next = milliseconds < 500 ? milliseconds + 100 : 100 * (milliseconds / 500) + 200 + milliseconds;
    return next > 2000 ? 0 : next;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- loading

void SettingsEntries::ReadSlowDisk(DebugButton& entry) {
    // A missing key means no delay and not paused.
    entry.customInt = Saved().GetInt(DebugSaveKey::SlowDiskSimulation_Int, 0);
    entry.Expanded = Saved().GetBool(DebugSaveKey::AsyncLoadPaused_Bool, false);
}

void SettingsEntries::customGui_slowDisk(DebugButton& entry) {
    DebugRow row;
    row.Label(130, "Slow disk simulation");
    if (row.Button(80, entry.customInt < 1 ? "off" : fmt::format("0-{}ms", entry.customInt))) {
        entry.customInt = NextDelay(entry.customInt);
        // The entry counts milliseconds and the queue takes seconds: 800 becomes 0.8. Without a
        // queue the value is still stored.
        if (ResLoadBase::asyncLoadQueue) ResLoadBase::asyncLoadQueue->randomSlowLoad = static_cast<float>(entry.customInt) / 1000;
        Saved().SetInt(DebugSaveKey::SlowDiskSimulation_Int, entry.customInt);
    }
    // The switch writes the new state into Expanded itself, so past this line it already holds
    // what must be passed on and saved.
    if (!row.Switch(60, "paused", "active", entry.Expanded)) return;
    if (ResLoadBase::asyncLoadQueue) ResLoadBase::asyncLoadQueue->disableUpdate = entry.Expanded;
    Saved().SetBool(DebugSaveKey::AsyncLoadPaused_Bool, entry.Expanded);
}

// ---------------------------------------------------------------------------------------------------- the track

void SettingsEntries::customGui_jobQueueControl(DebugButton& entry) {
    auto mode = static_cast<DebugToggleMode>(entry.customInt);
    DebugRow row;
    row.Label(80, "JobQueue");
    // Pauses only from Active. From Pause, Slow or OnOff a press leads to Active, so a special
    // mode is left by this button too.
    if (row.Button(100, mode == DebugToggleMode::Pause ? "paused" : "active"))
        mode = mode == DebugToggleMode::Active ? DebugToggleMode::Pause : DebugToggleMode::Active;
    // Active and Pause both count as normal: the second button goes from either to Slow, then
    // OnOff, then Active. A pause is thus not remembered across the round.
    const bool isNormal = mode == DebugToggleMode::Active || mode == DebugToggleMode::Pause;
    if (row.Button(80, isNormal ? "normal" : NameOf(mode)))
        mode = isNormal                        ? DebugToggleMode::Slow
               : mode == DebugToggleMode::Slow ? DebugToggleMode::OnOff
                                               : DebugToggleMode::Active;
    entry.customInt = static_cast<int>(mode);
}

// customData holds the places that are allowed, by their bits, customInt the one to start at.
void SettingsEntries::customGui_siteRestrictions(DebugButton& entry) {
    // Bit n stands for the site with id n, and bit 0 is unused. Nothing stored yet reads as no
    // site allowed.
    int sites = entry.customData.has_value() ? std::any_cast<int>(entry.customData) : 0;
    constexpr int Last = static_cast<int>(SiteId::COUNT) - 1;
    DebugRow row;
    if (row.Button(120, "site restrictions")) entry.Expanded = !entry.Expanded;
    if (row.Button(120, "set starting site")) {
        entry.customInt = 0;
        // Runs to the end without stopping, so the highest allowed id wins: bits 1 and 3 set,
        // which is 10, give 3. With none set it stays 0.
        for (int site = 1; site <= Last; site++)
            if (sites >> site & 1) entry.customInt = site;
    }
    if (!entry.Expanded) return;
    for (int site = 1; site <= Last; site++) {
        row.Break(30);
        const std::string name = (site == entry.customInt ? "*" : "") + NameOf(static_cast<SiteId>(site));
        const bool isAllowed = row.Toggle(300, sites >> site & 1, name);
        // Shifts bind before | and &. With sites at 2, allowing site 3 gives 2 | 8 = 10, and
        // forbidding it again gives 10 & ~8 = 2.
        sites = isAllowed ? sites | 1 << site : sites & ~(1 << site);
    }
    // Must be stored as an int, since the cast at the top throws on another type.
    entry.customData = sites;
}

void SettingsEntries::customGui_startOffset(DebugButton& entry) {
    DebugRow row;
    row.Label(120, "StartOffset");
    if (const auto typed = row.NumberField(80, "start offset", entry.customInt)) entry.customInt = *typed;
}

// ---------------------------------------------------------------------------------------------------- groups

void SettingsEntries::ReadAbTestGroup(DebugButton& entry) {
    // Without a stored choice it is -1, which AbTestGroupText shows as "random".
    entry.customInt = Preferences::GetInt(AbTestGroupKey, -1);
}

std::string SettingsEntries::AbTestGroupText(int number) {
    const auto& groups = Configs().GetAbTestGroups();
    if (number < 0) return "random";
    if (number == 0 || groups.empty()) return "control";
    // Group numbers start at 1 and the list at 0. A number beyond the list, perhaps stored when
    // there were more groups, shows the last one: 5 with three groups gives index 2.
    const AbTestGroup& group = groups[std::min(static_cast<size_t>(number), groups.size()) - 1];
    return fmt::format("{} {}%", group.groupName, group.percentageOfUsers);
}

void SettingsEntries::customGui_abTestGroup(DebugButton& entry) {
    if (!ResLoad::instance) return;
    DebugRow row;
    row.Label(100, "AB test group");
    if (row.Button(200, AbTestGroupText(entry.customInt))) entry.Expanded = !entry.Expanded;
    const int count = static_cast<int>(Configs().GetAbTestGroups().size());
    // Offers -1 for random, 0 for control and then each group. Expanded is part of the condition,
    // so the loop ends right after a choice folds the list.
    for (int number = -1; entry.Expanded && number <= count; number++) {
        row.Break(60);
        if (!row.Button(200, AbTestGroupText(number))) continue;
        entry.customInt = number;
        // ApplyAbTests is given no number from here, so the entry and the preference are both set
        // before it runs.
        Preferences::SetInt(AbTestGroupKey, number);
        ResLoad::instance->ApplyAbTests();
        entry.Expanded = false;
    }
}

// ---------------------------------------------------------------------------------------------------- switches

void SettingsEntries::customGui_corruptSave(DebugButton& entry) {
    DebugRow row;
    // The switch flips Expanded in place; nothing is stored, so the entry alone carries the state.
    row.Switch(120, "corruptSave on", "corruptSave off", entry.Expanded);
}

void SettingsEntries::customGui_fastNotifications(DebugButton& entry) {
    DebugRow row;
    row.Switch(170, "Fast notifications on", "Fast notifications off", entry.Expanded);
}

void SettingsEntries::customGui_errorPause(DebugButton& entry) {
    DebugRow row;
    row.Switch(120, "ErrorPause on", "ErrorPause off", entry.Expanded);
}

}  // namespace game
