// LoginPanel: the demo's player: in, out, or another one.
#pragma once

#include "game/sdk/pelo/demo/DemoPanel.h"

namespace game::PeloSDK {

class LoginPanel final : public DemoPanel {
public:
    Ref<Button> Btn_Login, Btn_Logout, Btn_SwitchAccount;
    FIELDS_OF(DemoPanel, Btn_Login, Btn_Logout, Btn_SwitchAccount)

    void OnStart() override {
        DemoPanel::OnStart();
        OnClick(Btn_Login, [] { Manager().Login(); });
        OnClick(Btn_Logout, [] { Manager().LogOut(); });
        OnClick(Btn_SwitchAccount, [] { Manager().SwitchAccount(); });
    }
};

}  // namespace game::PeloSDK
