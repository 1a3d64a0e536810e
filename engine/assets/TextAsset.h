// TextAsset: the content of a ".txt" file, UTF-8.
#pragma once

#include <string>

#include "engine/core/Asset.h"

namespace engine {

class TextAsset final : public Asset {
public:
    std::string text;

    std::string KindName() const override { return "Text"; }
};

}  // namespace engine
