#pragma once
#include "run/track/entities/TrackInfo.h"

class MotionState;
struct MovementInfo;

// Reports the obstacles and enemies that the runner jumps over or rolls under, for statistics and missions. Owned by
// the ZoltSplineTracker.
class PassedEntities {
public:
    void Count(const MovementInfo& movement, const MotionState& state);

private:
    TrackInfo::Entities m_passed; // what the runner passes in one frame; a member so that every frame reuses the memory
};
