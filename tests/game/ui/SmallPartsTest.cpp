/*
 * Tests small interface parts on nodes built by hand: the keyboard's focus and its frame, labels
 * that shrink together, moves, a slider's handler and notification badges. Boxes are the base of
 * the buttons, and a button's name is also the argument its click reports, so a recorded click
 * tells which one was hit. Keys and touches are fed as input and take effect in the frames run
 * after them. Steps within a test build on each other, so their order matters.
 */
#include "engine/ui/PressEffect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "game/ui/AdaptToParentScale.h"
#include "game/ui/EvenLabels.h"
#include "game/ui/RefusingShake.h"
#include "game/ui/SliderValueHandler.h"
#include "game/ui/events/KeyboardFocus.h"
#include "game/ui/notifications/NotificationListener.h"
#include "game/ui/panels/RisingBlocks.h"
#include "game/ui/panels/UIPanelAnimatorHelper.h"
#include "tests/engine/ui/UiTest.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using enum PanelId;

class SmallParts : public GameUiTest {
protected:
    // The place is relative to the parent, and a null parent makes a box that stands alone.
    static Node* MakeBox(const char* name, Node* parent, Vector2 place, Vector2 size) {
        Node* node = Node::Make(name, parent);
        auto* rectangle = node->Add<Rectangle>();
        rectangle->SetSize(size);
        rectangle->SetAnchoredPosition(place);
        return node;
    }
    static Node* MakeButton(const char* name, Node* parent, Vector2 place, Vector2 size = {200, 100}) {
        Node* node = MakeBox(name, parent, place, size);
        node->Add<Graphic>();
        node->Add<InputListener>()->SetArgs(name, Vantor::Input::ID::Button_Character);
        return node;
    }
    // Down and up each get a frame of their own, so the press is seen before the release.
    static void Press(Key key) {
        for (bool down : {true, false}) {
            Input::FeedKey(key, down);
            RunFrames();
        }
    }
};

// ------------------------------------------------------------------------------------------ the keyboard

TEST_F(SmallParts, FollowTheKeyboard) {
    AddPanel(UiCanvas_Home);
    auto* focus = panels->node->Add<KeyboardFocus>();
    Node* home = Open(UiCanvas_Home)->node;
    MakeButton("Run", home, {0, -500}, {800, 200});
    Node* left = MakeButton("Left", home, {-300, -700});
    Node* right = MakeButton("Right", home, {300, -700});
    // The cover is made later and is larger, 400 x 400 over 200 x 100, so this button lies wholly
    // behind it and the arrows must not reach it.
    MakeButton("Covered", home, {0, 500});
    MakeBox("Cover", home, {0, 500}, {400, 400})->Add<Graphic>();
    Node* age = MakeBox("Age", home, {0, 200}, {600, 60});
    age->Add<Graphic>();
    age->Add<Slider>();

    auto at = [&] { return focus->Focused() ? focus->Focused()->Name() : ""; };
    std::string way;
    // Enter only sets the focus on Run. Down goes to Left, Right to its neighbour, and a second
    // Right finds nothing further. Up returns to the wide Run, then to Age; the third Up stays
    // there, as the button above is covered. On a slider Right changes the value, here from 0 to
    // 0.1, instead of moving on, and Down leaves it for Run.
    for (Key key : {Key::Enter, Key::Down, Key::Right, Key::Right, Key::Up, Key::Up, Key::Up, Key::Right, Key::Down}) {
        Press(key);
        way += at() + " ";
    }
    EXPECT_EQ(way, "Run Left Right Right Run Age Age Age Run ");
    EXPECT_FLOAT_EQ(age->Get<Slider>()->Value(), 0.1f);

    Screen::Take();
    Press(Key::Enter);
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.clicked'Run' ");
    // A touch takes the focus away, since the player has left the keys.
    Input::FeedTouch(1, TouchPhase::Began, {5, 5});
    RunFrames(2);
    EXPECT_EQ(at(), "");

    // What is out of sight in a list is scrolled into it.
    Input::FeedTouch(1, TouchPhase::Ended, {5, 5});
    RunFrames(2);
    // The list shows 300 of its 1000 high content. Row 2 lies 300 below Row 1, so it can't be seen
    // until the view scrolls.
    Node* list = MakeBox("List", home, {0, -100}, {900, 300});
    Node* content = MakeBox("Content", list, {0, 0}, {900, 1000});
    auto* view = list->Add<ScrollView>();
    view->content = content->Get<Rectangle>();
    view->SetPosition({0, 1});
    MakeButton("Row 1", content, {0, 400}, {850, 250});
    Node* row = MakeButton("Row 2", content, {0, 100}, {850, 250});
    // These three go off so that nothing below the list can take the focus from the rows.
    home->Find("Run")->SetActive(false);
    left->SetActive(false);
    right->SetActive(false);
    Press(Key::Down);
    EXPECT_EQ(at(), "Row 1");
    Press(Key::Down);
    EXPECT_EQ(at(), "Row 2");
    // The row reached is brought to the middle of the list, not just over its edge.
    EXPECT_NEAR(row->Position().y, list->Position().y, 15);
    // And so is what there is only to read.
    const float seen = view->Position().y;
    // No button is left below, so the focus stays and the key scrolls on. The view's position
    // falls from 1 on the way down.
    Press(Key::Down);
    EXPECT_EQ(at(), "Row 2");
    EXPECT_LT(view->Position().y, seen);

    // In the run the arrows are the runner's.
    AddPanel(UiCanvas_GamePlay);
    MakeButton("Pause", Open(UiCanvas_GamePlay)->node, {0, 0});
    // The touch clears the focus left from the list, so an empty result after Down shows that the
    // run takes no focus.
    Input::FeedTouch(1, TouchPhase::Began, {5, 5});
    Input::FeedTouch(1, TouchPhase::Ended, {5, 5});
    RunFrames(3);
    Press(Key::Down);
    EXPECT_EQ(at(), "");
    // Who steers with them goes on with them where it ends.
    AddPanel(UiCanvas_PauseMenu, true);
    MakeButton("Resume", Open(UiCanvas_PauseMenu)->node, {0, 0});
    // No key is pressed after the menu opens: the Down during the run is enough for the focus to
    // appear by itself.
    RunFrames(2);
    EXPECT_EQ(at(), "Resume");
}

