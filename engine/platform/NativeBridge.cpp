/*
 * Hands native calls to the bridge in use, at first one that does nothing. `current` is never
 * null, but it doesn't own its bridge, which must therefore live until Use sets another.
 */
#include "engine/platform/NativeBridge.h"

#include "engine/core/Log.h"

namespace engine {

namespace {

bool logsCalls = false;

class NullBridge final : public NativeBridge {
public:
    NativeValue Call(const NativeCall& call) override {
        if (logsCalls) Log::Info("no native side for {}", call.Text());
        return {};
    }
};
NullBridge nullBridge;
NativeBridge* current = &nullBridge;

// The plain overloads win over the template, which is left with bool and the numbers.
struct ToText {
    std::string operator()(std::monostate) const { return "none"; }
    std::string operator()(const std::string& text) const { return '"' + text + '"'; }
    template <class Number>
    std::string operator()(Number number) const {
        return fmt::format("{}", number);
    }
};

}  // namespace

std::string NativeCall::Text() const {
    std::string text = target + "." + method + "(";
    for (const NativeValue& argument : arguments) {
        // Compares places, not values, so that equal arguments get their commas too.
        if (&argument != &arguments.front()) text += ", ";
        text += std::visit(ToText{}, argument);
    }
    return text + ")";
}

NativeBridge& NativeBridge::Current() {
    return *current;
}
bool NativeBridge::Exists() {
    return current != &nullBridge;
}
void NativeBridge::Use(NativeBridge* bridge) {
    current = bridge ? bridge : &nullBridge;
}
void NativeBridge::LogCalls(bool on) {
    logsCalls = on;
}

NativeValue RecordingNativeBridge::Call(const NativeCall& call) {
    // Kept before it is answered, so a call whose answer throws is recorded as well.
    calls.push_back(call);
    return answer ? answer(call) : NativeValue{};
}

}  // namespace engine
