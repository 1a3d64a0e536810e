// DemoPanel: a page of the demo, which shows what the second publisher's SDK does at the touch of a button. Results stand in the
// log.
#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "game/sdk/pelo/PeloSDKManager.h"

namespace game::PeloSDK {

class DemoPanel : public Component {
public:
    Ref<Button> Btn_Back;
    FIELDS(Btn_Back)

    void OnStart() override {
        OnClick(Btn_Back, [this] { node->SetActive(false); });
    }

protected:
    static void OnClick(const Ref<Button>& button, std::function<void()> action) {
        if (button) button->onClick.Add(std::move(action));
    }
    static PeloSDKManager& Manager() { return PeloSDKManager::Instance(); }
};

}  // namespace game::PeloSDK
