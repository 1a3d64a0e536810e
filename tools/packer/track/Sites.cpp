/*
 * Makes the files of each place from its .site and .track sources. MakeSites lists the sources and
 * lets one Maker, which has read the movement settings and Every.site once, work through them. For
 * each place Make lays the place's own file over a copy of the shared one, measures the meshes of
 * its props, and joins all that the result depends on into one text. This goes to MadeFiles
 * together with the function that reads and checks the drawings and writes templates, blocks and
 * transitions. Errors travel as exceptions up to MakeSites, which logs them.
 */
#include "tools/packer/track/Sites.h"

#include <fmt/ranges.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/assets/ContentReader.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Application.h"
#include "game/config/enums/BlockId.h"
#include "game/config/enums/TextId.h"
#include "tools/packer/BundleWriter.h"
#include "tools/packer/track/BlockMaker.h"
#include "tools/packer/track/DesignCheck.h"
#include "tools/packer/track/FieldText.h"
#include "tools/packer/track/RunnerSearch.h"
#include "tools/packer/track/TemplateMaker.h"

namespace packer {

using namespace game;
namespace files = std::filesystem;

namespace {

// It leads the texts of both MakeShared and Make, so raising it changes them for the pickups and
// for all places.
constexpr std::string_view MadeWithVersion = "14";  // raise it when the same files become something else

std::string Read(const files::path& file) {
    std::string bytes;
    if (!engine::ReadFile(file, bytes)) throw std::runtime_error(fmt::format("{}: can't be read", file.string()));
    return bytes;
}

// Reads on top of what site already holds, so it must first be filled with the shared values where
// those should remain.
void ReadSource(SiteSource& site, const files::path& file, const std::string& text) {
    engine::AssetFile asset{file.filename(), text, file};
    engine::ContentReader(asset).ReadRecord(&site, engine::RecordTypeOf<SiteSource>(), engine::ParseJson(text));
}

// A design in each line, with its idea above.
std::string Library(const SiteSource& site, const std::vector<Design>& designs, const GeneralConfigsAsset& configuration,
                    bool areTransitions) {
    std::string text;
    for (const Design& design : designs) {
        if (design.IsTransition() != areTransitions) continue;
        BlockTemplate block = MakeBlock(site, design, configuration);
        // The idea becomes a // line inside the JSON, so it must not contain a line break. The
        // separator depends on text, not on the position, because designs of the other kind are
        // skipped.
        text += fmt::format("{}// {}\n{}", text.empty() ? "" : ",\n", design.idea, FieldText(block));
    }
    return fmt::format("{{ \"type\": \"BlockInfo\", \"Blocks\": [\n{}\n] }}\n", text);
}

std::string Template(const SiteSource& site) {
    auto text = [](const engine::Color& color) { return fmt::format("[{}, {}, {}]", color.r, color.g, color.b); };
    std::string effects;
    for (EffectId effect : site.UsedEffects)
        effects += fmt::format(R"({}{{ "Effect": "{}", "NeededPoolSize": 1 }})", effects.empty() ? "" : ", ", NameOf(effect));
    // {0} is the place's name. The two paths built from it must stay the same as those under which
    // MakeFiles stores the libraries.
    return fmt::format(R"({{ "type": "SiteTemplate", "site": "{0}",
  "LevelBlockInfo": "XFiles/Sites/{0}Blocks.asset", "TransitionBlocks": "XFiles/Sites/{0}Transitions.asset",
  "BlockOffsetAfterJunction": [15, 0, 15], "LanePartMirrorOverrideIndexes": [2, 1, 0], "startingHeight": {1},
  "FogColor": {2}, "FogDistance": 70, "FogDensity": 0.07, "TopLightColor": {3}, "BottomLightColor": {4},
  "UsedEffects": [{5}] }}
)",
                       NameOf(site.site), site.startingHeight, text(site.FogColor), text(site.TopLightColor),
                       text(site.BottomLightColor), effects);
}

class Maker {
public:
    Maker(const files::path& content, MadeFiles& made)
        : folder(content / "sites"), models(content / "bundleresources/Models"), made(made) {
        const files::path file = content / "bundleconfig/XFiles/GeneralConfigs.asset";
        engine::OverwriteFromJson(configuration, Read(file));
        const RunnerMoves slow(configuration, 1), fast(configuration, 2);
        // Of the second level only the speed is written down; the other measures come from the
        // first.
        movement = fmt::format("{} {} {} {} {} {} {} {} {}", configuration.SpeedIncreaseSteps, slow.speed, fast.speed,
                               slow.laneChange, slow.jump, slow.slide, slow.getDown, slow.jumpHeight, slow.layer);
        shared = Read(folder / "Every.site");
        ReadSource(every, folder / "Every.site", shared);
    }

    std::vector<MadeFiles::Kept> MakeShared() const {
        return made.Get(fmt::format("{} {}", MadeWithVersion, shared), [&] { return MakePickups(every); });
    }

