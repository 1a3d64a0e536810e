#include "game/render/ViewMatrixSetter.h"

#include "engine/graphics/ShaderValues.h"
#include "game/app/LevelService.h"
#include "game/app/MainBase.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

void ViewMatrixSetter::OnLateUpdate() {
    static const PropertyId viewMatrixId{"_ViewMatrixNoTranslate"};

    if (const Camera* camera = MainBase::ActiveCamera.Get()) {
        Vector3 alongZ{0, 0, camera->node->Position().z};
        ShaderValues::Global().SetMatrix(viewMatrixId, glm::translate(camera->WorldToCamera(), alongZ));
        if (LevelService::Get().IsInitialized()) LevelService::Get().BackgroundFollow();
    }
    if (ResLoadBase::_instance) ResLoadBase::_instance->LastUpdate();
}

}  // namespace game
