#include "run/player/states/springs/MotionSpringDescentState.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAudioControl.h"

namespace {

// Distance from the beginning of the new track to the point where the runner lands.
constexpr float zoltLandingOffset = 5;

}

// Chooses the speed of the glide so that the runner touches the ground exactly at the landing point.
MotionSpringDescentState::Glide MotionSpringDescentState::PlanGlide() {
    const float duration = GetPhysics().JumpTimeRemaining();
    const float landingSpeed = Handling().CalculateVelocityAt(AppModes::TimeInGame());
    const float distance = Tracker().Target()->Length() - Tracker().CurrentDistance() + zoltLandingOffset;
    return {duration, duration > 0 ? 2 * distance / duration - landingSpeed : landingSpeed, landingSpeed};
}

LightweightTransform MotionSpringDescentState::CalculateNewTransform(const TransformParameters& frame) {
    if (!m_glide) {
        m_glide = PlanGlide();
        EventDispatch::GenerateEvent("OnSpringDescent", m_glide->duration);
    }
    ZoltPhysics& physics = GetPhysics();
    const float speed =
        Utils::MapValue(physics.JumpTimeRemaining(), m_glide->duration, 0, m_glide->startSpeed, m_glide->landingSpeed);
    physics.SetTargetSpeed(speed);
    physics.SetAccelerationOverride(ZoltPhysics::instantly);
    Tracker().UpdatePositionByDelta(speed * Clock::FrameTime());
    m_lastGroundPosition = m_laneChange.AdvancePostUpdate(Tracker().PreviousDelta()).Location();

    const bool landed = physics.UpdateJump(false);
    const Vector3 position = m_lastGroundPosition + Direction::up * physics.JumpHeight();
    if (landed) {
        physics.ClearJump();
        EventDispatch::GenerateEvent("OnSpringEnd");
        StateMachine().PopTopState();
    }
    return {position, frame.currentTransform.Orientation()};
}

MotionState::Next MotionSpringDescentState::OnStrafe(SideDirection direction) {
    if (m_glide && m_laneChange.Steer(direction, Handling().StrafeDuration(), m_lastGroundPosition))
        Zolt::AudioControl()->PlayStrafeSFX();
    return {};
}
