// The base of classes with one instance, which is made when it is first asked for.
//
//     class ClientEventDispatcher : public LazySingleton<ClientEventDispatcher> { ... };
//     ClientEventDispatcher::Instance().Send(event);
#pragma once

#include <memory>

#include "game/foundation/tools/ObjectListPair.h"

namespace game {

template <class T>
class LazySingleton : public IRegisteredSingleton {
public:
    static T& Instance() {
        if (!instance) {
            instance = std::make_shared<T>();
            instance->OnCreated();
            ObjectListPair::Register(instance);
        }
        return *instance;
    }
    // The next call of Instance makes a new one. The register keeps the old one until all are released.
    void Release() override { instance = nullptr; }

protected:
    virtual void OnCreated() {}

private:
    static inline std::shared_ptr<T> instance;
};

}  // namespace game
