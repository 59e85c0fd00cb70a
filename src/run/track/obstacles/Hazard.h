#pragma once
#include "run/track/objects/SpawnableObject.h"

class CollisionResolver;
class ZoltSplineTracker;

// A thing on the track that the runner can collide with. Its resolver says what a contact does; the runner then tells
// the outcome by name to all components of the object: GetObject().Send("OnDeath", Ref(runner), false).
class Hazard : public SpawnableObject {
public:
    Hazard();
    ~Hazard() override;

    // None for a kind that has no resolver.
    CollisionResolver* GetCollisionResolver() const { return m_collisionResolver.get(); }

    virtual void OnZoltKill(ZoltSplineTracker&) {} // it has killed the runner
    virtual void OnStumble(ZoltSplineTracker&) {}
    virtual void OnDeath(ZoltSplineTracker&, bool /*skipEffects*/) {} // the runner has destroyed it

protected:
    void SetCollisionResolver(std::unique_ptr<CollisionResolver> resolver);

private:
    std::unique_ptr<CollisionResolver> m_collisionResolver;

    DESCRIBE(Hazard, SpawnableObject, OnZoltKill, OnStumble, OnDeath)
};
