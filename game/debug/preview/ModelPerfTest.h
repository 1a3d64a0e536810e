// ModelPerfTest: what the game can carry: many copies of a thing, with a processor that is busy otherwise, many pictures to draw
// into, and what the shaders' detail costs. What there is to copy are the children of the built-in template "Molds/PerfTest".
#pragma once

#include <memory>
#include <string>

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

    ~ModelPerfTest() { renderTextureTest.Kill(); }

    // To be asked for numbers, and to be started.
    void DrawPanel(float x, float y, MeshCombiner& combiner);

    // Takes the place of the test before. The first one is 1; 0, and whatever can't be done, leaves nothing.
    void Choose(int test);
    void Clear();
    void TogglePositioning();
    // All that stands there becomes as few meshes as possible, some frames later.
    void CombineObjects(MeshCombiner& combiner);
    static Vector3 PlaceOf(int copy, int count, int columns, PerfTestPositioning positioning);

    // Draws into so many pictures at once, and reads them back.
    void TryRenderTextures(int textures);

    void SpendTime() const;  // in each frame

    // What is typed.
    std::string countText = "100", columnsText = "4", cpuPressureText = "0";  // microseconds of each frame
    std::string renderTexturesText = "20", shaderDetailText = "100";

private:
    const Node* Tests();
    bool Start(const Node& model);
    void PlaceObjects();
    static Routine RenderTextures(int textures);

    std::shared_ptr<Template> perfTestTemplates;
    Ref<Node> perfTestRoot;
    int perfTestCount = 0, perfTestColumns = 4;
    int cpuPressure = 3000;  // until the first test: about as much as a run takes
    bool isCombined = false;
    PerfTestPositioning positioning = PerfTestPositioning::LinearSpaced;
    RoutineHandle renderTextureTest;
};

}  // namespace game
