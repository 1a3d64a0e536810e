// Stored preferences whose keys are the names of an enumeration.
//
//     EnumPrefs<DebugSaveKey> save;
//     save.SetBool(DebugSaveKey::AsyncLoadPaused_Bool, true);
#pragma once

#include <string>
#include <string_view>

#include "engine/core/Enum.h"
#include "engine/platform/Preferences.h"
#include "game/foundation/Namespace.h"

namespace game {

template <NamedEnum TEnum>
class EnumPrefs {
public:
    explicit EnumPrefs(bool flag = false) : flag(flag) {}

    bool GetBool(TEnum key, bool otherwise) const { return Preferences::GetBool(NameOf(key), otherwise); }
    int GetInt(TEnum key, int otherwise) const { return Preferences::GetInt(NameOf(key), otherwise); }
    float GetFloat(TEnum key, float otherwise) const { return Preferences::GetFloat(NameOf(key), otherwise); }
    std::string GetString(TEnum key, std::string_view otherwise) const { return Preferences::GetText(NameOf(key), otherwise); }
    void SetBool(TEnum key, bool value) { Preferences::SetBool(NameOf(key), value); }
    void SetInt(TEnum key, int value) { Preferences::SetInt(NameOf(key), value); }
    void SetFloat(TEnum key, float value) { Preferences::SetFloat(NameOf(key), value); }
    void SetString(TEnum key, std::string_view value) { Preferences::SetText(NameOf(key), value); }

    void DeleteKey(TEnum key) { Preferences::Delete(NameOf(key)); }
    // Of this enumeration only.
    void DeleteAll() {
        for (const EnumNames::Entry& entry : NamesOf(TEnum{}).Entries()) Preferences::Delete(entry.name);
    }
    // Nobody need call it: the preferences save themselves when the program pauses or quits.
    void Save() { Preferences::Save(); }

    const bool flag;  // the owner's; nothing here asks for it
};

}  // namespace game
