#include "game/sdk/OpenURLiOS.h"

#include "engine/platform/Window.h"
#include "game/foundation/tools/SceneTools.h"

namespace game {

void OpenURLiOS::OnStart() {
    if (!WebView) return;
    webViewHeight = WebView->Height();
    if (!Window::IsOpen()) return;
    const Window::Area safe = Window::SafeArea();
    const float top = (safe.position.y + safe.size.y) / static_cast<float>(Window::Height());
    WebView->SetAnchors(WebView->AnchorMin(), {WebView->AnchorMax().x, top});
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
