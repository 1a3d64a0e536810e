// The button that leads to the players' club of a channel. SimpleWeChatClubBtn stands for it where there is no club.
#pragma once

#include <string>

namespace game {

class IWeChatClubBtn {
public:
    virtual ~IWeChatClubBtn() = default;
    virtual void Hide() = 0;
    virtual void Show() = 0;
    virtual void Destroy() = 0;
};

class SimpleWeChatClubBtn final : public IWeChatClubBtn {
public:
    void Hide() override {}
    void Show() override {}
    void Destroy() override {}
    void SetShareStyle(const std::string& /*title*/, const std::string& /*imageUrl*/, const std::string& /*imageUrlId*/) {}
};

}  // namespace game
