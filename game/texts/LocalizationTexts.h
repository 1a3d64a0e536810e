// LocalizationTexts: every text that the player sees, in every language.
//
// It is one table: a row for each text, in the order of TextId, and a column for each language from 1 on. Above them stand
// the languages' names in English, which serve as their codes, and their own names. The server can replace single texts.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/TextFormat.h"
#include "game/config/enums/TextId.h"
#include "game/foundation/Namespace.h"

namespace game {

class LocalizationTexts {
public:
    using ID = TextId;

    static inline std::unique_ptr<LocalizationTexts> instance;
    static LocalizationTexts& Create(std::string text);

    // In the loaded language. A text that is missing shows its id.
    static std::string GetText(TextId id);
    // With values in the places of the text.
    template <class Value, class... Others>
    static std::string GetText(TextId id, const Value& value, const Others&... others) {
        return TextFormat(GetText(id)).Fill(value, others...);
    }
    std::string GetTextById(TextId id) const;

    // ---- languages
    std::vector<std::string> listLanguages;            // codes, beginning with column 1
    std::vector<std::string> listLanguageNativeNames;  // the same as the languages call themselves
    int loadedLang = 0;                                // a column; 0 at first

    // Does nothing for a column that isn't there.
    void LoadLang(int column);
    // False for a code that isn't there; upper and lower case are the same.
    bool LoadLang(std::string_view code);
    bool HasLanguage(std::string_view code) const;
    int GetLanguageIndex(std::string_view code) const;  // 1 for a language that isn't there
    int GetDefaultLanguageIndex() const { return GetLanguageIndex("English"); }
    std::string GetLanguageCode(int column) const;  // "?" for a column that isn't there

    // ---- texts from the server: rows in any order, each with the number of a text and then all languages
    void SetOverrideTexts(std::string text);  // empty: none
    void LoadOverrideLang();

private:
    // Where a text lies in its table.
    struct TextEntry {
        int offset = -1;  // -1: there is none
        int16_t len = 0;
        bool needsFormatting = false;  // has a backslash
    };
    explicit LocalizationTexts(std::string text);
    static TextEntry Find(const std::string& table, size_t row, size_t rowEnd, int column);

    std::string tableText, overrideText;
    std::vector<TextEntry> entries, overrideEntries;  // by id
    size_t firstText = 0;                             // where the rows of texts begin
    int loadedLangOverride = 0;
};

}  // namespace game
