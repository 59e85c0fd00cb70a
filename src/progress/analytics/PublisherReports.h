#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

class ActiveProperties;

// Tells the publisher's SDK of sessions, runs and what the player owns. Beside the PlayerStats.
class PublisherReports : public MonoSingleton<PublisherReports> {
public:
    // What he owns goes with each of the next reports.
    static void UpdataQelboSDKEventData();

    // A run is starting or going on.
    static bool Runing() { return NotNull() && (Instance()->m_Runing || Instance()->m_RunClick); }
    static void SetRunClick(bool clicked) { Instance()->m_RunClick = clicked; }

    std::int64_t GetPlayerSessionStartTime() const { return m_PlayerSessionStartTime; }
    std::int64_t GetPlayerSessionDurationTime() const { return m_PlayerSessionDurationTime; }

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_MainMenuActive();
    Routine ReportSession();

    void Event_OnNewGameAboutToStart();
    void Event_OnContinueGameOk(bool /*freeRevive*/) { ++m_reviveCount; }
    void Event_OnGameFinished() { EndTask(/*cancelled=*/false); }
    void Event_RunCancelled() { EndTask(/*cancelled=*/true); }
    void EndTask(bool cancelled);

    DateTime m_FirstPlayedDate;
    std::int64_t m_PlayerSessionStartTime = 0,
                 m_PlayerSessionDurationTime = 0; // Unix seconds: its start, its last sign of life
    bool m_isFristSend = true;

    int m_reviveCount = 0; // in this run
    bool m_RunClick = false, m_Runing = false;

    DESCRIBE(PublisherReports, MonoSingleton<PublisherReports>)
};
