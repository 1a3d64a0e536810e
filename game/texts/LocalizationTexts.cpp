/*
 * Keeps the texts as whole strings and, for one language at a time, a list of where each id's cell
 * lies in them. The constructor reads only the two heading rows, so LoadLang has to run before ids
 * give texts. It indexes the table and then lets LoadOverrideLang do the same for the server's
 * rows. GetTextById looks at those first, then at the table, and copies the cell out on demand.
 */
#include "game/texts/LocalizationTexts.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "engine/core/Text.h"
#include "game/foundation/DebugLog.h"

namespace game {

namespace {

constexpr std::string_view Name = "LocalizationTexts";

// With Windows line ends the last cell of a row would otherwise carry the '\r' into a language
// code or a shown text.
std::string_view WithoutReturn(std::string_view text) {
    if (text.ends_with('\r')) text.remove_suffix(1);
    return text;
}

// All cells of a row but the first, which is a key.
std::vector<std::string> CellsOf(std::string_view row) {
    std::vector<std::string_view> cells = Split(WithoutReturn(row), '\t');
    return {cells.begin() + 1, cells.end()};
}

std::string WithLineBreaks(std::string_view text) {
    std::string result(text);
    // The table writes a line break as a backslash and an n. Two characters become one, so a step
    // of one goes on right behind the break.
    for (size_t at = 0; (at = result.find("\\n", at)) != std::string::npos; at++) result.replace(at, 2, "\n");
    return result;
}

}  // namespace

LocalizationTexts& LocalizationTexts::Create(std::string text) {
    // This destroys the former instance, so pointers to it end here, and loadedLang is 0 again
    // until a language is loaded.
    instance.reset(new LocalizationTexts(std::move(text)));
    return *instance;
}

LocalizationTexts::LocalizationTexts(std::string text) : tableText(std::move(text)) {
    // A missing line end counts as the end of the table. With a single row, second and third are
    // both the size, the native names stay empty and firstText lies past the end, so LoadLang
    // finds no rows.
    size_t second = std::min(tableText.find('\n'), tableText.size());
    size_t third = std::min(tableText.find('\n', second + 1), tableText.size());
    std::string_view table = tableText;
    listLanguages = CellsOf(table.substr(0, second));
    if (second < table.size()) listLanguageNativeNames = CellsOf(table.substr(second + 1, third - second - 1));
    firstText = third + 1;
}

// ---------------------------------------------------------------------------------------------------- languages

bool LocalizationTexts::HasLanguage(std::string_view code) const {
    return std::ranges::find(listLanguages, code) != listLanguages.end();
}

int LocalizationTexts::GetLanguageIndex(std::string_view code) const {
    return HasLanguage(code) ? static_cast<int>(std::ranges::find(listLanguages, code) - listLanguages.begin()) + 1 : 1;
}

std::string LocalizationTexts::GetLanguageCode(int column) const {
    return column > 0 && column <= static_cast<int>(listLanguages.size()) ? listLanguages[column - 1] : "?";
}

// The cell of a column in the row from `row` to `rowEnd`.
LocalizationTexts::TextEntry LocalizationTexts::Find(const std::string& table, size_t row, size_t rowEnd, int column) {
    // Each step goes behind the next tab. In "7\tYes\tJa" column 2 moves start from 0 to 2 and
    // then to 6. No further tab gives npos + 1, which is 0; a start past rowEnd means the tab
    // belongs to a later row. Both give an entry with offset -1.
    size_t start = row;
    for (; column > 0; column--) {
        start = table.find('\t', start) + 1;
        if (start == 0 || start > rowEnd) return {};
    }
    std::string_view cell =
        WithoutReturn(std::string_view(table).substr(start, std::min(table.find('\t', start), rowEnd) - start));
    // The length is kept in 16 bits, so a cell is cut at 32767 bytes.
    cell = cell.substr(0, std::numeric_limits<int16_t>::max());
    return {static_cast<int>(start), static_cast<int16_t>(cell.size()), cell.find('\\') != std::string_view::npos};
}

void LocalizationTexts::LoadLang(int column) {
    if (column == loadedLang || column < 1 || column > static_cast<int>(listLanguages.size())) return;
    DebugLog::Log(Name, "LoadLang");
    loadedLang = column;
    entries.clear();
    for (size_t row = firstText; row < tableText.size();) {
        size_t rowEnd = std::min(tableText.find('\n', row), tableText.size());
        // A row without this column still gets an entry, with offset -1. Leaving it out would
        // shift the ids of the rows below.
        entries.push_back(Find(tableText, row, rowEnd, column));
        row = rowEnd + 1;
    }
    // This comes last, as the server's ids are checked against the size of entries.
    LoadOverrideLang();
}

bool LocalizationTexts::LoadLang(std::string_view code) {
    auto found = std::ranges::find(listLanguages, ToLower(code), [](const std::string& each) { return ToLower(each); });
    if (found == listLanguages.end()) return false;
    LoadLang(static_cast<int>(found - listLanguages.begin()) + 1);
    return true;
}

// ---------------------------------------------------------------------------------------------------- from the server

void LocalizationTexts::SetOverrideTexts(std::string text) {
    overrideText = std::move(text);
    // 0 is no column, so the next LoadOverrideLang reads the new text even in the same language.
    // Call it before reading texts: until then overrideEntries holds offsets into the former text.
    // LoadLang with the current column returns too early to do it.
    loadedLangOverride = 0;
}

void LocalizationTexts::LoadOverrideLang() {
    // An empty text goes on, so that the entries of a former one are cleared.
    if (loadedLangOverride == loadedLang && !overrideText.empty()) return;
    loadedLangOverride = loadedLang;
    overrideEntries.assign(overrideText.empty() ? 0 : entries.size(), {});
    for (size_t row = 0, rowEnd = 0; row + 2 <= overrideText.size(); row = rowEnd + 1) {
        rowEnd = std::min(overrideText.find('\n', row), overrideText.size());
        std::string_view number = std::string_view(overrideText).substr(row, rowEnd - row);
        if (number.find_first_not_of(" \r") == std::string_view::npos) continue;  // an empty line
        number = Trim(number.substr(0, number.find('\t')));
        size_t id = 0;
        auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), id);
        // A bad or unknown number ends the reading but keeps the rows before it, while a row that
        // lacks the column, below, drops all replacements. If a number comes twice, the later row
        // counts.
        if (error != std::errc() || end != number.data() + number.size() || id >= entries.size()) return;

