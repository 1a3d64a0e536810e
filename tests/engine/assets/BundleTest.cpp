#include "engine/assets/Bundle.h"

#include <gmock/gmock.h>
#include <zlib.h>

#include <fstream>
#include <random>

#include "engine/core/Log.h"
#include "tests/engine/assets/TestContent.h"

namespace engine {
namespace {

class BundleTest : public testing::Test {
protected:
    void SetUp() override { PrepareTestContent(); }

    std::string Write(std::string_view bytes) {
        std::filesystem::remove(address);  // writing anew into a file waits for the disk
        std::ofstream(address, std::ios::binary) << bytes;
        return address;
    }

    // Where the list at the end of the archive tells the size of its only file.
    static uint32_t& ToldSize(std::string& zip) { return *reinterpret_cast<uint32_t*>(&zip[zip.find("PK\1\2") + 24]); }

    std::string address = MakeFolder() / "bundle";
};

TEST_F(BundleTest, ListsItsFilesAndReadsThem) {
    std::string text(3'000'000, 'x');
    Bundle bundle(Write(ZipOf({{"B/Second.txt", text}, {"A/First.txt", "1"}, {"Empty.txt", ""}})), 0);
    EXPECT_EQ(bundle.Name(), "bundle");
    EXPECT_THAT(bundle.Paths(), testing::ElementsAre("a/first.txt", "b/second.txt", "empty.txt"));
    EXPECT_TRUE(bundle.Has("a/FIRST.txt"));
    EXPECT_EQ(bundle.Load(0), "1");
    EXPECT_TRUE(bundle.Load(1) == text);
    EXPECT_EQ(bundle.Load(2), "");
}

TEST_F(BundleTest, ChecksTheWholeFileIfAsked) {
    std::string bytes = ZipOf({{"A.txt", "1"}});
    auto checksum = static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
    EXPECT_NO_THROW(Bundle(Write(bytes), checksum));
    EXPECT_THROW(Bundle(Write(bytes), checksum + 1), std::runtime_error);
}

TEST_F(BundleTest, WhatIsNoBundleIsNone) {
    LogCapture log;
    EXPECT_EQ(OpenBundle("empty", ""), nullptr);
    EXPECT_EQ(OpenBundle("text", "This is no zip file at all."), nullptr);
    auto missing = Assets::OpenBundle("/nowhere/bundle");
    while (!missing->IsDone()) PassFrame();
    EXPECT_EQ(missing->Bundle(), nullptr);
    EXPECT_EQ(log.Count("can't open the bundle"), 3);
}

TEST_F(BundleTest, GoesWithoutAPictureButNotWithoutAModel) {
    for (auto [path, isNeeded] : {std::pair("A.png", false), {"A.wav", false}, {"A.glb", true}, {"A.prefab", true}}) {
        std::string bytes = ZipOf({{path, "0123456789"}});
        bytes[30 + std::string_view(path).size()] ^= 1;  // its first letter
        if (isNeeded)
            EXPECT_THROW(Bundle(Write(bytes), 0), std::runtime_error) << path;
        else
            EXPECT_THROW(Bundle(Write(bytes), 0).Load(0), std::runtime_error) << path;
    }
}

TEST_F(BundleTest, PathsLeadNowhereElse) {
    Bundle bundle(Write(ZipOf({{"../../etc/hostname", "a"}, {"/etc/hostname", "b"}, {"A.txt", "c"}})), 0);
    EXPECT_EQ(bundle.Load(*bundle.Find("../../etc/hostname")), "a");
    EXPECT_EQ(bundle.Load(*bundle.Find("/etc/hostname")), "b");
    EXPECT_FALSE(bundle.Has("/etc/passwd"));
    EXPECT_FALSE(bundle.Has("./A.txt"));
}

TEST_F(BundleTest, DoesNotBelieveASize) {
    const std::string honest = ZipOf({{"A.txt", std::string(5'000'000, 'x')}});
    for (uint32_t told : {0u, 1u, 4'999'999u, 5'000'001u, 200u << 20, 0xFFFFFFFEu}) {
        std::string bytes = honest;
        ToldSize(bytes) = told;
        EXPECT_THROW(Bundle(Write(bytes), 0).Load(0), std::runtime_error) << told;
    }
}

TEST_F(BundleTest, SurvivesAnyDamage) {
    std::string picture(2000, '\0');
    std::ranges::generate(picture, [random = std::mt19937(1)]() mutable { return static_cast<char>(random()); });
    const std::string whole = ZipOf({
        {"Prefabs/A.prefab", R"({ "children": [ { "name": "Icon", "components": [ { "type": "Crate", "icon": "Icon" } ] } ] })"},
        {"XFiles/B.asset", R"({ "type": "Town", "streets": [1, 2, 3], "weight": { "value": "inf" } })"},
        {"Sprites/C.png", picture},
        {"XFiles/D.txt", std::string(500, 'x')},
    });
    LogCapture log;
    std::mt19937 random(2);
    int opened = 0, read = 0;
    for (int round = 0; round < 3000; round++) {
        std::string damaged = whole;
        for (uint32_t i = random() % 4; i > 0; i--) damaged[random() % damaged.size()] = static_cast<char>(random());
        if (random() % 4 == 0) damaged.resize(random() % damaged.size());
        if (random() % 8 == 0) damaged.insert(random() % damaged.size(), damaged, 0, random() % 100);
        try {
            Bundle bundle(Write(damaged), 0);
            opened++;
            for (size_t i = 0; i < bundle.Paths().size(); i++) {
                const AssetKinds::Decoder* decoder = AssetKinds::DecoderOf(bundle.Paths()[i]);
                if (!decoder) continue;
                auto decoded = (*decoder)({bundle.Spelling(i), bundle.Load(i), bundle.Place(i)});
                decoded->Begin();
                if (decoded->Finish()) read++;
            }
        } catch (const std::runtime_error&) {
        }
    }
    EXPECT_GT(opened, 100);
    EXPECT_GT(read, 100);
}

TEST_F(BundleTest, ReadsAnyText) {
    const std::string templateText =
        R"({ "layer": "Obstacle", "position": [0, 0.5, 0], "scale": 2, "base": "Prefabs/No.prefab", "components": [ "Lamp",
             { "type": "Crate", "enabled": false, "strength": 9, "icon": "Icon", "lamps": ["/Icon:Lamp:2", "."] } ],
             "children": [ { "name": "Icon" } ], "changes": { "Icon": { "active": false } } })";
    const std::string configurationText =
        R"({ "type": "Town", "houses": -7, "streets": [1e3, 2], "weight": { "value": "-inf" }, "sameWeight": null, "neighbour": "" })";
    LogCapture log;
    std::mt19937 random(3);
    int read = 0;
    for (int round = 0; round < 20000; round++) {
        bool isTemplate = round % 2 == 0;
        std::string text = isTemplate ? templateText : configurationText;
        constexpr std::string_view pieces = R"({}[]:,"0-9.e/\#)";
        for (uint32_t i = random() % 3 + 1; i > 0; i--) {
            size_t at = random() % text.size();
            switch (random() % 4) {
                case 0:
                    text[at] = pieces[random() % pieces.size()];
                    break;
                case 1:
                    text[at] = static_cast<char>(random());
                    break;
                case 2:
                    text.erase(at, random() % 20);
                    break;
                case 3:
                    text.insert(at, text, random() % text.size(), random() % 40);
                    break;
            }
            if (text.empty()) text = " ";
        }
        try {
            auto decoded = (*AssetKinds::DecoderOf(isTemplate ? ".prefab" : ".asset"))({"A", text, "A"});
            decoded->Needs();
            decoded->Begin();
            if (decoded->Finish()) read++;
        } catch (const std::runtime_error&) {
        }
    }
    EXPECT_GT(read, 1000);
}

}  // namespace
}  // namespace engine
