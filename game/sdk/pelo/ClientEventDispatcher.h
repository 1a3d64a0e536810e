// ClientEventDispatcher: by which the second publisher's placeholder advertisements are opened and closed.
//
//     ClientEventDispatcher::Instance().AddListener(ClientEventId::OpenBanner, this);
//     ClientEventDispatcher::Instance().DispatchEvent(ClientEventId::OpenIcon, {0.7f, 0.3f});
//
// Listeners remove themselves before they end. Main thread.
#pragma once

#include <map>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"
#include "game/foundation/tools/LazySingleton.h"

namespace game {

ENGINE_ENUM(ClientEventId, int32_t, HiddenIcon, OpenIcon, OpenSettingPanel, OpenRewardVideo, OpenInters, OpenBigNative,
            OpenBanner, HiddenBanner, SelectNoVideo, SelectVideo, HidenBigNative, ShowPagePanel, ShowNativeLucency,
            HideNativeLucency)

class IClientEventListener {
public:
    virtual ~IClientEventListener() = default;
    virtual void OnClientEventHandler(ClientEventId id, const JsonList& args) = 0;
};

class ClientEventDispatcher final : public LazySingleton<ClientEventDispatcher> {
public:
    void AddListener(ClientEventId id, IClientEventListener* listener);
    void RemoveListener(ClientEventId id, IClientEventListener* listener);
    // The last one that came is called first. Listeners may come and go meanwhile: who has gone isn't called any more.
    void DispatchEvent(ClientEventId id, const JsonList& args);

private:
    std::map<ClientEventId, std::vector<IClientEventListener*>> listeners;
};

}  // namespace game
