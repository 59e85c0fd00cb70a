#pragma once
#include "common/time/DailyReset.h"
#include "core/systems/ISystem.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Limits how many rewarded videos the player may watch in a day. The tuning sets the limit, and a day ends at midnight
// UTC. Created when the application starts.
class RewardedVideoStatus : public PlainSystem {
public:
    static constexpr std::string_view PropertyStoreSessionResetTime = "RVStatus_ResetTime",
                                      PropertyStoreVideoWatchCount = "RVStatus_WatchCount";

    RewardedVideoStatus();

    // Returns true if the daily limit has not been reached. With `checkAdvertisement`, a video must be ready, too.
    static bool RewardedVideoWatchAllowed(bool checkAdvertisement);
    static void NotifyVideoWatched();

private:
    void Initialise();
    void Shutdown();
    bool IsBelowLimit();

    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated);

    int m_maxVideosPerSession = -1; // for one day; negative: no limit
    int m_videosWatched = 0;        // today
    int m_videosLogged = -1;        // the number in the latest log message
    DailyReset m_reset;
};
