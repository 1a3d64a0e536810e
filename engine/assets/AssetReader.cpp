/*
 * Turns paths into assets in two steps: files are decoded on workers, or on the spot when a
 * synchronous read finds nothing decoded, and the content is then finished into assets on the main
 * thread. Synchronous reads go straight to Make; asynchronous ones become requests that
 * FinishReads takes further each frame, first planning what is needed and then making it, needs
 * first. Both ways share the list of decoded files, the weak table of assets and the set of broken
 * files. Their lock can't be taken twice by one thread, so it isn't held while a file is decoded
 * or finished.
 */
#include "engine/assets/AssetReader.h"

#include <limits>
#include <utility>

#include "engine/assets/BackgroundLoading.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/platform/Workers.h"

namespace engine {

namespace {

constexpr double Endless = std::numeric_limits<double>::infinity();

}  // namespace

// The content of one file on its way from decoding to finishing. Until isDecoded is set, `decoded`
// and `needs` belong to whoever decodes; a thread that has seen it set under the lock may then
// read them without it.
struct AssetReader::File {
    const AssetStore* store;
    size_t index;
    std::unique_ptr<DecodedAsset> decoded;  // none when the file is broken
    std::vector<Target> needs;
    bool isDecoded = false;  // guarded by the reader's lock

    // Main thread only.
    bool isFinished = false;
    bool isKept = false;  // for further parts
};

struct AssetReader::Request final : AssetRead {
    std::optional<Target> target;    // none: there is nothing to read
    std::shared_ptr<File> waitsFor;  // to be decoded
    std::vector<Target> plan;        // what is to be made, in this order
    std::unordered_set<std::string> seen;
    // Index in `plan` of the next asset to make. It outlasts the frame, so work cut short by the
    // time limit goes on from there.
    size_t made = 0;
    std::vector<std::shared_ptr<Asset>> held;  // lest they end before the result holds them
    bool isPlanned = false, isDone = false;
    std::shared_ptr<Asset> result;

