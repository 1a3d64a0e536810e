// ClickArgument: what a button's listener offers, so that copies of one button can say who they are, and which is chosen.
#pragma once

#include <string>

namespace game {

class ClickArgument {
public:
    virtual ~ClickArgument() = default;
    virtual void SetClickArgument(const std::string& argument) = 0;
    virtual void SetChosen(bool chosen) = 0;
};

}  // namespace game
