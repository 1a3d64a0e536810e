// AndroidSdk: the same activity as that of AndroidTalmekPlayerInstance, for code that may be switched off: then calls do nothing
// and give false, 0 or "".
#pragma once

#include <string>

#include "engine/core/Log.h"
#include "game/sdk/AndroidTalmekPlayerInstance.h"
#include "game/sdk/SdkLog.h"

namespace game {

class AndroidSdk {
public:
    // IsEnable is const, so the choice is made once, when the object is created.
    explicit AndroidSdk(bool isEnable = false) : IsEnable(isEnable) {
        if (IsEnable) SdkLog::Log("AndroidSdk instance 创建成功");
    }

    const bool IsEnable;
    const NativeObject AndroidJavaClass{AndroidTalmekPlayerInstance::ANDROID_JAVE_CLASS_NAME};
    // Taken from AndroidJavaClass, which must therefore stay declared before it: members are
    // initialised in the order of their declaration. Both are looked up even when calls are
    // switched off.
    const NativeObject AndroidJavaObject = AndroidJavaClass.StaticField("currentActivity");

    template <class... Arguments>
    void Call(const std::string& methodName, const Arguments&... arguments) const {
        // A fourth argument stops the build instead of failing at run time.
        static_assert(sizeof...(arguments) <= 3);
        if (IsEnable) AndroidJavaObject.Call(methodName, arguments...);
    }
    template <class... Arguments>
    void CallStatic(const std::string& methodName, const Arguments&... arguments) const {
        // Takes the same way as Call, so it reaches the activity object and obeys IsEnable too.
        Call(methodName, arguments...);
    }
    template <class Result, class... Arguments>
    Result CallReturn(const std::string& methodName, const Arguments&... arguments) const {
        static_assert(sizeof...(arguments) <= 1);
        return IsEnable ? AndroidJavaObject.Call<Result>(methodName, arguments...) : Result{};
    }
    static void DebugLog(const std::string& log) { engine::Log::Info("@@##orvanesdk:{}", log); }
};

}  // namespace game
