#pragma once
#include "run/track/entities/TrackEntity.h"
#include "run/track/generation/TrackPieceSequence.h"

class GameplayTemplateGenerator;
class TemplateInstantiator;
class TrackChain;
class TrackGenerator;
namespace engine {
class SpawnPool;
}

// Decides what one track is made of, from its first piece to its springs, and lays it a piece a frame: straights under
// gameplay templates, corners between them, set pieces, lessons, the phases of a boss battle, and the scenery.
// The TrackGenerator owns it and hosts its routines.
class TrackBuilder : public Tracked {
public:
    FLAG_ENUMERATION(CreateFlags, None = 0, ForSpringLanding = 1, SetPieces = 2, BossBattle = 4)

    TrackBuilder(TrackGenerator& generator, TrackChain& chain) : m_generator(generator), m_chain(chain) {}

    void StartRun() { m_gameplayStraightTemplatesGenerated = 0; }
    // With the zone's pieces loaded and the chain begun.
    Routine TrackCreator(CreateFlags flags, float emptyAirPrefix);
    // Runs beside the TrackCreator, one piece behind it. Without a pool the pieces stay bare.
    Routine ProcessDecorationQueue(Ref<SpawnPool> scenery, bool isBossTrack);

private:
    using Instantiator = std::unique_ptr<TemplateInstantiator>;
    using GenericPieceType = TrackPieceSequence::GenericPieceType;
    using SequenceFlags = TrackPieceSequence::Flags;

    Routine LayOpening(bool forSpringLanding, float emptyAirPrefix);
    Routine LayLessons();
    Routine LayStraightsAndCorners(int setPiecesLeft);
    Routine LaySetPiece();
    Routine LayBossBattle();
    Routine LayBossPhase(int firstTemplate, int templateCount, float end);
    bool IsFrameFull();
    bool IsFlatAndStraight() const;
    const TrackPieceSequence::Prefab* PlainStraightFor(const TrackPieceSequence::Prefab* chosen) const;
    Routine LayLastStraight();
    Routine LayEnding();

    Routine LayBareStraightsUpTo(float generatedLength);
    Routine LayStraightTemplate();
    bool IsGentle() const;
    Routine AddTemplateToTrack(Instantiator maker, bool forceFlat = false);
    Routine LayPiecesUnder(Ref<TemplateInstantiator> maker, bool forceFlat);
    Routine AddCornerPiece();
    Routine AddOptionalGameplay(Instantiator maker, Ref<TrackSegment> piece);
    RoutineOf<Ref<TrackSegment>> AddPieceToTrack(GenericPieceType type, SequenceFlags flags = SequenceFlags::None,
                                                 float lengthMultiplier = 1, bool endSection = false);
    TrackSegment& Lay(const TrackPieceSequence::Prefab* prefab, float lengthMultiplier = 1, bool endSection = false);
    void FinishGameplay(TrackSegment& piece);
    void RegisterGapStart(const TrackSegment& piece) const;

    Instantiator NextStraightTemplate() const;
    GameplayTemplateGenerator& Templates() const;

    TrackGenerator& m_generator;
    TrackChain& m_chain;

    std::optional<TrackPieceSequence> m_trackSequence;
    TrackEntity::Kind m_excludedEntities{};
    std::uint32_t m_excludedTemplates = 0;
    bool m_previousRampUp = false, m_needsOpenSky = false;
    float m_slopeEnd = 0; // of the last one
    int m_piecesInFrame = 0;
    int m_gameplayStraightTemplatesGenerated = 0; // in this run; the first ones are its openings
};
