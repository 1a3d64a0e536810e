// World: all that is alive. The open scene, the nodes that survive scene changes, and what is about to end.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// At the end of the frame; until then the object exists and works. A second call, or one below a node that is to
// be destroyed, does nothing. With a delay in scaled seconds, at the end of the frame in which they have passed.
void Destroy(Node* node);
void Destroy(Component* component);
void Destroy(Node* node, float seconds);
void Destroy(Component* component, float seconds);
// Within the call: hooks run, and every Ref reads as none on return. Memory is released at the end of the frame, so
// the hook or routine that destroyed its own object runs on safely.
//
// What a hook moves out of a tree that ends lives on, so pooled objects can be taken back in OnDestroy. A node with a
// component that has had its own OnDestroy can't leave any more.
void DestroyNow(Node* node);
void DestroyNow(Component* component);

class World {
public:
    // In the order in which they came to the top. Children of other nodes are not listed.
    static const std::vector<Node*>& Roots();
    static Node* Find(std::string_view name);
    static Node* FindTagged(std::string_view tag);
    template <class T>
    static std::vector<T*> All(bool inactiveToo = false);
    template <class T>
    static T* First(bool inactiveToo = false);

    // The whole tree that the node is in survives scene changes from now on.
    static void Persist(Node* node);

    // Watched nodes that moved, lost or gained activity, or changed their layer since the last ClearMoved.
    // Nodes may be listed more than once.
    static const std::vector<Ref<Node>>& Moved();
    static void ClearMoved();

    // True while everything ends because the program does.
    static bool IsQuitting();
    // Ends all nodes with their hooks.
    static void Quit();

    // `work` gets each component right after its end, for what lives inside of one.
    static void WhenEnded(void (*work)(const Component& component));

private:
    friend class Component;
    friend class Frame;
    friend class Node;
    friend class NodeCopier;
    friend class Scenes;
    friend void Destroy(Node*, float);
    friend void Destroy(Component*, float);
    friend void DestroyNow(Node*);
    friend void DestroyNow(Component*);
    struct State;
    static State& Get();

    static void Activate(Node* node, bool value);
    static void Create(Component* component);
    static void Hook(Component* component);
    static void Unhook(Component* component);
    static void End(Component* component);
    static bool HasEnded(const Node* node);
    static void Spare(Node* node);
    static void Bury(Component* component);
    static void Bury(Node* node);
    static void EndScene(bool persistentToo);
    static void Release();
};

template <class T>
std::vector<T*> World::All(bool inactiveToo) {
    std::vector<T*> all;
    for (Node* root : Roots()) {
        std::vector<T*> below = root->GetAllBelow<T>(inactiveToo);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

template <class T>
T* World::First(bool inactiveToo) {
    for (Node* root : Roots())
        if (T* found = root->GetBelow<T>(inactiveToo)) return found;
    return nullptr;
}

}  // namespace engine