TEST_F(SmallParts, KeepTheKeyboardsPlaceBelowADialog) {
    AddPanel(UiCanvas_Settings);
    AddPanel(UiCanvas_Popup, true);
    auto* focus = panels->node->Add<KeyboardFocus>();
    Node* settings = Open(UiCanvas_Settings)->node;
    MakeButton("Music", settings, {0, 300}, {800, 120});
    MakeButton("Language", settings, {0, 100});
    auto at = [&] { return focus->Focused() ? focus->Focused()->Name() : ""; };
    // With nothing focused yet, the first key goes to the upper button.
    Press(Key::Enter);
    EXPECT_EQ(at(), "Music");
    Press(Key::Tab);
    EXPECT_EQ(at(), "Language");

    // Its content comes later. It begins on what is chosen.
    Node* popup = Open(UiCanvas_Popup)->node;
    EXPECT_EQ(at(), "");
    MakeButton("English", popup, {0, 300});
    MakeButton("Deutsch", popup, {0, 100})->Get<InputListener>()->isChosen = true;
    MakeButton("Français", popup, {0, -100});
    // The focus waits for buttons to appear and then prefers the chosen one to the topmost,
    // English.
    RunFrames(2);
    EXPECT_EQ(at(), "Deutsch");
    Press(Key::Tab);
    Press(Key::Tab);
    EXPECT_EQ(at(), "English");  // and round
    // Shift is fed apart from Press because it must still be held when Tab comes. From English,
    // the first, backwards leads round to Français, the last.
    Input::FeedKey(Key::Shift, true);
    Press(Key::Tab);
    EXPECT_EQ(at(), "Français");

    // The place below is remembered while the popup is open: the focus returns to Language, not to
    // Music where it would begin anew.
    panels->CloseGUIPanel(UiCanvas_Popup, true, false);
    RunFrames(2);
    EXPECT_EQ(at(), "Language");
}

