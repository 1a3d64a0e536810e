// OtherPanel: the demo's archive, events, texts and other games.
#pragma once

#include "game/sdk/pelo/demo/DemoPanel.h"

namespace game::PeloSDK {

class OtherPanel final : public DemoPanel {
public:
    Ref<Button> Btn_GetObbDownloadUrl, Btn_BlockdWords, Btn_SaveGame, Btn_LoadGame, Btn_UmcustomEvent, Btn_UmcustomEvents,
        Btn_GetChannelvalue, Btn_ClearGameData, Btn_SelectmutualPush, Btn_CentermutualPush, Btn_HiddenMutualPush;
    FIELDS_OF(DemoPanel, Btn_GetObbDownloadUrl, Btn_BlockdWords, Btn_SaveGame, Btn_LoadGame, Btn_UmcustomEvent,
              Btn_UmcustomEvents, Btn_GetChannelvalue, Btn_ClearGameData, Btn_SelectmutualPush, Btn_CentermutualPush,
              Btn_HiddenMutualPush)

    // And shows its first page.
    void OnStart() override;
};

}  // namespace game::PeloSDK
