#include "run/player/states/endings/MotionFallState.h"
#include "common/events/EventDispatch.h"
#include "engine/physics/RigidBody.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAnimationControl.h"

namespace {

constexpr float keptVelocity = 0.5f;
constexpr float waterHeight = -9; // the surface of the water in waters.yaml
// The run ends deathTimeout seconds after the runner has left the track, or deathCountdown seconds after the runner has
// fallen into the water.
constexpr float deathTimeout = 2.5f, deathCountdown = 1;

void LetGapFloorCatch(bool catches) {
    Physics::SetLayersMeet(ZoltPhysics::zoltLayer, ZoltPhysics::gapCollisionLayer, catches);
}

}

void MotionFallState::Enter() {
    m_deathTimer = deathTimeout;
    m_rigidBody = AnimatingObject().FindOrAdd<RigidBody>();
    m_rigidBody->SetRotationFrozen(true);
    m_rigidBody->SetVelocity(Runner().CurrentVelocity() * keptVelocity);
    LetGapFloorCatch(true);

    Zolt::AnimationControl()->StartFallAnim();
    EventDispatch::GenerateEvent("OnZoltFall");
    EventDispatch::GenerateEvent("OnZoltDeath", "Fall");
}

void MotionFallState::Exit() {
    RemoveBody();
    LetGapFloorCatch(false);
}

LightweightTransform MotionFallState::CalculateNewTransform(const TransformParameters& frame) {
    m_deathTimer -= Clock::FrameTime();
    if (m_rigidBody && m_rigidBody->Position().y < waterHeight) {
        EventDispatch::GenerateEvent("OnSplosh");
        RemoveBody();
        m_deathTimer = deathCountdown;
    }
    if (m_deathTimer <= 0) {
        RemoveBody();
        DoDeath();
    }
    return frame.currentTransform;
}

void MotionFallState::RemoveBody() {
    if (m_rigidBody) m_rigidBody->RemoveNow();
    m_rigidBody = nullptr;
}
