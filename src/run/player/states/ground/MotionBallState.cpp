#include "run/player/states/ground/MotionBallState.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/looks/ZoltAudioControl.h"

MotionState::Next MotionBallState::OnStrafe(SideDirection direction) {
    m_laneChange.Steer(direction, Handling().StrafeDuration(), AnimatingObject().Position());
    Zolt::AudioControl()->PlayStrafeSFX();
    return {};
}

LightweightTransform MotionBallState::RollOn(const TransformParameters& frame) {
    return m_laneChange.IsUnderWay() ? m_laneChange.Advance() : Tracker().Update(frame.currentTransform);
}
