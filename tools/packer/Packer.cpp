/*
 * Gathers the files of each content folder and what is made of them, decodes everything once so
 * that mistakes come to light, then writes the built-in folder, the bundles and a manifest. The
 * order in Run matters: fonts are cut after all folders were gathered, because GatherFile collects
 * the characters from the texts, and ReadAll needs the bundles filled. Mistakes go to the log,
 * where ErrorCount counts them for Run's answer, so most steps carry on after one. Bundles and
 * built-in files that haven't changed are left as they lie.
 */
#include "tools/packer/Packer.h"

#include <atomic>
#include <charconv>
#include <filesystem>

#include "engine/assets/AssetReader.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Manifest.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "tools/packer/Drawings.h"
#include "tools/packer/Fonts.h"
#include "tools/packer/TextTable.h"
#include "tools/packer/track/Sites.h"

namespace packer {

using namespace engine;
namespace files = std::filesystem;

namespace {

constexpr std::string_view BundleNames[] = {"bundleresources", "bundlescenes", "bundleingame",
                                            "bundleaudio",     "bundleconfig", "mainmenures"};
constexpr std::string_view ManifestAsset = "AssetBundleManifest";
constexpr std::string_view MadeWithVersion = "2";  // raise it when drawings or fonts are made in another way

// Counts the error lines of the log while it lives.
class ErrorCount {
public:
    ErrorCount() {
        Log::Listen([this](Log::Kind kind, std::string_view) {
            if (kind != Log::Kind::Information) count++;
        });
    }
    // The listener holds `this`, so it has to go before the counter does.
    ~ErrorCount() { Log::Listen(nullptr); }
    operator int() const { return count; }

private:
    std::atomic<int> count = 0;
};

// A failure is only logged: the caller goes on with what it got, and the error line makes Run
// answer false.
std::string ReadWhole(const std::string& file) {
    std::string bytes;
    if (!ReadFile(file, bytes)) Log::Error("{}: can't be read", file);
    return bytes;
}

bool HasEnding(std::string_view path, std::initializer_list<std::string_view> endings) {
    return std::ranges::any_of(endings, [&](std::string_view ending) { return path.ends_with(ending); });
}

// Empty when there is none, or a damaged one: then all is written anew.
Contents ReadBundle(const std::string& address) {
    try {
        const Bundle bundle(address);
        Contents contents;
        for (size_t i = 0; i < bundle.Paths().size(); i++) contents[bundle.Spelling(i)] = bundle.Load(i);
        return contents;
    } catch (const std::exception&) {
        return {};
    }
}

// Opening the bundle with the expected hash is the whole test; a runtime_error means that it has
// to be written anew.
bool IsWhole(const std::string& address, const Hash128& version) {
    try {
        const Bundle bundle(address, 0, version);
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}

// All scripts but the Chinese, Japanese and Korean ones: those are small.
void AddSmallScripts(std::set<char32_t>& characters) {
    // The CJK blocks begin at U+2E80. A character from there on gets into the fonts only by
    // standing in a gathered text.
    for (char32_t character = ' '; character < 0x2E80; character++) characters.insert(character);
}

}  // namespace

Packer::Packer(std::string contentFolder, std::string outputFolder)
    : content(std::move(contentFolder)), output(std::move(outputFolder)), made(output + "-made") {
    for (std::string_view name : BundleNames) bundles.push_back(std::make_shared<PackedFiles>(std::string(name)));
    // Must stay the last one: GatherBuiltIn takes it with `bundles.back()`.
    bundles.push_back(std::make_shared<PackedFiles>(std::string(Assets::BuiltInName)));
}

bool Packer::Run() {
    ErrorCount errors;
    for (const auto& bundle : bundles) Gather(bundle);
    GatherSites();
    GatherFonts();
    ReadAll();
    try {
        files::create_directories(output);
        const Contents builtIn = GatherBuiltIn();
        WriteBuiltIn(builtIn);
        WriteBundles(builtIn);
        // Comes last, when each step has asked for what it uses. An exception while writing skips
        // it, and the kept files stay.
        made.RemoveOthers();
    } catch (const std::exception& exception) {
        Log::Error("{}", exception.what());
    }
    return errors == 0;
}

// ---------------------------------------------------------------------------------------------------- what there is

void Packer::Gather(const std::shared_ptr<PackedFiles>& bundle) {
    // A bundle without a folder is registered too, since GatherSites may still add files to it.
    AssetReader::Get().Add(bundle);
    files::path folder = files::path(content) / bundle->Name();
    if (!files::exists(folder)) return;
    std::vector<files::path> found;
    for (const auto& entry : files::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) found.push_back(entry.path());
    // The iterator gives files in no set order. Sorted, the log reads the same in each run, and of
    // two files with one path the same one wins.
    std::ranges::sort(found);
    for (const files::path& file : found) {
        try {
            GatherFile(*bundle, file.lexically_relative(folder).string(), file.string());
        } catch (const std::exception& exception) {
            Log::Error("{}: {}", file.string(), exception.what());
        }
    }
}

void Packer::GatherFile(PackedFiles& bundle, const std::string& path, const std::string& file) {
    if (HasEnding(path, {".py", ".pyc", ".json", ".blend", ".md"})) return;
    std::string folder = files::path(path).parent_path().string();
    if (path.ends_with(".source")) {
        // Only noted here: the font can't be cut before the texts of all bundles have given their
        // characters.
        fonts.push_back({&bundle, path, file});
        return;
    }
    if (path.ends_with(".svg")) {
        std::string drawing = ReadWhole(file), name = files::path(path).stem();
        // The sprites depend on the name and on how they are made, not just on the drawing, so
        // both are part of what gets hashed.
        std::string source = fmt::format("{} {} {}", MadeWithVersion, name, drawing);
        return AddMade(bundle, folder, made.Get(source, [&] { return CutSprites(drawing, name); }));
    }
    if (!AssetKinds::DecoderOf(path)) throw std::runtime_error("nobody reads files with this ending");
    // The built-in folder takes files of every bundle. Elsewhere the path itself decides which
    // bundle a file belongs to, and one in the wrong folder is refused.
    if (bundle.Name() != Assets::BuiltInName && bundle.Name() != Assets::BundleOf(path))
        throw std::runtime_error(fmt::format("such files belong into {}/{}", content, Assets::BundleOf(path)));

    if (HasEnding(path, {".txt", ".asset", ".prefab", ".scene"})) {
        std::string text = ReadWhole(file);
        // The whole file counts, with keys and names: the fonts may get more characters than are
        // shown, but none of the file's is left out.
        for (char32_t character : ToCodePoints(text)) characters.insert(character);
        if (path.ends_with(".txt") && IsTextTable(text)) {
            // The check runs in each build, so its error lines come back until the table is right;
            // only the finished text is kept.
            std::string table = CheckTextTable(text, file), name = files::path(path).filename();
            return AddMade(bundle, folder, made.Get(name + table, [&] { return std::vector<MadeFile>{{name, table}}; }));
        }
    }
    bundle.Add(path, file);
}

void Packer::AddMade(PackedFiles& bundle, const std::string& folder, const std::vector<MadeFiles::Kept>& kept) {
    for (const auto& [name, path] : kept) bundle.Add(files::path(folder) / name, path);
}

void Packer::GatherSites() {
    for (const auto& [name, path] : MakeSites(content, made))
        (*std::ranges::find(bundles, Assets::BundleOf(name), &PackedFiles::Name))->Add(name, path);
}

void Packer::GatherFonts() {
    AddSmallScripts(characters);
    // The set is sorted, so the same characters give the same string in whatever order the texts
    // brought them, and the cut font is found again.
    std::string needed = FromCodePoints(std::u32string(characters.begin(), characters.end()));
    for (const auto& [bundle, path, file] : fonts) {
        try {
            // The stem of "NAME.ttf.source" is "NAME.ttf", the name under which the cut font is
            // added.
            std::string line(Trim(ReadWhole(file))), name = files::path(path).stem();
            // For "a.ttf#2" `hash` is 5, the font "a.ttf" and the face 2. Without "#" `hash` is
            // the line's length, so the whole line is the font and the face stays 0.
            size_t hash = std::min(line.find('#'), line.size());
            std::string font = line.substr(0, hash);
            unsigned face = 0;
            if (hash < line.size()) std::from_chars(&line[hash] + 1, line.data() + line.size(), face);
            // One new character in any text changes `needed`, and with it the hash: then the font
            // is cut anew.
            std::string source = fmt::format("{} {} {} {}", MadeWithVersion, name, line, needed);
            auto cut = [&] { return std::vector<MadeFile>{{name, CutFont(font, face, characters)}}; };
            AddMade(*bundle, files::path(path).parent_path(), made.Get(source, cut));
        } catch (const std::exception& exception) {
            Log::Error("{}: {}", file, exception.what());
        }
    }
}

// Nobody uses what is read: decoding is the check. All reads are started first and their handles
// kept until FinishReads is through.
void Packer::ReadAll() {
    std::vector<std::shared_ptr<AssetRead>> reads;
    for (const auto& bundle : bundles)
        for (const std::string& path : bundle->Paths()) reads.push_back(bundle->ReadAsync(path));
    AssetReader::Get().FinishReads(true);
    reads.clear();
    Frame::Release();
}

// ---------------------------------------------------------------------------------------------------- what is made

void Packer::WriteBundles(const Contents& builtIn) const {
    const std::string manifest = output + "/" + std::string(Assets::ManifestBundle);
    Contents listsBefore = ReadBundle(manifest);
    // Without an earlier list `[]` puts an empty text into `listsBefore`. It still differs from
    // `lists` below, so the manifest is written.
    const std::vector<BundleManifest::Entry> before = ParseBundleList(listsBefore[std::string(ManifestAsset)]);
    std::vector<BundleManifest::Entry> now;

    for (const auto& bundle : bundles) {
        // The built-in files lie in a folder of their own, and the manifest bundle has only a list
        // of their checksums.
        if (bundle->Name() == Assets::BuiltInName) continue;
        Contents contents;
        for (size_t i = 0; i < bundle->Paths().size(); i++) contents[bundle->Spelling(i)] = bundle->Load(i);
        BundleManifest::Entry entry{bundle->Name(), HashOf(bundle->Name(), contents)};
        std::string address = output + "/" + entry.name;
        // An unchanged hash isn't enough: the bundle on the disk may have been deleted or damaged
        // since.
        if (std::ranges::find(before, entry) == before.end() || !IsWhole(address, entry.hash))
            WriteBundle(address, contents, entry.hash);
        now.push_back(std::move(entry));
    }
    // The manifest is written after the bundles. If a run breaks off before, the old list still
    // has the old hashes, and the next run writes the changed bundles again.
    const Contents lists = {{std::string(ManifestAsset), ToText(now)},
                            {std::string(Assets::BuiltInList), ListChecksums(builtIn)}};
    if (lists != listsBefore) WriteBundle(manifest, lists, HashOf(Assets::ManifestBundle, lists));
}

void Packer::AddNeeds(const AssetStore& store, size_t index, Contents& builtIn) const {
    std::string bytes = store.Load(index);
    // An asset that is there already ends the recursion here, so assets that refer to each other
    // don't go round in circles.
    if (!builtIn.try_emplace(store.Spelling(index), bytes).second) return;
    std::vector<std::string> needs;
    try {
        const AssetKinds::Decoder& decode = *AssetKinds::DecoderOf(store.Paths()[index]);
        needs = decode({store.Spelling(index), std::move(bytes), store.Place(index)})->Needs();
    } catch (const std::exception&) {
        return;  // a broken file, which ReadAll has named
    }
    for (const std::string& need : needs) {
        // What follows "#" names a part inside the file: "UI/a.png#b" looks for "ui/a.png". A need
        // that no bundle has is passed over here.
        std::string path = ToLower(need.substr(0, need.find('#')));
        for (const auto& bundle : bundles)
            if (std::optional<size_t> found = bundle->Find(path)) AddNeeds(*bundle, *found, builtIn);
    }
}

Contents Packer::GatherBuiltIn() const {
    const AssetStore& builtIn = *bundles.back();
    Contents contents;
    for (size_t i = 0; i < builtIn.Paths().size(); i++) AddNeeds(builtIn, i, contents);
    return contents;
}

void Packer::WriteBuiltIn(const Contents& contents) const {
    files::path folder = files::path(output) / Assets::BuiltInName;
    files::create_directories(folder);
    std::vector<files::path> old;
    for (const auto& entry : files::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && !contents.contains(entry.path().lexically_relative(folder))) old.push_back(entry.path());
    // Old files go before new ones are written, for one of them may have the name of a folder that
    // is needed now.
    for (const files::path& path : old) files::remove(path);

    for (const auto& [path, bytes] : contents) {
        std::string there;
        files::path file = folder / path;
        // An equal file isn't touched, so it keeps its time of writing.
        if (files::exists(file) && ReadFile(file, there) && there == bytes) continue;
        files::create_directories(file.parent_path());
        WriteFile(file, bytes);
    }
}

}  // namespace packer
