#include "run/track/entities/TrackInfo.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/tutorial/TutorialSystem.h"

namespace {

// Rebalance the search tree after this many insertions. Otherwise, it would become a slow list, because entities are
// added in sorted order.
constexpr int insertsBetweenRebalances = 16;

bool Matches(const TrackEntity& entity, TrackEntity::Kind mask) { return HasFlag(entity.InstanceKind(), mask); }

bool IsNowInLane(TrackEntity& entity, Track::Lane lane) {
    entity.UpdateLane();
    return entity.Lane() == lane;
}

}

void TrackInfo::RegisterEntity(Entity entity, float trackDistance, std::string_view templateName,
                               TutorialObstacle* associatedObstacle) {
    m_info.Insert(entity, trackDistance);
    if (++m_insertsSinceRebalance == insertsBetweenRebalances) {
        m_info.Rebalance();
        m_insertsSinceRebalance = 0;
    }
    if (Matches(*entity, TrackEntity::AllHazards) && TutorialProgress::IsTrackTutorialEnabled())
        TutorialSystem::NotifyObstacle(entity, trackDistance, templateName, associatedObstacle);
}

void TrackInfo::RemoveAllEntitiesBeforeTrackDistance(float trackDistance) {
    m_info.RemoveAllBeforePosition(trackDistance);
}

void TrackInfo::EntitiesInRange(float min, float max, Entities& found) const {
    m_info.AllNodesInRange(min, max, found);
}

void TrackInfo::EntitiesInRange(Kind mask, float min, float max, Entities& found) const {
    m_info.AllNodesInRange(min, max, found, [=](const Entity& entity) { return Matches(*entity, mask); });
}

void TrackInfo::EntitiesInRange(float min, float max, Kind mask, Track::Lane lane, Entities& found) const {
    m_info.AllNodesInRange(min, max, found,
                           [=](const Entity& entity) { return Matches(*entity, mask) && IsNowInLane(*entity, lane); });
}

void TrackInfo::DistanceEntitiesInRange(float min, float max, Kind mask, Track::Lane lane,
                                        DistanceEntities& found) const {
    m_info.AllDistanceNodesInRange(
        min, max, found, [=](const Entity& entity) { return Matches(*entity, mask) && entity->Lane() == lane; });
}

bool TrackInfo::IsEntityInRange(Kind mask, float min, float max) const {
    return m_info.IsInRange(min, max,
                            [=](const Entity& entity) { return Matches(*entity, mask) && entity->IsValid(); });
}

bool TrackInfo::IsEntityInRange(Kind mask, float min, float max, Track::Lane lane) const {
    return m_info.IsInRange(min, max, [=](const Entity& entity) {
        return Matches(*entity, mask) && entity->IsValid() && IsNowInLane(*entity, lane);
    });
}
