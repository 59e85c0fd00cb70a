#pragma once
#include "progress/stats/TrackEntityKind.h"
#include "run/lanes/Track.h"
#include <bit>

// What kind of thing stands in which lane. The TrackInfo knows them by distance, and shares them with whoever keeps
// one.
class TrackEntity {
public:
    // One bit each; several mean any of these.
    using Kind = TrackEntityKind;

    static constexpr Kind GroundEnemy =
        Kind::InPlacePatrolEnemy | Kind::MultiLanePatrolEnemy | Kind::Kreblo | Kind::Spikes | Kind::RandomGroundEnemy;
    static constexpr Kind Enemy = GroundEnemy | Kind::GapEnemy;
    static constexpr Kind AttackableEnemy = Kind::MultiLanePatrolEnemy | Kind::GapEnemy;
    static constexpr Kind JumpOverObstacle = Kind::Mine | Kind::ShortWall | Kind::MedWall | Kind::SpikePit;
    static constexpr Kind JumpOverEntity = GroundEnemy | JumpOverObstacle;
    static constexpr Kind RollUnderEntity = Kind::MedWall | Kind::TallWall;
    static constexpr Kind RollUnderOrThroughEntity = RollUnderEntity | Kind::MultiLanePatrolEnemy;
    static constexpr Kind Wall = Kind::ShortWall | Kind::MedWall | Kind::TallWall | Kind::SolidWall;
    static constexpr Kind InanimateHazards = Kind::Mine | Wall | Kind::SpikePit;
    static constexpr Kind AllHazards = Enemy | InanimateHazards;
    static constexpr Kind Powerup = Kind::RandomPowerup | Kind::MagnetPowerup | Kind::ShieldPowerup | Kind::X2Powerup;
    static constexpr Kind CanBeRing = Kind::Ring | Kind::RingOrForcedEventCollectable | Kind::RingOrEventCollectible;
    static constexpr Kind Collectables = CanBeRing | Powerup | Kind::DailyCollectible | Kind::Prismor;

    static constexpr bool IsExactlyKind(Kind kind, Kind kindToMatch) { return kind == kindToMatch; }
    static constexpr bool AnyFlagsSetInKind(Kind flags, Kind kind) { return HasFlag(kind, flags); }
    static constexpr bool AllFlagsSetInKind(Kind flags, Kind kind) { return (kind & flags) == flags; }
    // One of the choices, or nothing.
    static constexpr bool IsConcreteOfType(Kind instance, Kind choices) {
        return AllFlagsSetInKind(instance, choices) && std::popcount(unsigned(instance)) <= 1;
    }
    static std::string ToString(Kind mask); // "[Ring|Spring]"

    TrackEntity(Kind kind, Track::Lane lane) : m_instanceKind(kind), m_lane(lane) {}
    virtual ~TrackEntity() = default;

    Kind InstanceKind() const { return m_instanceKind; }
    void SetInstanceKind(Kind kind) { m_instanceKind = kind; }
    Track::Lane Lane() const { return m_lane; }
    void SetLane(Track::Lane lane) { m_lane = lane; }

    virtual std::string ToString() const;
    virtual bool IsValid() const { return true; } // still there to be met
    virtual void UpdateLane() {}

private:
    Kind m_instanceKind;
    Track::Lane m_lane;
};
