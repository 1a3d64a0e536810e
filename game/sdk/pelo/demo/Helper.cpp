/*
 * Creates the game's texts from the bundled translations and loads English, unless texts are there
 * already.
 */
#include "game/sdk/pelo/demo/Helper.h"

#include "engine/assets/TextAsset.h"
#include "engine/scene/World.h"
#include "game/foundation/ResLoadBase.h"
#include "game/texts/LocalizationTexts.h"

namespace game::PeloSDK {

void Helper::OnCreate() {
    // Takes away only this component, not the node it sits on.
    if (instance) return Destroy(this);
    instance = this;
    World::Persist(node);
    if (LocalizationTexts::instance) return;
    // Without the file the texts are created from an empty string.
    const auto table = ResLoadBase::LoadBundleAsset<TextAsset>("XFiles/translations", ".txt", 0);
    LocalizationTexts::Create(table ? table->text : "").LoadLang("English");
}

}  // namespace game::PeloSDK
