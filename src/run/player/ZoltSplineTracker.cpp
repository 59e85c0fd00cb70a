#include "run/player/ZoltSplineTracker.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "progress/stats/PlayerStats.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/CameraTypeMain.h"
#include "run/environment/HideTrack.h"
#include "run/player/WorldContainers.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/looks/VriskFX.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/player/states/air/MotionAttackState.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionRollState.h"
#include "run/player/states/ground/MotionSprintState.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/statistics/PlayerStatsTracking.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"
#include "run/tutorial/TutorialSystem.h"

REGISTER_TYPE(ZoltSplineTracker);

using Gesture = MotionState::GestureType;
using Stat = PlayerStats::StatNames;

namespace {

constexpr float cleanDistance = 50;
constexpr float shortestFrame = 1e-8f;
constexpr float splineStartSqrReach = 3;
// After a loop or corkscrew, the runner turns with the lane without smoothing for this many real seconds.
constexpr float snappingAfterSetPiece = 1;
constexpr float fastestSidestep = 42; // units per second

bool IsPaused() { return AppModes::GetMode() == AppMode::PauseMenu; }

bool IsTrackClean() {
    // Wait while a run is paused. IsPaused() alone isn't enough, because it is also true on the results page.
    if (IsPaused() && AppModes::IsRacing()) return false;
    const Ref<TrackSegment> start = TrackSegment::GetSegmentOfSpline(TrackGenerator::Instance()->StartSpline());
    return start && start->IsTrackReady(cleanDistance);
}

// Limits the sideways speed. Without this the runner would jerk when a new motion state interrupts a lane change.
// `bend` is how far the lane itself leads sideways in this frame, and is always allowed: otherwise, a fast runner would
// leave the lane.
Vector3 WithoutJerk(Vector3 movement, Vector3 right, float bend) {
    const float sideways = Dot(movement, right), most = fastestSidestep * Clock::FrameTime() + std::abs(bend);
    return movement - right * (sideways - Clamp(sideways, -most, most));
}

void ForceBoostEffect(const Object& runner, bool on) {
    if (const Ref<VriskFX> effect = runner.FindBelow<VriskFX>()) effect->ForceIsVriskFXActive(on);
}

void TellSurface(const TrackSegment& segment) {
    using enum ZoltAudioControl::MaterialType;
    Zolt::AudioControl()->SetMaterialType(segment.Template().zoneIndex == 0 ? Grass : Stone);
}

// Returns the first segment that has this lane, starting at `segment` and following `link` (next or previous segment).
Ref<TrackSegment> FirstWithLane(Ref<TrackSegment> segment, Track::Lane lane,
                                Ref<TrackSegment> (TrackSegment::*link)() const = &TrackSegment::NextSegment) {
    while (segment && segment->IsMissingLane(lane)) segment = (*segment.*link)();
    return segment;
}

}

Ref<Object> ZoltSplineTracker::WorldTransform() { return Shared<WorldContainers>().WorldTransform(); }

Ref<TrackGenerator> ZoltSplineTracker::GetTrack() const { return TrackGenerator::Instance(); }

void ZoltSplineTracker::OnCreate() {
    using Self = ZoltSplineTracker;
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
    // Highest priority: set the direction of the new track before the track is generated.
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &Self::Event_RequestNewTrackMidGame,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this, &Self::Event_OnTrackGenerationComplete);
    EventDispatch::RegisterInterest("InstantDeath", this, &Self::Event_InstantDeath);

    m_contacts.FindColliders();
    Shared<WorldContainers>().CreateWorldTransform();
}

void ZoltSplineTracker::OnDestroy() {
    m_heightToggles.ReactivateWater();
    if (Zolt::Tracker() == *this) Zolt::Clear();
}

void ZoltSplineTracker::OnGameReset(bool intoGame) {
    ResetTracker();
    if (!intoGame) return;
    GetObject().SetPose(Vector3(), noRotation);
    m_prevTransformPosition = Vector3();
}

