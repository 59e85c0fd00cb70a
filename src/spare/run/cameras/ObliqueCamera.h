#pragma once
#include "core/Engine.h"

// Shifts the picture of the camera on its object, without turning the camera.
class ObliqueCamera : public Component {
public:
    void UpdateObliqueness();

protected:
    void OnStart() override { UpdateObliqueness(); }

private:
    float m_horizontal = 0, m_vertical = 0; // right and up; 1 is half the picture

    DESCRIBE(ObliqueCamera, Component, m_horizontal, m_vertical)
};
