/*
 * Fits the web view below the top of the safe area at the start, then destroys its own node on the
 * first update that finds a page waiting.
 */
#include "game/sdk/OpenURLiOS.h"

#include "engine/platform/Window.h"
#include "game/foundation/tools/SceneTools.h"

namespace game {

void OpenURLiOS::OnStart() {
    FitSafeArea(WebView.Get(), true);
}

void OpenURLiOS::FitSafeArea(Rectangle* rect, bool keepSides) {
    if (!rect) return;
    webViewHeight = rect->Height();
    // Without a window there is no size to divide by, so the anchors stay as they were.
    if (!Window::IsOpen()) return;
    const Window::Area safe = Window::SafeArea();
    const Vector2 window(Window::Width(), Window::Height());
    const Vector2 from = safe.position / window, to = (safe.position + safe.size) / window;
    // With keepSides only the top edge moves: a safe area from 100 to 1900 in a window 2000 high
    // puts it at 0.95.
    rect->SetAnchors(keepSides ? rect->AnchorMin() : from, {keepSides ? rect->AnchorMax().x : to.x, to.y});
}

void OpenURLiOS::OnUpdate() {
    if (pageToLoad != currentPage) OpenPage();
    if (LoadingImage) LoadingImage->node->SetActive(false);
}

void OpenURLiOS::OpenPage() {
    currentPage = pageToLoad;
    CloseWebViewTapped();
}

void OpenURLiOS::CloseWebView(std::function<void(int)> callback) {
    closeCallback = std::move(callback);
    CloseWebViewTapped();
}

void OpenURLiOS::CloseWebViewTapped() {
    SceneTools::Destroy(node);
}

}  // namespace game
