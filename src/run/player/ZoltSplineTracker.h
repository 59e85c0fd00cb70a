#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/player/HeightToggles.h"
#include "run/player/MovementInfo.h"
#include "run/player/PassedEntities.h"
#include "run/player/ZoltPhysics.h"
#include "run/player/collisions/CollisionResolver.h"
#include "run/player/collisions/ManualCollisionDetector.h"
#include "run/player/states/MotionStateMachine.h"

class TrackGenerator;
struct MidGameNewTrackRequest;
class Hazard;
class Spring;
class TrackSegment;

// The runner: moves the character along the lanes as his motion states say, and answers gestures and contacts. It
// stands on the character's root, and is reached as Zolt::Tracker().
//
// Its work is spread over ZoltSplineTracker.cpp (life and queries) and the sources beside it that end in Step (a
// frame), Actions (gestures), Contacts and Respawn.
class ZoltSplineTracker : public Component {
public:
    using MovementInfo = ::MovementInfo;
    static constexpr float noGapAhead = 1000000;
    // Where the body waits, behind the camera, when a run starts.
    static constexpr Vector3 startGameMeshOffset{0, 0, -48};

    // Set by a new game, cleared by the track generator: nothing moves without it.
    static bool AllowRunning();
    static void SetAllowRunning(bool allow);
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

    // Contacts. What he touches is sent OnRunnerEnter, OnRunnerStay and OnRunnerExit with his collider; a hazard is
    // sent OnZoltKill(runner), OnStumble(runner) or OnDeath(runner, fromRespawn) as the outcome has it.
    void PerformCollisionChecks();
    void ResolveCollision(Hazard& hazard, CollisionResolver::ResolutionType resolution);
    void EnableCollisions() { m_collisionsEnabled = true; }
    void DisableCollisions() { m_collisionsEnabled = false; }
    bool Invulnerable() const { return m_isInvulnerable; }
    void SetInvulnerable(bool invulnerable) { m_isInvulnerable = invulnerable; }
    bool GetIsGhosted() const { return m_ghostedTime > 0; } // for a moment after a hit
    void SetGhosted();
    bool ShouldDestroyEnemiesOnDeath() const { return m_destroyEnemiesOnDeath; }
    bool ShouldDestroyEnemiesOnStumble() const { return m_destroyEnemiesOnStumble; }

    // Coming back: in place, without having died; or after a death, on the middle lane.
    void TriggerRespawn(bool usedPowerUp, bool clearTrack);
    void Resurrect(bool freeRevive);
    void ClearTrackForRespawn();
    void TeleportToEndOfGap();
    bool IsCurrentLaneAGap() const;
    Ref<TrackSegment> GetTrackSegmentForRevive() const;
    Ref<TrackSegment> GetTrackSegmentForReset() const;
    bool GapRespawnIsPermitted() const;
    bool IsReadyForVrisk() const;
    void FaderFlash() const;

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
    void EndIntro();
    void Event_OnNewGameStarted();
    void Event_ResetTrackState();
    void Event_RequestNewTrackMidGame(const MidGameNewTrackRequest& request);
    void Event_OnTrackGenerationComplete();
    void Event_InstantDeath();

    void UpdateRotationSnapping();
    void UpdateSpeed();
    void MoveTo(const LightweightTransform& place);
    void UpdateIntro();
    void UpdateSplineTransition();
    void UpdateTrackPosition();
    void CheckSetPiece(const TrackSegment& segment);
    void CheckGaps(Ref<TrackSegment> segment);
    void OnEnterSetPiece();
    void OnLeftSetPiece();

    void DeliverContacts(Collider& own);
    void OnContactBegins(Collider& other);
    void OnContactStays(Collider& other);
    void OnContactEnds(Collider& other);
    void HitSpring(Spring& spring);
    void AskResolver(Hazard& hazard);
    void DieOf(Hazard& hazard, SplatType splat);
    void StumbleOver(Hazard& hazard);
    void Smash(Hazard& hazard);
    void KnockSideways(SideDirection direction);

    void StandOn(Spline& lane);

    bool m_isInvulnerable = false;
    float m_respawnClearRange = 50;
    bool m_destroyEnemiesOnDeath = false, m_destroyEnemiesOnStumble = false;

    std::optional<SplineTracker> m_internalTracker;
    std::optional<ZoltPhysics> m_physics; // none before the first reset
    MotionStateMachine m_motionStateMachine;
    Ref<Running> m_waitForCleanTrackRoutine;

    float m_trackPosition = 0, m_maxTrackPositionReached = 0, m_distanceTravelled = 0;
    float m_startLine = 0; // the length of the run's first lane
    Vector3 m_prevTransformPosition, m_currentVelocity;
    bool m_onSetPiece = false, m_overGap = false, m_overSmallIsland = false, m_insideGapTriggerBox = false;
    float m_distanceToNextGap = noGapAhead;
    float m_forceRotationTimer = 0; // real seconds in which he turns with the lane at once

    ManualCollisionDetector m_collisionDetection;
    Ref<CapsuleCollider> m_standardCollider;
    Ref<SphereCollider> m_rollingCollider;
    bool m_collisionsEnabled = true;
    float m_ghostedTime = 0;
    Ref<Spring> m_missedSpring; // he has slid over it dead, and a revive owes it to him

    HeightToggles m_heightToggles;
    PassedEntities m_passedEntities;
    TrackInfo::Entities m_entityScratchList;
    std::optional<Vector3> m_meshTransformStartPosition; // the body's own place, while it slides in

    DESCRIBE(ZoltSplineTracker, Component, m_isInvulnerable, m_respawnClearRange, m_destroyEnemiesOnDeath,
             m_destroyEnemiesOnStumble, OnEnterSetPiece, OnLeftSetPiece, OnTrackDestroyed)
};
