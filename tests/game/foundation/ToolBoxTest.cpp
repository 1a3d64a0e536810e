/*
 * Checks the game's general helpers in four groups: numbers and texts, geometry and aiming, work
 * on scene nodes, and work on a thread. The plain tests only compare values, while those on
 * ToolsInAScene build small node trees and run frames by hand. Destroyed nodes leave their parent
 * at once but live on until a frame has run, so these tests look both before and after RunFrames.
 * Where a helper picks at random, the tests check limits, counts or the set of results instead of
 * one outcome.
 */
#include <gmock/gmock.h>

#include <numbers>

#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Workers.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/foundation/MTRandom.h"
#include "game/foundation/jobs/WorkerThreadHandle.h"
#include "game/foundation/tools/CurveMath.h"
#include "game/foundation/tools/GenericHelperC.h"
#include "game/foundation/tools/GenericHelperD.h"
#include "game/foundation/tools/GenericPairHelpers.h"
#include "game/foundation/tools/IntTools.h"
#include "game/foundation/tools/PointArrayTools.h"
#include "game/foundation/tools/RangedFloat.h"
#include "game/foundation/tools/RangedInt.h"
#include "game/foundation/tools/Tools.h"
#include "game/foundation/tools/Vector2Tools.h"
#include "game/foundation/tools/Vector4Tools.h"
#include "game/foundation/tools/VectorDebugFormat.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

using testing::ElementsAre;

// Works for vectors of two or three parts, as glm::distance takes both. The tolerance is on the
// distance, not on each part.
MATCHER_P(Near, expected, "") {
    return glm::distance(arg, expected) < 1e-3f;
}

// ------------------------------------------------------------------------------------------ numbers and texts

TEST(ToolBox, Flags) {
    // flagCheck wants all the bits asked for: 5 has the 4 of 6 but not the 2. Asking for no bits
    // succeeds. flagContains is content with one shared bit.
    EXPECT_TRUE(Tools::flagCheck(5, 4));
    EXPECT_FALSE(Tools::flagCheck(5, 6));
    EXPECT_TRUE(Tools::flagCheck(5, 0));
    EXPECT_TRUE(Tools::flagContains(5, 6));
    // 1 with 6 set is 7, and clearing 3 leaves 4.
    EXPECT_EQ(Tools::flagClear(Tools::flagSet(1, 6), 3), 4);
    // The bit index wraps at 32, so 33 means bit 1.
    EXPECT_EQ(Tools::intToFlag(33), 2);
    // The conversion is its own inverse.
    EXPECT_EQ(Tools::IndexToNegativeInt(Tools::IndexToNegativeInt(7)), 7);
}

TEST(ToolBox, WeighedChoice) {
    // The fixed seed makes the counts repeatable. Weights 1, 0 and 3 share 4000 draws as about
    // 1000, 0 and 3000, and the allowance of 120 is more than four standard deviations.
    MTRandom generator(3u);
    std::array<int, 3> counts{};
    for (int i = 0; i < 4000; i++) counts[Tools::doRandomSelect(std::array{1.0f, 0.0f, 3.0f}, generator)]++;
    EXPECT_EQ(counts[1], 0);
    EXPECT_NEAR(counts[0], 1000, 120);
    // With no weights there is no index to give, and -1 says so.
    EXPECT_EQ(Tools::doRandomSelect({}), -1);
    EXPECT_EQ(Tools::doRandomSelect(std::array{0.0f, 0.0f}), 1);  // the last one wins when nothing else does
    // Even a tiny weight must keep the choice off the weightless first entry.
    EXPECT_EQ(Tools::doRandomSelect(std::array{0.0f, 1e-30f, 0.0f}) > 0, true);
}

