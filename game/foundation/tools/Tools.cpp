#include "game/foundation/tools/Tools.h"

#include "engine/graphics/DebugLines.h"
#include "engine/platform/Application.h"
#include "game/foundation/tools/CurveMath.h"

namespace game {

const std::string& Tools::getPersistentDataPath() {
    return Application::PersistentFolder();
}

Routine Tools::CheckInternetConnection(std::function<void(bool)> callback) {
    callback(Application::HasNetwork());
    co_return;
}

void Tools::debugDrawCircle(const Vector3& center, float radius, float duration) {
    constexpr int sides = 8;
    auto corner = [&](int i) {
        Vector3 onPlane = CurveMath::RotatedPoint(radius, 0, glm::radians(360.0f / sides) * static_cast<float>(i));
        return center + Vector3(onPlane.x, 0, onPlane.y);
    };
    for (int i = 0; i < sides; i++) DebugLines::Draw(corner(i), corner(i + 1), {1, 0, 0, 1}, duration);
}

}  // namespace game
