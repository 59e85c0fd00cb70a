#pragma once
#include "common/time/DailyReset.h"
#include "core/systems/ISystem.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Limits how many rewarded videos the player may watch until midnight UTC, as the tuning says. A system of the
// application.
class RewardedVideoStatus : public PlainSystem {
public:
    static constexpr std::string_view PropertyStoreSessionResetTime = "RVStatus_ResetTime",
                                      PropertyStoreVideoWatchCount = "RVStatus_WatchCount";

    RewardedVideoStatus();

    // With `checkAdvertisement` a video must also be ready.
    static bool RewardedVideoWatchAllowed(bool checkAdvertisement);
    static void NotifyVideoWatched();

private:
    void Initialise();
    void Shutdown();
    bool IsBelowLimit();
    void BeginDayIfDue();

    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated);

    int m_maxVideosPerSession = -1; // negative: no limit
    int m_videosWatched = 0;        // today
    DailyReset m_reset;
};
