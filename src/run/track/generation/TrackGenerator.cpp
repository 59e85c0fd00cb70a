#include "run/track/generation/TrackGenerator.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/PresentZone.h"
#include "run/bosses/BossState.h"
#include "run/content/ContentRequirements.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/springs/SpringChooser.h"
#include "run/statistics/PlayerStatsTracking.h"
#include "run/track/generation/TrackBuilder.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackMerger.h"
#include "run/track/pacing/SpawnPoolDynamic.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"
#include "run/tutorial/TutorialSystem.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(TrackGenerator);

struct TrackGenerator::Order {
    bool IsSpringLanding() const { return HasFlag(flags, TrackBuilder::CreateFlags::ForSpringLanding); }
    bool IsBossBattle() const { return HasFlag(flags, TrackBuilder::CreateFlags::BossBattle); }

    int zoneIndex = 0;
    TrackBuilder::CreateFlags flags{};
    float emptyAirPrefix = 0;
    bool builderOnly = false; // if true, loads the zone for the builder menu, but generates no track
};

namespace {

Setting<int> fixedSeed("track-seed", -1, "the seed of every run's tracks; below 0, it comes from the clock");

}

TrackGenerator::TrackGenerator() : m_builder(std::make_unique<TrackBuilder>(*this, m_chain)) {}
TrackGenerator::~TrackGenerator() = default;

void TrackGenerator::OnCreate() {
    Track::OnCreate();
    s_instance = this;
    m_segmentEnabler.TakeRequests();
    m_database = GetObject().Get<TrackDatabase>();
    m_generationParams = GetObject().Get<TrackGenerationParameters>();
    m_zoneAssets.FindOn(GetObject());
}

void TrackGenerator::RegisterEvents() {
    // High priority: set the new zone before other listeners ask for it.
    constexpr auto priority = EventDispatch::Priority::High;
    EventDispatch::RegisterInterest("ResetTrackState", this, &TrackGenerator::Event_ResetTrackState, priority);
    // Not the highest priority: the ZoltSplineTracker must first set the height of the new track.
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &TrackGenerator::Event_RequestNewTrackMidGame,
                                    priority);
}

int TrackGenerator::FixedSeed() { return fixedSeed(); }
void TrackGenerator::ResetFixedSeed() { fixedSeed.Set(-1); }

bool TrackGenerator::GameplayMorePiecesRequired() const {
    return m_chain.GeneratedLength() < m_generationParams->GameplayMinTrackDistanceToGenerate();
}

int TrackGenerator::GetZoneCount(bool includeInvalid) {
    return Utils::GetEnumCount<TrackZone>() - (includeInvalid ? 0 : 1);
}

const TrackDatabase::ZoneInfo& TrackGenerator::CurrentZone() const { return ZoneAt(m_currentZoneIndex); }
TrackZone TrackGenerator::CurrentZoneID() const { return CurrentZone().id; }
std::string_view TrackGenerator::CurrentZoneIDName() const { return CurrentZone().IDName(); }
float TrackGenerator::CurrentTrackHeight() const { return CurrentZone().heightOffset; }

TrackZone TrackGenerator::GetTrackZone(int zoneIndex) const { return ZoneAt(zoneIndex).id; }
float TrackGenerator::GetTrackHeightForZone(int zoneIndex) const { return ZoneAt(zoneIndex).heightOffset; }

bool TrackGenerator::IsZone(int zoneIndex) const {
    return zoneIndex >= 0 && zoneIndex < std::ssize(m_database->Zones());
}

const TrackDatabase::ZoneInfo& TrackGenerator::ZoneAt(int zoneIndex) const {
    return m_database->Zones()[IsZone(zoneIndex) ? zoneIndex : m_generationParams->FirstZoneIndex()];
}

void TrackGenerator::Event_ResetTrackState() {
    if (m_state != TrackGenerationState::None) AbortGeneration();
    m_state = TrackGenerationState::Building_Reset;
    InitialiseGeneration();

    TrackDatabaseAccessor::Instance()->CalculateFirstTrackZoneIndex(*m_generationParams);
    LaunchTrackCreationKickoff(
        {.zoneIndex = m_generationParams->TrackZoneIndex(), .builderOnly = PresentZone::BuilderMenuOpen()});
}

void TrackGenerator::InitialiseGeneration() {
    QVOutput::Breadcrumb("TrackGenerator start");
    m_trackIsGenerated = false;
    m_seed = IsSeedFixed() ? FixedSeed() : DateTime::LocalNow().Millisecond();
    m_rng = RandomGenerator(m_seed);
    m_chain.ResetDistances();
    m_chain.SetUseTrackCollision(FeatureSupport::IsSupported("Physics Based Collision"));
    m_builder->StartRun();
    TutorialSystem::Reset(true);
}

