#include "run/player/states/ground/MotionKnockedSidewaysState.h"
#include "common/events/EventDispatch.h"

void MotionKnockedSidewaysState::Enter() {
    MotionStrafeState::Enter();
    EventDispatch::GenerateEvent("OnZoltStumble");
}
