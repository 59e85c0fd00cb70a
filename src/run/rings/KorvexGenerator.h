#pragma once
#include "core/systems/HasInstance.h"
#include "engine/text/Date.h"
#include "run/track/generation/TrackGenerator.h"

class ActiveProperties;

// Decides where star rings appear on the track, with a daily limit and a minimum distance between them. Lives in the
// game scene.
class KorvexGenerator : public Component, public HasInstance<KorvexGenerator> {
public:
    struct Korvex_Params {
        int maxDailyKorvex = 1;
        int minDistanceBeforeFirst = 500, maxDistanceBeforeFirst = 1500;
        int minDistanceBetween = 500, maxDistanceBetween = 1000;
        DESCRIBE(Korvex_Params, void, maxDailyKorvex, minDistanceBeforeFirst, maxDistanceBeforeFirst,
                 minDistanceBetween, maxDistanceBetween)
    };

    // True if a star ring may be placed at this distance. Always false in the tutorial, and in scenes without a
    // KorvexGenerator.
    static bool CanSpawnKorvex(float trackDistance);
    static void KorvexSpawned(float trackDistance);
    static void KorvexCollected();

    const Korvex_Params& CurrentParams() const { return m_defaultParams; }

protected:
    void OnStart() override;

private:
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest() const;
    void Event_ResetTrackState();
    void Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest&) { m_spawnedKorvexThisTrack = 0; }

    void ChooseNextSpawnDistance();
    bool ChangeDayIfDue();

    Korvex_Params m_defaultParams;

    DateTime m_today;
    int m_numberOfKorvexCollectedToday = 0, m_numberOfKorvexSpawnedToday = 0, m_spawnedKorvexThisTrack = 0;
    // Where the most recent star ring was placed, and where the next one may be placed. Measured in the total distance
    // of all runs.
    float m_spawnMarkerDist = 0, m_nextSpawnMarker = 0;
    float m_playerDistAtStartOfRun = 0;

    DESCRIBE(KorvexGenerator, Component, m_defaultParams)
};
