#include "run/player/states/springs/MotionSetPieceState.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"

void MotionSetPieceState::Enter() {
    GetPhysics().ClearJump();
    AnimatingObject().Send("StartRollAnim", Vector2(-1, -1));
}

void MotionSetPieceState::Exit() {
    m_laneChange = {};
    AnimatingObject().Send("StopRollAnim");
}

LightweightTransform MotionSetPieceState::CalculateNewTransform(const TransformParameters& frame) {
    GetPhysics().SetTargetSpeed(GetPhysics().IdealSpeed() * Handling().SetPieceVriskPadSpeedMultiplier());
    const LightweightTransform place = RollOn(frame);
    // OnSetPieceEnd() isn't called if another state was active when the set piece ended. So check for the end here.
    if (!Runner().GetIsOnSetPiece()) OnSetPieceEnd();
    return place;
}

void MotionSetPieceState::OnSetPieceEnd() { StateMachine().PopTopState(); }
