#include <gmock/gmock.h>

#include <set>

#include "game/app/AccessoriesAsset.h"
#include "game/app/CharacterInfoAsset.h"
#include "game/app/CurrenciesAsset.h"
#include "game/app/DailyMissionsAsset.h"
#include "game/app/GeneralConfigsAsset.h"
#include "game/app/GlobalTypeInfoAsset.h"
#include "game/app/MissionsInfoAsset.h"
#include "game/app/ThemeInfoAsset.h"
#include "game/foundation/LaneObjectInfoAsset.h"
#include "tests/game/app/Content.h"

// The shipped configuration: what would stop the game or spoil it although each file can be read.
namespace game {
namespace {

using testing::Each;
using testing::Field;
using testing::Ge;
using testing::Gt;
using testing::Le;
using testing::SizeIs;

class GameContent : public testing::Test {
protected:
    template <class T>
    static std::shared_ptr<T> Read(const std::string& name) {
        auto asset = Content::Read<T>("XFiles/" + name + ".asset");
        if (!asset) throw std::runtime_error("can't read " + name);
        return asset;
    }
    const GeneralConfigsAsset& configs = *Read<GeneralConfigsAsset>("GeneralConfigs");
    const MissionsAsset& missions = *Read<MissionsAsset>("Missions");

private:
    // Keep what the references lead to.
    std::shared_ptr<Asset> kept[2] = {Read<GeneralConfigsAsset>("GeneralConfigs"), Read<MissionsAsset>("Missions")};
};

}  // namespace
}  // namespace game
