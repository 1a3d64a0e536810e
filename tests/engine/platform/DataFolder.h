// An empty persistent folder for the length of a test.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/platform/Application.h"
#include "engine/platform/Preferences.h"

namespace engine {

class DataFolder {
public:
    DataFolder() {
        std::string pattern = (std::filesystem::temp_directory_path() / "data.XXXXXX").string();
        // mkdtemp writes the name it chose over the X's, so it needs a buffer of its own.
        path = mkdtemp(pattern.data());
        setenv("XDG_DATA_HOME", path.c_str(), true);
        Application::SetName("program", "1.2");
        Preferences::Reload();
    }
    // The variable still names the deleted folder; a test that nests a second DataFolder has to
    // set it back.
    ~DataFolder() { std::filesystem::remove_all(path); }
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    std::string path;
};

}  // namespace engine