void ZoltSplineTracker::ResetTracker() {
    HideTrack(false);
    if (!GetTrack() || GetTrack()->CurrentZoneIndex() < 0) return;
    StopRoutine(m_waitForCleanTrackRoutine);
    m_internalTracker.reset();
    m_intro.End();
    m_contacts.Reset();
    m_trackPosition = m_maxTrackPositionReached = m_distanceTravelled = m_startLine = 0;
    m_onSetPiece = m_overGap = m_overSmallIsland = false;
    Physics::SetLayersMeet(ZoltPhysics::zoltLayer, ZoltPhysics::gapCollisionLayer, false);
    m_motionStateMachine.Start(std::make_unique<MotionSprintState>());
    m_physics.emplace();

    Shared<WorldContainers>().CreateWorldTransform();
    Shared<WorldContainers>().SetHeight(GetTrack()->CurrentTrackHeight());
    Shared<WorldContainers>().TurnTrack(0);
}

void ZoltSplineTracker::Event_ResetTrackState() {
    m_mayRun = false;
    Shared<WorldContainers>().SetHeight(GetTrack()->CurrentTrackHeight());
    UpdateWorldWithDelta(Vector3());
}

void ZoltSplineTracker::Event_OnNewGameStarted() {
    m_prevTransformPosition = {0, GetTrack()->CurrentTrackHeight(), 0};
    GetObject().SetPosition(m_prevTransformPosition);
    m_forceRotationTimer = 0;
    m_mayRun = true;
    m_intro.Begin();
}

void ZoltSplineTracker::Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest& request) {
    Shared<WorldContainers>().SetHeight(GetTrack()->GetTrackHeightForZone(request.destination));
    m_heightToggles.SetToggleObjectsActive();
    m_internalTracker.reset();
    HideTrack(true); // the next track may cross the view while it is generated, before the runner is moved to its start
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
    const Ref<Spline> start = GetTrack()->StartSpline();
    // Don't start again if the runner is already on the new track: a menu may have called this routine before.
    if (!m_internalTracker || m_internalTracker->Target() != start) StartTracking(*start);
}

