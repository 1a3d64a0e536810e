// Scenes: one is open, beside the nodes that survive. Every load replaces it: the old nodes end, then the new ones
// get their hooks.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Template.h"

namespace engine {

// A load under way. Progress climbs to 0.9 and stays there until activation is allowed.
class SceneLoad {
public:
    float Progress() const { return progress; }
    // True in the frame after the change, or when the load failed.
    bool IsDone() const { return done; }
    bool HasFailed() const { return failed; }

    bool allowActivation = true;

private:
    friend class Scenes;
    std::string path;
    std::function<bool(std::shared_ptr<Template>&)> pending;
    std::shared_ptr<Template> scene;
    float progress = 0;
    bool atOnce = false, wasRead = false, done = false, failed = false;
};

class Scenes {
public:
    // Carried out at the end of the frame. A missing scene is an error line, and the open one stays.
    static std::shared_ptr<SceneLoad> Load(std::string_view path);
    // As soon as it is read and activation is allowed. Loads run one at a time, in the order asked.
    static std::shared_ptr<SceneLoad> LoadAsync(std::string_view path);
    // The path of the open scene, empty at first.
    static const std::string& Current();

    // How scenes are read: starts reading a path, and gives a question that is asked each frame. It answers true
    // once the read has ended, with the scene or none. A scene is a template whose root only holds its nodes.
    // With `atOnce` the first answer must be true.
    using Pending = std::function<bool(std::shared_ptr<Template>& scene)>;
    using Reader = std::function<Pending(const std::string& path, bool atOnce)>;
    static void ReadWith(Reader reader);

private:
    friend class Frame;
    static std::shared_ptr<SceneLoad> Ask(std::string_view path, bool atOnce);
    static void Advance();  // at the end of each frame
    static void Open(const Template& scene);
};

}  // namespace engine