// Sizes go up a unit at 1024, and the decimals are written for plain bytes too. Spacing groups the
// digits before the point in threes from the right; the minus sign is no digit, so -123 gets no
// space after it.
TEST(ToolBox, Texts) {
    struct {
        int64_t bytes;
        int decimals;
        const char* text;
    } sizes[] = {{1023, 0, "1023B"}, {1024, 0, "1KB"}, {1536, 1, "1.5KB"}, {1048576, 2, "1.00MB"}, {512, 2, "512.00B"}};
    for (auto& [bytes, decimals, text] : sizes) EXPECT_EQ(Tools::bytesToHumanReadable(bytes, decimals), text);

    std::pair<const char*, const char*> numbers[] = {
        {"1234567", "1 234 567"}, {"123", "123"}, {"-1234", "-1 234"},         {"-123", "-123"},
        {"12 345", "12 345"},     {"99", "99"},   {"1234.5678", "1 234.5678"}, {"none", "none"}};
    for (auto& [text, spaced] : numbers) EXPECT_EQ(Tools::addNumberSpacing(text), spaced);

    // Half of 255 is 127.5, which is cut to 7F. The alpha does not appear in the tag.
    EXPECT_EQ(Tools::changeStringColor("x", Color{1, 0.5f, 0, 1}), "<color=#FF7F00>x</color>");
    EXPECT_EQ(Tools::parsePrice("EUR 1,99"), "1.99");
    // Angle brackets and spaces go, while letters and signs beyond ASCII stay.
    EXPECT_EQ(Tools::sanitizeRichTextInputText("<b>Zoë 1½€</b>!"), "bZoë1½€/b!");
    EXPECT_EQ(Tools::stringFormat("{1} of {0}", 3, "two"), "two of 3");
    // The index is that of the digit inside the braces, not of the brace at 2.
    EXPECT_EQ(Tools::getArgumentIndexFromString("a {0}"), 3);
    EXPECT_EQ(Tools::getArgumentIndexFromString("{}"), -1);
    // Lines are counted from 1.
    EXPECT_EQ(Tools::GetLineNumberContainingString("a\nbc\n", "c"), 2);
    EXPECT_EQ(Tools::GetLineNumberContainingString("a\nbc", "x"), -1);
}

TEST(ToolBox, PathsAndVersions) {
    // Both kinds of slash separate folders, and the folder keeps its last one, so folder and file
    // name together give the path again.
    EXPECT_EQ(Tools::ParseFolderFromFilePath("a/b\\c.txt"), "a/b\\");
    EXPECT_EQ(Tools::ParseFolderFromFilePath("c.txt"), "");
    for (const char* path : {"a/b\\c.txt", "/c.txt", "c.txt"}) EXPECT_EQ(Tools::ParseFileName(path), "c.txt");
    EXPECT_EQ(Tools::ParseFileExtension("a/b.c.txt"), ".txt");
    EXPECT_EQ(Tools::ParseFileExtension("txt"), "");

    struct {
        const char* text;
        bool good;
        int number;
    } versions[] = {{"1.2.3", true, 1002003}, {"1.x.3", false, 1000003}, {"1.1000", false, 1999}, {"3.0.0.0", false, INT32_MAX}};
    for (auto& [text, good, number] : versions) {
        int result;
        EXPECT_EQ(Tools::generateApplicationVersionInt(text, result), good);
        EXPECT_EQ(result, number);
    }
}

