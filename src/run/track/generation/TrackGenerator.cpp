#include "run/track/generation/TrackGenerator.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "common/bundles/AssetBundleLoadingUtilities.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Water.h"
#include "engine/io/Paths.h"
#include "progress/characters/Carousel.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/zones/PresentZone.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/BossState.h"
#include "run/collectables/EventEffectTrackCollection.h"
#include "run/content/BossContentManager.h"
#include "run/content/ContentRequirements.h"
#include "run/environment/DayNightSkydomeMaterialSwitch.h"
#include "run/environment/PlatformLighting.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/collisions/ManualCollisionDetectionManager.h"
#include "run/track/generation/TrackBuilder.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackMerger.h"
#include "run/track/pacing/SpawnPoolDynamic.h"
#include "run/track/scenery/ProceduralMesh_PlacementManager.h"
#include "run/track/scenery/ProceduralMesh_Pool.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/track/templates/GameplayTemplateParameters.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/tutorial/TutorialSystem.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(TrackGenerator);

// What one build is to make.
struct TrackGenerator::Order {
    bool IsSpringLanding() const { return HasFlag(flags, TrackBuilder::CreateFlags::ForSpringLanding); }
    bool IsBossBattle() const { return HasFlag(flags, TrackBuilder::CreateFlags::BossBattle); }

    int zoneIndex = 0;
    TrackBuilder::CreateFlags flags{};
    float emptyAirPrefix = 0;
    bool builderOnly = false; // the zone is loaded for the builder's screen, and no track is laid
};

namespace {

constexpr int seedCount = 1000;
Setting<int> fixedSeed("track-seed", -1, "the seed of every run's tracks; below 0, each run draws one");

using Stat = PlayerStats::StatNames;
struct VisitCounters {
    Stat total, run;
};
// By zone.
constexpr VisitCounters visitCounters[] = {
    {Stat::GrassVisits_Total, Stat::GrassVisits_Run},
    {Stat::TempleVisits_Total, Stat::TempleVisits_Run},
    {Stat::BeachVisits_Total, Stat::BeachVisits_Run},
    {Stat::VerdmoorZoneVisits_Total, Stat::VerdmoorZoneVisits_Run},
    {Stat::SkyVisits_Total, Stat::SkyVisits_Run},
    {Stat::SnowVisits_Total, Stat::SnowVisits_Run},
    {Stat::MushroomVisits_Total, Stat::MushroomVisits_Run},
};

LayerMask WithLayers(LayerMask mask, std::initializer_list<std::string_view> layers, bool has) {
    for (const std::string_view layer : layers) mask.Set(LayerNamed(layer), has);
    return mask;
}

}

TrackGenerator::TrackGenerator() : m_builder(std::make_unique<TrackBuilder>(*this, m_chain)) {}
TrackGenerator::~TrackGenerator() = default;

void TrackGenerator::OnCreate() {
    Track::OnCreate();
    s_instance = this;
    m_segmentEnabler.TakeRequests();
    m_database = GetObject().Get<TrackDatabase>();
    m_generationParams = GetObject().Get<TrackGenerationParameters>();
    GetObject().FindAll(m_scenicSheetSpawnPools);
}

void TrackGenerator::RegisterEvents() {
    constexpr auto priority = EventDispatch::Priority::High; // after the runner, who gives it height and heading
    EventDispatch::RegisterInterest("ResetTrackState", this, &TrackGenerator::Event_ResetTrackState, priority);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &TrackGenerator::Event_RequestNewTrackMidGame,
                                    priority);
    EventDispatch::RegisterInterest("EventAction", this, &TrackGenerator::Event_EventAction);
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

const TrackDatabase::ZoneInfo& TrackGenerator::ZoneAt(int zoneIndex) const {
    return m_database->Zones()[IsZone(zoneIndex) ? zoneIndex : m_generationParams->FirstZoneIndex()];
}

// Requests

