#include "run/player/ZoltSplineTracker.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/CameraTypeMain.h"
#include "run/player/WorldContainers.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/states/air/MotionAttackState.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionRollState.h"
#include "run/player/states/ground/MotionSprintState.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"

REGISTER_TYPE(ZoltSplineTracker);

namespace {

constexpr float cleanDistance = 50;

struct RunningPermit {
    bool given = false;
};

bool IsPaused() { return AppModes::GetMode() == AppMode::PauseMenu; }

bool IsTrackClean() {
    // The results of a run are shown in the pause mode too, and the next track must get ready behind them.
    if (IsPaused() && AppModes::IsRacing()) return false;
    const Ref<TrackSegment> start = TrackSegment::GetSegmentOfSpline(TrackGenerator::Instance()->StartSpline());
    return start && start->IsTrackReady(cleanDistance);
}

}

bool ZoltSplineTracker::AllowRunning() { return Shared<RunningPermit>().given; }
void ZoltSplineTracker::SetAllowRunning(bool allow) { Shared<RunningPermit>().given = allow; }
Ref<Object> ZoltSplineTracker::WorldTransform() { return Shared<WorldContainers>().WorldTransform(); }

Ref<TrackGenerator> ZoltSplineTracker::GetTrack() const { return TrackGenerator::Instance(); }

void ZoltSplineTracker::OnCreate() {
    using Self = ZoltSplineTracker;
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
    // The generator lays the new track from where this handler has put it.
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &Self::Event_RequestNewTrackMidGame,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this, &Self::Event_OnTrackGenerationComplete);
    EventDispatch::RegisterInterest("InstantDeath", this, &Self::Event_InstantDeath);

    m_standardCollider = GetObject().Find<CapsuleCollider>();
    m_rollingCollider = GetObject().Find<SphereCollider>();
    Shared<WorldContainers>().CreateWorldTransform();
}

void ZoltSplineTracker::OnDestroy() {
    if (Zolt::Tracker() == *this) Zolt::Clear();
}

void ZoltSplineTracker::OnGameReset(bool intoGame) {
    ResetTracker();
    if (!intoGame) return;
    GetObject().SetPose(Vector3(), noRotation);
    m_prevTransformPosition = Vector3();
}

void ZoltSplineTracker::ResetTracker() {
    if (!GetTrack() || GetTrack()->CurrentZoneIndex() < 0) return;
    StopRoutine(m_waitForCleanTrackRoutine);
    m_internalTracker.reset();
    EndIntro();
    m_trackPosition = m_maxTrackPositionReached = m_distanceTravelled = m_startLine = 0;
    m_onSetPiece = m_overGap = m_overSmallIsland = m_insideGapTriggerBox = false;
    m_ghostedTime = 0;
    m_missedSpring = nullptr;
    Physics::SetLayersMeet(ZoltPhysics::zoltLayer, ZoltPhysics::gapCollisionLayer, false);
    m_motionStateMachine.Start(std::make_unique<MotionSprintState>());
    m_physics.emplace();

    Shared<WorldContainers>().CreateWorldTransform();
    Shared<WorldContainers>().SetHeight(GetTrack()->CurrentTrackHeight());
    Shared<WorldContainers>().TurnTrack(0);
}

void ZoltSplineTracker::Event_ResetTrackState() {
    Shared<WorldContainers>().SetHeight(GetTrack()->CurrentTrackHeight());
    UpdateWorldWithDelta(Vector3());
}

void ZoltSplineTracker::Event_OnNewGameStarted() {
    m_prevTransformPosition = {0, GetTrack()->CurrentTrackHeight(), 0};
    GetObject().SetPosition(m_prevTransformPosition);
    m_forceRotationTimer = 0;
    SetAllowRunning(true);

    EndIntro();
    if (const Ref<Object> mesh = Zolt::MeshTransform()) {
        m_meshTransformStartPosition = mesh->LocalPosition();
        mesh->SetLocalPosition(startGameMeshOffset);
    }
}

void ZoltSplineTracker::EndIntro() {
    if (const auto place = std::exchange(m_meshTransformStartPosition, {}))
        Zolt::MeshTransform()->SetLocalPosition(*place);
}

void ZoltSplineTracker::Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest& request) {
    Shared<WorldContainers>().SetHeight(GetTrack()->GetTrackHeightForZone(request.destination));
    m_heightToggles.SetToggleObjectsActive();
    m_internalTracker.reset();
    if (m_physics) m_physics->HaltZolt();
    Shared<WorldContainers>().TurnTrack(ToEuler(GetObject().Rotation()).y);
}

