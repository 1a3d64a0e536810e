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
    explicit AndroidSdk(bool isEnable = false) : IsEnable(isEnable) {
        if (IsEnable) SdkLog::Log("AndroidSdk instance 创建成功");
    }

    const bool IsEnable;

    template <class... Arguments>
    void Call(const std::string& methodName, const Arguments&... arguments) const {
        static_assert(sizeof...(arguments) <= 3);
        if (IsEnable) activity.Call(methodName, arguments...);
    }
    template <class... Arguments>
    void CallStatic(const std::string& methodName, const Arguments&... arguments) const {
        Call(methodName, arguments...);
    }
    template <class Result, class... Arguments>
    Result CallReturn(const std::string& methodName, const Arguments&... arguments) const {
        static_assert(sizeof...(arguments) <= 1);
        return IsEnable ? activity.Call<Result>(methodName, arguments...) : Result{};
    }
    static void DebugLog(const std::string& log) { engine::Log::Info("@@##orvanesdk:{}", log); }

private:
    const NativeObject activity =
        NativeObject(AndroidTalmekPlayerInstance::ANDROID_JAVE_CLASS_NAME).StaticField("currentActivity");
};

}  // namespace game