void TrackGenerator::Event_ResetTrackState() {
    if (m_state != TrackGenerationState::None) AbortGeneration();
    m_state = TrackGenerationState::Building_Reset;
    InitialiseGeneration();
    NotifyForNextBossBattle();
    PlatformLighting::InstantBlendNext();
    DayNightSkydomeMaterialSwitch::InstantBlendNext();

    TrackDatabaseAccessor::Instance()->CalculateFirstTrackZoneIndex(*m_generationParams);
    LaunchTrackCreationKickoff(
        {.zoneIndex = m_generationParams->TrackZoneIndex(), .builderOnly = PresentZone::BuilderMenuOpen()});
    ZoltSplineTracker::SetAllowRunning(false);
}

// The track that waits in the menu is laid anew, with an event's tokens and cards or without them.
void TrackGenerator::Event_EventAction(const Event& event, Event::EventActions action) {
    const bool hasEnded = event.Status() == EventStatus::Ended;
    if (action == Event::EventActions::Destroyed || (!hasEnded && event.Status() != EventStatus::Ongoing)) return;
    if (!IsAvailable() || !ZoltVrisk::Server::EventMoments::NoRunIsNear()) return;

    const EventManager::Query query{.eventUniqueId = event.UniqueId(), .includeInactive = hasEnded};
    if (EventManager::GetEffectOfType<EventEffectTrackCollection>(query) ||
        EventManager::GetEffectOfType<EventEffectTrackCards>(query))
        EventDispatch::GenerateEvent("ResetTrackState");
}

void TrackGenerator::InitialiseGeneration() {
    QVOutput::Breadcrumb("TrackGenerator start");
    m_trackIsGenerated = false;
    m_seed = IsSeedFixed() ? FixedSeed() : Random::Range(0, seedCount);
    m_rng = RandomGenerator(m_seed);
    m_chain.ResetDistances();
    m_chain.SetUseTrackCollision(FeatureSupport::IsSupported("Physics Based Collision"));
    m_builder->StartRun();
    TutorialSystem::Reset(true);
}

Routine TrackGenerator::LoadContentAndRequest(MidGameNewTrackRequest request) {
    if (const Ref<ContentRequirements> content = ContentRequirements::Instance()) {
        const TrackZone zone = GetTrackZone(request.destination);
        const std::string set = content->GetContentSetID(Carousel::FrontCharacterID(), zone);
        if (content->ShouldLoadContentSet(set, zone)) co_await content->LoadContentSet(set, zone);
    }
    EventDispatch::GenerateEvent("RequestNewTrackMidGame", request);
}