void ZoltSplineTracker::StartTracking(Spline& start) {
    if (m_startLine == 0) m_startLine = start.Length();
    SplineTracker& tracker = m_internalTracker.emplace(start, 0, 0);
    tracker.OnStop().Add(Bind<&Track::OnSplineStop>(GetTrack().Get()));
    tracker.SetIsVIP(true);
    start.OnStartTracking();
    HideTrack(false);
    if (IsPaused()) return;

    // Move the runner over the start of the track, but keep the runner's height.
    Vector3 offset = GetObject().Position() - tracker.CurrentSplineTransform().Location();
    offset.y = 0;
    UpdateWorldWithDelta(offset);
    m_prevTransformPosition = GetObject().Position(); // skip collisions on the way, because the runner was teleported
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

void ZoltSplineTracker::OnUpdate() {
    if (!m_mayRun || !m_physics) return;
    Shared<WorldContainers>().AdoptNewObjects();
    m_physics->PreUpdate();
    if (!CurrentSpline()) return;

    // Clear the distance moved in the previous frame, because not every motion state sets a new distance.
    m_internalTracker->SetPreviousDelta(0);
    m_motionStateMachine.Update();
    UpdateRotationSnapping();
    const LightweightTransform place =
        CurrentState()->CalculateNewTransform({LightweightTransform(GetObject()), TrackerOverGap(), m_overSmallIsland});
    if (!CurrentSpline()) return; // the run has just ended, so there is no track
    UpdateSpeed();
    if (!IsFalling()) MoveTo(place);

    m_internalTracker->ForceUpdateTransform();
    UpdateSplineTransition();
    UpdateTrackPosition();
    const Ref<TrackSegment> segment = CurrentSegment();
    CheckGaps(segment);
    if (segment) {
        CheckSetPiece(*segment);
        TellSurface(*segment);
    }
    TutorialSystem::UpdateSystem(m_trackPosition);
    if (const Ref<BossBattleSystem> battle = BossBattleSystem::Instance()) battle->UpdateSystem(m_trackPosition);
    m_contacts.PassGhostedTime();
}

void ZoltSplineTracker::UpdateRotationSnapping() {
    m_forceRotationTimer = std::max(m_forceRotationTimer - IndependantTimeDelta::Delta(), 0.0f);
    if (m_forceRotationTimer > 0) m_internalTracker->ForceSnapRotation();
    else m_internalTracker->DisableForceSnapRotation();
}

void ZoltSplineTracker::UpdateSpeed() {
    m_physics->UpdateSpeed();
    const bool rewinding = m_internalTracker->IsReversed() && m_internalTracker->RunBackwards();
    m_internalTracker->SetTrackSpeed(m_physics->CurrentSpeed() *
                                     (rewinding ? Zolt::Handling()->RewindSpeedModifier() : 1));
}

void ZoltSplineTracker::MoveTo(const LightweightTransform& place) {
    m_intro.Update(InverseLerp(0, m_startLine, m_distanceTravelled));
    Vector3 delta = GetObject().Position() - place.Location();
    // Limit the sideways speed, except in an attack: the runner must reach the enemy.
    if (!IsAttacking()) {
        const Vector3 right = m_internalTracker->CurrentSplineTransform().Right();
        delta = WithoutJerk(delta, right, Dot(GetObject().Forward(), right) * m_internalTracker->PreviousDelta());
    }
    UpdateWorldWithDelta(delta);
    GetObject().SetRotation(place.Orientation());
    if (Clock::FrameTime() > shortestFrame) m_currentVelocity = -delta / Clock::FrameTime();
}

// If a flying runner has reached the end of a lane, puts the runner onto a lane that starts nearby.
void ZoltSplineTracker::UpdateSplineTransition() {
    if (m_internalTracker->Tracking() || !CurrentState()->IsFlying()) return;
    const auto next = GetTrack()->GetSplineStartNearest(GetObject().Position(), splineStartSqrReach);
    if (next.IsValid() && next.target != m_internalTracker->Target()) next.ApplyTo(*m_internalTracker);
}

void ZoltSplineTracker::UpdateTrackPosition() {
    const MovementInfo movement{.delta = m_internalTracker->PreviousDelta(),
                                .prevTrackPosition = m_trackPosition,
                                .newTrackPosition = Track::CalculateTrackPositionOfTracker(*m_internalTracker),
                                .lane = GetLane()};
    if (movement.newTrackPosition > m_maxTrackPositionReached) {
        m_maxTrackPositionReached = movement.newTrackPosition;
        m_distanceTravelled += movement.delta;
    }
    if (CurrentSegment()) Zolt::FireMovementEvent(movement);
    m_passedEntities.Count(movement, *CurrentState());
    m_trackPosition = movement.newTrackPosition;
}

void ZoltSplineTracker::CheckGaps(Ref<TrackSegment> segment) {
    const Track::Lane lane = GetLane();
    m_overGap = segment && segment->IsMissingLane(lane) && !m_contacts.IsInGapTrigger();
    m_overSmallIsland = segment && !m_overGap && segment->IsSmallIsland(lane);
    m_distanceToNextGap = segment ? segment->GetDistanceToNextGap(lane, m_trackPosition) : noGapAhead;
}

// Notifies the components on the runner's object when a set piece (loop, corkscrew or bend) begins or ends.
void ZoltSplineTracker::CheckSetPiece(const TrackSegment& segment) {
    const bool onSetPiece = TrackDatabase::IsSetPiece(segment.PieceType());
    if (onSetPiece == m_onSetPiece) return;
    GetObject().Send(onSetPiece ? "OnEnterSetPiece" : "OnLeftSetPiece");
    m_onSetPiece = onSetPiece;
}

void ZoltSplineTracker::OnEnterSetPiece() {
    m_motionStateMachine.ForceState(CurrentState()->OnSetPiece());
    PlayerStatsTracking::EnterSetPiece(CurrentSegment()->PieceType());
    ForceBoostEffect(GetObject(), true);
    m_forceRotationTimer = infinity;
}

void ZoltSplineTracker::OnLeftSetPiece() {
    CurrentState()->OnSetPieceEnd();
    ForceBoostEffect(GetObject(), false);
    m_forceRotationTimer = snappingAfterSetPiece;
}

bool ZoltSplineTracker::IsReadyForGesture(Gesture gesture) const {
    if (!Enabled() || !CurrentState() || !m_internalTracker) return false;
    // A phase of a boss battle can forbid gestures.
    return BossBattleSystem::IsGestureValid(BossBattleSystem::GestureSettings::Types(gesture));
}

bool ZoltSplineTracker::IsStrafeFlipped() const { return BossBattleSystem::IsGestureStrafeFlipped(); }

void ZoltSplineTracker::Strafe(SideDirection direction) {
    if (!IsReadyForGesture(Gesture::Strafe)) return;
    if (IsStrafeFlipped()) direction = direction == SideDirection::Left ? SideDirection::Right : SideDirection::Left;
    // Start a pending state now, because the lane change must happen in that state.
    m_motionStateMachine.ActivatePendingState();
    m_motionStateMachine.RequestState(CurrentState()->OnStrafe(direction));
}

void ZoltSplineTracker::Jump() {
    if (IsReadyForGesture(Gesture::Jump)) m_motionStateMachine.RequestState(CurrentState()->OnJump());
}

void ZoltSplineTracker::Roll() {
    if (!IsReadyForGesture(Gesture::Roll)) return;
    MotionState::Next roll = CurrentState()->OnRoll();
    if (!roll) return;
    m_motionStateMachine.RequestState(std::move(roll));
    PlayerStats::IncreaseStat(Stat::Rolls_Total, 1);
    if (GetLane() == Track::Lane::Middle) PlayerStats::IncreaseStat(Stat::RollsMiddle_Total, 1);
}

void ZoltSplineTracker::Dive() {
    if (!IsReadyForGesture(Gesture::Dive)) return;
    MotionState::Next dive = CurrentState()->OnDive();
    if (!dive) return;
    m_motionStateMachine.RequestState(std::move(dive));
    if (IsTrackerAvailable() && GetLane() == Track::Lane::Middle) PlayerStats::IncreaseStat(Stat::RollsMiddle_Total, 1);
}

void ZoltSplineTracker::Tap(Vector2 screenPosition) {
    if (!IsReadyForGesture(Gesture::Tap) || VriskMeter::RequestingVrisk() || VriskMeter::IsVrisking()) return;
    const Ref<MotionState> pending = m_motionStateMachine.PendingState();
    // Ignore the tap if another state is about to begin, except a jump: the runner can attack in a jump.
    if (pending && !pending->Is<MotionJumpState>()) return;
    m_motionStateMachine.RequestState(CurrentState()->OnAttack(screenPosition));
}

void ZoltSplineTracker::StandOn(Spline& lane) {
    SplineTracker& tracker = m_internalTracker.value();
    tracker.Start(GetObject().Position(), lane, tracker.TrackSpeed());
    tracker.RequestTeleport();
    GetPhysics().HaltZolt();
    m_trackPosition = Track::CalculateTrackPositionOfTracker(tracker);
    UpdateWorldWithDelta(GetObject().Position() - tracker.CurrentSplineTransform().Location());
    m_prevTransformPosition = GetObject().Position(); // skip collisions on the way, because the runner was teleported
}

void ZoltSplineTracker::TeleportToEndOfGap() {
    if (!CurrentSpline()) return;
    if (const Ref<TrackSegment> ground = FirstWithLane(CurrentSegment(), GetLane())) {
        // Stay on the same lane, where FirstWithLane() has found ground.
        m_internalTracker->Start(GetObject().Position(), ground->GetSpline(GetLane()), m_internalTracker->TrackSpeed());
        OnStrafe();
        m_internalTracker->RequestTeleport();
    }
    m_overGap = m_overSmallIsland = false;
}

bool ZoltSplineTracker::IsCurrentLaneAGap() const {
    const Ref<TrackSegment> segment = CurrentSegment();
    return segment && !IsSpringJumping() && segment->IsMissingLane(GetLane());
}

Ref<TrackSegment> ZoltSplineTracker::GetTrackSegmentForRevive() const {
    const Ref<TrackSegment> ahead = FirstWithLane(CurrentSegment(), Track::Lane::Middle);
    return ahead ? ahead : CurrentSegment();
}

Ref<TrackSegment> ZoltSplineTracker::GetTrackSegmentForReset() const {
    return FirstWithLane(CurrentSegment(), GetLane(), &TrackSegment::PreviousSegment);
}

bool ZoltSplineTracker::GapRespawnIsPermitted() const { return bool(GetTrackSegmentForRevive()); }

bool ZoltSplineTracker::IsReadyForVrisk() const {
    return GapRespawnIsPermitted() && CurrentState() && CurrentState()->IsReadyForVrisk();
}
