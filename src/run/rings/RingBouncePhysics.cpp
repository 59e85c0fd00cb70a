#include "run/rings/RingBouncePhysics.h"
#include "run/player/ZoltPhysics.h"
#include "run/player/collisions/CollisionCallback.h"

namespace {
constexpr float shareOfRunnerSpeed = 1.2f, downwardPull = 50;
constexpr float bounceImpulse = 8, bounceDecay = 0.3f;
}

RingBouncePhysics::RingBouncePhysics(RigidBody& body) : m_rigidBody(body) {
    body.GetObject().Get<CollisionCallback>().SetCollisionEnter(Bind<&RingBouncePhysics::OnContact>(this));
}

void RingBouncePhysics::ResetBounce(Vector3 from, float runnerSpeed, Vector3 forward) {
    m_rigidBody->SetPosition(from);
    m_rigidBody->SetVelocity({});
    m_rigidBody->SetAngularVelocity({});
    m_rigidBody->AddImpulse(forward * runnerSpeed * shareOfRunnerSpeed + RandomEjection(5, 8));
    m_currentUpwardImpulse = bounceImpulse;
}

void RingBouncePhysics::UpdateBounce() {
    // Skip this during a pause. Otherwise, the accelerations would add up until the next physics step.
    if (Clock::FrameTime() > 0) m_rigidBody->Accelerate({0, -downwardPull, 0});
}

void RingBouncePhysics::EnableBounce(bool enabled) {
    m_rigidBody->SetKinematic(!enabled);
    m_rigidBody->GetObject().SetActive(enabled);
}

void RingBouncePhysics::OnContact(const Contact& contact) {
    if (contact.layer != ZoltPhysics::trackCollisionLayer) return;
    m_currentUpwardImpulse = std::max(m_currentUpwardImpulse - bounceDecay, 0.0f);
    m_rigidBody->AddImpulse({0, m_currentUpwardImpulse, 0});
}
