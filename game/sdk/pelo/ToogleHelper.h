// ToogleHelper: a button with two states, by which a player asks for a video or does without. It tells of each change as
// the client event SelectVideo or SelectNoVideo.
#pragma once

#include "engine/ui/Button.h"
#include "game/foundation/Namespace.h"

namespace game {

class ToogleHelper final : public Component {
public:
    Ref<Node> BtnClaim, BtnClose;  // seen while it is selected, and while it isn't
    Ref<Button> BtnToggle;
    Ref<Node> ObjSign;  // seen while it is selected
    bool IsSelected = false;
    FIELDS(BtnClaim, BtnClose, BtnToggle, ObjSign, IsSelected)

    bool GetIsSelected() const { return IsSelected; }

    void OnEnable() override { Refresh(); }
    void OnStart() override;

private:
    void Toggle();
    void Refresh();
};

}  // namespace game
