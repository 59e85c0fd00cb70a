#pragma once
#include "core/Engine.h"

// Knows whether the character is moving along the track or bouncing off an enemy. Sits on the character's root object.
class MotionMonitor : public Component {
public:
    bool IsMoving() const { return m_isMoving; }
    void SetMoving() { m_isMoving = true; }
    void SetStatic() { m_isMoving = false; }

private:
    bool m_isMoving = true;

    DESCRIBE(MotionMonitor, Component)
};
