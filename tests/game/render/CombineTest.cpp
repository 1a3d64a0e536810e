/*
 * Checks that meshes below a parent node are merged into fewer meshes, grouped by material. A
 * request names the parent and may be given further meshes by hand; the combiner works on it over
 * several frames until it reports that it is done. Results are then read in two ways: as renderers
 * below the parent, or as raw mesh data which a derived combiner copies on output. The last tests
 * start the work by operation name and destroy its participants halfway.
 */
#include <unistd.h>

#include "engine/scene/Calls.h"
#include "game/foundation/DebugLog.h"
#include "game/render/combine/RuntimeStaticBatchGroup.h"
#include "game/render/combine/RuntimeStaticBatchingForChildren.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

// Keeps a copy of what it makes.
class ReadingCombiner final : public MeshCombiner {
public:
    // Static, so that the const override below can add to it. It outlives a single test and has to
    // be cleared before each reading.
    static inline std::vector<MeshData> results;
    void OutputDoneMeshDataSet(OutputMeshHolder& output, const CombineRequest&) const override {
        results.push_back(output.GeneratedMesh->Data());
    }
};

class CombineTest : public SceneTest {
protected:
    CombineTest() { DebugLog::SetEnabledLevels(DebugLevel::DLevel1); }

    // A triangle in the plane of x and y; its front looks to -z.
    static std::shared_ptr<Mesh> MakeMesh(size_t corners = 3) {
        MeshData data;
        // Only the first three corners form the triangle, so there must be at least three. Any
        // further ones stay unused at the origin and merely make the mesh heavier.
        data.positions.resize(corners);
        data.positions[1] = {0, 1, 0}, data.positions[2] = {1, 0, 0};
        data.normals.assign(corners, -Forward);
        data.triangles = {0, 1, 2};
        return std::make_shared<Mesh>(std::move(data));
    }
    MeshRenderer* Show(const std::shared_ptr<Mesh>& mesh, const Vector3& place, const std::shared_ptr<Material>& worn = nullptr) {
        auto* renderer = Node::Make("piece", parent)->Add<MeshRenderer>();
        renderer->node->SetLocalPosition(place);
        renderer->mesh = mesh;
        renderer->SetSharedMaterial(worn ? worn : material);
        return renderer;
    }
    void Combine() {
        combiner->CombineMeshes(request);
        // The pause gives the work real time between frames. The limit of 5000 frames makes a
        // request that never ends fail the test instead of hanging it.
        for (int i = 0; i < 5000 && !request->IsDone(); i++) RunFrames(), usleep(100);
        EXPECT_TRUE(request->IsDone());
    }
    std::vector<MeshData> CombineAndRead() {
        ReadingCombiner::results.clear();
        Combine();
        return ReadingCombiner::results;
    }
    std::vector<MeshRenderer*> Results() const {
        std::vector<MeshRenderer*> results;
        // Combined renderers are told from their sources by node name alone.
        for (MeshRenderer* renderer : parent->GetAllBelow<MeshRenderer>())
            if (renderer->NodeName() == "MeshCombineGroup") results.push_back(renderer);
        return results;
    }

    std::shared_ptr<Material> material = std::make_shared<Material>();
    // Must stay declared before the request, whose initializer takes this pointer.
    Node* parent = Node::Make("block");
    MeshCombiner* combiner = Node::Make("combiner")->Add<ReadingCombiner>();
    std::shared_ptr<CombineRequest> request = std::make_shared<CombineRequest>(parent);
};

