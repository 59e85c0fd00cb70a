#pragma once
#include "common/ui/ornaments/Ornament.h"
#include "core/Engine.h"

// Swings its object back and forth around one axis.
class MeshRotate : public Ornament {
public:
    ENUMERATION(RotationAxis, X, Y, Z)

protected:
    void OnStart() override { m_baseRotation = GetObject().LocalRotation(); }
    void OnUpdate() override;

private:
    float m_currentRotation = 0.5f, m_rotationSpeed = 1.5f; // the swing's phase in radians, and radians per second
    float m_rotationAmount = 40;                            // degrees to either side
    RotationAxis m_rotationAxis = RotationAxis::Z;

    Quaternion m_baseRotation;

    DESCRIBE(MeshRotate, Ornament, m_currentRotation, m_rotationSpeed, m_rotationAmount, m_rotationAxis)
};
