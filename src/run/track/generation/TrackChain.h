#pragma once
#include "run/track/zones/TrackDatabase.h"

// The pieces that lie in the world, oldest first: joins new ones on, keeps colliders and what shows near the runner,
// and drops those that the runner has left behind. The TrackGenerator owns it.
class TrackChain {
public:
    std::span<const Ref<TrackSegment>> Pieces() const { return m_pieces; }
    Ref<TrackSegment> LastCreatedPiece() const { return m_pieces.empty() ? nullptr : m_pieces.back(); }
    Ref<Object> PiecesParent() const { return m_piecesParent; }
    bool HasBegun() const { return bool(m_piecesParent); }
    int GetSegmentIndex(const TrackSegment& piece) const; // -1 for one that is not in the chain

    float GeneratedLength() const { return m_generatedLength; } // of this track, without what was dropped
    void SetGeneratedLength(float length) { m_generatedLength = length; }
    // These two go on from track to track until the next run. Air, set pieces and lessons make nothing harder.
    float TotalTrackLength() const { return m_totalTrackLength; }
    float DifficultyRelevantTrackLength() const { return m_difficultyRelevantTrackLength; }

    void SetUseTrackCollision(bool use) { m_useTrackCollision = use; }
    // With it, a straight shows only once the runner comes near.
    bool IsStraightLoddingEnabled() const { return m_isTrackStraightLoddingEnabled; }
    void SetStraightLoddingEnabled(bool enabled) { m_isTrackStraightLoddingEnabled = enabled; }

    void ResetDistances();
    // Destroys all pieces. The next one starts at the database's object, turned as that is.
    void Begin(TrackDatabase& database);
    TrackSegment& CreateNextSegment(const TrackDatabase::TrackPiecePrefab& prefab, float stretchMultiplier,
                                    bool endSection);
    void CloseStraight() { m_isStraightOpen = false; }
    void EnableNextGameplayStraight();

    // To be told in every frame, with none while there is no runner on the track. Without an index nothing is dropped.
    void FollowRunner(Ref<TrackSegment> piece, TrackInfo* dropFrom);

    // Puts what is on the default layer onto that of the track.
    static void SetPieceLayerRecursive(Object& root);

private:
    void PostProcessNewTrackPiece(TrackSegment& piece);
    bool IsNextStraightDue() const;
    bool IsOldestLeftBehind() const;
    void DestroyOldestTrackSegment(TrackInfo& info);
    void SetTrackSegmentCollision(Ref<TrackSegment> piece, bool collides) const;
    void EnableCollisionOnSegmentSequence(TrackSegment& piece) const;

    Ref<TrackDatabase> m_database;
    Ref<Object> m_piecesParent;
    std::vector<Ref<TrackSegment>> m_pieces;
    Ref<TrackSegment> m_runnersPiece;
    bool m_useTrackCollision = true;

    int m_pieceSuffix = 0;
    float m_generatedLength = 0, m_totalTrackLength = 0, m_difficultyRelevantTrackLength = 0;

    bool m_isTrackStraightLoddingEnabled = false, m_isStraightOpen = false;
    std::vector<Ref<TrackSegment>> m_straightStartPieces; // of those that do not show yet
};