TEST_F(CombineTest, OneMeshForEachMaterial) {
    parent->SetPosition({0, 0, 100});
    auto other = std::make_shared<Material>();
    // The fixture built the request before these pieces were there, so renderers below the parent
    // are gathered later than at its construction.
    MeshRenderer* first = Show(MakeMesh(), {5, 0, 0});
    MeshRenderer* off = Show(MakeMesh(), {0, 0, 0});
    off->SetEnabled(false);
    Show(MakeMesh(), {0, 0, 0}, other);
    EXPECT_FALSE(request->AddMesh(nullptr, material, Matrix(1)));
    // The matrix is relative to the parent: the bounds below put this mesh at z 100 together with
    // the pieces.
    EXPECT_TRUE(request->AddMesh(MakeMesh(), material, glm::translate(Matrix(1), Vector3(0, 2, 0))));
    Combine();

    ASSERT_EQ(Results().size(), 2);
    const MeshRenderer& both = *Results()[0];
    EXPECT_EQ(both.SharedMaterial(), material);
    // Three corners of the first piece and three of the mesh added by hand; the disabled renderer
    // would have made it 9. The first spans x 5 to 6 and y 0 to 1, the added one x 0 to 1 and y 2
    // to 3, which together gives the bounds below.
    EXPECT_EQ(both.mesh->VertexCount(), 6);
    EXPECT_EQ(both.WorldBounds(), (Bounds{{0, 0, 100}, {6, 3, 100}}));
    EXPECT_FALSE(first->IsEnabled());

    EXPECT_EQ(request->listGroups.at(0).ListOutput.at(0).GeneratedMesh, both.mesh);
    request->DestroyCombinedMeshes();
    // The renderer itself is still there after the call, but it no longer has a mesh.
    EXPECT_FALSE(both.mesh);
}

TEST_F(CombineTest, MirroredOnesKeepTheirFronts) {
    auto painted = MakeMesh(), bare = MakeMesh();
    painted->Edit().colors.assign(3, {255, 0, 0, 255});
    bare->Edit().normals.clear();
    // A negative scale turns the triangle's winding round. With its indices unchanged the cross
    // product below would have z = 2 instead of a negative value, so the combiner has to swap
    // corners for mirrored pieces.
    request->AddMesh(MakeMesh(), material, glm::scale(Matrix(1), Vector3(-2, 1, 1)));
    request->AddMesh(painted, material, Matrix(1));
    request->AddMesh(bare, material, Matrix(1));
    const MeshData all = CombineAndRead().at(0);

    EXPECT_EQ(all.positions[2], Vector3(-2, 0, 0));
    for (size_t i = 0; i < all.triangles.size(); i += 3) {
        Vector3 a = all.positions[all.triangles[i]], b = all.positions[all.triangles[i + 1]],
                c = all.positions[all.triangles[i + 2]];
        EXPECT_LT(glm::cross(b - a, c - a).z, 0);
    }
    // What one of them lacks.
    EXPECT_EQ(all.normals[0], -Forward);
    // Corners 0 to 2 are the mirrored mesh, 3 to 5 the painted and 6 to 8 the bare one. An
    // attribute that just some of them have is filled up for the others: normals with Up, colours
    // with the default. The first texture channel is filled with -1 though none has it, while the
    // second stays empty.
    EXPECT_EQ(all.normals[6], Up);
    EXPECT_EQ(all.colors[0], Color32());
    EXPECT_EQ(all.colors[3], (Color32{255, 0, 0, 255}));
    EXPECT_EQ(all.texture[0][0], Vector2(-1));
    EXPECT_TRUE(all.texture[1].empty());
}

