// ObjectAnimation: a short motion of one object, stepped by an ObjectAnimator. It ends with the object.
#pragma once

#include <any>
#include <functional>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ObjectAnimation {
public:
    virtual ~ObjectAnimation() = default;

    Ref<Node> target;

    // For whoever has added the animation; all is cleared after its end. Each one says whether the animation's own work is
    // done too: a step, OnDone, Clean.
    using Callback = std::function<bool(ObjectAnimation&)>;
    Callback customAction, customDone, customClean;
    std::any data;

    int id = 0;               // its own
    double creationTime = 0;  // seconds
    bool done = false;        // at its end
    bool canClean = false;    // and no longer needed

    virtual void Step() = 0;
    virtual void OnDone() {}
    virtual void Clean();

protected:
    void Finish() { done = canClean = true; }

private:
    friend class ObjectAnimator;
    void ResetState();
    void Forget();  // its user

    bool onDoneCalled = false;
};

}  // namespace game
