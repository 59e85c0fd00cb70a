#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "run/player/TargetMarker.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/generation/TrackGenerator.h"

class Enemy;
class ZoltSplineTracker;
namespace engine {
class SoundClip;
}

// Finds the next enemy that the runner can attack, and marks it. Every enemy on the track registers here.
class TargetManager : public Component, public HasInstance<TargetManager> {
public:
    void AddTarget(Enemy& enemy);
    void RemoveTarget(const Enemy& enemy);
    void NotifySnapfinActive() { ++m_activeSnapfins; }
    // The number may already be 0, because a track reset clears it.
    void NotifySnapfinInactive() { m_activeSnapfins -= m_activeSnapfins > 0; }
    int ActiveSnapfins() const { return m_activeSnapfins; }
    float EnemyGroupingThreshold() const { return m_enemyGroupingThreshold; }
    // `near` and `far` are distances from the start of the run, not from the runner.
    PooledList<Ref<Enemy>> GetEnemiesInRange(float near, float far) const;

    // Returns the enemy that a tap at this point of the screen attacks: the nearest enemy that is marked as a target.
    // Returns null if no enemy is marked.
    Ref<Enemy> GetClosestAutoAttackableTarget(Vector2 screenPosition) const;
    bool IsFloorTargetingEnabled() const { return m_floorTargetingEnabled; }
    // To attack from the ground, the runner first jumps to this height and then flies at the enemy.
    float GetAutoAttackHeight() const { return m_autoAttackHeight; }
    // The enemy that the runner attacks at that height. Only valid while ZoltController::IsAutoJumpActive().
    Ref<Enemy> GetAutoAttackTarget() const { return m_autoAttackTarget; }
    void SetAutoAttackTarget(Ref<Enemy> target) { m_autoAttackTarget = target; }
    void NotifyAttack() { m_attacking = true; }
    void NotifyEndOfAttacking() { m_attacking = false; }
    // When the runner lands, forbids attacks, unless m_floorTargetingEnabled allows them from the ground.
    void NotifyBackOnGround();
    // Forbids attacks until OnUpdate() finds an enemy to attack.
    void Deactivate();

    // Stores a tap for the next attack. Only the latest tap is kept.
    void QueueAttack(Vector2 screenPosition) { m_queuedAttack = screenPosition; }
    bool IsAttackQueued() const { return m_queueAttacks && m_queuedAttack; }
    Vector2 ConsumeAttack() { return std::exchange(m_queuedAttack, {}).value(); }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct TargetDescription {
        bool IsOpenToAttack() const;

        Ref<Enemy> target;
        bool active = false; // true while the enemy is marked as a target
        bool wasActive = false;
        float timer = 0; // real seconds since the enemy was marked
        Vector2 screenPosition;
    };

    void Event_ResetTrackState();
    void Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest&) { Reset(); }
    void Event_OnTrackGenerationComplete() { m_activeSnapfins = 0; }
    void Event_OnZoltDeath(std::string_view) { Unmark(); }
    void Reset();
    void Unmark();

    void ChooseTargets(const ZoltSplineTracker& runner);
    bool CanBeAttacked(const Enemy& enemy, const ZoltSplineTracker& runner) const;
    bool IsInSight(Vector3 from, Vector3 to) const;
    void ShowMarker(TargetDescription& description, float trackPosition);
    void UpdateSnapfinInput();
    void UpdateTimeScale();

    bool m_floorTargetingEnabled = true, m_queueAttacks = true;
    float m_autoAttackHeight = 2;
    float m_occlusionRadius = 0.8f;
    float m_enemyGroupingThreshold = 30;
    TargetMarker m_marker;
    Ref<SoundClip> m_targetAcquiredAudioClip;
    bool m_slowdownEnabled = true, m_slowdownInAirOnly = true;
    float m_timeToSlowdown = 0.3f, m_timeToSpeedup = 0.3f, m_slowdownTargetSlowdownFactor = 0.3f;

    std::vector<TargetDescription> m_targets;
    mutable TrackInfo::Entities m_trackInfoScratchList;
    Ref<Enemy> m_autoAttackTarget;
    std::optional<Vector2> m_queuedAttack;
    bool m_attacking = false;
    int m_activeSnapfins = 0;
    bool m_snapfinInputAllowed = false;
    bool m_targetingSlowdownTarget = false;
    float m_timeScale = 1;

    DESCRIBE(TargetManager, Component, m_floorTargetingEnabled, m_queueAttacks, m_autoAttackHeight, m_occlusionRadius,
             m_enemyGroupingThreshold, m_marker, m_targetAcquiredAudioClip, m_slowdownEnabled, m_slowdownInAirOnly,
             m_timeToSlowdown, m_timeToSpeedup, m_slowdownTargetSlowdownFactor)
};
