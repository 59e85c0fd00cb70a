#include "run/track/templates/CellFiller.h"
#include "core/systems/SystemRef.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "run/collectables/DailyCollectibleTrackSpawner.h"
#include "run/collectables/EventCollectableDistanceGenerator.h"
#include "run/collectables/EventEffectTrackCollection.h"
#include "run/collectables/cards/CharacterCardTrackLibrary.h"
#include "run/enemies/Enemy.h"
#include "run/rings/KorvexGenerator.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/entities/TrackObject.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/obstacles/Obstacle.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/track/templates/MunchorParameters.h"

CellFiller::CellFiller(GameplayTemplateGenerator& generator, std::string templateName)
    : m_generator(generator), m_templateName(std::move(templateName)) {}

Ref<Object> CellFiller::Register(Ref<Object> object, Kind kind, const Site& site, TutorialObstacle* associated) const {
    if (object)
        m_generator->GetTrack().Info().RegisterEntity(std::make_shared<TrackObject>(kind, site.lane, object),
                                                      site.trackDistance, m_templateName, associated);
    return object;
}

Ref<Object> CellFiller::CreateSuitableEntity(const Entity& entity, const Site& site) {
    const Kind kind = entity.type;
    if (!entity.IsValid() || HasFlag(kind, Kind::Ring | Kind::GCCollectable)) return {};
    if (HasFlag(kind, Kind::GapEnemy)) return PlaceSnapfin(entity.direction, site);
    if (HasFlag(kind, Kind::Spring)) return Register(m_generator->CreateSpring(site), Kind::Spring, site);
    if (HasFlag(kind, TrackEntity::CanBeRing))
        return PlaceEventCollectible(kind == Kind::RingOrForcedEventCollectable, site);
    if (HasFlag(kind, Kind::DailyCollectible)) return PlaceDailyCollectible(site);
    if (kind == Kind::Prismor) return PlaceKorvex(site);
    if (HasFlag(kind, TrackEntity::Powerup)) return PlacePowerup(kind, site);
    return PlaceHazard(entity, site);
}

Ref<Object> CellFiller::PlaceSnapfin(EnemyDirection direction, Site site, TutorialObstacle* associated) const {
    site.lane = Track::Lane::Middle;
    return Register(m_generator->CreateSnapfin(site, direction), Kind::GapEnemy | Kind::Snapfin, site, associated);
}

// Places a daily collectible if one is due. Otherwise places a star ring if one is due.
Ref<Object> CellFiller::PlaceDailyCollectible(const Site& site) const {
    const SystemRef<DailyCollectibleTrackSpawner> daily;
    if (!daily || !daily->CanSpawnTrackItem(site.trackDistance)) return PlaceKorvex(site);

    const DailyCollectibleTrackSpawner::ItemData data = daily->GetNextItemToSpawn();
    const Ref<Object> item = m_generator->CreateEventCollectible(site.spline, site.spot, daily->PoolTemplateOf(*data));
    if (Register(item, Kind::DailyCollectible, site))
        daily->OnTrackItemSpawned(item->Find<DailyCollectibleTrackItem>(), data);
    return item;
}

Ref<Object> CellFiller::PlaceEventCollectible(bool forced, const Site& site) const {
    using Events = EventCollectableDistanceGenerator;
    if (!Events::CalculateNextCollectableDistance(site.trackDistance, forced)) return {};

    const bool isToken = Events::CurrentCollectibleType() == Events::EventCollectibleType::TrackTokens;
    const Ref<Object> collectible = isToken ? CreateToken(site) : CreateCard(site);
    if (Register(collectible, forced ? Kind::RingOrForcedEventCollectable : Kind::RingOrEventCollectible, site))
        Events::OnCollectibleSpawned(site.trackDistance);
    return collectible;
}

Ref<Object> CellFiller::CreateToken(const Site& site) const {
    const Ref<EventEffectTrackCollection> effect = EventCollectableDistanceGenerator::CurrentTrackCollectionEffect();
    if (!effect) return {};
    return m_generator->CreateEventCollectible(site.spline, site.spot, effect->GetRandomCollectibleToSpawn());
}

Ref<Object> CellFiller::CreateCard(const Site& site) const {
    if (CharacterCardTrackLibrary::IsNull()) return {};
    return CharacterCardTrackLibrary::Instance()->TrackObjects().GenerateNextTrackCard(site.spline, site.spot,
                                                                                       *m_generator);
}

Ref<Object> CellFiller::PlaceKorvex(const Site& site) const {
    if (!KorvexGenerator::CanSpawnKorvex(site.trackDistance)) return {};
    const Ref<Object> korvex = m_generator->CreatePrismor(site);
    if (Register(korvex, Kind::Prismor, site)) KorvexGenerator::KorvexSpawned(site.trackDistance);
    return korvex;
}

Ref<Object> CellFiller::PlacePowerup(Kind kind, const Site& site) const {
    if (!m_generator->RollForPowerup(kind)) return {};
    const bool isPill = MunchorParameters::ShouldDropPowerpill();
    return Register(isPill ? m_generator->CreatePowerpill(site) : m_generator->CreatePowerup(site, kind), kind, site);
}

Ref<Object> CellFiller::PlaceHazard(const Entity& entity, const Site& site) {
    const bool mayBeObstacle = GameplayTemplate::IsSatisfiedByObstacle(entity.type);
    // Beside a gap, only place enemies that stand still. Others would walk into the gap.
    const bool mayBeEnemy = GameplayTemplate::IsSatisfiedByGroundEnemy(entity.type) &&
                            (!site.isAnyLaneMissing || entity.direction == EnemyDirection::Stationary);

    if (mayBeEnemy && (!mayBeObstacle || m_generator->RNG().NextDouble() < 0.5)) {
        const Ref<Object> enemy = m_generator->CreateGroundEnemy(entity, site);
        return enemy ? Register(enemy, enemy->Get<Enemy>().Kind(), site) : nullptr;
    }
    return mayBeObstacle ? GenerateObstacle(entity, site) : nullptr;
}

Ref<Object> CellFiller::GenerateObstacle(const Entity& entity, const Site& site) {
    const bool inMiddle = site.lane == Track::Lane::Middle;
    if (!inMiddle && entity.isPossiblyMultiLane && m_multiLaneObstacle) {
        Register(m_multiLaneObstacle, entity.type & TrackEntity::Wall, site);
        return {};
    }

    const Kind kind = GameplayTemplate::PickSuitableObstacle(entity.type, m_generator->RNG());
    const bool wide =
        inMiddle && entity.isPossiblyMultiLane && HasFlag(kind, TrackEntity::Wall) && !site.isAnyLaneMissing;
    const Ref<Object> obstacle = m_generator->CreateObstacle(kind, site, wide ? Track::LaneCount : 1);
    if (obstacle && obstacle->Get<Obstacle>().NumLanesOccupied() > 1) m_multiLaneObstacle = obstacle;
    return Register(obstacle, kind, site);
}
