/*
 * Writes the prefabs of a place as JSON text: lanes, grounds, sky, obstacles and props, each with
 * a path that carries place or theme and mostly a number. Run goes through the site's lists in
 * their order and gathers the files in made; small helpers return fragments of JSON that the
 * larger ones join. Meshes are looked up by name through FindMesh, and one that is missing ends
 * the work with an exception. Nothing is written to disk here.
 */
#include "tools/packer/track/TemplateMaker.h"

#include <stdexcept>

#include "game/config/enums/GlobalType.h"

namespace packer {

using namespace game;
using engine::Bounds;
using engine::NameOf;
using engine::Vector3;

namespace {

// Hundredths are enough for the templates and keep the text short: 1.2345 becomes 1.23.
std::string Text(const Vector3& value) {
    auto round = [](float number) { return std::round(number * 100) / 100; };
    return fmt::format("[{}, {}, {}]", round(value.x), round(value.y), round(value.z));
}

// "Obstacle_H2W3g" is 2 layers high and 3 lanes wide, with a gap below.
struct LaneSize {
    // Searching starts at the underscore, so letters in the word before it don't count.
    // "Obstacle_H2W3g" gives height 2, width 3 and a gap; a letter that is absent gives 1. Only
    // one digit is read. In a name with "_LH" the height is still found, as the H follows the L.
    explicit LaneSize(const std::string& type) {
        auto digitBehind = [&](char letter) {
            size_t found = type.find(letter, type.find('_'));
            return found == std::string::npos ? 1 : type[found + 1] - '0';
        };
        height = digitBehind('H'), width = digitBehind('W');
        hasGap = type.ends_with('g');
        isLong = type.find("_LH") != std::string::npos;
    }
    int height, width;
    bool hasGap, isLong;
};

class Maker {
public:
    Maker(const SiteSource& site, const std::vector<Design>& designs, const MeshSizes& meshes)
        : site(site), designs(designs), meshes(meshes) {}

    std::vector<MadeFile> Run() {
        // The theme is what stands before the first underscore, or the whole name if there is
        // none.
        const std::string name = NameOf(site.site), theme = name.substr(0, name.find('_'));
        int number = 0;
        for (const SiteSource::LanePart& part : site.lanes)
            Add(fmt::format("LaneParts/{}/{:02}", name, ++number), LanePart(part));
        // The count goes on from the lanes, so the mark takes the number behind the last of them.
        if (!site.mark.empty()) Add(fmt::format("LaneParts/{}/{:02}", name, ++number), LanePart({.mesh = site.mark}));
        number = 0;
        for (const std::string& ground : site.grounds)
            Add(fmt::format("Terrains/{}/{}/{:02}", theme, name, ++number),
                fmt::format(R"({{ "components": [{}] }})", Renderer({.mesh = ground})));
        Add("Skies/" + name, fmt::format(R"({{ "components": [{}] }})", Renderer({.mesh = "sky"})));
        std::map<LaneObjectType, int> numbers;
        // Each type counts for itself: two obstacles of one type become 01 and 02, and the first
        // of another type is 01 again.
        for (const SiteSource::Obstacle& obstacle : site.obstacles)
            Add(fmt::format("LaneObjects/Obstacles/{}/{}/{}/{:02}", theme, name, NameOf(obstacle.type), ++numbers[obstacle.type]),
                Obstacle(obstacle));
        // The path holds only theme and type, without a number, so a second prop of the same type
        // would get the same path.
        for (const SiteSource::Prop& prop : site.props)
            Add(fmt::format("LaneObjects/Props/{}/{}", theme, NameOf(prop.type)), Prop(prop));
        return std::move(made);
    }

private:
    void Add(const std::string& path, const std::string& text) { made.push_back({"Prefabs/" + path + ".prefab", text + "\n"}); }

