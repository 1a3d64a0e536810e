// PackagedAsset: the base of configurations of which the program brings one, at T::LOAD_PATH in its built-in folder.
#pragma once

#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/core/FieldTypes.h"
#include "engine/core/Log.h"
#include "game/foundation/Namespace.h"

namespace game {

template <class T>
class PackagedAsset : public Asset {
public:
    // Read when it is first asked for, and kept. Where there is no readable one, the defaults hold.
    static T& Instance() {
        static std::shared_ptr<T> instance;
        if (!instance) instance = Assets::BuiltIn().Read<T>(std::string(T::LOAD_PATH) + ".asset");
        if (!instance) {
            engine::Log::Info("there is no {}: its defaults hold", T::LOAD_PATH);
            instance = std::make_shared<T>();
        }
        return *instance;
    }
};

}  // namespace game
