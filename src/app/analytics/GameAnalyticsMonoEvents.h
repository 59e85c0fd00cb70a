#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// Turns what the application and a run announce into reports, and keeps the few facts of a run that only reports need.
// There is one, in the boot scene.
class GameAnalyticsMonoEvents : public Component {
public:
    // From 1. A spring begins the next, and so does a boss battle, which counts as one with the spring that leads to
    // it.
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
    void Event_RunCancelled() { ReportRunEnd("cancelled"); }
    void ReportRunEnd(std::string_view runStatus) const;

    bool m_incrementTrackSection = false; // at the next spring's end
    bool m_hasBooted = false;
    std::optional<int> m_loadTimeInSeconds;
    std::string m_lastDeathReason; // in this run

    DESCRIBE(GameAnalyticsMonoEvents, Component)
};
