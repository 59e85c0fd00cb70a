#include "run/track/generation/TrackBuilder.h"
#include "core/logging/QVOutput.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/generation/ExcludedTemplates.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/pacing/FrameTimeSentinal.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/segments/TrackSegmentScenicLayer.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/track/templates/TemplateInstantiator.h"
#include "run/track/zones/ZoneInfo.h"
#include "run/tutorial/TutorialSystem.h"

using Elevation = TrackDatabase::ElevationType;
using Group = GameplayTemplate::Group;
using PieceType = TrackDatabase::PieceType;

constexpr auto canFail = GameplayTemplateGenerator::Failure::CanFail;

Routine TrackBuilder::TrackCreator(CreateFlags flags, float emptyAirPrefix) {
    const TrackGenerationParameters& tuning = m_generator.GenerationParams();
    // On other tracks, m_excludedTemplates keeps the value of the previous track. So the track after a boss battle has
    // no hills.
    if (HasFlag(flags, CreateFlags::BossBattle)) m_excludedTemplates = ExcludedTemplates::gap;
    m_trackSequence.emplace(m_generator.Rng(), m_generator.Database(), tuning, m_excludedTemplates);
    const bool hasSetPieces = HasFlag(flags, CreateFlags::SetPieces) && m_trackSequence->HasSetPieces();

    co_await LayOpening(HasFlag(flags, CreateFlags::ForSpringLanding), emptyAirPrefix);
    if (TutorialProgress::IsTrackTutorialEnabled()) co_await LayLessons();
    else if (HasFlag(flags, CreateFlags::BossBattle)) co_await LayBossBattle();
    else co_await LayStraightsAndCorners(hasSetPieces ? tuning.SetPiecePerSetPieceTrack() : 0);
    co_await LayEnding();
}

Routine TrackBuilder::LayOpening(bool forSpringLanding, float emptyAirPrefix) {
    if (emptyAirPrefix > 0) co_await AddPieceToTrack(GenericPieceType::EmptyAir, SequenceFlags::None, emptyAirPrefix);
    m_chain.SetGeneratedLength(0); // don't count the empty piece that may lie before the track
    Lay(m_trackSequence->GetNext(forSpringLanding ? GenericPieceType::TrackCap : GenericPieceType::GameStart));

    const TrackGenerationParameters& tuning = m_generator.GenerationParams();
    co_await LayBareStraightsUpTo(forSpringLanding ? tuning.SpringLandingTemplateFreeDistance()
                                                   : tuning.InitialTemplateFreeDistance());
    const bool hasTrackGaps = m_generator.CurrentZone().Supports(TrackDatabase::ZoneCapability::TrackGaps);
    m_excludedEntities = {};
    m_excludedTemplates = hasTrackGaps ? 0 : ExcludedTemplates::trackGap;
    co_await AddTemplateToTrack(Templates().CreateTemplate(Group::FixedStart, 0, m_excludedTemplates));
    ++m_gameplayStraightTemplatesGenerated;
}

Routine TrackBuilder::LayLessons() {
    const auto [start, count, type] = TutorialSystem::CurrentSectionTemplates();
    for (int index = start; index < start + count; ++index)
        co_await AddTemplateToTrack(Templates().CreateTutorialTemplate(index), true);
}

Routine TrackBuilder::LayStraightsAndCorners(int setPiecesLeft) {
    const TrackGenerationParameters& tuning = m_generator.GenerationParams();
    for (int cornersUntilSetPiece = 1;; --cornersUntilSetPiece) {
        const float straightEnd = m_chain.GeneratedLength() + tuning.MinStraightLength();
        while (m_chain.GeneratedLength() < straightEnd) {
            if (cornersUntilSetPiece > 0 || setPiecesLeft == 0) {
                co_await LayStraightTemplate();
                continue;
            }
            co_await LaySetPiece();
            --setPiecesLeft;
            cornersUntilSetPiece = m_generator.Rng().Next(2) + 2;
        }
        if (!m_generator.GameplayMorePiecesRequired()) break;
        co_await AddCornerPiece();
        m_chain.CloseStraight();
    }
    co_await LayLastStraight();
}

Routine TrackBuilder::LaySetPiece() {
    co_await AddPieceToTrack(GenericPieceType::Straight, SequenceFlags::ForceToLowElevation);
    Instantiator maker = Templates().CreateRandomTemplateFromGroup(Group::SetPiece, m_excludedTemplates);
    if (maker) TutorialSystem::NotifyTemplate(maker->GetTemplate().Name(), m_chain.TotalTrackLength());
    const Ref<TrackSegment> piece = co_await AddPieceToTrack(GenericPieceType::SetPiece);
    co_await AddOptionalGameplay(std::move(maker), piece);
    co_await LayBareStraightsUpTo(m_chain.GeneratedLength() +
                                  m_generator.GenerationParams().AfterSetPieceTemplateFreeDistance());
}

