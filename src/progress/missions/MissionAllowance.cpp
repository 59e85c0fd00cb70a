#include "progress/missions/MissionAllowance.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "engine/text/TimeZone.h"
#include "progress/missions/MissionSlotProgression.h"
#include "services/tuning/FeatureSections.h"

namespace {

constexpr std::string_view baseOffsetKey = "MissionRefreshBaseUtcOffsetTicks",
                           refreshTimeKey = "MissionActivationsRefreshTimeTicks",
                           activationsKey = "MissionActivationsBeforeCooldown";

// Longest possible wait for the daily refill of missions: 24 hours, plus 24 that SetRefreshTime adds after a change of
// time zone, plus 1 for daylight saving.
constexpr double longestHours = 49;

}

void MissionAllowance::UpdateRefreshTime(const GameData_Missions& tuning) {
    const DateTime now = TimeValidation::GetCurrentTimeUtc();
    m_nextRefillUtc = TimeValidation::Believable(m_nextRefillUtc, now.AddHours(longestHours), DateTime());
    if (!m_nextRefillUtc.IsSet()) SetRefreshTime(tuning);
    if (now < m_nextRefillUtc) return;
    m_missions = tuning.numberOfMissionsBeforeCooldown;
    SetRefreshTime(tuning);
}

// Sets the time of the next daily refill of missions.
void MissionAllowance::SetRefreshTime(const GameData_Missions& tuning) {
    const DateTime now = TimeValidation::GetCurrentTimeLocal();
    DateTime next = now.Date().AddMinutes(tuning.minutesFromMidnightBeforeRefresh);
    if (next < now) next = next.AddDays(1);
    const bool zoneChanged = m_baseUtcOffset != TimeZone::BaseOffset();
    // Add a day if the time zone has changed, so that changing it never brings an earlier refill.
    m_nextRefillUtc = zoneChanged ? next.ToUtc().AddDays(1) : next.ToUtc();
    m_baseUtcOffset = TimeZone::BaseOffset();
    PropertyStore::SaveDelayed();
}

void MissionAllowance::Load(const ActiveProperties& properties, const GameData_Missions& tuning) {
    m_baseUtcOffset = TimeSpan::FromTicks(properties.GetLong(baseOffsetKey));
    m_nextRefillUtc = LoadUtcTicks(properties, refreshTimeKey);
    m_missions = properties.GetIntWithDefault(activationsKey, tuning.numberOfMissionsBeforeCooldown);
}

void MissionAllowance::Save() const {
    PropertyStore::Store(baseOffsetKey, m_baseUtcOffset.Ticks());
    PropertyStore::Store(refreshTimeKey, m_nextRefillUtc.Ticks());
    PropertyStore::Store(activationsKey, m_missions);
}
