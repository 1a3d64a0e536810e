// MissionStars: the three stars of a mission, won or not.
#pragma once

#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "game/foundation/Namespace.h"

namespace game {

class MissionStars final : public Component {
public:
    std::vector<Ref<ClipPlayer>> Won;  // seen once it is won; its clip is how it lands
    FIELDS(Won)

    void Show(int count) {
        for (size_t i = 0; i < Won.size(); i++) Won[i]->node->SetActive(static_cast<int>(i) < count);
    }
    // The last of them lands only now.
    void Land(int count) {
        Show(count);
        if (count > 0 && count <= static_cast<int>(Won.size())) Won[count - 1]->Play();
    }
};

}  // namespace game
