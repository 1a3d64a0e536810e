#include "engine/core/Asset.h"

#include <atomic>

namespace engine {

namespace {
std::atomic<int> lastId = 0;  // workers may decode into assets
}

Asset::Asset() : id(++lastId) {}

}  // namespace engine
