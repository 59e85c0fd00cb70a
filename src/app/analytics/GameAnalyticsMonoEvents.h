#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// Reports events of the application and of runs to analytics. Belongs to the boot scene.
class GameAnalyticsMonoEvents : public Component {
public:
    // Returns the number of the current section of the track, from 1. Each spring leads to a new section.
    static int TrackSection() { return Shared<Section>().number; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool paused) override;

private:
    struct Section {
        int number = 1;
    };

    void HearQuitLast();
    void OnApplicationQuit();

    void Event_OnAllAssetsLoaded();
    void Event_AgeConfirmed() { StartRoutine(ReportPlayerState()); }
    Routine ReportPlayerState();
    void Event_AgeSetAtBoot(int);
    void Event_StartGameState(AppMode);

    void Event_OnNewGameStarted();
    void Event_OnBossBattleStart();
    void Event_OnSpringEnd();
    void Event_OnZoltDeath(std::string_view reason);
    void Event_OnGameFinished();
    void Event_RunCancelled() const;

    bool m_incrementTrackSection = false; // true if the next OnSpringEnd begins a new section
    bool m_hasBooted = false;
    std::optional<int> m_loadTimeInSeconds;
    std::string m_lastDeathReason; // cause of the last death, even if that was in an earlier run

    DESCRIBE(GameAnalyticsMonoEvents, Component)
};
