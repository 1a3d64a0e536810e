// The screens' framework in a test's own world: panels are made of code, and note what happens to them.
#pragma once

#include <gmock/gmock.h>

#include "engine/animation/Animated.h"
#include "engine/animation/Tween.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Raycaster.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/InputService.h"
#include "game/app/services/SdkService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/SaveValueLimitsAsset.h"
#include "game/config/SpritesLinkerAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/Types.h"
#include "game/ui/UIController.h"
#include "game/ui/events/EventHandler.h"
#include "game/ui/panels/GUIPanels.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {

// A screen that has every operation that a test calls.
struct Screen final : GUIPanel {
    // Shared by all screens, since the panels that note something are copies of a template that
    // the test never holds. It also keeps the order between different screens.
    inline static std::string trace;  // "UiCanvas_Home.init " and so on
    inline static PanelArgs lastArgs;
    // The name of the step that is to fail, spelled as in the trace, such as "init" or "closing".
    inline static std::string throwsIn;

    static std::string Take() { return std::exchange(trace, ""); }
    void Note(const std::string& what) {
        // Noted before the throw, so the trace also shows the step that failed.
        trace += NodeName() + "." + what + " ";
        if (throwsIn == what) throw std::runtime_error("no luck");
    }
    void init(const PanelArgs& args, const PanelLoads& loads) override {
        // Kept before Note, which may throw.
        lastArgs = args;
        // Empty places count too: a picture and a null pointer give "init+2".
        Note(loads.empty() ? "init" : fmt::format("init+{}", loads.size()));
    }
    void show() override { Note("show"); }
    void updateUI(UiUpdateKind kind) override { Note("update" + NameOf(kind)); }
    void OnClosing() override { Note("closing"); }
    void OnCloseAnimationDone() override { Note("gone"); }
    void OnPanelDestroyed() override { Note("destroyed"); }
    void closeButton_Clicked() override { Note("x"); }
    void PopupClosed(PanelId, PopupType type, bool) override { Note("PopupClosed" + NameOf(type)); }

    // Operations of real screens.
    void Clicked() { Note("clicked"); }
    void ClickedWith(const std::string& argument) { Note("clicked'" + argument + "'"); }
    void Rewarded() { Note("rewarded"); }
};

// Stands in for the input service and counts the uses instead of keeping a flag, so a test can
// tell one event from two. The fixture sets the count back in the input phase of each frame.
struct CountedInput final : InputService {
    int used = 0;
    CountedInput() { Use(this); }
    bool WasInputUsed() const override { return used > 0; }
    void UseInput() override { used++; }
};

// The publisher's videos are watched to their end when the test says so.
struct Videos final : SdkService {
    bool isReady;
    std::function<void()> watched;
    explicit Videos(bool isReady = true) : isReady(isReady) { Use(this); }
    bool GetVideoFlag() const override { return isReady; }
    // Only the callback for success is kept. The video "ends" when the test calls watched, and the
    // one for failure is never called.
    void ShowVideo(const std::string&, std::function<void()> onSuccess, std::function<void()>) override { watched = onSuccess; }
};

// Builds a small game around the real Main, EventHandler, DataHandler and GUIPanels, with empty
// scenes and config assets that a test fills itself. A test adds templates first, then opens them,
// and reads the trace. The destructor puts back the static state, because the next test runs in
// the same process.
class GameUiTest : public ContentTest {
protected:
    GameUiTest() {
        // Static, so it would still be set from a world that has quit.
        MainBase::quitting = false;
        RoutineScheduler::JoinFrame();
        Animated::JoinFrame();
        Tweens::JoinFrame();
        Input::Reset();
        Canvas::SetScreenSize({1080, 1920});
        // Input comes in a fixed order: the count starts anew, then touches are taken, then
        // finished loads are handed out. A test that reads input.used after a frame sees that
        // frame's uses only.
        Frame::Join(Phase::Input, [this] {
            input.used = 0;
            Input::BeginFrame();
            EventSystem::TakeTouches();
            ResLoadBase::asyncLoadQueue->CompleteLoads();
        });
        // Loads start at the end of a frame and complete in the input phase, so none is done in
        // the frame that asked for it. That's why panels need several frames to open.
        Frame::Join(Phase::End, [] { ResLoadBase::asyncLoadQueue->StartLoads(); });
        // All scenes are empty.
        Scenes::ReadWith([](const std::string& path, bool) -> Scenes::Pending {
            // The path is captured by value, as the function runs after the reader has returned.
            // It says true on its first call, so no scene stays pending.
            return [path](std::shared_ptr<Template>& scene) {
                scene = std::make_shared<Template>(path);
                return true;
            };
        });
        // Has to come before the first Screen is added to a template.
        RegisterScreen();

        Node::Make("Events")->Add<EventSystem>();
        auto* settings = Node::Make("Settings")->Add<Settings>();
        settings->generalAssetsSettings = std::make_shared<GeneralAssetsSettings>();
        settings->generalAssetsSettings->BundleResourcesPaths = {"", ""};
        settings->UseFeatures(features);
        auto* resources = Node::Make("Resources")->Add<ResLoad>();
        resources->SetEnabled(false);  // loads nothing
        // The assets are shared with the test, so a value changed in configs or fixes after this
        // is what the game reads.
        resources->GeneralConfigs = configs;
        resources->missionsAsset = missions;
        resources->MissionFixesAsset = fixes;
        resources->themeInfoAsset = sites;
        resources->dailyMissionsAsset = daily;

        Node* mainNode = Node::Make("Main");
        main = mainNode->Add<Main>();
        events = mainNode->Add<EventHandler>();
        player = Node::Make("Data")->Add<DataHandler>();
        player->userData.SetInt(IntValueKey::Version, 1);  // no new one
        Node* manager = Node::Make("Panels");
        panels = manager->Add<GUIPanels>();
        // Opened panels are put below this node, so its children show what is really left of them.
        panels->RuntimeUI = Node::Make("Runtime", manager);
        RunFrames();
        // After the first frame, not before: a delay set during the start would swallow a test's
        // first events.
        events->inputPressDelay = 0;
        Screen::Take();
    }
    ~GameUiTest() override {
        for (int i = 0; i < 3; i++) Frame::Run();  // scenes that are still to be read
        // Cleared before the world ends. A screen that threw on the way would throw out of a
        // destructor, which ends the program.
        Screen::throwsIn.clear();
        Routines().KillAll();
        World::Quit();
        Application::Reset();
        // What follows is static and outlives the world, so it's reset by hand. A new static that
        // a test changes belongs here too.
        LocalizationTexts::instance = nullptr;
        GameConstants::PlayerTransform = {};
        GUIPanels::LoginCalendarShowed = UIController::BtnClick_OpenPanel = false;
        AnalyticsService::Get().gameStartedFrom.clear();
    }

