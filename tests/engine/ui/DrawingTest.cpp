/*
 * Draws canvases into a small picture and compares single pixels with the expected colours.
 * MakeCanvas and MakeImage build the tree, Look draws it, and At reads a pixel, with 0 in the
 * middle and -1 and 1 at the edges. As a canvas is 200 units wide, an image 100 wide in its middle
 * reaches from -0.5 to 0.5. Tests change the tree and look again, so a picture shows the state at
 * the time of its Look.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Ui.h"
#include "engine/ui/WorldLabel.h"
#include "tests/engine/graphics/GraphicsTest.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

// Each canvas has 200 x 200 units, one a pixel.
class Drawing : public GraphicsTest {
protected:
    Drawing() { Ui::JoinFrame(); }

    static Node* MakeCanvas(int order = 0) {
        Node* node = Node::Make("Canvas");
        node->Add<Rectangle>();
        auto* canvas = node->Add<Canvas>();
        canvas->SetDesignSize({Size, Size});
        canvas->order = order;
        return node;
    }
    static Image* MakeImage(Node* parent, Vector2 position, Vector2 size, Color32 color) {
        Node* node = Node::Make("Image", parent);
        node->Add<Rectangle>()->SetSize(size);
        node->Get<Rectangle>()->SetAnchoredPosition(position);
        auto* image = node->Add<Image>();
        image->color = ToColor(color);
        return image;
    }
};

TEST_F(Drawing, ChildrenAndHigherOrdersLieInFront) {
    Node* first = MakeCanvas(1);
    Node* second = MakeCanvas(0);
    Image* red = MakeImage(first, {0, 0}, {100, 100}, Red);
    Image* green = MakeImage(red->node, {0, 0}, {50, 50}, Green);
    MakeImage(second, {0, 0}, {150, 150}, Blue);
    Picture picture = Look();
    // Green reaches to 0.25, red to 0.5 and blue to 0.75, so the four points meet green, red, blue
    // and the black ground in turn.
    EXPECT_EQ(At(picture, 0, 0), Green);
    EXPECT_EQ(At(picture, 0.4f, 0), Red);
    EXPECT_EQ(At(picture, 0.6f, 0), Blue);
    EXPECT_EQ(At(picture, 0.8f, 0), Black);

    // A canvas below another one has its own order only when it says so.
    auto* below = green->node->Add<Canvas>();
    below->order = -1;
    EXPECT_EQ(At(Look(), 0, 0), Green);
    // From here on the -1 counts, which puts green behind the red of the canvas above it, whose
    // order is 1.
    below->ownOrder = true;
    EXPECT_EQ(At(Look(), 0, 0), Red);
    second->SetActive(false);
    EXPECT_EQ(At(Look(), 0.6f, 0), Black);
}

TEST_F(Drawing, GroupsFadeAndMasksCutAllBelow) {
    Node* canvas = MakeCanvas();
    Image* red = MakeImage(canvas, {0, 0}, {100, 100}, Red);
    MakeImage(red->node, {50, 0}, {100, 20}, Green);
    canvas->Add<CanvasGroup>()->opacity = 0.5f;
    Picture picture = Look();
    EXPECT_THAT(At(picture, -0.4f, 0), IsAbout(Color32{128, 0, 0}, 2));
    EXPECT_THAT(At(picture, 0.8f, 0), IsAbout(Color32{0, 128, 0}, 2));
    red->node->Add<Mask>();
    picture = Look();
    // The images fade one by one, not as a whole: half of red gives 128, then half of green over
    // it leaves 64 of red and adds 128 of green.
    EXPECT_THAT(At(picture, 0.4f, 0), IsAbout(Color32{64, 128, 0}, 2));
    // The mask ends with the red image at 0.5, so the green that reached on to 1 is cut off here.
    EXPECT_EQ(At(picture, 0.8f, 0), Black);
}

TEST_F(Drawing, FilledImagesShowTheirPart) {
    Image* image = MakeImage(MakeCanvas(), {0, 0}, {200, 200}, Red);
    struct Case {
        ImageFill fill;
        float amount;
        Vector2 seen, hidden;
    };
    // The two points of a case lie on either side of the edge: a quarter from the left ends at
    // -0.5, between -0.6 and -0.4. The radial points fit a sweep from the top, counterclockwise:
    // 0.3 of a turn is 108 degrees, with (-0.9, -0.2) at about 103 and (-0.2, -0.9) at about 167.
    for (const Case& c : {Case{ImageFill::Horizontal, 0.25f, {-0.6f, 0.9f}, {-0.4f, 0}},
                          {ImageFill::Vertical, 0.75f, {0, 0.4f}, {0, 0.6f}},
                          {ImageFill::Radial, 0.3f, {-0.9f, -0.2f}, {-0.2f, -0.9f}},
                          {ImageFill::Radial, 0.9f, {0.9f, 0.9f}, {0.2f, 0.9f}},
                          {ImageFill::Rainbow, 0.2f, {-0.1f, -0.95f}, {-0.9f, 0.8f}}}) {
        image->fill = c.fill;
        image->fillAmount = c.amount;
        Picture picture = Look();
        EXPECT_EQ(At(picture, c.seen.x, c.seen.y), Red) << NameOf(c.fill) << " " << c.amount;
        EXPECT_EQ(At(picture, c.hidden.x, c.hidden.y), Black) << NameOf(c.fill) << " " << c.amount;
    }
}

TEST_F(Drawing, CameraDrawsACanvasAmongTheThings) {
    Camera* camera = MakeCamera();
    Node* background = MakeCanvas();
    MakeImage(background, {0, 0}, {200, 200}, Blue);
    // Drawn by the camera, this canvas lies behind the square at z = -5, while the panel keeps its
    // place in front of everything.
    background->Get<Canvas>()->DrawBy(camera, 10);
    Node* panel = MakeCanvas();
    MakeImage(panel, {0, 0}, {40, 40}, Green);
    Show(Square(0.5f), Paint(Red), {0, 0, -5});
    Picture picture = Look();
    EXPECT_EQ(At(picture, 0, 0), Green);
    EXPECT_EQ(At(picture, 0.4f, 0), Red);
    EXPECT_EQ(At(picture, 0.9f, 0.9f), Blue);
    background->Get<Canvas>()->DrawOverAll();
    EXPECT_EQ(At(Look(), 0.4f, 0), Blue);

    background->Get<Canvas>()->DrawBy(camera, 10);
    // One picture is drawn with the camera first, so that the canvas loses a camera it has really
    // used.
    Look();
    DestroyNow(camera->node);
    EXPECT_EQ(At(Look(), 0.4f, 0), Blue) << "without its camera it lies over everything";
}

TEST_F(Drawing, LabelsInTheWorldReadTags) {
    MakeCamera();
    auto* label = Node::Make("Label")->Add<WorldLabel>();
    label->text = "<color=#00FF00>l</color>";
    label->font = TestFont();
    label->fontSize = 2;
    EXPECT_EQ(At(Look(), 0, 0), Green);
    // One unit to the side takes the letter off the middle pixel.
    label->node->SetPosition({1, 0, 0});
    EXPECT_EQ(At(Look(), 0, 0), Black);
}

}  // namespace
}  // namespace engine
