/*
 * Checks the small screens and figures of the menu one by one: settings, rating, intro comic,
 * speech bubble, and the toy and turntable that are touched. Each test builds the nodes its
 * subject needs by hand, then sends events or calls it directly and looks at the visible parts,
 * the player's flags or the rotation. The tests share nothing but the MenuTest fixture. Within a
 * test the order counts, as later steps build on the state that earlier ones left.
 */
#include "engine/audio/AudioMixer.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/app/AudioSystem.h"
#include "game/ui/menu/SpeechBubble.h"
#include "game/ui/menu/TownTouch.h"
#include "game/ui/menu/Toy.h"
#include "game/ui/menu/UiCanvas_IntroComic.h"
#include "game/ui/menu/UiCanvas_RateMe.h"
#include "game/ui/menu/UiCanvas_Settings.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

using SmallScreens = MenuTest;

// Is in use from its construction on, so the settings show the publisher's extra parts only when
// they are opened after it was made.
struct Publisher final : SdkService {
    Publisher() { Use(this); }
    bool HasMoreGame() const override { return true; }
    ChannelName GetChannelName() const override { return ChannelName::Vivo; }
};

TEST_F(SmallScreens, SwitchWhatIsHeard) {
    auto& made = AddScreen<UiCanvas_Settings>(PanelId::UiCanvas_Settings);
    for (Ref<Node>* part : {&made.MusicChecked, &made.EffectsChecked, &made.NotificationsChecked, &made.FullScreenChecked,
                            &made.PerzonalizedAdsRect, &made.TermsOfServiceRect, &made.MoreGameBtn, &made.LianXi})
        *part = Node::Make("Part", made.node);
    made.LanguageText = Node::Make("Text", made.node)->Add<Label>();
    Node* sound = Node::Make("Sound");
    // The node sleeps while its parts are put together, so AudioSystem becomes active with its
    // sources and its mixer in place.
    sound->SetActive(false);
    auto* audio = sound->Add<AudioSystem>();
    audio->musicSource = sound->Add<AudioSource>();
    audio->effectSourcesParent = sound;
    audio->mixer = std::make_shared<AudioMixer>();
    sound->SetActive(true);
    // Column 1 is English and column 2 German. The row called name holds what the settings show as
    // the language.
    LocalizationTexts::Create("key\tEnglish\tGerman\nname\tEnglish\tDeutsch\nloc_none\t\t").LoadLang(1);

    auto* settings = static_cast<UiCanvas_Settings*>(panels->ShowGUIPanel(PanelId::UiCanvas_Settings));
    RunFrames();
    EXPECT_EQ(settings->LanguageText->text, "English");
    EXPECT_FALSE(settings->PerzonalizedAdsRect->IsActive() || settings->TermsOfServiceRect->IsActive());
    EXPECT_FALSE(settings->MoreGameBtn->IsActive() || settings->LianXi->IsActive());
    // Music and notifications are on at first, so the first click turns them off and the second on
    // again.
    for (bool on : {false, true}) {
        Do(Button_ToggleMusic);
        EXPECT_EQ(settings->MusicChecked->IsActive(), on);
        EXPECT_EQ(audio->musicSource->IsEnabled(), on);
        Do(Button_ToggleNotifications);
        EXPECT_EQ(settings->NotificationsChecked->IsActive(), on);
    }
    // Clicked once and left off, so that the second opening has one switch on and one off to
    // remember.
    Do(Button_ToggleEffects);
    EXPECT_FALSE(settings->EffectsChecked->IsActive());
    LocalizationTexts::instance->LoadLang(2);
    // The panel stays open while the language changes, and its text has to follow.
    RunFrames();
    EXPECT_EQ(settings->LanguageText->text, "Deutsch");

    // All is as it was left when it opens anew.
    Publisher publisher;
    settings = static_cast<UiCanvas_Settings*>(panels->ShowGUIPanel(PanelId::UiCanvas_Settings));
    EXPECT_TRUE(settings->MusicChecked->IsActive());
    EXPECT_FALSE(settings->EffectsChecked->IsActive());
    EXPECT_TRUE(settings->MoreGameBtn->IsActive() && settings->LianXi->IsActive());
}

TEST_F(SmallScreens, AskForARating) {
    AddScreen<UiCanvas_RateMe>(PanelId::UiCanvas_RateMe, true);
    std::vector<std::string> links;
    Application::RecordLinks(&links);
    Settings::instance->generalAssetsSettings->androidStoreUrl = "https://shop.example/hoppla";
    // No comes first, while the flag is still unset. Both answers close the panel, but just the
    // yes opens the store, so one link is recorded for two rounds.
    for (auto [button, likesIt] : {std::pair(Button_RateMeNo, false), {Button_RateMeYes, true}}) {
        panels->ShowGUIPanel(PanelId::UiCanvas_RateMe);
        Do(button);
        EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_RateMe));
        EXPECT_EQ(player->GetFlag(FlagValueKey::RateMeYesClicked), likesIt);
    }
    EXPECT_THAT(links, testing::ElementsAre("https://shop.example/hoppla"));
}

