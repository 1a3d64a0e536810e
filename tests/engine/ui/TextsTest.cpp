/*
 * Checks how labels measure, break, shrink and cut their text, and which link lies at a point. The
 * tests change public fields of a label and ask for Glyphs() again, which must answer for the
 * fields as they are now. Expected widths are measured with the same font instead of being written
 * down, while heights rest on a line of 50 units at font size 40.
 */
#include "engine/ui/Label.h"
#include "engine/ui/PlainText.h"
#include "engine/ui/SizeFitter.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

class Texts : public UiTest {
protected:
    template <class T = Label>
    static T* MakeText(const std::string& text, float width) {
        // Finds the canvas that the fixture's constructor has made under this name, since a static
        // function can't reach the member.
        auto* label = MakeRectangle(World::Find("Screen"), {0, 0}, {width, 200})->template Add<T>();
        label->text = text;
        label->font = TestFont();
        label->fontSize = 40;
        return label;
    }
    // 5000 units are wide enough that none of the texts here breaks, so this is the width of a
    // single line.
    static float WidthOf(const std::string& text) { return MakeText(text, 5000)->Glyphs().Size().x; }
};

TEST_F(Texts, LinksAreFoundOnEachOfTheirLines) {
    // The closing tags cross.
    Label* label = MakeText("go <u><link=\"there\">to some other place</u></link> now", WidthOf("go to some other"));
    label->alignment = TextPlace::UpperLeft;
    ASSERT_EQ(label->Glyphs().LineCount(), 2);
    Rect area = At(label->node).Area();
    auto linkAt = [&](float x, float line) {
        return label->LinkAt(label->node->PointToWorld({area.min.x + x, area.max.y - (line + 0.5f) * 50, 0}));
    };
    float width = area.Size().x;
    EXPECT_EQ(linkAt(width * 0.5f, 0), "there");
    EXPECT_EQ(linkAt(width * 0.1f, 1), "there");
    EXPECT_EQ(linkAt(width * 0.05f, 0), "");  // before it
    EXPECT_EQ(linkAt(width * 0.6f, 1), "");   // behind it
    EXPECT_EQ(linkAt(width * 0.1f, 2), "");
}

TEST_F(Texts, TagsTakeNoRoomUnlessTheyAreText) {
    struct Case {
        std::string text, looksLike;
    };
    // PlainText shows its text as it stands, so equal widths tell which tags were taken out.
    // Crossed tags still count, but <b> and a colour by name stay visible text.
    for (const Case& c : {Case{"<color=#00000000>00</color>42", "0042"},
                          {"<u><color=#FF0000>a</u>b</color>", "ab"},
                          {"a < b <b>c</b> <color=red>", "a < b <b>c</b> <color=red>"}})
        EXPECT_FLOAT_EQ(WidthOf(c.text), MakeText<PlainText>(c.looksLike, 5000)->Glyphs().Size().x) << c.text;
    Label* name = MakeText("<u>x</u>", 5000);
    float read = name->Glyphs().Size().x;
    name->tags = false;
    // All eight characters are shown now, instead of one.
    EXPECT_GT(name->Glyphs().Size().x, read * 3);
}

TEST_F(Texts, TooWideOnesShrinkThenBreakOrEndInDots) {
    float width = WidthOf("A long name");
    Label* label = MakeText("A long name", width * 0.8f);
    EXPECT_EQ(label->Glyphs().LineCount(), 2);
    label->smallest = 0.75f;
    EXPECT_EQ(label->Glyphs().LineCount(), 1);
    EXPECT_NEAR(label->Glyphs().Size().y, 50 * 0.8f, 0.1f);
    At(label->node).SetWidth(width * 0.7f);
    EXPECT_EQ(label->Glyphs().LineCount(), 2);
    // 0.7 would be below the smallest scale, so it shrinks only to 0.75 and then breaks.
    EXPECT_NEAR(label->Glyphs().Size().y, 2 * 50 * 0.75f, 0.1f);
    label->endsInDots = true;
    EXPECT_EQ(label->Glyphs().LineCount(), 1);
    EXPECT_LE(label->Glyphs().Size().x, width * 0.7f);
    // The lower bound makes sure that no more is cut off than the dots need.
    EXPECT_GT(label->Glyphs().Size().x, width * 0.5f);
}

TEST_F(Texts, NamesStayInTheirLine) {
    for (const char* name : {"a\nb\nc", "<color=#00000000>a</color>", "<link=\"x\">a very long name with a link"}) {
        Label* label = MakeText(name, 300);
        label->endsInDots = true;
        EXPECT_EQ(label->Glyphs().LineCount(), 1) << name;
        EXPECT_LE(label->Glyphs().Size().x, 300) << name;
        // Read as tags, the second name would leave a single letter. More than two glyphs means
        // that the tags are shown as text, and so the link in the third one can't be hit either.
        EXPECT_GT(label->Glyphs().Glyphs().size(), 2) << name;
        EXPECT_EQ(label->LinkAt(label->node->PointToWorld({0, 0, 0})), "") << name;
    }
}

TEST_F(Texts, FittersFollowTheText) {
    Label* label = MakeText("short", 100);
    auto* fitter = label->node->Add<SizeFitter>();
    fitter->width = true;
    Layout::UpdateAll();
    float before = At(label->node).Width();
    label->text = "rather a long one";
    Layout::UpdateAll();
    EXPECT_GT(At(label->node).Width(), before * 2);
    EXPECT_EQ(label->Glyphs().LineCount(), 1);
    fitter->widest = before;
    Layout::Rebuild(label->node);
    // The text wants more than this, so the width ends exactly at the limit.
    EXPECT_EQ(At(label->node).Width(), before);
    fitter->width = false;
    fitter->height = true;
    // The fitter leaves the width alone from here on, so it is set by hand; at this width the
    // longer text must break, and the height follows the lines.
    At(label->node).SetWidth(before);
    Layout::Rebuild(label->node);
    EXPECT_EQ(At(label->node).Height(), 50 * label->Glyphs().LineCount());
    EXPECT_GT(label->Glyphs().LineCount(), 1);
}

}  // namespace
}  // namespace engine
