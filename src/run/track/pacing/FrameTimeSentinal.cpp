#include "run/track/pacing/FrameTimeSentinal.h"
#include "common/AppModes.h"

bool FrameTimeSentinal::IsFramerateImportant() {
    return AppModes::InGame() && FrameDurationSoFar() > 0.75f * Clock::MaximumFrameTime();
}
