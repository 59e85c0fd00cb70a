/*
 * Listens for the end of track generation from construction on, and on entry stores the object's
 * horizontal forward direction.
 */
#include "run/player/states/MotionSpringState.h"
#include "common/events/EventDispatch.h"

MotionSpringState::MotionSpringState() {
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this,
                                    &MotionSpringState::Event_OnTrackGenerationComplete);
}

void MotionSpringState::Enter() { m_forwards = Normalised(ProjectOnPlane(AnimatingObject().Forward(), Direction::up)); }
