/*
 * Checks how texts are cut out of a tab-separated table, how rows from the server replace them and
 * how elements on the screen show them. Column 0 of the table holds the keys and the languages
 * start at column 1, so German is 2 here. LocalizationTexts is reached through a static instance,
 * which the tests without a fixture set back to null when they end. The tests with the
 * TextElements fixture change the language through Settings or through the buttons of
 * LanguageSelect, and then read the labels.
 */
#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "engine/ui/PlainText.h"
#include "game/app/ClickArgument.h"
#include "game/texts/LanguageSelect.h"
#include "game/texts/LocalizationUIElement.h"
#include "tests/game/app/CoreTest.h"

namespace game {
namespace {

using testing::ElementsAre;

// Covers what a table may contain: Windows line ends, a line break written as a backslash and an
// n, a backslash that is just a character, and a last row with neither a German cell nor a line
// end.
constexpr const char* Table =
    "key\tEnglish\tGerman\r\n"
    "name\tEnglish\tDeutsch\r\n"
    "loc_none\tnothing\tnichts\r\n"
    "txt_chests\tChests\tTruhen\r\n"
    "txt_open_for\tOpen\\nfor\tA\\B\r\n"
    "txt_free\tFree";

TEST(Texts, KnowTheirLanguages) {
    LocalizationTexts& texts = LocalizationTexts::Create(Table);
    EXPECT_THAT(texts.listLanguages, ElementsAre("English", "German"));
    EXPECT_THAT(texts.listLanguageNativeNames, ElementsAre("English", "Deutsch"));
    EXPECT_EQ(texts.GetLanguageIndex("German"), 2);
    // This lookup heeds the case and falls back to 1 when it finds nothing, while LoadLang() below
    // accepts the same spelling and loads column 2.
    EXPECT_EQ(texts.GetLanguageIndex("german"), 1);
    EXPECT_EQ(texts.GetLanguageCode(2), "German");
    EXPECT_TRUE(texts.LoadLang("german"));
    EXPECT_EQ(texts.loadedLang, 2);
    EXPECT_FALSE(texts.LoadLang("Klingon"));
    // 0 is the column of the keys and 3 lies behind the last language, so neither has a code.
    EXPECT_EQ(texts.GetLanguageCode(0), "?");
    EXPECT_EQ(texts.GetLanguageCode(3), "?");
    LocalizationTexts::instance = nullptr;
    EXPECT_EQ(LocalizationTexts::GetText(TextId::txt_chests), "");
}

TEST(Texts, AreCutOutOfTheTable) {
    LogCapture log;
    LocalizationTexts& texts = LocalizationTexts::Create(Table);
    // loc_none gives an empty text even though its row has cells. An id without a cell or a row
    // gives its own name, so a gap is visible on the screen.
    struct {
        int column;
        TextId id;
        const char* expected;
    } cases[] = {
        {1, TextId::loc_none, ""},
        {1, TextId::txt_chests, "Chests"},
        {2, TextId::txt_chests, "Truhen"},
        {1, TextId::txt_open_for, "Open\nfor"},
        {2, TextId::txt_open_for, "A\\B"},
        {1, TextId::txt_free, "Free"},
        {2, TextId::txt_free, "txt_free"},  // its cell is missing: nobody else's text takes its place
        {1, TextId::txt_perfect, "txt_perfect"},
    };
    for (auto& [column, id, expected] : cases) {
        texts.LoadLang(column);
        EXPECT_EQ(texts.GetText(id), expected) << column;
    }
    // There is no column 3, so the first language is loaded instead.
    texts.LoadLang(3);
    EXPECT_EQ(texts.loadedLang, 1);

    // From here on Create() makes new tables. The checks use the static GetText(), because the
    // reference above belongs to the first table.
    LocalizationTexts::Create(std::string(Table) + "\n").LoadLang(1);  // an end of line there adds no row
    EXPECT_EQ(LocalizationTexts::GetText(TextId::txt_free), "Free");
    LocalizationTexts::Create("key\tEnglish\nname\tEnglish\nloc_none\t\ntxt_chests\t{0} of {1} chests").LoadLang(1);
    EXPECT_EQ(LocalizationTexts::GetText(TextId::txt_chests, 2, 3), "2 of 3 chests");
    LocalizationTexts::Create("").LoadLang(1);
    EXPECT_EQ(LocalizationTexts::GetText(TextId::txt_free), "txt_free");
    LocalizationTexts::instance = nullptr;
}

TEST(Texts, CanBeReplacedByTheServer) {
    LogCapture log;
    LocalizationTexts& texts = LocalizationTexts::Create(Table);
    texts.LoadLang(2);
    // A row from the server begins with the number of a text, counted from loc_none as 0: 1 is
    // txt_chests and 2 is txt_open_for. One cell for each language follows. Reading stops at a
    // number that is invalid or out of range, and the rows before it still count.
    struct {
        std::string rows;
        const char *chests, *openFor;
    } cases[] = {
        {" 1 \tBoxes\tKisten\r\n2\tOpen\\n!\tAuf\\n!\n", "Kisten", "Auf\n!"},
        {"1\tBoxes\tKisten\n1\tBoxes\tKartons", "Kartons", "A\\B"},  // the later one
        {"1\tBoxes\tKisten\nx\ta\tb\n2\ta\tb", "Kisten", "A\\B"},    // ends at what is no number
        {"1\tBoxes\tKisten\n99\ta\tb\n2\ta\tb", "Kisten", "A\\B"},
        {"1\tBoxes\tKisten\n2\tonly English", "Truhen", "A\\B"},  // a language is missing: none of it counts
        {"", "Truhen", "A\\B"},
        {"\r\n1\tBoxes\tKisten\r\n\r\n2\tOpen\tAuf\r\n\r\n", "Kisten", "Auf"},  // empty lines don't matter
    };
    // Each case replaces the rows of the one before, so the empty one brings back the texts of the
    // table.
    for (auto& [rows, chests, openFor] : cases) {
        texts.SetOverrideTexts(rows);
        texts.LoadOverrideLang();
        EXPECT_EQ(texts.GetText(TextId::txt_chests), chests) << rows;
        EXPECT_EQ(texts.GetText(TextId::txt_open_for), openFor) << rows;
    }
    texts.SetOverrideTexts(cases[0].rows);
    // Loading another language also applies the rows from the server, here with their English
    // cells.
    texts.LoadLang(1);
    EXPECT_EQ(texts.GetText(TextId::txt_chests), "Boxes");
    LocalizationTexts::instance = nullptr;
}

// ------------------------------------------------------------------------------------------ on the screen

class TextElements : public CoreTest {
protected:
    TextElements() {
        LocalizationTexts::Create(Table);
        Settings::instance->langIndexChanged(1);
    }
    template <class Text>
    static LocalizationUIElement* Add(TextId id) {
        Node* node = Node::Make("Text");
        node->Add<Rectangle>();
        node->Add<Text>()->text = "own";
        // The element writes its text when it is activated, so the id has to be set before that.
        node->SetActive(false);
        auto* element = node->Add<LocalizationUIElement>();
        element->id = id;
        node->SetActive(true);
        return element;
    }
};

TEST_F(TextElements, FollowTheLanguage) {
    auto* label = Add<Label>(TextId::txt_chests)->Get<Label>();
    auto* plain = Add<PlainText>(TextId::txt_chests)->Get<PlainText>();
    auto* own = Add<Label>(TextId::loc_none)->Get<Label>();
    EXPECT_EQ(label->text, "Chests");
    Settings::instance->langIndexChanged(2);
    EXPECT_EQ(label->text, "Truhen");
    EXPECT_EQ(plain->text, "Truhen");
    // An element with loc_none leaves alone the text its label came with.
    EXPECT_EQ(own->text, "own");

    label->text = "changed";
    // While the language is the same, refresh() keeps a text that was set from outside. Activating
    // the node again writes the translation anew.
    label->Get<LocalizationUIElement>()->refresh();
    EXPECT_EQ(label->text, "changed");
    label->node->SetActive(false);
    label->node->SetActive(true);
    EXPECT_EQ(label->text, "Truhen");

    auto* number = own->Get<LocalizationUIElement>();
    number->SetText("1234567");
    EXPECT_EQ(own->text, "1234567");
    // Digits are now put in groups of three, separated by spaces.
    number->isANumber = true;
    number->SetText("1234567");
    EXPECT_EQ(own->text, "1 234 567");
}

struct Argument final : Component, ClickArgument {
    std::string text;
    bool isChosen = false;
    void SetClickArgument(const std::string& argument) override { text = argument; }
    void SetChosen(bool chosen) override { isChosen = chosen; }
};

// The template button is copied into the holder once for each language. Its argument counts
// languages from 0 while the table counts columns from 1, so “1” stands for German and loads
// column 2.
TEST_F(TextElements, ThePlayerChoosesTheLanguage) {
    Node* button = Node::Make("Button");
    button->SetActive(false);
    button->Add<Argument>();
    button->Add<Image>();
    Node::Make("Text", button)->Add<Label>();
    Node* holder = Node::Make("Holder");
    Node* node = Node::Make("Select");
    node->SetActive(false);
    auto* select = node->Add<LanguageSelect>();
    select->SelectButtonsHolder = holder;
    select->SelectButtonTempalte = button;
    select->SelectedImage = std::make_shared<Sprite>();
    node->SetActive(true);

    ASSERT_EQ(holder->ChildCount(), 2);
    EXPECT_EQ(holder->Child(1)->Child(0)->Get<Label>()->text, "Deutsch");
    EXPECT_EQ(holder->Child(1)->Get<Argument>()->text, "1");
    // Gives the index of the first button that has a sprite, or -1 if none has, since the sprite
    // marks the chosen language.
    auto marked = [&] { return holder->Child(0)->Get<Image>()->sprite ? 0 : holder->Child(1)->Get<Image>()->sprite ? 1 : -1; };
    EXPECT_EQ(marked(), 0);
    select->LanguageSelected("1");
    EXPECT_EQ(LocalizationTexts::instance->loadedLang, 2);
    EXPECT_EQ(marked(), 1);
    EXPECT_TRUE(holder->Child(1)->Get<Argument>()->isChosen);
    EXPECT_FALSE(holder->Child(0)->Get<Argument>()->isChosen);
    // None of these may change the language. “0x” would choose English if only its leading digit
    // were read, and “7” is a number without a language.
    for (const char* wrong : {"", "x", "0x", "7"}) select->LanguageSelected(wrong);
    EXPECT_EQ(LocalizationTexts::instance->loadedLang, 2);
}

}  // namespace
}  // namespace game
