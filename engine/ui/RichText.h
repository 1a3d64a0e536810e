// RichText: a text with tags, taken apart into runs.
//
//     <color=#RRGGBB> <color=#RRGGBBAA>    until </color>; alpha 00 takes its room and shows nothing
//     <u>                                  underlined until </u>
//     <link="id">                          until </link>
//
// Closing tags may cross. Unknown ones stand as text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/TextLayout.h"

namespace engine {

class RichText {
public:
    // `color` is that of all that has no colour of its own. The text must live as long as the runs are used.
    void Read(std::string_view text, const Color& color);

    // A run of a link has its number as id: 1 and up.
    const std::vector<TextRun>& Runs() const { return runs; }
    const std::string& Link(int number) const { return links.at(number - 1); }

private:
    bool TakeTag(std::string_view tag);

    std::vector<TextRun> runs;
    std::vector<std::string> links;
    // What holds for the next characters.
    std::vector<Color> colors;
    int underlines = 0;
    std::vector<int> openLinks;
};

}  // namespace engine
