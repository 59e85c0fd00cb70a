#include "run/player/PassedEntities.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "run/enemies/Enemy.h"
#include "run/player/MovementInfo.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionRollState.h"
#include "run/statistics/PlayerStatsTracking.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/obstacles/Wall.h"

namespace {

Ref<Object> ObjectOf(const TrackEntity& entity) {
    const auto* placed = dynamic_cast<const TrackObject*>(&entity);
    return placed ? placed->GetObject() : nullptr;
}

bool IsBridge(const TrackInfo::Entity& entity) {
    const Ref<Object> object = ObjectOf(*entity);
    if (!object || !HasFlag(entity->InstanceKind(), TrackEntity::RollUnderEntity)) return false;
    const Ref<Wall> wall = object->Find<Wall>();
    return wall && wall->NumLanesOccupied() == Track::LaneCount;
}

void CountJumpOver(const TrackEntity& entity, Track::Lane lane) {
    const TrackEntity::Kind kind = entity.InstanceKind();
    const Ref<Object> object = ObjectOf(entity);
    const Ref<Enemy> enemy = object && HasFlag(kind, TrackEntity::GroundEnemy) ? object->Find<Enemy>() : nullptr;
    if (enemy && enemy->GetLane() == lane) PlayerStats::ApplyStatsList(enemy->JumpStats());
    if (entity.Lane() != lane) return;
    if (object && kind == TrackEntity::Kind::MedWall) PlayerStatsTracking::JumpOverObstacle(*object);
    StatListener::InvokeStat(StatListener::StatType::JumpObstacles, kind);
}

}

void PassedEntities::Count(const MovementInfo& movement, const MotionState& state) {
    const bool jumping = state.Is<MotionJumpState>();
    if (!jumping && !state.Is<MotionRollState>()) return;
    TrackGenerator::Instance()->Info().EntitiesInRange(movement.prevTrackPosition, movement.newTrackPosition, m_passed);
    std::erase_if(m_passed, [](const TrackInfo::Entity& entity) { return !entity->IsValid(); });

    if (jumping) {
        for (const TrackInfo::Entity& entity : m_passed) CountJumpOver(*entity, movement.lane);
    } else if (std::ranges::any_of(m_passed, IsBridge)) {
        PlayerStats::IncreaseStat(PlayerStats::StatNames::BridgesRolled_Total, 1);
        PlayerStats::IncreaseStat(PlayerStats::StatNames::BridgesRolled_Run, 1);
    }
}
