// CutsceneCameraController: the cameras of the flight's cutscene, and the pictures behind it. It waits hidden; the timeline
// of the scene calls its operations.
#pragma once

#include <memory>
#include <vector>

#include "engine/animation/CameraFraming.h"
#include "engine/animation/Director.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/foundation/Namespace.h"

namespace game {

class CutsceneCameraController final : public Component {
public:
    Ref<Node> cutsceneCamera;                         // with the camera that draws
    Ref<VirtualCamera> virtualCamOne, virtualCamTwo;  // they frame the runner
    Ref<Director> TimelineDirector;
    Ref<MeshRenderer> BGEffectRenderer;
    std::vector<std::shared_ptr<Texture>> BGImages;
    FIELDS(cutsceneCamera, virtualCamOne, virtualCamTwo, TimelineDirector, BGEffectRenderer, BGImages)
    OPERATIONS(ActivateSuperHeroCutScene, ChangeCamera, CameraTwoFollow, FlipCamera, ChangeBGImage, EndSuperHeroCutScene)

    // Does nothing while the second view is on.
    void ActivateSuperHeroCutScene();
    // To the second view, with the runner at its upper edge; two seconds later it follows him.
    void ChangeCamera();
    void CameraTwoFollow();
    // The runner comes down in the picture.
    void FlipCamera();
    // The next one.
    void ChangeBGImage();
    void EndSuperHeroCutScene();

    void OnCreate() override;
    void OnStart() override { node->SetActive(false); }

private:
    static void Follow(const Ref<VirtualCamera>& camera);
    void SetScreenY(float value) const;

    std::shared_ptr<Material> BGEffectMat;
    size_t bgImageIndex = 0;
};

}  // namespace game
