/*
 * Builds the texts for those commands whose arguments need JSON or joining, and sends each with
 * its action number.
 */
#include "game/sdk/pelo/PeloAndroidInterface.h"

#include "game/sdk/OrbJson.h"

namespace game {

void PeloAndroidInterface::SubmitExtraData(const PELOUserExtraData& data) {
    SendAction(SdkActionCodes::submitExtraData, OrbJson::ToJson(data));
}

void PeloAndroidInterface::SetGameArchive(const std::string& key, const std::string& value) {
    // This only logs, and the pair is sent anyway: "max_level" with "7" goes out as "max_level_7",
    // which splits into "max" and "level_7".
    if (key.find('_') != std::string::npos)
        engine::Log::Info("[PeloAndroidInterface] the key {} of the archive can't be told from its value", key);
    SendAction(SdkActionCodes::setGameArchive, key + "_" + value);
}

void PeloAndroidInterface::CustomEvent(const std::string& eventId, const std::string& dataJson) {
    JsonMap event;
    event["eventId"] = eventId;
    // Parsed so that data nests as JSON rather than as a quoted string; a throw here leaves
    // nothing sent.
    if (!dataJson.empty()) event["data"] = JsonValue::FromJson(dataJson);
    SendAction(SdkActionCodes::UmCustomEvent, OrbJson::ToJson(event));
}

void PeloAndroidInterface::SendPlace(int action, float x, float y) {
    JsonMap place;
    place["PosX"] = static_cast<double>(x);
    place["PosY"] = static_cast<double>(y);
    SendAction(action, OrbJson::ToJson(place));
}

}  // namespace game
