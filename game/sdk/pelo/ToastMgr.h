// ToastMgr: a panel of the scene with a short message, such as that there is no advertisement. The panel closes by itself.
//
//     ToastMgr::Show("暂时没有广告！");
#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "game/foundation/tools/SingletonComponent.h"

namespace game {

class ToastMgr final : public SingletonComponent<ToastMgr> {
public:
    Ref<Label> toastText;
    Ref<Node> panel;
    FIELDS(toastText, panel)

    // Any thread. The message appears with the next actions of the main thread.
    static void Show(std::string message);
};

}  // namespace game
