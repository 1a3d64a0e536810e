// The application core in a test's own world. The parts above it only note what they are asked for.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/Types.h"
#include "game/app/services/InputService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/texts/LocalizationTexts.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {

// What the services were asked for, in a line each.
struct Calls {
    // Holds one line for each call, in the order the calls came, so a single comparison checks
    // both what was asked for and in which order.
    std::string text;
    template <class... Parts>
    void Note(fmt::format_string<Parts...> format, Parts&&... parts) {
        // The line end is added after formatting, so a save followed by a queued save reads
        // "save\nqueue save\n", and an expected text must end with a line break too.
        text += fmt::format(format, std::forward<Parts>(parts)...) + "\n";
    }
    // Hands over the text and leaves an empty one behind, so the next Take holds only what was
    // asked for since this one.
    std::string Take() { return std::exchange(text, ""); }
};

// Opening and closing only write a line; they never change `open`. A test that needs a panel to be
// open, or to be gone after a close, must edit the set itself.
struct NotingPanels final : PanelService {
    explicit NotingPanels(Calls& calls) : calls(calls) { Use(this); }

    Calls& calls;
    std::set<PanelId> open;
    // Separate from `open`: a panel that is only loading can't be told by its id here, and
    // isPanelActiveOrLoading gives the same answer as isPanelActive.
    bool isLoading = false;

    int activePanelCount() const override { return static_cast<int>(open.size()); }
    bool isPanelActive(PanelId id) const override { return open.contains(id); }
    bool isPanelActiveOrLoading(PanelId id) const override { return open.contains(id); }
    bool IsLoadingPanels() const override { return isLoading; }
    void ShowGuiPanelAsync(PanelId id) override { calls.Note("open {}", NameOf(id)); }
    void ShowGUIPanel(PanelId id) override { calls.Note("open {} at once", NameOf(id)); }
    void ShowHomeAsync(PanelId over) override { calls.Note("open home with {}", NameOf(over)); }
    void ShowCharacterSelectAsync(MissionType type) override { calls.Note("select character for {}", NameOf(type)); }
    // Both flags are dropped, so the noted text can't show with which of them a panel was closed.
    void CloseGUIPanel(PanelId id, bool, bool) override { calls.Note("close {}", NameOf(id)); }
    void CloseAllGUIPanels(PanelId, bool immediate) override { calls.Note("close all{}", immediate ? " at once" : ""); }
    void ClickClose(PanelId id) override { calls.Note("click {}", NameOf(id)); }
};

struct NotingEvents final : UiEventService {
    explicit NotingEvents(Calls& calls) : calls(calls) { Use(this); }

    Calls& calls;
    // Lets a test play the effect of an event, such as a panel that opens, in the middle of the
    // code that raised it.
    std::function<void()> onEvent;  // what the next one leads to

    // Noted as "queue", while DefaultBehaviour notes "do", so the text tells the two ways apart.
    // Only DefaultBehaviour runs onEvent.
    void EventReceivedTarget(Vantor::Input::ID id, const std::string& argument, Node*) override {
        calls.Note("queue {} {}", NameOf(id), argument);
    }
    void DefaultBehaviour(Vantor::Input::ID id, const std::string& argument, Node*) override {
        calls.Note("do {} {}", NameOf(id), argument);
        // onEvent is emptied before the work runs. So the work happens once, even if it raises
        // another event, and it may set a new onEvent for the following event without losing it
        // afterwards.
        if (auto work = std::exchange(onEvent, nullptr)) work();
    }
};

struct NotingInput final : InputService {
    explicit NotingInput(Calls& calls) : calls(calls) { Use(this); }

    Calls& calls;
    // Set by the test alone: UseInput writes its line but leaves this as it is.
    bool wasUsed = false;

    bool WasInputUsed() const override { return wasUsed; }
    void UseInput() override { calls.Note("use input"); }
    void IgnoreAllCurrentTouches() override { calls.Note("ignore touches"); }
};

// Answers from plain fields that a test fills in before the code under test asks. Unlike the other
// services here it notes nothing, so reading the configuration never shows up in the expected
// text.
struct FixedResources final : ResourceService {
    FixedResources() { Use(this); }

    GeneralConfigsAsset configs;
    MissionsAsset missions;
    std::map<SoundEffectId, std::shared_ptr<AudioClip>> effects;
    // Lists the exceptions: a site that isn't named here has a template, so an untouched fixture
    // has them all.
    std::set<SiteId> missingSites;
    std::string missingContent;

    const GeneralConfigsAsset& GetGeneralConfigs() const override { return configs; }
    const MissionsAsset& GetMissions() const override { return missions; }
    // Each goal counts as a run, whatever the goal of the mission in `missions` is.
    MissionType GetMissionType(MissionGoal) const override { return MissionType::Run; }
    bool HasSiteTemplate(SiteId site) const override { return !missingSites.contains(site); }
    std::string FindMissingContent() const override { return missingContent; }
    std::shared_ptr<AudioClip> getAudioEffectClip(SoundEffectId id) const override {
        auto found = effects.find(id);
        // An effect without an entry gives a null clip.
        return found == effects.end() ? nullptr : found->second;
    }
};

