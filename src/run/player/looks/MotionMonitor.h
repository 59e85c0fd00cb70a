#pragma once
#include "core/Engine.h"

// Tells whether the character is on his way, or bouncing off an enemy. On the character's root.
class MotionMonitor : public Component {
public:
    bool IsMoving() const { return m_isMoving; }
    void SetMoving() { m_isMoving = true; }
    void SetStatic() { m_isMoving = false; }

private:
    bool m_isMoving = true;

    DESCRIBE(MotionMonitor, Component)
};
