#include "run/player/states/ground/MotionStumbleState.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltRenderManager.h"

void MotionStumbleState::Enter() {
    m_timeLeft = Handling().StumbleDuration();
    GetPhysics().ClearJump();
    AnimatingObject().Send("StartStumbleAnim");
    Zolt::RenderManager()->PlayStumbleParticles();
    EventDispatch::GenerateEvent("OnZoltStumble");
}

void MotionStumbleState::Exit() { AnimatingObject().Send("StopStumbleAnim"); }

LightweightTransform MotionStumbleState::CalculateNewTransform(const TransformParameters& frame) {
    m_timeLeft -= Clock::FrameTime();
    if (m_timeLeft <= 0) StateMachine().PopTopState();
    GetPhysics().SetAccelerationOverride(ZoltPhysics::instantly);
    if (frame.overGap) MeetGap(Zolt::IsBoosting(), false);
    return Tracker().Update(frame.currentTransform);
}
