#pragma once
#include "run/track/objects/SpawnableObject.h"

class CollisionResolver;
class ZoltSplineTracker;

// Something on the track with which the runner can collide. The CollisionResolver decides what happens. Then
// OnZoltKill, OnStumble or OnDeath is called.
class Hazard : public SpawnableObject {
public:
    Hazard();
    ~Hazard() override;

    // Null if this kind of hazard has no collision resolver.
    CollisionResolver* GetCollisionResolver() const { return m_collisionResolver.get(); }

    virtual void OnZoltKill(ZoltSplineTracker&) {} // called when the hazard has killed the runner
    virtual void OnStumble(ZoltSplineTracker&) {}
    // Called when the runner has destroyed the hazard.
    virtual void OnDeath(ZoltSplineTracker&, bool /*skipEffects*/) {}

protected:
    void SetCollisionResolver(std::unique_ptr<CollisionResolver> resolver);

private:
    std::unique_ptr<CollisionResolver> m_collisionResolver;

    DESCRIBE(Hazard, SpawnableObject, OnZoltKill, OnStumble, OnDeath)
};
