#include "progress/analytics/PublisherReports.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "progress/levels/XpSystem.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "services/analytics/QelboSDKEvent.h"

REGISTER_TYPE(PublisherReports);

namespace {

constexpr std::string_view firstPlayedDateKey = "QZFPDK";
constexpr std::string_view sessionStartKey = "Player_SessionStartTime",
                           sessionDurationKey = "Player_SessionDurationTime";
constexpr double heartbeatSeconds = 15;

int Runs() { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total); }

}

void PublisherReports::OnStart() {
    LoadEvent::RegisterInterest(this, &PublisherReports::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &PublisherReports::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("MainMenuActive", this, &PublisherReports::Event_MainMenuActive);
    EventDispatch::RegisterInterest("OnNewGameAboutToStart", this, &PublisherReports::Event_OnNewGameAboutToStart);
    EventDispatch::RegisterInterest("OnContinueGameOk", this, &PublisherReports::Event_OnContinueGameOk);
    EventDispatch::RegisterInterest("OnGameFinished", this, &PublisherReports::Event_OnGameFinished);
    EventDispatch::RegisterInterest("RunCancelled", this, &PublisherReports::Event_RunCancelled);
}

void PublisherReports::Event_OnGameDataLoaded(const ActiveProperties& save) {
    if (save.DoesPropertyExist(sessionStartKey))
        m_PlayerSessionStartTime = std::max<std::int64_t>(save.GetLong(sessionStartKey), 0);
    if (save.DoesPropertyExist(sessionDurationKey)) m_PlayerSessionDurationTime = save.GetLong(sessionDurationKey);
    m_FirstPlayedDate = save.TryGetDateTime(firstPlayedDateKey).value_or(TimeValidation::GetCurrentTimeUtc());
    QelboSDKEvent::CreateEventData(m_FirstPlayedDate.UnixSeconds());
}

void PublisherReports::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(firstPlayedDateKey, Utilities::DateTimeToString(m_FirstPlayedDate));
    PropertyStore::Store(sessionStartKey, m_PlayerSessionStartTime);
    PropertyStore::Store(sessionDurationKey, m_PlayerSessionDurationTime);
}

void PublisherReports::UpdataQelboSDKEventData() {
    if (NotNull())
        QelboSDKEvent::UpdateProfile(RingStorage::TotalBankedRings(), RingStorage::TotalStarRings(),
                                     XpSystem::GetCurrentLevel());
}

void PublisherReports::Event_MainMenuActive() {
    if (!std::exchange(m_isFristSend, false)) return;
    UpdataQelboSDKEventData();
    QelboSDKEvent::MainMenuReached();
    StartRoutine(ReportSession());
}

// Tells the publisher's SDK how long the previous session lasted. Then notes the time every 15 seconds, so that the
// next report knows when this session ended.
Routine PublisherReports::ReportSession() {
    if (m_PlayerSessionStartTime < m_PlayerSessionDurationTime)
        QelboSDKEvent::LastSessionLasted(m_PlayerSessionDurationTime - m_PlayerSessionStartTime);
    m_PlayerSessionStartTime = DateTime::UtcNow().UnixSeconds();
    while (true) {
        m_PlayerSessionDurationTime = DateTime::UtcNow().UnixSeconds();
        co_await Seconds(heartbeatSeconds);
    }
}

// Reports the start of a run, which the publisher's SDK calls a task. The tutorial run isn't reported.
void PublisherReports::Event_OnNewGameAboutToStart() {
    m_reviveCount = 0;
    m_RunClick = m_Runing = true;
    if (Runs() > 1) QelboSDKEvent::TaskStarted();
}

void PublisherReports::EndTask(bool cancelled) {
    m_RunClick = m_Runing = false;
    if (Runs() > 1) QelboSDKEvent::TaskFinished(m_reviveCount, PlayerStats::GetCurrentRunTime(), cancelled, Runs());
}
