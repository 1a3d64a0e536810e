/*
 * Checks what 2D canvases put on the screen by drawing a frame and reading single pixels of it. A
 * test fills canvases on its own stack, calls Look and compares colours; what was added stays for
 * later frames, so it can change one property and look again. Without a camera or a place, canvas
 * units are pixels counted from the lower left, while At takes -1 to 1.
 */
#include "engine/graphics/Canvas2D.h"

#include "tests/engine/graphics/GraphicsTest.h"

namespace engine {

namespace {

using CanvasTest = GraphicsTest;

TEST_F(CanvasTest, AModelStandsBetweenBackgroundAndPanel) {
    Camera *behind = MakeCamera(0), *middle = MakeCamera(1), *before = MakeCamera(2);
    Canvas2D background, panel, top;
    for (Canvas2D* canvas : {&background, &panel}) canvas->byCamera = true;
    background.camera = behind;
    panel.camera = before;
    // Clearing depth alone keeps the colours that the earlier cameras left, so all three show in
    // one picture. With no layers the outer two cameras skip the square, and the middle one alone
    // draws it.
    middle->clearMode = before->clearMode = ClearMode::Depth;
    behind->layers = before->layers = 0;
    background.AddPicture(nullptr, {{-1, -1}, {1, 1}}, ToColor(Blue));
    panel.AddPicture(nullptr, {{-1, -1}, {1, -0.2f}}, ToColor(Green));
    top.AddPicture(nullptr, {{0, 0}, {20, 200}}, ToColor(White));
    // The square covers y -0.5 to 0.5 and the panel -1 to -0.2, so at -0.4 both are there and the
    // panel must win.
    Show(Square(0.5f), Paint(Red), {0, 0, 50});
    Picture picture = Look();
    EXPECT_EQ(At(picture, 0, 0.8f), Blue);
    EXPECT_EQ(At(picture, 0, 0), Red);
    EXPECT_EQ(At(picture, 0, -0.4f), Green);
    EXPECT_EQ(At(picture, -0.95f, -0.4f), White);

    // Seen by one camera, the nearer thing covers the canvas.
    panel.camera = middle;
    // The square stands at z 50 and the camera at -10, so 60 puts the panel behind the square and
    // 40 puts it before.
    panel.place = glm::translate(Matrix(1), {0, 0, 60});
    EXPECT_EQ(At(Look(), 0, -0.4f), Red);
    panel.place = glm::translate(Matrix(1), {0, 0, 40});
    EXPECT_EQ(At(Look(), 0, -0.4f), Green);
}

TEST_F(CanvasTest, HigherOrdersLieOnTop) {
    Canvas2D first, second;
    first.AddPicture(nullptr, {{0, 0}, {200, 200}}, ToColor(Red));
    second.AddPicture(nullptr, {{0, 0}, {200, 200}}, ToColor(Green));
    EXPECT_EQ(At(Look(), 0, 0), Green) << "the one made later";
    first.order = 1;
    EXPECT_EQ(At(Look(), 0, 0), Red);
    first.visible = false;
    EXPECT_EQ(At(Look(), 0, 0), Green);
}

TEST_F(CanvasTest, CutsAtItsClips) {
    Canvas2D canvas;
    canvas.place = glm::scale(Matrix(1), Vector3(2));  // 100 x 100 units
    canvas.transform = glm::translate(Matrix(1), {50, 50, 0});
    canvas.PushClip({{-40, -40}, {0, 40}});
    // Clips narrow each other: together they leave x -20 to 0 and y -20 to 40, which At reads as
    // -0.4 to 0 and -0.4 to 0.8. After one pop the first still cuts the green strip to x -40 to 0
    // and y -40 to -30.
    canvas.PushClip({{-20, -20}, {90, 90}});
    canvas.AddPicture(nullptr, {{-50, -50}, {50, 50}}, ToColor(Red));
    canvas.PopClip();
    canvas.AddPicture(nullptr, {{-50, -50}, {50, -30}}, ToColor(Green));
    canvas.PopClip();
    canvas.AddPicture(nullptr, {{30, 30}, {50, 50}}, ToColor(Blue));
    Picture picture = Look();
    const std::tuple<float, float, Color32> expected[] = {{-0.1f, 0.7f, Red},    {0.1f, 0, Black},      {-0.5f, 0, Black},
                                                          {-0.1f, -0.5f, Black}, {-0.6f, -0.7f, Green}, {-0.1f, 0.9f, Black},
                                                          {0.1f, -0.7f, Black},  {-0.9f, -0.7f, Black}, {0.8f, 0.8f, Blue}};
    for (const auto& [x, y, color] : expected) EXPECT_EQ(At(picture, x, y), color) << x << " " << y;
}

// Though pieces of one kind are drawn together where that can't be seen.
TEST_F(CanvasTest, ShowsThingsInTheirOrder) {
    auto green = std::make_shared<Texture>(Picture(4, 4, Green));
    for (float angle : {0.0f, 0.3f}) {  // as a card that turns around its left edge
        Canvas2D canvas;
        canvas.AddPicture(nullptr, {{0, 0}, {50, 200}}, ToColor(Red));
        canvas.AddPicture(green, {{50, 0}, {150, 200}});
        // A picture keeps the transform that held when it was added, so only the blue one turns.
        // It has no texture, like the red one, but must not be drawn along with it: the green
        // between them reaches to 150 and would cover it at 125.
        canvas.transform = glm::rotate(glm::translate(Matrix(1), {100, 0, 0}), angle, Up);
        canvas.AddPicture(nullptr, {{0, 0}, {100, 200}}, ToColor(Blue));
        Picture picture = Look();
        EXPECT_EQ(picture.At(25, 100), Red);
        EXPECT_EQ(picture.At(75, 100), Green);
        EXPECT_EQ(picture.At(125, 100), Blue) << angle;
    }
}

TEST_F(CanvasTest, KeepsTheBordersOfASprite) {
    // 8 x 8 pixels: red with a green border of 2, wider above.
    Picture pixels(8, 8, Red);
    for (int y = 0; y < 8; y++)
        for (int x = 0; x < 8; x++)
            if (x < 2 || x >= 6 || y < 2 || y >= 5) pixels.At(x, y) = Green;
    auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::make_shared<Texture>(pixels);
    // The second number is the upper border. At 10 units to a pixel the borders are 20 wide, and
    // 30 above, hence two and three letters "g" at steps of 10.
    sprite->border = {2, 3, 2, 2};
    Canvas2D canvas;
    canvas.AddSprite(sprite, {{0, 0}, {200, 100}}, {}, 10);
    canvas.AddSprite(sprite, {{0, 100}, {20, 200}}, {}, 10);  // too narrow for both borders
    Picture picture = Look();
    std::string across, upwards;
    for (int i = 5; i < 200; i += 10) across += picture.At(i, 50).r > 128 ? 'r' : 'g';
    for (int i = 5; i < 100; i += 10) upwards += picture.At(100, i).r > 128 ? 'r' : 'g';
    EXPECT_EQ(across, "ggrrrrrrrrrrrrrrrrgg");
    EXPECT_EQ(upwards, "ggrrrrrggg");
    EXPECT_GT(picture.At(5, 150).g, 128);
}

TEST_F(CanvasTest, FadesAndPaintsWithMaterials) {
    auto white = std::make_shared<Texture>(Picture(4, 4, {255, 255, 255, 128}));
    auto grey = Material::Pictures()->Copy();
    grey->SetKeyword("GRAYSCALE", true);
    auto bar = Material::Pictures()->Copy();
    bar->SetKeyword("FILLED", true);
    Canvas2D canvas;
    canvas.AddPicture(white, {{0, 0}, {50, 50}}, ToColor(Red));
    canvas.opacity = 0.5f;
    canvas.AddPicture(nullptr, {{50, 0}, {100, 50}}, ToColor(Red));
    canvas.opacity = 1;
    canvas.material = grey;
    canvas.AddPicture(nullptr, {{100, 0}, {150, 50}}, ToColor(Green));
    canvas.material = bar;
    canvas.AddPicture(nullptr, {{0, 100}, {200, 150}}, ToColor(Blue));
    Picture picture = Look();
    EXPECT_THAT(picture.At(25, 25), IsAbout(Color32{128, 0, 0}, 1));
    EXPECT_THAT(picture.At(75, 25), IsAbout(Color32{128, 0, 0}, 1));
    // Green's usual share in brightness is 0.587, and 0.587 x 255 is about 150.
    EXPECT_THAT(picture.At(125, 25), IsAbout(Color32{150, 150, 150}, 1));

    for (auto [fill, left, right] :
         {std::tuple(1.0f, Blue, Blue), {0.5f, Blue, Black}, {0.0f, Black, Black}, {NAN, Black, Black}}) {
        // The canvas isn't touched here: it refers to the material, so a value changed later shows
        // in the next frame. At 0.5 the bar ends at pixel 100, between the two that are read. A
        // fill that is no number must show nothing.
        bar->SetFloat("_fillAmount", fill);
        picture = Look();
        EXPECT_EQ(picture.At(50, 125), left) << fill;
        EXPECT_EQ(picture.At(150, 125), right) << fill;
    }
}

}  // namespace

}  // namespace engine
