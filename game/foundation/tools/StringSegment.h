// A slice of a text that is not copied. The text must outlive it.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace game {

struct StringSegment {
    std::string_view Text;
    int Offset = 0;
    int Length = 0;

    std::string_view View() const { return Text.substr(Offset, Length); }
    std::string GetString() const { return std::string(View()); }
    char operator[](int index) const { return View()[index]; }
    bool operator==(std::string_view other) const { return View() == other; }
    size_t GetHashCode() const { return std::hash<std::string_view>()(View()); }
};

}  // namespace game
