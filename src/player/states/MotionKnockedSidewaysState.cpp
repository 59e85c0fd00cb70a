#include "player/states/MotionKnockedSidewaysState.h"
#include "app/EventDispatch.h"

void MotionKnockedSidewaysState::Enter() {
    MotionStrafeState::Enter();
    EventDispatch::GenerateEvent("OnZoltStumble");
}