Routine TrackGenerator::LoadContentAndRequest(MidGameNewTrackRequest request) {
    if (const Ref<ContentRequirements> content = ContentRequirements::Instance())
        co_await content->LoadContentFor(GetTrackZone(request.destination));
    EventDispatch::GenerateEvent("RequestNewTrackMidGame", request);
}

void TrackGenerator::Event_RequestNewTrackMidGame(MidGameNewTrackRequest request) {
    if (m_state == TrackGenerationState::Building_Midgame) StartRoutine(RetryRequest(request));
    if (m_state != TrackGenerationState::None) return;

    m_state = TrackGenerationState::Building_Midgame;
    TutorialSystem::NotifySectionFinish();
    TutorialSystem::Reset(false);

    using enum TrackBuilder::CreateFlags;
    Order order{request.destination, ForSpringLanding, request.emptyAirPrefix};
    if (TutorialProgress::IsTrackTutorialEnabled()) order.zoneIndex = m_generationParams->FirstZoneIndex();
    if (request.springType == SpringTV::Type::SetPiece) order.flags |= SetPieces;
    if (HasFlag(request.createFlags, SpringTV::CreateFlags::BossBattle)) order.flags |= BossBattle;
    LaunchTrackCreationKickoff(order);
}

Routine TrackGenerator::RetryRequest(MidGameNewTrackRequest request) {
    co_await Until([this] { return m_state == TrackGenerationState::None; });
    Event_RequestNewTrackMidGame(request);
}

void TrackGenerator::AbortGeneration() {
    if (m_currentlyLoadingZoneIndex >= 0) m_zoneAssets.ReleaseBundle();
    m_currentlyLoadingZoneIndex = m_currentFullyLoadedZoneIndex = -1;
    StopRoutines();
    m_segmentEnabler.Reset();
    m_state = TrackGenerationState::None;
}

void TrackGenerator::LaunchTrackCreationKickoff(Order order) {
    if (!IsZone(order.zoneIndex)) {
        QVOutput::LogError("Attempting to load asset bundles for invalid zone.");
        // If the requested zone doesn't exist, generate the current zone again. Without a new track, the runner
        // couldn't land after a spring jump.
        order.zoneIndex = std::max(m_currentZoneIndex, 0);
    }
    if (order.zoneIndex != m_currentZoneIndex) PlayerStatsTracking::EnterZone(order.zoneIndex);
    m_currentZoneIndex = m_currentlyLoadingZoneIndex = order.zoneIndex;
    PresentZone::SetLaid(CurrentZoneID());
    m_generationParams->SetTrackZoneIndex(order.zoneIndex);
    m_builderOnly = order.builderOnly;
    m_canHaveBossBattle = SpringChooser::MayLeadToBoss();

    StopRoutines();
    m_segmentEnabler.Reset();
    EnsureTrackInfoAvailable();
    StartRoutine(LaunchTrackCreation(order));
}

Routine TrackGenerator::LaunchTrackCreation(Order order) {
    // Begin() destroys the old track. During a spring jump, the player would otherwise see the old track while the new
    // zone loads.
    if (order.IsSpringLanding()) m_chain.Begin(*m_database);
    const int piecesZoneIndex = co_await m_zoneAssets.LoadZoneOrAnother(order.zoneIndex);
    co_await NextFrame();
    co_await Until([this] { return m_followed || Zolt::Tracker(); });
    m_segmentEnabler.RestartEnablingWith(*this);

    co_await TrackCreationKickoff(order, piecesZoneIndex);
    if (order.builderOnly) co_return;
    co_await LayTrack(order);
    FinishGeneration();
    if (const Ref<TrackMerger> merger = TrackMerger::Instance())
        co_await merger->PerformStaticBatching(m_chain.PiecesParent());
    // Don't destroy the track in tutorials and boss battles, where the runner may be moved back.
    co_await TrackDestroyer(!TutorialProgress::IsTrackTutorialEnabled() && !order.IsBossBattle());
}

