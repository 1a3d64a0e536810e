/*
 * Runs the life of nodes and components. A component goes from New to Created to Destroyed, and
 * between the last two it can be hooked and unhooked many times. Activate creates and hooks what
 * is in a tree, and DestroyNow unhooks, ends and buries it, while memory waits for Release.
 * Destroy only queues an entry for DestroyDoomed. Since a hook may change the tree or end other
 * objects, flags are set before a hook runs and conditions are checked again after it.
 */
#include "engine/scene/World.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/WorldState.h"

namespace engine {

void RunHook(Component& component, void (Component::*hook)(), std::string_view hookName) {
    try {
        (component.*hook)();
    } catch (...) {
        // A component that destroyed itself in the hook is still in memory until Release, so its
        // names can be read.
        Log::CurrentException(fmt::format("{}.{} on {}", component.Type().Name(), hookName, component.node->Path()));
    }
}

// ---------------------------------------------------------------------------------------------------- hooks

void HookList::Add(Component* component) {
    // Waits in `joining`, so that `entries` does not grow under a phase that is running.
    joining.push_back({component->Type().Order(), component->Id(), component});
}

void HookList::Remove(Component* component) {
    Entry entry{component->Type().Order(), component->Id(), component};
    // The search relies on `entries` being sorted. An emptied entry keeps its order and id for
    // that reason. A component that left and joined again before the next Settle finds its emptied
    // entry here, doesn't match it, and is taken out of `joining` instead.
    auto found = std::ranges::lower_bound(entries, entry.Rank(), {}, &Entry::Rank);
    if (found != entries.end() && found->component == component) {
        found->component = nullptr;
        hasLeavers = true;
    } else {
        std::erase_if(joining, [component](const Entry& other) { return other.component == component; });
    }
}

void HookList::Settle() {
    // Emptied entries go first, so one that left and came back stands in the list once.
    if (hasLeavers) {
        std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
        hasLeavers = false;
    }
    if (joining.empty()) return;
    std::ranges::sort(joining, {}, &Entry::Rank);
    size_t before = entries.size();
    entries.insert(entries.end(), joining.begin(), joining.end());
    // Both halves are sorted by now, so a merge is enough. Entries (0, 1), (5, 2) and joining (-1,
    // 9), (0, 7) give (-1, 9), (0, 1), (0, 7), (5, 2): lower order first, then lower id.
    std::ranges::inplace_merge(entries, entries.begin() + static_cast<ptrdiff_t>(before), {}, &Entry::Rank);
    joining.clear();
}

void HookList::Run(void (Component::*hook)(), std::string_view hookName) {
    Settle();
    for (size_t i = 0; i < entries.size(); i++) {
        if (Component* component = entries[i].component) RunHook(*component, hook, hookName);
    }
}

World::State& World::Get() {
    static auto* state = new State;  // never freed: assets may end with the last static
    return *state;
}

void World::Create(Component* component) {
    if (component->state != Component::State::New) return;
    // Set before the hook, so that an OnCreate that activates its own tree again isn't run twice.
    component->state = Component::State::Created;
    RunHook(*component, &Component::OnCreate, "OnCreate");
}

void World::Hook(Component* component) {
    const Node& node = *component->node;
    // Callers need not check anything: whatever isn't created, enabled, live and active, or is
    // hooked already, is passed over.
    if (component->state != Component::State::Created || component->hooked || !component->enabled) return;
    if (!node.activeInTree || !node.live) return;

    State& world = Get();
    const ComponentType& type = *component->type;
    // The flag and the lists are complete before OnEnable runs. If that hook destroys its own
    // component, Unhook finds everything it has to take back.
    component->hooked = true;
    if (type.hasUpdate) world.updates.Add(component);
    if (type.hasLateUpdate) world.lateUpdates.Add(component);
    if (type.hasDrawGui) world.guis.Add(component);
    // One that is unhooked and hooked again before Start is still waiting, and must not be listed
    // twice.
    if (type.hasStart && !component->started && !component->awaitsStart) {
        component->awaitsStart = true;
        world.awaitingStart.push_back(component);
    }
    RunHook(*component, &Component::OnEnable, "OnEnable");
}

void World::Unhook(Component* component) {
    if (!component->hooked) return;
    component->hooked = false;
    State& world = Get();
    const ComponentType& type = *component->type;
    if (type.hasUpdate) world.updates.Remove(component);
    if (type.hasLateUpdate) world.lateUpdates.Remove(component);
    if (type.hasDrawGui) world.guis.Remove(component);
    RunHook(*component, &Component::OnDisable, "OnDisable");
}

void World::State::Start() {
    // One that comes to life in here is started too, so that nobody is drawn unstarted.
    for (size_t i = 0; i < awaitingStart.size(); i++) {
        Component* component = awaitingStart[i].Get();
        // The Ref reads as none when the component ended while it waited.
        if (!component) continue;
        component->awaitsStart = false;
        if (!component->hooked) continue;  // asks again when it is enabled
        component->started = true;
        RunHook(*component, &Component::OnStart, "OnStart");
    }
    awaitingStart.clear();
}

// ---------------------------------------------------------------------------------------------------- activity

namespace {

// Hooks may change the tree, so its components are listed before the first one runs. The lists of nested calls stand
// one after another in one vector.
class Listing {
public:
    // Remembers where its own part begins. With three components listed by an outer call, a nested
    // one begins at index 3 and cuts the vector back to three when it ends.
    explicit Listing(std::vector<Component*>& all) : all(all), first(all.size()) {}
    ~Listing() { all.resize(first); }

