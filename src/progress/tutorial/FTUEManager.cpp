#include "progress/tutorial/FTUEManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/OverlayFTUE.h"
#include "progress/tutorial/TutorialProgress.h"

REGISTER_TYPE(FTUEManager);

void FTUEManager::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    LoadEvent::RegisterInterest(this, &FTUEManager::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &FTUEManager::Event_OnGameDataSaveRequest);
}

bool FTUEManager::IsTrackTutorialComplete() { return TutorialProgress::IsTutorialFinished(); }

void FTUEManager::ActivatePhase(FTUEPhase phase) {
    if (IsPhaseActive(phase))
        return LogWarning("FTUEManager::ActivatePhase() - Phase already active: {}", NameOf(phase));
    Instance()->m_activePhase = phase;
    EventDispatch::GenerateEvent("FTUEPhaseActivated", phase);
}

void FTUEManager::DeactivatePhase(FTUEPhase phase) {
    if (!IsPhaseActive(phase)) return;
    Instance()->m_activePhase = FTUEPhase::INVALID;
    EventDispatch::GenerateEvent("FTUEPhaseDeactivated", phase);
}

void FTUEManager::MarkPhaseComplete(FTUEPhase phase, bool performSave) {
    QZMarkPhaseComplete(phase, performSave);
    EventDispatch::GenerateEvent("FTUEPhaseCompleted", ActivePhase());
    Instance()->m_activePhase = FTUEPhase::INVALID;
}

void FTUEManager::QZMarkPhaseComplete(FTUEPhase phase, bool performSave) {
    Instance()->m_ftueData.m_completedPhase.at(int(phase)) = 1;
    if (performSave) PropertyStore::SaveDelayed();
}

void FTUEManager::EnableHighlight(Ref<Object> target, float visualDelay, bool enableSpotlight, bool enablePointer,
                                  bool enableBlocker, float rotation) {
    if (Overlay())
        Overlay()->EnableHighlight(target, visualDelay, enableSpotlight, enablePointer, enableBlocker, rotation);
}

void FTUEManager::DisableHighlight() {
    if (Overlay()) Overlay()->DisableHighlight();
}

bool FTUEManager::HighlightActive() { return Overlay() && Overlay()->HighlightActive(); }

void FTUEManager::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_activePhase = FTUEPhase::INVALID;
    m_ftueData = JSONRecord::Read<FTUEData>(properties.GetString(PropertyStoreID)).value_or(FTUEData());
    m_ftueData.m_completedPhase.resize(int(FTUEPhase::COUNT));

    // Older saves don't list the completed tutorial phases. If the player has made more than one run, mark
    // FirstPostTutorialRun as complete.
    if (!AllowNormalGameplay() && PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total) > 1) {
        ActivatePhase(FTUEPhase::FirstPostTutorialRun);
        MarkPhaseComplete(FTUEPhase::FirstPostTutorialRun, /*performSave=*/false);
    }
    m_initialised = true;
}

void FTUEManager::Event_OnGameDataSaveRequest() { StoreRecord(PropertyStoreID, m_ftueData); }
