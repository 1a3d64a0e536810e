/*
 * Splits a text at its tags into runs of one colour, underline and link each. Read looks for tags
 * and TakeTag updates what is open: a stack of colours, a count of underlines and a stack of
 * links. As these are independent of each other, closing tags may cross.
 */
#include "engine/ui/RichText.h"

#include <charconv>

namespace engine {

namespace {

bool ReadColor(std::string_view text, Color& color) {
    if (text.size() != 7 && text.size() != 9) return false;
    uint32_t number = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), number, 16);
    // The end is checked too, since from_chars stops without an error at the first character that
    // is no hex digit.
    if (text[0] != '#' || error != std::errc() || end != text.data() + text.size()) return false;
    // Without alpha the colour is opaque: #FF8000 becomes FF8000FF.
    if (text.size() == 7) number = number << 8 | 0xff;
    auto part = [number](int shift) { return static_cast<uint8_t>(number >> shift); };
    color = ToColor({part(24), part(16), part(8), part(0)});
    return true;
}

}  // namespace

void RichText::Read(std::string_view text, const Color& color) {
    runs.clear();
    links.clear();
    colors.clear();
    openLinks.clear();
    underlines = 0;

    TextRun run{.color = color};
    size_t from = 0;
    auto endRun = [&](size_t at) {
        run.text = text.substr(from, at - from);
        if (!run.text.empty()) runs.push_back(run);
    };
    for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at)) {
        size_t end = text.find('>', at);
        // A '<' that is never closed stays text, as does all behind it.
        if (end == std::string_view::npos) break;
        if (!TakeTag(text.substr(at + 1, end - at - 1))) {
            // Goes on just behind this '<', as a real tag may begin before the '>': in "<b<u>",
            // "<b" is text and "<u>" is taken.
            at++;
            continue;
        }
        // The run still has the state from before the tag, which is right for the text in front of
        // it. Only then does it take the new state.
        endRun(at);
        run.color = colors.empty() ? color : colors.back();
        run.underlined = underlines > 0;
        run.id = openLinks.empty() ? 0 : openLinks.back();
        at = from = end + 1;
    }
    endRun(text.size());
}

bool RichText::TakeTag(std::string_view tag) {
    if (tag.starts_with("color=")) {
        Color color;
        if (!ReadColor(tag.substr(6), color)) return false;
        colors.push_back(color);
    } else if (tag.starts_with("link=\"") && tag.size() > 6 && tag.ends_with('"')) {
        links.emplace_back(tag.substr(6, tag.size() - 7));
        // The number is the count after adding, so that 0 is left to mean no link. Closing a link
        // keeps its entry in `links`, as runs refer to it by number.
        openLinks.push_back(static_cast<int>(links.size()));
    } else if (tag == "u") {
        underlines++;
    } else if (tag == "/color") {
        if (!colors.empty()) colors.pop_back();
    } else if (tag == "/u") {
        underlines = std::max(underlines - 1, 0);
    } else if (tag == "/link") {
        if (!openLinks.empty()) openLinks.pop_back();
    } else {
        return false;
    }
    return true;
}

}  // namespace engine
