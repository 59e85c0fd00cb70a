#pragma once
#include "engine/physics/RigidBody.h"
#include "run/rings/RingBounce.h"

// A lost ring with a rigid body. It bounces along the track, a little lower each time.
class RingBouncePhysics : public RingBounce {
public:
    explicit RingBouncePhysics(RigidBody& body);

    void ResetBounce(Vector3 from, float runnerSpeed, Vector3 forward) override;
    void UpdateBounce() override;
    void EnableBounce(bool enabled) override;
    Vector3 GetBouncePosition() const override { return m_rigidBody->Position(); }

private:
    void OnContact(const Contact& contact);

    Ref<RigidBody> m_rigidBody;
    float m_currentUpwardImpulse = 0;
};
