#pragma once
#include "run/track/entities/TrackInfo.h"

class MotionState;
struct MovementInfo;

// Reports to statistics and missions what the runner jumps over and rolls under. Part of the runner.
class PassedEntities {
public:
    void Count(const MovementInfo& movement, const MotionState& state);

private:
    TrackInfo::Entities m_passed; // keeps its memory from frame to frame
};
