#include "run/track/templates/TemplateInstantiator.h"
#include "run/enemies/GapEnemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/rings/RingGenerator.h"
#include "run/rings/TrackRing.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/pacing/Difficulty.h"
#include "run/track/pacing/FrameTimeSentinal.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "run/track/zones/ZoneInfo.h"
#include "run/tutorial/TutorialSystem.h"

namespace {

// Free space before and after a row of snapfins (leaping enemies). Unit: the distance between two snapfins.
constexpr float airBeforeSnapfins = 1.5f, airAfterSnapfins = 0.95f;
// Entities in the air float this far below the highest point of the runner's jump.
constexpr float highEntityDrop = 0.35f;

// Returns the position in `lane` that lies beside a point on the middle lane. `distance` is measured on the middle
// lane.
CellFiller::Site SiteOn(const Track& track, Ref<Spline> middle, float distance, Track::Lane lane) {
    const TrackSegment& segment = *middle->GetTrackSegment();
    Ref<Spline> spline = middle;
    LightweightTransform floor = middle->GetTransform(distance);
    if (lane != Track::Lane::Middle) {
        const SideDirection side = lane == Track::Lane::Left ? SideDirection::Left : SideDirection::Right;
        if (const SplineUtils::SplineParameters beside = track.GetSplineToSideOf(middle, floor, side);
            beside.IsValid()) {
            spline = beside.target;
            floor = spline->GetTransform(beside.startPosition);
        }
    }
    return {spline, floor, floor, lane, segment.TrackPosition() + distance, segment.IsMissingAnyLanes()};
}

}

TemplateInstantiator::TemplateInstantiator(const GameplayTemplate& laid, GameplayTemplateGenerator& generator)
    : m_templateCreating(laid), m_templateGenerator(generator), m_templateSpacing(generator.Parameters().RowLength()),
      m_jumpHeight(Zolt::Handling()->JumpHeight()), m_cellFiller(generator, laid.Name()) {}

TemplateInstantiator::GenericPieceType TemplateInstantiator::NextTrackType() const {
    using enum GenericPieceType;
    if (!InProgress()) return Straight;
    const Row& row = CurrentRow();
    if (row.IsEmptyAir()) return EmptyAir;
    if (row.IsFullGap()) return TrackCap;
    if (row.IsGapInLane(Lane::Left)) return row[Lane::Left].isGapEnd ? GapLeftEnd : GapLeft;
    if (row.IsGapInLane(Lane::Right)) return row[Lane::Right].isGapEnd ? GapRightEnd : GapRight;
    return Straight;
}

bool TemplateInstantiator::IsFlatTrackRequired() const {
    using enum GameplayTemplate::Group;
    return GetTemplate().ContainsGroup(Tutorial) || GetTemplate().ContainsGroup(EndTrackSpring);
}

float TemplateInstantiator::GetStretchMultiplier() {
    if (!InProgress() || !CurrentRow().IsEmptyAir()) return 1;
    const GameplayTemplateGenerator& generator = *m_templateGenerator;
    const float level = Difficulty::GetCurrentDifficultyLevel();

    const bool hasEnemies =
        CurrentRow().gapRowType == Row::GapRowType::GapEnemy && generator.GetTrack().CurrentZone().hasSnapfins;
    m_lastSnapfinGapCount = hasEnemies ? generator.Parameters().GetGapSnapfinCountAtDifficulty(level) : 0;
    if (m_lastSnapfinGapCount < 1)
        return generator.Parameters().GetJumpGapLength(generator.MaximumJumpableGap(), level);

    m_snapfinSeperation = generator.SnapfinSeperationOnGaps();
    return (airBeforeSnapfins + float(m_lastSnapfinGapCount - 1) + airAfterSnapfins) * m_snapfinSeperation;
}

Routine TemplateInstantiator::AddGameplayTo(Ref<TrackSegment> segment, Kind excludedEntities) {
    return AddGameplayTo(SplineTracker(segment->MiddleSpline(), 0, 0), excludedEntities);
}

