// One frame of the runner.
#include "common/time/IndependantTimeDelta.h"
#include "progress/stats/PlayerStats.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/WorldContainers.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/VriskFX.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/statistics/PlayerStatsTracking.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"
#include "run/tutorial/TutorialSystem.h"

namespace {

constexpr float shortestFrame = 1e-8f;
constexpr float splineStartSqrReach = 3;
constexpr float snappingAfterSetPiece = 1; // real seconds
constexpr float fastestSidestep = 42;      // a second

// One state may cut short the lane change of another, and the rest is made up the sooner the faster he runs.
Vector3 WithoutJerk(Vector3 movement, Vector3 right) {
    const float sideways = Dot(movement, right), most = fastestSidestep * Clock::FrameTime();
    return movement - right * (sideways - Clamp(sideways, -most, most));
}

void ForceBoostEffect(const Object& runner, bool on) {
    if (const Ref<VriskFX> effect = runner.FindBelow<VriskFX>()) effect->ForceIsVriskFXActive(on);
}

void TellSurface(const TrackSegment& segment) {
    using enum ZoltAudioControl::MaterialType;
    Zolt::AudioControl()->SetMaterialType(segment.Template().zoneIndex == 0 ? Grass : Stone);
}

}

void ZoltSplineTracker::OnUpdate() {
    if (!AllowRunning() || !m_physics) return;
    Shared<WorldContainers>().AdoptNewObjects();
    m_physics->PreUpdate();
    if (!CurrentSpline()) return;

    m_internalTracker->SetPreviousDelta(0); // in case his state does not move him
    m_motionStateMachine.Update();
    UpdateRotationSnapping();
    const LightweightTransform place =
        CurrentState()->CalculateNewTransform({LightweightTransform(GetObject()), TrackerOverGap(), m_overSmallIsland});
    if (!CurrentSpline()) return; // the state has ended the run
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
    m_ghostedTime = std::max(m_ghostedTime - Clock::FrameTime(), 0.0f);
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
    UpdateIntro();
    Vector3 delta = GetObject().Position() - place.Location();
    // An attack leaves the lanes, and must arrive.
    if (!IsAttacking()) delta = WithoutJerk(delta, m_internalTracker->CurrentSplineTransform().Right());
    UpdateWorldWithDelta(delta);
    GetObject().SetRotation(place.Orientation());
    if (Clock::FrameTime() > shortestFrame) m_currentVelocity = -delta / Clock::FrameTime();
}

// The body catches up with the root from behind the camera, and its steps fade in.
void ZoltSplineTracker::UpdateIntro() {
    if (!m_meshTransformStartPosition) return;
    const ZoltHandling& handling = *Zolt::Handling();
    if (!handling.PreRunInProgress()) return EndIntro();

    const float progress = InverseLerp(0, m_startLine, m_distanceTravelled) / handling.PercentDistanceZoltEnters();
    const float arrival = handling.ZoltIntroMovementCurve().Evaluate(progress);
    Zolt::MeshTransform()->SetLocalPosition(Lerp(startGameMeshOffset, *m_meshTransformStartPosition, arrival));

    ZoltAudioControl& audio = *Zolt::AudioControl();
    audio.SetSprintAudioVolume(handling.ZoltIntroAudioCurve().Evaluate(progress));
    audio.SetSprintAudioFrequencyMultiplier(
        audio.PlayFootstepsOn() == ZoltAudioControl::PlayFootstepOnType::Always ? 1 : 0);
}

// A flight may carry him over the end of a lane that leads nowhere.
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
    m_overGap = segment && segment->IsMissingLane(lane) && !m_insideGapTriggerBox;
    m_overSmallIsland = segment && !m_overGap && segment->IsSmallIsland(lane);
    m_distanceToNextGap = segment ? segment->GetDistanceToNextGap(lane, m_trackPosition) : noGapAhead;
}

// By name, for the character's sounds listen too.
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
