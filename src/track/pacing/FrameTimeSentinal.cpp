/*
 * Tells whether an in-game frame has used over three quarters of the maximum frame time.
 */
#include "track/pacing/FrameTimeSentinal.h"
#include "app/flow/GameState.h"

bool FrameTimeSentinal::IsFramerateImportant() {
    return GameState::InGame() && FrameDurationSoFar() > 0.75f * Clock::MaximumFrameTime();
}
