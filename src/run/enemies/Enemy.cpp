#include "run/enemies/Enemy.h"
#include "progress/wallets/RingStorage.h"
#include "run/enemies/GapEnemy.h"
#include "run/enemies/InPlaceEnemy.h"
#include "run/enemies/MultiLanePatrolEnemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/RushMonitor.h"

REGISTER_TYPE(Enemy);

void Enemy::OnCreate() {
    Hazard::OnCreate();
    if (!m_enemyModel) return;
    for (const Ref<Renderer>& renderer : m_enemyModel->FindAllBelow<Renderer>(Include::Inactive))
        if (const Ref<Material> own = renderer->SharedMaterial()) m_paints.push_back({renderer, own});
}

void Enemy::OnEnable() {
    if (m_alive) m_behaviour->StartActing();
}

void Enemy::OnUpdate() {
    if (!m_isPlaced) return;
    if (!m_currentSpline && m_behaviour->CanBeDestroyed()) return DestroySelf();
    if (m_alive) UpdateMovementPermission();
}

TrackEntity::Kind Enemy::PossibleEnemyTypes() const {
    using Kind = TrackEntity::Kind;
    Kind kinds = m_kind | m_kindAliases | (GetObject().Find<GapEnemy>() ? Kind::GapEnemy : Kind::RandomGroundEnemy);
    if (GetObject().Find<InPlaceEnemy>()) kinds |= Kind::InPlacePatrolEnemy;
    if (GetObject().Find<MultiLanePatrolEnemy>()) kinds |= Kind::MultiLanePatrolEnemy;
    return kinds;
}

// Returns the behaviour for this kind of enemy. If the object doesn't have that behaviour, returns any other behaviour.
Ref<BaseEnemyBehaviour> Enemy::BehaviourFor(TrackEntity::Kind enemyType) const {
    using Kind = TrackEntity::Kind;
    const Object& object = GetObject();
    Ref<BaseEnemyBehaviour> wanted = object.Find<InPlaceEnemy>();
    if (!HasFlag(enemyType, Kind::InPlacePatrolEnemy)) {
        if (HasFlag(enemyType, Kind::MultiLanePatrolEnemy)) wanted = object.Find<MultiLanePatrolEnemy>();
        else if (HasFlag(enemyType, Kind::GapEnemy)) wanted = object.Find<GapEnemy>();
    }
    return wanted ? wanted : object.Find<BaseEnemyBehaviour>();
}

void Enemy::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline, Direction initialDir, float trackDistance,
                  TrackEntity::Kind enemyType) {
    Retire();
    m_behaviour = BehaviourFor(enemyType);
    GetObject().SetLocalScale(Vector3(m_behaviour->SpawnScale()));
    if (m_enemyModel) m_enemyModel->SetActive(true);
    Hazard::Place(onDestroy, track, spline);

    m_currentTrack = track;
    m_currentSpline = spline;
    m_trackDistance = trackDistance;
    m_initialDir = initialDir;
    m_group.reset();
    m_isPlaced = m_alive = m_attackable = true;
    m_frozen = m_movementPermitted = false;

    Zolt::OnMovementCallback().Add(Bind<&Enemy::OnZoltMovement>(this));
    m_behaviour->EnemyOnPlace();
}

void Enemy::DestroySelf() {
    Retire();
    m_isPlaced = false;
    Hazard::DestroySelf();
}

void Enemy::Retire() {
    if (!std::exchange(m_alive, false)) return;
    Zolt::OnMovementCallback().Remove(Bind<&Enemy::OnZoltMovement>(this));
    m_behaviour->EnemyOnRetire();
}

void Enemy::OnRunnerEnter(Collider& other) {
    const Ref<ZoltSplineTracker> runner = other.GetObject().Find<ZoltSplineTracker>();
    if (!runner || !m_alive) return; // an earlier contact in this frame may have killed the enemy
    const Encounter encounter{.untouchable = runner->Contacts().GetIsGhosted() || runner->Invulnerable(),
                              .rushing = RushMonitor::IsRushing(),
                              .rolling = runner->IsRolling(),
                              .strikingFromAir = runner->IsAttacking() || runner->IsJumping(),
                              .rising = runner->HasJumpCurve() && runner->JumpPercent() <= 0.5f,
                              .holdsRings = RingStorage::HeldRings() > 0};
    runner->Contacts().ResolveCollision(*this, Resolve(encounter));
}

