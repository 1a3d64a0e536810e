/*
 * Draws the rows of the debug window that act on the program: frame rate, window size, feature
 * switches, network tests, log levels, errors and memory. Switches are written into the features
 * asset of Settings, which Features() hands out and which may be missing. The handlers run again
 * for each drawing, so what has to last in between is kept in the DebugButton, in Expanded,
 * customInt and customData. Delayed stalls run as routines, and one of the test errors comes from
 * a thread of its own.
 */
#include "game/debug/ProgramEntries.h"

#include <malloc.h>

#include <thread>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/graphics/Graphics.h"
#include "engine/platform/Window.h"
#include "engine/routine/Routine.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/data/DataHandler.h"
#include "game/debug/DebugRow.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/TextTools.h"
#include "game/render/camera/CameraController.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

// Null without Settings or without the asset, so each caller tests it before use. It gives a plain
// pointer, and the asset still belongs to Settings.
FeatureOnOff* Features() {
    return Settings::instance ? Settings::instance->featuresAssetBase.get() : nullptr;
}

// Stands still for a while, a while from now.
Routine StallLater(float delay, float seconds) {
    // Both numbers are taken by value, because the routine goes on after Stall has returned, when
    // a reference to its arguments would point to nothing.
    co_await RealSeconds(delay);
    DebugWindow::Lag(seconds);
}

