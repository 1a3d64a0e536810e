/*
 * Checks the layout arithmetic of Rectangle: anchors are fractions of the parent, offsets and
 * anchored positions are distances from those anchors, and the node's own place has to agree with
 * both. Nearly every test changes one side, a parent, a node, a field or the screen, and reads the
 * other in the next statement without running a frame, so results must be up to date within the
 * call. Sizes are worked out from the fixture's screen of 1080 x 1920, whose middle is (540, 960).
 */
#include "engine/scene/Template.h"
#include "engine/ui/AspectFitter.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

class Rectangles : public UiTest {};

TEST_F(Rectangles, FollowTheirParentWithinTheCall) {
    Node* parent = MakeRectangle(screen, {0, 0}, {400, 300});
    Rectangle& filling = At(MakeRectangle(parent, {0, 0}, {0, 0}));
    filling.SetAnchors({0, 0}, {1, 1});
    // Offsets are told from the two anchor corners, so the extent is 400 - 10 - 30 = 360 by 300 -
    // 20 - 40 = 240.
    filling.SetOffsets({10, 20}, {-30, -40});
    Rectangle& corner = At(MakeRectangle(parent, {-50, -60}, {80, 90}));
    corner.SetAnchors({1, 1}, {1, 1});
    corner.SetPivot({1, 1});
    ExpectNear(filling.Extent(), {360, 240});
    ExpectNear(corner.AnchoredPosition(), {-50, -60});

    At(parent).SetSize({600, 500});
    ExpectNear(filling.Extent(), {560, 440});
    ExpectNear(filling.OffsetMin(), {10, 20});
    // The parent's middle is (540, 960), and the uneven offsets move the child by (10 - 30) / 2
    // and (20 - 40) / 2, which is -10 each way.
    ExpectNear(filling.node->Position(), Vector3(530, 950, 0));  // the middle of what is left
    // The upper right corner of the parent is at (300, 250) from its middle, less (50, 60).
    ExpectNear(corner.node->LocalPosition(), {250, 190});
    At(parent).SetPivot({0, 0});
    // With the pivot in the lower left corner, local places count from there: 600 - 50 and 500 -
    // 60.
    ExpectNear(corner.node->LocalPosition(), {550, 440});
    corner.SetWidth(100);
    EXPECT_EQ(corner.Width(), 100);
    EXPECT_EQ(corner.Height(), 90);

    // Other anchors keep both offsets.
    filling.SetAnchors({0, 0}, {1, 0.9f});
    ExpectNear(filling.OffsetMin(), {10, 20});
    ExpectNear(filling.OffsetMax(), {-30, -40});
    // The anchors now span 0.9 * 500 = 450 in height, less the 60 of the offsets.
    ExpectNear(filling.Extent(), {560, 390});
}

TEST_F(Rectangles, AnchoredPositionFollowsTheNode) {
    Node* parent = MakeRectangle(screen, {0, 0}, {400, 300});
    Node* node = MakeRectangle(parent, {10, 10}, {50, 50});
    At(node).SetAnchors({0, 0}, {0, 0});
    node->SetLocalPosition({-150, 0, 7});
    // The anchor is the parent's lower left corner at (-200, -150), so -150 + 200 = 50 and 0 + 150
    // = 150.
    ExpectNear(At(node).AnchoredPosition(), {50, 150});
    At(parent).SetSize({600, 300});
    // The anchored position is what stays when the parent grows: its left edge is now at -300, and
    // 50 from there is -250.
    ExpectNear(node->LocalPosition(), {-250, 0});
    // ExpectNear drops z, so the depth needs a check of its own.
    EXPECT_EQ(node->LocalPosition().z, 7);

    Node* copy = Instantiate(node, screen);  // where it stands now, told from another parent
    ExpectNear(At(copy).AnchoredPosition(), {50, 150});
    ExpectNear(copy->Position(), {50, 150});
    Node* placed = Instantiate(node, {300, 400, 0}, NoRotation, parent);
    ExpectNear(placed->Position(), {300, 400});
}

TEST_F(Rectangles, FieldsSetFromOutsideCountAtOnce) {
    Rectangle& rectangle = At(MakeRectangle(screen, {10, 10}, {50, 50}));
    const RecordType& fields = rectangle.Type().Fields();
    auto set = [&](std::string_view name, Vector2 value) {
        *static_cast<Vector2*>(fields.Find(name)->In(rectangle.Type().FieldsOf(rectangle))) = value;
        rectangle.OnFieldsSet();
    };
    rectangle.node->SetLocalPosition({20, 30, 0});
    set("size", {70, 80});
    ExpectNear(rectangle.Extent(), {70, 80});
    // Setting one field must not bring back an older anchoredPosition: the node was moved since,
    // and that move counts.
    ExpectNear(rectangle.AnchoredPosition(), {20, 30});
    rectangle.node->SetLocalPosition({40, 50, 0});
    set("anchoredPosition", {1, 2});
    // Here the field itself was written after the move, so it wins over (40, 50).
    ExpectNear(rectangle.node->LocalPosition(), {1, 2});
}