void ZoltSplineTracker::Event_OnTrackGenerationComplete() {
    m_heightToggles.FindObjects();
    m_heightToggles.SetToggleObjectsActive();
    m_overGap = m_overSmallIsland = false;
    Shared<WorldContainers>().EnsureYOnlyWorld();
    StopRoutine(m_waitForCleanTrackRoutine);
    m_waitForCleanTrackRoutine = StartRoutine(WaitForCleanTrack());
}

Routine ZoltSplineTracker::WaitForCleanTrack() {
    co_await NextFrame();
    co_await Until(&IsTrackClean);
    // The menus wait beside his own routine.
    const Ref<Spline> start = GetTrack()->StartSpline();
    if (!m_internalTracker || m_internalTracker->Target() != start) StartTracking(*start);
}

void ZoltSplineTracker::StartTracking(Spline& start) {
    SplineTracker& tracker = m_internalTracker.emplace(start, 0, 0);
    tracker.OnStop().Add(Bind<&Track::OnSplineStop>(GetTrack().Get()));
    tracker.SetIsVIP(true);
    start.OnStartTracking();
    if (m_startLine == 0) m_startLine = start.Length();
    if (IsPaused()) return;

    // Every track starts at the generator's origin, so he and the camera are carried there.
    Vector3 offset = GetObject().Position() - tracker.CurrentSplineTransform().Location();
    offset.y = 0;
    UpdateWorldWithDelta(offset);
    m_prevTransformPosition = GetObject().Position(); // he has touched nothing on the way
    if (const Ref<CameraTypeMain> camera = BehindCamera::GetMainCamera()) camera->SetOneTimeOffset(-offset);
}

void ZoltSplineTracker::Event_InstantDeath() {
    if (!CurrentState() || !m_internalTracker) return;
    m_motionStateMachine.ForceState(CurrentState()->OnSplat(SplatType::Forwards, "InstantDeath"));
}

void ZoltSplineTracker::UpdateWorldWithDelta(Vector3 delta) {
    m_prevTransformPosition = GetObject().Position();
    const Vector3 position = m_prevTransformPosition - delta;
    GetObject().SetPosition(position);
    m_heightToggles.Update();
    Shared<WorldContainers>().Follow(position);
}

void ZoltSplineTracker::JoinNearestLane(const Spline& besideLane, Vector3 position) {
    const auto lanes = besideLane.GetObject().Parent()->FindAllBelow<Spline>(Include::Inactive);
    const Ref<Spline> nearest = std::ranges::min(
        lanes, {}, [&](const Ref<Spline>& lane) { return lane->EstimateDistanceAlongSpline(position).sqrError; });
    m_internalTracker.value().Start(position, nearest, m_internalTracker->TrackSpeed());
    OnStrafe();
}

void ZoltSplineTracker::OnStrafe() { Zolt::FireStrafeEvent(m_internalTracker.value()); }

SplineTracker ZoltSplineTracker::CloneTracker() const { return m_internalTracker.value_or(SplineTracker()); }

LightweightTransform ZoltSplineTracker::IdealPosition() const {
    return m_internalTracker ? m_internalTracker->CurrentSplineTransform() : LightweightTransform(GetObject());
}

Ref<Spline> ZoltSplineTracker::CurrentSpline() const {
    return Enabled() && m_internalTracker ? m_internalTracker->Target() : nullptr;
}

Ref<TrackSegment> ZoltSplineTracker::CurrentSegment() const {
    return TrackSegment::GetSegmentOfSpline(CurrentSpline());
}

Track::Lane ZoltSplineTracker::GetLane() const {
    const Ref<Spline> spline = m_internalTracker ? m_internalTracker->Target() : nullptr;
    return spline && GetTrack() ? GetTrack()->GetLaneOfSpline(spline) : Track::Lane::Middle;
}

float ZoltSplineTracker::HeightAboveLowGround() const {
    return GetObject().Position().y - WorldTransform()->Position().y;
}

bool ZoltSplineTracker::IsJumping() const { return bool(CurrentState().As<MotionJumpState>()); }
bool ZoltSplineTracker::IsRolling() const { return bool(CurrentState().As<MotionRollState>()); }
bool ZoltSplineTracker::IsAttacking() const { return bool(CurrentState().As<MotionAttackState>()); }

bool ZoltSplineTracker::IsSpringJumping() const {
    const auto isSpringing = [](Ref<MotionState> state) { return state && state->IsSpringing(); };
    return isSpringing(CurrentState()) || isSpringing(m_motionStateMachine.PendingState());
}

void ZoltSplineTracker::SetGhosted() { m_ghostedTime = Zolt::Handling()->InvulnerableDuration(); }
