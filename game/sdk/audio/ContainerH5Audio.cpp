/*
 * Turns calls on the player into commands for the container's script: a word from H5AudioStrings
 * and the JSON that belongs to it. Command builds that JSON and hands it to _talmekToJs, which
 * Init must have set before. What becomes of a pre-download is told later: a handler is registered
 * under an id, the id travels with the command, and OnPreDownloadAudioFilesCallBack runs the
 * handler by it.
 */
#include "game/sdk/audio/ContainerH5Audio.h"

#include "engine/scene/World.h"
#include "game/sdk/CallBackHandler.h"
#include "game/sdk/Extension.h"

namespace game {

namespace {

class PreDownloadAudioFilesResultHandler final : public CallBackHandler {
public:
    // The any_cast in OnExecute asks for exactly this type; another one in the std::any throws
    // std::bad_any_cast.
    struct ResultData {
        bool Success;
        std::string Error;
    };

    PreDownloadAudioFilesResultHandler(SdkAction success, SdkFailure fail)
        : _success(std::move(success)), _fail(std::move(fail)) {}

protected:
    void OnExecute(const std::any& data) override {
        const auto& result = std::any_cast<const ResultData&>(data);
        // Either callback may be empty and is then skipped.
        if (result.Success && _success) _success();
        if (!result.Success && _fail) _fail(result.Error);
    }

private:
    const SdkAction _success;
    const SdkFailure _fail;
};

JsonList ToList(const H5AudioUrls& urls) {
    return {urls.begin(), urls.end()};
}

}  // namespace

void ContainerH5Audio::Init(IH5AudioTalmekToJs* talmekToJs) {
    _talmekToJs = talmekToJs;
    try {
        _talmekToJs->JS_CallMethod(H5AudioStrings::INIT, "");
    } catch (...) {
        // CreateInstance can't return the player now, so its node goes, and the player with it;
        // nothing but the rethrow may follow.
        DestroyNow(node);
        throw;
    }
}

void ContainerH5Audio::Command(const char* method, std::initializer_list<JsonMap::Entry> members) {
    OrbJsonObject payload;
    for (const auto& [name, value] : members) payload[name] = value;
    _talmekToJs->JS_CallMethod(method, payload.ToJson());
}

void ContainerH5Audio::PreDownloadAudioFiles(const H5AudioUrls& urls, SdkAction success, SdkFailure fail) {
    // Registered before the command goes out, since the script needs the id to answer.
    const auto& reply = CallBackHandler::Make<PreDownloadAudioFilesResultHandler>(std::move(success), std::move(fail));
    Command(H5AudioStrings::PRE_DOWNLOAD_AUDIO_FILES,
            {{H5AudioStrings::urls, ToList(urls)}, {H5AudioStrings::call_back_id, reply.id}});
}

void ContainerH5Audio::OnPreDownloadAudioFilesCallBack(const std::string& json) {
    OrbJsonObject reply = OrbJsonObject::FromJson(json);
    const int64_t id = Extension::ToOrbLong(reply[H5AudioStrings::call_back_id]);
    const bool success = Extension::ToOrbBool(reply[H5AudioStrings::success]);
    // The text is fixed and goes along on success too, where the handler doesn't look at it.
    CallBackHandler::Run(id, PreDownloadAudioFilesResultHandler::ResultData{success, "js 端发生错误，请留意console 信息"});
}

void ContainerH5Audio::PrepareAudioInstance(const std::vector<H5AudioPrepareData>& options) {
    JsonList list;
    for (const H5AudioPrepareData& option : options) {
        JsonMap entry;
        entry["url"] = option.url;
        entry["isLong"] = option.isLong;
        list.emplace_back(std::move(entry));
    }
    Command(H5AudioStrings::PREPARE_AUDIO_INSTANCE, {{H5AudioStrings::options, std::move(list)}});
}

void ContainerH5Audio::ClearCacheAudioFiles(const H5AudioUrls& ignores) {
    Command(H5AudioStrings::CLEAR_CACHE_AUDIO, {{H5AudioStrings::ignores, ToList(ignores)}});
}

void ContainerH5Audio::SetVolume(const std::string& url, float volume) {
    // Widened to double for the JSON: 0.5f stays exactly 0.5, while 0.1f becomes about
    // 0.1000000015.
    Command(H5AudioStrings::SET_VOLUME, {{H5AudioStrings::url, url}, {H5AudioStrings::volume, double{volume}}});
}

void ContainerH5Audio::SetLoop(const std::string& url, bool loop) {
    Command(H5AudioStrings::SET_LOOP, {{H5AudioStrings::url, url}, {H5AudioStrings::loop, loop}});
}

void ContainerH5Audio::Seek(const std::string& url, float position) {
    Command(H5AudioStrings::SEEK, {{H5AudioStrings::url, url}, {H5AudioStrings::position, double{position}}});
}

}  // namespace game
