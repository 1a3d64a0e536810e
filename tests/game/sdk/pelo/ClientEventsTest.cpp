/*
 * Follows client events from the dispatcher to its listeners, from a click on a toggle to the
 * events it sends, and a toast from the call to the moment it is shown. The listeners write into
 * one string, so a single comparison covers who was called, in which order and with what. The
 * dispatcher and CoreHooks are shared by the whole program, so Listener and the fixture take back
 * in their destructors what a test has put there.
 */
#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "game/foundation/CoreHooks.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"
#include "game/sdk/pelo/ToastMgr.h"
#include "game/sdk/pelo/ToogleHelper.h"
#include "game/sdk/pelo/Types.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

// Keeps only a reference to the text it writes to, so the string must outlive it. As a member of
// the fixture, it does.
struct Listener final : IClientEventListener {
    Listener(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}
    ~Listener() override {
        // The dispatcher is given a plain pointer, which would dangle after the test. Whoever
        // registers a Listener for another event has to add it here.
        for (const ClientEventId id : {ClientEventId::OpenIcon, ClientEventId::SelectVideo, ClientEventId::SelectNoVideo})
            ClientEventDispatcher::Instance().RemoveListener(id, this);
    }
    void OnClientEventHandler(ClientEventId id, const JsonList& args) override {
        heard += fmt::format("{} {} {};", name, NameOf(id), JsonValue(args).ToJson());
        // Runs in the middle of a dispatch, after the call has been noted, so a test can change
        // the listeners while others still wait for their turn.
        if (then) then();
    }
    std::string name;
    std::string& heard;
    std::function<void()> then;
};

class ClientEventsTest : public SceneTest {
protected:
    ClientEventsTest() { RegisterPeloTypes(); }
    // The hook of the toast test refers to a local vector, so it must not stay behind.
    ~ClientEventsTest() override { CoreHooks::Get().runOnMainThread = nullptr; }

    LogCapture log;
    std::string heard;
    ClientEventDispatcher& events = ClientEventDispatcher::Instance();
};

TEST_F(ClientEventsTest, TheLastListenerIsCalledFirstAndEachOnce) {
    Listener a("a", heard), b("b", heard), c("c", heard);
    // Removing a listener that was never added does no harm.
    events.RemoveListener(ClientEventId::OpenIcon, &a);
    // The second b is refused with a log message and b keeps its first place, hence c, b, a and
    // not b, c, a.
    for (Listener* listener : {&a, &b, &c, &b}) events.AddListener(ClientEventId::OpenIcon, listener);
    EXPECT_EQ(log.Count("has been registered for Client Event(OpenIcon)."), 1);
    events.DispatchEvent(ClientEventId::OpenBanner, {});
    events.DispatchEvent(ClientEventId::OpenIcon, {0.5f, 2.0f});
    EXPECT_EQ(std::exchange(heard, ""), "c OpenIcon [0.5,2.0];b OpenIcon [0.5,2.0];a OpenIcon [0.5,2.0];");

    // One that hasn't been called yet goes, and one comes.
    Listener d("d", heard);
    // The list changes while c, the first to be called, is still running. A mere copy of the list
    // would still call b. Walking the live list by index would go wrong too: a, b, c becomes a, c,
    // d, and the step from index 2 to 1 meets c again.
    c.then = [&] {
        events.RemoveListener(ClientEventId::OpenIcon, &b);
        events.AddListener(ClientEventId::OpenIcon, &d);
    };
    events.DispatchEvent(ClientEventId::OpenIcon, {});
    EXPECT_EQ(heard, "c OpenIcon [];a OpenIcon [];");
}

TEST_F(ClientEventsTest, AClickTurnsTheToggle) {
    auto* toggle = Node::Make("Toggle")->Add<ToogleHelper>();
    toggle->BtnClaim = Node::Make("Claim"), toggle->BtnClose = Node::Make("Close"), toggle->ObjSign = Node::Make("Sign");
    toggle->BtnToggle = Node::Make("Button")->Add<Button>();
    Listener listener("x", heard);
    for (const ClientEventId id : {ClientEventId::SelectVideo, ClientEventId::SelectNoVideo}) events.AddListener(id, &listener);
    // The fields are set before the frames run, so the component finds them when it starts.
    RunFrames(2);
    // It begins unselected, so the first click selects. Each click sends one event, and both stay
    // in heard until the end.
    for (const bool selected : {true, false}) {
        toggle->BtnToggle->onClick.Call();
        EXPECT_EQ(toggle->GetIsSelected(), selected);
        EXPECT_EQ(toggle->BtnClaim->IsActive(), selected);
        EXPECT_EQ(toggle->ObjSign->IsActive(), selected);
        EXPECT_EQ(toggle->BtnClose->IsActive(), !selected);
    }
    EXPECT_EQ(heard, "x SelectVideo [];x SelectNoVideo [];");
}

TEST_F(ClientEventsTest, AToastWaitsForTheMainThread) {
    std::vector<std::function<void()>> actions;
    // Keeps the actions instead of running them, so the test decides when the main thread gets to
    // them.
    CoreHooks::Get().runOnMainThread = [&](std::function<void()> action) { actions.push_back(std::move(action)); };
    auto* toast = Node::Make("Toast")->Add<ToastMgr>();
    ToastMgr::Show("nothing there");
    actions.at(0)();
    EXPECT_EQ(log.Count("there is no panel for: nothing there"), 1);

    toast->panel = Node::Make("Panel");
    // Hidden first, so that its showing can only come from the toast.
    toast->panel->SetActive(false);
    toast->toastText = Node::Make("Text")->Add<Label>();
    ToastMgr::Show("hello");
    EXPECT_FALSE(toast->panel->IsActive());
    // Show alone has changed nothing on the screen; the queued action does it. With at(), an
    // action that was never queued fails the test with an exception.
    actions.at(1)();
    EXPECT_TRUE(toast->panel->IsActive());
    EXPECT_EQ(toast->toastText->text, "hello");
}

}  // namespace
}  // namespace game
