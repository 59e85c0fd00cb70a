#pragma once
#include "core/maths/LightweightTransform.h"
#include "run/track/templates/GameplayTemplate.h"

class GameplayTemplateGenerator;
struct TutorialObstacle;

// Turns the entities in the cells of a GameplayTemplate into objects on the track, and registers these objects in the
// TrackInfo. Doesn't handle rings. Owned by a TemplateInstantiator.
class CellFiller {
public:
    using Entity = GameplayTemplate::Entity;
    using Kind = TrackEntity::Kind;

    // The position for a new object.
    struct Site {
        Ref<Spline> spline;         // the lane on which the new object is placed
        LightweightTransform floor; // where to place objects that stand on the ground
        LightweightTransform spot;  // where to place collectibles: near the ground, or as high as the runner jumps
        Track::Lane lane;
        float trackDistance;
        bool isAnyLaneMissing;
    };

    CellFiller(GameplayTemplateGenerator& generator, std::string templateName);

    // Starts a new row of cells. Fill the middle lane first: if a wall across all lanes is created there, the other
    // lanes share this wall.
    void BeginRow() { m_multiLaneObstacle = nullptr; }
    // Returns null if no object was created. Never creates rings.
    Ref<Object> CreateSuitableEntity(const Entity& entity, const Site& site);
    Ref<Object> PlaceSnapfin(EnemyDirection direction, Site site, TutorialObstacle* associated = nullptr) const;
    // Adds the object to the TrackInfo, unless it is null, and returns it.
    Ref<Object> Register(Ref<Object> object, Kind kind, const Site& site, TutorialObstacle* associated = nullptr) const;

private:
    Ref<Object> PlaceDailyCollectible(const Site& site) const;
    Ref<Object> PlaceEventCollectible(bool forced, const Site& site) const;
    Ref<Object> CreateToken(const Site& site) const;
    Ref<Object> CreateCard(const Site& site) const;
    Ref<Object> PlaceKorvex(const Site& site) const;
    Ref<Object> PlacePowerup(Kind kind, const Site& site) const;
    Ref<Object> PlaceHazard(const Entity& entity, const Site& site);
    Ref<Object> GenerateObstacle(const Entity& entity, const Site& site);

    Ref<GameplayTemplateGenerator> m_generator;
    std::string m_templateName;
    Ref<Object> m_multiLaneObstacle;
};
