// Walks a map.
#pragma once

#include <ranges>

namespace game {

class GenericPairHelpers {
public:
    // Its pairs, in its own order, each time that one walks them. The map must outlive the result.
    template <class Map>
    static auto EnumeratePairs(const Map& map) {
        return std::views::all(map);
    }
};

}  // namespace game