// Builds the track for a boss battle. Each phase gets as much track as the runner covers in `phase.duration` seconds at
// the start speed of a run.
Routine TrackBuilder::LayBossBattle() {
    const Ref<BossBattleSystem> battle = BossBattleSystem::Instance();
    if (battle) battle->SetDifficulty();
    float start = 0; // track distance at which the current phase of the battle starts
    for (int index = 0; BossBattleSystem::GetPhase(index); index = battle->GetNextPhaseIndex(index)) {
        BossBattleSystem::Phase& phase = *BossBattleSystem::GetPhase(index);
        if (!phase.HasTrack()) break;

        m_excludedEntities = phase.excludedEntities;
        m_excludedTemplates |= phase.excludedTemplates;
        co_await LayBossPhase(phase.startIndex, phase.templateCount,
                              start + phase.duration * Zolt::Handling()->StartSpeed());
        phase.trackDistance = m_chain.GeneratedLength() - start;
        start = m_chain.GeneratedLength();
    }
    co_await LayLastStraight();
}

Routine TrackBuilder::LayBossPhase(int firstTemplate, int templateCount, float end) {
    if (IsFlatAndStraight()) {
        for (int laid = 0; m_chain.GeneratedLength() < end; ++laid)
            co_await AddTemplateToTrack(
                Templates().CreateBossBattleTemplate(firstTemplate + laid % std::max(templateCount, 1)), true);
        m_chain.CloseStraight();
    }
    while (m_chain.GeneratedLength() < end) {
        const float straightEnd = m_chain.GeneratedLength() + m_generator.GenerationParams().MinStraightLength();
        do co_await LayStraightTemplate();
        while (m_chain.GeneratedLength() < straightEnd);
        if (m_chain.GeneratedLength() < end && !(m_excludedTemplates & ExcludedTemplates::corner))
            co_await AddCornerPiece();
        m_chain.CloseStraight();
    }
}

// Adds the last gameplay template before the springs at the end of the track. If the template leaves room on its track
// piece, adds a short second template there.
Routine TrackBuilder::LayLastStraight() {
    const Instantiator last = NextStraightTemplate();
    co_await LayPiecesUnder(last.get(), false);
    if (!last || !last->EndPosition().Target()) co_return;

    const SplineTracker& marker = last->EndPosition();
    const float room = marker.Target()->Length() - marker.CurrentDistance();
    if (room <= 0 || GameplayTemplateGenerator::IsOrderedGameplayEnabled()) co_return;
    if (const Instantiator filler = Templates().GetTemplateOfMaxLength(Group::Standard, room))
        co_await filler->AddGameplayTo(marker, m_excludedEntities);
}

Routine TrackBuilder::LayEnding() {
    co_await AddTemplateToTrack(Templates().CreateRandomTemplateFromGroup(Group::EndTrackSpring, m_excludedTemplates));
    co_await AddPieceToTrack(GenericPieceType::TrackCap);
    co_await AddPieceToTrack(GenericPieceType::EmptyAir, SequenceFlags::None, 1, true);
}

Routine TrackBuilder::LayBareStraightsUpTo(float generatedLength) {
    while (m_chain.GeneratedLength() < generatedLength) co_await AddPieceToTrack(GenericPieceType::Straight);
}

Routine TrackBuilder::LayStraightTemplate() {
    co_await AddTemplateToTrack(NextStraightTemplate());
    ++m_gameplayStraightTemplatesGenerated;
}

Routine TrackBuilder::AddTemplateToTrack(Instantiator maker, bool forceFlat) {
    co_await LayPiecesUnder(maker.get(), forceFlat);
}

Routine TrackBuilder::LayPiecesUnder(Ref<TemplateInstantiator> maker, bool forceFlat) {
    if (!maker || !maker->InProgress()) {
        // Add a piece even without a template. Otherwise, the callers would loop forever, because they call this
        // function until the track is long enough.
        co_await AddPieceToTrack(GenericPieceType::Straight);
        co_return;
    }
    TutorialSystem::NotifyTemplate(maker->GetTemplate().Name(), m_chain.TotalTrackLength());
    const bool isFlat = forceFlat || maker->IsFlatTrackRequired();
    const SequenceFlags flags = isFlat ? SequenceFlags::NoElevationChanges : SequenceFlags::None;
    while (maker->InProgress()) {
        const Ref<TrackSegment> piece =
            co_await AddPieceToTrack(maker->NextTrackType(), flags, maker->GetStretchMultiplier());
        // On a ramp down, use a template without hazards, because the player would see hazards too late.
        if (piece->Elevation() == Elevation::RampDown)
            co_await AddOptionalGameplay(
                Templates().CreateRandomTemplateFromGroup(Group::Hilly, m_excludedTemplates, canFail), piece);
        else co_await maker->AddGameplayTo(piece, m_excludedEntities);
        FinishGameplay(*piece);
    }
}