Routine TrackGenerator::TrackCreationKickoff(Order order, int piecesZoneIndex) {
    const bool zoneChanges = order.zoneIndex != m_currentFullyLoadedZoneIndex;
    m_chain.SetStraightLoddingEnabled(!order.IsBossBattle() && FeatureSupport::IsSupported("TrackStraightLodding"));
    m_chain.Begin(*m_database);
    if (zoneChanges) co_await m_zoneAssets.UnloadScenicSheets();

    co_await Until([this] { return m_canGenerateTrack; });
    co_await m_zoneAssets.LoadScenicSheets(piecesZoneIndex);
    if (order.IsBossBattle()) co_await BossState::LoadBoss();
    co_await m_database->LoadPrefabs(piecesZoneIndex, order.builderOnly);
    if (zoneChanges) EventDispatch::GenerateEvent("OnZoneAssetsLoaded");
}

Routine TrackGenerator::LayTrack(Order order) {
    m_gameplayTemplateGenerator->SetTrack(*this);
    co_await m_gameplayTemplateGenerator->OnStartGeneration(!order.IsSpringLanding(), m_database->ZoneIndex());
    m_trackStartDifficultyRelevantLength = m_chain.DifficultyRelevantTrackLength();

    StartRoutine(m_builder->ProcessDecorationQueue(m_zoneAssets.ScenicSheets(), order.IsBossBattle()));
    co_await m_builder->TrackCreator(order.flags, order.emptyAirPrefix);
    m_chain.EnableNextGameplayStraight();
    co_await Until([this] { return !m_segmentEnabler.IsProcessingPending(); });
    co_await NextFrame();
}

void TrackGenerator::FinishGeneration() {
    m_trackIsGenerated = true;
    m_currentFullyLoadedZoneIndex = m_database->ZoneIndex() == m_currentZoneIndex ? m_currentZoneIndex : -1;
    m_currentlyLoadingZoneIndex = -1;
    m_state = TrackGenerationState::None;
    QVOutput::Breadcrumb("TrackGenerator complete");
    EventDispatch::GenerateEvent("OnTrackGenerationComplete");
}

Routine TrackGenerator::TrackDestroyer(bool destroyTrack) {
    for (;;) {
        co_await NextFrame();
        m_chain.FollowRunner(TrackSegment::GetSegmentOfSpline(RunnersSpline()), destroyTrack ? &Info() : nullptr);
    }
}

Ref<Spline> TrackGenerator::RunnersSpline() const {
    if (m_followed) return m_followed();
    return Zolt::Tracker() ? Zolt::Tracker()->CurrentSpline() : nullptr;
}

Ref<Spline> TrackGenerator::StartSpline() const {
    const Ref<TrackSegment> oldest = m_chain.Pieces().empty() ? nullptr : m_chain.Pieces().front();
    return oldest ? oldest->MiddleSpline() : nullptr;
}

Track::Lane TrackGenerator::GetLaneOfSpline(Ref<Spline> spline) const {
    const Ref<TrackSegment> piece = TrackSegment::GetSegmentOfSpline(spline);
    return piece ? piece->GetLaneOfSpline(spline) : Lane::Middle;
}

PooledList<Ref<Spline>> TrackGenerator::GetParallelSplineCandidates(Ref<Spline> spline) const {
    return spline ? spline->GetObject().Parent()->FindAllBelow<Spline>() : Track::GetParallelSplineCandidates(spline);
}

Ref<Spline> TrackGenerator::GetNextSpline(const SplineTracker& stoppedTracker) const {
    if (stoppedTracker.IsReversed()) return Track::GetNextSpline(stoppedTracker);
    const Ref<TrackSegment> piece = TrackSegment::GetSegmentOfSpline(stoppedTracker.Target());
    if (!piece || !piece->NextSegment()) return {};
    return piece->NextSegment()->GetSpline(piece->GetLaneOfSpline(stoppedTracker.Target()));
}

SplineUtils::SplineParameters TrackGenerator::GetSplineToSideOf(Ref<Spline> fromSpline,
                                                                const LightweightTransform& fromTransform,
                                                                SideDirection toDirection) const {
    const Ref<TrackSegment> piece = TrackSegment::GetSegmentOfSpline(fromSpline);
    if (!piece) {
        QVOutput::LogError(
            "TrackGenerator - TrackSegment retrieved from spline is null. Game quitting: {0}. Track generation "
            "state: {1}. In game: {2}. In menu: {3}.",
            Quitting::IsQuitting(), int(m_state), AppModes::InGame(), AppModes::InMenu());
        return {};
    }
    const int lane = int(piece->GetLaneOfSpline(fromSpline)) + (toDirection == SideDirection::Left ? -1 : 1);
    if (lane < 0 || lane >= LaneCount) return {};
    const Ref<Spline> beside = piece->GetSpline(Lane(lane));
    return {beside, Direction_1D::Forwards, beside->EstimateDistanceAlongSpline(fromTransform.Location()).lineDistance};
}
