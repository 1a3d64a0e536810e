/*
 * Tells text tables from other texts and checks them cell by cell. After a mistake it goes on, so
 * that one run logs them all, each with its row and key.
 */
#include "tools/packer/TextTable.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TextFormat.h"
#include "engine/platform/Application.h"

namespace packer {

using namespace engine;

namespace {

constexpr size_t MaximumLength = 32767;  // bytes of one text

}  // namespace

// Only the first line decides: one tab in it makes the text a table.
bool IsTextTable(std::string_view text) {
    return text.substr(0, text.find('\n')).find('\t') != std::string_view::npos;
}

std::string CheckTextTable(std::string_view text, const std::string& place) {
    while (text.ends_with('\n') || text.ends_with('\r')) text.remove_suffix(1);
    std::vector<std::string_view> rows = Split(text, '\n');
    // The first row sets how many cells each further one must have.
    size_t columns = Split(rows[0], '\t').size();
    std::set<std::string_view> keys;
    for (size_t i = 0; i < rows.size(); i++) {
        std::vector<std::string_view> cells = Split(rows[i], '\t');
        std::string_view key = cells[0];
        auto report = [&](const std::string& message) { Log::Error("{}:{}: {}: {}", place, i + 1, key, message); };
        if (cells.size() != columns) {
            report(fmt::format("expected {} cells, not {}", columns, cells.size()));
            continue;
        }
        if (!keys.insert(key).second) report("this key is there twice");
        cells.erase(cells.begin());

        auto isEmpty = [](std::string_view cell) { return Trim(cell).empty(); };
        size_t empty = std::ranges::count_if(cells, isEmpty);
        // The first two rows need a text in each language. A later row may be empty in all of them
        // but not in some: of two languages, one empty cell is a mistake, two are none.
        if (empty > 0 && (i < 2 || empty < cells.size())) report("a language has no text here");
        // The first language is the measure for the others' places; empty cells aren't compared
        // with it.
        const std::set<int> places = cells.empty() ? std::set<int>() : TextFormat(cells[0]).Places();
        for (std::string_view cell : cells) {
            const TextFormat format(cell);
            if (!format.Mistake().empty()) report(format.Mistake());
            if (!isEmpty(cell) && format.Places() != places) report("the languages don't have the same places for values");
            if (i == 0 && !Parse<Language>(Trim(cell))) report(fmt::format("\"{}\" is no language", Trim(cell)));
            if (cell.size() > MaximumLength) report("a text is too long");
        }
    }
    return std::string(text);
}

}  // namespace packer
