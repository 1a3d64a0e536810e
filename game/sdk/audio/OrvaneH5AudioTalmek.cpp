/*
 * Plays sounds of the web with the engine's own audio, from files in a cache folder named by the
 * MD5 of the address. Audio finds or makes the instance for an address. A cached file goes
 * straight to Load; otherwise Download fetches, tests and stores it, and Complete tells those who
 * wait, which starts Load. Load decodes the file and binds the clip. Routines do the waiting and
 * workers the decoding and writing, so an instance may be gone after a wait and is looked up again
 * by its address.
 */
#include "game/sdk/audio/OrvaneH5AudioTalmek.h"

#include <filesystem>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/Workers.h"
#include "engine/scene/World.h"
#include "game/foundation/tools/StringTools.h"
#include "game/sdk/audio/H5AudioPreDownloadInstance.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr float DownloadLimit = 120;  // seconds: music, on a slow line

std::string CacheFolder() {
    return Application::PersistentFolder() + "/" + OrvaneH5AudioTalmek::CACHE_FOLDER_NAME;
}

// Links are not followed: what they lead to is not ours.
std::vector<fs::path> CacheFiles() {
    std::vector<fs::path> files;
    std::error_code error;
    if (fs::is_symlink(CacheFolder(), error)) return files;
    // An error ends the walk and keeps what was found so far; a missing folder gives an empty
    // list. symlink_status looks at the link itself, so a link to a folder is listed like a file,
    // and Remove takes the link, not its target.
    for (fs::recursive_directory_iterator entry(CacheFolder(), error), end; !error && entry != end; entry.increment(error))
        if (std::error_code unknown; !fs::is_directory(entry->symlink_status(unknown))) files.push_back(entry->path());
    return files;
}

void Remove(const fs::path& file) {
    std::error_code error;
    fs::remove(file, error);
}

// What follows the path may tell who the player is.
std::string Shown(const std::string& url) {
    return url.substr(0, url.find('?'));
}

// A sound while a worker decodes it. Routines wait for it, and may end before it.
struct Decoding {
    std::string content, error;
    std::shared_ptr<AudioClip> clip;
    bool isDone = false;

    // The two functions below share ownership with the routine, so the worker can finish even when
    // the routine has ended. The content is moved into the clip, so it can be decoded once.
    static std::shared_ptr<Decoding> Start(std::string content) {
        auto decoding = std::make_shared<Decoding>();
        decoding->content = std::move(content);
        auto decode = [decoding] {
            try {
                decoding->clip = std::make_shared<AudioClip>(std::move(decoding->content));
            } catch (const std::exception& error) {
                decoding->error = error.what();
            }
        };
        // Set after decode has returned, so clip and error are final when a routine sees it.
        Workers::Run(decode, [decoding] { decoding->isDone = true; });
        return decoding;
    }
};

}  // namespace

OrvaneH5AudioTalmek* OrvaneH5AudioTalmek::CreateInstance() {
    std::error_code error;
    fs::create_directories(CacheFolder(), error);
    for (const fs::path& file : CacheFiles())
        if (file.extension() == ".part") Remove(file);  // the program ended while it was written
    return Node::Make("OrvaneH5AudioTalmek")->Add<OrvaneH5AudioTalmek>();
}

// ---------------------------------------------------------------------------------------------------- sounds

H5AudioInstance* OrvaneH5AudioTalmek::Find(const std::string& url) const {
    const auto found = Audios.find(url);
    return found == Audios.end() ? nullptr : found->second.Get();
}

H5AudioInstance& OrvaneH5AudioTalmek::Audio(const std::string& url) {
    if (auto* found = Find(url)) return *found;
    auto* made = H5AudioInstance::CreateInstance(url, node);
    // Entered before loading starts, because Load finds the instance through this map.
    Audios[url] = made;
    if (HasCacheFilePath(url))
        LoadAudioClip(url, false);
    else
        LoadAfterDownload(url);
    return *made;
}

// A download under way isn't stopped: its file still reaches the cache, and Load then finds no
// instance to bind to.
void OrvaneH5AudioTalmek::Destroy(const std::string& url) {
    Bgms.erase(url);
    if (auto* audio = Find(url)) audio->DestroyInstance();
    Audios.erase(url);
}

void OrvaneH5AudioTalmek::PlayBgm(const std::string& url) {
    if (Bgms.insert(url).second) Audio(url).SetLoop(true);
    // Music that already plays isn't started over. When A is still loading and B is asked for, A
    // loses its queued Play, so only B sounds once both have come.
    for (const std::string& bgm : Bgms) {
        auto* audio = Find(bgm);
        if (!audio) continue;
        if (bgm == url) {
            if (!audio->IsPlaying()) audio->Play();
        } else {
            audio->ForgetToPlay();
            if (audio->IsPlaying()) audio->Stop();
        }
    }
}

