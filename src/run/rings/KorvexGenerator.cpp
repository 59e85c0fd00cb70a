#include "run/rings/KorvexGenerator.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"

REGISTER_TYPE(KorvexGenerator);

namespace {

constexpr float TUTORIAL_LENGTH = 1000;
constexpr std::string_view collectedProperty = "Korvex_NumberOfKorvexCollectedToday",
                           spawnedProperty = "Korvex_NumberOfKorvexSpawnedToday",
                           lastDistanceProperty = "Korvex_DistLastSpawnedKorvex",
                           nextDistanceProperty = "Korvex_NextDistToSpawn", todayProperty = "Korvex_Today";

}

void KorvexGenerator::OnStart() {
    using Self = KorvexGenerator;
    s_instance = this;
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest);
    // Highest priority: the KorvexGenerator must reset its counters before the new track is generated.
    constexpr auto first = EventDispatch::Priority::Highest;
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState, first);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &Self::Event_RequestNewTrackMidGame, first);
}

bool KorvexGenerator::CanSpawnKorvex(float trackDistance) {
    if (!s_instance || TutorialProgress::IsTrackTutorialEnabled()) return false;
    const KorvexGenerator& self = *s_instance;
    return self.m_numberOfKorvexCollectedToday < self.m_defaultParams.maxDailyKorvex - self.m_spawnedKorvexThisTrack &&
           self.m_playerDistAtStartOfRun + trackDistance >= self.m_nextSpawnMarker;
}

void KorvexGenerator::KorvexSpawned(float trackDistance) {
    KorvexGenerator& self = *s_instance;
    self.m_spawnMarkerDist = self.m_playerDistAtStartOfRun + trackDistance;
    ++self.m_spawnedKorvexThisTrack;
    self.m_numberOfKorvexSpawnedToday = WrappingAdd(self.m_numberOfKorvexSpawnedToday, 1);
    self.ChooseNextSpawnDistance();
}

void KorvexGenerator::KorvexCollected() {
    if (s_instance) ++s_instance->m_numberOfKorvexCollectedToday;
}

void KorvexGenerator::ChooseNextSpawnDistance() {
    const Korvex_Params& rules = m_defaultParams;
    const int gap = m_numberOfKorvexSpawnedToday == 0
                        ? Random::Range(rules.minDistanceBeforeFirst, rules.maxDistanceBeforeFirst)
                        : Random::Range(rules.minDistanceBetween, rules.maxDistanceBetween);
    m_nextSpawnMarker = m_spawnMarkerDist + float(gap);
}

// On a new day, resets the numbers of star rings placed and collected, and returns true. Does nothing if the device's
// clock can't be trusted.
bool KorvexGenerator::ChangeDayIfDue() {
    const DateTime now = TimeValidation::GetCurrentTimeLocal();
    if (!TimeValidation::TrustedTime()) return false;
    m_today = TimeValidation::Believable(m_today, now.AddDays(1), now.Date());
    if (m_today.Date().AddDays(1) > now) return false;
    m_today = now.Date();
    m_numberOfKorvexCollectedToday = m_numberOfKorvexSpawnedToday = 0;
    return true;
}

void KorvexGenerator::Event_ResetTrackState() {
    m_spawnedKorvexThisTrack = 0;
    m_playerDistAtStartOfRun = PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Total);
    if (TutorialProgress::IsTrackTutorialEnabled()) m_playerDistAtStartOfRun -= TUTORIAL_LENGTH;
    else if (m_nextSpawnMarker - m_playerDistAtStartOfRun > float(m_defaultParams.minDistanceBetween))
        ChooseNextSpawnDistance();
    if (ChangeDayIfDue()) ChooseNextSpawnDistance();
}

void KorvexGenerator::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_numberOfKorvexCollectedToday = properties.GetInt(collectedProperty);
    m_numberOfKorvexSpawnedToday = properties.GetInt(spawnedProperty);
    m_spawnMarkerDist = properties.GetFloat(lastDistanceProperty);
    m_today = properties.TryGetDateTime(todayProperty).value_or(TimeValidation::GetCurrentTimeLocal().Date());
    ChangeDayIfDue();
    ChooseNextSpawnDistance();
}

void KorvexGenerator::Event_OnGameDataSaveRequest() const {
    PropertyStore::Store(collectedProperty, m_numberOfKorvexCollectedToday);
    PropertyStore::Store(spawnedProperty, m_numberOfKorvexSpawnedToday);
    PropertyStore::Store(lastDistanceProperty, m_spawnMarkerDist);
    PropertyStore::Store(nextDistanceProperty, m_nextSpawnMarker);
    PropertyStore::Store(todayProperty, Utilities::DateTimeToString(m_today));
}
