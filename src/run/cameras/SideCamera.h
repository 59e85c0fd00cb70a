#pragma once
#include "run/cameras/GameCamera.h"

// Shows the runner from the side, for boss phases.
class SideCamera : public GameCamera {
    void OnEnable() override { SetActiveCamera(m_defaultCamera, m_transitionTime); }

    float m_transitionTime = 1;

    DESCRIBE(SideCamera, GameCamera, m_transitionTime)
};