    // The pair holds the path as it goes into a template and the size of the mesh. It refers into
    // meshes, so nothing is copied.
    const MeshSizes::value_type& Find(const std::string& mesh) const {
        if (const auto* found = FindMesh(site, meshes, mesh)) return *found;
        throw std::runtime_error(fmt::format("there is no mesh \"{}\"", mesh));
    }
    const std::string& PathOf(const std::string& mesh) const { return Find(mesh).first; }
    const Bounds& SizeOf(const std::string& mesh) const { return Find(mesh).second; }

    std::string Renderer(const SiteSource::Part& part) const {
        // The order matters: a part that both sways and is clear gets the swaying material.
        const char* material = part.sways     ? R"(, "materials": ["Materials/Swaying.asset"])"
                               : part.isClear ? R"(, "materials": ["Materials/Shadow.asset"])"
                                              : "";
        return fmt::format(R"({{ "type": "MeshRenderer", "mesh": "{}"{} }})", PathOf(part.mesh), material);
    }

    static std::string Base(const std::string& name) {
        return fmt::format(R"("base": "Prefabs/LaneObjects/Pieces/{}.prefab")", name);
    }

    std::string LanePart(const SiteSource::LanePart& part) const {
        std::string begin, end;
        if (!part.base.empty()) begin = Base(part.base) + ", ";
        if (!part.below.empty())
            end = fmt::format(R"(, "changes": {{ "Lane:MeshRenderer": {{ "mesh": "{}" }} }})", PathOf(part.below));
        return fmt::format(R"({{ {}"components": [{}]{} }})", begin, Renderer({.mesh = part.mesh}), end);
    }

    // It falls away from the sun: to the right and ahead.
    static std::string ShadowPlace(const Bounds& size, float farthest = 2, float height = 0.02f) {
        const Vector3 half = size.Size() * 0.5f, middle = size.Center();
        // Half the height, but no more than farthest, sets how far the shadow is shifted. A box 3
        // high gives 1.5, so 0.75 to the right and 1.05 ahead; one 10 high is held at 2, so 1 and
        // 1.4.
        const float tall = std::min(size.max.y * 0.5f, farthest);
        return fmt::format(R"("position": {}, "scale": {})", Text({middle.x + tall * 0.5f, height, middle.z + tall * 0.7f}),
                           Text({half.x * 1.25f, 1, half.z * 1.25f}));
    }

    // What the shadow of scenery touches. A post has only its pole there, whatever it holds over the road.
    Bounds FootOf(const std::string& mesh) const {
        constexpr float Thin = 0.4f;
        const Bounds size = SizeOf(mesh);
        const Vector3 half = size.Size() * 0.5f, middle = size.Center();
        const float narrow = std::min(half.x, half.z), wide = std::max(half.x, half.z);
        // A cloth 0.2 thick that reaches from z = 0 to 2 has its middle at 1, beyond 0.7 of its
        // half of 1, and counts as a flag.
        const bool isFlag = narrow < Thin && std::abs(middle.z) > 0.7f * half.z;  // it flies to one side of its pole
        // The pole is taken to stand at the origin of the mesh, so the foot is a square around it,
        // not around the middle of the box. Something 5 high with a larger half of 1 is such a
        // post, as 5 > 4.
        if (isFlag || size.max.y > 4 * wide) return {{-narrow, size.min.y, -narrow}, {narrow, size.max.y, narrow}};
        // A board 3 wide and 0.1 thick has halves of 1.5 and 0.05. The least is 0.4, as 1.5 * 0.35
        // = 0.525 is more, so its foot becomes 0.8 thick. Small things get a smaller least, and no
        // half shrinks.
        const float least = std::min(wide * 0.35f, Thin);  // even a board throws one that is seen
        const float x = std::max(half.x, least), z = std::max(half.z, least);
        return {{middle.x - x, size.min.y, middle.z - z}, {middle.x + x, size.max.y, middle.z + z}};
    }

