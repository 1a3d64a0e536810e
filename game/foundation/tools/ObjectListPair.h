// The register of single instances and of objects that outlive their scene, so that all can be released at once.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class IRegisteredSingleton {
public:
    virtual ~IRegisteredSingleton() = default;
    virtual void Release() = 0;
};

class ObjectListPair {
public:
    static void Register(std::shared_ptr<IRegisteredSingleton> singleton) { singletons.push_back(std::move(singleton)); }
    // The object survives scene changes from now on.
    static void Register(Node* node);
    static void ReleaseAll();
    // Lets go of all content that nobody uses.
    static void UnloadUnused();

    static inline std::vector<std::shared_ptr<IRegisteredSingleton>> singletons;
    static inline std::vector<Ref<Node>> persistentObjects;
};

}  // namespace game
