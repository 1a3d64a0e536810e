// Component: what a node can do. Games derive from it and override the hooks they need.
//
// For an activated subtree, a copy or a root of a scene, first every OnCreate runs (parents first, components in their
// order), then every OnEnable; then the scene's next root follows. OnStart comes before the next phase of the frame. Hooks go
// on at time scale 0. An exception that leaves a hook is logged, and everybody else's hooks run.
#pragma once

#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Object.h"

namespace engine {

class ComponentType;
class Node;

class Component : public Object {
public:
    Node* node = nullptr;  // set for life by the node that it is added to

    // Its stored fields were set from outside: it is new, a copy, read from a file or posed by a clip. The earliest hook
    // of all; it runs on inactive nodes and in templates too, and before references into a copied tree are set.
    virtual void OnFieldsSet() {}
    // Once, in the call that makes it on an active node, else when the node is first active.
    virtual void OnCreate() {}
    // Each time that node and component become active and enabled.
    virtual void OnEnable() {}
    // Once, before the first frame hook.
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDrawGui() {}
    // Each time that being active and enabled ends.
    virtual void OnDisable() {}
    // Once, if OnCreate ran.
    virtual void OnDestroy() {}
    // The node has another parent, or its own place among its siblings changed. A world place that is kept is put back
    // after this.
    virtual void OnParentChanged() {}

    // A disabled component keeps its operations; only its hooks stop.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    bool IsActiveAndEnabled() const;

    const ComponentType& Type() const { return *type; }

    // What a component has in common with its node, for short.
    template <class T>
    T* Get() const;  // defined in Node.h, which all that uses components includes
    const std::string& NodeName() const;

private:
    friend class ComponentType;
    friend class Node;
    friend class NodeCopier;
    friend class World;
    friend void DestroyNow(Node*);
    friend void DestroyNow(Component*);
    enum class State : uint8_t { New, Created, Destroyed };

    const ComponentType* type = nullptr;
    State state = State::New;
    bool enabled = true;
    bool hooked = false;  // its OnEnable ran, and no OnDisable since
    bool started = false;
    bool awaitsStart = false;
};

}  // namespace engine
