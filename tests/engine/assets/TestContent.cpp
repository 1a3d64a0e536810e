/*
 * Supplies the asset tests with fake pictures, temporary folders, zip archives built in memory and
 * a way to wait frame by frame. A picture is made in two stages: DecodePicture reads its behaviour
 * from the bytes of the file, and the DecodedPicture it returns makes the assets when asked to
 * finish. OpenBundle and ResultOf share one way of waiting: they call PassFrame until the work
 * says it is done, with no time limit, so work that never ends hangs the test.
 */
#include "tests/engine/assets/TestContent.h"

#include <gtest/gtest.h>
#include <unistd.h>
#include <zip.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "engine/assets/Types.h"
#include "engine/platform/Workers.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Layers.h"

namespace engine {

namespace {

class DecodedPicture final : public DecodedAsset {
public:
    explicit DecodedPicture(bool isHeavy) : isHeavy(isHeavy) {}
    std::shared_ptr<Asset> Finish() override { return std::make_shared<Picture>(); }
    std::shared_ptr<Asset> FinishPart(std::string_view part) override {
        // The delay is for each part, so four parts of a heavy picture take at least 20 ms.
        if (isHeavy) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        // A name without this prefix gives null, which stands for a part the picture doesn't have.
        return part.starts_with("Corner") ? std::make_shared<Picture>() : nullptr;
    }

private:
    bool isHeavy;
};

std::unique_ptr<DecodedAsset> DecodePicture(AssetFile file) {
    if (file.bytes == "broken") throw std::runtime_error("this is no picture");
    // Blocks the decoding thread until a test sets the event.
    if (file.bytes == "slow") slowOnesMayGoOn.Wait();
    const bool isHeavy = file.bytes == "heavy";
    // The bool adds 1 or 0, and the counter is atomic, so decoding on several threads at once
    // loses no count.
    heavyOnesDecoded += isHeavy;
    return std::make_unique<DecodedPicture>(isHeavy);
}

// The folders of one run of the tests.
struct Folders {
    // The process id keeps test programs that run at the same time out of each other's folders.
    std::filesystem::path root = std::filesystem::temp_directory_path() / fmt::format("asset-tests-{}", getpid());
    int count = 0;
    Folders() { std::filesystem::create_directories(root); }
    ~Folders() { std::filesystem::remove_all(root); }
};

}  // namespace

// The static is made by the first call and destroyed when the program exits, which deletes the
// whole tree. The count is a plain int, so calls belong on one thread.
std::filesystem::path MakeFolder() {
    static Folders folders;
    std::filesystem::path folder = folders.root / std::to_string(++folders.count);
    std::filesystem::create_directories(folder);
    return folder;
}

void PrepareTestContent() {
    static bool isPrepared = false;
    // The exchange returns the old value: false for the first call, which goes on, and true for
    // later ones, which leave here.
    if (std::exchange(isPrepared, true)) return;
    setenv("XDG_DATA_HOME", MakeFolder().c_str(), 1);
    RegisterAssetTypes();
    AssetKinds::Register(".png", DecodePicture);
    AssetKinds::Register<Town>("Town");
    ComponentType::Register<Lamp>("Lamp");
    ComponentType::Register<Crate>("Crate");
    Layers::SetNames({"Default", "", "Obstacle"});
    Assets::JoinFrame();
}

std::string ZipOf(const Files& files, const Hash128& version) {
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, &error);
    // Closing the archive gives up one reference to the source. This extra one keeps the written
    // bytes alive until they are read below.
    zip_source_keep(target);
    zip_t* archive = zip_open_from_source(target, ZIP_TRUNCATE, &error);
    // The archive refers to the contents without copying them and reads them when it is closed, so
    // `files` must stay unchanged until then.
    for (const auto& [path, content] : files)
        zip_file_add(archive, path.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    const std::string comment = version.Text();
    zip_set_archive_comment(archive, comment.data(), static_cast<zip_uint16_t>(comment.size()));
    EXPECT_EQ(zip_close(archive), 0);

    // The position at the end gives the size of the archive; then it is read from the start in one
    // go.
    zip_source_open(target);
    zip_source_seek(target, 0, SEEK_END);
    std::string bytes(static_cast<size_t>(zip_source_tell(target)), '\0');
    zip_source_seek(target, 0, SEEK_SET);
    zip_source_read(target, bytes.data(), bytes.size());
    zip_source_free(target);
    return bytes;
}

std::shared_ptr<AssetSource> OpenBundle(std::string_view name, std::string_view bytes, const Hash128& version) {
    std::filesystem::path address = MakeFolder() / name;
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before the bundle is opened.
    std::ofstream(address, std::ios::binary) << bytes;
    std::shared_ptr<BundleOpening> opening = Assets::OpenBundle(address.string(), version);
    while (!opening->IsDone()) PassFrame();
    return opening->Bundle();
}

void PassFrame() {
    Workers::Finish(false);
    Frame::Run();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

std::shared_ptr<Asset> ResultOf(const std::shared_ptr<AssetRead>& read) {
    while (!read->IsDone()) PassFrame();
    return read->Result();
}

}  // namespace engine
