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

// Moves the runner along the lanes and handles gestures. Reached as Zolt::Tracker(). For collisions see RunnerContacts,
// and for revives Respawn.h.
class ZoltSplineTracker : public Component {
public:
    using MovementInfo = ::MovementInfo;
    static constexpr float noGapAhead = 1000000;

    static Ref<Object> WorldTransform();

    // The runner's position on the lane; null while there is no track. Don't keep the pointer: each track gets a new
    // one.
    SplineTracker* InternalTracker() { return m_internalTracker ? &*m_internalTracker : nullptr; }
    bool IsTrackerAvailable() const { return m_internalTracker && m_internalTracker->CanUpdate(); }
    SplineTracker CloneTracker() const;         // without a track, returns an empty tracker
    LightweightTransform IdealPosition() const; // position on the lane; without a track, the object's position
    Ref<Spline> CurrentSpline() const;          // null while the runner is disabled or there is no track
    Ref<TrackSegment> CurrentSegment() const;   // null while the runner is disabled or there is no track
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

    ZoltPhysics& GetPhysics() { return m_physics.value(); } // throws before the first OnGameReset()
    float Speed() const { return Enabled() && m_internalTracker ? m_internalTracker->TrackSpeed() : 0; }
    float TargetSpeed() const { return m_physics ? m_physics->TargetSpeed() : 0; }
    Vector3 CurrentVelocity() const { return m_currentVelocity; }
    // True during any flight: a jump, dive or spring, or the arc after an attack.
    bool HasJumpCurve() const { return m_physics && m_physics->IsJumping(); }
    float JumpHeight() const { return m_physics ? m_physics->JumpHeight() : 0; }
    float JumpPercent() const { return m_physics ? m_physics->JumpProgress() : 0; }

    MotionStateMachine& InternalMotionState() { return m_motionStateMachine; }
    Ref<MotionState> CurrentState() const { return m_motionStateMachine.CurrentState(); }
    bool IsJumping() const; // true only in ordinary jumps; HasJumpCurve() is also true in spring jumps and dives
    bool IsRolling() const;
    bool IsAttacking() const;
    bool IsFalling() const { return CurrentState() && CurrentState()->IsFalling(); }
    bool IsDead() const { return CurrentState() && CurrentState()->IsDead(); }
    bool IsSpringJumping() const;

    // Gestures of the player. The current motion state decides whether the runner follows them.
    void Strafe(SideDirection direction);
    void Jump();
    void Roll();
    void Dive();
    void Tap(Vector2 screenPosition);
    bool IsReadyForGesture(MotionState::GestureType gesture) const;
    bool IsStrafeFlipped() const;

    RunnerContacts& Contacts() { return m_contacts; }
    const RunnerContacts& Contacts() const { return m_contacts; }
    Vector3 LastMovement() const { return GetObject().Position() - m_prevTransformPosition; }
    bool Invulnerable() const { return m_isInvulnerable; }
    void SetInvulnerable(bool invulnerable) { m_isInvulnerable = invulnerable; }
    bool ShouldDestroyEnemiesOnDeath() const { return m_destroyEnemiesOnDeath; }
    bool ShouldDestroyEnemiesOnStumble() const { return m_destroyEnemiesOnStumble; }

    // Distance ahead of the runner that is cleared of hazards.
    float RespawnClearRange() const { return m_respawnClearRange; }
    void StandOn(Spline& lane);
    void TeleportToEndOfGap();
    bool IsCurrentLaneAGap() const;
    Ref<TrackSegment> GetTrackSegmentForRevive() const;
    Ref<TrackSegment> GetTrackSegmentForReset() const;
    bool GapRespawnIsPermitted() const;
    bool IsReadyForVrisk() const;

    void OnGameReset(bool intoGame);
    // Waits until the start of the track is ready, and then puts the runner onto it.
    Routine WaitForCleanTrack();
    void OnTrackDestroyed() { m_internalTracker.reset(); }
    // Moves the runner by -delta. The scenery that follows the runner moves too.
    void UpdateWorldWithDelta(Vector3 delta);
    // Puts the runner onto the lane nearest to `position`, in the track segment that contains `besideLane`.
    void JoinNearestLane(const Spline& besideLane, Vector3 position);
    // Notifies listeners that the runner is on another lane.
    void OnStrafe();

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void ResetTracker();
    void StartTracking(Spline& start);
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

    bool m_mayRun = false; // true from the start of a run until the next track reset; otherwise the runner stands still
    std::optional<SplineTracker> m_internalTracker;
    std::optional<ZoltPhysics> m_physics; // empty until the first OnGameReset()
    MotionStateMachine m_motionStateMachine;
    Ref<Running> m_waitForCleanTrackRoutine;

    float m_trackPosition = 0, m_maxTrackPositionReached = 0, m_distanceTravelled = 0;
    float m_startLine = 0; // length of the first track piece. The player can steer after it
    Vector3 m_prevTransformPosition, m_currentVelocity;
    bool m_onSetPiece = false, m_overGap = false, m_overSmallIsland = false;
    float m_distanceToNextGap = noGapAhead;
    // While this is above 0, the runner turns with the lane without smoothing. In real seconds.
    float m_forceRotationTimer = 0;

    RunnerContacts m_contacts{*this};
    RunnerIntro m_intro;
    HeightToggles m_heightToggles;
    PassedEntities m_passedEntities;

    DESCRIBE(ZoltSplineTracker, Component, m_isInvulnerable, m_respawnClearRange, m_destroyEnemiesOnDeath,
             m_destroyEnemiesOnStumble, OnEnterSetPiece, OnLeftSetPiece, OnTrackDestroyed)
};
