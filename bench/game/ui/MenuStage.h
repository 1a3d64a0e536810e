// MenuStage: the packed content with the panel manager and the top bar, without scenes and without a picture.
#pragma once

#include <ctime>
#include <functional>
#include <stdexcept>

#include "engine/animation/Animated.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Types.h"
#include "engine/assets/TextAsset.h"
#include "engine/assets/Types.h"
#include "engine/core/Time.h"
#include "engine/graphics/Types.h"
#include "engine/input/Input.h"
#include "engine/physics/Types.h"
#include "engine/platform/Application.h"
#include "engine/platform/Workers.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Ui.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/Types.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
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
#include "game/data/Types.h"
#include "game/foundation/Types.h"
#include "game/resources/ResLoad.h"
#include "game/resources/Types.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/Types.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

// Call RegisterTypes, JoinFrame and Build once each, in this order, and then RunFrame as often as
// needed. All methods are static and what they build lives in the world and in static fields, so a
// program has one stage that its benchmarks share.
class MenuStage {
public:
    static void RegisterTypes() {
        GameConstants::NameLayers();
        RegisterAssetTypes();
        RegisterGraphicsTypes();
        RegisterPhysicsTypes();
        RegisterAnimationTypes();
        RegisterUiTypes();
        RegisterFoundationTypes();
        RegisterAppTypes();
        RegisterResourceTypes();
        RegisterDataTypes();
        RegisterGameUiTypes();
    }

    // All that a frame does but drawing. Frames here pass faster than the disk, so they wait for it.
    static void JoinFrame() {
        Frame::Join(Phase::Input, [] {
            Input::BeginFrame();
            Workers::Finish(true);
        });
        Assets::JoinFrame(true);
        RoutineScheduler::JoinFrame();
        Animated::JoinFrame();
        Tweens::JoinFrame();
        // Joined after Input::BeginFrame in the same phase, so it takes the touches of the frame
        // that has just begun.
        Frame::Join(Phase::Input, EventSystem::TakeTouches);
        Frame::Join(Phase::Draw, Canvas::DrawAll);
    }

    // Opens the bundles and fills the stage. The types are registered, and the frame is joined.
    static void Build() {
        // The settings come first and from the built-in assets, as the bundles aren't open yet. A
        // null here is the first sign that there is no content, and stops the build.
        auto* settings = Node::Make("Settings")->Add<Settings>();
        settings->generalAssetsSettings = Assets::BuiltIn().Read<GeneralAssetsSettings>("XFiles/GeneralAssetsSettings.asset");
        if (!settings->generalAssetsSettings) throw std::runtime_error("the content isn't packed: build the target content");
        // Static, because the frames that run after Build still need the scheduler.
        static RoutineScheduler routines;
        RoutineHandle opening = routines.Start(ResLoadBase::LoadBuiltinAssetBundles());
        while (opening.IsRunning()) RunFrame();
        settings->UseFeatures(Read<FeatureOnOff>("Features"));

        auto* resources = Node::Make("Resources")->Add<ResLoad>();
        // Disabled before a frame has run with it. Its assets are set by hand below, and they are
        // in place before Main, DataHandler and the panels are made.
        resources->SetEnabled(false);
        resources->GeneralConfigs = Read<GeneralConfigsAsset>("GeneralConfigs");
        resources->missionsAsset = Read<MissionsAsset>("Missions");
        resources->themeInfoAsset = Read<ThemeInfoAsset>("Sites");
        resources->missionsInfoAsset = Read<MissionsInfoAsset>("MissionInfos");
        resources->dailyMissionsAsset = Read<DailyMissionsAsset>("DailyMissions");
        resources->MissionFixesAsset = Read<MissionFixesAsset>("MissionFixes");
        resources->currenciesAsset = Read<CurrenciesAsset>("Currencies");
        resources->characterInfoAsset = Read<CharacterInfoAsset>("Characters");
        resources->globalTypeInfoAsset = Read<GlobalTypeInfoAsset>("GlobalTypeInfos");
        resources->accessoriesAsset = Read<AccessoriesAsset>("Accessories");
        Node::Make("Events")->Add<EventSystem>();
        Node::Make("Main")->Add<Main>();
        Node::Make("Data")->Add<DataHandler>();
        UseLanguage(1);
        Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/Menu/PanelManager", ".prefab", 0));
        Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/Menu/TopBar", ".prefab", 0));
        // A few frames for what was just instantiated, so that its start doesn't fall into the
        // first measurement.
        for (int i = 0; i < 3; i++) RunFrame();
    }

    static void UseLanguage(int column) {
        // The table is read at the first call and kept for later ones, so that call has to wait
        // until the bundles are open. The column picks the language.
        static const auto table = ResLoadBase::LoadBundleAsset<TextAsset>("XFiles/translations", ".txt", 0);
        LocalizationTexts::Create(table->text).LoadLang(column);
    }

    static void RunFrame() {
        Time::Advance(1 / 60.0f);
        // Null during the first frames: Build already runs frames while the bundles open, before
        // it makes ResLoad.
        if (ResLoadBase::_instance) ResLoadBase::_instance->FirstUpdate();
        Frame::Run();
        if (ResLoadBase::_instance) ResLoadBase::_instance->LastUpdate();
    }

    // Seconds that were worked, not those that went by.
    static double WorkOf(const std::function<void()>& work, clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
        auto now = [clock] {
            timespec time;
            clock_gettime(clock, &time);
            // 2 seconds and 500,000,000 nanoseconds give 2.5.
            return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
        };
        double start = now();
        work();
        return now() - start;
    }

private:
    // Reads a config from the bundles by its bare name: "Missions" becomes "XFiles/Missions" with
    // the ending ".asset". The bundles have to be open.
    template <class T>
    static std::shared_ptr<T> Read(const std::string& name) {
        return ResLoadBase::LoadBundleAsset<T>("XFiles/" + name, ".asset", 0);
    }
};

}  // namespace game
