#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// Whether the player still has the tutorial of his first track before him, and what the save knows of it. Beside the
// TutorialSystem, which plays it; without this one there is no tutorial.
class TutorialProgress : public MonoSingleton<TutorialProgress> {
public:
    static constexpr std::string_view ShowTutorialProperty = "ShowTutorial",
                                      TrackTutorialShownProperty = "TrackTutorialShown";
    static constexpr std::string_view AttackTutorialShownProperty = "AttackTutorialShown",
                                      VriskTutorialShownProperty = "VriskTutorialShown";

    // It is still to be played, or is being played.
    static bool IsTrackTutorialEnabled() { return NotNull() && Instance()->IsWanted() && !Instance()->m_autoskip; }
    static bool IsTutorialEnabled() { return IsTrackTutorialEnabled(); }
    static bool IsTutorialFinished();
    static bool WasLastRunTrackTutorial() { return NotNull() && Instance()->m_lastRunWasTrackTutorial; }

    // The run that is being played, or has just ended, teaches: it doesn't count as one of the player's.
    static bool IsLesson() { return IsTrackTutorialEnabled() || WasLastRunTrackTutorial(); }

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

    // Saved
    bool m_showTutorial = true, m_trackTutorialShown = false, m_attackTutorialShown = false,
         m_vriskTutorialShown = false;

    bool m_autoskip = false, m_lastRunWasTrackTutorial = false;

    DESCRIBE(TutorialProgress, MonoSingleton<TutorialProgress>)
};
