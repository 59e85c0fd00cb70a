#include "run/track/pacing/FrameTimeSentinal.h"
#include "app/modes/GameState.h"

bool FrameTimeSentinal::IsFramerateImportant() {
    return GameState::InGame() && FrameDurationSoFar() > 0.75f * Clock::MaximumFrameTime();
}
