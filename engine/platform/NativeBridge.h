// The way to code that a phone's system or a publisher brings along. There is none on the desktop: objects exist, and
// their calls do nothing and give false, 0 or "". Main thread.
//
//     NativeObject activity = NativeObject("com.host.Player").StaticField("currentActivity");
//     activity.Call("SendAction", 11, "");
//     bool hasVideo = activity.Call<bool>("hasVideo");
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {

using NativeValue = std::variant<std::monostate, bool, int, int64_t, float, std::string>;

struct NativeCall {
    std::string target;  // the class, or its static field: "com.host.Player.currentActivity"
    std::string method;
    std::vector<NativeValue> arguments;

    std::string Text() const;  // "com.host.Player.currentActivity.SendAction(11, "")"
};

class NativeBridge {
public:
    virtual ~NativeBridge() = default;
    virtual NativeValue Call(const NativeCall& call) = 0;

    static NativeBridge& Current();
    // Whether there is a native side at all.
    static bool Exists();
    // None: back to the one that does nothing.
    static void Use(NativeBridge* bridge);
    // Whether the one that does nothing writes each call to the log.
    static void LogCalls(bool on);
};

class NativeObject {
public:
    explicit NativeObject(std::string_view className) : path(className) {}
    NativeObject StaticField(std::string_view name) const { return NativeObject(path + "." + std::string(name)); }

    // An instance method, or a static one of its class. A result of another kind than asked for reads as false, 0, "".
    template <class Result = void, class... Arguments>
    Result Call(std::string_view method, const Arguments&... arguments) const {
        NativeValue result = NativeBridge::Current().Call({path, std::string(method), {ToValue(arguments)...}});
        if constexpr (!std::is_void_v<Result>) {
            auto* value = std::get_if<Result>(&result);
            return value ? std::move(*value) : Result{};
        }
    }

private:
    template <class T>
    static NativeValue ToValue(const T& value) {
        if constexpr (std::is_convertible_v<T, std::string_view>)
            return std::string(std::string_view(value));
        else
            return value;
    }

    std::string path;
};

// Keeps the calls made during its life, answers them, and throws if `answer` does. For tests.
class RecordingNativeBridge final : public NativeBridge {
public:
    RecordingNativeBridge() { Use(this); }
    ~RecordingNativeBridge() override { Use(nullptr); }
    NativeValue Call(const NativeCall& call) override;

    std::vector<NativeCall> calls;
    std::function<NativeValue(const NativeCall&)> answer;
};

}  // namespace engine
