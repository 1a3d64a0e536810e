// OpenURLiOS: the panel that shows a page of the web inside of the game. Nothing here can show one, so it closes itself as soon
// as it has a page.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "game/foundation/Namespace.h"

namespace game {

class OpenURLiOS final : public Component {
public:
    Ref<Canvas> WebViewCanvas;
    Ref<Rectangle> WebView, TopRect, LoadingImage;
    std::string pageToLoad, currentPage;
    float webViewHeight = 0;  // before it was fitted to the screen
    FIELDS(WebViewCanvas, WebView, TopRect, LoadingImage, pageToLoad)
    OPERATIONS(CloseWebViewTapped)

    static inline std::function<void(int)> closeCallback;

    void SetPageToLoad(const std::string& url) { pageToLoad = url; }
    bool IsLoadingPage() const { return false; }
    void CloseWebView(std::function<void(int)> callback);
    void CloseWebViewTapped();

    void OnStart() override;
    void OnUpdate() override;

private:
    void OpenPage();
    // Below the top of the safe area, or all of it.
    void FitSafeArea(Rectangle* rect, bool keepSides);
};

}  // namespace game