    static void RegisterScreen() {
        // The types are registered for the whole process, so the lambda runs for the first test
        // alone. A static local is initialized once, however often the function is called.
        static const bool once = [] {
            RegisterGameUiTypes();
            ComponentType& type = ComponentType::Register<Screen>("Screen");
            // Events find these operations by name. The first list takes no argument, the second
            // is handed the event's text, which then shows in the trace as clicked'2'.
            for (const char* name : {"RunButton_Clicked", "RunClicked", "CloseClicked", "AdWatched", "ClaimRewardPopupClosed"})
                type.Operation(name, &Screen::Clicked);
            for (const char* name :
                 {"MissionClicked", "SkipDailyMission", "CharacterClicked", "MusicToggled", "RestartRunClicked"})
                type.Operation(name, &Screen::ClickedWith);
            type.Operation("RewardPopupClosed", &Screen::Rewarded);
            return true;
        }();
        (void)once;
    }

    // A template of that panel, with nothing on it yet. Change it before it is opened.
    template <class T>
    T& AddScreen(PanelId id, bool dialog = false) {
        // The path is built from the panel's name in the same way as the game asks for it, so the
        // name of the id must be right.
        Node* root = AddTemplate("Prefabs/Menu/Menu_Panels/" + NameOf(id))->root;
        root->SetName(NameOf(id));
        root->Add<Rectangle>();
        root->Add<Canvas>();
        root->Add<Raycaster>();
        T* screen = root->Add<T>();
        screen->panelType = id;
        screen->dialogPanel = dialog;
        return *screen;
    }
    Screen& AddPanel(PanelId id, bool dialog = false, PanelInteraction interaction = PanelInteraction::None) {
        // A test may add the same panel again with other settings. Without this, the template
        // loaded earlier would be used.
        ResLoadBase::asyncLoadQueue->ClearCache();
        Screen& screen = AddScreen<Screen>(id, dialog);
        screen.panelInteraction = interaction;
        return screen;
    }
    // Opens it over the next frames.
    GUIPanelBase* Open(PanelId id, PanelArgs args = {}) {
        panels->ShowGuiPanelAsync(id, std::move(args));
        // Enough frames for one panel without loads of its own. With a slow load the caller has to
        // run more.
        RunFrames(6);
        return panels->GetInstance(id);
    }
    // Two different things switch input off: a hidden node, or a visible one whose raycaster is
    // disabled.
    static bool TakesInput(const GUIPanelBase* panel) { return panel->node->IsActive() && panel->Get<Raycaster>()->IsEnabled(); }
    // Goes past the queue and its blocking, so the effect is there when the call returns.
    void Do(Vantor::Input::ID event, const std::string& argument = "", Node* from = nullptr) {
        events->DefaultBehaviour(event, argument, from);
    }

    CountedInput input;
    std::shared_ptr<FeatureOnOff> features = std::make_shared<FeatureOnOff>();
    std::shared_ptr<GeneralConfigsAsset> configs = std::make_shared<GeneralConfigsAsset>();
    std::shared_ptr<MissionsAsset> missions = std::make_shared<MissionsAsset>();
    std::shared_ptr<MissionFixesAsset> fixes = std::make_shared<MissionFixesAsset>();
    std::shared_ptr<ThemeInfoAsset> sites = std::make_shared<ThemeInfoAsset>();
    std::shared_ptr<DailyMissionsAsset> daily = std::make_shared<DailyMissionsAsset>();
    // Refs don't keep their objects alive. One turns empty when its object is destroyed.
    Ref<Main> main;
    Ref<EventHandler> events;
    Ref<DataHandler> player;
    Ref<GUIPanels> panels;
};

}  // namespace game
