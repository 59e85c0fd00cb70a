#pragma once
#include "run/lanes/Track.h"
#include "run/player/collisions/CollisionResolver.h"
#include "run/player/collisions/ManualCollisionDetector.h"

class Hazard;
class Spring;
class ZoltSplineTracker;
enum class SideDirection : int;
enum class SplatType : int;

// Handles what the runner touches: pick-ups, springs, enemies and obstacles.
// Touched objects are sent OnRunnerEnter, OnRunnerStay and OnRunnerExit. Hazards are also sent OnZoltKill, OnStumble or
// OnDeath.
class RunnerContacts {
public:
    explicit RunnerContacts(ZoltSplineTracker& runner) : m_runner(runner) {}
    void FindColliders();
    void Reset(); // for a new run

    void PerformCollisionChecks(); // call once a frame, after everything has moved
    void ResolveCollision(Hazard& hazard, CollisionResolver::ResolutionType resolution);
    void SetEnabled(bool enabled) { m_enabled = enabled; }
    bool IsInGapTrigger() const { return m_isInGapTrigger; }
    // Call this after a revive. If the runner has passed the springs while dead, starts the jump from the one in
    // `lane`: behind the springs the track ends.
    void HitMissedSpring(Track::Lane lane);

    // True for a moment after a hit, while nothing can hurt the runner.
    bool GetIsGhosted() const { return m_ghostedTime > 0; }
    void SetGhosted();
    void PassGhostedTime();

private:
    void Deliver(Collider& own);
    void OnBegins(Collider& other);
    void OnStays(Collider& other);
    void OnEnds(Collider& other);
    void HitSpring(Spring& spring);
    void AskResolver(Hazard& hazard);
    void DieOf(Hazard& hazard, SplatType splat);
    void StumbleOver(Hazard& hazard);
    void Smash(Hazard& hazard);
    void KnockSideways(SideDirection direction);

    ZoltSplineTracker& m_runner;
    ManualCollisionDetector m_detector;
    Ref<CapsuleCollider> m_standardCollider;
    Ref<SphereCollider> m_rollingCollider;
    bool m_enabled = true, m_isInGapTrigger = false;
    float m_ghostedTime = 0;
};
