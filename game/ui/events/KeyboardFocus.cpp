/*
 * Lets arrows, Tab, Enter and Space work the panel on top. OnUpdate reads the keys, gathers what
 * can be clicked or slid as targets, and then places, moves or clicks the focus; OnLateUpdate puts
 * the frame around the result. `focused`, `panel` and `shown` last from frame to frame, and
 * `covered` keeps the focus of panels that another one has replaced. Targets are gathered anew
 * each time, so Step and Move must get a list in which `focused` has just been found.
 */
#include "game/ui/events/KeyboardFocus.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/PressEffect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "game/ui/RefusingShake.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

constexpr float SliderSteps = 10;    // key presses from end to end
constexpr float SidewaysWeight = 2;  // how much farther away something seems that doesn't lie straight ahead
// Small, so that it mostly settles ties: 100 pixels off the middle add 5 to the distance.
constexpr float MiddleWeight = 0.05f;
constexpr float Overlap = 20;  // pixels by which two things may overlap that lie one behind the other

// Opposite arrows cancel out, and two at right angles give a diagonal such as (1, 1). Up is
// positive y.
Vector2 PressedArrow() {
    Vector2 direction{0};
    if (Input::WentDown(Key::Left)) direction.x -= 1;
    if (Input::WentDown(Key::Right)) direction.x += 1;
    if (Input::WentDown(Key::Up)) direction.y += 1;
    if (Input::WentDown(Key::Down)) direction.y -= 1;
    return direction;
}

bool IsSomebodyTyping(const Node* panel) {
    return std::ranges::any_of(panel->GetAllBelow<TextInput>(), [](const TextInput* input) { return input->IsTypedInto(); });
}

// Whether a click in its middle would reach it.
bool IsReached(const Node* node, Vector2 place) {
    static std::vector<Ref<Graphic>> hits;
    EventSystem::Raycast(place, hits);
    return !hits.empty() && hits.front()->node->IsBelow(node);
}

ScrollView* ScrollViewOf(const Node* node) {
    // Begins at the parent, so a scroll view doesn't count as lying inside itself.
    return node->Parent() ? node->Parent()->GetAbove<ScrollView>() : nullptr;
}

// What the player sees of it: some buttons take touches beyond their edges.
const Node* FaceOf(const Node* node) {
    // Without an image of its own but with a press effect, the node is taken for a bare touch
    // area, and its first active child stands for it if that has a rectangle.
    if (node->Get<Image>() || !node->Get<PressEffect>()) return node;
    auto face = std::ranges::find_if(node->Children(), &Node::IsActive);
    return face != node->Children().end() && (*face)->Get<Rectangle>() ? *face : node;
}

// Such as a countdown, which any touch skips.
bool FillsScreen(const Node* node) {
    const Canvas* canvas = Canvas::Of(node);
    return canvas && node->Get<Rectangle>()->Extent() == canvas->Get<Rectangle>()->Extent();
}

bool IsChosen(const Node* node) {
    auto* listener = node ? node->Get<InputListener>() : nullptr;
    return listener && listener->isChosen;
}

// A touch beside a dialog closes it; for keys there is the back key.
bool IsCloser(const Component* taker) {
    auto* listener = dynamic_cast<const InputListener*>(taker);
    return listener && listener->arg2 == Vantor::Input::ID::Button_Back;
}

}  // namespace

