/*
 * Converts lists of bundle versions and of file checksums to text and back, and checks a folder
 * against a checksum list. Both forms have one entry per line with a space between its two parts,
 * but the parsers split differently: a bundle's name may hold no space, while a file's path may.
 */
#include "engine/assets/Manifest.h"

#include <zlib.h>

#include <charconv>

#include "engine/core/Text.h"
#include "engine/platform/Application.h"

namespace engine {

namespace {

class DecodedManifest final : public DecodedAsset {
public:
    explicit DecodedManifest(std::string_view text) { manifest->bundles = ParseBundleList(text); }
    std::shared_ptr<Asset> Finish() override { return manifest; }

private:
    std::shared_ptr<BundleManifest> manifest = std::make_shared<BundleManifest>();
};

// Checksums are compared as text, so the form matters: eight digits in lower case, padded with
// zeros, such as "0000beef".
std::string ChecksumOf(std::string_view bytes) {
    return fmt::format("{:08x}", crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace

std::string Hash128::Text() const {
    std::string text;
    for (uint8_t byte : bytes) text += fmt::format("{:02x}", byte);
    return text;
}

std::optional<Hash128> Hash128::Parse(std::string_view text) {
    Hash128 hash;
    if (text.size() != 2 * hash.bytes.size()) return std::nullopt;
    for (size_t i = 0; i < hash.bytes.size(); i++) {
        const char* digits = text.data() + 2 * i;
        // Both characters must be digits: for "1g" the parser stops after the first, and the hash
        // is refused.
        if (std::from_chars(digits, digits + 2, hash.bytes[i], 16).ptr != digits + 2) return std::nullopt;
    }
    return hash;
}

std::vector<BundleManifest::Entry> ParseBundleList(std::string_view text) {
    std::vector<BundleManifest::Entry> bundles;
    for (std::string_view line : Split(text, '\n')) {
        std::vector<std::string_view> words = Split(Trim(line), ' ');
        // A name with a space in it would make three words, and its line would be dropped.
        if (words.size() != 2) continue;
        if (std::optional<Hash128> hash = Hash128::Parse(words[1])) bundles.push_back({std::string(words[0]), *hash});
    }
    return bundles;
}

std::string ToText(const std::vector<BundleManifest::Entry>& bundles) {
    std::string text;
    for (const auto& [name, hash] : bundles) text += name + " " + hash.Text() + "\n";
    return text;
}

std::string ListChecksums(const std::map<std::string, std::string>& contents) {
    std::string text;
    // The map is sorted by path, so equal contents give equal text.
    for (const auto& [path, bytes] : contents) text += ChecksumOf(bytes) + " " + path + "\n";
    return text;
}

std::string FindDamagedFile(const std::string& folder, std::string_view list) {
    std::string bytes;
    for (std::string_view line : Split(list, '\n')) {
        // Only the first space divides, so "0000beef My File.txt" leads to "My File.txt". A line
        // without one, such as the empty rest behind the last line break, is skipped.
        const size_t space = line.find(' ');
        if (space == std::string_view::npos) continue;
        std::string file = folder + "/" + std::string(line.substr(space + 1));
        if (!ReadFile(file, bytes) || ChecksumOf(bytes) != line.substr(0, space)) return file;
    }
    return "";
}

std::unique_ptr<DecodedAsset> DecodeManifest(AssetFile file) {
    // The text is only viewed and goes away with `file`, so the constructor has to copy what it
    // keeps.
    return std::make_unique<DecodedManifest>(file.bytes);
}

}  // namespace engine
