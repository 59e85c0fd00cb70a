#include "run/tutorial/TutorialSkipper.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/FTUEManager.h"
#include "run/tutorial/TutorialSystem.h"

REGISTER_TYPE(TutorialSkipper);

namespace {

Setting<bool> skipTutorial("skip-tutorial", false,
                           "start as a player who is past the tutorial and the first steps in the menus");

}

// The two that it overrules have registered as they were created, and so read the save first.
void TutorialSkipper::OnStart() { LoadEvent::RegisterInterest(this, &TutorialSkipper::Event_OnGameDataLoaded); }

void TutorialSkipper::Event_OnGameDataLoaded(const ActiveProperties&) {
    if (!skipTutorial()) return;
    TutorialSystem::SetAutoskip(true);
    // Past the welcome of the second session too.
    constexpr auto sessions = PlayerStats::StatNames::NumberOfSessions_Total;
    PlayerStats::SetStat(sessions, std::max(PlayerStats::GetStat(sessions), 3));
    for (int phase = 0; phase < int(FTUEPhase::COUNT); ++phase)
        FTUEManager::QZMarkPhaseComplete(FTUEPhase(phase), /*performSave=*/false);
}
