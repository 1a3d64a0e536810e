// The text form of a list of bundles with their versions: a line for each, its name and its hash.
#pragma once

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

std::unique_ptr<DecodedAsset> DecodeManifest(AssetFile file);

}  // namespace engine