    template <class Visit>
    void Each(Visit&& visit) {
        // Goes by index up to a fixed end, because a nested listing may grow the vector and move
        // its memory.
        for (size_t i = first, last = all.size(); i < last; i++) visit(all[i]);
    }
    bool IsEmpty() const { return all.size() == first; }

private:
    std::vector<Component*>& all;
    size_t first;
};

std::vector<Component*>& Listed() {
    static auto* listed = new std::vector<Component*>;
    return *listed;
}

}  // namespace

void World::Activate(Node* node, bool value) {
    Listing components(Listed());
    State& world = Get();
    // Sets the flag and lists the components in one walk. A child that is switched off itself is
    // left out with all below it, as a change further up doesn't make it active.
    auto mark = [&](auto& self, Node* marked) -> void {
        marked->activeInTree = value;
        if (marked->watched) world.moved.push_back(marked);
        Listed().insert(Listed().end(), marked->components.begin(), marked->components.end());
        for (Node* child : marked->children)
            if (child->active) self(self, child);
    };
    mark(mark, node);
    // A tree that isn't live gets its flags but no hooks.
    if (!node->live) return;

    if (!value)
        return components.Each([](Component* component) {
            // An earlier OnDisable may have switched the node on again.
            if (!component->node->activeInTree) Unhook(component);
        });
    // Every OnCreate in the tree comes before the first OnEnable, so OnEnable can count on its
    // neighbours being created.
    components.Each([](Component* component) {
        if (component->node->activeInTree) Create(component);
    });
    components.Each(Hook);
}

// ---------------------------------------------------------------------------------------------------- the end

void Destroy(Node* node) {
    Destroy(node, 0);
}
void Destroy(Component* component) {
    Destroy(component, 0);
}
void Destroy(Node* node, float seconds) {
    if (node) World::Get().doomed.push_back({node, nullptr, Time::Now() + seconds});
}
void Destroy(Component* component, float seconds) {
    if (component) World::Get().doomed.push_back({nullptr, component, Time::Now() + seconds});
}

void World::State::DestroyDoomed() {
    double now = Time::Now();
    size_t kept = 0;
    for (size_t i = 0; i < doomed.size(); i++) {  // grows when a last hook destroys more
        // A copy, since a hook that destroys more may move the vector's memory.
        Doomed entry = doomed[i];
        if (!entry.node && !entry.component) continue;
        if (entry.due > now) {
            // Entries that are not due close ranks at the front. At time 6, entries due at 5, 9
            // and 4 leave the second one in slot 0, and the list is cut to one.
            doomed[kept++] = entry;
            continue;
        }
        // An entry names a node or a component. The other Ref is none, which DestroyNow ignores.
        DestroyNow(entry.node.Get());
        DestroyNow(entry.component.Get());
    }
    doomed.resize(kept);
}

void World::End(Component* component) {
    if (component->state == Component::State::Destroyed) return;
    bool created = component->state == Component::State::Created;
    component->state = Component::State::Destroyed;
    // A component that was never created ends without OnDestroy.
    if (!created) return;
    Unhook(component);  // a last hook may have switched it on again
    RunHook(*component, &Component::OnDestroy, "OnDestroy");
}

void DestroyNow(Component* component) {
    if (!component || component->state == Component::State::Destroyed) return;
    World::Unhook(component);
    World::End(component);
    if (!Ref(component)) return;  // a last hook has ended the node, and the component with it
    std::erase(component->node->components, component);
    World::Bury(component);
}

void DestroyNow(Node* node) {
    // The flag turns away a hook that destroys the node that is ending around it.
    if (!node || node->ending) return;
    // A last hook may still add to the tree: what it adds ends in another round.
    for (bool more = true; more;) {
        // Each round lists only created components, and End makes them Destroyed, so a round sees
        // just what was added since. If two components add a third while they end, the rounds list
        // two, one and none.
        Listing components(Listed());
        auto list = [](auto& self, Node* listed) -> void {
            listed->ending = true;
            for (Component* component : listed->components)
                if (component->state == Component::State::Created) Listed().push_back(component);
            for (Node* child : listed->children) self(self, child);
        };
        list(list, node);
        // Every OnDisable of the round comes before its first OnDestroy. A component whose node no
        // longer has `ending` set, as after Spare, is passed over in both steps.
        components.Each([](Component* component) {
            if (component->node->ending) World::Unhook(component);
        });
        components.Each([](Component* component) {
            if (component->node->ending) World::End(component);
        });
        more = !components.IsEmpty();
    }
    if (!Ref(node)) return;  // a last hook has ended the parent, and the node with it
    node->Detach();
    World::Bury(node);
}

// Whether a last hook ran in the tree.
bool World::HasEnded(const Node* node) {
    auto isDestroyed = [](const Component* component) { return component->state == Component::State::Destroyed; };
    return std::ranges::any_of(node->components, isDestroyed) || std::ranges::any_of(node->children, HasEnded);
}

void World::Spare(Node* node) {
    node->ending = false;
    for (Node* child : node->children) Spare(child);
}

void World::WhenEnded(void (*work)(const Component& component)) {
    Get().whenEnded = work;
}

void World::Bury(Component* component) {
    State& world = Get();
    // Also reaches components that were never created and so never went through End.
    component->state = Component::State::Destroyed;
    component->EndReferences();
    if (world.whenEnded) world.whenEnded(*component);
    world.ended.push_back(component);
}

void World::Bury(Node* node) {
    State& world = Get();
    node->activeInTree = false;
    if (node->watched) world.moved.push_back(node);
    for (Component* component : node->components) Bury(component);
    for (Node* child : node->children) Bury(child);
    node->EndReferences();
    world.ended.push_back(node);
}

void World::Release() {
    // Destructors may end more: a component holds the last reference to a template.
    std::vector<Object*>& ended = Get().ended;
    for (size_t i = 0; i < ended.size(); i++) delete ended[i];
    ended.clear();
}

// Last hooks may move nodes to the top or make new ones there. Those end too, unless there are always more.
void World::EndScene(bool persistentToo) {
    for (int round = 0; round < 10; round++) {
        // A copy, since ending a node changes the list of roots. A root that an earlier one's hook
        // has destroyed still has its memory and its `ending` flag, so DestroyNow returns at once.
        std::vector<Node*> last = Roots();
        if (!persistentToo) std::erase_if(last, [](const Node* root) { return root->persists; });
        if (last.empty()) return;
        for (Node* root : last) DestroyNow(root);
    }
}

void World::Quit() {
    // Set around the end of the scene, so that last hooks can ask IsQuitting.
    Get().quitting = true;
    EndScene(true);
    Get().quitting = false;
    Frame::Release();
}

// ---------------------------------------------------------------------------------------------------- questions

const std::vector<Node*>& World::Roots() {
    return Get().roots;
}

namespace {

template <class Fits>
Node* Search(const std::vector<Node*>& nodes, bool activeOnly, const Fits& fits) {
    for (Node* node : nodes) {
        // Skips the whole branch, as nothing below an inactive node is active.
        if (activeOnly && !node->IsActiveInTree()) continue;
        // A node goes before those below it, and its branch before the next sibling.
        if (fits(*node)) return node;
        if (Node* below = Search(node->Children(), activeOnly, fits)) return below;
    }
    return nullptr;
}

// An active node goes before a sleeping one.
template <class Fits>
Node* SearchAll(const Fits& fits) {
    Node* active = Search(World::Roots(), true, fits);
    return active ? active : Search(World::Roots(), false, fits);
}

}  // namespace

Node* World::Find(std::string_view name) {
    return SearchAll([name](const Node& node) { return node.Name() == name; });
}

Node* World::FindTagged(std::string_view tag) {
    return SearchAll([tag](const Node& node) { return node.Tag() == tag; });
}

void World::Persist(Node* node) {
    // The mark goes to the top node, the only place where EndScene looks for it.
    if (node) node->Root()->persists = true;
}

const std::vector<Ref<Node>>& World::Moved() {
    return Get().moved;
}
void World::ClearMoved() {
    Get().moved.clear();
}
bool World::IsQuitting() {
    return Get().quitting;
}

}  // namespace engine
