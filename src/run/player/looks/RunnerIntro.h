#pragma once
#include "core/Engine.h"

// The runner's entrance: his body waits behind the camera, and on the first lane catches up with him, while its steps
// fade in. Part of the runner.
class RunnerIntro {
public:
    void Begin();
    void Update(float shareOfFirstLane);
    void End(); // at any time

private:
    std::optional<Vector3> m_bodysPlace; // while it is away from there
};