    std::vector<MadeFiles::Kept> Make(const files::path& file) {
        files::path drawings = file;
        drawings.replace_extension(".track");
        // A copy, so that the lists of one place don't reach the next. The id is set from the
        // file's name, as site isn't among the fields that a file can fill.
        SiteSource site = every;
        std::optional<SiteId> id = engine::Parse<SiteId>(file.stem().string());
        if (!id) throw std::runtime_error(fmt::format("{}: there is no such site", file.string()));
        site.site = *id;
        const std::string pieces = Read(file), track = Read(drawings);
        ReadSource(site, file, pieces);

        // Whatever the function below reads must show in this text, or a change to it would leave
        // the text the same. Hence the hashes of the models are appended too, and a new input must
        // be added here.
        std::string source =
            fmt::format("{} {} {} {} {} {}", MadeWithVersion, file.stem().string(), movement, shared, pieces, track);
        MeshSizes meshes;
        for (const std::string& name : site.Models()) {
            const Model& model = ReadModel(name);
            source += model.hash;
            meshes.insert(model.meshes.begin(), model.meshes.end());
        }
        // A mesh that isn't found keeps the default size for now; Find in TemplateMaker.cpp throws
        // for it when the templates are made. Sizes must be set before the function below runs, as
        // RoomsOf in Scenery.cpp needs them.
        auto measure = [&](SiteSource::Part& part) {
            if (const auto* mesh = FindMesh(site, meshes, part.mesh)) part.size = mesh->second;
        };
        for (SiteSource::Prop& prop : site.props) {
            measure(prop);
            std::ranges::for_each(prop.parts, measure);
        }
        return made.Get(source, [&] {
            const std::vector<Design> designs = ReadDesigns(track, drawings);
            if (std::vector<std::string> mistakes = FindMistakes(site, designs, configuration, drawings); !mistakes.empty())
                throw std::runtime_error(fmt::format("{}", fmt::join(mistakes, "\n")));
            // Errors from in here, such as a missing mesh, don't tell the place, so its file is
            // put in front.
            try {
                return MakeFiles(site, designs, meshes);
            } catch (const std::exception& exception) {
                throw std::runtime_error(fmt::format("{}: {}", file.string(), exception.what()));
            }
        });
    }

private:
    struct Model {
        std::string hash;
        MeshSizes meshes;
    };

    // Once, however many places use it.
    const Model& ReadModel(const std::string& name) {
        auto [model, isNew] = known.try_emplace(name);
        if (isNew) {
            const std::string bytes = Read(models / (name + ".glb"));
            model->second.hash = HashOf(bytes).Text();
            // The key has the same form as the one that FindMesh puts together, and is also the
            // path written into the templates.
            for (const auto& [mesh, size] : ReadModelSizes(bytes))
                model->second.meshes[fmt::format("Models/{}.glb#{}", name, mesh)] = size;
        }
        return model->second;
    }

    std::vector<MadeFile> MakeFiles(const SiteSource& site, const std::vector<Design>& designs, const MeshSizes& meshes) const {
        // The templates come first: they look up the meshes of all props, so a missing one is
        // reported before any scenery is strewn by sizes that were never measured.
        std::vector<MadeFile> files = MakeTemplates(site, designs, meshes);
        const std::string path = "XFiles/Sites/" + NameOf(site.site);
        files.push_back({path + ".asset", Template(site)});
        files.push_back({path + "Blocks.asset", Library(site, designs, configuration, false)});
        files.push_back({path + "Transitions.asset", Library(site, designs, configuration, true)});
        return files;
    }

    files::path folder, models;
    MadeFiles& made;
    GeneralConfigsAsset configuration;
    std::string movement;  // what the drawings' check depends on
    std::string shared;
    SiteSource every;
    std::map<std::string, Model> known;
};

}  // namespace

std::vector<MadeFiles::Kept> MakeSites(const std::string& contentFolder, MadeFiles& made) {
    std::vector<MadeFiles::Kept> all;
    const files::path folder = files::path(contentFolder) / "sites";
    if (!files::exists(folder)) return all;
    std::vector<files::path> sources;
    for (const auto& entry : files::directory_iterator(folder))
        if (entry.path().extension() == ".site" && entry.path().stem() != "Every") sources.push_back(entry.path());
    // A directory is listed in no fixed order; sorting keeps the result and the log the same
    // everywhere.
    std::ranges::sort(sources);

    auto attempt = [&](auto make) {
        try {
            // If make throws, nothing of its files has been added yet, so a place comes whole or
            // not at all.
            for (MadeFiles::Kept& file : make()) all.push_back(std::move(file));
        } catch (const std::exception& exception) {
            engine::Log::Error("{}", exception.what());
        }
    };
    // Two levels: a failing place is logged by the inner attempt and the next one goes on, while a
    // Maker that can't be built ends the whole run with one line in the log. The pickups are added
    // behind the places.
    attempt([&] {
        Maker maker(contentFolder, made);
        for (const files::path& source : sources) attempt([&] { return maker.Make(source); });
        return maker.MakeShared();
    });
    return all;
}

}  // namespace packer