    // The outer node lies below the foot's middle: it is turned back where the prop is turned.
    std::string SceneryShadow(const std::string& mesh) const {
        const Bounds foot = FootOf(mesh);
        const Vector3 middle(foot.Center().x, 0, foot.Center().z);
        // Half the narrower side limits both the shift and the height of the shadow: 0.4 puts it
        // at 0.044, and from 2.5 on it stays at 0.17.
        const float thin = std::min(foot.Size().x, foot.Size().z) * 0.5f;
        // A large one reaches to where the ground rises.
        const std::string place =
            ShadowPlace({foot.min - middle, foot.max - middle}, std::min(thin, 2.0f), 0.02f + 0.06f * std::min(thin, 2.5f));
        return fmt::format(
            R"({{ "name": "Shadow", "position": {}, "children": [{{ "name": "Disc", {}, "components": [{{ "type": "MeshRenderer", "mesh": "{}", "materials": ["Materials/Shadow.asset"] }}] }}] }})",
            Text(middle), place, PathOf("shadow"));
    }

    std::string Obstacle(const SiteSource::Obstacle& obstacle) const {
        if (obstacle.type == LaneObjectType::Obstacle_Trigger) return Trigger(obstacle);
        const LaneSize size(NameOf(obstacle.type));
        const std::string mesh = fmt::format(R"("Graphics:MeshRenderer": {{ "mesh": "{}"{} }})", PathOf(obstacle.mesh),
                                             size.hasGap ? R"(, "materials": ["Materials/Gate.asset"])" : "");
        // With a template of its own only the mesh is exchanged; size, reaction, shadow and
        // collider are then left to that template.
        if (!obstacle.base.empty()) return fmt::format(R"({{ {}, "changes": {{ {} }} }})", Base(obstacle.base), mesh);
        std::string lane = fmt::format(R"("ObjectType": "{}", "LaneObjectHeight": "{}")", NameOf(obstacle.type),
                                       size.height == 1 ? "OneLayer" : "TwoLayers");
        if (size.width > 1) lane += fmt::format(R"(, "LaneObjectWidth": {})", size.width);
        if (size.hasGap) lane += R"(, "HoleSize": "OneLayer")";
        if (size.isLong) lane += R"(, "destroyType": "Indestructible")";
        std::string graphics;
        // Reactions are found by mesh and not by type, so two obstacles of one type can react
        // differently.
        if (auto reaction = std::ranges::find(site.reactions, obstacle.mesh, &SiteSource::Reaction::mesh);
            reaction != site.reactions.end()) {
            lane += fmt::format(
                R"(, "ObstacleEffectType": "{}", "ParticleEffect": "{}", "SoundEffectOnReact": "{}", "MinimumReactDist": {}, "TriggeredOnce": true, "EffectAnimator": "Graphics")",
                NameOf(reaction->effect), NameOf(reaction->particles), NameOf(reaction->sound), reaction->distance);
            graphics = R"(
    "Graphics": { "components": [{ "type": "StateMachine", "controller": "Animations/Obstacles/Obstacle.asset" }] },)";
        }
        // The collider of a long obstacle starts at its origin and reaches ahead: a length of 12
        // gives the middle 6 and spans 0 to 12. Any other is centred, so a length of 1 spans -0.5
        // to 0.5.
        return fmt::format(R"({{ {}, "components": [{{ "type": "LaneObject", {} }}], "changes": {{{}
    {},
    "Graphics/Shadow": {{ {} }},
    "Collider:BoxCollider": {{ "center": [0, 0, {}], "size": [1, 1, {}] }} }} }})",
                           Base("Obstacle"), lane, graphics, mesh, ShadowPlace(SizeOf(obstacle.mesh)),
                           size.isLong ? obstacle.length / 2 : 0, obstacle.length);
    }

    std::string Trigger(const SiteSource::Obstacle& trigger) const {
        std::string changes;
        if (engine::Parse<GlobalType>(trigger.name)) {
            std::string target;
            // A trigger has one template for all designs of the place, so it can hold one target.
            // If several designs name one, the last in the list counts.
            for (const Design& design : designs)  // where a slope leads to
                if (std::ranges::find(design.triggers, trigger.name) != design.triggers.end() && design.target != SiteId::None)
                    target = fmt::format(R"(, "TargetSite": "{}")", NameOf(design.target));
            changes =
                fmt::format(R"(, "changes": {{ "Trigger:LevelTrigger": {{ "GlobalType": "{}"{} }} }})", trigger.name, target);
        }
        return fmt::format("{{ {}{} }}", Base(trigger.base), changes);
    }

    std::string Prop(const SiteSource::Prop& prop) const {
        std::string children;
        auto add = [&](const std::string& child) { children += (children.empty() ? "" : ",\n    ") + child; };
        const Bounds& size = SizeOf(prop.mesh);
        // What hangs or spans the road has none.
        const bool hasShadow = !prop.isClear && prop.position.y + size.min.y < 0.5f && size.Size().x < 9;
        // The node is named "Shadow", and the field of the same name further down refers to it, so
        // both must change together.
        if (hasShadow) add(SceneryShadow(prop.mesh));
        std::vector<SiteSource::Part> parts = prop.parts;
        // The clip moves to a child, and the root stays without a renderer, so the movement
        // doesn't overwrite the place that the block gives it. The child's position is zero
        // because Scenery.cpp already adds the prop's own height when it places the root; kept
        // here, it would count twice.
        if (!prop.clip.empty()) {  // the block places the root
            parts.push_back(prop);
            parts.back().position = Vector3(0);
        }
        for (const SiteSource::Part& part : parts) {
            const std::string moves =
                part.clip.empty()
                    ? ""
                    : fmt::format(R"(, {{ "type": "ClipPlayer", "clip": "Animations/Scenery/{}.asset", "playOnEnable": true }})",
                                  part.clip);
            add(fmt::format(R"({{ "name": "{}", "position": {}, "components": [{}{}] }})", part.mesh, Text(part.position),
                            Renderer(part), moves));
        }
        std::string fields = R"("type": "Prop")";
        if (hasShadow) fields += R"(, "Shadow": "Shadow")";
        const std::string renderer = prop.clip.empty() ? ", " + Renderer(prop) : "";
        return fmt::format(R"({{ "components": [{{ {} }}{}], "children": [{}] }})", fields, renderer, children);
    }

    const SiteSource& site;
    const std::vector<Design>& designs;
    const MeshSizes& meshes;
    std::vector<MadeFile> made;
};

}  // namespace

