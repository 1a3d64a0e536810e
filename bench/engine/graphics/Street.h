// A street of the first site, as a run shows it: track, houses, obstacles, coins and the runner.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Template.h"

class Street {
public:
    // Opens the window too, without a display.
    Street(int width, int height);

    engine::Camera* camera;
    engine::Node* runner;
    std::vector<engine::Node*> coins;

private:
    void Shade(float x, float y, float z, float width, float length);
    void Put(const char* name, float x, float z, float width, float length, float tall = 0.5f, float yaw = -1);
    engine::Node* Place(const char* name, float x, float y, float z, float yaw = 0);

    std::shared_ptr<engine::Template> street;
    std::shared_ptr<engine::Material> shadow, sky;
};
