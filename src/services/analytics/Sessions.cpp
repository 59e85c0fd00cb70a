#include "services/analytics/Sessions.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/text/Strings.h"
#include "services/adverts/FullScreenAdverts.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/library/Analytics.h"

namespace {

constexpr std::string_view PropertyLastSessionNumber = "LastSessionNumber";

}

Sessions::Sessions() : m_sessionStartTime(Clock::RealTime()), m_sessionID(NewGuid()) {
    LoadEvent::RegisterInterest(this, &Sessions::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Sessions::Event_OnGameDataSaveRequest);
    QVCoroutine::Start(WatchFullScreenAdverts(QVCoroutine::Instance(), Bind<&Sessions::OnAdvert>(this)));
}

void Sessions::SessionStarted() {
    Shared<Sessions>();
    GameAnalyticsCollector::PlayerLoginEvent();
}

void Sessions::SessionResumed() {
    Sessions& sessions = Shared<Sessions>();
    if (sessions.m_isAdShown) return;
    sessions.m_sessionID = NewGuid();
    Analytics::ResetEventIndex();
}

bool Sessions::SessionEnded() {
    if (Shared<Sessions>().m_isAdShown) return false;
    GameAnalyticsCollector::SessionEndedEvent(GetSessionTotalSeconds());
    return true;
}

int Sessions::SessionNumber() {
    Sessions& sessions = Shared<Sessions>();
    if (PropertyStore::IsSaveGameLoaded()) sessions.CountSession();
    QVOutput::LogError(!IsSessionNumberReady(),
                       "Session number is not correctly set yet. Check when is ready before using it.");
    return sessions.m_sessionNumber;
}

int Sessions::GetLastSessionNumber() { return PropertyStore::GetActiveProperties().GetInt(PropertyLastSessionNumber); }

int Sessions::GetSessionTotalSeconds() {
    return int(std::nearbyint(Clock::RealTime() - Shared<Sessions>().m_sessionStartTime));
}

void Sessions::Event_OnGameDataLoaded(const ActiveProperties&) { CountSession(); }

void Sessions::Event_OnGameDataSaveRequest() {
    if (IsSessionNumberReady()) PropertyStore::Store(PropertyLastSessionNumber, m_sessionNumber);
}

// Raises the session number by 1 when a save is loaded for the first time in this program run. Does nothing at later
// loads.
void Sessions::CountSession() {
    if (IsSessionNumberReady()) return;
    m_sessionNumber = std::clamp(GetLastSessionNumber(), 0, std::numeric_limits<int>::max() - 1) + 1;
    PropertyStore::SaveDelayed();
}
