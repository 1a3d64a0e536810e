// Small stored settings under text keys. Kept in one file of the persistent folder, written a second after a change,
// at pause and at quit. One that can't be read is set aside under another name. Main thread.
#pragma once

#include <string>
#include <string_view>

namespace engine {

class Preferences {
public:
    // The default also where the key holds another kind of value.
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");
    static bool GetBool(std::string_view key, bool otherwise = false) { return GetInt(key, otherwise) != 0; }
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static void SetBool(std::string_view key, bool value) { SetInt(key, value); }

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();
    static void Save();
    // For the frame: saves when the time has come.
    static void SaveSoon();
    // Forgets what was not saved and reads the file anew, for tests.
    static void Reload();
};

}  // namespace engine
