/*
 * Gives access to the data folder, tests the connection over several frames, and draws a circle
 * for debugging.
 */
#include "game/foundation/tools/Tools.h"

#include "engine/graphics/DebugLines.h"
#include "engine/platform/Application.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/Preferences.h"
#include "game/foundation/tools/CurveMath.h"

namespace game {

const std::string& Tools::getPersistentDataPath() {
    return Application::PersistentFolder();
}

// A routine that waits frame by frame instead of blocking. The callback is called once, either at
// once without an address or when the request is done.
Routine Tools::CheckInternetConnection(std::function<void(bool)> callback) {
    HttpRequest request(Preferences::GetText("InternetCheckUrl"), HttpMethod::Head);
    if (request.address.empty()) {
        callback(false);
        co_return;
    }
    request.limit = 5;
    request.Start();
    while (!request.IsDone()) co_await NextFrame();
    // Any other status code counts as no connection.
    callback(request.reply.result == HttpResult::Done && request.reply.code == 200);
}

void Tools::debugDrawCircle(const Vector3& center, float radius, float duration) {
    constexpr int sides = 8;
    auto corner = [&](int i) {
        Vector3 onPlane = CurveMath::RotatedPoint(radius, 0, glm::radians(360.0f / sides) * static_cast<float>(i));
        // The corners are 45 degrees apart; the plane's y becomes z, and corner 8 meets corner 0
        // to close the ring.
        return center + Vector3(onPlane.x, 0, onPlane.y);
    };
    for (int i = 0; i < sides; i++) DebugLines::Draw(corner(i), corner(i + 1), {1, 0, 0, 1}, duration);
}

}  // namespace game
