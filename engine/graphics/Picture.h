// Picture: pixels in memory.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct Picture {
    int width = 0, height = 0;
    std::vector<Color32> pixels;  // row by row, the lowest first

    Picture() = default;
    Picture(int width, int height, Color32 color = {0, 0, 0, 0});

    const Color32& At(int x, int y) const { return pixels.at(static_cast<size_t>(y) * width + x); }
    Color32& At(int x, int y) { return pixels.at(static_cast<size_t>(y) * width + x); }

    // Any thread. Throws a std::runtime_error that says what is wrong with the bytes. `notes` takes the file's texts.
    using Notes = std::unordered_map<std::string, std::string>;
    static Picture FromPng(std::string_view bytes, Notes* notes = nullptr);
    std::string ToPng() const;
};

}  // namespace engine