void OrvaneH5AudioTalmek::StopBgm() {
    // Music still loading gets its Stop queued behind the Play, and is silent when the queue has
    // run.
    for (const std::string& bgm : Bgms) Audio(bgm).Stop();
}

// ---------------------------------------------------------------------------------------------------- loading

void OrvaneH5AudioTalmek::LoadAfterDownload(const std::string& url) {
    DownloadTask(url).OnSuccessEvent.Subscribe([this, url] { LoadAudioClip(url, true); });
}

void OrvaneH5AudioTalmek::LoadAudioClip(const std::string& url, bool isNew) {
    Routines().Start(Load(url, isNew), {.owner = this});
}

// `url` is a copy, as the routine outlives the caller's string. `isNew` limits the attempts: a
// cached file that fails is removed and downloaded once more, and that load runs with isNew true,
// so a second failure ends it.
Routine OrvaneH5AudioTalmek::Load(std::string url, bool isNew) {
    const H5AudioType type = GetAudioType(url);
    HttpRequest request(GetCacheFileLoadPath(url));
    request.readableFolder = CacheFolder();
    request.Start();
    co_await Until([&request] { return request.IsDone(); });
    std::string error = request.reply.error;
    if (error.empty()) {
        const auto decoding = Decoding::Start(std::move(request.reply.body));
        co_await Until([decoding] { return decoding->isDone; });
        error = decoding->error;
        auto* audio = Find(url);
        // During the waits Destroy may have taken the instance, or another Load may have bound its
        // clip.
        if (decoding->clip && audio && !audio->IsReady()) audio->BindClip(decoding->clip);
    }
    if (error.empty()) co_return;

    Log::Error("音频加载失败...{} error:{}", Shown(url), error);
    // An .aac file stays in the cache and isn't fetched again; Download doesn't test this type
    // either.
    if (type == H5AudioType::Queue) co_return;
    Remove(GetCacheFilePath(url));
    if (!isNew && Find(url)) LoadAfterDownload(url);
}

// ---------------------------------------------------------------------------------------------------- downloads

H5AudioDownloadTask& OrvaneH5AudioTalmek::DownloadTask(const std::string& url) {
    // Whoever asks for an address already under way joins the same task. The reference holds until
    // Complete takes the task out.
    const auto [task, isNew] = _downloadTask.try_emplace(url);
    if (isNew) Routines().Start(Download(url), {.owner = this});
    return task->second;
}

Routine OrvaneH5AudioTalmek::Download(std::string url) {
    co_await NextFrame();  // whoever has asked for it waits for it by then
    H5AudioType type;
    try {
        type = GetAudioType(url);
    } catch (const std::invalid_argument& error) {
        // Told before the throw, or the waiting listeners would hear nothing and the task would
        // stay in the map, blocking a new attempt.
        Complete(url, false, error.what());
        throw;
    }
    // Nothing waits between this test and the increment, so two routines can't take the same
    // place.
    co_await Until([this] { return running < MostDownloads; });
    running++;
    HttpRequest request(url);
    request.limit = DownloadLimit;
    request.Start();
    co_await Until([&request] { return request.IsDone(); });
    // Only the transfer counts; decoding and writing don't hold up the next download.
    running--;

    HttpReply& reply = request.reply;
    std::string error = reply.error;
    if (reply.result == HttpResult::Done && reply.code != 200) {
        error = fmt::format("下载失败：url:{0}  responseCode：{1}", Shown(url), reply.code);
        Log::Error("{}", error);
        co_return Complete(url, false, error);
    }
    if (reply.result == HttpResult::Done && type != H5AudioType::Queue) {
        // Copied, not moved, because the same bytes are written to the file below.
        const auto decoding = Decoding::Start(reply.body);  // a page may come in the place of a sound
        co_await Until([decoding] { return decoding->isDone; });
        error = decoding->error;
    }
    if (!error.empty()) {
        Log::Error("下载失败：url:{}  error:{}", Shown(url), error);
        co_return Complete(url, false, error);
    }
    // This routine ends before the file is written, and the player may be gone by then; the Ref
    // tells.
    const Ref<OrvaneH5AudioTalmek> self = this;
    auto stored = [self, url] {
        if (self) self->Complete(url, true, "");
    };
    auto refused = [self, url] {
        const std::string text = fmt::format("下载失败：url:{}  error:缓存到本地失败：{}", Shown(url), GetCacheFilePath(url));
        Log::Error("{}", text);
        if (self) self->Complete(url, false, text);
    };
    WriteByteToFileAsync(GetCacheFilePath(url), std::move(reply.body), stored, refused);
}

