#include "run/environment/DayNightController.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/track/zones/ZoneInfo.h"
#include "services/tuning/FeatureSections.h"

REGISTER_TYPE(DayNightController);

namespace {

Setting<std::string> fixedTime("time-of-day", "", "always shows this time of day: day, sunset, night or sunrise");

TimeOfDay After(TimeOfDay time) { return TimeOfDay((int(time) + 1) % DayNightController::timesOfDay); }

TimeOfDay FirstAllowed(TimeOfDay time, int allowedTimes) {
    for (int tries = 0; tries < DayNightController::timesOfDay; ++tries, time = After(time))
        if (allowedTimes >> int(time) & 1) return time;
    return TimeOfDay::day;
}

}

void DayNightController::OnCreate() {
    using Self = DayNightController;
    s_instance = this;
    EventDispatch::RegisterInterest("OnTransitionStarted", this, &Self::Event_OnTransitionStarted);
    EventDispatch::RegisterInterest("OnSpringStart", this, &Self::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnBossBattleOutroEnd", this, &Self::IncrementSpringHitCounter);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Self::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &Self::Event_RequestNewTrackMidGame);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState,
                                    EventDispatch::Priority::Lowest);
}

void DayNightController::IncrementSpringHitCounter() {
    if (++m_springsHitCounter < m_springHitsNeededToChangeTimeOfDay) return;
    m_springsHitCounter = 0;
    m_attemptTimeChange = true;
}

void DayNightController::Event_OnSpringStart(SpringType) {
    if (!BossBattleSystem::IsEnabled() && !TutorialProgress::IsTrackTutorialEnabled()) IncrementSpringHitCounter();
}

void DayNightController::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    m_initialised = true;
    m_springHitsNeededToChangeTimeOfDay = gameData.DayNightCycle().springHitsNeededToChangeTimeOfDay;
    m_forcedTimeOfDay = gameData.DayNightCycle().GetForcedTimeOfDay();
    Announce(m_currentTimeOfDay);
}

// The new track can be in another zone, which has another sky. So raise "OnDayNightCycleUpdated" even if the time of
// day stays the same.
void DayNightController::Event_RequestNewTrackMidGame(ShownZone::Request request) {
    m_zone.HeadFor(request);
    Announce(std::exchange(m_attemptTimeChange, false) ? After(m_currentTimeOfDay) : m_currentTimeOfDay);
}

void DayNightController::Event_ResetTrackState() {
    if (!m_initialised) return;
    m_attemptTimeChange = false;
    m_zone.Reset();
    ResetTimeOfDay();
}

void DayNightController::Announce(TimeOfDay wanted) {
    wanted = ParseEnumeration<TimeOfDay>(fixedTime()).value_or(m_forcedTimeOfDay.value_or(wanted));
    const TrackDatabase::ZoneInfo* zone = m_zone.Record();
    m_currentTimeOfDay = FirstAllowed(wanted, zone ? zone->allowedTimesOfDay : 0);
    EventDispatch::GenerateEvent("OnDayNightCycleUpdated", TimeOfDay(m_currentTimeOfDay));
}