TEST(ToolBox, LimitsAndLists) {
    Vector3 vector(1, 2, 3);
    // The second argument is the index of the part, the third the limit. Raising to 1 leaves the 2
    // alone, as a part already past the limit does not change.
    VectorDebugFormat::RaiseTo(vector, 1, 1);
    VectorDebugFormat::RaiseTo(vector, 0, 5);
    VectorDebugFormat::LowerTo(vector, 2, 0);
    EXPECT_EQ(vector, Vector3(5, 2, 0));
    Vector2 flat(1, 2);
    Vector2Tools::RaiseTo(flat, 1, 4);
    Vector2Tools::LowerTo(flat, 0, 0);
    EXPECT_EQ(flat, Vector2(0, 4));
    Vector4 four(1);
    Vector4Tools::RaiseTo(four, 3, 4);
    Vector4Tools::LowerTo(four, 0, 0);
    EXPECT_EQ(four, Vector4(0, 1, 1, 4));
    int number = 3;
    IntTools::RaiseTo(number, 5);
    IntTools::LowerTo(number, 4);
    EXPECT_EQ(number, 4);

    std::vector<Vector3> points{{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};
    EXPECT_THAT(PointArrayTools::Reverse(points),
                ElementsAre(Vector3(4, 0, 0), Vector3(3, 0, 0), Vector3(2, 0, 0), Vector3(1, 0, 0)));

    std::vector<int> list{1, 2, 3, 4};
    Tools::RemoveElementFromArrayIndex(1, list);
    EXPECT_THAT(GenericHelperD::Shuffle(list), testing::UnorderedElementsAre(1, 3, 4));
    EXPECT_THAT(list, testing::Contains(GenericHelperD::PickRandom(list)));
    // An empty list gives the value-initialized element, here 0.
    EXPECT_EQ(GenericHelperD::PickRandom(std::vector<int>()), 0);
    EXPECT_TRUE(GenericHelperD::IsNullOrEmpty<int>(nullptr));
    EXPECT_FALSE(GenericHelperD::IsNullOrEmpty(&list));

    std::map<int, char> map{{1, 'a'}, {2, 'b'}};
    // The pairs are a view and not a copy: the entry added afterwards is seen. The second walk
    // shows that they can be gone through again.
    auto pairs = GenericPairHelpers::EnumeratePairs(map);
    map[3] = 'c';
    for (int walk = 0; walk < 2; walk++) EXPECT_EQ(std::ranges::distance(pairs), 3);
}

TEST(ToolBox, OnlyFlagsAreFlags) {
    // An enum meant to hold combined flags passes silently; other enums and plain types throw.
    GenericHelperC::RequireFlagsEnum<DebugLevel>();
    EXPECT_THROW(GenericHelperC::RequireFlagsEnum<TextAnchor>(), std::invalid_argument);
    EXPECT_THROW(GenericHelperC::RequireFlagsEnum<int>(), std::invalid_argument);
}

TEST(ToolBox, Ranges) {
    RangedFloat real{1, 2};
    // SetRange moves the upper end to the lower one plus the range: 1 + 5 = 6.
    real.SetRange(5);
    EXPECT_EQ(real.MaxValue, 6);
    // The upper end of a whole range is excluded, so 3 to 4 can only give 3.
    RangedInt whole{3, 4};
    for (int i = 0; i < 20; i++) {
        EXPECT_EQ(whole.GetRandom(), 3);
        EXPECT_TRUE(CurveMath::IsBetween(1, real.GetRandom(), 6));
    }
}

// ------------------------------------------------------------------------------------------ geometry

TEST(ToolBox, Plane) {
    // A quarter of a full turn in radians. Positive angles turn from x towards y.
    constexpr float quarter = std::numbers::pi_v<float> / 2;
    EXPECT_THAT(CurveMath::RotatedPoint(1, 0, quarter), Near(Vector3(0, 1, 0)));
    EXPECT_THAT(CurveMath::RotatedPoint(1, 0, -quarter), Near(Vector3(0, -1, 0)));
    Vector2 a(0, 0), b(2, 0), c(0, 2);
    // The right angle is at a, the middle argument; 45 shows that the angle is not measured there.
    EXPECT_NEAR(CurveMath::TriangleAngle(b, a, c), 45, 1e-3);
    EXPECT_TRUE(CurveMath::PointInTriangle(a, b, c, {0.5f, 0.5f}, 0.1f));
    // The slanted side is x + y = 2, and this point has 2.1.
    EXPECT_FALSE(CurveMath::PointInTriangle(a, b, c, {1, 1.1f}, 0));
    EXPECT_NEAR(CurveMath::DistanceToLineAtAngle(quarter / 2, 1, 0), std::sqrt(0.5f), 1e-5);
}

TEST(ToolBox, Views) {
    // The height is 2 * 10 * tan(45) = 20, and the aspect of 2 makes the width 40.
    EXPECT_THAT(Tools::cameraViewportSize(90, 2, 10), Near(Vector2(40, 20)));
    float depth, far, near;
    // Looks down by 45 degrees from a height of 10, with 45 degrees from top to bottom.
    Vector3 middle = Tools::cameraViewportSizeAtGroundLevel({1, 12, 3}, 2, 45, 2, 45, depth, far, near);
    EXPECT_NEAR(depth, 20, 1e-3);
    // The lower edge of the view looks down by 67.5 degrees and meets the ground 10 / tan(67.5) =
    // 4.1421 ahead, the upper one by 22.5 degrees and meets it at 24.1421. That makes a depth of
    // 20, with the middle 10 behind the near edge.
    EXPECT_THAT(middle, Near(Vector3(1, 2, 3 + 4.1421f + 10)));
    EXPECT_GT(far, near);
    float width;
    middle = Tools::cameraViewportSizeAtGroundLevelOrtho({1, 12, 3}, 2, 5, 2, 45, depth, width);
    // Without perspective the middle is where the central ray lands, 10 ahead at 45 degrees. The
    // width is 2 * 5 * 2 = 20.
    EXPECT_THAT(middle, Near(Vector3(1, 2, 13)));
    EXPECT_EQ(width, 20);

    std::vector<Vector3> points{{0, 0, 1}, {-1, 0, 0}, {0.01f, 0, 1}, {1, 0, 0}, {0, 0, -1}};
    // The least value is taken on each axis by itself, so the result need not be one of the
    // points.
    EXPECT_EQ(Tools::GetMinOrMaxBoundsForVector3Axels(true, points), Vector3(-1, 0, -1));
    EXPECT_EQ(Tools::GetMinOrMaxBoundsForVector3Axels(false, points), Vector3(1, 0, 1));
    Tools::SortVerticiesCounterClockWise(points);
    EXPECT_EQ(points[1], Vector3(1, 0, 0));
    EXPECT_EQ(points[3], Vector3(-1, 0, 0));
}

// Groups the tests that need nodes, frames or the captured log, which come from ContentTest.
class ToolsInAScene : public ContentTest {};

TEST_F(ToolsInAScene, MeasureMeshesAndCameras) {
    Mesh mesh({.positions = {{0, 0, 0}, {1, 0, 3}}});
    Node* node = Node::Make("Mesh");
    node->SetPosition({5, 0, 0});
    node->SetLocalScale({2, 1, 1});
    // The mesh spans 0 to 1 in x; scaled by 2 and moved by 5 it spans 5 to 7. A mesh without
    // vertices measures 0.
    EXPECT_EQ(Tools::GetWorldBoundsX(mesh, *node), Vector2(5, 7));
    EXPECT_EQ(Tools::GetWorldSpaceSizeZ(mesh, *node), 3);
    EXPECT_EQ(Tools::GetWorldSpaceSizeX(Mesh(), *node), 0);

    auto* camera = Node::Make("Camera")->Add<Camera>();
    camera->SetAspect(0.5f);
    camera->fieldOfView = 90;
    EXPECT_THAT(Tools::cameraViewportSize_slow(*camera, 10), Near(Vector2(10, 20)));
}

// ------------------------------------------------------------------------------------------ aiming

TEST(ToolBox, ShotsMeetWhatMoves) {
    Vector3 shooter(0), target(10, 0, 0), velocity(0, 0, 3);
    // The shot flies 5 a second and the target starts 10 away, moving 3 sideways. From 100 + 9t² =
    // 25t² follows t = 2.5, so they meet at (10, 0, 7.5), 12.5 from the shooter.
    Vector3 meeting = Tools::FirstOrderIntercept(shooter, Vector3(0), 5, target, velocity);
    float time = meeting.z / 3;
    EXPECT_NEAR(glm::distance(shooter, meeting), 5 * time, 1e-3);
    // At equal speeds the square term of the equation vanishes and the linear rest has to be
    // solved alone: both close in at 6 together.
    EXPECT_NEAR(Tools::FirstOrderInterceptTime(3, {10, 0, 0}, {-3, 0, 0}), 10 / 6.0f, 1e-4);  // as fast as the shot
    EXPECT_EQ(Tools::FirstOrderInterceptTime(3, {10, 0, 0}, {0, 0, 9}), 0);                   // out of reach
    EXPECT_EQ(Tools::FirstOrderInterceptTime(3, {10, 0, 0}, {0, 0, 0}), 0);
}

TEST_F(ToolsInAScene, FindTargets) {
    Node *near = Node::Make("Near"), *side = Node::Make("Side"), *far = Node::Make("Far");
    near->SetPosition({1, 0, 10});
    side->SetPosition({10, 0, 0});
    far->SetPosition({0, 0, 40});
    std::array targets{near, side, far};
    std::vector<Node*> found;
    // The height of the direction is ignored; otherwise it would point almost straight up and miss
    // the near node. The side node is 90 degrees off, the far one beyond the range of 20.
    Tools::getEnemiesInCone(targets, Vector3(0), {0, 5, 1}, 60, 20, found);
    EXPECT_THAT(found, ElementsAre(near));
    // With a target in reach the result points at it with a flat length of 6 and a height of 0.1.
    // Without one, the direction comes back at twice its length.
    Vector3 aimed = Tools::autoAimToTarget(targets, Vector3(0), {0, 0, 2}, 20);
    EXPECT_THAT(aimed, Near(Vector3(6 / std::sqrt(101.0f), 0.1f, 60 / std::sqrt(101.0f))));
    EXPECT_EQ(Tools::autoAimToTarget(targets, Vector3(0), {0, 0, -2}, 20), Vector3(0, 0, -4));

    Node* ground = Node::Make("Ground");
    ground->Add<BoxCollider>()->SetSize({9, 2, 9});
    Vector3 position(1, 5, 1);
    // The box is 2 high around the origin, so the ray meets its top at 1 and the position is moved
    // there. A mask of -1 takes in every layer, 0 none.
    EXPECT_TRUE(Tools::raycastDown(position, 10, -1));
    EXPECT_THAT(position, Near(Vector3(1, 1, 1)));
    EXPECT_FALSE(Tools::raycastDown(position, 10, 0));

    Node* ragdoll = Node::Make("Ragdoll");
    for (const char* limb : {"Left", "Right"}) Node::Make(limb, ragdoll);
    std::set<Node*> pushed;
    // The pushed node is drawn anew on each call. A hundred calls reach the root and both limbs
    // with near certainty.
    for (int i = 0; i < 100; i++)
        Tools::randomRagdollForce(ragdoll, *ground, {0, 1, 0}, [&](Node* node, const Vector3&) { pushed.insert(node); });
    EXPECT_EQ(pushed.size(), 3u);
}

// ------------------------------------------------------------------------------------------ objects

TEST_F(ToolsInAScene, EndAndDescribeObjects) {
    Flags<DebugLevel> levels = DebugLevel::DLevel1;
    levels.Set(DebugLevel::DLevel2);
    // The levels are set before the first Destroy, because the whole log is compared at the end.
    DebugLog::SetEnabledLevels(levels);
    Node* root = Node::Make("Root");
    // A Ref turns empty when its node has ended, so these can be asked after the nodes are gone,
    // where raw pointers could not.
    Ref<Node> children[3];
    for (auto& child : children) child = Node::Make("Arm", root);
    auto* box = root->Add<BoxCollider>();
    Tools::Destroy(box);
    // The first two children stay and the third goes; the next call keeps only the last of those
    // two, children[1].
    Tools::destroyChildrenExceptAmountFromStart(root, 2);
    EXPECT_EQ(root->ChildCount(), 2);
    Tools::destroyChildrenExceptAmountFromEnd(root, 1);
    EXPECT_EQ(root->Child(0), children[1].Get());
    Tools::destroyChildren(root);
    EXPECT_EQ(root->ChildCount(), 0);
    // The children have left the root but still exist until the frame is over.
    EXPECT_FALSE(Tools::allInstancesDestroyed(children));
    RunFrames();
    EXPECT_TRUE(Tools::allInstancesDestroyed(children));
    Tools::destroyChildren(nullptr);
    Tools::Destroy(static_cast<Node*>(nullptr));
    Tools::Destroy(static_cast<Component*>(nullptr));
    // The paths read /Arm and not /Root/Arm because a child is taken off its parent before it is
    // logged. The calls with null add no line.
    EXPECT_EQ(log.Text(), "Tools: destroy component BoxCollider from /Root\n" + std::string("Tools: destroy /Arm\n") +
                              "Tools: destroy /Arm\nTools: destroy /Arm\n");

    // The path stops after the node itself and 1000 parents. From 1499 down that reaches 499,
    // hence 1001 slashes.
    Node* deep = Node::Make("0");
    for (int i = 1; i < 1500; i++) deep = Node::Make(std::to_string(i), deep);
    std::string path = Tools::getFullPath(deep);
    EXPECT_EQ(std::ranges::count(path, '/'), 1001);
    EXPECT_TRUE(path.starts_with("/499/"));
    EXPECT_EQ(Tools::getFullPath(nullptr), "null");
}

TEST_F(ToolsInAScene, ChildrenOfAHiddenParentEndAsleep) {
    Node* parent = Node::Make("Panel");
    // The parent is off before the button is made, so the tracer below it has never been awake.
    // Detaching the button for its destruction must not wake it for its last frame, nor leave it
    // behind as a root.
    parent->SetActive(false);
    Node::Make("Button", parent)->Add<Tracer>();
    Tracer::Take();
    Tools::destroyChildren(parent);
    RunFrames();
    EXPECT_EQ(Tracer::Take(), "");
    EXPECT_EQ(World::Roots().size(), 1u);
}

// Has no behaviour of its own; it is there to be found by its type and to be stripped off.
struct Script : Component {};

TEST_F(ToolsInAScene, FindAndChangeWhatIsBelow) {
    Layers::SetNames({"Default", "Props"});
    Node* root = Node::Make("Root");
    Node* arm = Node::Make("Arm", root);
    Node* hand = Node::Make("Hand", arm);
    root->Add<Script>();
    root->Add<BoxCollider>();
    root->Add<MeshRenderer>();
    hand->SetTag("hand");
    // The number limits the steps upwards: from hand to root there are two, and one ends at arm.
    EXPECT_EQ(Tools::FindComponentInParentHierarchy<Script>(hand, 2), root->Get<Script>());
    EXPECT_EQ(Tools::FindComponentInParentHierarchy<Script>(hand, 1), nullptr);
    EXPECT_EQ(Tools::findChildWithTag(root, "hand"), hand);
    EXPECT_EQ(Tools::findChildWithTag(root, "foot"), nullptr);
    // The result counts the colliders that were switched; arm has none.
    EXPECT_EQ(Tools::setCollidersEnabled(std::array{root, arm}, false), 1);
    EXPECT_FALSE(root->Get<BoxCollider>()->IsEnabled());
    // Only nodes with a renderer change layer, so arm stays on 0.
    Tools::changeAllObjectLayernamesBasedOnRenderComponent(root, "Props");
    EXPECT_EQ(root->Layer(), 1);
    EXPECT_EQ(arm->Layer(), 0);
    Tools::StripDownTemplate(root);
    // The stripped components end with the frame. Counted earlier, they could still be there.
    RunFrames();
    EXPECT_EQ(root->Components().size(), 1u);
    EXPECT_TRUE(root->Get<MeshRenderer>());
    Tools::deactivateChildren(root);
    EXPECT_FALSE(arm->IsActive());

    auto effect = std::make_shared<Template>("Effect");
    effect->root->Add<ParticleSystem>();
    Tools::PlayEffectAsset({1, 2, 3}, effect, root, 7);
    // Arm is child 0, so the effect put under the root is child 1.
    Node* played = root->Child(1);
    EXPECT_EQ(played->Get<ParticleSystem>()->limit, 7);
    EXPECT_EQ(played->Position(), Vector3(1, 2, 3));
    // Twenty frames of 0.2 make 4 seconds, after which the effect has removed itself.
    RunFrames(20, 0.2f);
    EXPECT_EQ(root->ChildCount(), 1);

    Node* grid = Node::Make("Grid");
    for (int i = 0; i < 4; i++) Node::Make("Cell", grid);
    Tools::RandomizeGridLayoutOrder(grid);
    // The new order is random, so only the number of cells can be relied on.
    EXPECT_EQ(grid->ChildCount(), 4);
}

TEST_F(ToolsInAScene, ReachTheUserInterface) {
    Canvas::SetScreenSize({1080, 1920});
    Node* screen = Node::Make("Screen");
    screen->Add<Rectangle>();
    screen->Add<Raycaster>();
    auto* canvas = screen->Add<Canvas>();
    auto* area = Node::Make("Area", canvas->node)->Add<Rectangle>();
    area->SetSize({200, 100});
    auto* graphic = area->node->Add<Graphic>();
    // Without an event system the raycast finds nothing and must not fail. The same point is asked
    // again once there is one, and after it has ended.
    Tools::GraphicsRaycast({540, 960});
    EXPECT_TRUE(Tools::GraphicsRaycast_list.empty());
    auto* events = Node::Make("Events")->Add<EventSystem>();
    // The point is the middle of the screen, where the area of 200 by 100 lies.
    Tools::GraphicsRaycast({540, 960});
    EXPECT_THAT(Tools::GraphicsRaycast_list, ElementsAre(Ref<Graphic>(graphic)));
    DestroyNow(events->node);
    Tools::GraphicsRaycast({540, 960});
    EXPECT_TRUE(Tools::GraphicsRaycast_list.empty());  // not the old one

    // The area reaches from 440 to 640 in x, so 640 is its right edge and 960 its middle in y.
    EXPECT_THAT(Tools::CanvasWorldPosToViewportPoint({640, 960, 0}, *area), Near(Vector3(1, 0.5f, 0)));
    // The lower right corner, measured from the middle of the canvas.
    EXPECT_THAT(Tools::ViewportPosToCanvasAnchoredPos(*canvas, {1, 0, 0}), Near(Vector2(540, -960)));

    auto* view = area->node->Add<ScrollView>();
    view->horizontal = true;
    auto* content = Node::Make("Content", area->node)->Add<Rectangle>();
    view->content = content;
    auto* grid = content->node->Add<GridLayout>();
    grid->cellSize = {50, 50};
    grid->spacing = {10, 10};
    grid->padding = {5, 0, 5, 0};
    // Ten cells of 50, nine gaps of 10 and 10 of padding make 600.
    Tools::setScrollRectSizeHorizontal(*content, *view, 10);
    EXPECT_EQ(content->Width(), 600);
    EXPECT_NEAR(view->Position().x, 0, 1e-5);
    // The last argument is the last index, not a count: 11 cells, 10 gaps and the padding make
    // 660, and index 5 of 10 puts the view at 0.5.
    Tools::setScrollRectPositionAndSize(*content, *view, 5, 10);
    EXPECT_EQ(content->Width(), 660);
    EXPECT_NEAR(view->Position().x, 0.5f, 1e-5);
    Tools::setScrollRectSizeVertical(*content, *view, 4);
    // Four cells and three gaps: 200 + 30, with no padding in this direction.
    EXPECT_EQ(content->Height(), 230);

    EXPECT_EQ(Tools::addNotificationObject("Prefabs/None", area), nullptr);
}

TEST_F(ToolsInAScene, AskWhetherTheInternetIsThere) {
    DataFolder folder;
    RoutineScheduler::JoinFrame();
    const std::string page = "https://page.example";
    // Only a reply with code 200 counts as being online; a 204 is a reply too, but does not.
    struct {
        std::string address;
        HttpResult result;
        int code;
        bool isThere;
    } cases[] = {{page, HttpResult::Done, 200, true},
                 {page, HttpResult::Done, 204, false},
                 {page, HttpResult::NetworkError, 0, false},
                 {"", HttpResult::Done, 200, false}};
    for (auto& [address, result, code, isThere] : cases) {
        std::string asked;
        Preferences::SetText("InternetCheckUrl", address);
        // Answers in place of the network and notes the address, so the test can tell that the one
        // from the preferences was asked. It has to be in place before the routine starts.
        HttpRequest::answerForTests = [&](const HttpRequest& request) {
            asked = request.address;
            return HttpReply{.result = result, .code = code};
        };
        std::vector<bool> answers;
        Routines().Start(Tools::CheckInternetConnection([&](bool answer) { answers.push_back(answer); }));
        Workers::Finish(true);
        RunFrames(2);
        // Exactly one answer is expected: a callback that came twice would fail here as well.
        EXPECT_THAT(answers, ElementsAre(isThere)) << address << " " << code;
        EXPECT_EQ(asked, address);
    }
    // The function holds references to variables of the loop, which are gone by now, so it must
    // not be called any more.
    HttpRequest::answerForTests = {};
}

// ------------------------------------------------------------------------------------------ threads

struct Puzzle : WorkerThreadHandle {
    // Abort has to be called here and not left to the base class: the thread works on the members
    // of Puzzle, which no longer exist once this destructor is through.
    ~Puzzle() override { Abort(); }
    void ThreadFunction() override {
        // The exception leaves the thread function on purpose; the handle has to catch it, log it
        // and still count as finished.
        if (fails) throw std::runtime_error("unsolvable");
        while (endless && !IsAborted()) std::this_thread::yield();
        answer = 42;
    }
    void OnFinished() override { finished++; }
    bool fails = false, endless = false;
    int answer = 0, finished = 0;
};

TEST(WorkOnAThread, EndsHoweverItGoes) {
    LogCapture log;
    for (bool fails : {false, true}) {
        Puzzle puzzle;
        puzzle.fails = fails;
        puzzle.Launch();
        while (!puzzle.Poll()) std::this_thread::yield();
        EXPECT_EQ(puzzle.answer, fails ? 0 : 42);
        EXPECT_TRUE(puzzle.Poll());
        // OnFinished runs on each Poll that returns true: once at the end of the loop and once
        // more in the line before. A failed run is no different.
        EXPECT_EQ(puzzle.finished, 2);
    }
    // Only the second round fails, so there is one line, with the type of the handle, the type of
    // the exception and its text.
    EXPECT_EQ(log.Text(), "Puzzle: std::runtime_error: unsolvable\n");

    Puzzle endless;
    endless.endless = true;
    endless.Launch();
    // The thread is still running when the test ends, and the destructor has to stop it.
    EXPECT_FALSE(endless.Poll());
}

}  // namespace
}  // namespace game