TEST_F(SmallParts, BeginWhereThePlayerCanGoOn) {
    AddPanel(UiCanvas_Shop);
    auto* focus = panels->node->Add<KeyboardFocus>();
    auto at = [&] { return focus->Focused() ? focus->Focused()->Name() : ""; };
    Press(Key::Down);  // he uses keys
    // The bar is no panel of its own and lies above the shop by its order. Its Close button is
    // there before the goods are, and the focus must not begin on it.
    auto* bar = Node::Make("Bar")->Add<UIController>();
    bar->node->Add<Rectangle>();
    bar->node->Add<Canvas>()->order = 1;
    bar->node->Add<Raycaster>();
    MakeButton("Close", bar->node, {0, 800});
    Node* shop = Open(UiCanvas_Shop)->node;
    Press(Key::Down);
    EXPECT_EQ(at(), "");  // the goods aren't there yet
    // A button that is off but can refuse is no place to begin, though the arrows reach it later.
    Node* closed = MakeButton("Opens later", shop, {0, 300}, {900, 100});
    closed->Add<RefusingShake>();
    closed->Get<InputListener>()->SetEnabled(false);
    RunFrames(2);
    EXPECT_EQ(at(), "");
    Node* chest = MakeButton("Chest", shop, {0, 0});
    chest->Get<InputListener>()->isChosen = true;
    RunFrames(2);
    EXPECT_EQ(at(), "Chest");

    // It goes along with the choice, wherever that goes.
    Node* energy = MakeButton("Energy", shop, {0, -300});
    chest->Get<InputListener>()->isChosen = false;
    energy->Get<InputListener>()->isChosen = true;
    RunFrames(2);
    EXPECT_EQ(at(), "Energy");
    // From Energy at -300 the way up leads over Chest at 0 to the button at 300, which is still
    // off.
    Press(Key::Up);
    Press(Key::Up);
    EXPECT_EQ(at(), "Opens later");
}

TEST_F(SmallParts, WearTheFrameWhereTheKeyboardIs) {
    AddPanel(UiCanvas_Home);
    panels->node->Add<KeyboardFocus>();
    Node* home = Open(UiCanvas_Home)->node;
    MakeButton("Run", home, {0, 300}, {800, 120});
    Node* journal = MakeButton("Journal", home, {0, 100});
    // Every frame in the world is listed, so comparing the whole text also proves that no second
    // one is left behind.
    auto framed = [] {
        std::string names;
        for (const FocusFrame* frame : World::All<FocusFrame>()) names += frame->NodeName() + " ";
        return names;
    };
    Press(Key::Enter);
    EXPECT_EQ(framed(), "Run ");
    Press(Key::Down);
    EXPECT_EQ(framed(), "Journal ");
    // The focused button vanishes without a key being pressed, and the frame must pass to one that
    // is left.
    DestroyNow(journal);
    RunFrames();
    EXPECT_EQ(framed(), "Run ");

    // A mission is folded: what is seen of it lies beside its middle, and there it is clicked.
    Node* mission = MakeBox("Mission", home, {0, -300}, {1000, 160});
    mission->Add<InputListener>()->SetArgs("2", Vantor::Input::ID::Button_Character);
    mission->Add<PressEffect>();
    MakeBox("Card", mission, {0, 0}, {900, 160})->SetActive(false);
    MakeBox("Station", mission, {300, 0}, {160, 160})->Add<Graphic>();
    Press(Key::Down);
    EXPECT_EQ(framed(), "Station ");
    Screen::Take();
    Press(Key::Enter);
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.clicked'2' ");

    // Where any touch will do, there is nothing to frame.
    home->Find("Run")->SetActive(false);
    mission->SetActive(false);
    // As large as the whole screen, this button gets the focus and answers Enter but wears no
    // frame.
    MakeButton("Anywhere", home, {0, 0}, home->Get<Rectangle>()->Extent());
    Press(Key::Down);
    EXPECT_EQ(framed(), "");
    Press(Key::Enter);
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.clicked'Anywhere' ");
}

// ------------------------------------------------------------------------------------------ labels

TEST_F(SmallParts, ShrinkAlike) {
    Node* row = MakeBox("Row", nullptr, {0, 0}, {900, 100});
    row->Add<Canvas>();
    std::vector<Label*> labels;
    // "Einstellungen" is too long for 200 at size 40 and must shrink, while "Ja" would fit.
    // smallest lets a label go down to half its size, here 20.
    for (const char* text : {"Ja", "Einstellungen", "!"}) {
        labels.push_back(MakeBox(text, row, {0, 0}, {200, 50})->Add<Label>());
        labels.back()->text = text;
        labels.back()->font = TestFont();
        labels.back()->fontSize = 40;
        labels.back()->smallest = 0.5f;
    }
    // Set before EvenLabels is added, so that this label never counts as one of the 40s.
    labels[2]->fontSize = 20;  // of another kind
    row->Add<EvenLabels>();
    RunFrames(3);
    EXPECT_LT(labels[0]->fontSize, 39);
    EXPECT_EQ(labels[0]->fontSize, labels[1]->fontSize);
    EXPECT_EQ(labels[2]->fontSize, 20);
    // The shrunken size isn't kept as a new upper limit: once both texts fit, the labels return to
    // 40.
    labels[1]->text = "Nein";
    RunFrames(2);
    EXPECT_EQ(labels[0]->fontSize, 40);
}

