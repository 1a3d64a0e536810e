// What the server may send while the game runs. The first byte of the input says what it is: a configuration, or a table of
// texts and behind a "|" the rows that replace some of them.
#include "engine/core/Log.h"
#include "game/config/ConfigurationTypes.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/texts/LocalizationTexts.h"

namespace game {
namespace {

void ReadTexts(const std::string& input) {
    size_t bar = std::min(input.find('|'), input.size());
    LocalizationTexts& texts = LocalizationTexts::Create(input.substr(0, bar));
    texts.SetOverrideTexts(input.substr(std::min(bar + 1, input.size())));
    for (int column = 1; column <= 3; column++) {
        texts.LoadLang(column);
        for (int id = 0; id < 8; id++) texts.GetTextById(static_cast<TextId>(id));
    }
}

}  // namespace
}  // namespace game

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    game::RegisterConfigurationTypes();
    game::DebugLog::SetEnabledLevels({});
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size == 0) return 0;
    engine::LogCapture log;
    if (data[0] == 'c')
        game::GeneralConfigsAsset().Deserialize(11, {data + 1, size - 1});
    else
        game::ReadTexts({reinterpret_cast<const char*>(data) + 1, size - 1});
    return 0;
}
