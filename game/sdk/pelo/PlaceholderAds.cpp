/*
 * On start, loads the template named by screens and instantiates it with its own node, provided
 * that GameSetting says TikTok; if the template can't be loaded, an error is logged and the game
 * goes on.
 */
#include "game/sdk/pelo/PlaceholderAds.h"

#include "engine/scene/Template.h"
#include "game/app/GameSetting.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

void PlaceholderAds::OnStart() {
    if (!GameSetting::Instance()->IsTiKTok()) return;
    if (auto made = ResLoadBase::LoadBundleAsset<Template>(screens, TemplateEnding, 0))
        Instantiate(made, node);
    else
        engine::Log::Error("there are no placeholders for advertisements at {}", screens);
}

}  // namespace game
