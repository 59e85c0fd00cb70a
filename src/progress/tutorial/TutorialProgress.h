#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// Knows whether the player still has to play the tutorial, and saves that. The TutorialSystem on the same object runs
// the tutorial. Without this component there is no tutorial.
class TutorialProgress : public MonoSingleton<TutorialProgress> {
public:
    static constexpr std::string_view ShowTutorialProperty = "ShowTutorial",
                                      TrackTutorialShownProperty = "TrackTutorialShown";
    static constexpr std::string_view AttackTutorialShownProperty = "AttackTutorialShown",
                                      VriskTutorialShownProperty = "VriskTutorialShown";

    // True until the player has completed the tutorial.
    static bool IsTrackTutorialEnabled() { return NotNull() && Instance()->IsWanted() && !Instance()->m_autoskip; }
    static bool IsTutorialEnabled() { return IsTrackTutorialEnabled(); }
    static bool IsTutorialFinished();
    static bool WasLastRunTrackTutorial() { return NotNull() && Instance()->m_lastRunWasTrackTutorial; }

    static bool Autoskip() { return Instance()->m_autoskip; }
    void SetAutoskip(bool skip) { m_autoskip = skip; }
    void SetShown(bool shown);
    bool ShowsTutorial() const { return m_showTutorial; }
    bool IsWanted() const { return m_showTutorial && !m_trackTutorialShown; }

protected:
    void OnCreate() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_OnNewGameStarted() { m_lastRunWasTrackTutorial = false; }

    // Fields in the save
    bool m_showTutorial = true, m_trackTutorialShown = false, m_attackTutorialShown = false,
         m_vriskTutorialShown = false;

    bool m_autoskip = false, m_lastRunWasTrackTutorial = false;

    DESCRIBE(TutorialProgress, MonoSingleton<TutorialProgress>)
};
