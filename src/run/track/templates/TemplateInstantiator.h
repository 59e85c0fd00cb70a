#pragma once
#include "run/track/generation/TrackPieceSequence.h"
#include "run/track/templates/CellFiller.h"
#include "run/track/templates/RingStreakConstructor.h"

class RingSequence;
class TrackSegment;

// Lays one gameplay template onto the track, piece by piece. Whoever builds the track owns it, and goes on so:
//   while (maker->InProgress())
//       co_await maker->AddGameplayTo(<a new piece of NextTrackType and GetStretchMultiplier>, excluded);
class TemplateInstantiator : public Tracked {
public:
    using Kind = TrackEntity::Kind;
    using GenericPieceType = TrackPieceSequence::GenericPieceType;

    TemplateInstantiator(const GameplayTemplate& laid, GameplayTemplateGenerator& generator);

    const GameplayTemplate& GetTemplate() const { return *m_templateCreating; }
    bool InProgress() const { return m_currentRow < GetTemplate().RowCount(); }
    GenericPieceType NextTrackType() const;
    bool IsFlatTrackRequired() const;
    // For the next piece: the length of its air, or else 1.
    float GetStretchMultiplier();
    // At the last row; without a target until that is laid.
    const SplineTracker& EndPosition() const { return m_endPosition; }

    // These end when the template does, when the piece is used up, or when the next row needs another kind of piece.
    Routine AddGameplayTo(Ref<TrackSegment> segment, Kind excludedEntities);
    Routine AddGameplayTo(SplineTracker tracker, Kind excludedEntities); // from there on its middle lane

private:
    using Lane = GameplayTemplate::Lane;
    using Row = GameplayTemplate::Row;

    const Row& CurrentRow() const { return GetTemplate().GetRow(m_currentRow); }
    // False at the end of the piece; the rest of the way is then left over for the next.
    bool Advance(float distance);
    void BeginPiece();
    void InstanceRow();
    void InstanceCell(const GameplayTemplate::Cell& cell, Lane lane);
    bool InstanceEntity(const GameplayTemplate::Entity& entity, Lane lane,
                        float height); // whether an object came of it
    std::optional<Track::Lane> MissingLane() const;
    CellFiller::Site SiteAt(Lane lane) const;
    float TrackDistance() const;

    void AddDistanceTVIfDue();
    void AddRowOfVriskPads();
    void FillTrackWithSnapfins();
    Routine InstanceRings();
    void AddRing(const RingStreakConstructor::RingPlacement& ring, float heightOffset, RingSequence& sequence) const;

    Ref<const GameplayTemplate> m_templateCreating;
    Ref<GameplayTemplateGenerator> m_templateGenerator;
    const float m_templateSpacing, m_jumpHeight;
    CellFiller m_cellFiller;
    RingStreakConstructor m_ringStreakConstructor;

    int m_currentRow = 0, m_trackSegmentsConsumed = 0;
    float m_leftoverDeltaFromLastSegment = 0;
    int m_lastSnapfinGapCount = 0;
    float m_snapfinSeperation = 0; // with which the gap was measured
    SplineTracker m_endPosition;

    // The piece that is being filled
    Ref<TrackSegment> m_segment;
    SplineTracker m_tracker;
    Ref<Object> m_container;
    Kind m_excludedEntities = Kind::Invalid;
};
