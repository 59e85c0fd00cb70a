#include "run/player/states/ground/MotionStrafeState.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/endings/MotionFallState.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/states/ground/MotionRollState.h"
#include "run/player/states/ground/MotionStumbleState.h"

namespace {

constexpr float groundSmoothness = 3;
// Progress of the lane change (0 to 1) at which this state ends. Over a gap it ends sooner.
constexpr float arrivedEase = 0.8f, arrivedEaseOverGap = 0.6f;

}

LaneChange MotionStrafeState::StartOnGround(SideDirection direction) {
    LaneChange laneChange;
    laneChange.Start(direction, Handling().StrafeDuration(), AnimatingObject().Position(), groundSmoothness);
    return laneChange;
}

void MotionStrafeState::Enter() {
    GetPhysics().ClearJump();
    EventDispatch::GenerateEvent("OnStrafe");
    AnimatingObject().Send("StartHopAnim", StrafeDirection());
}

LightweightTransform MotionStrafeState::CalculateNewTransform(const TransformParameters& frame) {
    const LightweightTransform place = m_laneChange.Advance();
    if (!m_laneChange.IsUnderWay() || m_laneChange.Ease() >= (frame.overGap ? arrivedEaseOverGap : arrivedEase))
        Finish(frame.overGap);
    return place;
}

void MotionStrafeState::Finish(bool overGap) {
    if (overGap && Zolt::IsBoosting()) {
        StateMachine().RequestState(std::make_unique<MotionJumpState>());
    } else if (overGap) {
        StateMachine().ForceState(std::make_unique<MotionFallState>());
    } else {
        OnStrafeCompletion();
        StateMachine().RequestState(m_queuedState.Take());
    }
    StateMachine().PopTopState();
}

MotionState::Next MotionStrafeState::OnJump() {
    return Zolt::IsBoosting() ? nullptr : std::make_unique<MotionJumpState>();
}

MotionState::Next MotionStrafeState::OnStrafe(SideDirection direction) {
    if (StrafeTimer() <= Handling().DoubleStrafeCutoffTime()) return MotionGroundStrafeState::Create(direction);
    m_queuedState.QueueStrafe(direction);
    return {};
}

MotionState::Next MotionStrafeState::OnRoll() {
    if (MayRoll()) m_queuedState.Queue(std::make_unique<MotionRollState>());
    return {};
}

MotionState::Next MotionStrafeState::OnStumble() { return std::make_unique<MotionStumbleState>(); }
