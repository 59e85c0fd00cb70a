#pragma once
#include "run/track/entities/TrackEntity.h"
#include "run/track/objects/SpawnableObject.h"

// A pick-up whose kind is set when it is placed. A random one gets its final kind when the runner picks it up.
class Powerup : public SpawnableObject {
public:
    TrackEntity::Kind PowerupType() const { return m_powerupType; }
    virtual void SetPowerupType(TrackEntity::Kind kind) { m_powerupType = kind; }
    std::string_view PowerupTypeName() const { return NameOf(m_powerupType); }

private:
    TrackEntity::Kind m_powerupType = TrackEntity::Kind::RandomPowerup;

    DESCRIBE(Powerup, SpawnableObject, m_powerupType)
};
