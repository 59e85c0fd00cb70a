#pragma once
#include "core/Engine.h"

// The runner's entrance at the start of a run: the visible body moves from behind the camera to the runner's real
// position.
class RunnerIntro {
public:
    void Begin();
    void Update(float shareOfFirstLane);
    void End(); // does nothing if the intro isn't running

private:
    // Where the runner's body must be when the intro ends. Empty if no intro is running.
    std::optional<Vector3> m_bodysPlace;
};
