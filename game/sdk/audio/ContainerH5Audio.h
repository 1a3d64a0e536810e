// ContainerH5Audio: what the players in the containers of mini-games have in common. They play nothing themselves: each call
// becomes a command for the container's script, which answers by name to the node "_ORVANE_H5_AUDIO".
#pragma once

#include "game/sdk/OrbJson.h"
#include "game/sdk/audio/H5AudioStrings.h"
#include "game/sdk/audio/IH5AudioTalmekToJs.h"
#include "game/sdk/audio/IOrvaneH5Audio.h"

namespace game {

class ContainerH5Audio : public IOrvaneH5Audio {
public:
    OPERATIONS(OnPreDownloadAudioFilesCallBack)

    // Throws, and leaves nothing behind, when there is no script. `talmekToJs` must outlive the player.
    template <class Player>
    static Player* CreateInstance(IH5AudioTalmekToJs* talmekToJs) {
        auto* player = Node::Make("_ORVANE_H5_AUDIO")->Add<Player>();
        player->Init(talmekToJs);
        return player;
    }

    void PreDownloadAudioFiles(const H5AudioUrls& urls, SdkAction success, SdkFailure fail) override;
    void PrepareAudioInstance(const std::vector<H5AudioPrepareData>& options) override;
    void ClearCacheAudioFiles(const H5AudioUrls& ignores) override;

    float GetVolume(const std::string& url) override { return _talmekToJs->JS_GetVolume(url); }
    float GetCurrentTime(const std::string& url) override { return _talmekToJs->JS_GetCurrentTime(url); }
    float GetClipLength(const std::string& url) override { return _talmekToJs->JS_GetClipLength(url); }
    void SetVolume(const std::string& url, float volume) override;
    void SetLoop(const std::string& url, bool loop) override;
    void Play(const std::string& url) override { Command(H5AudioStrings::PLAY, url); }
    void Pause(const std::string& url) override { Command(H5AudioStrings::PAUSE, url); }
    void Stop(const std::string& url) override { Command(H5AudioStrings::STOP, url); }
    void Seek(const std::string& url, float position) override;
    void Destroy(const std::string& url) override { Command(H5AudioStrings::DESTROY, url); }
    void PlayBgm(const std::string& url) override { Command(H5AudioStrings::PLAY_BGM, url); }
    void StopBgm() override { _talmekToJs->JS_CallMethod(H5AudioStrings::STOP_BGM, ""); }

    void OnPreDownloadAudioFilesCallBack(const std::string& json);

protected:
    void Command(const char* method, std::initializer_list<JsonMap::Entry> members);
    void Command(const char* method, const std::string& url) { Command(method, {{H5AudioStrings::url, url}}); }

    IH5AudioTalmekToJs* _talmekToJs = nullptr;

private:
    void Init(IH5AudioTalmekToJs* talmekToJs);
};

}  // namespace game
