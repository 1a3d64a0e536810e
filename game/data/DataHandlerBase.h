// DataHandlerBase: the player's values, his sessions, and every moment at which they are saved.
//
// Nothing is written before the save of the last time has been read: until then the values are those of nobody.
#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/app/services/PlayerDataService.h"
#include "game/data/UserData.h"

namespace game {

class DataHandlerBase : public Component, public PlayerDataService {
public:
    UserData userData;

    // ---- saving
    // If anything has changed since the last time, for the server since it has heard of it last. The counters of the present run
    // are part of it; with `reset` they begin anew. Not `async`: waits for the disk.
    void savePlayerData(bool disconnect, bool commitRunStatisticsReset, bool commitRunStatistics, bool async, bool sendToServer,
                        bool disconnectAfter);
    void QueueSave() override { savePlayerData(false, false, true, true, false, false); }
    void SaveAndSend() override { savePlayerData(false, false, true, true, true, false); }

    // ---- sessions: from the start or a return to the game until it is left
    void OpenSession() override;
    void CloseSession();
    int getSecondsSinceFirstLaunch() const;

    // ---- versions of the saved values
    int initUserData(int storedVersion) override;

    // ---- for the database
    // None: a new player.
    void SaveRead(const std::optional<SaveBlock>& save);
    void SaveEnded(const std::string& failure);
    // The values are another player's, or those of another time.
    virtual void ValuesReplaced() {}
    void ForgetPlayer();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

protected:
    static constexpr int DataVersion = 1;
    // Without a battery it begins in 1970, until somebody tells it the time.
    static bool IsClockSet();
    static constexpr int EarliestTime = 365 * 86400;
    // Gives a new player what he begins with.
    virtual void StartNewPlayer() = 0;
    virtual void SessionOpened(bool isNewDay) = 0;
    virtual void UploadSaveBlock(int version, const Bytes& data, int timestamp) = 0;

private:
    void Write(Bytes data, bool async);
    void SendToServer();
    void BeginNewDay();
    void Pause();
    void PauseRun();
    void Resume();
    void Quit();

    bool saveWasRead = false;
    Bytes lastSaved;          // the values as they were written last
    double lastSaveTime = 0;  // seconds since the start
    bool saveFailed = false;  // the last time, and the player knows
    double sessionBegin = 0;  // seconds since the start
    int latestTime = 0;       // that the clock has shown in this session
};

}  // namespace game