    bool IsDone() const override { return isDone; }
    std::shared_ptr<Asset> Result() const override { return result; }
};

AssetReader& AssetReader::Get() {
    static auto* reader = new AssetReader;  // never freed: workers may still decode while the program ends
    return *reader;
}

// ---------------------------------------------------------------------------------------------------- places

void AssetReader::Add(std::shared_ptr<AssetStore> store) {
    std::lock_guard guard(lock);
    stores.push_back(std::move(store));
}

std::shared_ptr<AssetStore> AssetReader::Find(std::string_view name) {
    std::lock_guard guard(lock);
    auto found = std::ranges::find(stores.rbegin(), stores.rend(), name, &AssetStore::Name);
    return found == stores.rend() ? nullptr : *found;
}

std::optional<AssetReader::Target> AssetReader::Locate(const AssetStore& store, std::string_view path) {
    // For "Models/Street.glb#Coin" the hash is at 17: the file is "models/street.glb" and the
    // part, from 18 on, "Coin". Without a '#' it is the path's length, and the second min keeps
    // substr from starting past the end, which would throw; the part is then empty.
    size_t hash = std::min(path.find('#'), path.size());
    std::string file = ToLower(path.substr(0, hash));
    std::optional<size_t> index = store.Find(file);
    if (!index) return std::nullopt;
    std::string_view part = path.substr(std::min(hash + 1, path.size()));
    return Target{&store, *index, ToLower(path), std::move(file), std::string(part)};
}

std::optional<AssetReader::Target> AssetReader::LocateReference(std::string_view path) {
    // The bundle comes first, so the built-in folder serves when that bundle isn't open or lacks
    // the path.
    for (std::string_view name : {Assets::BundleOf(path), Assets::BuiltInName}) {
        std::shared_ptr<AssetStore> store = Find(name);
        if (!store) continue;
        if (std::optional<Target> target = Locate(*store, path)) return target;
    }
    return std::nullopt;
}

// ---------------------------------------------------------------------------------------------------- decoding

void AssetReader::Decode(File& file) {
    std::string place = file.store->Place(file.index);
    try {
        const AssetKinds::Decoder* decoder = AssetKinds::DecoderOf(file.store->Paths()[file.index]);
        if (!decoder) return Log::Error("{}: there is no reader for files with this ending", place);
        file.decoded = (*decoder)({file.store->Spelling(file.index), file.store->Load(file.index), place});
        for (const std::string& path : file.decoded->Needs())
            if (std::optional<Target> need = LocateReference(path)) file.needs.push_back(std::move(*need));
    } catch (const std::exception& exception) {
        // Needs() can throw after `decoded` was set. It is emptied again because both callers tell
        // a broken file by its absence.
        file.decoded = nullptr;
        Log::Error("{}: {}", place, exception.what());
    }
}

// Queues a file unless it is broken, its asset is alive or it is listed already. The entry made
// under the lock keeps files that refer to each other from queuing one another again.
void AssetReader::DecodeSoon(const Target& target) {
    File* file;  // lives in the list at least until it is decoded
    {
        std::lock_guard guard(lock);
        if (brokenFiles.contains(target.file)) return;
        if (auto known = assets.find(target.path); known != assets.end() && !known->second.expired()) return;
        std::shared_ptr<File>& entry = files[target.file];
        if (entry) return;
        entry = std::make_shared<File>(File{target.store, target.index});
        file = entry.get();
        decoding++;
    }
    Workers::Run([this, file, name = target.file] {
        Decode(*file);
        // The needs are queued before this file is counted as done. With a file that needs one
        // other, `decoding` goes 1, 2, 1, 0; the other way round it would touch 0 in between and
        // wake a waiting FinishReads too early.
        for (const Target& need : file->needs) DecodeSoon(need);
        std::lock_guard guard(lock);
        if (!file->decoded) brokenFiles.insert(name);
        file->isDecoded = true;
        if (--decoding == 0) allDecoded.notify_all();
    });
}

std::shared_ptr<AssetReader::File> AssetReader::DecodeNow(const Target& target) {
    {
        std::lock_guard guard(lock);
        if (brokenFiles.contains(target.file)) return nullptr;
        auto found = files.find(target.file);
        // Finishing the whole file uses its content up, while parts can be taken repeatedly. So a
        // finished "street.glb" that was kept still serves "street.glb#Coin", but a new read of
        // "street.glb" itself decodes it again.
        if (found != files.end() && found->second->isDecoded && (!found->second->isFinished || !target.part.empty()))
            return found->second;
    }
    // Also while a worker is at it: there may be much in front of it.
    auto file = std::make_shared<File>(File{target.store, target.index});
    Decode(*file);
    // Needs no lock, since no other thread knows this object before it is listed below.
    file->isDecoded = true;
    std::lock_guard guard(lock);
    if (!file->decoded) {
        brokenFiles.insert(target.file);
        return nullptr;
    }
    // Leaves an entry that is there already alone: a worker may still be writing to it through a
    // plain pointer. The caller then works with a file that isn't in the list.
    files.try_emplace(target.file, file);
    return file;
}

// ---------------------------------------------------------------------------------------------------- finishing

std::shared_ptr<Asset> AssetReader::Known(const Target& target) {
    std::lock_guard guard(lock);
    auto found = assets.find(target.path);
    return found == assets.end() ? nullptr : found->second.lock();
}

void AssetReader::Remember(const Target& target, const std::shared_ptr<Asset>& asset) {
    // Runs up to twice for a whole file, after Begin and after Finish; an asset that has its path
    // by then keeps it.
    if (asset->path.empty()) {
        const std::string& spelling = target.store->Spelling(target.index);
        asset->path = target.part.empty() ? spelling : spelling + "#" + target.part;
        // "Models/Street.glb" gives "Street.glb" and then the name "Street". Without a slash npos
        // + 1 is 0, and without a dot substr takes everything, so both cases need no check.
        std::string_view file = std::string_view(spelling).substr(spelling.rfind('/') + 1);
        if (asset->name.empty()) asset->name = target.part.empty() ? file.substr(0, file.rfind('.')) : target.part;
    }
    std::lock_guard guard(lock);
    assets[target.path] = asset;
}

std::shared_ptr<Asset> AssetReader::Finish(File& file, const Target& target) {
    if (!target.part.empty()) {
        // Keeps Make from dropping the content afterwards, so that the next part needs no new
        // decoding. UnloadUnused drops it later.
        file.isKept = true;
        return file.decoded->FinishPart(target.part);
    }
    file.isFinished = true;
    // What Begin returns is remembered before Finish runs, so that a reference leading back here
    // meanwhile finds the begun asset instead of starting it again.
    std::shared_ptr<Asset> begun = file.decoded->Begin();
    if (begun) Remember(target, begun);
    return file.decoded->Finish();
}

std::shared_ptr<Asset> AssetReader::Make(const Target& target) {
    // `making` holds the assets being finished, outermost first. If a needs b and b needs a, it is
    // [a, b] when a is asked for again: a begun a is handed out and kept in `circles`, but without
    // one there is nothing to hand out and the inner read gives none.
    bool isUnfinished = std::ranges::find(making, target.path) != making.end();
    if (std::shared_ptr<Asset> known = Known(target)) {
        if (isUnfinished) circles.push_back(known);
        return known;
    }
    if (isUnfinished) {
        Log::Error("{}: it builds on itself", target.store->Place(target.index));
        return nullptr;
    }
    std::shared_ptr<File> file = DecodeNow(target);
    if (!file) return nullptr;

    std::shared_ptr<Asset> asset;
    making.push_back(target.path);
    try {
        asset = Finish(*file, target);
        if (asset) Remember(target, asset);
        if (asset && target.store->Name() == Assets::BuiltInName) builtIn.push_back(asset);
    } catch (const std::exception& exception) {
        Log::Error("{}: {}", target.store->Place(target.index), exception.what());
        std::lock_guard guard(lock);
        brokenFiles.insert(target.file);
        // Others may hold the begun asset already, so its entry goes too; Known would otherwise
        // keep returning it.
        assets.erase(target.path);
    }
    making.pop_back();

    std::lock_guard guard(lock);
    auto entry = files.find(target.file);
    // The file may be a private copy from DecodeNow while a worker still fills the listed one, so
    // only the very same object is taken off the list.
    if (entry != files.end() && entry->second == file && !file->isKept) files.erase(entry);
    return asset;
}

std::shared_ptr<Asset> AssetReader::Read(const AssetStore& store, std::string_view path) {
    std::optional<Target> target = Locate(store, path);
    return target ? Make(*target) : nullptr;
}

std::shared_ptr<Asset> AssetReader::ReadReference(std::string_view path) {
    std::optional<Target> target = LocateReference(path);
    return target ? Make(*target) : nullptr;
}

bool AssetReader::IsUnfinished(const Asset& asset) const {
    // `making` holds paths in lower case, while the asset keeps the stored spelling.
    return std::ranges::find(making, ToLower(asset.path)) != making.end();
}

// ---------------------------------------------------------------------------------------------------- requests

std::shared_ptr<AssetRead> AssetReader::ReadAsync(const AssetStore& store, std::string_view path) {
    return Ask(Locate(store, path));
}

std::shared_ptr<AssetRead> AssetReader::ReadReferenceAsync(std::string_view path) {
    return Ask(LocateReference(path));
}

std::shared_ptr<AssetRead> AssetReader::Ask(std::optional<Target> target) {
    auto request = std::make_shared<Request>();
    request->target = std::move(target);
    // Without a target the request is listed all the same: it ends with no result in the next
    // FinishReads, not at once.
    if (request->target) DecodeSoon(*request->target);
    requests.push_back(request);
    return request;
}

// Lists what the target needs, then the target. False when a file isn't decoded yet: the request waits for that one.
bool AssetReader::Plan(Request& request, const Target& target) {
    // Each path is visited once, which also ends circles. If a needs b and c, and both need d, the
    // plan becomes d, b, c, a.
    if (!request.seen.insert(target.path).second) return true;
    if (std::shared_ptr<Asset> known = Known(target)) {
        request.held.push_back(std::move(known));
        return true;
    }
    DecodeSoon(target);  // it may have ended since
    {
        std::lock_guard guard(lock);
        auto found = files.find(target.file);
        if (found == files.end()) return true;  // broken
        request.waitsFor = found->second;
        if (!found->second->isDecoded) return false;
    }
    // Taken out first, because planning the needs below may set waitsFor to another file.
    std::shared_ptr<File> file = std::move(request.waitsFor);
    for (const Target& need : file->needs)
        if (!Plan(request, need)) return false;
    request.plan.push_back(target);
    return true;
}

// False when there is more to do in later frames.
bool AssetReader::Advance(Request& request, double until) {
    if (!request.target) return true;
    if (!request.isPlanned) {
        if (request.waitsFor) {
            std::lock_guard guard(lock);
            if (!request.waitsFor->isDecoded) return false;
        }
        // Planning starts afresh each time a file was missing. The old holds last until the new
        // ones are in place, or assets that only this request keeps alive would end in between.
        auto heldBefore = std::exchange(request.held, {});
        request.plan.clear();
        request.seen.clear();
        if (!Plan(request, *request.target)) return false;
        request.isPlanned = true;
    }
    while (request.made < request.plan.size()) {
        // The clock is looked at between assets, so a single slow one can overrun the limit. An
        // endless limit skips it.
        if (until != Endless && Time::RealNow() >= until) return false;
        request.held.push_back(Make(request.plan[request.made++]));
    }
    // Usually just looks the asset up, as the plan ends with the target and `held` keeps it alive.
    // It also covers a target that was there from the start, for which the plan is empty.
    request.result = Make(*request.target);
    request.held.clear();
    return true;
}

void AssetReader::FinishReads(bool all) {
    std::erase_if(requests, [](const auto& request) { return request.use_count() == 1; });  // nobody waits for it
    double until = all ? Endless : Time::RealNow() + BackgroundLoading::SecondsPerFrame(BackgroundLoading::priority);
    for (size_t i = 0; i < requests.size(); i++) {
        std::shared_ptr<Request> request = requests[i];  // reading may ask for more reads
        // One after the other: then the order in which things are made doesn't depend on the threads.
        while (!(request->isDone = Advance(*request, until)) && all) {
            std::unique_lock guard(lock);
            // With an endless limit Advance returns false only for a file not yet decoded, so
            // workers are still busy or have just ended. The wait gives up the lock, which they
            // need to report back.
            allDecoded.wait(guard, [this] { return decoding == 0; });
        }
    }
    std::erase_if(requests, [](const auto& request) { return request->isDone; });
}

std::shared_ptr<AssetRead> AssetReader::UnloadUnused() {
    builtIn.clear();
    // The views point into the plans, which don't change before this method is through with them.
    std::unordered_set<std::string_view> needed;  // decoding them anew would hold up the frame
    for (const auto& request : requests)
        for (size_t i = request->made; i < request->plan.size(); i++) needed.insert(request->plan[i].file);
    {
        std::lock_guard guard(lock);
        std::erase_if(assets, [](const auto& entry) { return entry.second.expired(); });
        // Decoded files wait for the reads under way. Without any they are kept parts, or left over.
        std::erase_if(files, [&](const auto& entry) {
            // While requests are under way only kept files go, and of those none that a plan has
            // yet to make.
            return entry.second->isDecoded && (entry.second->isKept || requests.empty()) && !needed.contains(entry.first);
        });
        // A bundle that was opened anew has taken the place of the one before it.
        if (requests.empty() && files.empty() && decoding == 0)
            std::erase_if(stores, [&, left = stores](const std::shared_ptr<AssetStore>& store) {
                // Targets and files hold plain pointers to their stores, hence the wait for both
                // to be gone. The search uses the copy `left` because erase_if moves the elements
                // of `stores` about; list and copy are the two owners counted, so at 2 nobody else
                // has the store.
                auto newest = std::ranges::find(left.rbegin(), left.rend(), store->Name(), &AssetStore::Name);
                return *newest != store && store.use_count() == 2;
            });
    }
    // Has no target, so the next FinishReads marks it as done.
    auto request = std::make_shared<Request>();
    requests.push_back(request);
    return request;
}

}  // namespace engine