Routine TrackBuilder::AddCornerPiece() {
    TrackSegment& corner = Lay(m_trackSequence->NextCorner());
    const Group group =
        m_previousRampUp || corner.Elevation() == Elevation::RampDown ? Group::HillyCorner : Group::Corner;
    co_await AddOptionalGameplay(Templates().CreateRandomTemplateFromGroup(group, m_excludedTemplates, canFail),
                                 corner);
    FinishGameplay(*m_chain.LastCreatedPiece());
}

Routine TrackBuilder::AddOptionalGameplay(Instantiator maker, Ref<TrackSegment> piece) {
    if (maker) co_await maker->AddGameplayTo(piece, m_excludedEntities);
}

void TrackBuilder::FinishGameplay(TrackSegment& piece) {
    piece.SetGameplayEnabled(!m_chain.IsStraightLoddingEnabled());
    m_previousRampUp = piece.Elevation() == Elevation::RampUp;
}

RoutineOf<Ref<TrackSegment>> TrackBuilder::AddPieceToTrack(GenericPieceType type, SequenceFlags flags,
                                                           float lengthMultiplier, bool endSection) {
    co_await NextFrame();
    if (m_excludedTemplates & ExcludedTemplates::elevation) flags = SequenceFlags::ForceToLowElevation;
    co_return Lay(m_trackSequence->GetNext(type, flags), lengthMultiplier, endSection);
}

bool TrackBuilder::IsFlatAndStraight() const {
    constexpr std::uint32_t all = ExcludedTemplates::gap | ExcludedTemplates::elevation | ExcludedTemplates::corner;
    return (m_excludedTemplates & all) == all;
}

TrackSegment& TrackBuilder::Lay(const TrackPieceSequence::Prefab* prefab, float lengthMultiplier, bool endSection) {
    if (prefab && prefab->object) return m_chain.CreateNextSegment(*prefab, lengthMultiplier, endSection);

    QVOutput::LogError("TrackBuilder - {0} lacks a piece; a straight takes its place.",
                       m_generator.CurrentZoneIDName());
    const TrackPieceSequence::Prefab* straight = m_generator.Database().PickFirstPrefabOfType(PieceType::Standard);
    if (!straight) throw std::runtime_error("there is no straight piece");
    return m_chain.CreateNextSegment(*straight, 1, endSection);
}

TrackBuilder::Instantiator TrackBuilder::NextStraightTemplate() const {
    return Templates().CreateTemplate(Group::FixedStart, m_gameplayStraightTemplatesGenerated, m_excludedTemplates);
}

GameplayTemplateGenerator& TrackBuilder::Templates() const { return m_generator.TemplateGenerator(); }

// Adds scenery to each track piece as soon as the next piece exists. The last piece before the TrackEnd gets no
// scenery.
Routine TrackBuilder::ProcessDecorationQueue(Ref<SpawnPool> scenery, bool isBossTrack) {
    co_await Until([this] { return !m_chain.Pieces().empty(); });
    for (Ref<TrackSegment> piece = m_chain.Pieces().front(); !piece->EndSegment(); piece = piece->NextSegment()) {
        co_await Until([&] { return piece->NextSegment(); });
        if (piece->NextSegment()->PieceType() == PieceType::TrackEnd) continue;
        RegisterGapStart(*piece);

        const Ref<TrackSegmentScenicLayer> layer = piece->GetObject().Find<TrackSegmentScenicLayer>();
        if (layer && scenery) layer->InstanceScenicLayer(*scenery, m_generator.Rng(), isBossTrack);
        TrackChain::SetPieceLayerRecursive(piece->GetObject());
        if (FrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
    }
}

void TrackBuilder::RegisterGapStart(const TrackSegment& piece) const {
    if (!piece.IsMissingAnyLanes()) return;
    const Track::Lane lane = TrackDatabase::GetLaneGap(piece.PieceType());
    const Ref<TrackSegment> previous = piece.PreviousSegment();
    if (previous && previous->IsMissingAnyLanes() && previous->IsMissingLane(lane)) return;
    m_generator.Info().RegisterEntity(std::make_shared<TrackEntity>(TrackEntity::Kind::GapStart, lane),
                                      piece.TrackPosition());
}
