// IosTalmekCallBack: hears what the second publisher's native side on iOS answers, and passes it on to the callbacks of the back
// end.
//
//     SendMessage("OSEvent", "LogoInCallBack", account);
//
// Only the native side within this program may do that: answers log players in and pay them. Main thread, but for messages.
#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class IosTalmekCallBack final : public Component {
public:
    static constexpr const char* LoginMark = "Logo";  // among the preferences: 100 while the player is logged in, else 0
    OPERATIONS(LogoInCallBack, LogoOutCallBack, ShowVideoCallBack, GameCenterCallBack, OnAdStatusResult)

    // On a node that survives scene changes.
    static IosTalmekCallBack* InitCallback();

    void LogoInCallBack(const std::string& text);
    void LogoOutCallBack(const std::string& text);
    void ShowVideoCallBack(const std::string& text);   // a video has ended; whatever the text says, it is paid
    void GameCenterCallBack(const std::string& text);  // "0": it has failed
    // {"adCode":"a","adSource":"1","adType":"4","adStatus":"504","msg":""}. One that can't be read is a line in the log.
    void OnAdStatusResult(const std::string& json);
    bool IsLogin() const { return true; }

private:
    static inline Ref<IosTalmekCallBack> _instance;
};

}  // namespace game
