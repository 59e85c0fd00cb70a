#pragma once
#include "core/systems/HasInstance.h"
#include "engine/text/Date.h"
#include "run/track/generation/TrackGenerator.h"

class ActiveProperties;

// Decides where star rings stand on the track: rarely, by the distance that the player has run in all his runs, and
// only so many a day. One that he has missed may come again. One for the whole game; lives in the game scene.
class KorvexGenerator : public Component, public HasInstance<KorvexGenerator> {
public:
    struct Korvex_Params {
        int maxDailyKorvex = 1;
        int minDistanceBeforeFirst = 500, maxDistanceBeforeFirst = 1500;
        int minDistanceBetween = 500, maxDistanceBetween = 1000;
        DESCRIBE(Korvex_Params, void, maxDailyKorvex, minDistanceBeforeFirst, maxDistanceBeforeFirst,
                 minDistanceBetween, maxDistanceBetween)
    };

    // Without a generator there are none.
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

    Korvex_Params m_defaultParams; // authored

    DateTime m_today;
    int m_numberOfKorvexCollectedToday = 0, m_numberOfKorvexSpawnedToday = 0, m_spawnedKorvexThisTrack = 0;
    // Over all runs
    float m_spawnMarkerDist = 0, m_nextSpawnMarker = 0; // of the last one, and from where the next may come
    float m_playerDistAtStartOfRun = 0;

    DESCRIBE(KorvexGenerator, Component, m_defaultParams)
};
