/*
 * Chooses obstacle templates from the pool of the current zone. Pool() looks up the pool through
 * m_zoneIndex, so the spawning methods of the base class follow the zone that OnStartGeneration
 * has set. ChooseObstacle first drops the templates that can't serve the requested kind, then
 * narrows the rest by preference and draws one at random.
 */
#include "run/track/obstacles/ObstacleGenerator.h"
#include "run/track/obstacles/ObstacleMine.h"
#include "run/track/obstacles/ObstacleSpikes.h"
#include "run/track/obstacles/Wall.h"
#include "run/track/pacing/SpawnPoolDynamic.h"

REGISTER_TYPE(ObstacleGenerator);

namespace {

using Kind = TrackEntity::Kind;
using Candidates = PooledList<Ref<Obstacle>>;

// The ways past the obstacle must match exactly: one that can be jumped over and rolled under
// doesn't serve a kind that only allows a jump. A kind other than Mine or SpikePit needs a Wall.
bool Serves(const Obstacle& obstacle, Kind kind) {
    using enum Obstacle::GameplayType;
    const Obstacle::GameplayType types =
        (HasFlag(kind, TrackEntity::JumpOverEntity) ? JumpOver : None) |
        (HasFlag(kind, TrackEntity::RollUnderOrThroughEntity) ? RollUnderOrThrough : None);
    const Type& wanted = kind == Kind::Mine       ? ObstacleMine::s_type
                         : kind == Kind::SpikePit ? ObstacleSpikes::s_type
                                                  : Wall::s_type;
    return obstacle.IsExactlyGameplayType(types) && obstacle.GetType().IsA(wanted);
}

// Keeps only the candidates that fit. If none of them fits, keeps all.
void Prefer(Candidates& candidates, const auto& fits) {
    // Without the any_of test, a preference that nothing meets would empty the list.
    if (std::ranges::any_of(candidates, fits)) std::erase_if(candidates, std::not_fn(fits));
}

}

Ref<SpawnPoolDynamic> ObstacleGenerator::ZonePool() const {
    const PooledList<Ref<SpawnPoolDynamic>> pools = GetObject().FindAll<SpawnPoolDynamic>();
    // The zone index is also the position of the pool on this object. The initial -1 and an index
    // past the last pool give null.
    return m_zoneIndex >= 0 && m_zoneIndex < std::ssize(pools) ? pools[m_zoneIndex] : nullptr;
}

Ref<SpawnPool> ObstacleGenerator::Pool() const { return ZonePool(); }

Routine ObstacleGenerator::OnStartGeneration(int zoneIndex) {
    // Waits until the old pool is unloaded before loading the next, so the two zones aren't loaded
    // together. m_zoneIndex changes in between, because ZonePool depends on it.
    if (const Ref<SpawnPoolDynamic> old = ZonePool()) co_await old->Unload();
    m_zoneIndex = zoneIndex;
    if (const Ref<SpawnPoolDynamic> pool = ZonePool()) co_await pool->Load();
    else LogError("Zone {} has no pool of obstacles", zoneIndex);
    DespawnEverything();
}

Ref<Object> ObstacleGenerator::ChooseObstacle(Kind kind, int laneCount, RandomGenerator& random) const {
    if (!Pool()) return {};
    Candidates candidates;
    for (const Ref<Object>& source : Pool()->Templates()) {
        const Ref<Obstacle> obstacle = source ? source->Find<Obstacle>() : nullptr;
        if (!obstacle || !Serves(*obstacle, kind)) continue;
        // One-lane obstacles stay in as a fallback. For a laneCount of 3, widths 1 and 3 pass and
        // width 2 is dropped.
        if (obstacle->NumLanesOccupied() == 1 || obstacle->NumLanesOccupied() == laneCount)
            candidates.push_back(obstacle);
    }
    if (candidates.empty()) {
        LogError("The obstacles of zone {} have no {}", m_zoneIndex, engine::ToText(kind));
        return {};
    }

    Prefer(candidates, [&](const Ref<Obstacle>& obstacle) { return obstacle->NumLanesOccupied() == laneCount; });
    // Width is settled before zone, so a template of the right width from another zone beats a
    // narrower one made for this zone.
    Prefer(candidates, [&](const Ref<Obstacle>& obstacle) {
        return obstacle->WorksOnAnyZone() || obstacle->ZoneIndex() == m_zoneIndex;
    });
    // The list can't be empty here: the check above has returned in that case, and Prefer never
    // removes the last candidate.
    return candidates[random.Next(int(candidates.size()))]->GetObject();
}
