// AndroidTalmekPlayerInstance: the activity of the program on Android, where the publisher's native side has its methods.
// Elsewhere its calls do nothing and give false, 0 or "".
#pragma once

#include <fmt/format.h>

#include <string>
#include <type_traits>
#include <vector>

#include "engine/platform/NativeBridge.h"
#include "game/foundation/Namespace.h"

namespace game {

class AndroidTalmekPlayerInstance {
public:
    static constexpr const char* ANDROID_JAVE_CLASS_NAME = "com.host.Player";

    const NativeObject AndroidJavaClass{ANDROID_JAVE_CLASS_NAME};
    // Must stay declared after AndroidJavaClass, from which it is initialised.
    const NativeObject AndroidJavaObject = AndroidJavaClass.StaticField("currentActivity");

    template <class... Arguments>
    void Call(const std::string& methodName, const Arguments&... arguments) const {
        static_assert(sizeof...(arguments) <= 4);
        // A single argument is not written to the log, since withArguments is true only from two
        // on. The activity gets the original arguments below; the texts made here serve the log
        // alone.
        Note("Call", methodName, sizeof...(arguments) > 1, " ", {ToText(arguments)...});
        AndroidJavaObject.Call(methodName, arguments...);
    }
    template <class... Arguments>
    void CallStatic(const std::string& methodName, const Arguments&... arguments) const {
        static_assert(sizeof...(arguments) <= 3);
        Note("CallStatic", methodName, sizeof...(arguments) > 1, " ", {ToText(arguments)...});
        // Like Call, this goes to the activity object; what differs is the kind named in the log
        // and the limit of three arguments.
        AndroidJavaObject.Call(methodName, arguments...);
    }
    template <class Result, class... Arguments>
    Result CallReturn(const std::string& methodName, const Arguments&... arguments) const {
        static_assert(sizeof...(arguments) <= 2);
        // Here even a single argument is logged. The result is not, so a caller who wants it in
        // the log must write it there.
        Note("CallReturn", methodName, true, "  ", {ToText(arguments)...});
        return AndroidJavaObject.Call<Result>(methodName, arguments...);
    }

private:
    // Messages without their secrets.
    static std::string ToText(const std::string& text);
    // Numbers and bool come here, a bool as "true" or "false"; strings and literals take the
    // overload above.
    template <class Number>
    requires std::is_arithmetic_v<Number>
    static std::string ToText(Number number) { return fmt::format("{}", number); }
    static void Note(const char* kind, const std::string& methodName, bool withArguments, const char* gap,
                     const std::vector<std::string>& arguments);
};

}  // namespace game
