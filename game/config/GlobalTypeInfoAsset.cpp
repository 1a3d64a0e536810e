/*
 * Turns the entries of a file into a table with the type's value as index. Types that the file
 * leaves out get a blank entry with just their type.
 */
#include "game/config/GlobalTypeInfoAsset.h"

namespace game {

void GlobalTypeInfoAsset::OnRead() {
    std::vector<GlobalTypeInfo> table;
    for (const EnumNames::Entry& type : NamesOf(GlobalType()).Entries())
        table.resize(std::max(table.size(), static_cast<size_t>(type.value) + 1));
    for (size_t i = 0; i < table.size(); i++) table[i].myGlobalType = static_cast<GlobalType>(i);
    // A later entry for the same type replaces an earlier one; a type beyond the table throws.
    for (const GlobalTypeInfo& info : infos) table.at(static_cast<size_t>(info.myGlobalType)) = info;
    infos = std::move(table);
}

}  // namespace game
