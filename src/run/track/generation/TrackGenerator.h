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

// The endless track. It lays a new one at "ResetTrackState" and after every spring: loads the zone, lets the
// TrackBuilder fill the TrackChain, and raises "OnTrackGenerationComplete". All steps are routines of this component,
// so that stopping those ends a build wherever it is. One for the whole game; lives in the game scene.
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

    // Loads the enemies of the destination, then raises the event of this name.
    void RequestNewTrackMidGame(MidGameNewTrackRequest request) { StartRoutine(LoadContentAndRequest(request)); }
    void AbortGeneration();
    bool IsTrackGenerated() const { return m_trackIsGenerated; } // stays so while the tracks after springs are laid
    // The last reset came with the builder open: it has loaded the zone, and lays no track until the next.
    bool IsBuilderOnly() const { return m_builderOnly; }
    // A build waits before it loads anything while this is false.
    void SetCanGenerateTrackPieces(bool can) { m_canGenerateTrack = can; }
    // The track is dropped behind whatever is on this spline, in place of the runner: for flights and tests.
    void Follow(Callback<Ref<Spline>()> currentSpline) { m_followed = currentSpline; }

    int CurrentZoneIndex() const { return m_currentZoneIndex; } // -1 before the first build, as the next two
    int CurrentlyLoadingZoneIndex() const { return m_currentlyLoadingZoneIndex; }
    int CurrentFullyLoadedZoneIndex() const { return m_currentFullyLoadedZoneIndex; }
    // Before the first build, the zone in which the run will start.
    const TrackDatabase::ZoneInfo& CurrentZone() const;
    TrackZone CurrentZoneID() const { return CurrentZone().id; }
    std::string_view CurrentZoneIDName() const { return CurrentZone().IDName(); }
    float CurrentTrackHeight() const { return CurrentZone().heightOffset; }
    float GetTrackHeightForZone(int zoneIndex) const { return ZoneAt(zoneIndex).heightOffset; }
    TrackZone GetTrackZone(int zoneIndex) const { return ZoneAt(zoneIndex).id; }

    TrackDatabase& Database() const { return *m_database; }
    TrackGenerationParameters& GenerationParams() const { return *m_generationParams; }
    GameplayTemplateGenerator& TemplateGenerator() const { return *m_gameplayTemplateGenerator; }
    const TrackChain& Chain() const { return m_chain; }
    bool GameplayMorePiecesRequired() const; // the track that is being laid is still too short
    float DifficultyRelevantLengthAtTrackStart() const { return m_trackStartDifficultyRelevantLength; }

    // All chance of a run's tracks. It stays the same object, and is seeded anew with every reset.
    RandomGenerator& Rng() { return m_rng; }
    int Seed() const { return m_seed; }
    // By `--set track-seed=N`; else -1.
    static int FixedSeed();
    static bool IsSeedFixed() { return FixedSeed() >= 0; }
    static void ResetFixedSeed(); // from the next run on, each draws its own again

    // Whether the springs of the track that is being laid may lead to a boss.
    bool CanHaveBossBattle() const { return m_canHaveBossBattle; }

    bool IsAvailable() const override { return m_chain.HasBegun(); }
    Ref<Spline> StartSpline() const override; // none while no piece is laid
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
    bool IsZone(int zoneIndex) const { return zoneIndex >= 0 && zoneIndex < std::ssize(m_database->Zones()); }
    const TrackDatabase::ZoneInfo& ZoneAt(int zoneIndex) const; // the start zone, for an index that is none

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
