#pragma once
#include "core/collections/OneDTree.h"
#include "run/track/entities/TrackEntity.h"

struct TutorialObstacle;

// Everything that stands on the track, sorted by the distance from the start of the run. Owned by the Track.
class TrackInfo {
public:
    using Entity = std::shared_ptr<TrackEntity>;
    using Entities = PooledList<Entity>;
    using DistanceEntities = PooledList<Pair<float, Entity>>;
    using Kind = TrackEntity::Kind;

    // Adds an entity at this distance. During the tutorial, reports hazards to the TutorialSystem, which needs
    // `templateName` and `associatedObstacle`.
    void RegisterEntity(Entity entity, float trackDistance, std::string_view templateName = {},
                        TutorialObstacle* associatedObstacle = nullptr);
    // Also removes entities exactly at this distance.
    void RemoveAllEntitiesBeforeTrackDistance(float trackDistance);

    // Replaces the contents of `found` with the entities between the track distances `min` and `max`. Check each
    // entity's IsValid() before use, because its object may have gone from the track.
    void EntitiesInRange(float min, float max, Entities& found) const;
    void EntitiesInRange(Kind mask, float min, float max, Entities& found) const;
    void EntitiesInRange(float min, float max, Kind mask, Track::Lane lane, Entities& found) const;
    // Finds entities together with their distances. Unlike EntitiesInRange, doesn't first check whether enemies have
    // changed lanes.
    void DistanceEntitiesInRange(float min, float max, Kind mask, Track::Lane lane, DistanceEntities& found) const;

    // Ignores entities whose objects have already gone from the track.
    bool IsEntityInRange(Kind mask, float min, float max) const;
    bool IsEntityInRange(Kind mask, float min, float max, Track::Lane lane) const;
    bool IsEntityAroundDistance(Kind mask, float distance, float epsilon) const {
        return IsEntityInRange(mask, distance - epsilon, distance + epsilon);
    }

private:
    OneDTree<Entity> m_info;
    int m_insertsSinceRebalance = 0;
};