// ------------------------------------------------------------------------------------------ moves

TEST_F(SmallParts, MoveAndComeToRest) {
    Node* blocks = MakeBox("Blocks", nullptr, {0, 0}, {500, 500});
    Node* first = MakeBox("1", blocks, {0, 100}, {100, 100});
    Node* second = MakeBox("2", blocks, {0, -100}, {100, 100});
    blocks->Add<RisingBlocks>();
    // The rise must go on while the game's time stands still. The scale stays 0 to the end, so the
    // shake further down is tested under it too.
    Time::SetScale(0);
    RunFrames(4);
    EXPECT_LT(first->LocalPosition().y, 99);
    // The places of rest are 100 and -100, so adding 200 compares how far each still has to go:
    // the second block is further behind than the first.
    EXPECT_LT(second->LocalPosition().y + 200, first->LocalPosition().y);
    EXPECT_LT(second->Get<CanvasGroup>()->opacity, 0.5f);
    second->Get<Rectangle>()->SetAnchoredPosition({0, -200});  // a layout has its say meanwhile
    // The first block now hangs from the bottom edge. With a height of 700 that edge is at -350,
    // so it must rest at 100 - 350 = -250. A move that ended at the place remembered from its
    // start would miss both new places.
    first->Get<Rectangle>()->SetAnchors({0.5f, 0}, {0.5f, 0});
    blocks->Get<Rectangle>()->SetHeight(700);  // so has the window
    RunFrames(20);
    EXPECT_NEAR(first->LocalPosition().y, 100 - 350, 0.01f);
    EXPECT_NEAR(second->LocalPosition().y, -200, 0.01f);
    EXPECT_EQ(second->Get<CanvasGroup>()->opacity, 1);

    // Clicked while it is off, a button refuses.
    Node* panel = MakeBox("Canvas", nullptr, {0, 0}, {0, 0});
    panel->Add<Canvas>();
    panel->Add<Raycaster>();
    Node* button = MakeButton("Button", panel, {0, 0});
    button->Add<RefusingShake>();
    const float x = button->LocalPosition().x;
    // The enabled click comes first, because after a refusal the button would still be shaking and
    // its place couldn't be compared with x.
    for (bool isOn : {true, false}) {
        button->Get<InputListener>()->SetEnabled(isOn);
        input.used = 0;
        EventSystem::Click(button);
        EXPECT_EQ(input.used, isOn ? 1 : 0);
        RunFrames(2);
        // Enabled, the click is used and nothing moves; disabled, it isn't used and the button is
        // off its place two frames later.
        EXPECT_EQ(button->LocalPosition().x != x, !isOn);
    }
    RunFrames(30);
    EXPECT_NEAR(button->LocalPosition().x, x, 0.01f);
}

TEST_F(SmallParts, AdaptToAMirroredParent) {
    Node* parent = Node::Make("Parent");
    parent->SetLocalScale({-2, 3, 1});
    Node* child = Node::Make("Child", parent);
    child->SetLocalScale(Vector3(0.5f));
    auto* adapting = child->Add<AdaptToParentScale>();
    adapting->adaptX = adapting->adaptY = true;
    RunFrames();
    // Only the parent's sign is taken over, not its size: -2 gives -1 and 3 gives 1. In the world
    // -2 * -1 is 2, so the child is no longer mirrored. Its own 0.5 is replaced, in z as well.
    EXPECT_EQ(child->LocalScale(), Vector3(-1, 1, 1));
}

TEST_F(SmallParts, ChooseTheClosingAnimation) {
    auto* helper = Node::Make("Panel")->Add<UIPanelAnimatorHelper>();
    auto controller = std::make_shared<AnimationController>();
    controller->parameters = {{"PanelAnimation", ParameterKind::Int}, {"CloseAnimation", ParameterKind::Int}, {"CloseTrigger"}};
    controller->layers.resize(1);
    controller->layers[0].states.resize(1);
    controller->OnRead();
    auto* animator = helper->node->Add<StateMachine>();
    animator->SetController(controller);
    helper->animator = animator;
    helper->panelAnimation = 2;
    // A value set before the first frame wins over panelAnimation's 2. The 7 that follows after
    // that frame comes too late, and the animator keeps 5.
    helper->SetCustomInt(5);
    RunFrames();
    helper->SetCustomInt(7);
    EXPECT_EQ(animator->GetInt("PanelAnimation"), 5);

    EXPECT_FALSE(helper->PlayCloseAnimation());  // there is none
    helper->closeAnimations = {0, 4};
    EXPECT_FALSE(helper->PlayCloseAnimation());
    // This is an index into closeAnimations, so 1 picks the 4.
    helper->closePanelAnimation = 1;
    EXPECT_TRUE(helper->PlayCloseAnimation());
    EXPECT_EQ(animator->GetInt("CloseAnimation"), 4);
    helper->closeAnimations = {1, 2, 3};
    // The index is still 1, which alone would give 2 each time, so all three values can only come
    // from chance. If they are equally likely, 100 draws miss one of them about 7 times in 10^18.
    helper->randCloseAnimation = true;
    std::set<int> chosen;
    for (int i = 0; i < 100; i++) helper->PlayCloseAnimation(), chosen.insert(animator->GetInt("CloseAnimation"));
    EXPECT_EQ(chosen, (std::set{1, 2, 3}));
}

