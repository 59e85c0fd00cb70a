#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// Turns what the application and a run announce into reports, and keeps the few facts of a run that only reports need.
// There is one, in the boot scene.
class GameAnalyticsMonoEvents : public Component {
public:
    // From 1. A spring begins the next, and so does a boss battle, which counts as one with the spring that leads to
    // it.
    static int TrackSection() { return Shared<Facts>().trackSection; }
    static const std::string& LastDeathReason() { return Shared<Facts>().lastDeathReason; } // in this run
    static std::optional<int> LoadTimeInSeconds() { return Shared<Facts>().loadTimeInSeconds; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool paused) override;

private:
    struct Facts {
        int trackSection = 1;
        std::string lastDeathReason;
        std::optional<int> loadTimeInSeconds;
    };

    void HearQuitLast();
    void OnApplicationQuit();

    void Event_OnAllAssetsLoaded();
    void Event_AgeConfirmed();
    void Event_AgeSetAtBoot(int);
    void Event_StartGameState(AppMode);

    void Event_OnNewGameStarted();
    void Event_OnBossBattleStart();
    void Event_OnSpringEnd();
    void Event_OnZoltDeath(std::string_view reason);
    void Event_OnGameFinished();

    bool m_incrementTrackSection = false; // at the next spring's end
    bool m_hasBooted = false;

    DESCRIBE(GameAnalyticsMonoEvents, Component)
};
