#pragma once
#include "core/Engine.h"

// Shifts the picture that a camera renders, without moving or turning the camera. Belongs on the camera's object.
class ObliqueCamera : public Component {
public:
    void UpdateObliqueness();

protected:
    void OnStart() override { UpdateObliqueness(); }

private:
    float m_horizontal = 0, m_vertical = 0; // shift of the camera's picture to the right and up; 1 is half the screen

    DESCRIBE(ObliqueCamera, Component, m_horizontal, m_vertical)
};
