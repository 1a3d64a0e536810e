// TextLinks: the links in the text beside it lead to the web.
#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Pointer.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class TextId : int32_t;

class TextLinks final : public Component, public ClickTaker {
public:
    // The text of a link, or just the words where there is no such page.
    static std::string Make(TextId words, const std::string& address);

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
