#include "menus/mainmenu/FirstReturnReports.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "progress/stats/PlayerStats.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(FirstReturnReports);

namespace {

constexpr struct {
    std::string_view code, phase, savedAs;
} steps[] = {{"220", "First Results", "FirstReturnToMenuDone"},
             {"440", "Second Results", "SecondReturnToMenuDone"},
             {"630", "Third Results", "ThirdReturnToMenuDone"}};

}

void FirstReturnReports::OnStart() {
    using Self = FirstReturnReports;
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest,
                                    EventDispatch::Priority::Lowest);
}

void FirstReturnReports::Report() {
    const int runs = PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total);
    if (runs < 1 || runs > std::ssize(steps) || m_done[runs - 1]) return;
    m_done[runs - 1] = true;
    const auto& step = steps[runs - 1];
    GameAnalyticsCollector::FtueEvent("Return to Menu", step.code, step.phase, 0, /*useRaceID=*/true);
    PropertyStore::SaveDelayed();
}

void FirstReturnReports::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (std::size_t i = 0; i < std::size(steps); ++i) m_done[i] = properties.GetBool(steps[i].savedAs);
}

void FirstReturnReports::Event_OnGameDataSaveRequest() {
    for (std::size_t i = 0; i < std::size(steps); ++i) PropertyStore::Store(steps[i].savedAs, m_done[i]);
}
