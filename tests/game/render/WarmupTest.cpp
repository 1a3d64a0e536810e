/*
 * Runs the shader warmup as a routine over several frames and checks, by its log lines and by the
 * count of compiled programs, that the variants are ready before a real draw asks for them.
 */
#include "game/render/ShaderWarmup.h"

#include <gmock/gmock.h>

#include "engine/routine/Routine.h"
#include "game/foundation/DebugLog.h"
#include "tests/engine/graphics/GraphicsTest.h"

namespace game {
namespace {

class WarmupTest : public GraphicsTest {
protected:
    static std::shared_ptr<Shader> Make(const std::string& name) {
        auto shader = std::make_shared<Shader>(R"(
#pragma keywords A B C
#ifdef VERTEX
void main() { gl_Position = ToScreen(ToWorld(position)); }
#else
out vec4 result;
void main() { result = vec4(1.0); }
#endif
)");
        shader->name = name;
        return shader;
    }
};

TEST_F(WarmupTest, DrawsEachShaderPlainAndWithEachKeyword) {
    RoutineScheduler::JoinFrame();
    DebugLog::SetEnabledLevels(DebugLevel::DLevel2);
    auto list = std::make_shared<ShaderWarmup>();
    auto first = Make("First");
    // The empty entry in the middle must be skipped without ending the routine.
    list->ShaderInfos = {{first, {"A", "B", "C"}}, {nullptr, {}}, {Make("Second"), {}}};
    const int before = Graphics::GetCounts().programs;
    LogCapture log;
    RoutineHandle warming = Routines().Start(list->WarmupRoutine());
    // The test gives up its own reference before the first frame is run, so the routine has to get
    // by without it.
    list.reset();
    // The limit of 20 frames turns a routine that hangs into a failure.
    for (int i = 0; i < 20 && warming.IsRunning(); i++) RunFrames();
    EXPECT_FALSE(warming.IsRunning());

    std::string lines = log.Text();
    for (const char* drawn :
         {"First keyword null", "First keyword 'A'", "First keyword 'B'", "First keyword 'C'", "Second keyword null"}) {
        size_t place = lines.find(drawn);
        ASSERT_NE(place, std::string::npos) << drawn << " is missing or too early";
        // Searching on from the last find also checks the order.
        lines = lines.substr(place);
    }
    // First compiles plain and with A, B and C, Second just plain: 4 + 1 = 5.
    EXPECT_EQ(Graphics::GetCounts().programs - before, 5);
    Material material(first);
    material.SetKeyword("B", true);
    first->ProgramFor(material);
    EXPECT_EQ(Graphics::GetCounts().programs - before, 5) << "a later draw compiles nothing";
}

}  // namespace
}  // namespace game
