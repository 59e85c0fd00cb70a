#include "run/player/states/air/MotionGlideState.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/VriskMonitor.h"

void MotionGlideState::Enter() {
    VriskMonitor::Instance()->PreventExit();
    HeadstartMonitor::Instance()->PreventExit();
    Zolt::AnimationControl()->StartGlideAnim();
}

// Allows boosts and head starts to end. While the runner glides over a gap, they must continue.
void MotionGlideState::Exit() {
    VriskMonitor::Instance()->PermitExit();
    HeadstartMonitor::Instance()->PermitExit();
    Zolt::AnimationControl()->StopGlideAnim();
}

LightweightTransform MotionGlideState::CalculateNewTransform(const TransformParameters& frame) {
    GetPhysics().ClearJump();
    if (!frame.overGap) StateMachine().PopTopState();
    return Tracker().Update(frame.currentTransform);
}

MotionState::Next MotionGlideState::OnStrafe(SideDirection direction) {
    return MotionGroundStrafeState::Create(direction);
}