void TrackGenerator::Event_RequestNewTrackMidGame(MidGameNewTrackRequest request) {
    if (m_state == TrackGenerationState::Building_Midgame) StartRoutine(RetryRequest(request));
    if (m_state != TrackGenerationState::None) return;

    m_state = TrackGenerationState::Building_Midgame;
    TutorialSystem::NotifySectionFinish();
    TutorialSystem::Reset(false);
    NotifyForNextBossBattle();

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

void TrackGenerator::NotifyForNextBossBattle() {
    m_canHaveBossBattle = BossContentManager::IsAnyActiveBosses() && !TutorialProgress::IsTrackTutorialEnabled() &&
                          GameplayTemplateParameters::HasMinSpringCountForBossBattle() &&
                          !BossBattleSystem::IsEnabled();
}

void TrackGenerator::StatsTrackingChangeZone(int newZoneIndex) const {
    if (newZoneIndex == m_currentZoneIndex || newZoneIndex >= std::ssize(visitCounters)) return;
    PlayerStats::IncreaseStat(visitCounters[newZoneIndex].total, 1);
    PlayerStats::IncreaseStat(visitCounters[newZoneIndex].run, 1);
}

void TrackGenerator::AbortGeneration() {
    if (m_currentlyLoadingZoneIndex >= 0) ReleaseZoneBundle();
    m_currentlyLoadingZoneIndex = m_currentFullyLoadedZoneIndex = -1;
    StopRoutines();
    m_segmentEnabler.Reset();
    m_state = TrackGenerationState::None;
}

// A build

void TrackGenerator::LaunchTrackCreationKickoff(Order order) {
    if (!IsZone(order.zoneIndex)) {
        QVOutput::LogError("Attempting to load asset bundles for invalid zone.");
        order.zoneIndex = std::max(m_currentZoneIndex, 0); // a runner in the air needs some track to land on
    }
    StatsTrackingChangeZone(order.zoneIndex);
    m_currentZoneIndex = m_currentlyLoadingZoneIndex = order.zoneIndex;
    PresentZone::SetLaid(CurrentZoneID());
    m_generationParams->SetTrackZoneIndex(order.zoneIndex);
    m_builderOnly = order.builderOnly;

    StopRoutines();
    m_segmentEnabler.Reset();
    EnsureTrackInfoAvailable();
    StartRoutine(LaunchTrackCreation(order));
}

Routine TrackGenerator::LaunchTrackCreation(Order order) {
    // The world has taken the next zone's height, and may have lifted the old track into the runner's face.
    if (order.IsSpringLanding()) m_chain.Begin(*m_database);
    const int piecesZoneIndex = co_await LoadZoneOrAnother(order.zoneIndex);
    SetupProceduralMesh(ZoneAt(piecesZoneIndex));
    co_await NextFrame();
    co_await Until([this] { return m_followed || Zolt::Tracker(); });
    m_segmentEnabler.RestartEnablingWith(*this);

    co_await TrackCreationKickoff(order, piecesZoneIndex);
    if (order.builderOnly) co_return;
    co_await LayTrack(order);
    if (const Ref<TrackMerger> merger = TrackMerger::Instance())
        StartRoutine(merger->PerformStaticBatching(m_chain.PiecesParent()));
    // A lesson may be repeated and a boss turns the runner back, so their tracks stay whole.
    StartRoutine(TrackDestroyer(!TutorialProgress::IsTrackTutorialEnabled() && !order.IsBossBattle()));
    FinishGeneration(order.IsBossBattle());
}

// Answers with the zone whose pieces can be had. Without any, the runner would hang in the air for ever.
RoutineOf<int> TrackGenerator::LoadZoneOrAnother(int zoneIndex) {
    if (m_database->HasPiecesOf(zoneIndex) && co_await HandleZoneAssetBundleLoading(zoneIndex)) co_return zoneIndex;
    QVOutput::LogError("TrackGenerator - {0} has no pieces; the track is made of another zone's.", CurrentZoneIDName());
    for (int other = 0; IsZone(other); ++other)
        if (other != zoneIndex && m_database->HasPiecesOf(other) && co_await HandleZoneAssetBundleLoading(other))
            co_return other;
    co_return zoneIndex;
}

RoutineOf<bool> TrackGenerator::HandleZoneAssetBundleLoading(int zoneIndex) {
    const TrackDatabase::ZoneInfo& zone = ZoneAt(zoneIndex);
    const std::string bundle = zone.isBundle ? zone.BundleName() : "";
    if (bundle == m_zoneBundle) co_return true;
    ReleaseZoneBundle();
    if (bundle.empty()) co_return true;

    m_zoneBundle = bundle;
    AssetBundleLoadingUtilities::LoadRefCountedBundle(bundle);
    const Ref<AssetManager> assets = AssetManager::Instance();
    co_await Until([&] { return assets->IsBundleLoaded(bundle) || assets->HasBundleFailedToLoad(bundle); });
    if (assets->IsBundleLoaded(bundle)) co_return true;
    QVOutput::LogError("Failed to load asset bundle: {0}", bundle);
    m_zoneBundle.clear(); // nothing is held of it, and the next track asks again
    co_return false;
}

void TrackGenerator::ReleaseZoneBundle() {
    RemoveProceduralMesh(); // the old pieces outlast their bundle by some frames
    if (!m_zoneBundle.empty()) AssetBundleLoadingUtilities::UnloadRefCountedBundle(std::exchange(m_zoneBundle, {}));
}

void TrackGenerator::SetupProceduralMesh(const TrackDatabase::ZoneInfo& zone) {
    if (!zone.hasProceduralMeshPlacements || m_zoneBundle.empty()) return RemoveProceduralMesh();
    if (m_proceduralMeshPools) return;
    const auto pool =
        AssetManager::Instance()->LoadAsset<ProceduralMesh_Pool>(Paths::Stem(zone.proceduralMeshPoolsPath));
    if (!pool) return; // it has been logged, and the zone stays bare
    m_proceduralMeshPools = pool->GetObject().Copy();
    m_placementManager = std::make_unique<ProceduralMesh_PlacementManager>();
    ProcessManager::RegisterSystem(m_placementManager.get());
}

void TrackGenerator::RemoveProceduralMesh() {
    if (m_placementManager) ProcessManager::UnregisterSystem(m_placementManager.get());
    m_placementManager.reset();
    if (m_proceduralMeshPools) m_proceduralMeshPools->Destroy();
    m_proceduralMeshPools = nullptr;
}

Routine TrackGenerator::TrackCreationKickoff(Order order, int piecesZoneIndex) {
    const bool zoneChanges = order.zoneIndex != m_currentFullyLoadedZoneIndex;
    m_chain.SetStraightLoddingEnabled(!order.IsBossBattle() && FeatureSupport::IsSupported("TrackStraightLodding"));
    m_chain.Begin(*m_database);
    if (zoneChanges && m_currentScenicSheetSpawnPool) {
        co_await m_currentScenicSheetSpawnPool->Unload();
        m_currentScenicSheetSpawnPool = nullptr;
    }

    co_await Until([this] { return m_canGenerateTrack; });
    if (!m_currentScenicSheetSpawnPool && piecesZoneIndex < std::ssize(m_scenicSheetSpawnPools)) {
        m_currentScenicSheetSpawnPool = m_scenicSheetSpawnPools[piecesZoneIndex];
        co_await m_currentScenicSheetSpawnPool->Load();
    }
    if (order.IsBossBattle()) co_await BossState::LoadBoss();
    co_await m_database->LoadPrefabs(piecesZoneIndex, order.builderOnly);
    if (zoneChanges) EventDispatch::GenerateEvent("OnZoneAssetsLoaded");
}

Routine TrackGenerator::LayTrack(Order order) {
    m_gameplayTemplateGenerator->SetTrack(*this);
    co_await m_gameplayTemplateGenerator->OnStartGeneration(!order.IsSpringLanding(), m_database->ZoneIndex());
    m_trackStartDifficultyRelevantLength = m_chain.DifficultyRelevantTrackLength();

    const Ref<Running> decorating =
        StartRoutine(m_builder->ProcessDecorationQueue(m_currentScenicSheetSpawnPool, order.IsBossBattle()));
    co_await m_builder->TrackCreator(order.flags, order.emptyAirPrefix);
    m_chain.EnableNextGameplayStraight();
    co_await Until([&] { return !decorating && !m_segmentEnabler.IsProcessingPending(); });
    if (const Ref<TargetManager> targets = TargetManager::Instance()) targets->PrepareForGameplay();
    co_await NextFrame();
}

void TrackGenerator::FinishGeneration(bool isBossBattle) {
    m_trackIsGenerated = true;
    m_currentFullyLoadedZoneIndex = m_database->ZoneIndex() == m_currentZoneIndex ? m_currentZoneIndex : -1;
    m_currentlyLoadingZoneIndex = -1;
    m_state = TrackGenerationState::None;
    QVOutput::Breadcrumb("TrackGenerator complete");
    ManualCollisionDetectionManager::SetUpdateVessaPhysics(true);
    EventDispatch::GenerateEvent("OnTrackGenerationComplete");
    if (isBossBattle && BossBattleSystem::Instance()) BossBattleSystem::Instance()->Enable();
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

// Lanes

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

void TrackGenerator::HideTrack(bool hide) {
    if (const Ref<Camera> camera = Camera::Main())
        camera->SetCullingMask(WithLayers(
            camera->CullingMask(),
            {"Trackpieces", "Track Collision", "Powerup Collision", "shoreline", "Enemies", "Obstacles", "Reflect"},
            !hide));
    const Ref<Object> surface = Scene::FindByTag("WaterTopMap");
    if (const Ref<Water> water = surface ? surface->Find<Water>() : nullptr)
        water->SetReflectedLayers(WithLayers(water->ReflectedLayers(), {"Track Collision", "Reflect"}, !hide));
}
