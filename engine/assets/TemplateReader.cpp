/*
 * Builds a template's tree from JSON in two passes. The first walks the nodes, copies bases, adds
 * components and queues the fields of each as a Filling. The second fills these once the whole
 * tree stands, so a reference may lead to a node that comes later in the file. In between,
 * ListNodes indexes the nodes by name for FindNode, which searches outwards from the node in
 * `from`, set by Fill. The fillings point into the JSON and the tree, so both must stay in place
 * until Read returns.
 */
#include "engine/assets/TemplateReader.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/assets/AssetReader.h"
#include "engine/core/Text.h"
#include "engine/scene/Layers.h"

namespace engine {

namespace {

// Whether the names from the node upwards are those of the path from its end.
bool PathEndsWith(const Node* node, std::string_view path) {
    // For "Row/Icon" the node must be named "Icon" and its parent "Row". If the parents run out
    // before the path does, it doesn't match.
    while (node) {
        size_t slash = path.rfind('/');
        if (node->Name() != path.substr(slash + 1)) return false;
        if (slash == std::string_view::npos) return true;
        path = path.substr(0, slash);
        node = node->Parent();
    }
    return false;
}

int DepthOf(const Node* node) {
    int depth = 0;
    while ((node = node->Parent())) depth++;
    return depth;
}

// How deep the lowest node lies that both are below, or are.
int SharedDepth(const Node* a, const Node* b) {
    // The deeper node first climbs to the depth of the other, then both climb together until they
    // meet. They must belong to the same tree, or they never would. Siblings at depth 3 give 2,
    // and a node with itself gives its own depth.
    int depthA = DepthOf(a), depthB = DepthOf(b);
    for (; depthA > depthB; depthA--) a = a->Parent();
    for (; depthB > depthA; depthB--) b = b->Parent();
    for (; a != b; depthA--) a = a->Parent(), b = b->Parent();
    return depthA;
}

// The k-th component of exactly this type, counted from 1.
Component* ComponentOf(const Node& node, const ComponentType* type, size_t number) {
    // A null type, as from an unknown name, equals none and gives null.
    for (Component* component : node.Components())
        if (&component->Type() == type && --number == 0) return component;
    return nullptr;
}

// "Row/Icon:Image:2"
struct Reference {
    // Views into the text passed in, which must outlive the Reference.
    std::string_view node, component;
    int number = 1;  // among those of that type