void Stall(float delay, float seconds) {
    Routines().Start(StallLater(delay, seconds));
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- frames

void ProgramEntries::customGui_frameRate(DebugButton&) {
    auto set = [](int framesPerSecond) {
        // With vertical sync on, the display would set the pace, so it is turned off before a rate
        // is set. Nothing here turns it on again.
        if (Window::HasVerticalSync()) Window::SetVerticalSync(false);
        Window::SetTargetFrameRate(framesPerSecond);
    };
    DebugRow row;
    row.Label(80, "FrameRate");
    if (const auto typed = row.NumberField(30, "frame rate", Window::TargetFrameRate())) set(*typed);
    for (int rate : {5, 20, 60})
        if (row.Button(30, std::to_string(rate))) set(rate);
}

void ProgramEntries::customGui_lag(DebugButton&) {
    DebugRow row;
    row.Label(40, "Lag");
    // All three are drawn before one is acted on. Joined with || the later ones would be missing
    // in the frame of a press.
    const bool later = row.Button(80, "1s in 1s"), now = row.Button(80, "1s now"), spikes = row.Button(120, "50x 0.1s spikes");
    if (!later && !now && !spikes) return;
    DebugWindow::instance->HideUnlessMinimized();
    if (later) Stall(1, 1);
    // Goes through a routine too, so the program doesn't stand still in the middle of drawing this
    // row.
    if (now) Stall(0.01f, 1);
    // All 50 are started at once, each with its own delay: 0.2 seconds, 0.4 and so on up to 10.
    for (int i = 0; spikes && i < 50; i++) Stall(0.2f * static_cast<float>(i + 1), 0.1f);
}

void ProgramEntries::customGui_antiAlising(DebugButton&) {
    DebugRow row;
    row.Label(100, fmt::format("AntiAliasing {}", Graphics::Samples()));
    for (int samples : {0, 2, 4, 8})
        if (row.Button(40, std::to_string(samples))) Graphics::SetSamples(samples);
}

void ProgramEntries::customGui_resolution(DebugButton&) {
    DebugRow row;
    row.Label(150, fmt::format("resolution {}, {}", Window::Width(), Window::Height()));
    auto resize = [](float factor) {
        // Sizes are whole pixels and never below 1, however often it is made smaller. From 1280 x
        // 720 the minus button goes to 853 x 480.
        const Vector2 size = glm::max(glm::round(Window::Size() * factor), Vector2(1));
        Window::SetSize(ToInt(size.x), ToInt(size.y));
    };
    if (row.Button(30, "-")) resize(1 / 1.5f);
    if (row.Button(30, "+")) resize(1.5f);
}

// A stage for all that the game shows.
void ProgramEntries::customGui_modelPreviewScene(DebugButton& entry) {
    // While the menu loads the row isn't drawn, so a change of scene can't be asked for in the
    // middle of it.
    if (!Main::instance || Main::instance->menuIsLoading) return;
    DebugRow row;
    if (!row.Button(200, entry.text)) return;
    // Expanded tells here whether the preview is open, and so which way the next press goes.
    entry.Expanded = !entry.Expanded;
    if (entry.Expanded) {
        Main::instance->SetGameState(GameState::ModelPreview);
        PanelService::Get().CloseAllGUIPanels(PanelId::None, true);
        if (UIController::instance) UIController::instance->EnableDisableResources(false);
        ResLoadBase::LoadBundledScene("ModelPreview");
        // The game's camera is off as long as the preview is open. The other branch has to turn it
        // on again before the menu is loaded.
        if (CameraController::instance) CameraController::instance->node->SetActive(false);
        DebugWindow::instance->HideUnlessMinimized();
    } else {
        if (CameraController::instance) CameraController::instance->node->SetActive(true);
        Main::instance->loadMenu("", GameState::MainMenu);
    }
}

// ---------------------------------------------------------------------------------------------------- switches

void ProgramEntries::onClick_ParticleEffects(DebugButton&) {
    // Only flips the flag. The words on the button come from updateText_ParticleEffects, and as
    // the flag says what is disabled, true reads "off".
    if (Features()) Features()->DisableParticleEffects = !Features()->DisableParticleEffects;
}
void ProgramEntries::updateText_ParticleEffects(DebugButton& entry) {
    entry.text = Settings::features().DisableParticleEffects ? "Particle effects off" : "Particle effects on";
}
void ProgramEntries::onClick_IgnoreCollectables(DebugButton&) {
    if (Features()) Features()->IgnoreCollectables = !Features()->IgnoreCollectables;
}
void ProgramEntries::updateText_IgnoreCollectables(DebugButton& entry) {
    entry.text = Settings::features().IgnoreCollectables ? "Ignore collectables on" : "Ignore collectables off";
}

void ProgramEntries::customGui_disableEnableAds(DebugButton&) {
    if (!Features()) return;
    DebugRow row;
    row.Switch(100, "Disable Ads", "Enable Ads", Features()->showAdsEnabled);
    row.Switch(150, "SimulateNoAds: ON", "SimulateNoAds: OFF", Features()->simulateNoAdsAvailable);
}

void ProgramEntries::customGui_network(DebugButton& entry) {
    if (!Features()) return;
    DebugRow row;
    if (row.Button(100, "Network")) entry.Expanded = !entry.Expanded;
    // The button above stays visible when networking is off, but the rest is left out.
    if (!entry.Expanded || !Features()->networking) return;
    NetworkService& network = NetworkService::Get();
    row.Break(20);
    if (row.Button(90, "Disconnect")) network.Disconnect();
    NetworkService::Testing& testing = network.testing;
    const bool onHold = row.Toggle(80, testing.onHold, "OnHold");
    // The service is told only when the toggle has changed, and the field is set in the same step,
    // so that the next frame sees no change.
    if (onHold != testing.onHold) network.SetOnHold(testing.onHold = onHold);
    row.Switch(90, "fast ping", "normal ping", testing.pingsOften);
    if (row.Button(50, "Ping")) testing.pingsNow = true;
    row.Break(20);
    row.Label(90, "delayMillis");
    // A negative delay is stored as 0: -50 typed gives 0.
    if (const auto delay = row.NumberField(80, "delayMillis", testing.delayMillis, {0}))
        testing.delayMillis = std::max(*delay, 0);
}

void ProgramEntries::CustomGui_debugDetailed(DebugButton& entry) {
    if (!Features()) return;
    DebugRow row;
    if (row.Button(150, entry.text)) entry.Expanded = !entry.Expanded;
    if (!entry.Expanded) return;
    Flags<DebugLevel>& levels = Features()->detailedDebugLevels;
    for (DebugLevel level :
         {DebugLevel::DLevel1, DebugLevel::DLevel2, DebugLevel::DLevel3, DebugLevel::DLevel4, DebugLevel::DInputs}) {
        row.Break(20);
        const bool isOn = levels.Has(level);
        // The text shows the state from before the press, and the new one is seen in the next
        // frame.
        if (!row.Button(120, fmt::format("{} {}", NameOf(level), isOn ? "True" : "False"))) continue;
        // Flips the bit of this level and leaves the others: from 5, a level of value 4 makes 1,
        // and pressed again 5.
        levels.bits ^= static_cast<int32_t>(level);
        // The log is told after each flip, as the asset's field alone is just the stored choice.
        DebugLog::SetEnabledLevels(levels);
    }
}

void ProgramEntries::customGui_analytics(DebugButton& entry) {
    if (!Features() || !DataHandler::instance) return;
    DebugRow row;
    if (row.Button(100, entry.text)) entry.Expanded = !entry.Expanded;
    if (!entry.Expanded) return;
    row.Break(20);
    // Read before the flag is set below, so it still tells whether this is the first time. The
    // flag is only set here, never cleared.
    const bool isOn = DataHandler::instance->GetFlag(FlagValueKey::CrossPromoInstall);
    if (!row.Button(130, isOn ? "cross promo on" : "cross promo off")) return;
    DataHandler::instance->userData.SetFlag(FlagValueKey::CrossPromoInstall, true);
    // With the flag already set or analytics not ready it ends here, so a second press sends no
    // second install.
    if (isOn || !AnalyticsService::Get().IsInitialized()) return;
    JsonMap install;
    for (const char* field : {"banner_id", "campaign", "type", "advertiser"}) install[field] = "debug_window";
    AnalyticsService::Get().TrySendCrossPromoInstall(install);
}

// ---------------------------------------------------------------------------------------------------- errors and memory

void ProgramEntries::customGui_debugError(DebugButton& entry) {
    // Expanded serves as a mark that this was done. The limit is set in the first drawing only,
    // and later changes to it aren't overwritten.
    if (!std::exchange(entry.Expanded, true)) DebugLog::ExceptionsToLog = 10;  // so that they are sent, too
    DebugRow row;
    const bool both = row.Button(100, "Debug error");
    if (row.Button(100, "main thread") || both) DebugLog::LogError("DebugError2");
    // Pressing the first button makes both errors, the one above and the one in the thread.
    if (!row.Button(100, "threaded") && !both) return;
    // The thread is detached and nobody waits for it. It captures nothing, so it can't hold on to
    // something that ends with this call.
    std::thread([] {
        DebugLog::LogError("DebugError4");
        // Handed to the main thread, so the time scale isn't changed from this one.
        MainBase::CallOnMainThread([] { Time::SetScale(0); });
        try {
            // Thrown and caught in place, as an exception that leaves a thread's function ends the
            // whole program. The logging has to stay within the catch, where there is a current
            // exception.
            throw std::runtime_error("nobody catches it in this thread");
        } catch (...) {
            engine::Log::CurrentException("DebugError4");
        }
    }).detach();
}

void ProgramEntries::customGui_gc(DebugButton& entry) {
    using Texts = std::vector<std::unique_ptr<std::string>>;
    // Held by a shared pointer, because std::any takes only what can be copied, and a vector of
    // unique pointers can't be.
    if (!entry.customData.has_value()) entry.customData = std::make_shared<Texts>();
    Texts& texts = *std::any_cast<std::shared_ptr<Texts>&>(entry.customData);
    DebugRow row;
    row.Label(80, fmt::format("GC {}k", texts.size() / 1000));
    const bool whole = row.Button(50, "+10k"), withHoles = row.Button(80, "+10k hol");
    // Remembers where the new texts start, so that holes are made only among these.
    const size_t first = texts.size();
    for (int i = 0; (whole || withHoles) && i < 10000; i++) {
        const std::string blanks(static_cast<size_t>(Random::Int(2, 15)), ' ');
        texts.push_back(std::make_unique<std::string>(fmt::format("dummy {}{}", blanks, ++entry.customInt)));
    }
    // Frees the text but keeps its place in the list as null, so the count above includes the
    // holes. The texts in between stay, which scatters the freed memory. The last one is never
    // freed.
    for (size_t i = first; withHoles && i + 1 < texts.size(); i += static_cast<size_t>(Random::Int(1, 3))) texts[i].reset();
    if (row.Button(60, "run gc")) malloc_trim(0);  // what was freed goes back to the system
}

void ProgramEntries::customGui_memory(DebugButton& entry) {
    using Blocks = std::vector<std::vector<uint8_t>>;
    constexpr size_t Megabyte = 1 << 20, Page = 4096;
    // With the shared pointer a copy of the entry's data copies a pointer and not the megabytes.
    if (!entry.customData.has_value()) entry.customData = std::make_shared<Blocks>();
    Blocks& blocks = *std::any_cast<std::shared_ptr<Blocks>&>(entry.customData);
    DebugRow row;
    // customInt counts kilobytes. The product is made in 64 bits, as 2048 megabytes in bytes no
    // longer fit into an int.
    row.Label(120, "Memory " + TextTools::bytesToHumanReadable(int64_t{entry.customInt} * 1024, 1));
    for (size_t megabytes : {1, 10, 100}) {
        if (!row.Button(60, fmt::format("+{}M", megabytes))) continue;
        try {
            // Block 0 is the source of bytes for the others and counts as well: a first press on
            // +10M shows 11 megabytes.
            if (blocks.empty()) {
                std::vector<uint8_t>& seed = blocks.emplace_back(Megabyte);
                Random::FillBytes(seed);  // nothing that the system could press together
                entry.customInt += 1024;
            }
            // The memory is asked for before the count is raised, so if it isn't to be had the
            // count still fits what is held.
            std::vector<uint8_t> block(megabytes * Megabyte);
            for (size_t i = 0; i < block.size(); i++) {
                uint8_t& source = blocks[0][i % Megabyte];
                block[i] = source;
                // The source byte changes after each use, so a block longer than a megabyte
                // doesn't just repeat it. The cast keeps the lowest 8 bits.
                source = static_cast<uint8_t>(static_cast<size_t>(entry.customInt) + source + i);
            }
            // Moved, as a copy would need the same memory a second time.
            blocks.push_back(std::move(block));
            entry.customInt += static_cast<int>(megabytes) * 1024;
        } catch (const std::bad_alloc&) {
            // That was to be tried.
        }
    }
    // Block 0 alone isn't kept busy. There must be another one, as the blocks below are chosen
    // from 1 on.
    if (blocks.size() < 2) return;
    // Each page is written about once a second, so that the system keeps it.
    auto left = static_cast<int64_t>(std::ceil(MainBase::unscaledDeltaTime * static_cast<float>(entry.customInt))) * 1024;
    // The start is drawn anew in each frame, so the writes spread over the blocks by chance. Both
    // draws rely on Random::Int leaving out its upper bound, as that would lie past the end.
    size_t block = static_cast<size_t>(Random::Int(1, static_cast<int>(blocks.size())));
    size_t place = static_cast<size_t>(Random::Int(0, static_cast<int>(blocks[block].size())));
    // With 11 megabytes, 11264 kilobytes, a frame of 1/60 second gives 187.7, rounded up to 188
    // kilobytes, which is 47 pages. One byte written is enough to touch a page.
    for (; left > 0; left -= Page, place += Page) {
        if (place >= blocks[block].size()) {
            // After the last block it goes on with 1, not with 0, which is only read here.
            block = block + 1 < blocks.size() ? block + 1 : 1;
            place = 0;
        }
        blocks[block][place] = blocks[0][place % Megabyte];
    }
}

}  // namespace game
