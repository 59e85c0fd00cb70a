#include "progress/tutorial/TutorialProgress.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "progress/stats/PlayerStats.h"

REGISTER_TYPE(TutorialProgress);

void TutorialProgress::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    LoadEvent::RegisterInterest(this, &TutorialProgress::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &TutorialProgress::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &TutorialProgress::Event_OnNewGameStarted);
}

bool TutorialProgress::IsTutorialFinished() {
    return !IsTutorialEnabled() && PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total) > 0;
}

void TutorialProgress::SetShown(bool shown) {
    m_showTutorial = !shown;
    m_trackTutorialShown = m_attackTutorialShown = m_vriskTutorialShown = m_lastRunWasTrackTutorial = shown;
    Event_OnGameDataSaveRequest();
}

void TutorialProgress::Event_OnGameDataLoaded(const ActiveProperties& save) {
    m_lastRunWasTrackTutorial = false;
    m_showTutorial = save.GetIntWithDefault(ShowTutorialProperty, 1) > 0;
    m_trackTutorialShown = save.GetInt(TrackTutorialShownProperty) > 0;
    m_attackTutorialShown = save.GetInt(AttackTutorialShownProperty) > 0;
    m_vriskTutorialShown = save.GetInt(VriskTutorialShownProperty) > 0;
}

void TutorialProgress::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(ShowTutorialProperty, int(m_showTutorial));
    PropertyStore::Store(TrackTutorialShownProperty, int(m_trackTutorialShown));
    PropertyStore::Store(AttackTutorialShownProperty, int(m_attackTutorialShown));
    PropertyStore::Store(VriskTutorialShownProperty, int(m_vriskTutorialShown));
}