    explicit Reference(std::string_view text) {
        std::vector<std::string_view> parts = Split(text, ':');
        node = parts[0];
        if (parts.size() > 1) component = parts[1];
        // If this is no number, the 1 stays.
        if (parts.size() > 2) std::from_chars(parts[2].data(), parts[2].data() + parts[2].size(), number);
    }
};

}  // namespace

void TemplateReader::Read(const Json& json) {
    if (!json.is_object()) return Expected("a node", json);
    // The base brings the name of its own root, so the name that Begin took from the file is put
    // back. The file's own members come after that and may still change it.
    std::string name = made.root->Name();
    if (std::shared_ptr<Template> base = ReadBase(json)) made.ReplaceRoot(*base->root);
    made.root->SetName(name);
    ReadNode(*made.root, json);

    ListNodes(*made.root);
    for (const Filling& filling : fillings) Fill(filling);
    // A separate loop, so that every component is filled before the first one is told.
    for (const Filling& filling : fillings) filling.component->OnFieldsSet();
}

// ---------------------------------------------------------------------------------------------------- nodes

template <class T>
T TemplateReader::Take(const Json& json, T value) {
    // Writes over the copy passed in, so whatever isn't written keeps the current value of the
    // node.
    ReadValue(&value, ValueTypeOf<T>(), json);
    return value;
}

std::shared_ptr<Template> TemplateReader::ReadBase(const Json& json) {
    auto found = json.find("base");
    if (found == json.end()) return nullptr;
    Step step(*this, "base");
    std::shared_ptr<Template> base;
    ReadReference(&base, ValueTypeOf<std::shared_ptr<Template>>(), *found);
    // An unfinished base is still being read itself, which means that the two lead to each other
    // in a circle. A null one goes back as it is, and the node is then built without a base.
    if (!base || !AssetReader::Get().IsUnfinished(*base)) return base;
    Report("the template builds on itself");
    return nullptr;
}

void TemplateReader::ReadNode(Node& node, const Json& json) {
    for (const auto& [name, value] : json.items()) {
        Step step(*this, name);
        if (name == "name")
            node.SetName(Take(value, node.Name()));
        else if (name == "tag")
            node.SetTag(Take(value, node.Tag()));
        else if (name == "layer")
            ReadLayer(node, value);
        else if (name == "active")
            node.SetActive(Take(value, node.IsActive()));
        else if (name == "position")
            node.SetLocalPosition(Take(value, node.LocalPosition()));
        else if (name == "rotation")
            node.SetLocalRotation(Take(value, node.LocalRotation()));
        else if (name == "scale")
            node.SetLocalScale(value.is_number() ? Vector3(Take(value, 1.0f)) : Take(value, node.LocalScale()));
        else if (name == "components")
            ReadComponents(node, value);
        else if (name != "base" && name != "children" && name != "changes")
            Report("a node has no such member");
    }
    // Behind the components, so that those are filled from the root downwards.
    if (auto children = json.find("children"); children != json.end()) ReadChildren(node, *children);
    // Comes after the children, so that paths may lead to them too. Where a component is filled
    // twice, the changes are queued later and win.
    if (auto changes = json.find("changes"); changes != json.end()) ReadChanges(node, *changes);
}

void TemplateReader::ReadLayer(Node& node, const Json& json) {
    // A value that isn't a string equals no name and ends in the same report.
    for (int layer = 0; layer < Layers::Count; layer++)
        if (json == Layers::Name(layer) && json != "") return node.SetLayer(layer);
    Expected("the name of a layer", json);
}

void TemplateReader::ReadComponents(Node& node, const Json& json) {
    if (!json.is_array()) return Expected("a list of components", json);
    std::vector<const ComponentType*> listed;
    for (size_t i = 0; i < json.size(); i++) {
        Step step(*this, i);
        const Json& entry = json[i];
        // A missing "type" becomes null here and is reported like an unknown one.
        auto name = entry.is_object() ? entry.value("type", Json()) : entry;
        const ComponentType* type = name.is_string() ? ComponentType::Find(name.get_ref<const std::string&>()) : nullptr;
        if (!type) {
            Expected("a known component type", name);
            continue;
        }
        // The n-th entry of a type means the n-th component of that type on the node. If a base
        // has one BoxCollider and the list names two, the first entry changes it, while the second
        // asks for number 2, finds none and adds it.
        Component* component = ComponentOf(node, type, std::ranges::count(listed, type) + 1);
        if (!component) component = node.Add(*type);
        listed.push_back(type);
        if (entry.is_object()) fillings.push_back({component, &entry, Place()});
    }
}

void TemplateReader::ReadChildren(Node& node, const Json& json) {
    Step list(*this, "children");
    if (!json.is_array()) return Expected("a list of nodes", json);
    for (size_t i = 0; i < json.size(); i++) {
        Step step(*this, i);
        if (!json[i].is_object()) {
            Expected("a node", json[i]);
            continue;
        }
        std::shared_ptr<Template> base = ReadBase(json[i]);
        // A copied base is already complete, so the node's own members are read over it.
        ReadNode(base ? *Instantiate(base, &node) : *Node::Make("", &node), json[i]);
    }
}

void TemplateReader::ReadChanges(Node& node, const Json& json) {
    Step list(*this, "changes");
    if (!json.is_object()) return Expected("an object with the paths of nodes", json);
    for (const auto& [path, change] : json.items()) {
        Step step(*this, path);
        Reference reference(path);
        Node* changed = node.Find(reference.node);
        // Stays null both for an unknown component and for a path that names only a node; the
        // branches below tell these apart.
        Component* component =
            changed ? ComponentOf(*changed, ComponentType::Find(reference.component), reference.number) : nullptr;
        if (!change.is_object())
            Expected("an object with what is different", change);
        else if (component)
            fillings.push_back({component, &change, Place()});
        else if (changed && reference.component.empty())
            ReadNode(*changed, change);
        else
            Report(changed ? "the base has no such component" : "the base has no such node");
    }
}

// ---------------------------------------------------------------------------------------------------- components

void TemplateReader::Fill(const Filling& filling) {
    Step step(*this, filling.place);
    Component& component = *filling.component;
    from = component.node;
    const ComponentType& type = component.Type();
    for (const auto& [name, value] : filling.json->items()) {
        if (name == "type") continue;
        if (name == "enabled") {
            Step member(*this, name);
            component.SetEnabled(Take(value, component.IsEnabled()));
        } else {
            ReadField(type.FieldsOf(component), type.Fields(), name, value);
        }
    }
}

void TemplateReader::ReadObjectReference(void* field, const ValueType& type, const Json& json) {
    if (json.is_null()) return void(type.setObject(field, nullptr));
    if (!json.is_string()) return Expected("the path of a node", json);

    Reference reference(json.get_ref<const std::string&>());
    Node* node = FindNode(reference.node);
    // FindNode has already reported a missing node, and the field is left alone. If only a node is
    // named, the field is offered the node itself first, then its components in turn.
    if (!node || (reference.component.empty() && type.setObject(field, node))) return;
    for (Component* component : node->Components()) {
        if (!reference.component.empty() && component->Type().Name() != reference.component) continue;
        // Trying and setting are one step: for number 2 the first that fits is stored too, then
        // replaced by the second. If there are too few, the field is cleared below.
        if (type.setObject(field, component) && --reference.number == 0) return;
    }
    type.setObject(field, nullptr);
    Report(fmt::format("{} has no component that fits here", node->Path()));
}

void TemplateReader::ListNodes(Node& node) {
    // The keys are views of the names, so no node may be renamed once it is listed.
    nodes.emplace(node.Name(), &node);
    for (Node* child : node.Children()) ListNodes(*child);
}

Node* TemplateReader::FindNode(std::string_view path) {
    if (path == ".") return from;
    if (path == "/") return made.root;
    // A path that leads down from the node itself wins without any comparison.
    if (Node* child = from->Find(path)) return child;

    Node* nearest = nullptr;
    if (path.starts_with('/')) {
        nearest = made.root->Find(path.substr(1));
    } else {
        // Pairs compare by the first number, then the second: a deeper shared ancestor is nearer,
        // and among equals the higher node wins. So {2, -3} beats {2, -4}, and both beat {1, -2}.
        // The start value loses to all, since a shared depth is at least 0.
        std::pair<int, int> nearness{-1, 0};
        bool isUnique = true;
        auto [begin, end] = nodes.equal_range(path.substr(path.rfind('/') + 1));
        for (auto candidate = begin; candidate != end; ++candidate) {
            if (!PathEndsWith(candidate->second, path)) continue;
            std::pair<int, int> found{SharedDepth(candidate->second, from), -DepthOf(candidate->second)};
            if (found < nearness) continue;
            // A tie makes the result ambiguous, but a nearer node found later settles it again.
            isUnique = found > nearness;
            nearest = candidate->second;
            nearness = found;
        }
        // Returns here so that the failure isn't reported a second time as a missing node.
        if (!isUnique) return Report(fmt::format("\"{}\" may be one of several nodes: say more of its path", path)), nullptr;
    }
    if (!nearest) Report(fmt::format("there is no node \"{}\"", path));
    return nearest;
}

}  // namespace engine
