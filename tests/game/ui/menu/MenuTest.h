// The screens of the menu in a test's own world.
#pragma once

#include "game/ui/menu/Types.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {

class MenuTest : public GameUiTest {
protected:
    MenuTest() {
        static const bool isRegistered = (RegisterMenuTypes(), true);
        (void)isRegistered;
    }

    // Pictures are loaded from now on, and jobs that wait for them run.
    static void LetResourcesLoad() {
        auto characters = std::make_shared<CharacterInfoAsset>();
        characters->Characters.resize(5);
        ResLoad::instance->characterInfoAsset = characters;
        ResLoad::instance->SetEnabled(true);
        Frame::Join(Phase::Input, [] { ResLoadBase::mainmenuRes->CompleteLoads(); });
        Frame::Join(Phase::End, [] { ResLoadBase::mainmenuRes->StartLoads(); });
    }

    // A template of that panel, with nothing on it yet.
    template <class T>
    T& AddScreen(PanelId id, bool dialog = false) {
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
};

}  // namespace game
