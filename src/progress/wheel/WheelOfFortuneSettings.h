#pragma once
#include "common/time/DailyReset.h"
#include "core/systems/MonoSingleton.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
struct StoreEntry;

// Says when the wheel of fortune may be spun without paying: once to begin with, so often in a sliding window of time,
// and then for a video. It saves all of the wheel. Lives in the global scene, beside the WheelOfFortuneRewards.
class WheelOfFortuneSettings : public MonoSingleton<WheelOfFortuneSettings> {
public:
    static constexpr std::string_view VideoStoreID = "videosforspins"; // gives a spin for a video

    // Works out the flags below. 0 if there is a spin now; -1 if none will come, or the clock is not trusted.
    float RefreshAndGetSecondsUntilFreeSpin();
    bool IsSpinAvailable() const { return m_hasFreeSpin || m_hasAdSpin; }
    bool HasFreeSpin() const { return m_hasFreeSpin; }
    bool HasAdSpin() const { return m_hasAdSpin; } // its video has been watched
    bool CountdownActive() const { return m_countdownActive; }

    // A player's very first spin, which counts against nothing.
    bool FreebieSpinAvailable() const { return !m_wofPropertySettings.m_consumedFreeSpin; }
    bool CanWatchAdForFreeSpin();

    void OnFreeSpinConsumed() { OnSpinConsumed(/*watchedAd=*/false); }
    void OnVideoSpinConsumed() { OnSpinConsumed(/*watchedAd=*/true); }
    void PlanReminder(); // of the next free one

protected:
    void OnStart() override;

private:
    struct WOFPropertySettings {
        void OnBeforeWriting();
        void OnAfterReading();
        void FollowClock(DateTime now);

        std::vector<DateTime> m_freeSpinDates;  // within the window, the oldest first
        std::vector<DateTime> m_spinDatesAhead; // when they really were, if the clock has gone back behind that
        DateTime m_weightingStartDate;
        int m_nrVideoAdSpinsRemaining = 0;
        bool m_consumedFreeSpin = false;
        std::vector<std::string> m_freeSpinDatesSerialised, m_spinDatesAheadSerialised;
        std::string m_weightingStartDateSerialised;

        DESCRIBE(WOFPropertySettings, void, m_freeSpinDatesSerialised, m_spinDatesAheadSerialised,
                 m_weightingStartDateSerialised, m_nrVideoAdSpinsRemaining, m_consumedFreeSpin)
    };

    TimeSpan Window() const { return TimeSpan::FromHours(m_gameDataWheelOfFortune.timeWindowLengthHours); }
    void UpdateSerialisedData();
    void OnSpinConsumed(bool watchedAd);
    int& VideosToday();

    void Event_OnEventAwarded(const StoreEntry* entry);
    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    GameData_WheelOfFortune m_gameDataWheelOfFortune;
    WOFPropertySettings m_wofPropertySettings;
    int m_canWatchAdNum = 0; // videos watched until the reset; read it through VideosToday
    DailyReset m_videoReset;
    bool m_hasFreeSpin = false, m_hasAdSpin = false, m_canWatchAdForFreeSpin = false, m_countdownActive = false;

    DESCRIBE(WheelOfFortuneSettings, MonoSingleton<WheelOfFortuneSettings>)
};
