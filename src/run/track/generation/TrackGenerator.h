#pragma once
#include "core/systems/HasInstance.h"
#include "run/track/generation/MidGameNewTrackRequest.h"
#include "run/track/generation/TrackChain.h"
#include "run/track/objects/SpringTV.h"
#include "run/track/segments/SegmentEnabler.h"
#include "run/track/zones/ZoneAssets.h"

class GameplayTemplateGenerator;
class TrackBuilder;
class TrackGenerationParameters;

// Generates the endless track: a first track when a run starts, and a new track each time the runner jumps from a
// spring. Raises "OnTrackGenerationComplete" when a track is ready. Lives in the game scene.
class TrackGenerator : public Track, public HasInstance<TrackGenerator> {
public:
    ENUMERATION(TrackGenerationState, None, Building_Reset, Building_Midgame)

    using MidGameNewTrackRequest = ::MidGameNewTrackRequest;

    TrackGenerator();
    ~TrackGenerator() override;
    static TrackGenerationState GenerationState() {
        return s_instance ? s_instance->m_state : TrackGenerationState::None;
    }
    static int GetZoneCount(bool includeInvalid = false);

    // Loads the enemies of the destination zone, then raises the event "RequestNewTrackMidGame".
    void RequestNewTrackMidGame(MidGameNewTrackRequest request) { StartRoutine(LoadContentAndRequest(request)); }
    void AbortGeneration();
    // True once the first track of the run has been generated. Stays true while the next tracks are generated.
    bool IsTrackGenerated() const { return m_trackIsGenerated; }
    // True if the generator has loaded the zone, but built no track, because the builder menu was open.
    bool IsBuilderOnly() const { return m_builderOnly; }
    // If set to false, the generation of a track waits before it loads the track pieces.
    void SetCanGenerateTrackPieces(bool can) { m_canGenerateTrack = can; }
    // For the TrackFlight and tests, which have no runner. Makes the generator remove the track pieces behind the
    // spline that `currentSpline` returns, not the pieces behind the runner.
    void Follow(Callback<Ref<Spline>()> currentSpline) { m_followed = currentSpline; }

    int CurrentZoneIndex() const { return m_currentZoneIndex; } // -1 before the first track is generated
    int CurrentlyLoadingZoneIndex() const { return m_currentlyLoadingZoneIndex; }
    int CurrentFullyLoadedZoneIndex() const { return m_currentFullyLoadedZoneIndex; }
    // Returns the zone of the current track. Before the first track is generated, returns the zone in which the run
    // will start.
    const TrackDatabase::ZoneInfo& CurrentZone() const;
    TrackZone CurrentZoneID() const;
    std::string_view CurrentZoneIDName() const;
    float CurrentTrackHeight() const;
    float GetTrackHeightForZone(int zoneIndex) const;
    TrackZone GetTrackZone(int zoneIndex) const;

    TrackDatabase& Database() const { return *m_database; }
    TrackGenerationParameters& GenerationParams() const { return *m_generationParams; }
    GameplayTemplateGenerator& TemplateGenerator() const { return *m_gameplayTemplateGenerator; }
    const TrackChain& Chain() const { return m_chain; }
    // True while the track under construction is too short.
    bool GameplayMorePiecesRequired() const;
    float DifficultyRelevantLengthAtTrackStart() const { return m_trackStartDifficultyRelevantLength; }

    // The random numbers for generating the tracks. Each event "ResetTrackState" seeds the generator again.
    RandomGenerator& Rng() { return m_rng; }
    int Seed() const { return m_seed; }
    // Returns the seed set with `--set track-seed=N`, or -1.
    static int FixedSeed();
    static bool IsSeedFixed() { return FixedSeed() >= 0; }
    static void ResetFixedSeed(); // from the next "ResetTrackState" on, the seed comes from the clock

    // True if a spring of the current track can lead to a boss.
    bool CanHaveBossBattle() const { return m_canHaveBossBattle; }

    bool IsAvailable() const override { return m_chain.HasBegun(); }
    Ref<Spline> StartSpline() const override; // null while there are no track pieces
    SplineUtils::SplineParameters GetSplineToSideOf(Ref<Spline> fromSpline, const LightweightTransform& fromTransform,
                                                    SideDirection toDirection) const override;
    Ref<Spline> GetNextSpline(const SplineTracker& stoppedTracker) const override;
    Lane GetLaneOfSpline(Ref<Spline> spline) const override;
    PooledList<Ref<Spline>> GetParallelSplineCandidates(Ref<Spline> spline) const override;

protected:
    void OnCreate() override;
    void RegisterEvents() override;

private:
    struct Order;

    void Event_ResetTrackState();
    void Event_RequestNewTrackMidGame(MidGameNewTrackRequest request);
    Routine LoadContentAndRequest(MidGameNewTrackRequest request);
    Routine RetryRequest(MidGameNewTrackRequest request);
    void InitialiseGeneration();

    void LaunchTrackCreationKickoff(Order order);
    Routine LaunchTrackCreation(Order order);
    Routine TrackCreationKickoff(Order order, int piecesZoneIndex);
    Routine LayTrack(Order order);
    void FinishGeneration();
    Routine TrackDestroyer(bool destroyTrack);
    Ref<Spline> RunnersSpline() const;
    bool IsZone(int zoneIndex) const;
    const TrackDatabase::ZoneInfo& ZoneAt(int zoneIndex) const; // the start zone if the index is invalid

    Ref<GameplayTemplateGenerator> m_gameplayTemplateGenerator;

    Ref<TrackDatabase> m_database;
    Ref<TrackGenerationParameters> m_generationParams;
    ZoneAssets m_zoneAssets;
    TrackChain m_chain;
    std::unique_ptr<TrackBuilder> m_builder;
    SegmentEnabler m_segmentEnabler;
    Callback<Ref<Spline>()> m_followed;

    TrackGenerationState m_state = TrackGenerationState::None;
    bool m_trackIsGenerated = false, m_builderOnly = false, m_canGenerateTrack = true, m_canHaveBossBattle = false;
    int m_seed = 0;
    RandomGenerator m_rng{0};
    float m_trackStartDifficultyRelevantLength = 0;

    int m_currentZoneIndex = -1, m_currentlyLoadingZoneIndex = -1, m_currentFullyLoadedZoneIndex = -1;

    DESCRIBE(TrackGenerator, Track, m_gameplayTemplateGenerator)
};
