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

    // Each text is its own name. This one shows also what it is given.
    static void UseNamesAsTexts(TextId withNumber) {
        std::string table = "key\tEnglish\nname\tEnglish";
        for (int i = 0; i < static_cast<int>(TextId::LAST); i++)
            table +=
                fmt::format("\n{0}\t{0}{1}", NameOf(static_cast<TextId>(i)), static_cast<TextId>(i) == withNumber ? " {0}" : "");
        LocalizationTexts::Create(table).LoadLang(1);
    }
};

}  // namespace game
