// ModelPerfTest: many copies of a template at once, and a processor that is busy otherwise, to see what the game can carry.
#pragma once

#include <memory>

#include "engine/routine/Routine.h"
#include "engine/scene/Template.h"
#include "game/foundation/Namespace.h"

namespace game {

class MeshCombiner;

// Rows with even space between them, or ten at nearly the same depth.
ENGINE_ENUM(PerfTestPositioning, uint8_t, LinearSpaced, GroupedSameZPos, COUNT)

class ModelPerfTest {
public:
    static constexpr int MaxCount = 100000, MaxColumns = 100, MaxPressure = 100000;

    // False, and nothing stands there, when a number is out of bounds. `cpuPressure`: microseconds of each frame.
    bool Start(const std::shared_ptr<Template>& model, int count, int columns, int cpuPressure);
    void Clear();
    void TogglePositioning();
    // All that stands there becomes as few meshes as possible, some frames later.
    void CombineObjects(MeshCombiner& combiner);
    static Vector3 PlaceOf(int copy, int count, int columns, PerfTestPositioning positioning);

    // Draws into so many pictures at once, and reads them back.
    void TryRenderTextures(int count);

    void SpendTime() const;  // in each frame
    bool IsRunning() const { return bool(root); }

private:
    void PlaceObjects();
    Routine RenderTextures(int textures);

    Ref<Node> root;
    int count = 0, columns = 4;
    int cpuPressure = 3000;  // until the first test: about as much as a run takes
    bool isCombined = false;
    PerfTestPositioning positioning = PerfTestPositioning::LinearSpaced;
    bool renderTextureTestRunning = false;
};

}  // namespace game