TEST_F(SmallScreens, TellTheStoryPageByPage) {
    auto& comic = AddScreen<UiCanvas_IntroComic>(PanelId::UiCanvas_IntroComic, true);
    // Each click shows one more page, and the click after the last page closes the comic. Without
    // pages the first click closes it; with two it is the third.
    for (int pages : {0, 2}) {
        while (static_cast<int>(comic.ComicImages.size()) < pages) {
            comic.ComicImages.push_back(Node::Make("Page", comic.node));
            comic.ComicImages.back()->SetActive(false);
        }
        auto* open = static_cast<UiCanvas_IntroComic*>(panels->ShowGUIPanel(PanelId::UiCanvas_IntroComic));
        for (int page = 0; page < pages; page++) {
            Do(Event_ComicIntroPanelClicked);
            EXPECT_TRUE(open->ComicImages[page]->IsActive());
        }
        EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_IntroComic));
        Do(Event_ComicIntroPanelClicked);
        EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_IntroComic));
    }
}

TEST_F(SmallScreens, SaySomethingInPictures) {
    Node* root = Node::Make("Bubble");
    auto* bubble = root->Add<SpeechBubble>();
    bubble->CallerImage = Node::Make("Caller", root)->Add<Image>();
    bubble->EmojiHolder = Node::Make("Said", root);
    auto* emoji = Node::Make("Emoji", root)->Add<Emoji>();
    emoji->EmojiImage = Node::Make("Picture", emoji->node)->Add<Image>();
    emoji->EmojiText = Node::Make("Word", emoji->node)->Add<Label>();
    emoji->node->SetActive(false);
    bubble->EmojiTemplate = emoji;

    // One picture but no list entry for a word: the lists differ in length, and nothing is made.
    bubble->SetupBubble(SpriteId::Icon_Coin, {SpriteId::Icon_Coin}, {});
    EXPECT_EQ(bubble->EmojiHolder->ChildCount(), 0);
    // Entry by entry, either the picture or the word is used: first the coin with an empty word,
    // then Hi without a picture.
    bubble->SetupBubble(SpriteId::Icon_Coin, {SpriteId::Icon_Coin, SpriteId::None}, {"", "Hi"});
    ASSERT_EQ(bubble->EmojiHolder->ChildCount(), 2);
    for (bool isWord : {false, true}) {
        // The bool serves as the index: false is child 0, the picture, and true is child 1, the
        // word.
        const auto* said = bubble->EmojiHolder->Child(isWord)->Get<Emoji>();
        EXPECT_TRUE(said->node->IsActive());
        EXPECT_EQ(said->EmojiImage->IsEnabled(), !isWord);
        EXPECT_EQ(said->EmojiText->node->IsActive(), isWord);
    }
}

// By their shape, not by the box around it.
TEST_F(SmallScreens, FeelTheTouchOfAToy) {
    auto* toy = Node::Make("Toy")->Add<Toy>();
    toy->node->SetPosition({0, 0, 5});
    MeshData slope;
    // A triangle that fills half of its box, below the line x + y = 1. The point (-0.5, 0.5) lies
    // within it, while (0.5, 1.5) is inside the box but beyond the slope and misses.
    slope.positions = {{-1, 0, 0}, {-1, 2, 0}, {1, 0, 0}};
    slope.triangles = {0, 1, 2};
    toy->node->Add<MeshRenderer>()->mesh = std::make_shared<Mesh>(slope);
    EXPECT_FLOAT_EQ(toy->DistanceTo({-0.5f, 0.5f, 0}, {0, 0, 1}), 5);
    EXPECT_EQ(toy->DistanceTo({0.5f, 1.5f, 0}, {0, 0, 1}), INFINITY);
    // Starts at 9, behind the toy at 5, and looks away from it.
    EXPECT_EQ(toy->DistanceTo({-0.5f, 0.5f, 9}, {0, 0, 1}), INFINITY);
}

TEST_F(SmallScreens, LetTheFigureSwingBack) {
    auto* table = Node::Make("Table")->Add<Turntable>();
    table->Hold(true);
    for (int i = 0; i < 10; i++) {
        table->Turn(50);
        RunFrames();
    }
    // Ten turns of 50 degrees make 500, a full round and 140 more.
    EXPECT_NEAR(Angle(table->node->LocalRotation(), NoRotation), 140, 1);
    table->Hold(false);
    RunFrames(600);
    // Exactly 0, so the swing has to end at rest and not just come near it.
    EXPECT_EQ(Angle(table->node->LocalRotation(), NoRotation), 0);

    // The menu closes under the finger.
    auto* touch = Node::Make("Town")->Add<TownTouch>();
    // Beginning a drag holds the table, so it stays at 90 below. Destroying the touch has to let
    // go of it, as no end of the drag will come, or the figure would stay turned.
    touch->OnDragBegin({});
    table->Turn(90);
    RunFrames();
    EXPECT_NEAR(Angle(table->node->LocalRotation(), NoRotation), 90, 1);
    DestroyNow(touch->node);
    RunFrames(600);
    EXPECT_EQ(Angle(table->node->LocalRotation(), NoRotation), 0);
}

}  // namespace
}  // namespace game
