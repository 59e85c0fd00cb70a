#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/player/HeightToggles.h"
#include "run/player/MovementInfo.h"
#include "run/player/PassedEntities.h"
#include "run/player/ZoltPhysics.h"
#include "run/player/collisions/RunnerContacts.h"
#include "run/player/looks/RunnerIntro.h"
#include "run/player/states/MotionStateMachine.h"

class TrackGenerator;
struct MidGameNewTrackRequest;
class TrackSegment;

// The runner: moves the character along the lanes as his motion states say, and answers gestures. It stands on the
// character's root, and is reached as Zolt::Tracker(). What he touches is the work of his RunnerContacts, and Respawn.h
// tells how he comes back.
class ZoltSplineTracker : public Component {
public:
    using MovementInfo = ::MovementInfo;
    static constexpr float noGapAhead = 1000000;

    static Ref<Object> WorldTransform();

    // Where he is. His SplineTracker comes with a clean track and goes with it; the pointer is not to be kept.
    SplineTracker* InternalTracker() { return m_internalTracker ? &*m_internalTracker : nullptr; }
    bool IsTrackerAvailable() const { return m_internalTracker && m_internalTracker->CanUpdate(); }
    SplineTracker CloneTracker() const;         // an idle one while he has none
    LightweightTransform IdealPosition() const; // his place on the lane; without one, his own
    Ref<Spline> CurrentSpline() const;          // none while disabled
    Ref<TrackSegment> CurrentSegment() const;   // likewise
    Ref<TrackGenerator> GetTrack() const;
    Track::Lane GetLane() const;
    float TrackPosition() const { return m_trackPosition; }
    void SetTrackPosition(float position) { m_trackPosition = position; }
    float MaxTrackPositionReached() const { return m_maxTrackPositionReached; }
    void SetMaxTrackPositionReached(float position) { m_maxTrackPositionReached = position; }
    float DistanceTravelled() const { return m_distanceTravelled; }
    bool PastStartLine() const { return CurrentSpline() && m_distanceTravelled >= m_startLine; }
    float HeightAboveLowGround() const;
    bool GetIsOnSetPiece() const { return m_onSetPiece; }
    bool TrackerOverGap() const { return m_overGap && !m_isInvulnerable; }
    void SetTrackerOverGap(bool overGap) { m_overGap = overGap; }
    bool TrackerOverSmallIsland() const { return m_overSmallIsland; }
    void SetTrackerOverSmallIsland(bool overIsland) { m_overSmallIsland = overIsland; }
    float GetDistanceToNextGap() const { return m_distanceToNextGap; }

    // How he moves.
    ZoltPhysics& GetPhysics() { return m_physics.value(); } // from the first reset on
    float Speed() const { return Enabled() && m_internalTracker ? m_internalTracker->TrackSpeed() : 0; }
    float TargetSpeed() const { return m_physics ? m_physics->TargetSpeed() : 0; }
    Vector3 CurrentVelocity() const { return m_currentVelocity; }
    // In any flight: jump, dive, the arc after an attack, spring. IsJumping is the ordinary jump alone.
    bool HasJumpCurve() const { return m_physics && m_physics->IsJumping(); }
    float JumpHeight() const { return m_physics ? m_physics->JumpHeight() : 0; }
    float JumpPercent() const { return m_physics ? m_physics->JumpProgress() : 0; }

    // What he does.
    MotionStateMachine& InternalMotionState() { return m_motionStateMachine; }
    Ref<MotionState> CurrentState() const { return m_motionStateMachine.CurrentState(); }
    bool IsJumping() const;
    bool IsRolling() const;
    bool IsAttacking() const;
    bool IsFalling() const { return CurrentState() && CurrentState()->IsFalling(); }
    bool IsDead() const { return CurrentState() && CurrentState()->IsDead(); }
    bool IsSpringJumping() const;

