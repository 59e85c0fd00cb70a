#include "run/tutorial/TutorialSkipper.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/FTUEManager.h"
#include "run/tutorial/TutorialSystem.h"

REGISTER_TYPE(TutorialSkipper);

namespace {

Setting<bool> skipTutorial("skip-tutorial", false, "starts after the tutorial and the first steps in the menus");

}

// Registers after TutorialProgress and FTUEManager, which must read the save before this handler changes their data.
void TutorialSkipper::OnStart() { LoadEvent::RegisterInterest(this, &TutorialSkipper::Event_OnGameDataLoaded); }

void TutorialSkipper::Event_OnGameDataLoaded(const ActiveProperties&) {
    if (!skipTutorial()) return;
    TutorialSystem::SetAutoskip(true);
    constexpr auto sessions = PlayerStats::StatNames::NumberOfSessions_Total;
    // Count at least three sessions: players who skip the tutorial must not get the reward for the second session.
    PlayerStats::SetStat(sessions, std::max(PlayerStats::GetStat(sessions), 3));
    for (int phase = 0; phase < int(FTUEPhase::COUNT); ++phase)
        FTUEManager::QZMarkPhaseComplete(FTUEPhase(phase), /*performSave=*/false);
}
