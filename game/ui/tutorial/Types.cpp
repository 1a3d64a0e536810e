/*
 * Makes the tutorial's asset kind and its components known to the engine by name. The name of the
 * asset is the one that its KindName returns, so the two must stay the same.
 */
#include "game/ui/tutorial/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/ui/tutorial/TutorialAsset.h"
#include "game/ui/tutorial/TutorialForCore.h"
#include "game/ui/tutorial/TutorialSystem.h"
#include "game/ui/tutorial/UiCanvas_Tutorial.h"

namespace game {

void RegisterTutorialTypes() {
    AssetKinds::Register<TutorialAsset>("TutorialAsset");
    ComponentType::Register<TutorialForCore>("TutorialForCore");
    ComponentType::Register<TutorialSystem>("TutorialSystem");
    ComponentType::Register<UiCanvas_Tutorial>("UiCanvas_Tutorial");
}

}  // namespace game
