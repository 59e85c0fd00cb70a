#pragma once
#include "progress/stats/TrackEntityKind.h"
#include "run/lanes/Track.h"
#include <bit>

// The kind and the lane of one thing on the track, such as a ring or an enemy. All entities of a track are in its
// TrackInfo.
class TrackEntity {
public:
    // Bit flags. A mask with several bits usually means "any of these kinds".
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
    // True if `instance` is 0, or exactly one of the bits in `choices`.
    static constexpr bool IsConcreteOfType(Kind instance, Kind choices) {
        return AllFlagsSetInKind(instance, choices) && std::popcount(unsigned(instance)) <= 1;
    }
    static std::string ToString(Kind mask); // for example "[Ring|Spring]"

    TrackEntity(Kind kind, Track::Lane lane) : m_instanceKind(kind), m_lane(lane) {}
    virtual ~TrackEntity() = default;

    Kind InstanceKind() const { return m_instanceKind; }
    void SetInstanceKind(Kind kind) { m_instanceKind = kind; }
    Track::Lane Lane() const { return m_lane; }
    void SetLane(Track::Lane lane) { m_lane = lane; }

    virtual std::string ToString() const;
    virtual bool IsValid() const { return true; } // false once the ring, enemy or other object has gone from the track
    virtual void UpdateLane() {}

private:
    Kind m_instanceKind;
    Track::Lane m_lane;
};
