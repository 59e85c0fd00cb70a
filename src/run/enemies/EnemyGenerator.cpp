#include "run/enemies/EnemyGenerator.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/Camera.h"
#include "run/enemies/EnemyExplosion.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ParticleControllerScript.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(EnemyGenerator);

namespace {

constexpr float auraBehindEnemy = 0.5f;

// Returns the enemies with which a new enemy at this place would form a group.
PooledList<Ref<Enemy>> Neighbours(TrackEntity::Kind kinds, float trackDistance) {
    const Ref<TargetManager> targets = TargetManager::Instance();
    if (!targets || !HasFlag(kinds, TrackEntity::Kind::RandomGroundEnemy)) return {};
    return targets->GetEnemiesInRange(trackDistance - targets->EnemyGroupingThreshold(), trackDistance);
}

// Returns a text that the name of the new enemy's template must contain, so that the enemy matches its neighbours.
// Returns an empty text if any template will do.
std::string_view FamilyFor(TrackEntity::Kind kinds, float trackDistance) {
    for (const Ref<Enemy>& neighbour : Neighbours(kinds, trackDistance)) {
        const std::string_view name = neighbour->GetObject().Name();
        if (neighbour->CanServe(kinds)) return name.substr(0, name.find('('));
    }
    return {};
}

}

void EnemyGenerator::OnStart() {
    HazardGenerator::OnStart();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &EnemyGenerator::Event_OnNewGameStarted);
}

void EnemyGenerator::CreatePools(std::span<const Ref<Object>> enemyTemplates) {
    for (const Ref<Object>& source : enemyTemplates) {
        Pool()->AddSubPool({.source = source, .preload = m_enemyPoolPreloadAmount});
        const Ref<EnemyExplosion> explosion = source->Find<EnemyExplosion>();
        if (!explosion || !m_enemyChunksPool) continue;
        for (const Ref<Object>& chunk : explosion->DeathChunks())
            m_enemyChunksPool->AddSubPool({.source = chunk, .preload = m_chunkPoolPreloadAmount});
    }
}

void EnemyGenerator::ClearPools() {
    if (const Ref<ParticleControllerScript> effects = Zolt::ParticleController()) effects->ResetAurmekAura();
    DespawnEverything();
    Pool()->Clear();
    if (m_enemyChunksPool) m_enemyChunksPool->Clear();
}

Ref<Object> EnemyGenerator::GenerateEnemy(TrackEntity::Kind kinds, const LightweightTransform& transform,
                                          Ref<Track> track, Ref<Spline> spline, Enemy::Direction heading,
                                          float trackDistance) {
    const std::string_view family = FamilyFor(kinds, trackDistance);
    PooledList<Ref<Object>> candidates = Pool()->Templates();
    std::erase_if(candidates, [&](const Ref<Object>& source) {
        const Ref<Enemy> enemy = source->Find<Enemy>();
        return !enemy || !enemy->CanServe(kinds) || !source->Name().contains(family);
    });
    if (candidates.empty()) return {};
    return GenerateEnemy(kinds, candidates[Random::Range(0, int(candidates.size()))], transform, track, spline, heading,
                         trackDistance);
}

Ref<Object> EnemyGenerator::GenerateEnemy(TrackEntity::Kind kinds, Ref<Object> source,
                                          const LightweightTransform& transform, Ref<Track> track, Ref<Spline> spline,
                                          Enemy::Direction heading, float trackDistance) {
    const Ref<Object> object = Pool()->Spawn(source, transform.Location(), transform.Orientation());
    if (!object) return {};
    Enemy& enemy = object->Get<Enemy>();
    enemy.Place(Bind<&HazardGenerator::OnSpawnableDestruction>(this), track, spline, heading, trackDistance, kinds);
    enemy.SetGoldenState(m_goldenMaterial);
    OnNewSpawnable(enemy);
    for (const Ref<Enemy>& neighbour : Neighbours(kinds, trackDistance))
        if (neighbour != enemy) enemy.GroupTogether(*neighbour);
    return object;
}

Ref<Enemy> EnemyGenerator::GetNearestGoldenEnemy(float lowestDistance) const {
    Ref<Enemy> nearest;
    for (const Ref<SpawnableObject>& placed : ActiveSpawnables()) {
        const Ref<Enemy> enemy = placed.As<Enemy>();
        if (!enemy || !enemy->IsAlive() || !enemy->Golden() || enemy->TrackDistance() <= lowestDistance) continue;
        if (!nearest || enemy->TrackDistance() < nearest->TrackDistance()) nearest = enemy;
    }
    return nearest;
}

// Moves the golden aura to the next golden enemy. The aura's object is a child of the runner, so this must happen after
// the runner has moved.
void EnemyGenerator::OnLateUpdate() {
    if (!Boosters::IsBoosterActive(PowerUpType::Booster_GoldenEnemy) || !Zolt::ParticleController()) return;
    const Ref<ParticleEffect> aura = Zolt::ParticleController()->AurmekAura();
    if (!aura) return;
    const Ref<Enemy> enemy = GetNearestGoldenEnemy(Zolt::Tracker()->TrackPosition());
    aura->GetObject().SetActive(bool(enemy));
    if (!enemy) return;

    const Vector3 flare = enemy->GetObject().Position() + enemy->GoldenFlareLocation();
    const Ref<Camera> camera = Camera::Main();
    const Vector3 toCamera = camera ? ProjectOnPlane(camera->GetObject().Position() - flare, Direction::up) : Vector3();
    aura->GetObject().SetPosition(flare - Normalised(toCamera) * auraBehindEnemy);
    aura->Play();
}

// Makes enemies of the first track golden if a booster provides golden enemies. The track was generated before the
// player chose boosters.
void EnemyGenerator::Event_OnNewGameStarted() {
    for (const Ref<SpawnableObject>& placed : ActiveSpawnables())
        if (const Ref<Enemy> enemy = placed.As<Enemy>()) enemy->SetGoldenState(m_goldenMaterial);
}
