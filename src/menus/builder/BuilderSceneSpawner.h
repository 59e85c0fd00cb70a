#pragma once
#include "run/track/generation/TrackGenerator.h"

// Keeps the builder site of the start zone loaded, from each reset of the track until the first spring of a run. It
// makes one change at a time, between "OnBuilderSceneLoadStart" and "OnBuilderSceneLoadFinish"; what is asked for
// meanwhile is served afterwards. One for the whole game; lives in the global scene.
class BuilderSceneSpawner : public Component {
public:
    // The site stands in its place, or has failed to load: nobody waits for it in vain.
    static bool IsReady() { return Shared<Readiness>().ready; }
    static std::string GetBuilderBundleGroupID(int zoneIndex); // empty for an index that is no zone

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

    float m_passedAtDistance = 80; // authored: from here on the runner cannot see the site

    Ref<Scene> m_loadedScene;
    int m_loadedZoneIndex = noZone;
    std::optional<int> m_wantedZoneIndex; // until its change begins
    Ref<Running> m_changing, m_waitingToSleep;

    DESCRIBE(BuilderSceneSpawner, Component, m_passedAtDistance)
};
