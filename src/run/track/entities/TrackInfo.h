#pragma once
#include "core/collections/OneDTree.h"
#include "run/track/entities/TrackEntity.h"

struct TutorialObstacle;

// All that stands on the track, by its distance from the start of the run. The Track owns it. Ranges include both ends,
// lists are the caller's and are filled anew, and a mask finds what has any of its bits.
class TrackInfo {
public:
    using Entity = std::shared_ptr<TrackEntity>;
    using Entities = PooledList<Entity>;
    using DistanceEntities = PooledList<Pair<float, Entity>>;
    using Kind = TrackEntity::Kind;

    // The tutorial hears of hazards, with the last two.
    void RegisterEntity(Entity entity, float trackDistance, std::string_view templateName = {},
                        TutorialObstacle* associatedObstacle = nullptr);
    void RemoveAllEntitiesBeforeTrackDistance(float trackDistance); // and those exactly there

    // Invalid entities too.
    void EntitiesInRange(float min, float max, Entities& found) const;
    void EntitiesInRange(Kind mask, float min, float max, Entities& found) const;
    void EntitiesInRange(float min, float max, Kind mask, Track::Lane lane, Entities& found) const;
    // Unlike the other queries for a lane, it goes by the lanes as they were last known.
    void DistanceEntitiesInRange(float min, float max, Kind mask, Track::Lane lane, DistanceEntities& found) const;

    // Valid entities only.
    bool IsEntityInRange(Kind mask, float min, float max) const;
    bool IsEntityInRange(Kind mask, float min, float max, Track::Lane lane) const;
    bool IsEntityAroundDistance(Kind mask, float distance, float epsilon) const {
        return IsEntityInRange(mask, distance - epsilon, distance + epsilon);
    }

private:
    OneDTree<Entity> m_info;
    int m_insertsSinceRebalance = 0;
};