TEST_F(Rectangles, NewParentKeepsThePlaceThatIsAskedFor) {
    Node* narrow = MakeRectangle(screen, {0, 0}, {400, 300});
    Node* wide = MakeRectangle(screen, {0, 0}, {800, 300});
    Node* node = MakeRectangle(narrow, {20, 0}, {50, 50});
    At(node).SetAnchors({0, 0.5f}, {0, 0.5f});
    Vector3 place = node->Position();
    node->SetParent(wide);
    ExpectNear(node->Position(), place);
    // The node stands 180 left of the middle. The left edge of the wide parent is at -400, so that
    // is 220 from its anchor.
    ExpectNear(At(node).AnchoredPosition(), {220, 0});
    node->SetParent(narrow, Keep::LocalPlace);
    ExpectNear(At(node).AnchoredPosition(), {220, 0});
    // What is kept here is the anchored position, not the local one: 220 from the left edge at
    // -200 gives 20, where it was -180 before.
    ExpectNear(node->LocalPosition(), {20, 0});
}

TEST_F(Rectangles, TemplatesAreFittedWhereTheyAreCopied) {
    Template row("Row");
    row.root->Add<Rectangle>()->SetAnchors({0, 0}, {1, 1});
    // Between stretched anchors the size is a difference to the parent, so it means something only
    // once there is one: 1080 - 80 and 1920 - 100.
    At(row.root).SetSize({-80, -100});
    Node* child = Node::Make("Child", row.root);
    child->Add<Rectangle>()->SetAnchors({0, 0}, {1, 0.5f});
    At(child).SetSize({0, 0});
    // An inactive child has to be fitted as well. It gets half of the copy's height, 910.
    child->SetActive(false);
    Node* copy = Instantiate(row.root, screen);
    ExpectNear(At(copy).Extent(), {1000, 1820});
    ExpectNear(At(copy->Child(0)).Extent(), {1000, 910});
}

TEST_F(Rectangles, ProportionsAreKeptAtOnce) {
    Node* node = MakeRectangle(screen, {0, 0}, {0, 0});
    At(node).SetAnchors({0, 0}, {1, 1});
    auto* fitter = node->Add<AspectFitter>();
    fitter->SetRatio(0.5f);
    ExpectNear(At(node).Extent(), {1080, 2160});
    At(node).SetSize({-80, 0});
    // The width is 1080 - 80 = 1000, and the ratio of 0.5 makes the height twice that.
    ExpectNear(At(node).Extent(), {1000, 2000});
    fitter->SetRule(AspectRule::WidthFollowsHeight);
    At(node).SetOffsets({0, 0}, {0, 0});
    ExpectNear(At(node).Extent(), {960, 1920});
    fitter->SetRule(AspectRule::HeightFollowsWidth);
    for (float width = 500; width < 1000; width++) {  // sizes that can't be told exactly
        Canvas::SetScreenSize({width, 1000});
        EXPECT_NEAR(At(node).Width() / At(node).Height(), 0.5f, 0.001f);
    }
}

TEST_F(Rectangles, DesignSizeFitsEveryScreen) {
    Rectangle& middle = At(MakeRectangle(screen, {0, 0}, {100, 100}));
    struct Case {
        Vector2 screen, canvas;
    };
    // The canvas keeps at least 1080 x 1920 by taking the smaller scale. For 720 x 1600 that is
    // 720 / 1080 = 2/3, and 1600 / (2/3) = 2400; for 1920 x 1080 it is 1080 / 1920, and the width
    // becomes 3413.33.
    for (const Case& c : {Case{{1080, 1920}, {1080, 1920}}, {{720, 1600}, {1080, 2400}}, {{1920, 1080}, {3413.33f, 1920}}}) {
        Canvas::SetScreenSize(c.screen);
        ExpectNear(At(screen).Extent(), c.canvas);
        ExpectNear(middle.node->Position(), Vector3(c.screen * 0.5f, 0));
        Vector2 corner = screen->PointToWorld({At(screen).Area().min, 0});
        ExpectNear(corner, {0, 0});
    }
}

TEST_F(Rectangles, CanvasDrawnByACameraFillsItsView) {
    auto* camera = Node::Make("Camera")->Add<Camera>();
    camera->node->SetPlace({5, 6, 7}, FromAngles({10, 40, 0}));
    auto* canvas = screen->Get<Canvas>();
    Node* node = MakeRectangle(screen, {200, -300}, {100, 100});
    canvas->DrawBy(camera, 10);
    EXPECT_NEAR(glm::distance(screen->Position(), camera->node->Position()), 10, 0.001f);
    // What is seen at a point of the screen is what lay there when the canvas was drawn over everything.
    camera->SetAspect(1080.0f / 1920);
    // The middle of the screen moved by the node's place: 540 + 200 and 960 - 300.
    ExpectNear(canvas->ToScreen({0, 0}, node), {740, 660}, 0.1f);
    ExpectNear(canvas->FromScreen({750, 640}, node), {10, -20}, 0.1f);
    canvas->DrawOverAll();
    ExpectNear(node->Position(), Vector3(740, 660, 0));
}

}  // namespace
}  // namespace engine
