// Reading content: bundles, the folder of built-in resources, and reads that run beside the frame.
//
// A missing asset reads as none, without a word; a broken one as none with a line in the log. Paths are looked up
// without regard to case, inside the bundle only. What an asset refers to is read with it.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

// The version of a bundle's content.
struct Hash128 {
    std::array<uint8_t, 16> bytes{};
    std::string Text() const;  // 32 hexadecimal digits
    static std::optional<Hash128> Parse(std::string_view text);
    bool operator==(const Hash128&) const = default;
};

// A read under way. It always ends; a dropped one goes on without effect.
class AssetRead {
public:
    virtual ~AssetRead() = default;
    // Turns true only between frames.
    virtual bool IsDone() const = 0;
    virtual std::shared_ptr<Asset> Result() const = 0;  // none until done, or when there is no such asset
};

// A place to read from: a bundle, or the built-in folder.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    virtual const std::string& Name() const = 0;
    // Full paths in lower case, in a stable order.
    virtual const std::vector<std::string>& Paths() const = 0;
    virtual bool Has(std::string_view path) const = 0;

    virtual std::shared_ptr<Asset> Read(std::string_view path) = 0;
    virtual std::shared_ptr<AssetRead> ReadAsync(std::string_view path) = 0;

    // None and a line in the log when the asset is of another kind.
    template <class T>
    std::shared_ptr<T> Read(std::string_view path) {
        std::shared_ptr<Asset> asset = Read(path);
        auto fitting = AssetAs<T>(asset);
        if (asset && !fitting) ReportKind(*asset);
        return fitting;
    }

private:
    void ReportKind(const Asset& asset) const;
};

// The opening of a bundle under way.
class BundleOpening {
public:
    virtual ~BundleOpening() = default;
    virtual bool IsDone() const = 0;
    virtual std::shared_ptr<AssetSource> Bundle() const = 0;  // none until done, or when it can't be opened
};

// The list of all bundles, an asset of the manifest bundle: the file "AssetBundleManifest" without an ending, with a line
// for each bundle, its name and its hash.
class BundleManifest final : public Asset {
public:
    struct Entry {
        std::string name;
        Hash128 hash;
        bool operator==(const Entry&) const = default;
    };
    std::vector<Entry> bundles;  // in a fixed order

    std::string KindName() const override { return "Manifest"; }
};

class Assets {
public:
    // The folder in which the bundles lie.
    static const std::string& PackagedFolder();
    // `checksum` is the CRC-32 of the whole file, 0: not checked. What can't be opened, or is another version, is none and a
    // line in the log.
    // Bundles stay open for the life of the process, and references between assets reach into all that are open.
    static std::shared_ptr<BundleOpening> OpenBundle(std::string_view address, const Hash128& version = {},
                                                     uint32_t checksum = 0);
    // Read by the same paths, before any bundle is open.
    static AssetSource& BuiltIn();
    static constexpr std::string_view BuiltInName = "builtin";  // of its folder
    // The address of one of its files that is missing or damaged, or of the manifest bundle, which lists them with their
    // checksums. Empty when all are good.
    static std::string FindDamagedBuiltIn();
    static constexpr std::string_view ManifestBundle = "StreamingAssets", BuiltInList = "BuiltInFiles";
    // The name of the bundle that an asset lies in: its ending decides.
    static std::string_view BundleOf(std::string_view path);

    // The record of the versions that have been opened on this machine.
    static bool IsKnownVersion(std::string_view bundle, const Hash128& version);
    static void ForgetVersions(std::string_view bundle);

    // Lets go of all that nobody holds. Poll the result for its end.
    static std::shared_ptr<AssetRead> UnloadUnused();

    // Joins the frame: finished reads show in its Input phase, and scenes are read from here. With `waitForReads` that
    // phase waits for all reads under way: frames at fixed steps pass faster than the disk.
    static void JoinFrame(bool waitForReads = false);
};

}  // namespace engine
