#pragma once
#include "progress/stats/EnemyKill.h"
#include "progress/stats/PlayerStats.h"
#include "run/enemies/BaseEnemyBehaviour.h"
#include "run/player/MovementInfo.h"
#include "run/player/collisions/CollisionResolver.h"
#include "run/track/entities/TrackEntity.h"
#include "run/track/objects/EnemyDirection.h"
#include "run/track/obstacles/Hazard.h"

// A tin toy in the runner's way. Decides what happens when the runner touches it. A BaseEnemyBehaviour on the same
// object moves the enemy.
class Enemy : public Hazard {
public:
    using Name = ::EnemyName;
    using Kill = EnemyKill;
    using Direction = EnemyDirection;
    using Stats = std::vector<PlayerStats::StatNames>;
    using Members = PooledList<Ref<Enemy>>;
    using Waypoints = PooledList<LightweightTransform>;

    // What the runner is doing when touching an enemy.
    struct Encounter {
        bool untouchable = false, rushing = false;
        bool rolling = false, strikingFromAir = false;
        bool rising = false; // true in the first half of the runner's jump
        bool holdsRings = false;
    };

    using Hazard::Place;
    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline, Direction initialDir, float trackDistance,
               TrackEntity::Kind enemyType);
    void DestroySelf() override;

    void OnRunnerEnter(Collider& other);
    CollisionResolver::ResolutionType Resolve(const Encounter& encounter) const;
    void OnZoltKill(ZoltSplineTracker& runner) override;
    void OnDeath(ZoltSplineTracker& runner, bool fromRespawn) override;
    bool IsAlive() const { return m_alive; } // true if placed, and not killed since

    Name EnemyName() const { return m_name; }
    TrackEntity::Kind Kind() const { return m_kind; }
    TrackEntity::Kind KindAliases() const { return m_kindAliases; }
    // Returns the flags of all kinds that this enemy belongs to, for example RandomGroundEnemy and Kreblo.
    TrackEntity::Kind PossibleEnemyTypes() const;
    bool CanServe(TrackEntity::Kind request) const {
        return TrackEntity::AllFlagsSetInKind(request, PossibleEnemyTypes());
    }
    Ref<Object> EnemyModel() const { return m_enemyModel; }
    bool IsRotatable() const { return m_isRotatable; }

    Ref<Track> CurrentTrack() const { return m_currentTrack; }
    Ref<Spline> CurrentSpline() const { return m_currentSpline; }
    void SetCurrentSpline(Ref<Spline> spline) { m_currentSpline = spline; }
    float TrackDistance() const { return m_trackDistance; }
    Direction InitialDirection() const { return m_initialDir; }
    bool IsLaneValid() const { return m_behaviour && (m_behaviour->ShouldLaneBeAlwaysValid() || m_currentSpline); }
    Track::Lane GetLane() const { return m_behaviour->EnemyGetLane(); }
    // Returns the lanes of the enemy's track segment, from left to right.
    PooledList<Ref<Spline>> Lanes() const;
    // Returns the point on a lane that is beside the enemy.
    LightweightTransform PlaceOn(const Spline& lane) const;
    Waypoints CalculatePatrolWaypoints() const;
    Quaternion CalculateRotationOnSpline(Direction_2D heading, Quaternion splineRotation) const;
    void RotateToWaypointDirection(Direction_2D facing);

    bool IsAttackable() const { return m_attackable; }
    void SetAttackable(bool attackable) { m_attackable = attackable; }
    bool IsAttackableFromGround() const { return m_isAttackableFromGround; }
    bool IsAttackableFromAir() const { return m_isAttackableFromAir; }
    bool IsAutoAttackable() const;
    bool IsSlowdownTarget() const { return m_isSlowdownTarget; }
    float NearRange() const { return m_behaviour->NearRange(); }
    float NearRangeAir() const { return m_behaviour->NearRangeAir(); }
    float TargetScaleRange() const { return m_behaviour->TargetScaleRange(); }
    float FarRange() const { return m_behaviour->FarRange(); }
    Vector3 GetTargetPosition() const {
        return (m_reticuleBoneTarget ? *m_reticuleBoneTarget : GetObject()).Position();
    }
    // Called when the runner begins to attack this enemy. EnableAttack(false) stops the enemy and disables its
    // colliders.
    void BeginAttack() { EnableAttack(false); }
    void EndAttack() { EnableAttack(true); }
    bool IsFrozen() const { return m_frozen; }
    void Freeze() { m_frozen = true; }

    // Puts both enemies into one group. Enemies of a group start and stop moving together.
    void GroupTogether(Enemy& other);
    const Members* Group() const { return m_group.get(); } // null if the enemy isn't in a group
    bool IsMovementPermitted() const { return m_movementPermitted; }
    void SetMovementPermission(bool allow, bool affectGroupEnemies);

    // Asks the Boosters whether this enemy is golden, and changes its look. A golden enemy gets `goldenMaterial`, any
    // other enemy its normal materials.
    void SetGoldenState(Ref<Material> goldenMaterial);
    bool Golden() const { return m_golden; }
    Vector3 GoldenFlareLocation() const { return m_goldenFlareLocation; }

    // Statistics to increase when the runner jumps over this enemy.
    const Stats& JumpStats() const { return m_jumpStats; }
    const Stats& HomingKillStats() const { return m_homingKillStats; }
    const Stats& RollKillStats() const { return m_rollingKillStats; }
    const Stats& DiveKillStats() const { return m_divingKillStats; }
    const Stats& GoldenKillStats() const { return m_goldenKillStats; }
    Stats GoldenKillStats_Character(std::string_view characterID) const;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    struct CharStatEntry {
        PlayerStats::StatNames statName{};
        std::string character;
        DESCRIBE(CharStatEntry, void, statName, character)
    };
    // A part of the model with its normal material, which is replaced while the enemy is golden.
    struct Paint {
        Ref<Renderer> renderer;
        Ref<Material> own;
    };

    Ref<BaseEnemyBehaviour> BehaviourFor(TrackEntity::Kind enemyType) const;
    void Retire();
    void EnableAttack(bool enable);
    void UpdateMovementPermission();
    void OnZoltMovement(const MovementInfo& info) { m_behaviour->EnemyOnZoltMovement(info); }

    TrackEntity::Kind m_kind = TrackEntity::Kind::InPlacePatrolEnemy, m_kindAliases = TrackEntity::Kind::Invalid;
    Name m_name = Name::Invalid;
    bool m_isRotatable = false; // true if the enemy faces the direction in which it walks
    bool m_isAttackableFromGround = false, m_isAttackableFromAir = false;
    bool m_isAutoAttackable = false, m_isSlowdownTarget = false;
    Ref<Object> m_enemyModel, m_reticuleBoneTarget;
    Vector3 m_goldenFlareLocation{0, 0.5f, 0};
    Stats m_jumpStats, m_homingKillStats, m_rollingKillStats, m_divingKillStats, m_goldenKillStats;
    std::vector<CharStatEntry> m_goldenKillCharStats;
    CallbackList<bool, Ref<Material>> m_onGolden;

    PooledList<Paint> m_paints;
    Ref<BaseEnemyBehaviour> m_behaviour;
    Ref<Track> m_currentTrack;
    Ref<Spline> m_currentSpline;
    float m_trackDistance = 0;
    Direction m_initialDir = Direction::ToPlayersLeft;
    std::shared_ptr<Members> m_group;
    bool m_isPlaced = false, m_alive = false, m_golden = false;
    bool m_attackable = true, m_frozen = false, m_movementPermitted = false;

    DESCRIBE(Enemy, Hazard, m_kind, m_kindAliases, m_name, m_isRotatable, m_isAttackableFromGround,
             m_isAttackableFromAir, m_isAutoAttackable, m_isSlowdownTarget, m_enemyModel, m_reticuleBoneTarget,
             m_goldenFlareLocation, m_jumpStats, m_homingKillStats, m_rollingKillStats, m_divingKillStats,
             m_goldenKillStats, m_goldenKillCharStats, m_onGolden, OnRunnerEnter)
};
