#pragma once
#include "run/track/generation/TrackPieceSequence.h"
#include "run/track/templates/CellFiller.h"
#include "run/track/templates/RingStreakConstructor.h"

class RingSequence;
class TrackSegment;

// Places one gameplay template on the track. While InProgress() is true, the caller must add a track piece of the type
// NextTrackType(), and pass it to AddGameplayTo.
class TemplateInstantiator : public Tracked {
public:
    using Kind = TrackEntity::Kind;
    using GenericPieceType = TrackPieceSequence::GenericPieceType;

    TemplateInstantiator(const GameplayTemplate& laid, GameplayTemplateGenerator& generator);

    const GameplayTemplate& GetTemplate() const { return *m_templateCreating; }
    bool InProgress() const { return m_currentRow < GetTemplate().RowCount(); }
    GenericPieceType NextTrackType() const;
    bool IsFlatTrackRequired() const;
    // Returns the factor by which to stretch the next track piece. Only pieces of the type EmptyAir, which have no
    // ground, are stretched. For all other pieces, returns 1.
    float GetStretchMultiplier();
    // Position of the template's last row, measured along the middle lane. Until the template is complete, the
    // tracker's Target() is null.
    const SplineTracker& EndPosition() const { return m_endPosition; }

    // Places the template's rows on this track piece. Ends when the template is complete, or when the next row doesn't
    // fit on this piece.
    Routine AddGameplayTo(Ref<TrackSegment> segment, Kind excludedEntities);
    // Places the template's rows, starting at the position of `tracker`. The tracker must be on the middle lane.
    Routine AddGameplayTo(SplineTracker tracker, Kind excludedEntities);

private:
    using Lane = GameplayTemplate::Lane;
    using Row = GameplayTemplate::Row;

    const Row& CurrentRow() const { return GetTemplate().GetRow(m_currentRow); }
    // Moves ahead by this distance. If the track piece ends first, returns false and stores the rest of the distance
    // for the next piece.
    bool Advance(float distance);
    void BeginPiece();
    void InstanceRow();
    void InstanceCell(const GameplayTemplate::Cell& cell, Lane lane);
    // Returns false if no object was created.
    bool InstanceEntity(const GameplayTemplate::Entity& entity, Lane lane, float height);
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
    // The distance between two of the enemies that leap out of a gap in the track.
    float m_snapfinSeperation = 0;
    SplineTracker m_endPosition;

    // The track piece on which objects are being placed.
    Ref<TrackSegment> m_segment;
    SplineTracker m_tracker;
    Ref<Object> m_container;
    Kind m_excludedEntities = Kind::Invalid;
};
