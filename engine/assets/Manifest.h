// The text forms of two lists: of bundles with their versions, a line for each, its name and its hash; and of files with their
// checksums, a line for each, its CRC-32 and its path.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Assets.h"

namespace engine {

// Lines that can't be read are left out.
std::vector<BundleManifest::Entry> ParseBundleList(std::string_view text);
std::string ToText(const std::vector<BundleManifest::Entry>& bundles);

std::string ListChecksums(const std::map<std::string, std::string>& contents);  // by path
// The first one in the folder that is missing or doesn't fit the list; empty when all do.
std::string FindDamagedFile(const std::string& folder, std::string_view list);

std::unique_ptr<DecodedAsset> DecodeManifest(AssetFile file);

}  // namespace engine
