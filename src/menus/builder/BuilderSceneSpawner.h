#pragma once
#include "run/track/generation/TrackGenerator.h"

// Loads the builder scene of the start zone whenever the track is reset. Unloads the scene when the runner jumps from
// the first spring to another track.
class BuilderSceneSpawner : public Component {
public:
    // True once the builder scene has loaded, or has failed to load.
    static bool IsReady() { return Shared<Readiness>().ready; }
    static std::string GetBuilderBundleGroupID(int zoneIndex); // empty if there is no such zone

protected:
    void OnStart() override;

private:
    static constexpr int noZone = -1;
    struct Readiness {
        bool ready = false;
    };

    void Event_ResetTrackState();
    void Event_RequestNewTrackMidGame(TrackGenerator::MidGameNewTrackRequest) { Want(noZone); }
    void Event_OnNewGameStarted();
    void Want(int zoneIndex);
    Routine ChangeZoneAsync();
    Routine LoadBuilderSceneSync(int zoneIndex);
    Routine UnloadBuilderSceneAsync();
    Routine SleepOncePassed();
    void SetAwake(bool awake);

    // The builder site is hidden when the runner is this far from the start.
    float m_passedAtDistance = 80;

    Ref<Scene> m_loadedScene;
    int m_loadedZoneIndex = noZone;
    std::optional<int> m_wantedZoneIndex; // next zone to load; empty once its loading has begun
    Ref<Running> m_changing, m_waitingToSleep;

    DESCRIBE(BuilderSceneSpawner, Component, m_passedAtDistance)
};
