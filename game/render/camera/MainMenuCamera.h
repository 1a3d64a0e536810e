// MainMenuCamera: the menu's scene as the rest of the game sees it: its view, its light, and the ground that goes with the
// characters into the run.
#pragma once

#include "engine/graphics/Light.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class MainMenuCamera final : public Component {
public:
    static inline Ref<MainMenuCamera> instance;

    Ref<Node> MenuCharacterController;  // with the MenuService
    Ref<Node> ZuzBase;                  // the ground
    float ZuzBaseZDepth = 0;            // how far it reaches ahead
    Ref<Light> MainMenuDirectionalLight;
    FIELDS(MenuCharacterController, ZuzBase, ZuzBaseZDepth, MainMenuDirectionalLight)

    // ---- for runs that begin in the menu
    static inline Vector4 MainMenuLightDir{0};
    static inline Color MainMenuLightColor, MainMenuAmbient;  // times their intensities
    static inline float ZuzBaseWorldPosFarZ = 0;
    void CaptureMenuLighting();

    // Looks at the menu. Without `show` the characters can't be seen.
    void ShowMenuCharacter(bool show);

    void OnCreate() override;
    void OnStart() override;
};

}  // namespace game
