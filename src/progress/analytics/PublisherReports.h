#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

class ActiveProperties;

// Reports sessions, runs and the player's balances to the publisher's SDK. Lives on the same object as PlayerStats.
class PublisherReports : public MonoSingleton<PublisherReports> {
public:
    // Sets the rings, star rings and level that the SDK sends with its next reports.
    static void UpdataQelboSDKEventData();

    // True while a run is starting or going on.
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
    // In Unix seconds. m_PlayerSessionDurationTime is the end of the session, not its length. It is updated every 15
    // seconds.
    std::int64_t m_PlayerSessionStartTime = 0, m_PlayerSessionDurationTime = 0;
    bool m_isFristSend = true;

    int m_reviveCount = 0; // in this run
    bool m_RunClick = false, m_Runing = false;

    DESCRIBE(PublisherReports, MonoSingleton<PublisherReports>)
};
