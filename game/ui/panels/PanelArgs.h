// PanelArgs: what a panel is opened with: values of any kind, in the order that the panel's GetArgs tells.
//
//     PanelArgs args(PanelId::UiCanvas_Home, 3);
//     args.Get<int>(1)        3
//     args.Get<int>(2, -1)    -1, for there is none
#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

namespace game {

class BundleAssetLoad;

class PanelArgs {
public:
    PanelArgs() = default;
    template <class... Values>
    requires(sizeof...(Values) > 0 &&
             !(std::is_same_v<std::decay_t<Values>, PanelArgs> || ...)) explicit PanelArgs(Values&&... given) {
        (Add(std::forward<Values>(given)), ...);
    }

    bool IsEmpty() const { return values.empty(); }
    size_t Count() const { return values.size(); }
    // `otherwise` when there is no such value, or it is of another type. Texts are std::string.
    template <class T>
    T Get(size_t index, T otherwise = {}) const {
        auto* value = index < values.size() ? std::any_cast<T>(&values[index]) : nullptr;
        return value ? *value : otherwise;
    }

private:
    template <class Value>
    void Add(Value&& value) {
        if constexpr (std::is_convertible_v<Value, std::string_view>)
            values.emplace_back(std::string(value));
        else
            values.emplace_back(std::forward<Value>(value));
    }

    std::vector<std::any> values;
};

// Content that a panel needs when it opens, mostly pictures. An empty place counts as loaded.
using PanelLoads = std::vector<std::shared_ptr<BundleAssetLoad>>;

}  // namespace game
