// TemplateReader: builds the nodes of a template file, then fills their components, whose references may lead anywhere in
// the tree.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/ContentReader.h"
#include "engine/scene/Template.h"

namespace engine {

class TemplateReader final : public ContentReader {
public:
    TemplateReader(const AssetFile& file, Template& made) : ContentReader(file), made(made) {}

    void Read(const Json& json);

private:
    // A component whose fields are still to be read.
    struct Filling {
        Component* component;
        const Json* json;
        std::string place;
    };

    std::shared_ptr<Template> ReadBase(const Json& json);
    void ReadNode(Node& node, const Json& json);
    void ReadLayer(Node& node, const Json& json);
    void ReadComponents(Node& node, const Json& json);
    void ReadChildren(Node& node, const Json& json);
    void ReadChanges(Node& node, const Json& json);
    template <class T>
    T Take(const Json& json, T value);

    void Fill(const Filling& filling);
    void ReadObjectReference(void* field, const ValueType& type, const Json& json) override;
    void ListNodes(Node& node);
    Node* FindNode(std::string_view path);

    Template& made;
    std::vector<Filling> fillings;
    std::unordered_multimap<std::string_view, Node*> nodes;  // by name
    Node* from = nullptr;                                    // whose component is being filled
};

}  // namespace engine
