#include "player/states/MotionBallState.h"
#include "player/Zolt.h"
#include "player/ZoltHandling.h"
#include "player/looks/ZoltAudioControl.h"

MotionState::Next MotionBallState::OnStrafe(SideDirection direction) {
    if (m_laneChange.Steer(direction, Handling().StrafeDuration(), AnimatingObject().Position()))
        Zolt::AudioControl()->PlayStrafeSFX();
    return {};
}

LightweightTransform MotionBallState::RollOn(const TransformParameters& frame) {
    return m_laneChange.IsUnderWay() ? m_laneChange.Advance() : Tracker().Update(frame.currentTransform);
}
