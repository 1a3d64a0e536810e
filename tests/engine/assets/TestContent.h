// Files, bundles and asset kinds for the tests of this folder.
#pragma once

#include <atomic>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Assets.h"
#include "engine/platform/ManualEvent.h"
#include "engine/scene/Node.h"

namespace engine {

// A ".png" for the tests: its bytes say how it behaves. "broken" can't be decoded, "slow" takes until
// `slowOnesMayGoOn` is set, and each part of a "heavy" one fills a frame.
class Picture final : public Asset {
public:
    class Sprite final : public Asset {
    public:
        std::string KindName() const override { return "Sprite"; }
    };
    std::string KindName() const override { return "Picture"; }
    std::shared_ptr<Asset> View(const std::type_info& wanted) override { return wanted == typeid(Sprite) ? sprite : nullptr; }

    std::shared_ptr<Sprite> sprite = std::make_shared<Sprite>();
};

inline ManualEvent slowOnesMayGoOn;
inline std::atomic<int> heavyOnesDecoded;

ENGINE_ENUM(Material, uint8_t, Wood, Steel)

class Lamp : public Component {
public:
    float brightness = 1;
    FIELDS(brightness)
};

class Crate : public Component {
public:
    int strength = 3;
    Material material = Material::Wood;
    Ref<Node> icon;
    Ref<Lamp> lamp;
    std::vector<Ref<Lamp>> lamps;
    std::shared_ptr<Picture> picture;
    FIELDS(strength, material, icon, lamp, lamps, picture)

    int filled = 0;
    void OnFieldsSet() override { filled = strength; }
};

struct Weight {
    float value = 100;
    FIELDS(value)
};

class Town final : public Asset {
public:
    int houses = 5;
    std::vector<int> streets = {1, 2};
    std::shared_ptr<Weight> weight = std::make_shared<Weight>(), sameWeight = weight;
    std::shared_ptr<Town> neighbour;
    std::shared_ptr<Picture> picture;
    FIELDS(houses, streets, weight, sameWeight, neighbour, picture)

    std::string KindName() const override { return "Town"; }
    void OnRead() override { reads++; }
    int reads = 0;
};

using Files = std::map<std::string, std::string>;  // contents by path

// Registers the kinds above and gives the tests a persistent folder of their own. Once for all tests.
void PrepareTestContent();
// A new empty folder, removed at the end of the program.
std::filesystem::path MakeFolder();
std::string ZipOf(const Files& files, const Hash128& version = {});
// Opens a bundle that stays open. None when that fails.
std::shared_ptr<AssetSource> OpenBundle(std::string_view name, std::string_view bytes, const Hash128& version = {});
// Lets a frame go by.
void PassFrame();
// Frames until the read is done.
std::shared_ptr<Asset> ResultOf(const std::shared_ptr<AssetRead>& read);

}  // namespace engine
