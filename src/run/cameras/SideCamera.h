#pragma once
#include "run/cameras/GameCamera.h"

// The view from beside the runner, for boss phases.
class SideCamera : public GameCamera {
    void OnEnable() override { SetActiveCamera(m_defaultCamera, m_transitionTime); }

    float m_transitionTime = 1;

    DESCRIBE(SideCamera, GameCamera, m_transitionTime)
};
