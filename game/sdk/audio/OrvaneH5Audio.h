// OrvaneH5Audio: the one door to sounds of the web.
//
//     OrvaneH5Audio& audio = OrvaneH5Audio::Instance();
//     audio.PlayBgm("https://cdn.example.org/harbour.mp3");
//     audio.SetVolume("https://cdn.example.org/harbour.mp3", 0.5f);
//
// In the container of a mini-game its script plays them; everywhere else OrvaneH5AudioTalmek does. The sounds that the game
// brings along don't come this way. Main thread.
#pragma once

#include <stdexcept>

#include "engine/platform/NativeBridge.h"
#include "game/sdk/audio/IH5AudioTalmekToJs.h"
#include "game/sdk/audio/IOrvaneH5Audio.h"

namespace game {

class OrvaneH5Audio final : public IOrvaneH5Audio, public IH5AudioTalmekToJs {
public:
    // Made when it is first asked for, on a node that survives scene changes. Throws a std::runtime_error in a build for a
    // container when its script isn't there; the next access tries again.
    static OrvaneH5Audio& Instance();

    static inline bool LOG_MODE = false;
    static void Log(const std::string& text);

    void PreDownloadAudioFiles(const H5AudioUrls& urls, SdkAction success, SdkFailure fail) override {
        _h5Audio->PreDownloadAudioFiles(urls, std::move(success), std::move(fail));
    }
    void PrepareAudioInstance(const std::vector<H5AudioPrepareData>& options) override {
        _h5Audio->PrepareAudioInstance(options);
    }
    void GetCacheSizeAsync(std::function<void(int64_t)> complete) override { _h5Audio->GetCacheSizeAsync(std::move(complete)); }
    void ClearCacheAudioFiles(const H5AudioUrls& ignores = {}) override { _h5Audio->ClearCacheAudioFiles(ignores); }
    float GetVolume(const std::string& url) override { return _h5Audio->GetVolume(url); }
    float GetCurrentTime(const std::string& url) override { return _h5Audio->GetCurrentTime(url); }
    float GetClipLength(const std::string& url) override { return _h5Audio->GetClipLength(url); }
    void SetVolume(const std::string& url, float volume) override { _h5Audio->SetVolume(url, volume); }
    void SetLoop(const std::string& url, bool loop) override { _h5Audio->SetLoop(url, loop); }
    void Play(const std::string& url) override { _h5Audio->Play(url); }
    void Pause(const std::string& url) override { _h5Audio->Pause(url); }
    void Stop(const std::string& url) override { _h5Audio->Stop(url); }
    void Seek(const std::string& url, float position) override { _h5Audio->Seek(url, position); }
    void Destroy(const std::string& url) override { _h5Audio->Destroy(url); }
    void PlayBgm(const std::string& url) override { _h5Audio->PlayBgm(url); }
    void StopBgm() override { _h5Audio->StopBgm(); }

    // ---- the functions of the container's script. Without one each throws.
    float JS_GetVolume(const std::string& url) override { return Script<float>("OrvaneH5Audio_GetVolume", url); }
    float JS_GetCurrentTime(const std::string& url) override { return Script<float>("OrvaneH5Audio_GetCurrentTime", url); }
    float JS_GetClipLength(const std::string& url) override { return Script<float>("OrvaneH5Audio_GetClipLength", url); }
    int32_t JS_GetCacheSize() override { return Script<int32_t>("OrvaneH5Audio_GetCacheSize"); }
    void JS_CallMethod(const std::string& method, const std::string& json) override {
        Script<void>("OrvaneH5Audio_CallMethod", method, json);
    }

private:
    void Init();

    template <class Result, class... Arguments>
    static Result Script(const std::string& function, const Arguments&... arguments) {
        if (!NativeBridge::Exists()) throw std::runtime_error("找不到：" + function);
        return NativeObject("OrvaneH5Audio").Call<Result>(function, arguments...);
    }

    static inline Ref<OrvaneH5Audio> _instance;
    Ref<IOrvaneH5Audio> _h5Audio;
};

}  // namespace game
