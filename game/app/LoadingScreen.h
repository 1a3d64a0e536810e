// LoadingScreen: what covers the scene while it changes or the run has to wait.
//
// It can darken the picture, at once or slowly; take all touches while the game waits for something; and tell the player
// that content takes long to load.
#pragma once

#include "engine/core/Enum.h"
#include "engine/scene/Node.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/foundation/Namespace.h"

namespace game {

class BundleAssetLoad;

// What the run waits for.
ENGINE_ENUM(LoadingScreenReason, int32_t, None, SuperHeroWaitBlocksToActivate, HeightChangePreChangeSite,
            HeightChangeChangeSiteOngoing, NotEnoughDistanceAvailable, HeightChangeNotEnoughDistance, SuperHeroWaitJob,
            TeleportWaitBlocksToActivateBegin, TeleportWaitBlocksToActivateEnd)

class LoadingScreenBase : public Component {
public:
    static inline Ref<LoadingScreenBase> _instance;

    // ---- the dark picture
    void ShowScreenDarkenImmediate(bool visible, const Color& color = {0, 0, 0, 1});
    // Begins at the colour that is seen already, if any. Without a duration the end is there at once.
    void LerpScreenDarken(bool hideWhenDone, float duration, const Color& from, const Color& to);
    void LerpScreenDarkenTransparentToBlack(float duration, bool hideWhenDone) {
        LerpScreenDarken(hideWhenDone, duration, {0, 0, 0, 0}, {0, 0, 0, 1});
    }
    void LerpScreenDarkenBlackToTransparent(float duration, bool hideWhenDone) {
        LerpScreenDarken(hideWhenDone, duration, {0, 0, 0, 1}, {0, 0, 0, 0});
    }
    bool LoadingScreenVisible() const { return LoadingCanvas && LoadingCanvas->IsActive(); }
    bool darkenLerpEnabled = false;  // while its colour changes
    void ShowWhirl(bool visible);    // in it, and as clearly as it; the next one begins without

    // ---- the screen that takes all touches
    void SetTransparentLoadingScreenVisible(bool visible, LoadingScreenReason reason);
    bool transparentLoadingScreenVisible = false;
    LoadingScreenReason loadingScreenReason = LoadingScreenReason::None;
    // Since when, in unscaled seconds and as a frame of the log.
    double transparentLoadingScreenTimeActivated = 0;
    double transparentLoadingScreenTimeLastDebug = 0;  // when it was described last; at first the same
    int transparentLoadingScreenFrameActivated = 0;
    // For the log, when it takes long.
    virtual std::string DescribeWait() const;

    // ---- the note about content that takes long
    void AsyncLoadStuck(const BundleAssetLoad& load);
    void StuckAsyncLoadFinished(const BundleAssetLoad& load);

    Ref<Node> LoadingCanvas;             // of the dark picture
    Ref<Image> darkenLerpImage;          // fills the screen
    Ref<CanvasGroup> whirl;              // the wind inside a gateway; may be missing
    Ref<Node> transparentLoadingScreen;  // takes the touches
    Ref<Node> errorMessageHolder;        // may be missing
    FIELDS(LoadingCanvas, darkenLerpImage, whirl, transparentLoadingScreen, errorMessageHolder)

    void OnCreate() override { _instance = this; }
    void OnUpdate() override;

private:
    void GoOnDarkening();
    void LetPauseMenuThrough();
    void HurryOnInTheDark();

    Color darkenFrom, darkenTo;
    Vector4 darkenSpeed{0};  // of each channel, a second
    bool hideWhenDone = false;
    float blackSeconds = 0;  // since nothing else is seen
    bool hasStoppedTime = false;
    int stuckLoadCount = 0;
};

class LoadingScreen final : public LoadingScreenBase {
public:
    std::string DescribeWait() const override;
};

}  // namespace game
