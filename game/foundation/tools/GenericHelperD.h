// Random order, random choice. From the shared random source.
#pragma once

#include <utility>
#include <vector>

#include "engine/core/Random.h"

namespace game {

class GenericHelperD {
public:
    template <class T>
    static std::vector<T>& Shuffle(std::vector<T>& list) {
        int count = static_cast<int>(list.size());
        for (int i = 0; i < count; i++) std::swap(list[i], list[engine::Random::Int(i, count)]);
        return list;
    }
    // An empty T when there is nothing to choose from.
    template <class T>
    static T PickRandom(const std::vector<T>& list) {
        return list.empty() ? T() : list[engine::Random::Int(0, static_cast<int>(list.size()))];
    }
    template <class T>
    static bool IsNullOrEmpty(const std::vector<T>* list) {
        return !list || list->empty();
    }
};

}  // namespace game