Routine TemplateInstantiator::AddGameplayTo(SplineTracker tracker, Kind excludedEntities) {
    co_await NextFrame();
    if (!InProgress()) co_return;
    m_tracker = std::move(tracker);
    m_segment = m_tracker.Target()->GetTrackSegment();
    m_excludedEntities = excludedEntities;
    ++m_trackSegmentsConsumed;

    const float leftover = std::exchange(m_leftoverDeltaFromLastSegment, 0);
    if (!CurrentRow().IsEventRow() && !Advance(leftover)) co_return;
    BeginPiece();

    const GenericPieceType pieceType = NextTrackType();
    while (true) {
        m_ringStreakConstructor.BeginRow(MissingLane(), m_tracker);
        if (NextTrackType() != pieceType) co_return;

        const bool fillsPiece = CurrentRow().IsEventRow();
        InstanceRow();
        ++m_currentRow;
        if (!InProgress()) break;
        if (fillsPiece || !Advance(m_templateSpacing)) co_return;
        if (FrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
    }
    co_await InstanceRings();
    m_endPosition = m_tracker;
}

bool TemplateInstantiator::Advance(float distance) {
    const float before = m_tracker.CurrentDistance();
    m_tracker.UpdatePositionByDelta(distance);
    if (m_tracker.Tracking()) return true;
    m_leftoverDeltaFromLastSegment = distance - (m_tracker.CurrentDistance() - before);
    return false;
}

void TemplateInstantiator::BeginPiece() {
    std::string name = "Template " + GetTemplate().Name();
    if (m_trackSegmentsConsumed == 1) m_segment->OnStartingTemplate(GetTemplate());
    else name += fmt::format(" (part {})", m_trackSegmentsConsumed);
    m_container = Object::Make(std::move(name));
    m_segment->AddTemplateContainer(*m_container);

    const bool isSetPiece = TrackDatabase::IsSetPiece(m_segment->PieceType());
    if (!isSetPiece && !TrackDatabase::IsTurn(m_segment->PieceType())) return;
    const GameplayTemplateParameters& parameters = m_templateGenerator->Parameters();
    m_tracker.UpdatePositionByDelta(m_templateSpacing * float(parameters.EmptyRowsBeforeSetPieceVriskPads()));
    if (isSetPiece) AddRowOfVriskPads();
    const float room =
        m_segment->Length() - m_tracker.CurrentDistance() - m_templateSpacing * float(GetTemplate().Length());
    if (room > 0) m_tracker.UpdatePositionByDelta(room * parameters.TemplateBiasTowardsEndOfSetPiece());
}

std::optional<Track::Lane> TemplateInstantiator::MissingLane() const {
    if (!m_segment->IsMissingAnyLanes()) return {};
    return TrackDatabase::GetLaneGap(m_segment->PieceType());
}

CellFiller::Site TemplateInstantiator::SiteAt(Lane lane) const {
    return SiteOn(m_templateGenerator->GetTrack(), m_tracker.Target(), m_tracker.CurrentDistance(),
                  GameplayTemplate::ToTrackLane(lane));
}

float TemplateInstantiator::TrackDistance() const { return m_segment->TrackPosition() + m_tracker.CurrentDistance(); }

void TemplateInstantiator::InstanceRow() {
    AddDistanceTVIfDue();
    const Row& row = CurrentRow();
    if (row.gapRowType == Row::GapRowType::GapEnemy) FillTrackWithSnapfins();
    if (!row.IsEventRow()) {
        m_cellFiller.BeginRow();
        m_templateGenerator->BeginRow();
        for (const Lane lane : {Lane::LeftFish, Lane::Middle, Lane::Left, Lane::Right, Lane::RightFish})
            if (GameplayTemplate::ToTrackLane(lane) != MissingLane()) InstanceCell(row[lane], lane);
    }
    m_templateGenerator->EndRow();
    m_templateGenerator->SetPreviousSegment(m_segment);
}

void TemplateInstantiator::InstanceCell(const GameplayTemplate::Cell& cell, Lane lane) {
    if (cell.IsGap()) return;
    const Track::Lane trackLane = GameplayTemplate::ToTrackLane(lane);
    const auto becomesRing = [&](const GameplayTemplate::Entity& entity, float height) {
        return !InstanceEntity(entity, lane, height) && HasFlag(entity.type, TrackEntity::CanBeRing) &&
               !HasFlag(m_excludedEntities, Kind::Ring);
    };
    if (becomesRing(cell.low, 0)) m_ringStreakConstructor.RegisterLowRing(trackLane);
    if (becomesRing(cell.high, m_jumpHeight - highEntityDrop)) m_ringStreakConstructor.RegisterHighRing(trackLane);
}

bool TemplateInstantiator::InstanceEntity(const GameplayTemplate::Entity& entity, Lane lane, float height) {
    if (!entity.IsValid() || HasFlag(entity.type, m_excludedEntities | Kind::Ring)) return false;
    CellFiller::Site site = SiteAt(lane);
    site.spot.SetLocation(site.floor.Location() + site.floor.Up() * height);
    const Ref<Object> made = m_cellFiller.CreateSuitableEntity(entity, site);
    if (made) made->SetParent(m_container);
    return bool(made);
}

void TemplateInstantiator::AddDistanceTVIfDue() {
    const std::optional<int> due = m_templateGenerator->TakeDueDistanceTV(TrackDistance());
    if (!due || HasFlag(m_excludedEntities, Kind::DistanceTV) || GetTemplate().Name().starts_with("tutorial")) return;

    // The distance `due` can lie before m_segment. Then the sign stands on the piece with the previous row, or nowhere.
    const bool isBefore = float(*due) < m_segment->TrackPosition();
    const Ref<TrackSegment> piece = isBefore ? m_templateGenerator->PreviousSegment() : m_segment;
    const float position = piece ? float(*due) - piece->TrackPosition() : -1;
    if (position < 0 || position >= piece->Length() || TrackDatabase::IsSetPiece(piece->PieceType()) ||
        TrackDatabase::IsSetPiece(m_segment->PieceType()))
        return;

    const CellFiller::Site site =
        SiteOn(m_templateGenerator->GetTrack(), piece->MiddleSpline(), position, Track::Lane::Middle);
    if (const Ref<Object> screen = m_templateGenerator->CreateDistanceTV(site))
        // Attach the distance sign to the current track piece, so that both are removed together.
        m_cellFiller.Register(screen, Kind::DistanceTV, site)->SetParent(m_container);
}

void TemplateInstantiator::AddRowOfVriskPads() {
    for (const Lane lane : GameplayTemplate::TrackLanes) {
        const CellFiller::Site site = SiteAt(lane);
        if (const Ref<Object> pad = m_templateGenerator->CreateVriskPad(site))
            m_cellFiller.Register(pad, Kind::VriskPad, site)->SetParent(m_container);
    }
    m_tracker.UpdatePositionByDelta(m_templateSpacing);
}

void TemplateInstantiator::FillTrackWithSnapfins() {
    TutorialSystem::NotifySnapfinGap(TrackDistance());
    TutorialObstacle* lesson =
        TutorialSystem::NotifyObstacle(std::make_shared<TrackEntity>(Kind::GapStart, Track::Lane::Middle),
                                       TrackDistance(), GetTemplate().Name(), nullptr);

    for (int i = 0; i < m_lastSnapfinGapCount; ++i) {
        m_tracker.UpdatePositionByDelta((i == 0 ? airBeforeSnapfins : 1) * m_snapfinSeperation);
        const EnemyDirection direction = i % 2 == 0 ? EnemyDirection::ToPlayersRight : EnemyDirection::ToPlayersLeft;
        const Ref<Object> snapfin = m_cellFiller.PlaceSnapfin(direction, SiteAt(Lane::Middle), lesson);
        if (!snapfin) {
            LogError("{} has a gap for enemies, but there is none to put in it", GetTemplate().ToString());
            return;
        }
        snapfin->SetParent(m_container);
        snapfin->Get<GapEnemy>().SetIsLastInGap(i + 1 == m_lastSnapfinGapCount);
    }
}

Routine TemplateInstantiator::InstanceRings() {
    const Ref<RingGenerator> rings = m_templateGenerator->GetRingGenerator();
    const Ref<RingSequence> sequence = rings ? rings->GetFreeSequence() : nullptr;
    if (!sequence) co_return;

    const GameplayTemplateParameters& parameters = m_templateGenerator->Parameters();
    const JumpDistanceCurve jump(Zolt::Handling()->CreateJump(),
                                 m_templateGenerator->RunnerSpeed() * parameters.RingJumpCurveFactor());
    for (const auto& ring :
         m_ringStreakConstructor.RingPlacements(m_templateSpacing, jump, parameters.RingSkipCellCount())) {
        AddRing(ring, rings->RingHeightOffset(), *sequence);
        if (FrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
    }
    sequence->OnFinishedAddingRings();
}

void TemplateInstantiator::AddRing(const RingStreakConstructor::RingPlacement& ring, float heightOffset,
                                   RingSequence& sequence) const {
    const Track& track = m_templateGenerator->GetTrack();
    const CellFiller::Site site = SiteOn(track, ring.spline, ring.distance, ring.lane);
    LightweightTransform floor = site.floor;
    if (ring.fromLane != ring.lane)
        floor = LightweightTransform::Lerp(floor, SiteOn(track, ring.spline, ring.distance, ring.fromLane).floor, 0.5f);

    const Vector3 position = floor.Location() + floor.Up() * (ring.additionalHeight + heightOffset);
    const RingID id = sequence.AddRing(position, floor.Orientation(), floor.Location(), floor.Up(),
                                       ring.spline->GetObject(), ring.substreaks, site.trackDistance);
    if (id.IsValid()) track.Info().RegisterEntity(std::make_shared<TrackRing>(id, ring.lane), site.trackDistance);
}
