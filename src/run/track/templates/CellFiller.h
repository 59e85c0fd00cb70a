#pragma once
#include "core/maths/LightweightTransform.h"
#include "run/track/templates/GameplayTemplate.h"

class GameplayTemplateGenerator;
struct TutorialObstacle;

// Decides what the entities of a template's cells become on the track, has them made and enters them in the track's
// index. Rings are not its business. A TemplateInstantiator owns it.
class CellFiller {
public:
    using Entity = GameplayTemplate::Entity;
    using Kind = TrackEntity::Kind;

    // Where something is put.
    struct Site {
        Ref<Spline> spline;         // of its lane
        LightweightTransform floor; // for what stands,
        LightweightTransform spot;  // and for what floats: the same, or the top of a jump
        Track::Lane lane;
        float trackDistance;
        bool isAnyLaneMissing;
    };

    CellFiller(GameplayTemplateGenerator& generator, std::string templateName);

    // A row's middle cell comes first, for a wall across all lanes stands there.
    void BeginRow() { m_multiLaneObstacle = nullptr; }
    // None where nothing comes of the entity, or a ring.
    Ref<Object> CreateSuitableEntity(const Entity& entity, const Site& site);
    Ref<Object> PlaceSnapfin(EnemyDirection direction, Site site, TutorialObstacle* associated = nullptr) const;
    // Passes the object on. None is not entered.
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
