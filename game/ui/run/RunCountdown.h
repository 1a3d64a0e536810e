// RunCountdown: counts three, two, one before a run goes on. It is off until it begins, and takes touches: they skip it.
// While the player is at another window it waits, and then begins anew.
#pragma once

#include <functional>

#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class RunCountdown final : public Component {
public:
    float AutomaticContinueTime = 3;  // seconds
    bool unscaledTime = false;        // also in a frozen game
    Ref<Label> Number;
    FIELDS(AutomaticContinueTime, unscaledTime, Number)

    void Begin(std::function<void()> atEnd);
    void Stop();
    bool IsRunning() const { return isRunning; }

    void OnUpdate() override;
    void OnDestroy() override { Stop(); }

private:
    void PlaySound(bool on);

    std::function<void()> onEnd;
    bool isRunning = false, waits = false, ownsSound = false;
    float left = 0;
};

}  // namespace game