CollisionResolver::ResolutionType Enemy::Resolve(const Encounter& encounter) const {
    using enum CollisionResolver::ResolutionType;
    if (encounter.untouchable) return Nothing;
    const bool vulnerable =
        (m_isAttackableFromGround && encounter.rolling) || (m_isAttackableFromAir && encounter.strikingFromAir);
    if (vulnerable || encounter.rushing) return EnemyDeath;
    if (encounter.rising) return Nothing;
    return encounter.holdsRings ? ZoltStumble : ZoltDeath;
}

void Enemy::OnZoltKill(ZoltSplineTracker&) {
    if (m_alive) m_behaviour->EnemyOnZoltKill();
}

void Enemy::OnDeath(ZoltSplineTracker&, bool /*fromRespawn*/) {
    if (!m_alive) return;
    Retire();
    m_behaviour->EnemyOnDeath();
}

PooledList<Ref<Spline>> Enemy::Lanes() const { return m_currentSpline->GetObject().Parent()->FindAllBelow<Spline>(); }

LightweightTransform Enemy::PlaceOn(const Spline& lane) const {
    return lane.GetTransform(lane.EstimateDistanceAlongSpline(GetObject().Position()).lineDistance);
}

Enemy::Waypoints Enemy::CalculatePatrolWaypoints() const {
    Waypoints waypoints;
    for (const Ref<Spline>& lane : Lanes()) waypoints.push_back(PlaceOn(*lane));
    return waypoints;
}

Quaternion Enemy::CalculateRotationOnSpline(Direction_2D heading, Quaternion splineRotation) const {
    constexpr float degrees[] = {180, 90, 0, -90};
    return splineRotation * FromAxisAngle(engine::Direction::up, degrees[m_isRotatable ? int(heading) : 0]);
}

void Enemy::RotateToWaypointDirection(Direction_2D facing) {
    GetObject().SetRotation(CalculateRotationOnSpline(facing, PlaceOn(*m_currentSpline).Orientation()));
}

bool Enemy::IsAutoAttackable() const { return m_isAutoAttackable || m_behaviour.As<GapEnemy>(); }

void Enemy::EnableAttack(bool enable) {
    m_frozen = !enable;
    for (const Ref<Collider>& collider : GetObject().FindAllBelow<Collider>()) collider->SetEnabled(enable);
}

void Enemy::GroupTogether(Enemy& other) {
    if (!other.m_group) other.m_group = std::make_shared<Members>(1, Ref(other));
    if (m_group == other.m_group) return;
    m_group = other.m_group;
    m_group->push_back(this);
}

void Enemy::SetMovementPermission(bool allow, bool affectGroupEnemies) {
    m_movementPermitted = allow;
    if (!affectGroupEnemies || !m_group) return;
    for (const Ref<Enemy>& member : *m_group)
        // Skip enemies that were reused elsewhere: they are still in the list, but have left the group.
        if (member && member->m_group == m_group) member->m_movementPermitted = allow;
}

void Enemy::UpdateMovementPermission() {
    const std::optional<BaseEnemyBehaviour::MovementRange> range = m_behaviour->GetMovementRange();
    if (!range || !Zolt::Tracker()) return;
    const float ahead = m_trackDistance - Zolt::Tracker()->TrackPosition();
    SetMovementPermission(ahead > range->nearest && ahead < range->farthest, true);
}

void Enemy::SetGoldenState(Ref<Material> goldenMaterial) {
    m_golden = Boosters::IsNextEnemyGolden();
    for (const Paint& paint : m_paints) paint.renderer->SetMaterial(m_golden ? goldenMaterial : paint.own);
    m_onGolden(m_golden, goldenMaterial);
}

Enemy::Stats Enemy::GoldenKillStats_Character(std::string_view characterID) const {
    Stats stats;
    for (const CharStatEntry& entry : m_goldenKillCharStats)
        if (entry.character == characterID) stats.push_back(entry.statName);
    return stats;
}
