// What World keeps. Only the sources of this folder include it.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/World.h"

namespace engine {

// The components that take part in one phase, by order and age. Those that join or leave while it runs neither
// disturb it nor get a turn in it.
class HookList {
public:
    void Add(Component* component);
    void Remove(Component* component);
    void Run(void (Component::*hook)(), std::string_view hookName);

private:
    struct Entry {
        int order, id;
        Component* component;  // none: has left
        auto Rank() const { return std::pair(order, id); }
    };
    void Settle();

    std::vector<Entry> entries, joining;
    bool hasLeavers = false;
};

struct World::State {
    std::vector<Node*> roots;
    std::vector<Ref<Node>> moved;

    HookList updates, lateUpdates, guis;
    std::vector<Ref<Component>> awaitingStart;

    struct Doomed {
        Ref<Node> node;
        Ref<Component> component;
        double due;
    };
    std::vector<Doomed> doomed;
    std::vector<Object*> ended;  // their memory goes at the end of the frame
    void (*whenEnded)(const Component&) = nullptr;
    bool quitting = false;

    void Start();  // the OnStart hooks that are due
    void DestroyDoomed();
};

// What leaves the hook is logged with its name, and the caller goes on.
void RunHook(Component& component, void (Component::*hook)(), std::string_view hookName);

}  // namespace engine
