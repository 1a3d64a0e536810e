// UiCanvas_IntroComic: how it all began, in pictures. Each click shows the next one, the last click closes it.
#pragma once

#include <vector>

#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_IntroComic final : public GUIPanel {
public:
    std::vector<Ref<Node>> ComicImages;  // off at first
    FIELDS_OF(GUIPanel, ComicImages)
    OPERATIONS(PanelClicked)

    void PanelClicked() {
        if (next < ComicImages.size())
            ComicImages[next]->SetActive(true);
        else
            Close(false, false);
        next++;
    }

private:
    size_t next = 0;
};

}  // namespace game
