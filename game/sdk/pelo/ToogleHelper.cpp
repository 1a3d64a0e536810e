/*
 * Flips IsSelected at each click and shows or hides the nodes before the event goes out, so
 * listeners find the new state in place. References left empty are skipped.
 */
#include "game/sdk/pelo/ToogleHelper.h"

#include "game/sdk/pelo/ClientEventDispatcher.h"

namespace game {

void ToogleHelper::OnStart() {
    if (BtnToggle)
        BtnToggle->onClick.Add([self = Ref<ToogleHelper>(this)] {
            if (self) self->Toggle();
        });
}

void ToogleHelper::Toggle() {
    IsSelected = !IsSelected;
    Refresh();
    ClientEventDispatcher::Instance().DispatchEvent(IsSelected ? ClientEventId::SelectVideo : ClientEventId::SelectNoVideo, {});
}

void ToogleHelper::Refresh() {
    if (BtnClaim) BtnClaim->SetActive(IsSelected);
    if (ObjSign) ObjSign->SetActive(IsSelected);
    if (BtnClose) BtnClose->SetActive(!IsSelected);
}

}  // namespace game
