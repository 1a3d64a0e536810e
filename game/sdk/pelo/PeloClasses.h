// PeloClasses: classes that a build may bring along for the second publisher, by their names.
//
//     PeloClasses<PeloSDKInterface>::Register<WXInterfaceMini>("WXInterfaceMini");
//     auto made = PeloClasses<PeloSDKInterface>::Make("WXInterfaceMini");
#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>

namespace game {

template <class Base>
class PeloClasses {
public:
    template <std::derived_from<Base> T>
    static void Register(const std::string& name) {
        classes[name] = [] { return std::make_unique<T>(); };
    }
    // Throws a std::runtime_error for a name that nobody has registered.
    static std::unique_ptr<Base> Make(const std::string& name) {
        const auto found = classes.find(name);
        if (found == classes.end()) throw std::runtime_error("there is no class " + name);
        return found->second();
    }

private:
    static inline std::map<std::string, std::function<std::unique_ptr<Base>()>> classes;
};

}  // namespace game
