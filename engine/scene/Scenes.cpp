/*
 * Queues scene loads and carries them out one at a time in Advance. Load and LoadAsync differ only
 * in a flag that goes to the reader and decides whether Advance may go on to the next load in the
 * same call. ReadWith has to come before the first Advance that finds a load, since calling an
 * empty std::function throws.
 */
#include "engine/scene/Scenes.h"

#include <deque>

#include "engine/core/Log.h"
#include "engine/scene/NodeCopier.h"
#include "engine/scene/WorldState.h"

namespace engine {

namespace {

std::string current;
std::deque<std::shared_ptr<SceneLoad>> loads;
Scenes::Reader reader;

}  // namespace

void Scenes::ReadWith(Reader value) {
    reader = std::move(value);
}

const std::string& Scenes::Current() {
    return current;
}

std::shared_ptr<SceneLoad> Scenes::Load(std::string_view path) {
    return Ask(path, true);
}

std::shared_ptr<SceneLoad> Scenes::LoadAsync(std::string_view path) {
    return Ask(path, false);
}

std::shared_ptr<SceneLoad> Scenes::Ask(std::string_view path, bool atOnce) {
    auto load = std::make_shared<SceneLoad>();
    load->path = path;
    load->atOnce = atOnce;
    loads.push_back(load);
    return load;
}

void Scenes::Advance() {
    while (!loads.empty()) {
        std::shared_ptr<SceneLoad> load = loads.front();
        if (!load->wasRead) {
            if (!load->pending) load->pending = reader(load->path, load->atOnce);
            if (!load->pending(load->scene)) return;
            load->wasRead = true;
            load->pending = nullptr;
            load->progress = 0.9f;
        }
        // A load that waits for activation holds up those behind it. One without a scene passes,
        // and fails below.
        if (load->scene && !load->allowActivation) return;

        // Leaves the queue before Open, whose hooks may ask for further loads.
        loads.pop_front();
        load->done = true;
        if (!load->scene) {
            load->failed = true;
            Log::Error("there is no scene {}", load->path);
            continue;
        }
        load->progress = 1;
        current = load->path;
        Open(*load->scene);
        load->scene = nullptr;
        if (!load->atOnce) return;
    }
}

void Scenes::Open(const Template& scene) {
    World::EndScene(false);
    if (scene.root->Children().empty()) return;
    NodeCopier copier(nullptr);
    // One copier takes all top nodes, so references between them are redirected too, and no hook
    // of activation runs before the last node is there.
    for (Node* node : scene.root->Children()) copier.Copy(node);
    copier.Finish();
}

}  // namespace engine
