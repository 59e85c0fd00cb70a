#pragma once
#include "core/Engine.h"

class RingGenerator;

// Raises "OnRingStreakCompleted" when the runner has collected all rings of a path. Must be updated before the
// RingRender, which resets StreakCompleted().
class RingStreak : public Component {
protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Ref<RingGenerator> m_ringGenerator;

    DESCRIBE(RingStreak, Component)
};
