// H5AudioStrings: the words in which the container's script is told what to do, and those in which it answers.
#pragma once

namespace game {

// ContainerH5Audio sends the commands as the first argument of JS_CallMethod and uses the members
// as keys of the JSON beside them. The script has to know the same words, so one changed here
// alone is no longer understood there.
struct H5AudioStrings {
    // ---- members
    static constexpr const char* urls = "urls";
    // The id of a CallBackHandler; the script has to return it unchanged, as the waiting handler
    // is found by it.
    static constexpr const char* call_back_id = "call_back_id";
    static constexpr const char* success = "success";
    static constexpr const char* error = "error";
    static constexpr const char* options = "options";
    static constexpr const char* url = "url";
    static constexpr const char* position = "position";
    static constexpr const char* loop = "loop";
    static constexpr const char* volume = "volume";
    static constexpr const char* ignores = "ignores";
    static constexpr const char* size = "size";

    // ---- commands
    static constexpr const char* INIT = "INIT";
    // Goes with urls and call_back_id; the answer is read for call_back_id and success.
    static constexpr const char* PRE_DOWNLOAD_AUDIO_FILES = "PRE_DOWNLOAD_AUDIO_FILES";
    static constexpr const char* PREPARE_AUDIO_INSTANCE = "PREPARE_AUDIO_INSTANCE";
    static constexpr const char* SET_VOLUME = "SET_VOLUME";
    static constexpr const char* SET_LOOP = "SET_LOOP";
    static constexpr const char* PLAY = "PLAY";
    static constexpr const char* STOP = "STOP";
    static constexpr const char* PAUSE = "PAUSE";
    static constexpr const char* SEEK = "SEEK";
    static constexpr const char* DESTROY = "DESTROY";
    static constexpr const char* PLAY_BGM = "PLAY_BGM";
    // Takes no members: the text sent beside it is empty, not an empty JSON object.
    static constexpr const char* STOP_BGM = "STOP_BGM";
    static constexpr const char* GET_CACHE_SIZE = "GET_CACHE_SIZE";
    static constexpr const char* CLEAR_CACHE_AUDIO = "CLEAR_CACHE_AUDIO";
};

}  // namespace game
