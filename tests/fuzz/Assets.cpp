// The first byte of the input says what kind of file the rest is: a bundle, or an asset of one of the endings below.
#include <sys/mman.h>
#include <unistd.h>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Types.h"
#include "engine/audio/AudioOutput.h"
#include "engine/core/Log.h"
#include "engine/graphics/Types.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

constexpr std::string_view Endings[] = {".prefab", ".asset", ".txt", "", ".png", ".glb", ".glsl", ".ttf", ".wav"};

void ReadBundle(std::string_view bytes) {
    static const int file = memfd_create("bundle", 0);  // one for all: broken bundles throw
    if (ftruncate(file, 0) != 0 || pwrite(file, bytes.data(), bytes.size(), 0) != static_cast<ssize_t>(bytes.size())) return;
    Bundle bundle(fmt::format("/proc/self/fd/{}", file), 0);
    for (size_t i = 0; i < bundle.Paths().size(); i++) bundle.Load(i);
}

void ReadAsset(std::string_view ending, std::string_view bytes) {
    std::unique_ptr<DecodedAsset> decoded =
        (*AssetKinds::DecoderOf(fmt::format("Fuzz{}", ending)))({fmt::format("Fuzz{}", ending), std::string(bytes), "fuzz"});
    decoded->Needs();
    decoded->Begin();
    decoded->Finish();
}

}  // namespace
}  // namespace engine

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    engine::RegisterAssetTypes();
    engine::RegisterGraphicsTypes();
    engine::RegisterAudioTypes();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size == 0) return 0;
    std::string_view bytes(reinterpret_cast<const char*>(data) + 1, size - 1);
    engine::LogCapture log;
    size_t kind = data[0] % (std::size(engine::Endings) + 1);
    try {
        if (kind == std::size(engine::Endings))
            engine::ReadBundle(bytes);
        else
            engine::ReadAsset(engine::Endings[kind], bytes);
    } catch (const std::exception&) {
        // the usual answer to a broken file
    }
    engine::Frame::Release();
    return 0;
}