        TextEntry entry = Find(overrideText, row, rowEnd, loadedLang);
        if (entry.offset < 0) return overrideEntries.clear();
        overrideEntries[id] = entry;
    }
}

// ---------------------------------------------------------------------------------------------------- texts

std::string LocalizationTexts::GetText(TextId id) {
    return id == TextId::loc_none || !instance ? "" : instance->GetTextById(id);
}

std::string LocalizationTexts::GetTextById(TextId id) const {
    auto index = static_cast<size_t>(id);
    bool isReplaced = index < overrideEntries.size() && overrideEntries[index].offset >= 0;
    // An empty cell has an offset and shows as an empty text; only a missing one shows the id's
    // name.
    if (!isReplaced && (index >= entries.size() || entries[index].offset < 0)) return NameOf(id);

    const TextEntry& entry = isReplaced ? overrideEntries[index] : entries[index];
    if (id == TextId::txt_mission) {
        DebugLog::Log(Name, DebugLevel::DLevel4, "{}", tableText);
        DebugLog::Log(Name, DebugLevel::DLevel4, "offset {} len {}", entry.offset, entry.len);
    }
    std::string_view text = std::string_view(isReplaced ? overrideText : tableText).substr(entry.offset, entry.len);
    return entry.needsFormatting ? WithLineBreaks(text) : std::string(text);
}

}  // namespace game
