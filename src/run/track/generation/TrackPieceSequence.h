/*
 * Keeps the state behind the choice of track pieces: the last request, the last height and two
 * sequences that take their runs from NextElevationRun and NextCornerRun. GetNext and NextCorner
 * both pick through PickRandomPrefab, which can move the elevation on. The random generator, the
 * database and the tuning values are held by reference, so they must outlive the sequence.
 */
#pragma once
#include "run/track/generation/SequenceLooper.h"
#include "run/track/zones/TrackDatabase.h"

class TrackGenerationParameters;

// Chooses the pieces of one track. Mixes low, high and hilly parts, and left and right turns. The TrackBuilder makes a
// new sequence for each track.
class TrackPieceSequence {
public:
    ENUMERATION(GenericPieceType, Straight, SetPiece, GapLeft, GapLeftEnd, GapRight, GapRightEnd, TrackCap, EmptyAir,
                GameStart)
    FLAG_ENUMERATION(Flags, None = 0, NoElevationChanges = 2, ForceToLowElevation = 3)
    using Prefab = TrackDatabase::TrackPiecePrefab;

    TrackPieceSequence(RandomGenerator& random, const TrackDatabase& database,
                       const TrackGenerationParameters& parameters, std::uint32_t excludedTemplates);
    // The two loopers capture `this`, so a copy would call back into the original object.
    TrackPieceSequence(const TrackPieceSequence&) = delete;

    // Returns null if the zone has no such piece. The pointer is valid until the TrackDatabase loads a zone again.
    const Prefab* GetNext(GenericPieceType type, Flags flags = Flags::None);
    const Prefab* NextCorner();
    bool HasSetPieces() const { return !SetPieceTypes().empty(); }

    int CountPrefabsMatching(TrackDatabase::ElevationType elevation, TrackDatabase::PieceType type) const;
    const Prefab* FindNthPrefab(TrackDatabase::ElevationType elevation, TrackDatabase::PieceType type, int n) const;
    bool IsAny(TrackDatabase::ElevationType elevation, TrackDatabase::PieceType type) const {
        return FindNthPrefab(elevation, type, 0);
    }

private:
    using PieceType = TrackDatabase::PieceType;
    using Elevation = TrackDatabase::ElevationType;
    // StayFlat and ForceToLow leave the elevation sequence where it is.
    enum class ElevationChanges { FollowSequence, StayFlat, ForceToLow };
    enum class Height { Low, High };

    PieceType GetPieceTypeFromGenericRequest(GenericPieceType type);
    std::vector<PieceType> SetPieceTypes() const;
    PieceType NextSetPieceType();

    const Prefab* PickRandomPrefab(PieceType type, ElevationChanges changes);
    Elevation WantedElevation(ElevationChanges changes) const;
    void NextElevation();

    std::vector<Height> NextElevationRun();
    std::vector<Height> HillyRun();
    std::vector<Height> LevelRun(Height height, int minLength, int maxLength);
    std::vector<PieceType> NextCornerRun();

    RandomGenerator& m_random;
    const TrackDatabase& m_database;
    const TrackGenerationParameters& m_generationParams;
    const bool m_allowsElevation;

    // Starts as EmptyAir, so that a TrackCap as the first request gives TrackStart.
    GenericPieceType m_lastRequestedType = GenericPieceType::EmptyAir;
    // The height from which the next piece starts. Compared with the wanted height, it decides
    // between a level piece and a ramp.
    Height m_previousElevation = Height::Low;
    bool m_lastRunWasLow = false;
    SequenceLooper<Height> m_currentElevationSequence{[this] { return NextElevationRun(); }};
    // Empty until the first corner run, then fixed for the whole track.
    std::optional<PieceType> m_firstTurn;
    SequenceLooper<PieceType> m_corneringSequence{[this] { return NextCornerRun(); }};
};