std::vector<KeyboardFocus::Target> KeyboardFocus::TargetsOn(const GUIPanelBase& panel) {
    std::vector<const Node*> roots{panel.node};
    if (!panel.dialogPanel && UIController::instance) roots.push_back(UIController::instance->node);
    std::vector<Target> targets;
    auto add = [&](const Component* taker) {
        const Node *node = taker->node, *face = FaceOf(node);
        auto* rectangle = face->Get<Rectangle>();
        const Canvas* canvas = Canvas::Of(node);
        if (!taker->IsEnabled() || !rectangle || !canvas || IsCloser(taker)) return;
        // Several takers may sit on one node. Only the last target is compared, so this relies on
        // them coming one after the other.
        if (!targets.empty() && targets.back().node == node) return;
        Target target{const_cast<Node*>(node), canvas->ToScreen(rectangle->Area().Center(), face),
                      rectangle->Extent() * canvas->Scale()};
        const bool isReached = IsReached(node, target.place);
        // Only what invites may become the start unasked: reachable, on the panel itself and not
        // there to refuse.
        target.invites = isReached && node->IsBelow(panel.node) && !dynamic_cast<const RefusingShake*>(taker);
        // Something scrolled out of sight can't be clicked, but Focus can scroll to it, so
        // whatever lies in a scroll view stays in the list.
        if (isReached || ScrollViewOf(node)) targets.push_back(target);
    };
    for (const Node* root : roots) {
        for (ClickTaker* taker : root->GetAllBelow<ClickTaker>()) add(dynamic_cast<Component*>(taker));
        for (Slider* slider : root->GetAllBelow<Slider>()) add(slider);
    }
    return targets;
}

void KeyboardFocus::OnUpdate() {
    if (!Input::Touches().empty()) {
        usesKeys = false;
        return Hide();
    }
    GUIPanelBase* top = GUIPanels::instance ? GUIPanels::instance->GetLatestPanel() : nullptr;
    const Vector2 direction = PressedArrow();
    // In the run the arrows are the runner's.
    if (!top || top->panelType == PanelId::UiCanvas_GamePlay) {
        // Remembered even though nothing is shown here, so that the next panel gets its focus
        // without another key press.
        usesKeys |= direction != Vector2(0);
        return Hide();
    }

    const int step = !Input::WentDown(Key::Tab) ? 0 : Input::IsDown(Key::Shift) ? -1 : 1;
    const bool pressed = Input::WentDown(Key::Enter) || Input::WentDown(Key::Space);
    const bool isNew = panel != top;
    // When the choice has moved to another item, the focus lets go of the old one and StartAmong
    // picks the new.
    if (followsChoice && !IsChosen(focused.Get())) focused = {};
    const bool waits = usesKeys && (isNew || !focused);  // a popup fills itself over the next frames
    if (direction == Vector2(0) && step == 0 && !pressed && !waits) return;
    if (IsSomebodyTyping(top->node)) return;
    usesKeys = true;
    if (isNew) EnterPanel(*top);

    std::vector<Target> targets = TargetsOn(*top);
    bool isThere = std::ranges::any_of(targets, [&](const Target& target) { return target.node == focused; });
    // A key that first brings up the focus does nothing else: Enter on a new panel marks a button
    // and doesn't click it.
    if (isNew || !isThere || !shown) {
        if (!isThere) focused = StartAmong(targets);
        shown = focused.Get() != nullptr;
        if (shown) Focus(focused.Get());
        return;
    }
    if (pressed) return void(EventSystem::Click(FaceOf(focused.Get())));
    if (step != 0) return Step(step, targets);
    auto* slider = focused->Get<Slider>();
    // A slider from 0 to 100 moves by 10 per press. Up and Down still leave it, through Move.
    if (slider && direction.x != 0)
        slider->SetValue(slider->Value() + direction.x * (slider->maximum - slider->minimum) / SliderSteps);
    else
        Move(direction, targets);
}

// Ranks by choice, then invitation, then width, then height. Widths are rounded so that 199.8 and
// 200.3 count as equal and height decides. Null when the best is neither chosen nor inviting;
// OnUpdate then tries again in the next frame.
Node* KeyboardFocus::StartAmong(const std::vector<Target>& targets) {
    auto rank = [](const Target& target) {
        return std::tuple(IsChosen(target.node.Get()), target.invites, std::round(target.size.x), target.size.y);
    };
    auto start = std::ranges::max_element(targets, {}, rank);
    const bool isGood = start != targets.end() && (start->invites || IsChosen(start->node.Get()));
    return isGood ? start->node.Get() : nullptr;
}

