// Text tables: ".txt" files with a column for each language, parted by tabs. The first row has the languages' names in
// English, the second their own names, each further one a text. The first column is a key for those who edit the table.
//
//     key       English  German
//     name      English  Deutsch
//     txt_free  Free!    Gratis!
#pragma once

#include <string>
#include <string_view>

namespace packer {

bool IsTextTable(std::string_view text);
// An error line for each mistake, beginning with `place`. Gives the table as the game wants it: without an end of line
// behind the last row.
std::string CheckTextTable(std::string_view text, const std::string& place);

}  // namespace packer
