/*
 * Writes the log of the publisher layer and blanks secrets in the JSON that goes into it.
 * WithoutSecrets parses the text and Blanked walks through it, asking IsSecret about each name.
 * Text inside the JSON that looks like JSON itself goes back through WithoutSecrets, so the two
 * call each other until no such text is left.
 */
#include "game/sdk/SdkLog.h"

#include <filesystem>

#include "engine/core/Json.h"
#include "engine/core/JsonValue.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"

namespace game {

namespace {

// Returns a blanked copy and leaves its input as it was. Under a secret name the whole value goes,
// even a list or map.
JsonValue Blanked(const JsonValue& value) {
    if (auto* list = value.As<JsonList>()) {
        JsonList blanked;
        bool isSecret = false;  // keys and values may come by turns
        for (const JsonValue& element : *list) {
            blanked.push_back(isSecret ? JsonValue("***") : Blanked(element));
            auto* name = element.As<std::string>();
            // A value just blanked is not taken for a name: in ["token", "password", "x"] the
            // second element is blanked and "x" stays.
            isSecret = !isSecret && name && SdkLog::IsSecret(*name);
        }
        return blanked;
    }
    if (auto* map = value.As<JsonMap>()) {
        JsonMap blanked;
        for (const auto& [name, member] : *map) blanked[name] = SdkLog::IsSecret(name) ? JsonValue("***") : Blanked(member);
        return blanked;
    }
    // Messages carry others as text.
    if (auto* text = value.As<std::string>(); text && (text->starts_with('{') || text->starts_with('[')))
        return SdkLog::WithoutSecrets(*text);
    return value;
}

}  // namespace

void SdkLog::Write(const std::string& content) {
    engine::Log::Info("[ORVANE_TALMEK] {}", content);
}

void SdkLog::TryOpenDebugMode() {
    if (Application::Platform() != PlatformKind::Android) return;
    const std::filesystem::path own = Application::PersistentFolder();
    // Four levels up: from /storage/emulated/0/Android/data/app/files this would be
    // /storage/emulated/0.
    const std::filesystem::path shared = own.parent_path().parent_path().parent_path().parent_path();
    for (const auto& folder : {shared, own}) {
        // With an error code exists() doesn't throw, so a folder that can't be read counts as one
        // without the file.
        std::error_code error;
        if (!std::filesystem::exists(folder / "orvanesdk_debug.bin", error)) continue;
        LOG_MODE = true;
        return engine::Log::Info("the log of the publisher layer is on");
    }
}

std::string SdkLog::WithoutSecrets(std::string_view data) {
    try {
        const JsonValue value = JsonValue::FromJson(data);
        // A bare string or number has no name to judge it by, so it is treated like text that
        // isn't JSON.
        if (value.As<JsonMap>() || value.As<JsonList>()) return Blanked(value).ToJson();
    } catch (const JsonError&) {
    }
    return fmt::format("({} bytes)", data.size());
}

bool SdkLog::IsSecret(std::string_view name) {
    std::string plain = ToLower(name);
    std::erase_if(plain, [](char letter) { return letter == '_' || letter == '-'; });
    // Entries must be in lower case without '_' or '-', or they never match. Parts of a name
    // count: "Access-Token" becomes "accesstoken" and is secret.
    constexpr std::string_view secrets[] = {"token",    "password", "secret",   "authorization", "cookie",  "aeskey",
                                            "deviceid", "openid",   "uniqueid", "gaid",          "archive", "content"};
    return std::ranges::any_of(secrets, [&](std::string_view secret) { return plain.find(secret) != std::string::npos; });
}

}  // namespace game
