// LevelService: the level controller. It is there while the level is open.
#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "game/app/services/Service.h"
#include "game/config/enums/MissionType.h"
#include "game/foundation/Namespace.h"

namespace game {

struct SiteFog {
    Color FogColor;
    float FogDistance = 0;  // from the camera; there it begins
    float FogDensity = 0;
    Color TopLightColor{0.55f, 0.62f, 0.78f}, BottomLightColor{0.58f, 0.48f, 0.5f};  // on what looks up, and down
    FIELDS(FogColor, FogDistance, FogDensity, TopLightColor, BottomLightColor)
};

class LevelService : public Service<LevelService> {
public:
    virtual ~LevelService() = default;

    // The routine that makes the first blocks; it may be over already.
    virtual void StopInitialization() {}
    // The run can be seen.
    virtual bool IsInitialized() const { return false; }
    virtual Node* GetRunner() const { return nullptr; }
    virtual float GetGroundYPos() const { return 0; }
    virtual Node* GetMissionObject() const { return nullptr; }
    // Keeps the background ahead of the runner. Called late in each frame.
    virtual void BackgroundFollow() {}
    // The fog goes from that of the site to that of the next one, whose share grows from 0 to 1.
    virtual const SiteFog* GetSiteFog() const { return nullptr; }
    virtual const SiteFog* GetNextSiteFog() const { return nullptr; }
    virtual float GetSiteCustomColorEffect() const { return 1; }
    // Prepares the energy meters.
    virtual void InitMission(MissionType) {}

    virtual int SiteChangesInProgress() const { return 0; }
    virtual bool IsHeightChangeOngoing() const { return false; }  // the lanes rise or sink
    // The player leaves the run before its end.
    virtual void GiveUp() {}
    // Its end has begun.
    virtual bool IsRunEnding() const { return false; }

    // ---- for error reports
    virtual std::string DescribeCurrentBlock() const { return ""; }
    virtual float NextBlockZ() const { return 0; }
    virtual int RunEndingState() const { return 0; }
    virtual int InitializationState() const { return 0; }
};

}  // namespace game
