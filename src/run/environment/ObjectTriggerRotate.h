#pragma once
#include "core/Engine.h"

// Turns a piece of scenery about its own up axis while the runner is near.
class ObjectTriggerRotate : public Component {
protected:
    void OnEnable() override { m_initialRotation = GetObject().Rotation(); }
    void OnUpdate() override;

private:
    float m_triggerDistance = 50;
    Curve m_animationCurve{{{0, 0, 0, 1}, {1, 360, 1, 0}}}; // angle in degrees over seconds

    Quaternion m_initialRotation = noRotation;
    float m_timer = 0;

    DESCRIBE(ObjectTriggerRotate, Component, m_triggerDistance, m_animationCurve)
};
