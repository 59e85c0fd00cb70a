/*
 * Lowers the runner at constant speed while the lane change taken over from the jump goes on, and
 * then hands over to the next state. Gestures and collisions during the dive return null, so they
 * don't interrupt it but at most fill the queue.
 */
#include "run/player/states/air/MotionDiveState.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/ground/MotionRollState.h"
#include "run/player/states/ground/MotionStumbleState.h"

MotionDiveState::MotionDiveState(float jumpHeight, const LaneChange& laneChange, Next afterwards)
    : m_jumpHeight(jumpHeight), m_laneChange(laneChange.ContinueInTime(DiveTimeRemaining())) {
    m_queuedState.Queue(std::move(afterwards));
}

float MotionDiveState::DiveTimeRemaining() const { return m_jumpHeight / Handling().DiveSpeed(); }

LightweightTransform MotionDiveState::CalculateNewTransform(const TransformParameters& frame) {
    const LightweightTransform ground = m_laneChange.Advance();
    const float height = m_jumpHeight - Handling().DiveSpeed() * Clock::FrameTime();
    m_jumpHeight = std::max(height, 0.0f);
    GetPhysics().SetJumpHeight(m_jumpHeight);
    // Tests the unclamped height: from 0.3 at speed 20, a frame of 0.02 s gives -0.1, so the
    // runner is placed at 0 and lands.
    if (height < 0) Land(frame.overGap);
    return {ground.Location() + ground.Up() * m_jumpHeight, ground.Orientation()};
}

void MotionDiveState::Land(bool overGap) {
    // The state machine keeps the popped dive alive until its next update, so the queue can still
    // be used below.
    StateMachine().PopTopState();
    // The runner can't land above a gap, but can begin a queued spring jump or set piece there.
    if (overGap && !m_queuedState.IsTrackEvent()) return MeetGap(Zolt::IsBoosting(), true);

    Next next = m_queuedState.Take();
    // Take also returns null for an impossible lane change, and then the roll begins.
    StateMachine().RequestState(next ? std::move(next) : std::make_unique<MotionRollState>());
    AnimatingObject().Send("OnSlam");
    if (const Ref<BehindCamera> camera = BehindCamera::Instance()) camera->ForceAttackEndCamera();
}

MotionState::Next MotionDiveState::OnStrafe(SideDirection direction) {
    // A swipe doesn't replace anything queued, so the first one counts.
    if (m_queuedState.IsEmpty()) m_queuedState.QueueStrafe(direction);
    return {};
}

MotionState::Next MotionDiveState::OnStumble() {
    if (!m_queuedState.IsTrackEvent()) m_queuedState.Queue(std::make_unique<MotionStumbleState>());
    return {};
}

MotionState::Next MotionDiveState::OnSetPiece() {
    // Replaces whatever was queued, including a stumble.
    m_queuedState.Queue(MotionState::OnSetPiece());
    return {};
}
