/*
 * Passes the message to the main thread, where the panel is looked up and filled. Without a hook
 * the message is dropped; without a panel or label it is only logged.
 */
#include "game/sdk/pelo/ToastMgr.h"

#include "game/foundation/CoreHooks.h"

namespace game {

void ToastMgr::Show(std::string message) {
    const auto& run = CoreHooks::Get().runOnMainThread;
    if (run)
        run([message = std::move(message)] {
            ToastMgr* toast = Instance();
            if (!toast->panel || !toast->toastText) return engine::Log::Info("[ToastMgr] there is no panel for: {}", message);
            toast->panel->SetActive(true);
            toast->toastText->text = message;
        });
}

}  // namespace game
