/*
 * Tracks the difficulty level of the current run and the distances of the latest runs, newest
 * first. Events drive it: the end of a game records the distance and resets the level, and save
 * and load requests copy the distances to and from numbered properties. The static methods work
 * through s_instance. Without an instance, the level reads as the minimum and an increase does
 * nothing.
 */
#include "run/track/pacing/Difficulty.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "engine/text/PooledText.h"
#include "progress/stats/PlayerStats.h"

REGISTER_TYPE(Difficulty);

namespace {

// The newest run has the key LastRunDistance_0.
PooledText DistanceProperty(std::size_t runsAgo) { return FormatPooled("LastRunDistance_{}", runsAgo); }

}

void Difficulty::OnCreate() {
    s_instance = this;
    // The lowest priority lets other listeners deal with the end of the game before the level is
    // reset.
    EventDispatch::RegisterInterest("OnGameFinished", this, &Difficulty::Event_OnGameFinished,
                                    EventDispatch::Priority::Lowest);
    EventDispatch::RegisterInterest("RunCancelled", this, &Difficulty::Event_RunCancelled);
    EventDispatch::RegisterInterest("OnSpringStart", this, &Difficulty::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Difficulty::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &Difficulty::Event_OnGameDataLoaded);
}

float Difficulty::GetCurrentDifficultyLevel() {
    return float(s_instance ? s_instance->m_currentTrackDifficultyLevel : minimumDifficultyLevel);
}

void Difficulty::IncreaseDifficultyLevel() {
    if (!s_instance) return;
    int& level = s_instance->m_currentTrackDifficultyLevel;
    level = std::min(level + 1, maximumDifficultyLevel);
}

void Difficulty::StoreRunDistance() {
    // Makes room at the front and drops the oldest distance. With three entries, 500, 300, 200 and
    // a new run of 800 become 800, 500, 300.
    std::shift_right(m_lastRunsDistances.begin(), m_lastRunsDistances.end(), 1);
    m_lastRunsDistances.front() = PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run);
}

void Difficulty::Event_OnGameFinished() {
    StoreRunDistance();
    m_currentTrackDifficultyLevel = minimumDifficultyLevel;
}

void Difficulty::Event_OnGameDataSaveRequest() {
    for (std::size_t i = 0; i < m_lastRunsDistances.size(); ++i)
        PropertyStore::Store(DistanceProperty(i), m_lastRunsDistances[i]);
}

// Relies on the same keys and order as saving, so a change to either must be made in both places.
void Difficulty::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (std::size_t i = 0; i < m_lastRunsDistances.size(); ++i)
        m_lastRunsDistances[i] = properties.GetFloat(DistanceProperty(i));
}
