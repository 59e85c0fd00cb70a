#pragma once
#include "run/track/zones/TrackDatabase.h"

// The track pieces that exist in the world, oldest first. Destroys the pieces behind the runner, and enables colliders
// only near the runner. Owned by the TrackGenerator.
class TrackChain {
public:
    std::span<const Ref<TrackSegment>> Pieces() const { return m_pieces; }
    Ref<TrackSegment> LastCreatedPiece() const { return m_pieces.empty() ? nullptr : m_pieces.back(); }
    Ref<Object> PiecesParent() const { return m_piecesParent; }
    bool HasBegun() const { return bool(m_piecesParent); }
    int GetSegmentIndex(const TrackSegment& piece) const; // -1 if the piece is not in the chain

    // The length of the current track, without the pieces already destroyed.
    float GeneratedLength() const { return m_generatedLength; }
    void SetGeneratedLength(float length) { m_generatedLength = length; }
    // The length of all tracks since the start of the run.
    float TotalTrackLength() const { return m_totalTrackLength; }
    // The length of track in this run that counts for the difficulty: everything except empty air, set pieces and the
    // tutorial.
    float DifficultyRelevantTrackLength() const { return m_difficultyRelevantTrackLength; }

    void SetUseTrackCollision(bool use) { m_useTrackCollision = use; }
    // If true, each straight stays hidden until the runner comes near.
    bool IsStraightLoddingEnabled() const { return m_isTrackStraightLoddingEnabled; }
    void SetStraightLoddingEnabled(bool enabled) { m_isTrackStraightLoddingEnabled = enabled; }

    void ResetDistances();
    // Destroys all pieces. The next piece will be placed at the position of the TrackDatabase's object.
    void Begin(TrackDatabase& database);
    TrackSegment& CreateNextSegment(const TrackDatabase::TrackPiecePrefab& prefab, float stretchMultiplier,
                                    bool endSection);
    void CloseStraight() { m_isStraightOpen = false; }
    void EnableNextGameplayStraight();

    // Call this in every frame with the runner's track piece. Each time the runner reaches another piece, destroys the
    // oldest piece behind the runner, and removes passed entities from `dropFrom`. If `dropFrom` is null, all track
    // pieces and entities stay.
    void FollowRunner(Ref<TrackSegment> piece, TrackInfo* dropFrom);

    // Moves `root` and the objects below it from the layer "Default" to the layer "Trackpieces".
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
    // The first track piece of each straight that EnableNextGameplayStraight() hasn't enabled yet
    std::vector<Ref<TrackSegment>> m_straightStartPieces;
};