void OrvaneH5AudioTalmek::Complete(const std::string& url, bool success, const std::string& error) {
    // Taken out before the listeners run, so one that asks for the address again gets a new
    // download instead of this finished task. A second call finds nothing and does nothing.
    const auto task = _downloadTask.extract(url);
    if (task) task.mapped().InvokeComplete(success, error);
}

void OrvaneH5AudioTalmek::PreDownloadAudioFiles(const H5AudioUrls& urls, SdkAction success, SdkFailure fail) {
    H5AudioUrls missing;
    std::ranges::copy_if(urls, std::back_inserter(missing), [](const std::string& url) { return !HasCacheFilePath(url); });
    if (missing.empty()) {
        if (success) success();
        return;
    }
    const auto all = std::make_shared<H5AudioPreDownloadInstance>(missing, std::move(success), std::move(fail));
    // Of three addresses with one cached, two are waited for. The listeners share `all` and so
    // keep it alive; none is called before the loop ends, as Download first waits a frame.
    for (const std::string& url : missing) {
        H5AudioDownloadTask& task = DownloadTask(url);
        task.OnSuccessEvent.Subscribe([all, url] { all->OnDownloadTaskSuccess(url); });
        task.OnFailEvent.Subscribe([all](const std::string& error) { all->OnDownloadTaskFail(error); });
    }
}

// ---------------------------------------------------------------------------------------------------- the cache

void OrvaneH5AudioTalmek::GetCacheSizeAsync(std::function<void(int64_t)> complete) {
    if (complete) complete(GetCacheSize());
}

int64_t OrvaneH5AudioTalmek::GetCacheSize() {
    int64_t size = 0;
    for (const fs::path& file : CacheFiles()) {
        std::error_code error;
        const uintmax_t bytes = fs::is_symlink(file, error) ? 0 : fs::file_size(file, error);
        // On an error file_size returns the largest uintmax_t, which must not be added.
        if (!error) size += static_cast<int64_t>(bytes);
    }
    return size;
}

void OrvaneH5AudioTalmek::ClearCacheAudioFiles(const H5AudioUrls& ignores) {
    std::set<std::string> kept;
    // The files bear hashes, so the addresses are hashed to compare. Sounds already bound play on,
    // as their clips were made from bytes in memory.
    for (const std::string& url : ignores) kept.insert(EncryptMD5(url));
    for (const fs::path& file : CacheFiles())
        if (!kept.contains(file.filename())) Remove(file);
}

bool OrvaneH5AudioTalmek::HasCacheFilePath(const std::string& url) {
    std::error_code error;
    return fs::is_regular_file(GetCacheFilePath(url), error);
}

H5AudioType OrvaneH5AudioTalmek::GetAudioType(const std::string& url) {
    // Query and fragment are cut off first: "a/Song.MP3?v=2.wav" gives ".mp3". An address without
    // an ending throws like an unknown one.
    const std::string ending = ToLower(fs::path(url.substr(0, url.find_first_of("?#"))).extension().string());
    if (ending == ".mp3") return H5AudioType::Mpeg;
    if (ending == ".wav") return H5AudioType::Wav;
    if (ending == ".aac") return H5AudioType::Queue;
    throw std::invalid_argument("只支持格式：mp3,wav,aac");
}

std::string OrvaneH5AudioTalmek::GetCacheFilePath(const std::string& url) {
    // The whole address counts, query included: "a.mp3?v=1" and "a.mp3?v=2" are two files. Another
    // scheme here would leave the files already stored unfound.
    return CacheFolder() + "/" + EncryptMD5(url);
}

std::string OrvaneH5AudioTalmek::EncryptMD5(const std::string& text) {
    return ToLower(StringTools::Md5Hex(text));
}

void OrvaneH5AudioTalmek::WriteByteToFileAsync(const std::string& fileName, std::string bytes, SdkAction success,
                                               SdkAction fail) {
    // Shared by both functions: the worker writes it, and the second function reads it after the
    // write is over.
    const auto isWritten = std::make_shared<bool>(false);
    auto write = [isWritten, fileName, bytes = std::move(bytes)] {
        std::error_code error;
        fs::create_directories(fs::path(fileName).parent_path(), error);
        *isWritten = WriteFile(fileName, bytes);
    };
    Workers::Run(std::move(write), [isWritten, success = std::move(success), fail = std::move(fail)] {
        const auto& told = *isWritten ? success : fail;
        if (told) told();
    });
}

}  // namespace game