    // Gestures. Each asks the present state, which may refuse.
    void Strafe(SideDirection direction);
    void Jump();
    void Roll();
    void Dive();
    void Tap(Vector2 screenPosition);
    bool IsReadyForGesture(MotionState::GestureType gesture) const;
    bool IsStrafeFlipped() const;
    bool CanBeSteered() const; // whether a swipe makes him change lanes now

    // What happens to him.
    RunnerContacts& Contacts() { return m_contacts; }
    const RunnerContacts& Contacts() const { return m_contacts; }
    Vector3 LastMovement() const { return GetObject().Position() - m_prevTransformPosition; }
    bool Invulnerable() const { return m_isInvulnerable; }
    void SetInvulnerable(bool invulnerable) { m_isInvulnerable = invulnerable; }
    bool ShouldDestroyEnemiesOnDeath() const { return m_destroyEnemiesOnDeath; }
    bool ShouldDestroyEnemiesOnStumble() const { return m_destroyEnemiesOnStumble; }

    // The ground on which he can come back.
    float RespawnClearRange() const { return m_respawnClearRange; } // ahead of him
    void StandOn(Spline& lane);
    void TeleportToEndOfGap();
    bool IsCurrentLaneAGap() const;
    Ref<TrackSegment> GetTrackSegmentForRevive() const;
    Ref<TrackSegment> GetTrackSegmentForReset() const;
    bool GapRespawnIsPermitted() const;
    bool IsReadyForVrisk() const;

    // Life.
    void OnGameReset(bool intoGame);
    // Gives him his tracker, as soon as the start of the track is ready.
    Routine WaitForCleanTrack();
    void OnTrackDestroyed() { m_internalTracker.reset(); }
    // Moves him by minus the offset: callers pass where he is minus where he belongs.
    void UpdateWorldWithDelta(Vector3 delta);
    // Puts his tracker onto that lane of a segment which comes nearest to the position.
    void JoinNearestLane(const Spline& besideLane, Vector3 position);
    // His tracker has been put onto another lane.
    void OnStrafe();

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void ResetTracker();
    void StartTracking(Spline& start);
    void CarryTo(Vector3 start);
    void Event_OnNewGameStarted();
    void Event_ResetTrackState();
    void Event_RequestNewTrackMidGame(const MidGameNewTrackRequest& request);
    void Event_OnTrackGenerationComplete();
    void Event_InstantDeath();

    void UpdateRotationSnapping();
    void UpdateSpeed();
    void MoveTo(const LightweightTransform& place);
    void UpdateSplineTransition();
    void UpdateTrackPosition();
    void CheckSetPiece(const TrackSegment& segment);
    void CheckGaps(Ref<TrackSegment> segment);
    void OnEnterSetPiece();
    void OnLeftSetPiece();

    bool m_isInvulnerable = false;
    float m_respawnClearRange = 50;
    bool m_destroyEnemiesOnDeath = false, m_destroyEnemiesOnStumble = false;

    bool m_mayRun = false; // from the start of a game to the next reset of the track: nothing moves without it
    std::optional<SplineTracker> m_internalTracker;
    std::optional<ZoltPhysics> m_physics; // none before the first reset
    MotionStateMachine m_motionStateMachine;
    Ref<Running> m_waitForCleanTrackRoutine;

    float m_trackPosition = 0, m_maxTrackPositionReached = 0, m_distanceTravelled = 0;
    float m_startLine = 0; // the way to the end of the run's first lane
    Vector3 m_prevTransformPosition, m_currentVelocity;
    bool m_onSetPiece = false, m_overGap = false, m_overSmallIsland = false;
    float m_distanceToNextGap = noGapAhead;
    float m_forceRotationTimer = 0; // real seconds in which he turns with the lane at once

    RunnerContacts m_contacts{*this};
    RunnerIntro m_intro;
    HeightToggles m_heightToggles;
    PassedEntities m_passedEntities;

    DESCRIBE(ZoltSplineTracker, Component, m_isInvulnerable, m_respawnClearRange, m_destroyEnemiesOnDeath,
             m_destroyEnemiesOnStumble, OnEnterSetPiece, OnLeftSetPiece, OnTrackDestroyed)
};
