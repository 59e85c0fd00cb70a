#pragma once
#include "common/time/DailyReset.h"
#include "core/systems/MonoSingleton.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
struct StoreEntry;

// Decides when the player gets a free spin of the wheel of fortune, and saves everything about the wheel. Lives in the
// global scene.
class WheelOfFortuneSettings : public MonoSingleton<WheelOfFortuneSettings> {
public:
    // Store entry that gives a spin for watching a video.
    static constexpr std::string_view VideoStoreID = "videosforspins";

    // Returns -1 if there are no free spins or the correct time isn't known. Also updates HasFreeSpin, CountdownActive
    // and CanWatchAdForFreeSpin.
    float RefreshAndGetSecondsUntilFreeSpin();
    bool IsSpinAvailable() const { return m_hasFreeSpin || m_hasAdSpin; }
    bool HasFreeSpin() const { return m_hasFreeSpin; }
    // True if the player has watched a video for a spin and not used this spin yet.
    bool HasAdSpin() const { return m_hasAdSpin; }
    bool CountdownActive() const { return m_countdownActive; }

    // True until the player's very first spin, which is always free. It doesn't reduce the number of free spins per
    // time window.
    bool FreebieSpinAvailable() const { return !m_wofPropertySettings.m_consumedFreeSpin; }
    bool CanWatchAdForFreeSpin();

    void OnFreeSpinConsumed() { OnSpinConsumed(/*watchedAd=*/false); }
    void OnVideoSpinConsumed() { OnSpinConsumed(/*watchedAd=*/true); }
    void PlanReminder(); // plans the notification about the next free spin

protected:
    void OnStart() override;

private:
    struct WOFPropertySettings {
        void OnBeforeWriting();
        void OnAfterReading();

        std::vector<DateTime> m_freeSpinDates; // when the player used the latest free spins
        DateTime m_weightingStartDate;
        int m_nrVideoAdSpinsRemaining = 0;
        bool m_consumedFreeSpin = false;
        std::vector<std::string> m_freeSpinDatesSerialised;
        std::string m_weightingStartDateSerialised;

        DESCRIBE(WOFPropertySettings, void, m_freeSpinDatesSerialised, m_weightingStartDateSerialised,
                 m_nrVideoAdSpinsRemaining, m_consumedFreeSpin)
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
    int m_canWatchAdNum = 0; // videos watched today; use VideosToday, which resets it each day
    DailyReset m_videoReset;
    bool m_hasFreeSpin = false, m_hasAdSpin = false, m_canWatchAdForFreeSpin = false, m_countdownActive = false;

    DESCRIBE(WheelOfFortuneSettings, MonoSingleton<WheelOfFortuneSettings>)
};
