// Makes the file kinds of this folder known.
#pragma once

namespace engine {

void RegisterAssetTypes();

}  // namespace engine