// Keeps the player's values in memory. Setters change the fields silently; checking, saving and
// opening a session only write a line, so a test sees when the code wants to save but reads the
// values from the fields.
struct NewPlayer final : PlayerDataService {
    explicit NewPlayer(Calls& calls) : calls(calls) { Use(this); }

    Calls& calls;
    std::map<IntValueKey, int> ints;
    int64_t runs = 0;
    int completedMissions = 0, selectedMission = 0, savedVersion = 1;
    // Holds the character that is selected at the start. SelectCharacter doesn't look in here, so
    // a test can select one that is still locked.
    std::set<CharacterType> characters{CharacterType::Dovrin};
    CharacterType character = CharacterType::Dovrin;
    std::set<SiteId> sites;
    bool hearsMusic = true, hearsEffects = true;

    bool isMusicEnabled() const override { return hearsMusic; }
    bool isEffectSoundsEnabled() const override { return hearsEffects; }
    // A key that was never set reads as 0; the check comes first because at() throws on an absent
    // key.
    int GetInt(IntValueKey key) const override { return ints.contains(key) ? ints.at(key) : 0; }
    void SetInt(IntValueKey key, int value) override { ints[key] = value; }
    // The key is ignored: each statistic has the value of `runs`.
    int64_t GetStat(StatValueKey) const override { return runs; }
    CharacterType GetSelectedCharacter() const override { return character; }
    void SelectCharacter(CharacterType value) override { character = value; }
    bool IsCharacterUnlocked(CharacterType value) const override { return characters.contains(value); }
    bool IsSiteUnlocked(SiteId site) const override { return sites.contains(site); }
    int GetCompletedMissionsCount() const override { return completedMissions; }
    int GetSelectedMissionIndex() const override { return selectedMission; }
    void SelectMission(int index) override { selectedMission = index; }
    int initUserData(int) override { return savedVersion; }
    void checkUserData() override { calls.Note("check values"); }
    void SaveAndSend() override { calls.Note("save"); }
    void QueueSave() override { calls.Note("queue save"); }
    void OpenSession() override { calls.Note("open session"); }
};

// The members below are built before the constructor's body runs, so the services are already
// there when Main is added to its node. The test framework makes a new fixture for each test.
class CoreTest : public ContentTest {
protected:
    CoreTest() {
        RoutineScheduler::JoinFrame();
        Input::Reset();
        Frame::Join(Phase::Input, Input::BeginFrame);
        ComponentType::Register<Main>("Main").Order(-1000);
        // Main is added only after the settings and the resource loader have their nodes. The
        // settings are filled by hand here instead of being read from an asset.
        auto* made = Node::Make("Settings")->Add<Settings>();
        made->generalAssetsSettings = std::make_shared<GeneralAssetsSettings>();
        made->generalAssetsSettings->BundleResourcesPaths = {"", ""};
        DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
        Node::Make("Resources")->Add<ResLoadBase>();
        main = Node::Make("Main")->Add<Main>();
        // Drops what was noted while the world was built, so a test's first Take holds only what
        // the test itself caused.
        calls.Take();
    }
    // Clears the state that is static and would otherwise reach the next test in the same process.
    // The body runs before the members are destroyed, so the services still exist while the
    // routines are stopped and the world quits.
    ~CoreTest() override {
        Routines().KillAll();
        World::Quit();
        Application::Reset();
        LocalizationTexts::instance = nullptr;
        GameConstants::PlayerTransform = {};
        MainBase::quitting = false;
    }

    // Its picture, and the node that takes touches.
    static LoadingScreen& AddLoadingScreen() {
        Node* canvas = Node::Make("Darkness");
        Node* waiting = Node::Make("Waiting");
        // Both nodes start switched off, so a test can see the screen switch them on.
        canvas->SetActive(false);
        waiting->SetActive(false);
        auto* screen = Node::Make("Loading screen")->Add<LoadingScreen>();
        screen->LoadingCanvas = canvas;
        screen->darkenLerpImage = canvas->Add<Image>();
        screen->transparentLoadingScreen = waiting;
        // The screen points to the other two nodes, so all three are kept together; one that went
        // away alone would leave it with a dead pointer.
        for (Node* node : {canvas, waiting, screen->node}) World::Persist(node);
        return *screen;
    }

    // Must stay the first member: the services below take a reference to it while they are built,
    // and members are built in the order of their declaration and destroyed in reverse.
    Calls calls;
    NotingPanels panels{calls};
    NotingEvents events{calls};
    NotingInput input{calls};
    FixedResources resources;
    NewPlayer player{calls};
    Ref<Main> main;
};

}  // namespace game
