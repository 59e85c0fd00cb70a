#pragma once
#include "engine/scene/SpawnPool.h"
#include "run/track/obstacles/Hazard.h"

// A hazard that stands still, in one lane or across all three. Returns to its pool when its track piece is destroyed.
class Obstacle : public Hazard {
public:
    // How the runner can get past an obstacle.
    FLAG_ENUMERATION(GameplayType, None = 0, JumpOver = 1, RollUnderOrThrough = 2)

    int ZoneIndex() const { return m_zoneIndex; }
    bool WorksOnAnyZone() const { return m_zoneIndex < 0; }
    int NumLanesOccupied() const { return m_numLanesOccupied; }
    bool IsExactlyGameplayType(GameplayType types) const;
    bool SupportsGameplayType(GameplayType types) const;
    static bool IsEveryGameplayType(GameplayType types);

    Ref<Spline> GetSpline() const { return m_currentSpline; }
    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;

protected:
    void OnUpdate() override;

    // Hides the obstacle and shows flying debris in its place.
    void Smash(const ZoltSplineTracker& runner, bool skipEffects = false);

private:
    void FireVriskingParticleFX(const Bounds& room, const Quaternion& heading) const;

    GameplayType m_gameplayTypes = GameplayType::None;
    int m_numLanesOccupied = 1;
    int m_zoneIndex = -1;
    Ref<ParticleEffect> m_vriskingDeathParticleFX; // played when the obstacle is smashed, scaled to its size

    Ref<Spline> m_currentSpline;
    bool m_isPlaced = false;

    DESCRIBE(Obstacle, Hazard, m_gameplayTypes, m_numLanesOccupied, m_zoneIndex, m_vriskingDeathParticleFX)
};
