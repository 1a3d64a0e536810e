// ScreenTools: what every screen does all the time. Panels have it, the top bar, and the handler of events.
#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class DataHandler;
class GUIPanels;

class ScreenTools {
public:
    static GUIPanels& Panels();
    static DataHandler& Data();

    // A part that the template leaves out is left alone.
    static void Write(const Ref<Label>& label, std::string text);
    static void Show(Node* part, bool visible);
    static void Show(const Ref<Node>& part, bool visible) { Show(part.Get(), visible); }
    template <class T>
    static void Show(const Ref<T>& component, bool visible) {
        if (component) Show(component->node, visible);
    }
};

}  // namespace game
