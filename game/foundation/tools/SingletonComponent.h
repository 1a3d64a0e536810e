// The base of components of which the scenes hold one. Any further one removes itself when it comes to life.
//
//     class GameSetting : public SingletonComponent<GameSetting> { ... };
#pragma once

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/foundation/Namespace.h"

namespace game {

template <class T>
class SingletonComponent : public Component {
public:
    // Never none: one that is missing is made, with an error in the log.
    static T* Instance() {
        if (!instance) instance = World::First<T>();
        if (!instance) {
            const std::string& name = ComponentType::Of<T>().FullName();
            engine::Log::Error("{}is nothing", name);
            instance = Node::Make(name)->template Add<T>();
        }
        return instance.Get();
    }

    void OnCreate() override { CheckInstance(); }

protected:
    bool CheckInstance() {
        if (Instance() == this) return true;
        Destroy(this);
        return false;
    }

private:
    static inline Ref<T> instance;
};

}  // namespace game
