/*
 * Shares lane changes in the air and the landing between jump states.
 */
#include "run/player/states/air/MotionAirborneState.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"

bool MotionAirborneState::AirStrafe(SideDirection direction) {
    const float airDuration = Handling().StrafeDuration() * Handling().AirStrafeDurationMultiplier();
    const float timeLeft = GetPhysics().JumpTimeRemaining();
    // With an air duration of 0.4 s, a swipe 0.15 s before landing is queued. At 0.3 s, it starts
    // at once and is shortened to 0.3 s.
    if (timeLeft < airDuration / 2) {
        m_queuedState.QueueStrafe(direction);
        return false;
    }
    // Read before Steer, which may change it.
    const bool wasUnderWay = m_laneChange.IsUnderWay();
    return m_laneChange.Steer(direction, std::min(timeLeft, airDuration), m_lastGroundPosition) || !wasUnderWay;
}

void MotionAirborneState::Land() {
    if (Next next = m_queuedState.Take()) StateMachine().RequestState(std::move(next));
    else StateMachine().PopTopState();
}
