// PeloMiniAdConfig: the places for one kind of advertisement in a container for small games. One of them is always loaded ahead.
//
//     class WeChatVideo final : public PeloMiniAdConfig {
//         void Load(const std::string& id) override { ... OnLoadResult(true, ""); }
//     };
//     video.Init(static_cast<int>(AdUnitTypeIds::Reward));
#pragma once

#include <memory>
#include <string>

#include "game/sdk/pelo/AdConfig.h"

namespace game {

class PeloMiniAdConfig : public PeloAdUnits {
public:
    static constexpr const char* TAG = "PELOSDK-Mini-AD:";  // its name in logs
    static constexpr float LoadInterval = 5;                // seconds
    static constexpr int MostFailures = 9;                  // in a row; after one more it waits for Reload

    virtual ~PeloMiniAdConfig() = default;

    bool loaded = false;
    std::string adid;  // the place in use
    int adtype = 0;    // of AdUnitTypeIds

    // Loads at once, and again in each interval until something is there.
    void Init(int adType);
    // Tells the game and the analytics. Its type is one of AdResult.
    static void ReportAdEvent(const std::string& adCode, int status, int adType);

    virtual void OnLoadResult(bool isLoaded, const std::string& message);
    virtual void OnStateResult(bool flag, const std::string& message);
    virtual void Reload();
    virtual bool IsLoaded() { return loaded; }
    virtual void Load(const std::string& id) = 0;
    virtual void Show() {}
    virtual void Show(const std::string& /*scene*/) {}
    virtual void Show(float /*x*/, float /*y*/) {}

protected:
    bool state = false;  // as the container has told it last

private:
    void LoadNext();
    const std::vector<std::string>* Places() const;

    int next = 0, failures = 0;
    const std::shared_ptr<bool> life = std::make_shared<bool>();
};

}  // namespace game