void KeyboardFocus::EnterPanel(GUIPanelBase& top) {
    // Drops panels that are gone and the old entry of the one being left, so that each has one
    // entry at most.
    std::erase_if(covered, [&](const auto& place) { return !place.first || place.first == panel; });
    if (panel) covered.emplace_back(panel, focused);
    panel = &top;
    auto before = std::ranges::find(covered, panel, &std::pair<Ref<GUIPanelBase>, Ref<Node>>::first);
    focused = before == covered.end() ? Ref<Node>() : before->second;
}

// In the order of the tree, and round.
void KeyboardFocus::Step(int way, const std::vector<Target>& targets) {
    const auto count = static_cast<int>(targets.size());
    const auto now = static_cast<int>(std::ranges::find(targets, focused, &Target::node) - targets.begin());
    // Adding count keeps the remainder from going negative: from 0 back by 1 among 5 gives 4, the
    // last.
    Focus(targets[(now + way + count) % count].node.Get());
}

void KeyboardFocus::Move(Vector2 direction, const std::vector<Target>& targets) {
    auto from = std::ranges::find(targets, focused, &Target::node);
    const Vector2 forward = glm::abs(direction), sideways{forward.y, forward.x};
    const Target* best = nullptr;
    float leastWay = INFINITY;
    for (const Target& target : targets) {
        Vector2 way = target.place - from->place, room = (target.size + from->size) / 2.0f;
        if (&target == &*from || glm::dot(way, direction) <= 1) continue;
        // `room` is the distance between middles at which the edges touch. For Right, between
        // buttons of 100 x 40, one at (150, 0) has ahead 50 and aside 0, so distance 50; one at
        // (150, 100) has aside 60 and gets 50 + 120 + 5 = 175.
        float ahead = glm::dot(way, direction) - glm::dot(room, forward);
        float aside = std::max(std::abs(glm::dot(way, sideways)) - glm::dot(room, sideways), 0.0f);
        // What lies beside it rather than ahead comes last; of equals the one nearest to the middle.
        float distance = std::abs(ahead) + aside * SidewaysWeight + (ahead < -Overlap ? 1e6f : 0);
        distance += std::abs(glm::dot(way, sideways)) * MiddleWeight;
        if (distance < leastWay) best = &target, leastWay = distance;
    }
    if (best) return Focus(best->node.Get());
    auto* list = panel->node->GetBelow<ScrollView>();  // which may be there only to be read
    if (list && direction.y != 0) list->OnWheel(direction.y);
}

// Scrolls to it if it must.
void KeyboardFocus::Focus(Node* node) {
    focused = node;
    followsChoice = IsChosen(node);
    ScrollView* view = ScrollViewOf(node);
    if (!view || !view->content) return;
    const Rect seen = view->Get<Rectangle>()->Area();
    const Rect area = node->Get<Rectangle>()->Area();
    Vector2 min = view->node->PointToLocal(node->PointToWorld({area.min, 0}));
    Vector2 max = view->node->PointToLocal(node->PointToWorld({area.max, 0}));
    // Leaves room for the frame at the edges. With a view from 0 to 400 and an item from 380 to
    // 430, the second term gives 386 - 430 = -44, and the content moves by that much.
    Vector2 way =
        glm::max(seen.min + FocusFrame::Width - min, Vector2(0)) + glm::min(seen.max - FocusFrame::Width - max, Vector2(0));
    if (!view->horizontal) way.x = 0;
    if (!view->vertical) way.y = 0;
    // Ends a scroll still under way, which would otherwise carry the item off again.
    view->Stop();
    view->content->SetAnchoredPosition(view->content->AnchoredPosition() + way);
}

void KeyboardFocus::OnLateUpdate() {
    const bool isSeen = shown && focused && focused->IsActiveInTree() && !FillsScreen(focused.Get());
    Node* face = isSeen ? const_cast<Node*>(FaceOf(focused.Get())) : nullptr;
    // The frame is a component of the face, so it can't move along; it is rebuilt only when the
    // face changes.
    if (frame && frame->node == face) return;
    DestroyNow(frame.Get());
    frame = face ? face->Add<FocusFrame>() : nullptr;
    if (!frame) return;
    // It reaches beyond its button and would otherwise catch touches meant for what lies beside
    // it.
    frame->touchable = false;
    frame->sprite = frameSprite;
}

}  // namespace game
