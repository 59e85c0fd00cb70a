#pragma once
#include "run/player/collisions/CollisionResolver.h"
#include "run/player/collisions/ManualCollisionDetector.h"

class Hazard;
class Spring;
class ZoltSplineTracker;
enum class SideDirection : int;
enum class SplatType : int;

// What the runner touches, and what comes of it: he picks it up, jumps off it, breaks it or is hurt by it. Part of the
// runner.
//
// What he touches is sent OnRunnerEnter, OnRunnerStay and OnRunnerExit with his collider; a hazard is sent
// OnZoltKill(runner), OnStumble(runner) or OnDeath(runner, fromRespawn) as the outcome has it.
class RunnerContacts {
public:
    explicit RunnerContacts(ZoltSplineTracker& runner) : m_runner(runner) {}
    void FindColliders();
    void Reset(); // for a new run

    void PerformCollisionChecks(); // once a frame, when everything has moved
    void ResolveCollision(Hazard& hazard, CollisionResolver::ResolutionType resolution);
    void SetEnabled(bool enabled) { m_enabled = enabled; }
    bool IsInGapTrigger() const { return m_isInGapTrigger; }
    // He has slid over one dead, and a revive owes it to him.
    void HitMissedSpring();

    // For a moment after a hit he is a ghost, whom nothing hurts.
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
    Ref<Spring> m_missedSpring;
};
