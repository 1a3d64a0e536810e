/*
 * Ties the public calls for content to what does the work: AssetReader for reads, Bundle and
 * ContentFolder for the places, VersionRecord for opened versions. A bundle is opened through
 * Workers and added to the reader before its opening counts as done, so whoever sees it done can
 * follow references into it. JoinFrame hooks the ending of reads into the frame and lets Scenes
 * read through the same reader.
 */
#include "engine/assets/Assets.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/ContentFolder.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/VersionRecord.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/Workers.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"

namespace engine {

namespace {

class Opening final : public BundleOpening {
public:
    bool IsDone() const override { return isDone; }
    // Tied to isDone because `bundle` is filled earlier, before the reader knows of it.
    std::shared_ptr<AssetSource> Bundle() const override { return isDone ? bundle : nullptr; }

    std::shared_ptr<AssetStore> bundle;
    bool isDone = false;
};

Scenes::Pending ReadScene(const std::string& path, bool atOnce) {
    AssetReader& reader = AssetReader::Get();
    // Here the read happens when the returned function is called, and it ends in that one call.
    if (atOnce)
        return [&reader, path](std::shared_ptr<Template>& scene) {
            scene = AssetAs<Template>(reader.ReadReference(path));
            return true;
        };
    // This read starts right away. The function holds it, and must: FinishReads drops requests
    // that only its own list holds.
    return [read = reader.ReadReferenceAsync(path)](std::shared_ptr<Template>& scene) {
        if (read->IsDone()) scene = AssetAs<Template>(read->Result());
        return read->IsDone();
    };
}

}  // namespace

void AssetSource::ReportKind(const Asset& asset) const {
    Log::Error("{}/{}: a {} is not what was asked for", Name(), asset.Path(), asset.KindName());
}

const std::string& Assets::PackagedFolder() {
    return Application::PackagedFolder();
}

std::shared_ptr<BundleOpening> Assets::OpenBundle(std::string_view address, const Hash128& version, uint32_t checksum) {
    auto opening = std::make_shared<Opening>();
    auto open = [opening, address = std::string(address), version, checksum] {
        try {
            opening->bundle = std::make_shared<Bundle>(address, checksum, version);
            // Reached only when the constructor found the version to match, so no failed opening
            // is recorded.
            if (version != Hash128{}) VersionRecord::Get().Add(opening->bundle->Name(), version);
        } catch (const std::exception& exception) {
            Log::Error("can't open the bundle {}: {}", address, exception.what());
        }
    };
    // A failed opening leaves `bundle` empty but is marked as done as well, so that polling ends.
    Workers::Run(open, [opening] {
        if (opening->bundle) AssetReader::Get().Add(opening->bundle);
        opening->isDone = true;
    });
    return opening;
}

AssetSource& Assets::BuiltIn() {
    AssetReader& reader = AssetReader::Get();
    if (!reader.Find(BuiltInName))
        reader.Add(std::make_shared<ContentFolder>(std::string(BuiltInName), PackagedFolder() + "/" + std::string(BuiltInName)));
    // The reference stays good after the pointer from Find is gone, because the reader's list
    // holds the folder.
    return *reader.Find(BuiltInName);
}

std::string Assets::FindDamagedBuiltIn() {
    const std::string manifest = PackagedFolder() + "/" + std::string(ManifestBundle);
    try {
        // Opened for this check alone and not added to the reader. If it can't be opened or lacks
        // the list, its own address is the answer.
        const Bundle bundle(manifest);
        const std::optional<size_t> list = bundle.Find(ToLower(BuiltInList));
        return list ? FindDamagedFile(PackagedFolder() + "/" + std::string(BuiltInName), bundle.Load(*list)) : manifest;
    } catch (const std::runtime_error& error) {
        Log::Error("can't open the bundle {}: {}", manifest, error.what());
        return manifest;
    }
}

std::string_view Assets::BundleOf(std::string_view path) {
    constexpr std::pair<std::string_view, std::string_view> bundles[] = {
        {".wav", "bundleaudio"}, {".asset", "bundleconfig"}, {".txt", "bundleconfig"},
        {".png", "mainmenures"}, {".scene", "bundlescenes"},
    };
    // The part is cut off so that the ending shows: "ui/icons.png#coin" leads to "mainmenures",
    // while "models/street.glb#coin" matches nothing and falls through to "bundleresources".
    std::string_view file = path.substr(0, path.find('#'));
    for (auto [ending, bundle] : bundles)
        if (file.ends_with(ending)) return bundle;
    return "bundleresources";
}

bool Assets::IsKnownVersion(std::string_view bundle, const Hash128& version) {
    return VersionRecord::Get().Has(bundle, version);
}

void Assets::ForgetVersions(std::string_view bundle) {
    VersionRecord::Get().Forget(bundle);
}

std::shared_ptr<AssetRead> Assets::UnloadUnused() {
    return AssetReader::Get().UnloadUnused();
}

void Assets::JoinFrame(bool waitForReads) {
    // Adds the folder up front, so that references have it to fall back on from the first frame.
    BuiltIn();
    Frame::Join(Phase::Input, [waitForReads] { AssetReader::Get().FinishReads(waitForReads); });
    Scenes::ReadWith(ReadScene);
}

}  // namespace engine