// The models are asked in the order of Models(), so a place's own mesh hides a shared one of the
// same name. Gives null if none has it. The pointer leads into meshes and must not outlive it.
const MeshSizes::value_type* FindMesh(const SiteSource& site, const MeshSizes& meshes, const std::string& mesh) {
    for (const std::string& model : site.Models())
        if (auto found = meshes.find(fmt::format("Models/{}.glb#{}", model, mesh)); found != meshes.end()) return &*found;
    return nullptr;
}

std::vector<MadeFile> MakeTemplates(const SiteSource& site, const std::vector<Design>& designs, const MeshSizes& meshes) {
    return Maker(site, designs, meshes).Run();
}

// No sizes come in here, so the path of the mesh is put together without a lookup, and its name
// must be one from pickups.glb. The file is always 01, so each type should be listed once.
std::vector<MadeFile> MakePickups(const SiteSource& every) {
    std::vector<MadeFile> made;
    for (const SiteSource::Pickup& pickup : every.pickups)
        made.push_back({fmt::format("Prefabs/LaneObjects/Collectables/{}/01.prefab", NameOf(pickup.type)),
                        fmt::format(R"({{ "base": "Prefabs/LaneObjects/Pieces/Pickup.prefab",
  "components": [{{ "type": "LaneObject", "ObjectType": "{0}", "SoundEffect": "{2}" }},
    {{ "type": "Collectable", "CollectableType": "{0}" }}],
  "changes": {{ "Graphics:MeshRenderer": {{ "mesh": "Models/pickups.glb#{1}" }} }} }}
)",
                                    NameOf(pickup.type), pickup.mesh, NameOf(pickup.sound))});
    return made;
}

}  // namespace packer
