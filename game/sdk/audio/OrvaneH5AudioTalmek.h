// OrvaneH5AudioTalmek: plays sounds of the web on this machine. Each is downloaded once, into a folder of the persistent data.
//
// The cache may be lost or damaged at any time: a file is there whole or not at all, and one that can't be played is downloaded
// again. Only what is a sound is kept.
#pragma once

#include <map>
#include <set>

#include "engine/routine/Routine.h"
#include "game/sdk/audio/H5AudioDownloadTask.h"
#include "game/sdk/audio/H5AudioInstance.h"
#include "game/sdk/audio/IOrvaneH5Audio.h"

namespace game {

// Queue: what only the decoders of phones understand. It is kept, and stays silent here.
ENGINE_ENUM(H5AudioType, int32_t, Mpeg, Wav, Queue)

class OrvaneH5AudioTalmek final : public IOrvaneH5Audio {
public:
    static constexpr const char* CACHE_FOLDER_NAME = "_orvane_h5_audio";
    static constexpr int MostDownloads = 6;  // at once; the others wait for their turn

    static OrvaneH5AudioTalmek* CreateInstance();

    std::map<std::string, Ref<H5AudioInstance>> Audios;  // by their addresses
    std::set<std::string> Bgms;                          // what was used as music

    void PreDownloadAudioFiles(const H5AudioUrls& urls, SdkAction success, SdkFailure fail) override;
    void PrepareAudioInstance(const std::vector<H5AudioPrepareData>&) override {}
    void GetCacheSizeAsync(std::function<void(int64_t)> complete) override;
    void ClearCacheAudioFiles(const H5AudioUrls& ignores) override;

    float GetVolume(const std::string& url) override { return Audio(url).GetVolume(); }
    float GetCurrentTime(const std::string& url) override { return Audio(url).GetCurrentTime(); }
    float GetClipLength(const std::string& url) override { return Audio(url).GetClipLength(); }
    void SetVolume(const std::string& url, float volume) override { Audio(url).SetVolume(volume); }
    void SetLoop(const std::string& url, bool loop) override { Audio(url).SetLoop(loop); }
    void Play(const std::string& url) override { Audio(url).Play(); }
    void Pause(const std::string& url) override { Audio(url).Pause(); }
    void Stop(const std::string& url) override { Audio(url).Stop(); }
    void Seek(const std::string& url, float position) override { Audio(url).Seek(position); }
    void Destroy(const std::string& url) override;
    void PlayBgm(const std::string& url) override;
    void StopBgm() override;

    static int64_t GetCacheSize();  // bytes
    static bool HasCacheFilePath(const std::string& url);
    // By the ending of the address. Any other than ".mp3", ".wav" and ".aac" is a std::invalid_argument.
    static H5AudioType GetAudioType(const std::string& url);
    static std::string GetCacheFilePath(const std::string& url);
    // As an address that a request can read.
    static std::string GetCacheFileLoadPath(const std::string& url) { return "file://" + GetCacheFilePath(url); }
    static std::string EncryptMD5(const std::string& text);
    // Whole or not at all. One of the two is called in a later frame.
    static void WriteByteToFileAsync(const std::string& fileName, std::string bytes, SdkAction success, SdkAction fail);

private:
    H5AudioInstance& Audio(const std::string& url);
    // None: it was destroyed, or nobody has used it.
    H5AudioInstance* Find(const std::string& url) const;
    H5AudioDownloadTask& DownloadTask(const std::string& url);
    Routine Download(std::string url);
    void Complete(const std::string& url, bool success, const std::string& error);
    void LoadAfterDownload(const std::string& url);
    void LoadAudioClip(const std::string& url, bool isNew);
    Routine Load(std::string url, bool isNew);

    std::map<std::string, H5AudioDownloadTask> _downloadTask;  // by their addresses
    int running = 0;                                           // of them
};

}  // namespace game
