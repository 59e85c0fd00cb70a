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

// Builds one track, spread over many frames: chooses the track pieces and the gameplay templates, and adds scenery.
// Owned by the TrackGenerator.
class TrackBuilder : public Tracked {
public:
    FLAG_ENUMERATION(CreateFlags, None = 0, ForSpringLanding = 1, SetPieces = 2, BossBattle = 4)

    TrackBuilder(TrackGenerator& generator, TrackChain& chain) : m_generator(generator), m_chain(chain) {}

    void StartRun() { m_gameplayStraightTemplatesGenerated = 0; }
    // Builds the whole track. The zone's pieces must be loaded, and TrackChain::Begin must have been called.
    Routine TrackCreator(CreateFlags flags, float emptyAirPrefix);
    // Adds scenery to the new track pieces, and registers gaps in the TrackInfo. Start this routine together with
    // TrackCreator(), which creates the pieces. `scenery` may be null.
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
    bool IsFlatAndStraight() const;
    Routine LayLastStraight();
    Routine LayEnding();

    Routine LayBareStraightsUpTo(float generatedLength);
    Routine LayStraightTemplate();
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
    bool m_previousRampUp = false;
    // Number of templates placed on straights in this run. Used to choose the next template: the first few come from
    // the group FixedStart.
    int m_gameplayStraightTemplatesGenerated = 0;
};