// Keeps every value it is called with, in order, so that a late or doubled call would show.
struct Heard final : Component {
    std::vector<float> values;
    void SetSpeed(float value) { values.push_back(value); }
};

TEST_F(SmallParts, HearOfASliderOneStepLater) {
    // The handler knows its target only by the names of node, component and method, so both names
    // must be registered before it can call.
    ComponentType::Register<Heard>("Heard").Operation("SetSpeed", &Heard::SetSpeed);
    auto* heard = Node::Make("Engine")->Add<Heard>();
    Node* node = MakeBox("Slider", nullptr, {0, 0}, {100, 20});
    // The node is off while the handler's fields are filled, so that it comes to life with all of
    // them set.
    node->SetActive(false);
    auto* handler = node->Add<SliderValueHandler>();
    handler->target = "Engine";
    handler->componentName = "Heard";
    handler->methodName = "SetSpeed";
    handler->slider = node->Add<Slider>();
    handler->sliderText = MakeBox("Text", node, {0, 0}, {0, 0})->Add<Label>();
    node->SetActive(true);
    for (float value : {0.5f, 0.75f}) {
        handler->slider->SetValue(value);
        handler->SliderValueChanged();
    }
    // Each change passes on the value before it: setting 0.5 sends the initial 0, setting 0.75
    // sends 0.5. The text isn't late and shows 0.75.
    EXPECT_EQ(heard->values, (std::vector{0.0f, 0.5f}));
    EXPECT_EQ(handler->sliderText->text, "0.75");
}

// ------------------------------------------------------------------------------------------ badges

// There is no template of a badge here: what a button has got can be told from what is left for others.
TEST_F(SmallParts, BringNotesToTheirButtons) {
    constexpr auto event = Vantor::Input::ID::Button_Chests;
    Ref<NotificationSystem> notes = Node::Make("Notes")->Add<NotificationSystem>();
    // The event and argument are set while the node is off, because it begins to listen when
    // switched on. The frame after that gives it time to fetch a waiting note.
    auto makeListener = [&](const char* arg) {
        Node* node = MakeBox("Button", nullptr, {0, 0}, {100, 100});
        node->SetActive(false);
        auto* listener = node->Add<NotificationListener>();
        listener->notificationEventToListen = event;
        listener->arg = arg;
        node->SetActive(true);
        RunFrames();
        return listener;
    };
    // All three notes come before there is a listener, so they wait. The first listener for "a"
    // takes "2" and leaves nothing for the second; "3" belongs to "b" and reaches neither.
    notes->registerNotificationEvent(event, false, "a", "1", false);
    notes->registerNotificationEvent(event, false, "a", "2", true);  // takes the place of the first
    notes->registerNotificationEvent(event, false, "b", "3", false);
    NotificationListener* first = makeListener("a");
    NotificationListener* second = makeListener("a");
    EXPECT_EQ(first->Content(), "2");
    EXPECT_EQ(second->Content(), "");

    // With true as the second argument the note goes to all who listen, also in place of one
    // already worn. Removing then takes it from one of them; the contents are joined so that it
    // doesn't matter from which.
    notes->registerNotificationEvent(event, true, "a", "5", false);
    EXPECT_EQ(first->Content() + second->Content(), "55");
    notes->destroyNotificationObjectWithEvent(event, "a", false, false);
    EXPECT_EQ(first->Content() + second->Content(), "5");

    // One that is off hears nothing, and nothing is lost.
    first->node->SetActive(false);
    second->node->SetActive(false);
    // Both listeners are off, so the note waits until one of them is switched on again.
    notes->registerNotificationEvent(event, false, "a", "6", false);
    second->node->SetActive(true);
    EXPECT_EQ(second->Content(), "6");
}

}  // namespace
}  // namespace game
