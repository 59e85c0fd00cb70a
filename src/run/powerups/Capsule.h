#pragma once
#include "run/powerups/Powerup.h"

// The bubble in which a power-up floats above the track. Shows which power-up it holds. Pooled by the PowerupGenerator.
class Capsule : public Powerup {
public:
    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;
    void SetPowerupType(TrackEntity::Kind kind) override;

private:
    struct Look {
        TrackEntity::Kind kind = TrackEntity::Kind::RandomPowerup;
        Ref<Object> object;
        DESCRIBE(Look, void, kind, object)
    };

    std::vector<Look> m_looks;

    DESCRIBE(Capsule, Powerup, m_looks)
};
