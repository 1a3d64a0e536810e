// Cuts drawings into sprites.
//
// In an ".svg" file each group with an id is a sprite of that name, as large as the group: begin it with a rectangle
// without a colour to say its size. "data-border" makes it a nine-slice: left, top, right and bottom border. A file without
// such groups is one sprite with the name of the file. One unit is one pixel; "data-scale" on the svg element makes it more.
#pragma once

#include <string>
#include <vector>

namespace packer {

struct MadeFile {
    std::string name;  // with its ending
    std::string bytes;
};

// Throws a std::runtime_error that says what is wrong with the drawing.
std::vector<MadeFile> CutSprites(const std::string& svg, const std::string& fileName);

}  // namespace packer