TEST_F(CombineTest, ResultsAreNotTooLarge) {
    struct Case {
        const char* what;
        std::vector<std::pair<size_t, float>> pieces;  // corners and z
        size_t results;
    };
    // Three pieces spread over 250 units need two meshes, though they have only 9 corners. The
    // heavy ones have 30,000 corners together, which is too many, but two of them still share a
    // mesh. A single piece of 30,000 is neither split nor dropped.
    for (const Case& wanted :
         {Case{"long", {{3, 250}, {3, 0}, {3, 100}}, 2}, Case{"heavy", {{12'000, 0}, {9'000, 1}, {9'000, 2}}, 2},
          Case{"one alone is too heavy", {{30'000, 0}}, 1}}) {
        // A new request for each case, since the old one still holds the meshes added to it.
        request = std::make_shared<CombineRequest>(parent);
        for (auto [corners, z] : wanted.pieces)
            request->AddMesh(MakeMesh(corners), material, glm::translate(Matrix(1), Vector3(0, 0, z)));
        EXPECT_EQ(CombineAndRead().size(), wanted.results) << wanted.what;
    }
}

TEST_F(CombineTest, TheRequestSaysWhatBecomesOfTheOthers) {
    using enum CombineFlags;
    // By default a combined renderer stays but is disabled. One flag leaves it enabled, the other
    // removes it.
    for (auto [flag, isThere, isSeen] : {std::tuple{None, true, false},
                                         {KeepRenderersEnabledAfterCombine, true, true},
                                         {DestroyRenderersAfterCombine, false, false}}) {
        request = std::make_shared<CombineRequest>(parent);
        request->SetFlag(flag, true);
        Ref<MeshRenderer> shown = Show(MakeMesh(), {0, 0, 0});
        Combine();
        // One more frame, so that a removal put off to the end of a frame has happened too.
        RunFrames();
        EXPECT_EQ(shown != nullptr, isThere) << NameOf(flag);
        EXPECT_EQ(shown && shown->IsEnabled(), isSeen) << NameOf(flag);
        // Clears sources and results alike, so that the next case begins with an empty parent.
        for (MeshRenderer* renderer : parent->GetAllBelow<MeshRenderer>()) DestroyNow(renderer->node);
    }
}

// By data, which calls its operations.
TEST_F(CombineTest, ChildrenAreDrawnTogether) {
    struct Case {
        const char* operation;
        int corners;  // of the result
    };
    // Each piece has 3 corners, so 6 and 9 mean two and three of the four pieces. The holder's own
    // renderer stays enabled both times.
    for (const Case& test : {Case{"StaticBatchObjects", 6}, {"StaticBatchObjectsAdvanced", 9}}) {
        // A new parent for each case keeps the results of the previous one out of the search.
        parent = Node::Make("children");
        Show(MakeMesh(), {0, 0, 0});
        Node* holder = Show(MakeMesh(), {1, 0, 0})->node;
        std::vector<Ref<Node>> inside;
        for (int i = 0; i < 2; i++) {
            Node* piece = Show(MakeMesh(), {2, 0, 0})->node;
            piece->SetParent(holder);
            inside.emplace_back(piece);
        }
        // An empty entry in the list has to be passed over.
        inside.emplace_back(nullptr);
        holder->Add<RuntimeStaticBatchGroup>()->groups = {{inside}};
        parent->Add<RuntimeStaticBatchingForChildren>();
        CallByName(parent->Get<RuntimeStaticBatchingForChildren>(), test.operation);
        // There is no request to ask here, so the test waits for the result to appear.
        for (int i = 0; i < 5000 && Results().empty(); i++) RunFrames(), usleep(100);
        ASSERT_EQ(Results().size(), 1) << test.operation;
        EXPECT_EQ(Results()[0]->mesh->VertexCount(), test.corners) << test.operation;
        EXPECT_TRUE(holder->Get<MeshRenderer>()->IsEnabled()) << "nobody has named it";
    }
}

TEST_F(CombineTest, AlwaysEnds) {
    // Without any mesh the request must still report that it is done, or whoever waits for it
    // would wait forever.
    Combine();  // there is nothing
    EXPECT_TRUE(Results().empty());

    // The parent ends while its meshes are combined.
    Show(MakeMesh(20'000), {0, 0, 0});
    request = std::make_shared<CombineRequest>(parent);
    combiner->CombineMeshes(request);
    RunFrames();
    DestroyNow(parent);
    for (int i = 0; i < 5000 && !request->IsDone(); i++) RunFrames(), usleep(100);
    EXPECT_TRUE(request->IsDone());

    // So does the combiner.
    parent = Node::Make("block");
    Show(MakeMesh(20'000), {0, 0, 0});
    request = std::make_shared<CombineRequest>(parent);
    combiner->CombineMeshes(request);
    RunFrames();
    // Nothing is expected afterwards: the check is that destroying the combiner at work neither
    // crashes nor hangs. The fixture's pointer to it is dead from here on.
    DestroyNow(combiner->node);
}

}  // namespace
}  // namespace game
