#include "menus/triggers/DialogTrigger_RunConstraints.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "progress/stats/PlayerStats.h"

REGISTER_TYPE(DialogTrigger_RunConstraints);

namespace {

constexpr std::string_view runLastShownKey = "DialogRunLastShown_", dateTrackedKey = "DialogDateTracked_",
                           runCountAtDateKey = "DialogRunCountAtDate_";

int CurrentRunCount() { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total); }

}

std::string DialogTrigger_RunConstraints::DumpServerRoot() const {
    using namespace DialogServerPropertyNames;
    const auto line = [](std::string_view name, int limit) { return fmt::format("{}: {}\n\t", name, limit); };
    return line(IntervalInRuns, m_intervalInRuns) + line(MinRunCount, m_minRunCount) +
           line(MinRunsSession, m_minRunsSession) + line(MinRunsToday, m_minRunsToday);
}

bool DialogTrigger_RunConstraints::CheckConstraint() {
    return CheckSessionConstraint() && CheckRunsTodayConstraint() && CheckBaseRunConstraint();
}

bool DialogTrigger_RunConstraints::CheckSessionConstraint() const {
    return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Session) >= m_minRunsSession;
}

bool DialogTrigger_RunConstraints::CheckRunsTodayConstraint() {
    if (m_minRunsToday < 0) return true;
    if (m_dataLoaded) CheckIfNewDay();
    else BeginDay();
    return m_dataLoaded && CurrentRunCount() - m_runCountAtDate >= m_minRunsToday;
}

bool DialogTrigger_RunConstraints::CheckBaseRunConstraint() const {
    if (CurrentRunCount() < m_minRunCount) return false;
    return m_intervalInRuns < 0 || m_runsLastShown < 0 || CurrentRunCount() - m_runsLastShown >= m_intervalInRuns;
}

void DialogTrigger_RunConstraints::CheckIfNewDay() {
    const DateTime now = DateTime::UtcNow();
    if (now > TimeValidation::Believable(m_currentDayTracking, now.AddDays(1), DateTime()).AddDays(1)) BeginDay();
}

void DialogTrigger_RunConstraints::BeginDay() {
    m_currentDayTracking = DateTime::UtcNow();
    m_runCountAtDate = CurrentRunCount();
}

void DialogTrigger_RunConstraints::MarkAsShown() {
    m_runsLastShown = CurrentRunCount();
    BeginDay();
}

void DialogTrigger_RunConstraints::Event_OnGameDataSaveRequest() {
    if (!m_dataLoaded) return; // otherwise the default values would replace the saved ones
    PropertyStore::Store(SaveKey(runLastShownKey), m_runsLastShown);
    PropertyStore::Store(SaveKey(dateTrackedKey), Utilities::DateTimeToString(m_currentDayTracking));
    PropertyStore::Store(SaveKey(runCountAtDateKey), m_runCountAtDate);
}

void DialogTrigger_RunConstraints::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    // If no date is saved, GetDateTime() returns a date long ago, and CheckIfNewDay() starts a new day.
    m_currentDayTracking = properties.GetDateTime(SaveKey(dateTrackedKey));
    m_runCountAtDate = properties.GetIntWithDefault(SaveKey(runCountAtDateKey), CurrentRunCount());
    m_runsLastShown = properties.GetIntWithDefault(SaveKey(runLastShownKey), -1);
    m_dataLoaded = true;
    CheckIfNewDay();
}
