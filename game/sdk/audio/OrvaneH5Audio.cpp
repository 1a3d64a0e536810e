/*
 * Chooses by the configured channel who plays the sounds of the web, and keeps that player in the
 * one instance. For a container the instance has two roles: it forwards the game's calls to the
 * player, and the player sends its commands back through it to the script.
 */
#include "game/sdk/audio/OrvaneH5Audio.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/sdk/audio/OppoH5Audio.h"
#include "game/sdk/audio/OrvaneH5AudioTalmek.h"
#include "game/sdk/audio/VivoH5Audio.h"
#include "game/sdk/audio/WechatH5Audio.h"
#include "game/sdk/config/AppConfigAsset.h"

namespace game {

namespace {

IOrvaneH5Audio* MakePlayer(IH5AudioTalmekToJs* script) {
    switch (AppConfig().CHANNEL) {
        case AppChannel::WeChat:
        case AppChannel::WeChat_QEL:
        case AppChannel::WeChat_OrbSDK:
            return ContainerH5Audio::CreateInstance<WechatH5Audio>(script);
        case AppChannel::OppoMini:
        case AppChannel::Oppo_QEL:
        case AppChannel::Oppo_OrbSDK:
            return ContainerH5Audio::CreateInstance<OppoH5Audio>(script);
        case AppChannel::VivoMini:
        case AppChannel::Vivo_QEL:
        case AppChannel::Vivo_OrbSDK:
            return ContainerH5Audio::CreateInstance<VivoH5Audio>(script);
        default:
            return OrvaneH5AudioTalmek::CreateInstance();
    }
}

}  // namespace

OrvaneH5Audio& OrvaneH5Audio::Instance() {
    if (!_instance) {
        auto* made = Node::Make("OrvaneH5Audio")->Add<OrvaneH5Audio>();
        // Set before Init, so an Instance() reached from within it gets this object and doesn't
        // make a second. When Init throws, the node is destroyed and the Ref is empty again.
        _instance = made;
        made->Init();
    }
    return *_instance;
}

void OrvaneH5Audio::Init() {
    World::Persist(node);
    try {
        _h5Audio = MakePlayer(this);
    } catch (...) {
        DestroyNow(node);
        throw;
    }
    // The player sits on a node of its own, which the Persist above doesn't cover.
    World::Persist(_h5Audio->node);
}

void OrvaneH5Audio::Log(const std::string& text) {
    if (LOG_MODE) engine::Log::Info("##OrvaneH5Audio:{}", text);
}

}  // namespace game
