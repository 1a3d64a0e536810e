/*
 * Asks the container for its cache size and matches the later answer to the waiting callback by an
 * id, which goes out with the command and comes back in the JSON.
 */
#include "game/sdk/audio/VivoH5Audio.h"

#include "game/sdk/CallBackHandler.h"
#include "game/sdk/Extension.h"

namespace game {

void VivoH5Audio::GetCacheSizeAsync(std::function<void(int64_t)> complete) {
    // The handler has to exist before the command goes out, as its id travels with it.
    const auto& reply = CallBackHandler::Make<GetCacheSizeResultHandler>(std::move(complete));
    Command(H5AudioStrings::GET_CACHE_SIZE, {{H5AudioStrings::call_back_id, reply.id}});
}

void VivoH5Audio::OnGetCacheSizeCallBack(const std::string& json) {
    OrbJsonObject reply = OrbJsonObject::FromJson(json);
    const int64_t id = Extension::ToOrbLong(reply[H5AudioStrings::call_back_id]);
    CallBackHandler::Run(id, ResultData{Extension::ToOrbLong(reply[H5AudioStrings::size])});
}

}  // namespace game
