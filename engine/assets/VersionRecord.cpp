/*
 * Remembers pairs of bundle and version in a file that outlasts the program's run. The list is
 * read on first use and written out whole after each change. The public methods take the lock and
 * call Read first; Read and Write take no lock themselves.
 */
#include "engine/assets/VersionRecord.h"

#include <utility>

#include "engine/assets/Manifest.h"
#include "engine/platform/Application.h"

namespace engine {

namespace {

std::string Path() {
    return Application::PersistentFolder() + "/bundle-versions";
}

}  // namespace

VersionRecord& VersionRecord::Get() {
    static auto* record = new VersionRecord;  // never freed: workers may still open bundles while the program ends
    return *record;
}

void VersionRecord::Read() {
    std::string text;
    // The flag is set even if reading fails, so a missing file is tried once and counts as an
    // empty list.
    if (!std::exchange(wasRead, true) && ReadFile(Path(), text)) entries = ParseBundleList(text);
}

void VersionRecord::Write() const {
    WriteFile(Path(), ToText(entries));
}

bool VersionRecord::Has(std::string_view bundle, const Hash128& version) {
    std::lock_guard guard(lock);
    Read();
    return std::ranges::find(entries, BundleManifest::Entry{std::string(bundle), version}) != entries.end();
}

void VersionRecord::Add(std::string_view bundle, const Hash128& version) {
    std::lock_guard guard(lock);
    Read();
    BundleManifest::Entry entry{std::string(bundle), version};
    // Only the same version counts as a duplicate, so a bundle may have several entries until
    // Forget removes them all.
    if (std::ranges::find(entries, entry) != entries.end()) return;
    entries.push_back(std::move(entry));
    Write();
}

void VersionRecord::Forget(std::string_view bundle) {
    std::lock_guard guard(lock);
    Read();
    if (std::erase_if(entries, [&](const auto& entry) { return entry.name == bundle; }) > 0) Write();
}

}  // namespace engine
